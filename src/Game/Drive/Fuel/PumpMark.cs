using Roadmirth.Game.Jobs;
using Roadmirth.Game.Vehicle;
using Roadmirth.Models;

namespace Roadmirth.Game.Drive;

/// Turns above a station's roof, over the lanes where trucks fuel: from the road one sees where they are.
static class PumpMark
{
    const float high = 9.6f, size = 1.8f; // metres; so it is read from the road

    public static Thing New()
    {
        var view = new ModelView(Casting.Once("pump sign", Pump)) { CastsShadow = false, Reach = 260 };
        view[Slot.Paint] = new(Look.Road.AsVector(), .1f, Glow: .3f);
        return new("Sign", new StepsAside(), new Thing("Pump", view, new SlowTurn()) { Scale = new(size) }) { Position = new(0, high, 0) };
    }

    /// With its hose at one side.
    static void Pump(Forge f)
    {
        f.Keep = true;
        f.Smooth = 1;
        f.With(Slot.Paint);
        f.Box(new(-.15f, .05f, 0), new(1.05f, 1.7f, .3f), .08f);
        f.Box(new(-.15f, -.9f, 0), new(1.4f, .2f, .42f), .05f);
        f.Box(new(.52f, -.45f, 0), new(.34f, .16f, .16f), .04f);
        f.Box(new(.68f, .05f, 0), new(.16f, 1.14f, .16f), .04f);
        f.Box(new(.56f, .62f, 0), new(.4f, .2f, .16f), .04f);
        f.With(Slot.Dark);
        f.Box(new(-.15f, .46f, 0), new(.7f, .46f, .34f), .03f);
    }
}
