namespace Roadmirth.Models;

/// The classic with a bonnet: round wings, upright grille, sleeper with a sloping brow.
/// Its cab follows the interior's measures; the front axle stands at z 2.35.
public static class Juniper
{
    public static readonly CabShape Cab = new()
    {
        Back = -.52f, Door = .50f, Bow = .07f, RoofEdge = .15f, RoofRise = .13f,
        Rows = [new(1.00f, 1.125f, 1.27f, .08f), new(2.06f, 1.140f, 1.25f, .10f), new(2.14f, 1.140f, 1.215f, .10f),
            new(2.95f, 1.075f, .715f, .10f), new(3.04f, 1.060f, .665f, .11f)],
    };

    public static readonly BonnetShape Bonnet = new()
    {
        Low = .84f, Crown = .03f,
        Rows = [new(1.24f, .830f, 2.085f, .26f), new(1.70f, .810f, 2.070f, .26f), new(2.20f, .780f, 2.045f, .26f),
            new(2.70f, .740f, 2.005f, .25f), new(3.05f, .710f, 1.950f, .25f), new(3.22f, .690f, 1.890f, .25f),
            new(3.32f, .665f, 1.800f, .26f)],
    };

    /// A sweep that widens towards the rear.
    public static Livery Sweep() => new Livery()
        .Add(Slot.Paint2, Livery.Soft(new(-3, 1.42f), new(-.5f, 1.56f), new(1.2f, 1.64f), new(2.4f, 1.55f), new(3.4f, 1.38f))
        .Concat(Livery.Soft(new(3.4f, 1.41f), new(2.4f, 1.62f), new(1.2f, 1.78f), new(-.5f, 1.84f), new(-3, 1.84f))).ToArray());

    static readonly SkinFrame frame = new(-2.35f, 3.32f, 1.0f, 2.05f, 3.6f);

    public static CabPlan Plan(Forge f)
    {
        int c = f.Steps(3);
        return new()
        {
            Shape = Cab,
            Screen = Flat.Round([new(0, 2.17f), new(1.0f, 2.17f), new(1.0f, 2.90f), new(0, 2.92f)], .09f, c, true),
            Door = Flat.Round([new(-.44f, 1.06f), new(1.05f, 1.06f), new(1.05f, 2.10f), new(.56f, 2.93f), new(-.44f, 2.93f)], .07f, c),
            DoorWindow = Flat.Round([new(-.34f, 2.10f), new(.99f, 2.10f), new(.53f, 2.84f), new(-.34f, 2.84f)], .06f, c),
            Eye = new(-.55f, 2.56f, -.06f),
        };
    }

    public static void Build(Forge f)
    {
        f.Look(Slot.Paint, 0xD0432C, .62f);
        f.Look(Slot.Paint2, 0xF6E7C8, .62f);
        if (!f.Skinned(frame)) f.Livery = Sweep();

        // frame and axles
        f.Rails(-5.90f, 3.35f);
        f.Axle(2.35f, .52f, 1.03f, "steer", true);
        f.Axle(-3.60f, .52f, .93f, "drive");
        f.Axle(-4.95f, .52f, .93f, "drive");
        f.FifthWheel(-4.26f);
        f.AirLines(new(0, 1.75f, -2.39f));

        // cab
        f.Cab(Plan(f));
        f.Visor(Cab, 2.97f, .24f, .10f);

        // sleeper with brow
        f.With(Slot.Paint);
        var sleeper = new Vector2[] { new(-2.35f, 1.0f), new(-.50f, 1.0f), new(-.50f, 3.06f), new(.30f, 3.15f), new(.34f, 3.20f),
            new(-.55f, 3.55f), new(-1.30f, 3.70f), new(-2.35f, 3.70f) };
        f.Painted(() => f.Hull(sleeper.Round(.16f, f.Steps(3)), (z, y) => 1.15f - .05f * MathF.Max(0, y - 3), .08f, cutY: [3f],
            crown: .05f, steps: 3));
        f.Pair(() =>
        {
            f.Window(1.15f, [new(-1.75f, 2.30f), new(-1.10f, 2.30f), new(-1.10f, 2.78f), new(-1.75f, 2.78f)]);
            f.Locker(1.15f, -1.98f, 1.16f, -1.06f, 1.70f);
            f.Rail(new(1.145f, 1.35f, -.62f), new(1.145f, 2.55f, -.62f), new(.07f, 0, 0));
        });

        f.With(Slot.Paint2);
        f.Text("JUNIPER", new(0, 2.86f, -2.35f), 180, .22f, .18f);

        Nose(f);
        Sides(f);
    }

    static void Nose(Forge f)
    {
        f.Bonnet(Bonnet, f.Outfit[Fit.Skin] == 0 ? [(Slot.Paint2, Flat.Rect(.24f, 1, .36f, 4))] : []);
        f.Hinge(Bonnet, 2.97f);
        float front = Bonnet.Rows[^1].Z;
        // grille as wide as the bonnet's front
        var half = new List<Vector2>();
        for (float u = 0; u <= 2.001f; u += f.Fine ? .25f : 2 / 3f)
            half.Add(new(Bonnet.At(u, front).X, Bonnet.At(u, front).Y));
        half.Add(new(.655f, .92f));
        var outline = half.Concat(half.AsEnumerable().Reverse().SkipLast(1).Select(p => new Vector2(-p.X, p.Y))).ToArray();
        f.Grille(outline, front + .03f, Bars.Upright, 17, .075f);
        f.With(Slot.Chrome);
        f.Box(new(0, 1.36f, front + .07f), new(.035f, .82f, .03f), .01f);
        // a little mountain on top
        f.With(Slot.Chrome);
        f.Smooth = 10;
        foreach (var (x, z, r, h) in new[] { (-.018f, 3.06f, .062f, .135f), (.045f, 3.05f, .045f, .085f) })
            f.Loft([Peak(x, 1.925f, z, r), Peak(x + .006f, 1.945f + h * .55f, z, r * .48f), Peak(x, 1.945f + h, z, .002f)]);
        f.Smooth = 50;
        static Vector3[] Peak(float x, float y, float z, float r) => Enumerable.Range(0, 5).Select(i => i * MathF.Tau / 5 + .3f)
            .Select(a => new Vector3(x + r * MathF.Cos(a), y, z + r * .8f * MathF.Sin(a))).ToArray();

        f.Bumper(3.66f, .64f, 1.22f, .36f, .34f);
        f.Pair(() =>
        {
            // round wings that sweep down to the step
            f.Wing(new(2.35f, .60f), .76f, .62f, 1.235f, 4, 176, 2.2f, .05f, .10f, Slot.Paint,
                a => a > 1.7f ? .34f * MathF.Pow((a - 1.7f) / 1.4f, 1.6f) : a < 1.2f ? .22f * MathF.Pow((1.2f - a) / 1.2f, 1.5f) : 0);
            // lamp in a teardrop
            var lamp = new Vector3(.965f, 1.43f, 3.03f);
            f.With(Slot.Paint);
            f.Lathe(lamp, -Vector3.UnitZ, 24, (.142f, -.03f), (.155f, .02f), (.150f, .14f), (.115f, .30f), (.055f, .44f), (0, .50f));
            f.Box(lamp + new Vector3(-.17f, -.10f, -.10f), new(.22f, .07f, .12f), .03f);
            f.RoundLamp(lamp + new Vector3(0, 0, .035f), Vector3.UnitZ, .122f, Slot.Head);
            f.Marker(new(1.08f, 1.345f, 2.52f), Vector3.UnitY, Slot.Right, 1.1f);
            f.RoundLamp(new(.92f, .64f, 3.665f), Vector3.Normalize(new(.12f, 0, 1)), .062f, Slot.Fog);
            f.WingMirror(new(1.14f, 2.04f, 2.3f), new(.98f, 1.36f, 2.42f));
            f.AirCleaner(new(1.0f, 1.30f, 1.46f));
            // louvres in the bonnet's side
            f.With(Slot.Dark);
            if (f.Fine)
                for (int i = 0; i < 6; i++)
                    f.OnBonnet(Bonnet, [Flat.Rect(2.06f, 1.98f + i * .10f, 2.30f, 2.025f + i * .10f)], 0, .004f);
        });
    }

    static void Sides(Forge f)
    {
        f.Pair(() =>
        {
            f.RoundTank(.90f, .70f, -2.10f, .02f, .315f);
            // box with steps below the door
            f.With(Slot.Steel);
            f.Box(new(.88f, .70f, .52f), new(.56f, .56f, .86f), .04f);
            f.Tread(new(1.06f, .43f, .52f), new(.34f, .035f, .80f));
            f.Tread(new(1.02f, .99f, .52f), new(.30f, .035f, .80f));
            f.Tread(new(1.08f, 1.03f, -1.0f), new(.16f, .03f, 1.7f));
            if (f.Fine) f.Rail(new(1.135f, 1.45f, 1.13f), new(1.12f, 2.05f, 1.04f), new(.07f, 0, .01f)); // below the window, out of his sight
            f.ExhaustPipes(.86f, -2.53f, 1.05f, 4.05f);
            f.RearWing(-3.60f, .52f, .62f, 1.235f, 62, 118);
            f.RearWing(-4.95f, .52f, .62f, 1.235f, 62, 150);
            f.Flap(.93f, -5.70f);
            f.Wiper(new(.30f, 2.135f, 1.245f), Vector3.Normalize(new(.95f, .02f, -.10f)), Vector3.Normalize(new(0, .52f, .85f)), .62f);
        });
        f.RearLamps(-5.93f, .86f, .72f);
        f.AirHorns(new(-.42f, 3.71f, -1.3f));
        f.Aerial("left", new(-1.46f, 2.605f, 1.16f), Vector3.UnitY, 1.3f);
        f.Aerial("right", new(1.46f, 2.605f, 1.28f), Vector3.UnitY, 1.3f);
        f.Mirrors(new(1.46f, 2.31f, 1.13f), Plan(f), -.12f, .20f, .44f);
        f.BullBar(new(0, .62f, 3.74f), 1.9f, 1.05f);
        f.RoofLamps(new(0, 3.13f, .30f), 1.7f);
        f.Beacons(new(0, 3.72f, -1.95f), .9f);
        f.Pair(() => f.Socket("flag", new(1.12f, .83f, 3.42f), Vector3.UnitY));
        f.SideMarkers(1.15f, 1.08f, -2.15f, -.65f, 4);
        for (int i = -2; i <= 2; i++)
            f.RoofMarker(new(i * .42f, 3.115f, .56f - MathF.Abs(i) * .012f), Vector3.Normalize(new(0, 1, .35f)));
    }
}
