namespace Roadmirth.Models;

/// The long-nose: endless flat bonnet, upright nose, a sleeper like a small house.
/// Shares the interior's measures with the Juniper; the front axle stands at z 2.90.
public static class Heron
{
    static readonly CabShape Cab = new()
    {
        Back = -.52f, Door = .60f, Bow = .03f, RoofEdge = .10f, RoofRise = .10f,
        Rows = [new(1.00f, 1.130f, 1.25f, .05f), new(2.08f, 1.140f, 1.23f, .06f), new(2.14f, 1.140f, 1.20f, .06f),
            new(2.95f, 1.090f, .800f, .06f), new(3.05f, 1.080f, .760f, .07f)],
    };

    static readonly BonnetShape Bonnet = new()
    {
        Low = .90f, Crown = .025f,
        Rows = [new(1.22f, .800f, 2.10f, .13f), new(2.00f, .770f, 2.065f, .13f), new(2.90f, .730f, 1.99f, .13f),
            new(3.60f, .695f, 1.92f, .13f), new(3.86f, .680f, 1.89f, .13f)], // low enough to see a car's roof four metres before the bumper,
    };

    public static Livery Bands() => new Livery().Band(Slot.Paint2, 1.34f, 1.72f).Band(Slot.Paint3, 1.78f, 1.83f);

    static readonly SkinFrame frame = new(-2.72f, 3.86f, 1.0f, 2.08f, 3.98f);

    public static CabPlan Plan(Forge f)
    {
        int c = f.Steps(3);
        return new()
        {
            Shape = Cab, Split = true,
            Screen = Flat.Round([new(.03f, 2.19f), new(1.0f, 2.19f), new(1.0f, 2.91f), new(.03f, 2.91f)], .06f, c),
            Door = Flat.Round([new(-.44f, 1.06f), new(1.05f, 1.06f), new(1.05f, 2.12f), new(.66f, 2.95f), new(-.44f, 2.95f)], .05f, c),
            DoorWindow = Flat.Round([new(-.34f, 2.12f), new(.99f, 2.12f), new(.62f, 2.86f), new(-.34f, 2.86f)], .05f, c),
            Seal = Slot.Chrome, Eye = new(-.55f, 2.56f, -.06f), Lining = 0x8E8578, Leather = 0x2F3B42,
        };
    }

    public static void Build(Forge f)
    {
        f.Look(Slot.Paint, 0x1C6670, .68f);
        f.Look(Slot.Paint2, 0xE9C46A, .66f);
        if (!f.Skinned(frame)) f.Livery = Bands();

        f.Rails(-6.09f, 3.95f);
        f.Axle(2.90f, .52f, 1.03f, "steer", true);
        f.Axle(-3.98f, .52f, .93f, "drive");
        f.Axle(-5.33f, .52f, .93f, "drive");
        f.FifthWheel(-4.63f);
        f.AirLines(new(0, 1.75f, -2.75f));

        f.Cab(Plan(f));
        f.Visor(Cab, 2.99f, .30f, .15f, Slot.Chrome);
        f.Pair(() =>
        {
            f.Wiper(new(.30f, 2.15f, 1.235f), Vector3.Normalize(new(.95f, .01f, -.06f)), Vector3.Normalize(new(0, .45f, .9f)), .62f);
        });

        Sleeper(f);
        Nose(f);
        Sides(f);
    }

    static void Sleeper(Forge f)
    {
        f.With(Slot.Paint);
        var side = new Vector2[] { new(-2.72f, 1.0f), new(-.50f, 1.0f), new(-.50f, 3.10f), new(.18f, 3.20f), new(-.28f, 3.86f),
            new(-.62f, 3.98f), new(-2.72f, 3.98f) };
        f.Painted(() => f.Hull(side.Round(.12f, f.Steps(3)), (z, y) => 1.20f - .03f * MathF.Max(0, y - 3), .07f, cutY: [3f],
            crown: .04f, steps: 3));
        f.With(Slot.Paint2);
        f.Text("HERON", new(0, 3.0f, -2.72f), 180, .30f, .18f);
        f.Pair(() =>
        {
            f.Window(1.20f, Flat.Rect(-1.25f, 2.22f, -.70f, 2.80f), .06f);
            f.Window(1.19f, Flat.Rect(-2.30f, 3.22f, -1.45f, 3.58f), .06f);
            f.Locker(1.20f, -2.55f, 1.12f, -1.50f, 1.28f);
            f.Rail(new(1.195f, 1.30f, -.60f), new(1.195f, 2.70f, -.60f), new(.07f, 0, 0));
        });
        f.SideMarkers(1.20f, 1.08f, -2.5f, -.7f, 5, hasOwn: true);
        for (int i = -2; i <= 2; i++)
            f.RoofMarker(new(i * .46f, 3.80f, -.245f), Vector3.Normalize(new(0, .5f, 1)), 1.2f);
        f.AirHorns(new(-.45f, 3.13f, .30f), .7f);
        f.AirHorns(new(.45f, 3.13f, .30f), .7f, isMain: false);
    }

    static void Nose(Forge f)
    {
        f.Bonnet(Bonnet);
        f.Hinge(Bonnet, 3.64f);
        float front = Bonnet.Rows[^1].Z;
        var g = Flat.Round([new(-.72f, .84f), new(.72f, .84f), new(.72f, 1.93f), new(-.72f, 1.93f)], .12f, f.Steps(4));
        f.With(Slot.Chrome);
        f.At(Matrix4x4.CreateTranslation(0, 0, front - .02f), () => f.Loft([Ring(g, 0), Ring(g, .05f)], false));
        f.Grille(g, front + .05f, f.Level == 2 ? Bars.Upright : Bars.Mesh, 0, .085f, thick: .02f); // wires between broad bars would flicker from afar, and then the bars themselves
        f.With(Slot.Chrome);
        for (int i = -2; i <= 2; i++) f.Box(new(i * .24f, 1.385f, front + .06f), new(.14f, .93f, .06f), .03f);
        // bird on the nose: two swept wings
        f.Pair(() => f.Loft([[new(0, 1.92f, front - .10f), new(0, 1.98f, front + .0f), new(0, 1.92f, front + .03f)],
            [new(.16f, 2.01f, front - .20f), new(.16f, 2.03f, front - .17f), new(.16f, 2.01f, front - .16f)]]));
        f.Bumper(4.22f, .60f, 1.24f, .46f, .26f, .2f, Slot.Chrome, 0, .035f);
        f.Pair(() =>
        {
            f.Wing(new(2.90f, .56f), .74f, .64f, 1.235f, 3, 180, 3.1f, .05f, .06f, Slot.Paint,
                a => a > 1.9f ? .12f * (a - 1.9f) / 1.2f : a < 1.2f ? .16f * (1.2f - a) / 1.2f : 0);
            // two square lamps in a bright pod
            var p = new Vector3(.985f, 1.45f, 3.46f);
            f.With(Slot.Chrome);
            f.Box(p, new(.47f, .25f, .40f), .06f);
            f.Rod(p + new Vector3(0, -.20f, 0), p + new Vector3(0, -.10f, 0), .05f, 10);
            f.FlatLamp(Flat.Rect(p.X - .205f, p.Y - .085f, p.X - .012f, p.Y + .085f).Round(.02f, 1), p.Z + .214f, Slot.Head,
                .02f, 0, Slot.Dark, .008f);
            f.FlatLamp(Flat.Rect(p.X + .012f, p.Y - .085f, p.X + .205f, p.Y + .085f).Round(.02f, 1), p.Z + .214f, Slot.Head,
                .02f, 0, Slot.Dark, .008f);
            f.With(Slot.Right);
            f.Box(p + new Vector3(.24f, 0, .06f), new(.02f, .10f, .16f), .008f);
            for (int i = 0; i < 3; i++)
                f.RoundLamp(new(.42f + i * .22f, .60f, 4.25f - i * .018f), Vector3.UnitZ, .045f, i == 2 ? Slot.Right : Slot.Fog);
            f.AirCleaner(new(.985f, 1.26f, 1.52f), .19f, .86f);
            f.WingMirror(new(1.16f, 2.02f, 2.75f), new(1.0f, 1.36f, 2.9f));
            if (f.Fine)
                for (int i = 0; i < 3; i++)
                {
                    f.With(Slot.Chrome);
                    f.OnBonnet(Bonnet, [Flat.Rect(2.10f + i * .10f, 1.95f, 2.125f + i * .10f, 3.55f)], .006f, .006f);
                }
        });

        Vector3[] Ring(Vector2[] o, float z) => o.Select(p => new Vector3(p.X, p.Y, z)).ToArray();
    }

    static void Sides(Forge f)
    {
        f.Pair(() =>
        {
            f.RoundTank(.88f, .70f, -2.55f, -.75f, .33f);
            f.With(Slot.Chrome);
            f.Box(new(.88f, .70f, .25f), new(.62f, .56f, 1.70f), .05f);
            f.Tread(new(1.10f, .44f, .25f), new(.26f, .035f, 1.6f));
            f.Tread(new(1.05f, .995f, .25f), new(.30f, .03f, 1.6f));
            f.Tread(new(1.08f, 1.04f, -1.6f), new(.20f, .03f, 1.8f));
            f.ExhaustPipes(.90f, -2.92f, 1.05f, 4.45f, .078f, .125f);
            f.RearWing(-3.98f, .52f, .62f, 1.235f, 50, 130, Slot.Chrome);
            f.RearWing(-5.33f, .52f, .62f, 1.235f, 50, 130, Slot.Chrome);
            f.Flap(.93f, -5.98f);
        });
        f.Aerial("left", new(-1.43f, 2.61f, 1.18f), Vector3.UnitY, 1.5f);
        f.Aerial("right", new(1.43f, 2.61f, 1.34f), Vector3.UnitY, 1.5f);
        f.Mirrors(new(1.43f, 2.28f, 1.15f), Plan(f), -.16f, .22f, .50f);
        f.BullBar(new(0, .58f, 4.32f), 1.9f, 1.15f);
        f.RoofLamps(new(0, 3.97f, -.75f), 1.9f);
        f.Beacons(new(0, 4.02f, -1.7f), 1.0f);
        f.Pair(() => f.Socket("flag", new(1.14f, .84f, 4.08f), Vector3.UnitY));
        f.RearLamps(-6.12f, .86f, .72f, true);
    }
}
