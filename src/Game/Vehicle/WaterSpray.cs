using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Game.Vehicle;

/// What a truck throws up that drives or rolls into a river or a lake.
public sealed class WaterSpray(VehicleController vehicle) : Component
{
    const float least = 1.5f, full = 12, every = .1f; // m/s, seconds
    static readonly Vector3 white = new(.90f, .95f, .97f);
    static readonly SoundClip splash = SoundClip.Get("sounds/log-splash");

    readonly SoundSource sound = new() { Group = SoundGroup.Vehicle, Spatial = 1, Near = 10, Far = 160 };
    readonly Group<Particles> sides = new();
    bool isIn;
    float look;

    /// At both ends of its front axle, outwards.
    public static void AddTo(Thing truck, VehicleController controller)
    {
        var spray = new WaterSpray(controller);
        truck.Add(spray);
        truck.Add(spray.sound);
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
        {
            var water = new Particles { Life = (.6f, 1.3f), Size = (.12f, .3f), Growth = .9f, Opening = 28, Radius = .35f, Colour = white, Density = .5f, Rise = -8, Drag = .4f, Carried = .6f, Most = 260 };
            spray.sides.Add(water);
            truck.Add(new Thing("Spray", water) { Position = new(side * controller.Wheels[0].Axle.HalfTrack, .5f, controller.Wheels[0].Axle.Z), Rotation = Turns.Looking(new(side * .8f, 1, .3f)) });
        }
    }

    protected override void OnUpdate()
    {
        if ((look -= Clock.Delta) > 0) return;
        look = every;
        bool wasIn = isIn;
        isIn = vehicle.Wheels[0].IsGrounded && vehicle.Wheels[0].Ground is var ground && (ground == Surfaces.Water || ground == Surfaces.DeepWater);
        float share = isIn && vehicle.Speed > least ? Math.Min(1, vehicle.Speed / full) : 0;
        foreach (var side in sides) (side.Rate, side.Speed) = (220 * share, (2 + 3 * share, 3 + 6 * share));
        if (isIn && !wasIn && share > 0) sound.PlayOnce(splash, .4f + .6f * share);
    }
}
