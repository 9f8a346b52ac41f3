namespace Roadmirth.World;

/// Where nobody brakes hard, a wide mouth in the south and in dry land is paved like a square: it would be the largest grey thing around.
/// Bands of pale stone part it into fields. Only strong computers draw it.
static class MouthPaving
{
    static readonly Vector3 paving = Hex(0xA08A74), band = Hex(0xC4B397);

    /// Where all drive it is dark with rubber.
    public static void Lay(Pieces pieces, Mouth mouth)
    {
        const double course = .9, line = .5, narrow = 3, broadest = 8; // metres; the last: from its middle to where wheels roll, at its back and before the main road
        const int field = 6; // courses
        double gutter = mouth.IsGate ? .1 : 1.05;
        MeshBuilder near = pieces.Mesh(), far = pieces.Mesh();
        int courses = (int)((mouth.Radius - gutter) / course);
        for (int row = 0; row < courses; row++)
        {
            double from = mouth.MainHalf + gutter + row * course, half = mouth.HalfWidth(from + course) - line;
            double rolled = narrow + (broadest - narrow) * Math.Pow(1 - (double)row / courses, 2);
            bool isBand = row % field == field - 1;
            Vector3 P(double aside, double past) => mouth.Point(from + past, aside, Strokes.Lift * .6);
            Vector3 Worn(Vector3 colour, double aside) => Vector3.Lerp(colour, RoadSurface.Asphalt, .40f * Smooth(rolled + 2, rolled - 2, Math.Abs(aside)));
            foreach (var (a, b, number) in Fields(half))
            {
                bool isPale = isBand || number % 2 == 0;
                var colour = isPale ? band : Vector3.Lerp(paving, Markings.Sett, (number / 2 + row / field) % 2 == 0 ? .15f : .85f);
                int flags = isPale ? 1 : 3;
                for (int i = 0; i < flags; i++)
                {
                    double left = a + (b - a) * i / flags, right = a + (b - a) * (i + 1) / flags;
                    Roadside.Flag(near, Worn(colour * (.95f + .1f * Noise.Dice((int)(left * 9), row, 12)), (left + right) / 2), P(left, 0), P(right, 0), P(right, course), P(left, course));
                }
                Roadside.Flags(far, Worn(colour, (a + b) / 2), P(a, 0), P(b, 0), P(b, course), P(a, course));
            }
        }
        if (pieces.Add(Engine.Ground.Repairs, [near, far], [Markings.SettsSeen, 420]) is { } chunk) chunk.LushLevels = 2;
    }

    /// From one rim to the other: even ones are bands, odd ones the fields between them. The middle one is a band.
    static IEnumerable<(double From, double To, int Number)> Fields(double half)
    {
        const double narrow = .9, wide = 5.4, every = narrow + wide;
        int last = (int)Math.Ceiling((half + narrow / 2) / every);
        for (int i = -last; i <= last; i++)
        {
            double from = Math.Max(-half, i * every - narrow / 2), to = Math.Min(half, i * every + narrow / 2), next = Math.Min(half, (i + 1) * every - narrow / 2);
            if (to > from) yield return (from, to, 2 * i);
            if (next > Math.Max(to, -half)) yield return (Math.Max(to, -half), next, 2 * i + 1);
        }
    }
}
