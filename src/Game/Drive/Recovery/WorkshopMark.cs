using Roadmirth.Game.Jobs;
using Roadmirth.Models;

namespace Roadmirth.Game.Drive;

/// Where to stop at a workshop: corners on the ground, and a wrench that is seen from the road.
static class WorkshopMark
{
    const float line = .26f, thick = .03f, above = .035f, arm = 2.2f;
    static readonly Color colour = new(0xFFBE2E);

    public static Thing New(float width, float length) => new("Markers",
        new Thing("Corners", View("workshop corners", f => Corners(f, width / 2, length / 2))),
        new Thing("Wrench", View("workshop wrench", Wrench), new SlowTurn()) { Position = new(0, 5.6f, 0) });

    static ModelView View(string name, Action<Forge> recipe)
    {
        var view = new ModelView(Casting.Once(name, recipe)) { CastsShadow = false, Reach = 220 };
        view[Slot.Paint] = new(colour.AsVector(), .1f, Glow: .3f);
        return view;
    }

    static void Corners(Forge f, float x, float z)
    {
        Begin(f);
        f.Pair(() =>
        {
            foreach (float end in (ReadOnlySpan<float>)[-z, z])
            {
                float way = MathF.Sign(end);
                f.Box(new(x, above, end - way * arm / 2), new(line, thick, arm));
                f.Box(new(x - arm / 4, above, end), new(arm / 2, thick, line));
            }
        });
    }

    /// Open jaws above, a ring below.
    static void Wrench(Forge f)
    {
        Begin(f);
        f.Box(new(0, 0, 0), new(.3f, 1.5f, .16f), .05f);
        f.Box(new(0, .8f, 0), new(.95f, .34f, .2f), .06f);
        f.Pair(() => f.Box(new(.34f, 1.12f, 0), new(.27f, .5f, .2f), .06f));
        f.Lathe(new(0, -.95f, -.1f), Vector3.UnitZ, 12, (0, .2f), (0, .44f), (.2f, .44f), (.2f, .2f), (0, .2f));
    }

    static void Begin(Forge f)
    {
        f.Keep = true;
        f.Smooth = 1;
        f.With(Slot.Paint);
    }

    [Showcase("workshop-mark")]
    static void Show(GameHost game)
    {
        game.Add(new Thing("Floor", Floor.Round(40)));
        game.Add(New(5, 20));
        game.Add(new Thing("Truck", new ModelView(Fleet.Get("heron"))) { Position = new(0, 0, -6) });
        game.Add(new Thing("Eye", new Camera { FieldOfView = 46 }) { Position = new(-14, 7, 17), Angles = new(16, 142, 0) });
    }
}
