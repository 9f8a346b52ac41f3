namespace Roadmirth.Models;

/// Small things that make a worksite: cones, boards, lamps, people, piles.
public static partial class Worksite
{
    public static void Cone(Forge f)
    {
        RoadLooks.Set(f);
        f.Part("Body", null, Vector3.Zero, () =>
        {
            f.Keep = true;
            f.Fixed(Slot.Load, 0x2C2C30);
            f.Box(new(0, .02f, 0), new(.40f, .04f, .40f), .01f);
            f.Fixed(Slot.Load, 0xE8642A);
            f.Lathe(new(0, .04f, 0), Vector3.UnitY, 14, (.145f, 0), (.112f, .22f));
            f.Lathe(new(0, .04f, 0), Vector3.UnitY, 14, (.090f, .36f), (.035f, .70f), (0, .71f));
            f.Fixed(Slot.Load, 0xF6F0E4);
            f.Lathe(new(0, .04f, 0), Vector3.UnitY, 14, (.113f, .22f), (.091f, .36f));
            f.Keep = false;
        });
    }

    /// Striped board on feet with two lamps.
    public static void Barrier(Forge f)
    {
        RoadLooks.Set(f);
        f.Part("Body", null, Vector3.Zero, () =>
        {
            f.Keep = true;
            foreach (float y in new[] { .55f, .95f })
            for (int i = 0; i < 8; i++)
            {
                f.Fixed(Slot.Load, i % 2 == 0 ? 0xF3EAD8u : 0xD2442Au);
                f.Box(new(-.98f + i * .28f, y, 0), new(.28f, .22f, .035f));
            }
            foreach (int s in new[] { -1, 1 }) // without its feet the board would hover
            {
                f.With(Slot.Steel);
                f.Box(new(s * .95f, .55f, .035f), new(.05f, 1.1f, .04f), .01f);
                f.With(Slot.Dark);
                f.Box(new(s * .95f, .05f, 0), new(.16f, .10f, .72f), .02f);
            }
            f.Keep = false;
            f.With(Slot.Paint2);
            foreach (int s in new[] { -1, 1 }) f.Box(new(s * .95f, 1.13f, 0), new(.12f, .10f, .08f), .02f);
        });
        f.Switched("Lamp_L", "Body", [new(-.95f, 1.27f, -.03f)], -Vector3.UnitZ, .10f, Slot.Marker, 0);
        f.Switched("Lamp_R", "Body", [new(.95f, 1.27f, -.03f)], -Vector3.UnitZ, .10f, Slot.Marker, 0);
    }

    /// Trailer with an arrow of lamps. "Arrow" holds the lit lamps, so one switch makes it flash.
    public static void ArrowBoard(Forge f)
    {
        RoadLooks.Set(f, 0xE8862C, 0x2A2C30);
        var lamps = new List<Vector3>();
        for (int i = -4; i <= 3; i++) lamps.Add(new(-i * .28f, 0, 0));
        for (int i = 1; i <= 3; i++)
        foreach (int s in new[] { -1, 1 }) lamps.Add(new(-1.12f + i * .24f, s * i * .20f, 0));
        lamps.Add(new(-1.12f, 0, 0));
        var at = new Vector3(0, 2.55f, -.12f);
        f.Part("Body", null, Vector3.Zero, () =>
        {
            f.With(Slot.Paint2);
            f.Box(new(0, 2.55f, 0), new(2.9f, 1.65f, .14f), .05f);
            f.With(Slot.Paint);
            f.Box(new(0, .62f, .1f), new(1.5f, .34f, 1.9f), .05f);
            f.Box(new(0, .95f, .25f), new(.9f, .36f, .9f), .05f);
            f.Keep = true; // without its legs the board's dark back hangs in the air
            foreach (float x in new[] { -.62f, .62f }) f.Box(new(x, 1.95f, .13f), new(.14f, 2.6f, .12f), .02f);
            f.Keep = false;
            f.With(Slot.Steel);
            f.Tube(f.Bend(.2f, new(-.5f, .58f, 1.0f), new(0, .58f, 1.9f), new(0, .58f, 2.3f)), .035f, 6);
            f.Tube(f.Bend(.2f, new(.5f, .58f, 1.0f), new(0, .58f, 1.9f), new(0, .58f, 2.3f)), .035f, 6);
            foreach (int s in new[] { -1, 1 })
            {
                f.With(Slot.Rubber);
                f.Rod(new(s * .82f, .32f, .2f), new(s * 1.0f, .32f, .2f), .32f, 18, .04f);
                f.With(Slot.Rim);
                f.Rod(new(s * 1.0f, .32f, .2f), new(s * 1.012f, .32f, .2f), .18f, 14);
            }
            f.Fixed(Slot.Trim, 0x6A4A20);
            foreach (var l in lamps) f.Lathe(at + l, -Vector3.UnitZ, 12, (.085f, -.05f), (.075f, .02f), (0, .03f));
        });
        f.Part("Arrow", "Body", at, () =>
        {
            f.Keep = true;
            f.With(Slot.Marker);
            foreach (var l in lamps) f.Lathe(at + l, -Vector3.UnitZ, 12, (.078f, .022f), (.04f, .045f), (0, .05f));
            f.Keep = false;
        });
    }

    /// Mast with four floodlights on a small generator.
    public static void LightTower(Forge f)
    {
        RoadLooks.Set(f, 0xE0A030, 0x3A3C42);
        f.Part("Body", null, Vector3.Zero, () =>
        {
            f.With(Slot.Paint);
            f.Hull(Flat.Round([new(-.9f, .42f), new(.9f, .42f), new(.9f, 1.25f), new(.75f, 1.4f), new(-.75f, 1.4f), new(-.9f, 1.25f)], .08f,
                f.Steps(2)), (_, _) => .55f, .06f);
            f.Keep = true; // what it stands on and what carries its lamps, also from afar
            f.With(Slot.Steel);
            f.Rod(new(0, 1.3f, 0), new(0, 4.2f, 0), .075f, 10);
            f.Rod(new(0, 4.0f, 0), new(0, 6.6f, 0), .055f, 10);
            f.Box(new(0, 6.55f, 0), new(1.9f, .08f, .08f), .01f);
            foreach (int s in new[] { -1, 1 })
            {
                f.With(Slot.Steel);
                f.Box(new(s * .9f, .25f, 0), new(.9f, .07f, .09f), .01f);
                f.With(Slot.Rubber);
                f.Rod(new(s * .58f, .30f, 0), new(s * .76f, .30f, 0), .30f, 16, .04f);
            }
            f.Keep = false;
            foreach (float x in new[] { -.75f, -.25f, .25f, .75f })
            {
                f.With(Slot.Paint2);
                f.Box(new(x, 6.78f, -.03f), new(.40f, .34f, .14f), .03f);
                f.With(Slot.Head);
                f.Box(new(x, 6.78f, -.11f), new(.34f, .28f, .02f), .01f);
            }
        });
    }

    /// Somebody standing there with a round board.
    public static void Worker(Forge f) => Person(f, true);

    public static void Logger(Forge f) => Person(f, false);

    static void Person(Forge f, bool board)
    {
        RoadLooks.Set(f);
        f.Part("Body", null, Vector3.Zero, () =>
        {
            f.Keep = f.Level < 2;
            foreach (int s in new[] { -1, 1 })
            {
                f.Fixed(Slot.Trim, 0x36486A);
                f.Tube(f.Bend(.1f, new(s * .10f, .90f, 0), new(s * .12f, .48f, -.02f), new(s * .13f, .10f, .02f)), .085f, 8);
                f.Fixed(Slot.Trim, 0x4A4038);
                f.Box(new(s * .13f, .055f, -.04f), new(.12f, .11f, .29f), .035f);
            }
            f.Fixed(Slot.Trim, 0xF07A28);
            f.Lathe(new(0, .86f, 0), Vector3.UnitY, 14, (.17f, 0), (.19f, .16f), (.215f, .44f), (.16f, .58f), (.07f, .62f));
            f.Fixed(Slot.Trim, 0xF4F0D8);
            foreach (float y in new[] { 1.02f, 1.18f })
                f.Lathe(new(0, y, 0), Vector3.UnitY, 14, (.205f, 0), (.212f, .05f));
            f.Fixed(Slot.Trim, 0xE0AC86);
            f.Lathe(new(0, 1.46f, 0), Vector3.UnitY, 14, (.05f, -.02f), (.085f, .03f), (.112f, .10f), (.112f, .17f),
                (.08f, .25f), (0, .28f));
            f.Face(new(0, 1.46f, 0), -1);
            f.Fixed(Slot.Trim, 0xF2E6C8);
            f.Lathe(new(0, 1.62f, 0), Vector3.UnitY, 14, (.16f, 0), (.128f, .012f), (.122f, .06f), (.08f, .13f), (0, .15f));
            f.Fixed(Slot.Trim, 0xF07A28);
            f.Tube(f.Bend(.08f, new(.20f, 1.38f, 0), new(.30f, 1.10f, -.08f), new(.34f, 1.16f, -.30f)), .055f, 8);
            f.Tube(f.Bend(.08f, new(-.20f, 1.38f, 0), new(-.29f, 1.10f, .02f), new(-.26f, .86f, -.06f)), .055f, 8);
            f.Fixed(Slot.Trim, 0xE0AC86);
            f.Lathe(new(.34f, 1.16f, -.33f), Vector3.UnitY, 8, (0, -.05f), (.045f, 0), (0, .05f));
            f.Lathe(new(-.258f, .83f, -.066f), Vector3.UnitY, 8, (0, -.07f), (.040f, -.02f), (.042f, .02f), (0, .05f));
            f.Fixed(Slot.Trim, 0xF07A28);
            foreach (int s in new[] { -1, 1 }) f.Lathe(new(s * .20f, 1.385f, 0), new(-s, -.3f, 0), 8, (0, -.062f), (.045f, -.045f), (.060f, 0), (.05f, .04f));
            f.Keep = board && f.Keep;
            if (!board) return;
            f.With(Slot.Steel);
            f.Rod(new(.34f, .55f, -.34f), new(.34f, 1.95f, -.34f), .017f, 6);
            f.Fixed(Slot.Trim, 0xB8B0A4);
            f.Rod(new(.34f, 2.1f, -.34f), new(.34f, 2.1f, -.355f), .285f, 22);
            f.Fixed(Slot.Trim, 0xF6F0E2);
            f.Rod(new(.34f, 2.1f, -.355f), new(.34f, 2.1f, -.36f), .29f, 22);
            f.Fixed(Slot.Trim, 0xC23A2A);
            f.Rod(new(.34f, 2.1f, -.36f), new(.34f, 2.1f, -.365f), .26f, 22);
            f.Fixed(Slot.Trim, 0xF6F0E2);
            f.Text("STOP", new(.34f, 2.1f, -.366f), 180, .13f, .18f, .004f);
            f.Keep = false;
        });
    }

    static void Stone(Forge f)
    {
        Vector3[] Ring(float y, float r, float turn) => [.. Enumerable.Range(0, 5).Select(i => new Vector3(r * MathF.Cos(i * 1.2566f + turn), y + .12f * MathF.Sin(i * 2.4f + turn), r * MathF.Sin(i * 1.2566f + turn)))];
        f.Loft([Ring(-.38f, .26f, 0), Ring(-.05f, .56f, .3f), Ring(.36f, .30f, .8f)]);
    }
}
