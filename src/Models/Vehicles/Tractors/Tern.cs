namespace Roadmirth.Models;

/// The modern cab-over: tall, smooth, big glass, thin lamps. Front axle at z 1.35.
public static class Tern
{
    static readonly CabShape Cab = new()
    {
        Back = .40f, Door = 1.40f, Bow = .10f, Round = true, RoofEdge = .22f, RoofRise = .12f,
        Rows = [new(1.04f, 1.215f, 2.70f, .26f), new(1.50f, 1.235f, 2.745f, .28f), new(2.00f, 1.240f, 2.745f, .28f),
            new(2.50f, 1.232f, 2.68f, .28f), new(3.00f, 1.215f, 2.545f, .29f), new(3.35f, 1.190f, 2.36f, .33f),
            new(3.66f, 1.150f, 2.06f, .40f)],
    };

    public static Livery Wing() => new Livery()
        .Add(Slot.Paint2, new(.2f, 1.0f), new(.95f, 1.0f), new(1.72f, 1.90f), new(1.40f, 2.06f), new(.2f, 1.50f))
        .Add(Slot.Paint3, new(.2f, 1.56f), new(1.36f, 2.12f), new(1.26f, 2.17f), new(.2f, 1.66f));

    static readonly SkinFrame frame = new(.40f, 2.75f, 1.04f, 1.96f, 3.66f, Wraps: true);

    public static CabPlan Plan(Forge f)
    {
        int c = f.Steps(4);
        return new()
        {
            Shape = Cab, Floor = 1.45f,
            Screen = Flat.Round([new(0, 2.02f), new(1.36f, 2.07f), new(1.33f, 2.97f), new(0, 3.02f)], .10f, c, true),
            Door = Flat.Round([new(.62f, 1.10f), new(2.26f, 1.10f), new(2.40f, 1.86f), new(2.40f, 2.08f), new(2.24f, 2.96f), new(.62f, 2.96f)], .08f, c),
            DoorWindow = Flat.Round([new(.74f, 2.14f), new(1.45f, 2.10f), new(1.62f, 1.94f), new(2.31f, 1.94f), new(2.31f, 2.08f),
                new(2.16f, 2.86f), new(.74f, 2.86f)], .07f, c),
            Eye = new(-.60f, 2.72f, 1.40f), Lining = 0xA9A398, Leather = 0x39424A,
        };
    }

    public static void Build(Forge f)
    {
        f.Look(Slot.Paint, 0x2C4A86, .72f);
        f.Look(Slot.Paint3, 0xF2E6CF, .66f);
        f.Look(Slot.Paint2, 0xE8823A, .66f);
        if (!f.Skinned(frame)) f.Livery = Wing();

        f.Rails(-3.15f, 2.2f);
        f.Axle(1.35f, .52f, 1.04f, "steer", true);
        f.Axle(-2.35f, .52f, .93f, "drive");
        f.FifthWheel(-1.70f);
        f.AirLines(new(0, 1.75f, .36f));

        f.Cab(Plan(f));
        f.With(Slot.Paint3);
        f.Text("TERN", new(0, 2.85f, .40f), 180, .34f, .18f);
        Face(f);
        Sides(f);
    }

    static void Face(Forge f)
    {
        f.Pair(() =>
        {
            // dark mask from windscreen to bumper, edged with a blade of light
            f.With(Slot.Dark);
            var mask = Flat.Round([new(0, 1.07f), new(.80f, 1.07f), new(1.06f, 1.50f), new(1.14f, 2.0f), new(0, 2.0f)],
                .05f, f.Steps(3), true);
            f.OnCab(Cab, [mask], 0, .006f);
            f.With(Slot.Head);
            f.OnCab(Cab, [[new(1.085f, 1.40f), new(1.12f, 1.40f), new(1.215f, 1.97f), new(1.175f, 1.97f)]], .012f, .014f);
            if (f.Level == 2) // what the grille's wings and gaps mix to
            {
                f.Fixed(Slot.Dark, 0x5C5D62);
                f.OnCab(Cab, [[new(0, 1.14f), new(.56f, 1.20f), new(.98f, 1.90f), new(0, 1.88f)]], 0, .04f);
            }
            // five wings of the grille, the upper ones longer; from some way off three broad ones, or they would flicker
            for (int i = 0; i < 5 && f.Level < 2; i += f.Fine ? 1 : 2)
            {
                float y = 1.86f - i * .165f, w = 1.00f - .055f * i - .012f * i * i;
                f.With(i == 0 ? Slot.Chrome : Slot.Steel);
                f.OnCab(Cab, [f.Fine ? [new(0, y - .045f), new(w * .55f, y - .03f), new(w, y + .035f), new(w - .03f, y + .055f), new(w * .5f, y + .022f), new(0, y + .015f)]
                    : [new(0, y - .06f), new(w, y), new(w - .06f, y + .09f), new(0, y + .04f)]], .05f, .055f);
            }
            // smoked visor; the strip of paint below it is too narrow to be seen from afar
            float gap = f.Fine ? 0 : .08f;
            f.With(Slot.Dark);
            f.Keep = !f.Fine;
            f.OnCab(Cab, [[new(0, 3.06f - gap), new(1.30f, 3.01f - gap), new(1.36f, 3.08f), new(0, 3.20f)]], .02f, .03f);
            f.Keep = false;
            f.Wiper(Cab.At(.12f, 2.06f), Vector3.Normalize(new(.97f, .03f, -.05f)), Vector3.Normalize(new(0, .1f, 1)), .90f);
        });
        // a tern in flight
        f.With(Slot.Chrome);
        f.Pair(() => f.OnCab(Cab, [[new(0, 1.62f), new(.04f, 1.70f), new(.16f, 1.78f), new(.30f, 1.74f), new(.17f, 1.725f),
            new(.07f, 1.63f), new(0, 1.56f)]], .03f, .095f));
        foreach (float x in new[] { -.62f, -.31f, .31f, .62f })
            f.RoofMarker(Cab.At(x, 3.52f) + new Vector3(0, .02f, -.01f), Vector3.Normalize(new(0, .7f, .7f)), 1.1f);

        // painted bumper with a lower grille and lamps in dark corners
        f.Bumper(2.79f, .74f, 1.245f, .62f, .30f, .5f, Slot.Paint, -.04f, .08f, 0);
        f.Grille(Flat.Round([new(-.52f, .52f), new(.52f, .52f), new(.62f, .80f), new(-.62f, .80f)], .05f, f.Steps(2)), 2.822f, Bars.Level,
            4, .02f, 0, Slot.Dark, Slot.Steel, .03f);
        f.With(Slot.Dark);
        f.Box(new(0, .385f, 2.56f), new(2.2f, .10f, .42f), .045f);
        f.Pair(() =>
        {
            float[] cuts = { .8f, .9f, 1f, 1.08f, 1.14f };
            Vector3 Bend(float x, float y) =>
                new(x, y, 2.835f - .03f * x * x - .30f * MathF.Pow(MathF.Max(0, (x / 1.245f - .72f) / .28f), 2));
            void Cut(Slot slot, float lift, params Vector2[] p)
            {
                f.With(slot);
                f.Sheet(Bend, new(0, .8f, 0), [p], cuts, [], lift > .001f ? 0 : .05f, lift);
            }
            Cut(Slot.Dark, 0, new(.72f, .66f), new(1.16f, .74f), new(1.205f, 1.0f), new(.74f, .92f));
            Cut(Slot.Head, .006f, new(.755f, .88f), new(1.165f, .952f), new(1.17f, .975f), new(.755f, .903f));
            Cut(Slot.Right, .006f, new(1.03f, .745f), new(1.13f, .763f), new(1.14f, .80f), new(1.035f, .782f));
            foreach (float x in new[] { .82f, .955f, 1.075f })
                f.RoundLamp(Bend(x, .80f + (x - .82f) * .17f + (x > 1 ? .045f : 0)) + new Vector3(0, 0, -.012f),
                    Vector3.Normalize(new((x - .7f) * .3f, 0, 1)), x > 1 ? .032f : .046f, x > 1 ? Slot.Fog : Slot.Head, Slot.Steel);
        });
    }

    static void Sides(Forge f)
    {
        f.Pair(() =>
        {
            // wheel arch and steps
            f.Wing(new(1.35f, .52f), .64f, .74f, 1.235f, 8, 172, 2.6f, .06f, .04f, Slot.Dark);
            f.With(Slot.Paint);
            f.Extrude(Flat.Round([new(2.02f, .44f), new(2.42f, .44f), new(2.42f, 1.06f), new(1.92f, 1.06f)], .04f, f.Steps(1)), .95f,
                1.235f, .03f);
            f.With(Slot.Dark);
            foreach (float y in new[] { .60f, .86f }) f.Box(new(1.215f, y, 2.20f), new(.09f, .09f, .28f), .01f);
            // skirts between the axles, painted, with a dark foot
            f.With(Slot.Paint);
            f.Extrude(Flat.Round([new(-1.66f, .46f), new(.66f, .46f), new(.60f, 1.02f), new(.42f, 1.20f), new(-1.50f, 1.02f)], .06f,
                f.Steps(2)), 1.12f, 1.235f, .035f);
            f.With(Slot.Dark);
            f.Box(new(1.17f, .42f, -.50f), new(.09f, .08f, 2.3f), .02f);
            // flaps that close the gap to the trailer
            f.With(Slot.Paint);
            f.Extrude([new(.04f, 1.25f), new(.40f, 1.22f), new(.40f, 3.60f), new(.04f, 3.46f)], 1.135f, 1.175f, .015f);
            f.RearWing(-2.35f, .52f, .64f, 1.235f, 15, 165, Slot.Dark);
            f.Flap(.93f, -3.03f);
            f.Rail(Cab.At(Cab.Side(.55f, 1.4f), 1.4f), Cab.At(Cab.Side(.55f, 2.3f), 2.3f), new(.06f, 0, 0));
        });
        f.Aerial("short", new(-.86f, 3.74f, 1.72f), new(0, 1, -.25f), .55f, .012f);
        f.Mirrors(new(1.48f, 2.42f, 2.48f), Plan(f), .28f, .21f, .62f, Slot.Paint);
        f.BullBar(new(0, .46f, 2.90f), 1.9f, .70f);
        f.RoofLamps(new(0, 3.93f, 1.35f), 1.7f);
        f.Beacons(new(0, 4.12f, .7f), .9f);
        f.AirHorns(new(.5f, 4.07f, .98f), isHidden: true);
        f.SideMarkers(1.235f, .52f, -1.45f, .50f, 5);
        if (f.Outfit[Fit.Pipes] == 0) f.Socket("exhaust", new(.98f, .52f, -1.72f), -Vector3.UnitZ); // under the skirt
        else f.Pair(() => f.ExhaustPipes(.96f, .22f, 1.05f, 3.92f, .055f, .085f));
        f.Pair(() => f.Socket("flag", new(1.20f, 1.06f, 2.60f), Vector3.Normalize(new(.30f, 1, 0))));
        f.RearLamps(-3.18f, .86f, .74f);
        f.With(Slot.Steel);
        f.Tread(new(0, 1.03f, -.35f), new(.9f, .03f, 1.1f));
        // air deflector on the roof
        f.With(Slot.Paint);
        f.Hull(Flat.Round([new(.38f, 3.60f), new(2.06f, 3.58f), new(1.94f, 3.74f), new(1.50f, 3.93f), new(.95f, 4.06f), new(.38f, 4.10f)], .14f, f.Steps(3)),
            (z, y) => 1.06f - .05f * MathF.Max(0, z - .9f), .12f, cutZ: [.9f], crown: .03f, steps: 3);
    }
}
