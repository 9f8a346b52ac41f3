namespace Roadmirth.Models;

/// The old round cab-over: two-tone, split windscreen, big eyes and a smile. Front axle at z 1.30.
public static class Dumpling
{
    static readonly CabShape Cab = new()
    {
        Back = -.05f, Door = .95f, Bow = .13f, Round = true, RoofEdge = .42f, RoofRise = .26f,
        Rows = [new(.78f, 1.02f, 2.26f, .44f), new(1.15f, 1.10f, 2.40f, .46f), new(1.60f, 1.13f, 2.42f, .46f),
            new(1.92f, 1.12f, 2.33f, .46f), new(2.45f, 1.05f, 2.06f, .46f), new(2.66f, 1.00f, 1.90f, .46f)],
    };

    static readonly SkinFrame frame = new(-.05f, 2.42f, .80f, 1.84f, 2.66f, Wraps: true);

    public static CabPlan Plan(Forge f)
    {
        int c = f.Steps(5);
        return new()
        {
            Shape = Cab, Split = true, Floor = 1.12f,
            Screen = Flat.Round([new(.035f, 1.86f), new(1.36f, 1.90f), new(1.30f, 2.50f), new(.035f, 2.55f)], .13f, c),
            Door = Flat.Round([new(.06f, 1.20f), new(.50f, 1.20f), new(.68f, 1.36f), new(1.80f, 1.36f), new(1.80f, 1.92f),
                new(1.55f, 2.58f), new(.06f, 2.56f)], .10f, c),
            DoorWindow = Flat.Round([new(.18f, 1.88f), new(1.70f, 1.88f), new(1.50f, 2.49f), new(.18f, 2.49f)], .13f, c),
            Seal = Slot.Chrome, Eye = new(-.52f, 2.30f, .88f), Lining = 0xD8C7A2, Leather = 0xA34A36,
            Marks = f.Outfit[Fit.Skin] == 0 ? [(Slot.Paint2, Lower().ToArray())] : [],
        };
    }

    public static void Build(Forge f)
    {
        f.Look(Slot.Paint, 0x7FB7A4, .62f);
        f.Look(Slot.Paint2, 0xE9DBBE, .62f);
        f.Skinned(frame);

        f.Rails(-3.20f, 1.9f);
        f.Axle(1.30f, .52f, .98f, "white wall", true);
        f.Axle(-2.45f, .52f, .93f, "drive");
        f.FifthWheel(-2.05f);
        f.AirLines(new(0, 1.62f, -.09f));

        f.Cab(Plan(f));
        f.At(Matrix4x4.CreateRotationY(90 * Deg), () => f.Window(.05f, Flat.Rect(-.46f, 2.02f, .46f, 2.42f), .17f));
        Face(f);
        Sides(f);
    }

    static void Face(Forge f)
    {
        f.Pair(() =>
        {
            // chrome strip between the colours
            var belt = Belt();
            f.With(Slot.Chrome);
            if (f.Outfit[Fit.Skin] == 0)
                f.OnCab(Cab, [belt.Select(p => p + new Vector2(0, .024f)).Concat(belt.AsEnumerable().Reverse().Select(p => p - new Vector2(0, .024f))).ToArray()], .015f, .016f);

            // eyes
            var lamp = Cab.At(1.02f, 1.30f);
            f.With(Slot.Paint2);
            f.Lathe(lamp + new Vector3(-.01f, 0, -.12f), Vector3.Normalize(new(.10f, 0, 1)), 24, (.20f, -.02f), (.195f, .06f),
                (.175f, .13f), (.15f, .145f));
            f.RoundLamp(lamp + new Vector3(.002f, 0, .035f), Vector3.Normalize(new(.10f, 0, 1)), .135f, Slot.Head);
            f.RoundLamp(Cab.At(1.16f, 1.64f) + new Vector3(0, 0, .0f), Vector3.Normalize(new(.45f, 0, 1)), .05f, Slot.Right);
            f.Wiper(Cab.At(.30f, 1.88f), Vector3.Normalize(new(.98f, .02f, -.10f)), Vector3.Normalize(new(.1f, .38f, 1)), .58f);
            f.RoofMarker(Cab.At(.85f, 2.66f) + new Vector3(-.04f, .10f, -.06f), Vector3.Normalize(new(.1f, 1, .4f)), 1.1f);
        });
        // the smile: five bars between the eyes
        int bars = f.Fine ? 6 : 4;
        f.Keep = f.Level < 2; // without it, its face is a hole
        for (int i = 0; i < bars; i++)
        {
            float t = i / (bars - 1f), y = 1.47f - t * .50f, w = .70f - .30f * t * t;
            f.Pair(() =>
            {
                f.With(Slot.Chrome);
                f.OnCab(Cab, [[new(0, y - .02f), new(w * .6f, y - .008f), new(w, y + .035f), new(w + .03f, y + .052f),
                    new(w * .6f, y + .028f), new(0, y + .018f)]], .03f, .038f);
            });
        }
        f.Keep = false;
        f.Pair(() =>
        {
            f.With(Slot.Dark);
            f.OnCab(Cab, [Flat.Round([new(0, .91f), new(.40f, .96f), new(.66f, 1.22f), new(.74f, 1.50f), new(.45f, 1.50f), new(0, 1.49f)],
                .05f, f.Steps(3), true)], 0, .010f);
        });
        // badge: a small steamer basket
        f.With(Slot.Chrome);
        f.Lathe(Cab.At(0, 1.66f) - new Vector3(0, 0, .02f), Vector3.Normalize(new(0, .05f, 1)), 18, (.085f, 0),
            (.085f, .035f), (.07f, .045f));
        f.With(Slot.Paint);
        f.Lathe(Cab.At(0, 1.66f) - new Vector3(0, 0, .02f), Vector3.Normalize(new(0, .05f, 1)), 18, (.07f, .042f),
            (.04f, .055f), (0, .06f));

        f.With(Slot.Dark); // nobody looks through under the nose
        f.Box(new(0, .70f, 2.16f), new(1.56f, .50f, .34f), .05f);
        f.Bumper(2.58f, .60f, 1.16f, .24f, .42f, .12f, Slot.Chrome, 0, .08f, .25f);
        f.Pair(() =>
        {
            f.With(Slot.Chrome);
            f.Lathe(new(.44f, .44f, 2.60f), Vector3.UnitY, 12, (0, 0), (.04f, .02f), (.05f, .10f), (.05f, .24f), (.035f, .32f), (0, .34f));
        });
        f.AirHorns(new(0, 2.925f, .95f), .5f);
    }

    /// The line between the two colours dives towards the nose.
    static List<Vector2> Belt()
    {
        var o = new List<Vector2>();
        for (int i = 0; i <= 10; i++)
            o.Add(new(i * .2f, 1.80f - .11f * MathF.Pow(MathF.Max(0, 1 - i * .2f / 1.5f), 1.6f)));
        o.Add(new(Cab.Side(-.05f, 1.8f), 1.80f));
        return o;
    }

    static IEnumerable<Vector2> Lower() => Belt().Append(new(Cab.Side(-.05f, 1.8f) + .1f, .7f)).Append(new(0, .7f));

    static void Sides(Forge f)
    {
        f.Pair(() =>
        {
            f.Wing(new(1.30f, .52f), .66f, .66f, 1.19f, -2, 182, 2.0f, .06f, .13f, Slot.Paint2);
            f.With(Slot.Paint2);
            f.Extrude(Flat.Round([new(-.05f, .62f), new(.60f, .62f), new(.66f, 1.0f), new(.70f, 1.24f), new(-.05f, 1.24f)], .05f,
                f.Steps(2)), .62f, 1.06f, .05f);
            f.Tread(new(1.00f, .60f, .26f), new(.26f, .04f, .62f));
            f.RoundTank(.86f, .72f, -1.70f, -.30f, .29f, Slot.Paint2);
            f.RearWing(-2.45f, .52f, .64f, 1.21f, 8, 172, Slot.Paint2);
            f.Flap(.93f, -3.10f);
        });
        f.ExhaustPipes(.62f, -.26f, 1.05f, 3.10f, .055f, .085f);
        f.Aerial("short", new(-.66f, 2.84f, 1.25f), new(0, 1, -.25f), .6f, .012f);
        f.Mirrors(new(1.30f, 2.18f, 1.83f), Plan(f), .33f, .18f, .30f);
        f.BullBar(new(0, .58f, 2.66f), 1.5f, .52f);
        f.RoofLamps(new(0, 2.92f, 1.45f), 1.2f);
        f.Beacons(new(0, 2.94f, .5f), .7f);
        f.Pair(() => f.Socket("flag", new(1.05f, .73f, 2.30f), Vector3.Normalize(new(.34f, 1, 0))));
        f.SideMarkers(1.06f, 1.12f, .02f, .52f, 2);
        f.RearLamps(-3.23f, .86f, .72f, true);
        f.Tread(new(0, 1.03f, -.70f), new(.8f, .03f, 1.0f));
    }
}
