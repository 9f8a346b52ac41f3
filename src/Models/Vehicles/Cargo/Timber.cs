namespace Roadmirth.Models;

/// Logs, planks, pipes: long things in stacks. Origin in the middle of the deck.
public static class Timber
{
    public static void Logs(Forge f) => Logs(f, 6);

    /// The lowest rows alone: it is still being loaded.
    public static void Logs(Forge f, int rows)
    {
        var r = new Random(5);
        // rows of round logs between the stakes; each sits in the gap below
        float y = 0;
        foreach (var (count, radius) in new[] { (5, .225f), (6, .185f), (5, .215f), (6, .18f), (4, .21f), (3, .17f) }.Take(rows))
        {
            y += radius;
            for (int i = 0; i < count; i++)
            {
                float x = (i - (count - 1) / 2f) * (2.28f / 5.1f) * (count == 6 ? .80f : 1), q = radius * (.92f + .14f * r.NextSingle()),
                    end = .35f * r.NextSingle(), from = -6.2f - end, to = 5.35f - .35f * r.NextSingle();
                int sides = f.Level == 0 ? 12 : 7;
                f.Fixed(Slot.Load, new uint[] { 0x8A6343, 0x7B5739, 0x94704E, 0x84664A }[r.Next(4)]);
                f.Lathe(new(x, y, from), Vector3.Normalize(new(.004f * (r.NextSingle() - .5f), 0, 1)), sides, (q, 0),
                    (q * .93f, to - from));
                f.Keep = true;
                f.Fixed(Slot.Load, new uint[] { 0xE2BE88, 0xD9B078, 0xE8C896 }[r.Next(3)]);
                f.Lathe(new(x, y, from + .001f), -Vector3.UnitZ, sides, (q * 1.035f, 0), (q * .55f, .004f));
                f.Lathe(new(x, y, to - .001f), Vector3.UnitZ, sides, (q * .965f, 0), (q * .5f, .004f));
                f.Fixed(Slot.Load, 0xC4925A);
                f.Lathe(new(x, y, from - .003f), -Vector3.UnitZ, sides, (q * .55f, 0), (0, .003f));
                f.Lathe(new(x, y, to + .003f), Vector3.UnitZ, sides, (q * .5f, 0), (0, .003f));
                f.Keep = false;
            }
            y += radius * .72f;
        }
        if (rows == 6) Straps(f, 1.06f, y + .05f, -5, -1.6f, 1.7f, 4.6f);
    }

    /// Where belts hold them.
    public static readonly float[] PlankBelts = [-5.2f, -3.3f, -1.4f, 1.2f, 3.0f, 4.9f];

    public static void Planks(Forge f)
    {
        var r = new Random(3);
        foreach (float z in new[] { -3.35f, 3.05f })
        for (int row = 0; row < 3; row++)
        for (int k = 0; k < 2; k++)
        {
            float x = (k - .5f) * 1.18f, y0 = .09f + row * .70f, l = 5.9f;
            if (row == 2 && z > 0) continue;
            f.Fixed(Slot.Load, 0x8C6A46);
            foreach (float b in new[] { -2.2f, 0, 2.2f }) f.Box(new(x, y0 - .045f, z + b), new(1.12f, .085f, .09f));
            // a bundle: layers of boards with shifted ends
            int layers = f.Fine ? 7 : 1;
            for (int i = 0; i < layers; i++)
            {
                float t = .58f / layers;
                f.Fixed(Slot.Load, new uint[] { 0xE0BB80, 0xD6AE70, 0xE7C791, 0xDCB47A }[r.Next(4)]);
                f.Box(new(x + (r.NextSingle() - .5f) * .015f, y0 + (i + .5f) * t, z + (r.NextSingle() - .5f) * .08f),
                    new(1.12f, t - .008f, l));
            }
            if (f.Fine)
            {
                f.Fixed(Slot.Load, 0x2F6E8E);
                foreach (float b in new[] { -1.6f, 1.6f }) f.Box(new(x, y0 + .29f, z + b), new(1.135f, .595f, .035f));
                f.Fixed(Slot.Load, 0xB98A54);
                for (int i = 1; i < 8; i++)
                    f.Box(new(x - .56f + i * .14f, y0 + .29f, z), new(.010f, .57f, l + .085f));
            }
        }
        // a tarp on each pile, the belts over it
        f.Hanging(Tarps.Part, Vector3.Zero, () =>
        {
            Tarps.Stack(f, 1.17f, 2.125f, 1.42f, -6.05f, -.65f, 0x5F8A6E);
            Tarps.Stack(f, 1.17f, 1.425f, .74f, .35f, 5.75f, 0x5F8A6E);
        });
        Straps(f, 1.2f, 2.15f, PlankBelts[..3]);
        Straps(f, 1.2f, 1.45f, PlankBelts[3..]);
    }

    public static void Pipes(Forge f)
    {
        float q = .36f;
        int row = 0;
        foreach (int count in new[] { 3, 2, 3 })
        {
            for (int i = 0; i < count; i++)
            {
                var at = new Vector3((i - (count - 1) / 2f) * .80f, .12f + q + row * .66f, -6.0f + (row & 1) * .12f);
                f.Fixed(Slot.Load, row == 1 ? 0x4E8A86u : 0x5B9A92u);
                f.Lathe(at, Vector3.UnitZ, 22, (q - .03f, .0f), (q, 0), (q, 11.8f), (q - .03f, 11.8f));
                f.Fixed(Slot.Load, 0x2E4A4A);
                f.Lathe(at, Vector3.UnitZ, 22, (q - .03f, 11.8f), (q - .03f, 9f));
                f.Lathe(at + new Vector3(0, 0, 11.8f), -Vector3.UnitZ, 22, (q - .03f, 11.8f), (q - .03f, 9f));
                f.Fixed(Slot.Load, 0xE3A32E);
                foreach (float z in new[] { .0f, 11.62f })
                    f.Lathe(at + new Vector3(0, 0, z), Vector3.UnitZ, 22, (q + .004f, 0), (q + .004f, .18f));
            }
            row++;
        }
        f.Fixed(Slot.Load, 0x9A7347);
        for (int i = 0; i < 3; i++)
        foreach (float z in new[] { -4.4f, 0, 4.4f }) f.Box(new(0, .06f + i * .66f, z), new(2.3f, .09f, .12f));
        Straps(f, 1.17f, 2.17f, -4.2f, -.2f, 4.2f);
    }

    /// Belts over a load, down to the deck.
    public static void Straps(Forge f, float half, float top, params float[] at)
    {
        const float deck = 1.27f;
        foreach (float z in at) Strap(f, new(-deck, -.08f, z), new(-half, top, z), new(half, top, z), new(deck, -.08f, z));
    }

    /// One belt from anchor to anchor over two edges of the load. Its ratchet sits on the right.
    public static void Strap(Forge f, Vector3 left, Vector3 edgeLeft, Vector3 edgeRight, Vector3 right)
    {
        const float wide = .07f, thick = .012f;
        var path = new StrapPath { CurveResolution = f.Fine ? 4 : 2, TopCurveResolution = f.Fine ? 8 : 2, Clearance = .015f, Sag = .01f, CornerOffset = .1f };
        var points = path.GenerateManualStrapPoints(left, edgeLeft, edgeRight, right);
        var side = StrapPath.SideOf(points) * (wide / 2);
        f.Fixed(Slot.Load, 0xE3A32E);
        f.Loft([.. points.Select((point, i) =>
        {
            var up = Vector3.Normalize(Vector3.Cross(points[Math.Min(i + 1, points.Count - 1)] - points[Math.Max(i - 1, 0)], side)) * thick;
            return (Vector3[])[point - side, point + side, point + side + up, point - side + up];
        })], false);
        if (!f.Fine) return;
        f.Fixed(Slot.Load, 0x55585C);
        var grip = Vector3.Lerp(edgeRight, right, .62f);
        f.Box(grip + new Vector3(.03f, 0, 0), new(.05f, .17f, .1f), .01f);
        f.Box(grip + new Vector3(.055f, -.11f, 0), new(.03f, .1f, .06f), .01f);
    }
}
