namespace Roadmirth.Models;

/// Four private cars from one kit: mini, saloon, estate, coupé.
public static class SmallCars
{
    public static void Mini(Forge f)
    {
        f.Look(Slot.Paint, 0xE8B93C, .6f);
        f.Car(new()
        {
            Side = [new(-1.60f, .26f), new(-1.68f, .50f), new(-1.62f, .86f), new(-1.42f, .92f), new(.62f, .92f), new(1.30f, .80f),
                new(1.60f, .66f), new(1.66f, .45f), new(1.60f, .26f)],
            Half = .76f,
            House = new()
            {
                Belt = .89f, Top = 1.40f, Low = (.78f, -1.52f, .68f), High = (.22f, -1.20f, .56f), Corner = .17f,
                Rise = .06f,
            },
            Front = 1.10f, Rear = -1.12f, Wheel = .29f, Arch = .35f, Kind = "mini", Round = .12f, Crown = .05f,
            Ends = .20f, Sill = .32f,
        });
        f.Pair(() =>
        {
            f.RoundLamp(new(.50f, .66f, 1.575f), Vector3.Normalize(new(.12f, .05f, 1)), .095f, Slot.Head);
            f.RoundLamp(new(.56f, .74f, -1.625f), -Vector3.UnitZ, .055f, Slot.Tail);
            f.RoundLamp(new(.56f, .61f, -1.635f), -Vector3.UnitZ, .045f, Slot.Right);
            f.RoundLamp(new(.54f, .50f, 1.62f), Vector3.UnitZ, .035f, Slot.Right);
        });
        f.Grille(Flat.Rect(-.26f, .44f, .26f, .56f).Round(.05f, f.Steps(2)), 1.672f, Bars.Level, 3, .012f, 0,
            Slot.Chrome, Slot.Steel, .012f);
        f.Bumper(1.74f, .36f, .70f, .10f, .16f, .08f, Slot.Chrome, 0, .03f);
        f.At(Matrix4x4.CreateRotationY(MathF.PI), () => f.Bumper(1.76f, .36f, .70f, .10f, .16f, .08f, Slot.Chrome, 0, .03f));
        f.Plate(new(0, .62f, -1.69f));
    }

    public static void Saloon(Forge f) => Family(f, false, 0x3F7FA3);

    public static void Estate(Forge f) => Family(f, true, 0x7A3B38);

    static void Family(Forge f, bool estate, uint paint)
    {
        f.Look(Slot.Paint, paint, .62f);
        var side = new List<Vector2> { new(-2.18f, .27f), new(-2.26f, .50f), new(-2.22f, .90f) };
        side.AddRange(estate ? new Vector2[] { new(-2.10f, .93f) } : new Vector2[] { new(-2.05f, .96f), new(-1.35f, .95f) });
        side.AddRange([new(.85f, .91f), new(1.72f, .80f), new(2.10f, .68f), new(2.18f, .48f), new(2.10f, .27f)]);
        f.Car(new()
        {
            Side = side.ToArray(), Half = .88f,
            House = estate ? new()
            {
                Belt = .90f, Top = 1.42f, Low = (.92f, -2.16f, .79f), High = (.18f, -1.90f, .63f), Corner = .15f,
            } : new()
            {
                Belt = .90f, Top = 1.40f, Low = (.92f, -1.62f, .79f), High = (.15f, -1.02f, .62f), Corner = .16f,
            },
            Windows = estate ? new[] { (1.88f, 2.32f), (2.38f, 2.70f), (2.76f, 3.15f) } : new[] { (1.88f, 2.44f), (2.51f, 3.02f) },
            Front = 1.36f, Rear = -1.36f, Ends = .17f,
        });
        f.Pair(() =>
        {
            f.FlatLamp(Flat.Round([new(.40f, .60f), new(.76f, .62f), new(.76f, .74f), new(.42f, .72f)], .03f, f.Steps(2)), 2.085f,
                Slot.Head, .06f, -.10f, Slot.Dark, .012f);
            f.With(Slot.Right);
            f.Box(new(.795f, .67f, 1.96f), new(.03f, .09f, .14f), .01f);
            f.With(Slot.Tail);
            f.Box(new(.66f, .78f, -2.225f), new(.22f, .13f, .05f), .02f);
            f.With(Slot.Right);
            f.Box(new(.50f, .78f, -2.23f), new(.09f, .13f, .05f), .02f);
            if (estate)
            {
                f.With(Slot.Chrome);
                f.Tube(f.Bend(.05f, new(.56f, 1.43f, .05f), new(.56f, 1.49f, -.05f), new(.56f, 1.49f, -1.6f), new(.56f, 1.43f, -1.7f)),
                    .014f, 5);
            }
        });
        f.Grille(Flat.Round([new(-.34f, .58f), new(.34f, .58f), new(.37f, .70f), new(-.37f, .70f)], .03f, f.Steps(2)), 2.150f, Bars.Level,
            4, .014f, 0, Slot.Chrome, Slot.Steel, .015f);
        f.Plate(new(0, .42f, 2.20f));
        f.Plate(new(0, .62f, -2.28f));
    }

    public static void Coupe(Forge f)
    {
        f.Look(Slot.Paint, 0xD0432C, .68f);
        f.Car(new()
        {
            Side = [new(-2.02f, .24f), new(-2.12f, .48f), new(-2.12f, .84f), new(-1.90f, .90f), new(-1.0f, .88f), new(.70f, .82f),
                new(1.60f, .715f), new(2.08f, .54f), new(2.12f, .38f), new(2.05f, .24f)],
            Half = .90f,
            House = new()
            {
                Belt = .79f, Top = 1.20f, Low = (.72f, -1.78f, .76f), High = (-.18f, -.85f, .54f), Corner = .18f,
                Rise = .05f,
            },
            Windows = [(1.85f, 2.62f)], Front = 1.30f, Rear = -1.28f, Arch = .365f, Round = .12f, Crown = .05f,
            Ends = .22f, Sill = .28f, RearFrom = 4.05f,
        });
        f.Pair(() =>
        {
            f.FlatLamp(Flat.Round([new(.42f, .49f), new(.74f, .52f), new(.70f, .585f), new(.44f, .565f)], .02f, f.Steps(2)), 2.03f,
                Slot.Head, .05f, -.35f, Slot.Dark, .010f);
            f.RoundLamp(new(.66f, .72f, -2.10f), -Vector3.UnitZ, .055f, Slot.Tail, Slot.Dark);
            f.RoundLamp(new(.50f, .72f, -2.115f), -Vector3.UnitZ, .055f, Slot.Right, Slot.Dark);
            f.With(Slot.Chrome);
            f.Rod(new(.42f, .30f, -2.0f), new(.42f, .30f, -2.18f), .045f, 10);
            f.With(Slot.Paint);
            f.Box(new(.62f, .97f, -1.93f), new(.04f, .12f, .14f), .01f);
        });
        f.With(Slot.Paint);
        f.Box(new(0, 1.04f, -1.95f), new(1.46f, .035f, .24f), .012f);
        f.Grille(Flat.Round([new(-.36f, .33f), new(.36f, .33f), new(.30f, .44f), new(-.30f, .44f)], .03f, f.Steps(2)), 2.11f, Bars.Mesh, 16,
            .012f, 0, Slot.Dark, Slot.Steel, .01f);
        f.Plate(new(0, .56f, -2.14f));
    }
}
