namespace Roadmirth.World;

/// Mountains along the horizon: summits and saddles in turn. From each summit a spur comes down towards the player, from each
/// saddle a gully. Their backs aren't built, since nobody gets behind them.
sealed class MountainChain(string[] sides, double half, HorizonPaint paint)
{
    /// How far beyond the land its crest is, the heights of its summits, how far apart they stand and how far it reaches
    /// towards the player; how much of its colour the air has taken.
    readonly record struct Kind(float Away, float Low, float High, float Apart, float Deep, float Air);

    static readonly Kind[] kinds = [new(2250, 270, 560, 820, 900, .10f), new(3500, 560, 1130, 1250, 1500, .24f)];
    /// From the crest to the foot, as shares of the way.
    static readonly float[] rows = [0, .08f, .20f, .36f, .58f, 1];
    static readonly Vector3 snow = Hex(0xE9EEF6), air = Hex(0x93A6BC);
    const int perSummit = 8, perMesh = 32; // columns

    public void Build(Pieces pieces)
    {
        for (int i = 0; i < kinds.Length; i++)
        {
            int columns = (int)(Math.Tau * (half + kinds[i].Away) / kinds[i].Apart) * perSummit;
            for (int from = 0; from < columns; from += perMesh)
            {
                var mesh = new MeshBuilder();
                for (int k = from; k < Math.Min(from + perMesh, columns); k++)
                    if (Share(k, columns) + Share(k + 1, columns) > 0) Slope(mesh, i, k, columns);
                if (!mesh.IsEmpty) pieces.Add(Engine.Ground.Soil, mesh, float.MaxValue);
            }
        }
    }

    /// How high they rise there: each side of the land goes over into the next at the corners.
    float Share(int column, int columns)
    {
        float quarter = (float)(column % columns) / columns * 4, next = (float)Smooth(.36, .64, quarter % 1);
        float Of(int side) => sides[side % 4] == "mountains" ? 1 : 0;
        return float.Lerp(Of((int)quarter), Of((int)quarter + 1), next);
    }

    void Slope(MeshBuilder mesh, int chain, int k, int columns)
    {
        for (int r = 0; r + 1 < rows.Length; r++)
        {
            var (a, b, c, d) = (At(r, k), At(r, k + 1), At(r + 1, k), At(r + 1, k + 1));
            bool turn = k % 2 == 0; // edges run down from the spurs
            Face(a, b, turn ? c : d, r);
            Face(turn ? b : a, c, d, r);
        }

        Vector3 At(int row, int column)
        {
            column %= columns;
            int summit = column / perSummit, summits = columns / perSummit, next = (summit + 1) % summits, phase = column % perSummit;
            float t = rows[row], along = phase / (float)perSummit, near = MathF.Abs(2 * along - 1), saddle = Math.Min(High(summit), High(next)) * (.60f + .24f * Dice(summit, 3));
            // every second column is a small spur of its own, and the crest is notched
            float spur = .55f * near + (phase % 2 == 0 ? .45f : 0), notch = phase is 0 ? 0 : .20f * (Dice(column, 4) - .62f) + (phase % 2 == 0 ? .03f : -.04f);
            float crest = float.Lerp(saddle, phase < perSummit / 2 ? High(summit) : High(next), MathF.Pow(near, 1.25f)) * (1 + notch);
            float high = crest * MathF.Pow(1 - t, float.Lerp(1.62f, 1.08f, spur)) * (1 + (row is 0 ? 0 : .14f * (Dice(column * 8 + row, 5) - .5f)));
            // spurs wind, and reach out before the gullies
            float wound = float.Lerp(Dice(summit, 6), Dice(next, 6), along) - .5f, angle = (column + 3f * wound * t + .45f * (Dice(column * 8 + row, 7) - .5f)) * MathF.Tau / columns;
            float back = 260 * (float.Lerp(Dice(summit, 8), Dice(next, 8), along) - .5f), radius = (float)half + kinds[chain].Away + back - kinds[chain].Deep * t * (.74f + .34f * spur + .16f * (Dice(column * 8 + row, 9) - .5f));
            return new(MathF.Sin(angle) * radius, high * Share(column, columns) - 60 * t, MathF.Cos(angle) * radius);
        }

        float High(int summit) => float.Lerp(kinds[chain].Low, kinds[chain].High, .55f * Dice(summit, 1) + .45f * (float)Smooth(.3, .7, Noise.At(summit * .31, chain * 7.5, 2)));

        float Dice(int of, int what) => Noise.Dice(of, what + 20 * chain, 57);

        void Face(Vector3 a, Vector3 b, Vector3 c, int row)
        {
            var normal = Vector3.Cross(b - a, c - a);
            if (normal.LengthSquared() < 1) return;
            normal = Vector3.Normalize(normal.Y < 0 ? -normal : normal);
            var middle = (a + b + c) / 3;
            float chance = Noise.Dice((int)middle.X, (int)middle.Z, 58), gully = k % perSummit is > 1 and < 6 ? 1 : 0;
            var colour = Mix(paint.Rock, paint.Pale, .1 + .6 * chance);
            if (paint.HasSnow) colour = Mix(colour, snow, Smooth(400, 500, middle.Y + 130 * gully + 110 * (chance - .5)) * Smooth(.34, .48, normal.Y));
            // woods climb their feet
            colour = Mix(paint.Colour(middle, new(0, .78f, .6f)), colour, Smooth(190, 300, middle.Y + 80 * (chance - .5) - 50 * gully));
            mesh.Ground(a, b, c, Mix(colour, air, kinds[chain].Air));
        }
    }
}
