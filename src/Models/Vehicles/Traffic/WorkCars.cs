namespace Roadmirth.Models;

/// Pick-up and off-roader: high, square, dirty.
public static class WorkCars
{
    public static void Pickup(Forge f)
    {
        f.Look(Slot.Paint, 0x5E8C83, .55f);
        f.Car(new()
        {
            Side = [new(-.62f, .42f), new(-.62f, 1.10f), new(.95f, 1.10f), new(1.95f, 1.04f), new(2.42f, .96f),
                new(2.50f, .60f), new(2.42f, .42f)],
            Half = .95f,
            House = new()
            {
                Belt = 1.07f, Top = 1.68f, Low = (1.02f, -.60f, .85f), High = (.46f, -.50f, .72f), Corner = .12f,
            },
            Windows = [(1.85f, 2.95f)], Front = 1.66f, Wheel = .39f, Arch = .48f, Kind = "pickup", Round = .06f,
            Ends = .06f, Sill = .50f, Bow = .02f,
        });
        f.FreeWheels(-1.68f, .39f, .85f, "pickup");
        f.Pair(() =>
        {
            var wall = new List<Vector2> { new(-.68f, .45f), new(-.68f, 1.08f), new(-2.70f, 1.08f), new(-2.72f, .48f), new(-2.20f, .48f) };
            wall.AddRange(Flat.Arc(new(-1.68f, .39f), .48f, 170, 10, f.Level == 0 ? 10 : 3));
            f.With(Slot.Paint);
            f.Extrude(wall.ToArray(), .80f, .93f, .03f);
            f.With(Slot.Dark);
            f.Box(new(.70f, .86f, -1.68f), new(.26f, .16f, 1.0f), .03f);
            f.FlatLamp(Flat.Rect(.56f, .76f, .86f, .92f).Round(.03f, f.Steps(2)), 2.475f, Slot.Head, .05f, 0, Slot.Chrome, .014f);
            f.With(Slot.Right);
            f.Box(new(.72f, .70f, 2.485f), new(.28f, .05f, .03f), .01f);
            f.With(Slot.Tail);
            f.Box(new(.87f, .95f, -2.73f), new(.10f, .12f, .04f), .015f);
            f.With(Slot.Brake);
            f.Box(new(.87f, .815f, -2.73f), new(.10f, .13f, .04f), .015f);
            f.With(Slot.Right);
            f.Box(new(.87f, .68f, -2.73f), new(.10f, .10f, .04f), .015f);
        });
        f.With(Slot.Dark);
        f.Box(new(0, .78f, -1.70f), new(1.7f, .06f, 2.0f));
        f.Box(new(0, .50f, -1.70f), new(1.0f, .16f, 2.1f));
        f.Rod(new(-.8f, .39f, -1.68f), new(.8f, .39f, -1.68f), .05f, 6);
        f.Moving("tailgate", new(0, .74f, -2.68f), Vector3.UnitX, 0, 1.5f, () =>
        {
            f.With(Slot.Paint);
            f.Box(new(0, .90f, -2.69f), new(1.62f, .34f, .06f), .02f);
        });
        f.Grille(Flat.Rect(-.50f, .72f, .50f, .94f).Round(.03f, f.Steps(2)), 2.50f, Bars.Level, 3, .025f, 0,
            Slot.Chrome, Slot.Chrome, .03f);
        f.Bumper(2.62f, .54f, .94f, .17f, .12f, .12f, Slot.Chrome, 0, .03f);
        f.With(Slot.Chrome);
        f.Box(new(0, .50f, -2.80f), new(1.7f, .13f, .12f), .03f);
        f.Plate(new(0, .62f, -2.76f));
        f.Plate(new(0, .54f, 2.70f));
        f.Socket("load", new(0, .81f, -1.70f));
        f.At(new Vector3(0, .81f, -1.70f), f.Freight);
    }

    /// What farmers take to market: hay, crates of fruit, or sacks.
    static void Freight(this Forge f)
    {
        float soft = f.Fine ? .04f : 0;
        f.Extra(CarExtras.Loads[0], () =>
        {
            foreach (var (at, turn) in new[] { (new Vector3(-.36f, .21f, -.40f), 0f), (new(.36f, .21f, -.44f), 3), (new(.02f, .21f, .34f), 90), (new(.05f, .61f, -.36f), 84) })
                f.At(Matrix4x4.CreateRotationY(turn * MathF.PI / 180) * Matrix4x4.CreateTranslation(at), () =>
                {
                    f.Fixed(Slot.Load, 0xCFAB62);
                    f.Box(default, new(.66f, .40f, .98f), soft);
                    if (!f.Fine) return;
                    f.Fixed(Slot.Load, 0xA87444);
                    foreach (float x in new[] { -.17f, .17f }) f.Box(new(x, 0, 0), new(.022f, .412f, .992f));
                });
        });
        f.Extra(CarExtras.Loads[1], () =>
        {
            uint[] fruit = [0xD8432F, 0xF0A02C, 0x7FA83C, 0xE9C93F, 0xC2453A, 0x8A4F86];
            for (int i = 0; i < fruit.Length; i++)
                f.At(new Vector3(i % 2 * .68f - .34f, .15f, i / 2 * .56f - .60f), () =>
                {
                    f.Fixed(Slot.Load, 0xB98A5A);
                    f.Box(default, new(.62f, .28f, .50f), f.Fine ? .012f : 0);
                    f.Fixed(Slot.Load, fruit[i]);
                    if (!f.Fine) f.Box(new(0, .15f, 0), new(.54f, .08f, .42f));
                    else for (int k = 0; k < 12; k++) f.Lathe(new(k % 4 * .135f - .20f, .09f + k % 3 * .012f, k / 4 * .135f - .135f), Vector3.UnitY, 6, (.055f, 0), (.072f, .055f), (.048f, .105f), (0, .125f));
                });
        });
        f.Extra(CarExtras.Loads[2], () =>
        {
            f.Fixed(Slot.Load, 0xD9C7A0);
            foreach (var at in new Vector3[] { new(-.36f, .17f, -.45f), new(.36f, .17f, -.40f), new(-.34f, .17f, .20f), new(.38f, .17f, .26f), new(.02f, .45f, -.10f) })
                f.Box(at, new(.62f, .32f, .56f), f.Fine ? .12f : 0);
        });
    }

    public static void OffRoader(Forge f)
    {
        f.Look(Slot.Paint, 0x8C9A5B, .5f);
        f.Look(Slot.Paint2, 0xF0E9DC, .5f);
        f.Car(new()
        {
            Side = [new(-2.0f, .42f), new(-2.0f, 1.12f), new(.75f, 1.12f), new(1.78f, 1.08f), new(1.90f, .98f), new(1.92f, .42f)],
            Half = .90f,
            House = new()
            {
                Belt = 1.09f, Top = 1.78f, Low = (.80f, -1.98f, .82f), High = (.58f, -1.92f, .76f), Corner = .09f,
                Bow = .02f, Barrel = 0, Rise = .03f,
            },
            Windows = [(1.85f, 2.30f), (2.36f, 2.66f), (2.73f, 3.05f)], Front = 1.25f, Rear = -1.25f,
            Wheel = .39f, Arch = .47f, Kind = "pickup", Round = .045f, Ends = .02f, Sill = .50f, Crown = .01f,
            RearFrom = 4.2f, Bow = 0,
        });
        f.Pair(() =>
        {
            f.RoundLamp(new(.62f, .86f, 1.915f), Vector3.UnitZ, .10f, Slot.Head, Slot.Dark);
            f.RoundLamp(new(.78f, .70f, 1.915f), Vector3.UnitZ, .035f, Slot.Right, Slot.Dark);
            f.RoundLamp(new(.78f, .90f, -2.02f), -Vector3.UnitZ, .045f, Slot.Tail, Slot.Dark);
            f.RoundLamp(new(.78f, .78f, -2.02f), -Vector3.UnitZ, .045f, Slot.Brake, Slot.Dark);
            f.RoundLamp(new(.78f, .67f, -2.02f), -Vector3.UnitZ, .040f, Slot.Right, Slot.Dark);
        });
        f.Grille(Flat.Rect(-.46f, .70f, .46f, 1.0f).Round(.04f, f.Steps(2)), 1.92f, Bars.Upright, 8, .03f, 0, Slot.Paint2, Slot.Dark, .02f);
        f.With(Slot.Dark);
        f.Box(new(0, .56f, 2.02f), new(1.76f, .16f, .18f), .03f);
        f.Box(new(0, .56f, -2.08f), new(1.70f, .14f, .12f), .03f);
        // white roof with a rack and a spare wheel behind
        f.With(Slot.Paint2);
        f.Box(new(0, 1.81f, -.67f), new(1.52f, .06f, 2.5f), .025f);
        f.With(Slot.Dark);
        f.Pair(() =>
        {
            f.Tube(f.Bend(.06f, new(.66f, 1.84f, .35f), new(.66f, 1.96f, .35f), new(.66f, 1.96f, -1.7f), new(.66f, 1.84f, -1.7f)), .016f,
                5);
        });
        for (int i = 0; f.Fine && i < 6; i++) // from afar each picture would show as many of them as fall on its rows: the roof was white and black in turns
            f.Rod(new(-.66f, 1.93f, .28f - i * .38f), new(.66f, 1.93f, .28f - i * .38f), .012f, 5);
        f.Fixed(Slot.Load, 0xA56B42);
        f.Box(new(-.20f, 2.06f, -.5f), new(.62f, .22f, .44f), .03f);
        f.Fixed(Slot.Load, 0x3F6F7E);
        f.Box(new(.28f, 2.03f, -1.2f), new(.50f, .17f, .60f), .06f);
        f.Rolling("spare", new(0, 1.02f, -2.14f), "pickup spare");
    }
}
