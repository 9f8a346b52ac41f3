namespace Roadmirth.World;

/// Mountains that stand alone, each with its own ridges: large faces between them, snow above and in the gullies, scree below.
static class Peaks
{
    /// From the summit to the foot, as shares of the radius.
    static readonly float[] rows = [0, .07f, .15f, .24f, .35f, .48f, .64f, 1];
    static readonly Vector3 snow = Hex(0xE9EEF6);

    public static void Build(MeshBuilder land, Point peak, HorizonPaint paint)
    {
        int seed = (int)(peak.X + peak.Z), ridges = 5 + (seed & 1), columns = ridges * 4;
        var points = new Vector3[rows.Length, columns];
        for (int r = 0; r < rows.Length; r++) for (int k = 0; k < columns; k++) points[r, k] = At(r, k);
        for (int r = 0; r + 1 < rows.Length; r++)
            for (int k = 0; k < columns; k++)
            {
                var (a, b, c, d) = (points[r, k], points[r, (k + 1) % columns], points[r + 1, k], points[r + 1, (k + 1) % columns]);
                bool turn = k % 4 < 2; // edges run down from the ridges
                Face(a, b, turn ? c : d, r, k);
                Face(turn ? b : a, c, d, r, k);
            }

        // every fourth column is a ridge, and between two ridges lies a gully
        Vector3 At(int row, int k)
        {
            int ridge = k / 4, nearest = (k + 2) / 4 % ridges;
            float crest = (k % 4) switch { 0 => 1, 2 => 0, _ => .42f }, t = rows[row];
            float length = .80f + .34f * Noise.Dice(nearest, seed, 45), angle = (k + 1.5f * (Noise.Dice((ridge + (k % 4 > 1 ? 1 : 0)) % ridges, seed, 43) - .5f)) * MathF.Tau / columns + .5f * t * (Noise.Dice(nearest, seed, 42) - .5f);
            float down = Math.Min(t / (length * (.70f + .34f * crest)), 1.2f), high = MathF.Pow(Math.Max(1 - down, 0), 1.38f);
            // ledges break the ridges into steps
            high += row is 0 ? 0 : .05f * crest * (Noise.Dice(nearest, row + seed, 46) - .35f) * (1 - t);
            float radius = (float)peak.Radius * t * (.94f + .12f * Noise.Dice(k, row + seed, 47));
            var summit = new Vector2(Noise.Dice(seed, 1, 44) - .5f, Noise.Dice(seed, 2, 44) - .5f) * (float)peak.Radius * .5f * (1 - t); // none is even
            return new((float)peak.X + MathF.Sin(angle) * radius + summit.X, (float)peak.Y * high - 60 * t, (float)peak.Z + MathF.Cos(angle) * radius + summit.Y);
        }

        void Face(Vector3 a, Vector3 b, Vector3 c, int row, int k)
        {
            var normal = Vector3.Cross(b - a, c - a);
            if (normal.LengthSquared() < 1) return;
            normal = Vector3.Normalize(normal.Y < 0 ? -normal : normal);
            var middle = (a + b + c) / 3;
            float high = middle.Y / (float)peak.Y, gully = k % 4 is 1 or 2 ? 1 : 0, chance = Noise.Dice(k, row + seed, 48);
            var colour = Mix(paint.Rock, paint.Pale, .1 + .6 * chance);
            colour = Mix(colour, paint.Pale * 1.1f, gully * Smooth(.42, .30, high) * .8);
            if (paint.HasSnow) colour = Mix(colour, snow, Smooth(430, 500, middle.Y + 170 * gully + 90 * (chance - .5)) * Smooth(.34, .46, normal.Y));
            // woods climb its foot
            land.Ground(a, b, c, Mix(paint.Colour(middle, new(0, .78f, .6f)), colour, Smooth(190, 290, middle.Y + 70 * (chance - .5) - 40 * gully)));
        }
    }
}
