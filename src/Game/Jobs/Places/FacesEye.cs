using Roadmirth.Game.Vehicle;

namespace Roadmirth.Game.Jobs;

/// Stays readable while the way there bends: out of a yard it does so just before the road. High: where it hangs for who sees his truck
/// from behind. Before a windscreen it comes down as he comes near, or his roof would hide it. It takes no more of any view than from afar.
public sealed class FacesEye(Vector3 foot, float high) : Component
{
    const float least = 3, rises = .14f; // metres, and how steeply a driver looks up to it
    const float grows = 45, growsOutside = 32, smallest = .12f; // metres from an eye up to which it seems no larger: the outside camera follows right under it

    protected override void OnUpdate()
    {
        if (Game.Stage.Eye is not { } eye) return;
        var way = (Thing.WorldPosition - eye.Thing.WorldPosition) with { Y = 0 };
        Thing.WorldRotation = Turns.Looking(way);
        bool isInCab = VehicleManager.Instance?.ActiveVehicle?.vc is { HasCameraInside.Now: true };
        Thing.Scale = new(Math.Clamp(way.Length() / (isInCab ? grows : growsOutside), smallest, 1));
        Thing.Position = foot + Vector3.UnitY * (isInCab ? Math.Clamp(least + rises * way.Length(), least, high) : high);
    }
}
