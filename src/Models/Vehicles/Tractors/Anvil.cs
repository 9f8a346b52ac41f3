namespace Roadmirth.Models;

/// The heavy hauler: four axles, square shoulders, a rack full of lamps. Front axle at z 2.20.
public static class Anvil
{
    static readonly CabShape Cab = new()
    {
        Back = -.52f, Door = .70f, Bow = .02f, RoofEdge = .08f, RoofRise = .09f,
        Rows = [new(1.10f, 1.150f, 1.26f, .05f), new(2.08f, 1.150f, 1.24f, .05f), new(2.14f, 1.150f, 1.22f, .05f),
            new(2.96f, 1.110f, .900f, .05f), new(3.06f, 1.100f, .870f, .05f)],
    };

    static readonly BonnetShape Bonnet = new()
    {
        Low = .98f, Crown = .03f,
        Rows = [new(1.24f, .95f, 2.11f, .10f), new(1.80f, .94f, 2.10f, .10f), new(2.60f, .91f, 2.05f, .10f), new(3.05f, .89f, 1.99f, .12f),
            new(3.22f, .88f, 1.94f, .14f)],
    };

    public static Livery Foot() => new Livery().Add(Slot.Paint2, new(-9, .9f), new(9, .9f), new(9, 1.36f), new(-9, 1.36f));

    static readonly SkinFrame frame = new(-1.78f, 3.22f, .95f, 2.06f, 3.12f);

    public static CabPlan Plan(Forge f)
    {
        int c = f.Steps(2);
        return new()
        {
            Shape = Cab, Split = true,
            Screen = Flat.Round([new(.03f, 2.20f), new(1.0f, 2.20f), new(1.0f, 2.91f), new(.03f, 2.91f)], .05f, c),
            Door = Flat.Round([new(-.44f, 1.16f), new(1.08f, 1.16f), new(1.08f, 2.12f), new(.76f, 2.96f), new(-.44f, 2.96f)], .05f, c),
            DoorWindow = Flat.Round([new(-.34f, 2.08f), new(1.02f, 2.08f), new(.72f, 2.86f), new(-.34f, 2.86f)], .05f, c),
            Eye = new(-.55f, 2.56f, -.06f), Lining = 0x8C8A84, Leather = 0x3A3A3E,
        };
    }

    public static void Build(Forge f)
    {
        f.Look(Slot.Paint, 0xE8A92C, .55f);
        f.Look(Slot.Paint2, 0x33343A, .45f);
        if (!f.Skinned(frame)) f.Livery = Foot();
        f.Look(Slot.Rim, 0xC8402F, .5f);

        f.Rails(-6.75f, 3.3f, 1.06f, .34f, .45f);
        f.Axle(2.20f, .56f, 1.05f, "heavy steer", true);
        f.Axle(-3.15f, .56f, .95f, "heavy");
        f.Axle(-4.55f, .56f, .95f, "heavy");
        f.Axle(-5.95f, .56f, .95f, "heavy");
        f.FifthWheel(-4.75f, 1.06f);
        f.AirLines(new(0, 1.66f, -2.66f)); // behind rack and tank

        f.Cab(Plan(f));
        f.Visor(Cab, 3.0f, .30f, .13f, Slot.Paint2);

        // short bunk, flat as a toolbox
        f.With(Slot.Paint);
        f.Painted(() => f.Hull(Flat.Round([new(-1.78f, 1.1f), new(-.50f, 1.1f), new(-.50f, 3.12f), new(-1.78f, 3.12f)], .06f, f.Steps(2)),
            (_, _) => 1.15f, .05f, crown: .03f));
        f.Pair(() =>
        {
            f.Window(1.15f, Flat.Rect(-1.40f, 2.36f, -.90f, 2.76f), .05f, Slot.Dark);
            f.Locker(1.15f, -1.66f, 1.24f, -.64f, 1.86f);
            f.Rail(new(1.15f, 1.40f, -.58f), new(1.15f, 2.70f, -.58f), new(.07f, 0, 0), .016f);
        });
        Nose(f);
        Rack(f);
        Sides(f);
    }

    static void Nose(Forge f)
    {
        f.Bonnet(Bonnet, f.Outfit[Fit.Skin] == 0 ? [(Slot.Paint2, Flat.Rect(-.1f, 1, .55f, 4))] : []);
        float z = Bonnet.Rows[^1].Z;
        var g = new Vector2[] { new(-.90f, .98f), new(.90f, .98f), new(.90f, 1.72f), new(.74f, 1.93f),
            new(-.74f, 1.93f), new(-.90f, 1.72f) };
        f.Grille(g, z + .05f, Bars.Level, 7, .11f, 0, Slot.Paint2, Slot.Chrome, .09f);
        // anvil badge
        f.With(Slot.Chrome);
        f.At(Matrix4x4.CreateRotationY(MathF.PI / 2) * Matrix4x4.CreateTranslation(0, 1.74f, z + .13f),
            () => f.Extrude([new(-.17f, .10f), new(-.05f, .04f), new(-.05f, -.02f), new(-.11f, -.08f), new(.11f, -.08f), new(.05f, -.02f),
            new(.06f, .04f), new(.13f, .05f), new(.13f, .10f)], -.02f, .02f, .006f));

        // steel bumper with tow eyes and warning stripes
        f.With(Slot.Paint2);
        f.Extrude([new(3.34f, .44f), new(3.66f, .44f), new(3.74f, .56f), new(3.74f, .92f), new(3.66f, .98f), new(3.34f, .98f)], -1.26f,
            1.26f, .05f);
        f.Pair(() =>
        {
            f.With(Slot.Paint);
            for (int i = 0; i < 3; i++)
            {
                float x = .62f + i * .20f;
                f.Sheet((u, v) => new(u, v, 3.742f), new(0, .7f, 0),
                    [[new(x, .58f), new(x + .10f, .58f), new(x + .20f, .90f), new(x + .10f, .90f)]], [], []);
            }
            f.CornerRod(new(1.16f, .98f, 3.56f), 1.12f);
            f.With(Slot.Steel);
            f.Tube(f.Bend(.08f, new(.36f, .62f, 3.72f), new(.36f, .62f, 3.90f), new(.36f, .84f, 3.90f), new(.36f, .84f, 3.72f)), .032f, 8);
            f.Wing(new(2.20f, .56f), .76f, .70f, 1.27f, 4, 178, 3.6f, .05f, .05f, Slot.Paint);
            // lamps in the wing's front
            f.With(Slot.Paint2);
            f.Box(new(1.065f, 1.40f, 2.92f), new(.40f, .34f, .34f), .05f);
            f.RoundLamp(new(1.065f, 1.44f, 3.10f), Vector3.UnitZ, .098f, Slot.Head);
            f.With(Slot.Right);
            f.Box(new(1.065f, 1.27f, 3.095f), new(.30f, .05f, .03f), .01f);
            f.RoundLamp(new(.20f, .72f, 3.76f), Vector3.UnitZ, .055f, Slot.Fog, Slot.Dark);
            // vents
            f.With(Slot.Dark);
            for (int i = 0; i < 5; i++)
                f.OnBonnet(Bonnet, [Flat.Rect(2.14f, 1.62f + i * .13f, 2.44f, 1.70f + i * .13f)], 0, .004f);
        });
    }

    static void Rack(Forge f)
    {
        // headache rack behind the cab: posts, mesh, work lamps, two beacons
        float z = -2.15f;
        f.With(Slot.Paint2);
        f.Keep = true; // from afar its lamps would float
        f.Pair(() => f.Box(new(1.08f, 2.30f, z), new(.12f, 2.45f, .14f), .02f));
        foreach (float y in new[] { 1.35f, 2.30f, 3.46f }) f.Box(new(0, y, z), new(2.2f, .12f, .12f), .02f);
        f.Keep = false;
        if (f.Fine)
            for (int i = 0; i < 11; i++)
                f.Rod(new((i - 5) * .18f, 1.35f, z), new((i - 5) * .18f, 3.46f, z), .014f, 5);
        f.Pair(() =>
        {
            foreach (float x in new[] { .34f, .70f })
            {
                f.With(Slot.Dark);
                f.Box(new(x, 3.605f, z + .045f), new(.21f, .14f, .08f), .02f);
                f.FlatLamp(Flat.Rect(x - .11f, 3.53f, x + .11f, 3.68f).Round(.03f, 1), z + .09f, Slot.Work, .09f, 0, Slot.Dark, .015f);
            }
        });
        f.Beacons(new(0, 3.54f, z), 1.9f, () => f.Pair(() => f.Beacon(new(.98f, 3.54f, z), 1.2f)));
        f.Aerial("rack", new(0, 3.57f, z), Vector3.UnitY, 1.1f);
        // oil and air tanks on the deck
        f.With(Slot.Steel);
        f.Rod(new(-.95f, 1.42f, -2.45f), new(.95f, 1.42f, -2.45f), .19f, 18, .03f);
        f.Pair(() => f.ExhaustPipes(.93f, -1.98f, 1.10f, 4.10f, .085f, .13f, true));
    }

    static void Sides(Forge f)
    {
        f.Pair(() =>
        {
            f.With(Slot.Paint2);
            f.Box(new(.90f, .76f, .62f), new(.62f, .62f, .95f), .03f);
            f.Tread(new(1.12f, .46f, .62f), new(.30f, .04f, .90f));
            f.Tread(new(1.12f, .78f, .62f), new(.24f, .04f, .90f));
            f.Tread(new(1.10f, 1.08f, .62f), new(.26f, .04f, .90f));
            f.With(Slot.Steel);
            f.Box(new(.90f, .74f, -1.15f), new(.62f, .66f, 2.30f), .07f);
            f.With(Slot.Dark);
            foreach (float z in new[] { -1.9f, -.4f }) f.Box(new(.90f, .74f, z), new(.64f, .68f, .06f), .01f);
            f.Tread(new(1.02f, 1.10f, -1.15f), new(.40f, .03f, 2.2f));
            f.Wiper(new(.30f, 2.16f, 1.235f), Vector3.Normalize(new(.95f, .01f, -.04f)), Vector3.Normalize(new(0, .36f, .93f)), .62f);
            foreach (float z in new[] { -3.15f, -4.55f, -5.95f })
                f.RearWing(z, .56f, .62f, 1.28f, 58, 122, Slot.Paint2);
            f.Flap(.95f, -6.62f);
        });
        f.Mirrors(new(1.45f, 2.28f, 1.16f), Plan(f), -.18f, .23f, .50f, Slot.Dark);
        f.BullBar(new(0, .72f, 3.80f), 2.0f, 1.15f);
        f.RoofLamps(new(0, 3.14f, .74f), 1.9f);
        f.Pair(() => f.Socket("flag", new(1.20f, .99f, 3.58f), Vector3.Normalize(new(.16f, 1, 0))));
        f.RearLamps(-6.78f, .90f, .76f);
        f.AirHorns(new(-.45f, 3.14f, .35f), .7f);
        f.SideMarkers(1.15f, 1.16f, -1.62f, -.62f, 3);
        foreach (float x in new[] { -.9f, -.45f, 0, .45f, .9f })
            f.RoofMarker(new(x, 3.12f, .84f), Vector3.Normalize(new(0, 1, .3f)));
    }
}
