namespace Roadmirth.Models;

/// Four private cars from one kit: mini, saloon, estate, coupé.
public static class SmallCars
{
    public static void Mini(Forge f)
    {
        f.Look(Slot.Paint, 0xE8B93C, .6f);
        var body = f.Car(new()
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
            f.RoundLamp(body.Nose(.48f, .63f) + new Vector3(0, .02f, .035f), Vector3.Normalize(new(.14f, .05f, 1)), .095f, Slot.Head);
            f.RoundLamp(body.Nose(.50f, .47f) + new Vector3(0, 0, .012f), Vector3.UnitZ, .035f, Slot.Right);
            f.RoundLamp(body.Tail(.54f, .76f) - new Vector3(0, 0, .012f), -Vector3.UnitZ, .052f, Slot.Tail);
            f.RoundLamp(body.Tail(.54f, .645f) - new Vector3(0, 0, .012f), -Vector3.UnitZ, .046f, Slot.Brake);
            f.RoundLamp(body.Tail(.54f, .54f) - new Vector3(0, 0, .012f), -Vector3.UnitZ, .040f, Slot.Right);
        });
        f.Grille(Flat.Rect(-.24f, .44f, .24f, .55f).Round(.05f, f.Steps(2)), body.Nose(.12f, .5f).Z + .012f, Bars.Level, 3, .012f, 0,
            Slot.Chrome, Slot.Steel, .012f);
        f.Bumper(1.82f, .36f, .70f, .10f, .18f, .08f, Slot.Chrome, 0, .03f);
        f.At(Matrix4x4.CreateRotationY(MathF.PI), () => f.Bumper(1.84f, .36f, .70f, .10f, .18f, .08f, Slot.Chrome, 0, .03f));
        f.Plate(body.Tail(0, .60f) - new Vector3(0, 0, .012f));
    }

    public static void Saloon(Forge f) => Family(f, false, 0x3F7FA3);

    public static void Estate(Forge f) => Family(f, true, 0x7A3B38);

    static void Family(Forge f, bool estate, uint paint)
    {
        f.Look(Slot.Paint, paint, .62f);
        var side = new List<Vector2> { new(-2.18f, .27f), new(-2.26f, .50f), new(-2.22f, .90f) };
        side.AddRange(estate ? new Vector2[] { new(-2.10f, .93f) } : new Vector2[] { new(-2.05f, .96f), new(-1.35f, .95f) });
        side.AddRange([new(.85f, .91f), new(1.72f, .80f), new(2.10f, .68f), new(2.18f, .48f), new(2.10f, .27f)]);
        var body = f.Car(new()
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
            f.Lens(body.Nose, [new(.33f, .535f), new(.60f, .55f), new(.61f, .645f), new(.34f, .635f)], Slot.Head);
            f.Lens(body.Nose, [new(.635f, .555f), new(.70f, .56f), new(.70f, .645f), new(.645f, .645f)], Slot.Right);
            f.Lens(body.Tail, [new(.50f, .70f), new(.68f, .70f), new(.68f, .81f), new(.49f, .81f)], Slot.Tail);
            f.Lens(body.Tail, [new(.39f, .70f), new(.485f, .70f), new(.475f, .81f), new(.38f, .81f)], Slot.Brake);
            f.Lens(body.Tail, [new(.50f, .65f), new(.67f, .65f), new(.675f, .688f), new(.50f, .688f)], Slot.Right);
            if (estate)
            {
                f.With(Slot.Chrome);
                f.Tube(f.Bend(.05f, new(.56f, 1.43f, .05f), new(.56f, 1.49f, -.05f), new(.56f, 1.49f, -1.6f), new(.56f, 1.43f, -1.7f)),
                    .014f, 5);
            }
        });
        f.Grille(Flat.Round([new(-.30f, .545f), new(.30f, .545f), new(.32f, .63f), new(-.32f, .63f)], .03f, f.Steps(2)), body.Nose(.16f, .59f).Z + .012f,
            Bars.Level, 4, .012f, .35f, Slot.Chrome, Slot.Steel, .015f);
        f.Plate(body.Nose(0, .41f) + new Vector3(0, 0, .010f));
        f.Plate(body.Tail(0, .60f) - new Vector3(0, 0, .010f));
    }

    public static void Coupe(Forge f)
    {
        f.Look(Slot.Paint, 0xD0432C, .68f);
        var body = f.Car(new()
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
            f.Lens(body.Nose, [new(.34f, .475f), new(.62f, .50f), new(.60f, .565f), new(.36f, .545f)], Slot.Head);
            f.Lens(body.Nose, [new(.42f, .385f), new(.60f, .40f), new(.60f, .435f), new(.42f, .425f)], Slot.Right);
            f.RoundLamp(body.Tail(.60f, .72f) - new Vector3(0, 0, .01f), -Vector3.UnitZ, .055f, Slot.Tail, Slot.Dark);
            f.RoundLamp(body.Tail(.455f, .72f) - new Vector3(0, 0, .01f), -Vector3.UnitZ, .055f, Slot.Brake, Slot.Dark);
            f.RoundLamp(body.Tail(.60f, .60f) - new Vector3(0, 0, .01f), -Vector3.UnitZ, .035f, Slot.Right, Slot.Dark);
            f.With(Slot.Chrome);
            f.Rod(new(.42f, .30f, -2.0f), new(.42f, .30f, -2.21f), .045f, 10);
            f.With(Slot.Paint);
            f.Box(new(.62f, .97f, -1.93f), new(.04f, .12f, .14f), .01f);
        });
        f.With(Slot.Paint);
        f.Box(new(0, 1.04f, -1.95f), new(1.46f, .035f, .24f), .012f);
        f.Grille(Flat.Round([new(-.36f, .33f), new(.36f, .33f), new(.30f, .44f), new(-.30f, .44f)], .03f, f.Steps(2)), body.Nose(.18f, .385f).Z + .012f, Bars.Mesh, 16,
            .012f, 0, Slot.Dark, Slot.Steel, .01f);
        f.Plate(body.Tail(0, .52f) - new Vector3(0, 0, .010f));
    }
}
