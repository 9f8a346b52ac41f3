namespace Roadmirth.Models;

/// This part lies on the ground: what was felled, ploughed up or tipped out.
public static partial class Worksite
{
    /// Logs on two bearers, along z.
    public static void LogPile(Forge f, int rows)
    {
        RoadLooks.Set(f);
        var rn = new Random(3);
        f.Part("Body", null, Vector3.Zero, () =>
        {
            float y = .14f;
            if (f.Level == 2)
            {
                var heap = new Vector2[] { new(-2.1f, 0), new(2.1f, 0), new(2.1f - .16f * rows, .4f * rows), new(.16f * rows - 2.1f, .4f * rows) };
                f.At(Matrix4x4.CreateRotationY(-MathF.PI / 2), () =>
                {
                    f.Fixed(Slot.Load, 0x6C5C4E);
                    f.Extrude(heap, -2.5f, 2.5f);
                    f.Fixed(Slot.Load, 0xDCC09A);
                    foreach (int s in new[] { -1, 1 }) f.Extrude(heap.Inset(.08f), s * 2.5f, s * 2.53f);
                });
                return;
            }
            for (int row = 0; row < rows; row++)
            {
                int n = 9 - row;
                for (int i = 0; i < n; i++)
                {
                    float q = .20f + rn.NextSingle() * .05f, l = 5 + rn.NextSingle() * .25f;
                    Forester.Log(f, new((i - (n - 1) / 2f) * .475f, y + .21f, -l / 2 + (rn.NextSingle() - .5f) * .35f), l,
                        q, q * .93f, rn.Next(3));
                }
                y += .385f;
            }
            foreach (float z in new[] { -1.6f, 1.6f })
                f.At(Matrix4x4.CreateRotationY(MathF.PI / 2) * Matrix4x4.CreateTranslation(0, .09f, z),
                    () => Forester.Log(f, new(0, 0, -2.4f), 4.8f, .09f, .09f, 1));
        });
    }

    public static void OneLog(Forge f)
    {
        RoadLooks.Set(f);
        f.Part("Body", null, Vector3.Zero, () => Forester.Log(f, new(0, .19f, -1.55f), 3.1f, .215f, .19f));
    }

    /// Cut branches on the ground.
    public static void Slash(Forge f)
    {
        RoadLooks.Set(f);
        var dice = new Random(7);
        f.Part("Body", null, Vector3.Zero, () =>
        {
            for (int i = 0; i < 9; i++)
            {
                var place = Matrix4x4.CreateRotationX(-.06f * dice.NextSingle()) * Matrix4x4.CreateRotationY(dice.NextSingle() * MathF.Tau)
                    * Matrix4x4.CreateTranslation((dice.NextSingle() - .5f) * 1.1f, .025f * i, (dice.NextSingle() - .5f) * .9f);
                f.At(place, () => Boughs.Branch(f, .9f + .5f * dice.NextSingle(), i));
            }
        });
    }

    public static void Stump(Forge f)
    {
        RoadLooks.Set(f);
        f.Part("Body", null, Vector3.Zero, () =>
        {
            f.Keep = true;
            f.Fixed(Slot.Load, 0x665A4C);
            f.Lathe(new(0, -.05f, 0), Vector3.UnitY, 10, (.42f, 0), (.27f, .16f), (.235f, .42f));
            f.Fixed(Slot.Load, 0xE8CFA6);
            f.Lathe(new(0, -.05f, 0), Vector3.UnitY, 10, (.235f, .42f), (.14f, .425f));
            f.Fixed(Slot.Load, 0xC9A478);
            f.Lathe(new(0, -.05f, 0), Vector3.UnitY, 10, (.14f, .425f), (0, .43f));
            f.Keep = false;
        });
    }

    /// Ploughed earth, 2.5 m wide and 5 m long. Origin at its start: scaled along z it grows behind the plough.
    public static void Furrows(Forge f)
    {
        RoadLooks.Set(f);
        var rn = new Random(11);
        const int ridges = 6;
        uint[] soil = [0x54402F, 0x4F3C2D, 0x594432]; // the same on both flanks: lanes lie both ways round
        int steps = f.Level == 0 ? 20 : f.Level == 1 ? 12 : 3;
        float steep = f.Level == 2 ? .4f : .8f; // from afar flanks in the shade would be black lines
        f.Part("Patch", null, Vector3.Zero, () =>
        {
            f.Keep = true;
            float was = f.Smooth;
            f.Smooth = 10;
            var up = new float[ridges * 2 + 1, steps + 1];
            for (int i = 0; i <= ridges * 2; i++)
            for (int j = 0; j <= steps; j++)
                up[i, j] = i == 0 || i == ridges * 2 ? .04f : steep * (i % 2 == 1 ? .12f + .09f * rn.NextSingle() : .01f + .04f * rn.NextSingle());
            Vector3 P(int i, int j) => new(-1.25f + i * 2.5f / (ridges * 2), up[i, j], j * 5f / steps);
            var tones = Enumerable.Range(0, ridges * 2 * steps).Select(_ => rn.Next(soil.Length)).ToArray();
            for (int tone = 0; tone < soil.Length; tone++)
            {
                f.Fixed(Slot.Load, soil[tone]);
                f.Net(ridges * 2, steps, P, _ => Vector3.UnitY, (i, j) => tones[i * steps + j] != tone);
            }
            f.Smooth = was;
            f.Keep = false;
        });
    }

    /// One stone of a load, a metre thick, to be scaled.
    public static void Rubble(Forge f)
    {
        f.Part("Body", null, Vector3.Zero, () =>
        {
            f.Keep = true;
            f.Smooth = 10;
            f.Fixed(Slot.Load, 0xA8957C);
            Stone(f);
        });
    }

    /// Heap of gravel or earth. The largest pieces rolled down to its foot.
    public static void Heap(Forge f, uint colour, float size, float high)
    {
        const int stones = 22;
        const uint paler = 0x141210, darker = 0x1C1A18;
        RoadLooks.Set(f);
        f.Part("Body", null, Vector3.Zero, () =>
        {
            f.Keep = true;
            f.Fixed(Slot.Load, colour);
            Excavator.Heap(f, default, size, size * .85f, high, (int)(size * 10));
            f.Keep = false;
            var dice = new Random(4);
            f.Smooth = 10;
            for (int i = 0; i < stones; i++)
            {
                float away = .62f + .42f * dice.NextSingle(), around = (i + dice.NextSingle()) * MathF.Tau / stones, large = .12f + .26f * dice.NextSingle() * dice.NextSingle();
                var at = new Vector3(size * away * MathF.Sin(around), Math.Max(0, 1 - away) * high * .9f + large * .2f, size * .85f * away * MathF.Cos(around));
                f.Fixed(Slot.Load, i % 3 == 0 ? colour - darker : i % 3 == 1 ? colour : colour + paler);
                f.At(Matrix4x4.CreateScale(large * 1.3f, large, large) * Matrix4x4.CreateRotationY(around * 5) * Matrix4x4.CreateTranslation(at), () => Stone(f));
            }
        });
    }
}
