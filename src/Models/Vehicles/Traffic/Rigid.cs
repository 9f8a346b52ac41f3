namespace Roadmirth.Models;

/// Small cab-over with a box or an open bed: the delivery lorry of every town.
public static class Rigid
{
    public static readonly Wrap Wrap = new(-4.52f, .78f, .92f, 3.15f, 1.13f, .42f);

    public static void Build(Forge f)
    {
        f.Look(Slot.Paint, 0x4E8C7A, .55f);
        f.Look(Slot.Paint2, 0xF3E9D5, .4f);
        var shape = new CabShape
        {
            Back = .95f, Door = 1.85f, Bow = .08f, RoofEdge = .16f, RoofRise = .12f,
            Rows = [new(.72f, .98f, 2.62f, .16f), new(1.40f, 1.02f, 2.66f, .16f), new(1.46f, 1.02f, 2.65f, .16f),
                new(2.28f, .96f, 2.36f, .16f), new(2.36f, .94f, 2.32f, .17f)],
        };
        f.Wear("millfield", Wrap);
        int c = f.Steps(3);
        f.Rails(-4.3f, 2.4f, .86f, .2f, .38f);
        f.Cab(new()
        {
            Shape = shape, Floor = .95f,
            Screen = Flat.Round([new(0, 1.50f), new(1.08f, 1.52f), new(1.05f, 2.22f), new(0, 2.24f)], .08f, c, true),
            Door = Flat.Round([new(1.10f, .98f), new(2.30f, .98f), new(2.30f, 1.50f), new(2.05f, 2.26f), new(1.10f, 2.26f)], .06f, c),
            DoorWindow = Flat.Round([new(1.20f, 1.46f), new(2.20f, 1.46f), new(1.98f, 2.16f), new(1.20f, 2.16f)], .06f, c),
            Eye = new(-.48f, 2.0f, 1.65f),
        });
        f.Axle(1.75f, .40f, .86f, "small", true);
        f.Axle(-2.35f, .40f, .84f, "small");
        f.Grille(Flat.Round([new(-.60f, 1.0f), new(.60f, 1.0f), new(.66f, 1.26f), new(-.66f, 1.26f)], .05f, f.Steps(2)), 2.72f, Bars.Level,
            4, .025f, 0, Slot.Dark, Slot.Steel, .03f);
        f.Bumper(2.78f, .68f, 1.02f, .26f, .16f, .16f, Slot.Paint2, 0, .05f, .05f);
        f.Pair(() =>
        {
            f.RoundLamp(new(.76f, 1.12f, 2.64f), Vector3.UnitZ, .10f, Slot.Head, Slot.Chrome);
            f.RoundLamp(new(.92f, .86f, 2.58f), Vector3.UnitZ, .04f, Slot.Right, Slot.Dark);
            f.Wing(new(1.75f, .40f), .50f, .60f, 1.02f, 0, 180, 2.5f, .04f, .03f, Slot.Dark);
            f.Mirror(new(1.24f, 1.86f, 2.52f), new(.94f, 1.86f, 2.26f), .15f, .32f, Slot.Dark);
            f.RearWing(-2.35f, .40f, .58f, 1.06f, 10, 170, Slot.Dark);
            f.With(Slot.Steel);
            f.Box(new(.72f, .62f, -.3f), new(.42f, .34f, .8f), .04f);
        });
        // box body in its owner's livery
        f.Wrapped(() =>
        {
            f.With(Slot.Paint2);
            f.Hull(Flat.Round([new(-4.5f, .92f), new(.78f, .92f), new(.78f, 3.15f), new(-4.5f, 3.15f)], .06f, f.Steps(2)), (_, _) => 1.12f, .05f);
            if (!f.Fine)
            {
                // where no picture is: a swoosh
                f.With(Slot.Paint);
                f.Pair(() => f.OnWall(1.124f, [[new(-4.42f, 1.0f), new(.70f, 1.0f), new(.70f, 1.35f), new(-1.0f, 1.55f), new(-3.0f, 2.15f), new(-4.42f, 2.9f)]]));
            }
            f.With(Slot.Steel);
            f.Box(new(0, .50f, -4.42f), new(2.1f, .15f, .08f));
            f.Box(new(0, .76f, -4.47f), new(1.0f, .30f, .04f));
        });
        f.RearLamps(-4.5f, .74f, .80f);
    }
}
