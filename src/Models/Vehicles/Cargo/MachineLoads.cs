namespace Roadmirth.Models;

/// Digger on tracks and a farm tractor: loads for flat and low decks. Both stand on the deck, nose ahead.
public static class MachineLoads
{
    public static void Digger(Forge f)
    {
        f.Look(Slot.Paint, 0xF0A92A, .5f);
        f.Look(Slot.Paint2, 0x3B3B40, .4f);
        f.Pair(() =>
        {
            // track: a belt around two wheels
            f.With(Slot.Rubber);
            var belt = Flat.Arc(new(1.45f, .42f), .40f, -90, 90, f.Fine ? 8 : 3)
                .Concat(Flat.Arc(new(-1.45f, .42f), .40f, 90, 270, f.Fine ? 8 : 3)).ToArray();
            f.Extrude(belt, .78f, 1.27f, .03f);
            f.With(Slot.Paint2);
            f.Extrude(belt.Inset(.12f), .80f, 1.285f);
            if (f.Fine)
            {
                f.With(Slot.Steel);
                for (int i = 0; i < 20; i++) f.Box(new(1.025f, .825f, -1.5f + i * .158f), new(.50f, .035f, .05f));
                foreach (float z in new[] { -1.45f, -.85f, -.28f, .28f, .85f, 1.45f })
                    f.Rod(new(1.25f, z is > 1.4f or < -1.4f ? .42f : .24f, z), new(1.31f, z is > 1.4f or < -1.4f ? .42f : .24f, z),
                        z is > 1.4f or < -1.4f ? .24f : .11f, 12, .015f);
            }
        });
        f.With(Slot.Dark);
        f.Box(new(0, .62f, 0), new(1.6f, .35f, 1.6f), .05f);
        f.Rod(new(0, .75f, 0), new(0, 1.02f, 0), .62f, 20);
        f.Moving("house", new(0, 1, 0), Vector3.UnitY, -9, 9, () =>
        {
            f.With(Slot.Paint);
            // engine deck with a round tail, then the cab on the left
            f.Hull(Flat.Round([new(-2.0f, 1.05f), new(1.05f, 1.05f), new(1.05f, 1.42f), new(-.35f, 1.46f), new(-.45f, 2.0f),
                new(-1.95f, 1.95f), new(-2.15f, 1.6f)], .12f, f.Steps(3)), (z, y) => 1.22f - .20f * MathF.Max(0, (-z - 1.2f)), .08f,
                cutZ: [-1.2f], steps: 3);
            f.With(Slot.Paint2);
            f.Pair(() => f.Box(new(1.12f, 1.72f, -1.25f), new(.03f, .28f, .85f)));
            f.Hull([new(-2.16f, 1.12f), new(-1.7f, 1.12f), new(-1.7f, 1.85f), new(-2.10f, 1.80f)], (_, _) => 1.0f, .05f);
            f.At(new Vector3(-.70f, 0, 0), () =>
            {
                var side = Flat.Round([new(-.38f, 1.42f), new(1.04f, 1.42f), new(1.08f, 2.0f), new(.80f, 3.02f), new(-.38f, 3.02f)], .10f,
                    f.Steps(2));
                f.With(Slot.Glass);
                f.Hull(side.Inset(.02f), (_, _) => .47f, 0);
                f.Fixed(Slot.Trim, 0x2E2E32);
                f.Box(new(0, 1.90f, .12f), new(.46f, .7f, .14f), .04f);
                f.Box(new(0, 1.62f, .36f), new(.46f, .14f, .46f), .04f);
                f.With(Slot.Paint);
                foreach (int s in new[] { -1, 1 })
                    f.Sheet((z, y) => new(s * .49f, y, z), new(0, 2, 0), [side, side.Inset(.075f)], [], [], .05f);
                f.Box(new(0, 3.04f, .21f), new(1.0f, .07f, 1.24f), .03f);
                f.Box(new(0, 1.48f, 1.05f), new(.98f, .10f, .06f), .02f);
            });
            f.Beacon(new(-.70f, 3.08f, -.2f), .9f);
            f.With(Slot.Steel);
            f.Rod(new(.75f, 1.9f, -1.5f), new(.75f, 2.35f, -1.5f), .05f, 8);
            // arm, folded for the road: boom up and forward, stick down, bucket tucked in
            f.With(Slot.Paint);
            f.Extrude(Flat.Round([new(.55f, 1.42f), new(.85f, 1.30f), new(1.6f, 2.55f), new(3.25f, 2.62f), new(3.35f, 2.85f),
                new(1.45f, 3.0f), new(1.1f, 2.65f)], .10f, f.Steps(3)), -.03f, .30f, .03f);
            f.Extrude(Flat.Round([new(3.12f, 2.98f), new(3.45f, 2.94f), new(3.38f, 2.3f), new(2.72f, .95f), new(2.50f, 1.02f),
                new(3.02f, 2.4f)], .05f, f.Steps(2)), .02f, .25f, .025f);
            f.With(Slot.Paint2);
            f.Extrude(Flat.Round([new(2.72f, 1.16f), new(2.42f, 1.10f), new(1.72f, .72f), new(1.62f, .32f), new(1.78f, .14f),
                new(2.0f, .38f), new(2.34f, .46f), new(2.66f, .82f)], .05f, f.Steps(2)), -.28f, .55f, .02f);
            f.With(Slot.Chrome);
            f.Rod(new(.14f, 1.62f, 1.02f), new(.14f, 2.28f, 1.78f), .045f, 10);
            f.Rod(new(.14f, 3.12f, 1.9f), new(.14f, 3.06f, 3.2f), .04f, 10);
            f.With(Slot.Paint2);
            f.Rod(new(.14f, 3.15f, 1.4f), new(.14f, 3.10f, 2.45f), .07f, 10);
            f.Rod(new(.14f, 1.50f, .88f), new(.14f, 1.95f, 1.40f), .08f, 10);
        });
        // held down over both ends of its tracks
        foreach (float z in new[] { -1.25f, 1.25f })
            f.Pair(() => Timber.Strap(f, new(.6f, -.02f, z), new(.74f, .84f, z), new(1.3f, .84f, z), new(1.42f, -.02f, z)));
    }

    /// On its way to the fields.
    public static void TractorOnRoad(Forge f)
    {
        Tractor(f);
        f.Pair(() =>
        {
            f.With(Slot.Tail);
            f.Box(new(.80f, 1.33f, -1.63f), new(.18f, .09f, .06f), .01f);
            f.With(Slot.Right);
            f.Box(new(.92f, 1.76f, -.85f), new(.12f, .07f, .06f), .01f);
        });
        f.Riding(new(-.24f, 2.2f, -.42f), new(-.24f, 1.78f, .12f), .18f);
    }

    public static void FarmTractor(Forge f)
    {
        Tractor(f);
        foreach (var (z, top) in new[] { (-.85f, 1.60f), (1.55f, 1.04f) }) // held down over its wheels
            f.Pair(() => Timber.Strap(f, new(.46f, -.02f, z), new(.60f, top, z), new(1.05f, top, z), new(1.27f, -.02f, z)));
    }

    static void Tractor(Forge f)
    {
        f.Look(Slot.Paint, 0x4E8C4A, .55f);
        f.Look(Slot.Paint2, 0xF2EBDD, .55f);
        f.Look(Slot.Rim, 0xD0432C, .5f);
        f.Axle(-.85f, .80f, .82f, "field rear");
        f.Axle(1.55f, .52f, .78f, "field front", true);
        f.With(Slot.Dark);
        f.Box(new(0, .85f, .4f), new(.50f, .46f, 2.6f), .04f);
        f.With(Slot.Paint);
        f.Hull(Flat.Round([new(.35f, .98f), new(2.12f, .92f), new(2.20f, 1.30f), new(2.05f, 1.62f), new(.35f, 1.82f)], .12f, f.Steps(4)),
            (z, y) => .37f - .03f * MathF.Max(0, z - 1), .08f, crown: .05f, steps: 3);
        f.Grille(Flat.Round([new(-.25f, 1.0f), new(.25f, 1.0f), new(.27f, 1.5f), new(-.27f, 1.5f)], .06f, f.Steps(2)), 2.20f, Bars.Level, 6,
            .03f, .10f, Slot.Dark, Slot.Steel, .02f);
        f.Pair(() =>
        {
            f.RoundLamp(new(.20f, 1.40f, 2.19f), Vector3.UnitZ, .055f, Slot.Head, Slot.Dark);
            f.Wing(new(-.85f, .80f), .90f, .42f, 1.10f, 25, 150, 2.2f, .04f, .05f);
            f.With(Slot.Paint2);
            f.Box(new(.66f, 2.0f, .42f), new(.05f, 1.0f, .06f), .01f);
            f.Box(new(.66f, 2.0f, -1.02f), new(.05f, 1.0f, .06f), .01f);
            f.With(Slot.Dark);
            f.Tread(new(.62f, .72f, .35f), new(.24f, .03f, .40f));
        });
        f.With(Slot.Glass);
        f.Box(new(0, 1.98f, -.30f), new(1.28f, .98f, 1.42f));
        f.With(Slot.Paint2);
        f.Hull(Flat.Round([new(-1.15f, 2.46f), new(.58f, 2.46f), new(.62f, 2.54f), new(.45f, 2.64f), new(-1.10f, 2.64f)], .04f, f.Steps(2)),
            (_, _) => .74f, .05f, crown: .03f);
        f.Fixed(Slot.Trim, 0x2E2E32);
        f.Box(new(0, 1.72f, -.62f), new(.46f, .62f, .14f), .04f);
        f.Box(new(0, 1.45f, -.40f), new(.46f, .14f, .44f), .04f);
        f.With(Slot.Paint);
        f.Box(new(0, 1.42f, -.30f), new(1.26f, .22f, 1.44f), .04f);
        f.Stack(.30f, .62f, 1.74f, 2.75f, .032f, .05f, true, Slot.Dark);
        f.Beacon(new(-.5f, 2.66f, -.9f), .7f);
    }
}
