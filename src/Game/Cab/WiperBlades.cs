using Roadmirth.Models;

namespace Roadmirth.Game.Cab;

/// The arms of a truck's model as objects that turn, shown from outside and from the cab.
[Order(15)]
public sealed class WiperBlades : Component
{
    const float sweep = 89;

    public required ModelView exterior { get => field; init; }
    public required Thing interior { get => field; init; }
    public required Thing left { get => field; init; }
    public required Thing right { get => field; init; }

    /// An arm on its pivot. Its z axis is the one it turns around.
    public static WiperController.Wiper On(Thing truck, Model model, string side)
    {
        int at = model.Joint("wiper " + side);
        if (at < 0) return new();
        var arm = new Thing("Wiper " + side);
        truck.Add(new Thing("Pivot of wiper " + side, arm) { Position = model.Joints[at].Pivot, Rotation = Turns.Looking(model.Joints[at].Axis) });
        return new() { arm = arm, endRotation = new(0, 0, sweep) };
    }

    /// From the arm's pivot to the tip of its blade, seen from the arm at rest.
    public static Vector3 Tip(Model model, string side)
    {
        int joint = model.Joint("wiper " + side);
        var farthest = Vector3.Zero;
        foreach (var piece in model.Levels[0].Pieces)
            if (piece.Joint == joint)
                foreach (var corner in piece.Mesh.Load().Vertices) if (corner.Position.LengthSquared() > farthest.LengthSquared()) farthest = corner.Position;
        return Vector3.Transform(farthest, Quaternion.Conjugate(Turns.Looking(model.Joints[joint].Axis)));
    }

    protected override void OnLateUpdate()
    {
        Show(exterior);
        if (interior.ActiveInScene && interior.Get<CabinView>() is { } cabin) Show(cabin.Own);
    }

    void Show(ModelView view)
    {
        view.Pose("wiper left", Turn(left));
        view.Pose("wiper right", Turn(right));
    }

    static float Turn(Thing arm) => 2 * MathF.Atan2(arm.Rotation.Z, arm.Rotation.W);
}
