using System.Threading.Tasks;

namespace Roadmirth.Engine.Desktop;

/// A picture of broken rock that repeats without a seam, as one sees it from close by: faces that blows have left, low ledges, short cracks.
/// First and second channel: how far a place leans to the right and up; third: how bright it is, above a half on edges, below it in cracks;
/// fourth: brush strokes along the beds.
static class HewnRock
{
    public const int Size = 1024;
    /// Metres that it shows.
    const float wide = 12, texel = wide / Size;

    static readonly Blows great = new(7, 5, .09f, .30f, 50), small = new(27, 20, .26f, .24f, 52);

    public static byte[] Picture()
    {
        float[] rises = new float[Size * Size], cracks = Cracks();
        Each((at, u, v) => rises[at] = Broken(u, v) - cracks[at]);
        float[] near = Blurred(rises, 2), broad = Blurred(Blurred(rises, 12), 12);
        var picture = new byte[Size * Size * 4];
        Each((at, u, v) =>
        {
            int i = at % Size, j = at / Size;
            float right = (rises[Place(i - 1, j)] - rises[Place(i + 1, j)]) / (2 * texel), up = (rises[Place(i, j - 1)] - rises[Place(i, j + 1)]) / (2 * texel);
            float edge = Math.Clamp((rises[at] - near[at]) / .006f, -1, 1), deep = Math.Clamp((rises[at] - broad[at]) / .05f, -1.6f, .5f);
            var to = picture.AsSpan(at * 4, 4);
            (to[0], to[1], to[2], to[3]) = (Byte(.5f + .5f * Soft(right)), Byte(.5f + .5f * Soft(up)), Byte(.5f + .18f * edge + .16f * deep), Byte(Strokes(u, v)));
        });
        return picture;
    }

    static void Each(Action<int, float, float> act) =>
        Parallel.For(0, Size, Crew.Same, j => { for (int i = 0; i < Size; i++) act(j * Size + i, (i + .5f) / Size, (j + .5f) / Size); });

    static int Place(int i, int j) => (j & Size - 1) * Size + (i & Size - 1);

    static float Soft(float lean) => lean / MathF.Sqrt(1 + lean * lean);

    /// Great faces; where they meet, and here and there, smaller ones have come off.
    static float Broken(float u, float v) =>
        Bedded(u, v) + Math.Min(great.Leave(u, v), small.Leave(u, v) + .26f * (Grain.At(u, v, 7, 54) - .36f)) + .006f * Strokes(u, v);

    /// As blows leave rock: hollow faces that meet in sharp edges. Bends: how hollow they are; leans: how much at most.
    sealed class Blows
    {
        readonly (Vector2 At, Vector2 Leans, float Rise)[] all;
        readonly int across, up;
        readonly float bends;

        public Blows(int across, int up, float bends, float leans, int seed)
        {
            (this.across, this.up, this.bends) = (across, up, bends);
            all = [.. Enumerable.Range(0, across * up).Select(k => (new Vector2(Dice(k, 1), Dice(k, 2)), Turned(MathF.Tau * Dice(k, 4)) * (leans * (.3f + .7f * Dice(k, 3))), .10f * wide / up * Dice(k, 5)))];

            float Dice(int k, int of) => Grain.Dice(k, of, seed);
        }

        public float Leave(float u, float v)
        {
            Vector2 at = new(u * across, v * up), cell = new(wide / across, wide / up);
            int i = (int)at.X, j = (int)at.Y;
            float least = float.MaxValue;
            for (int l = j - 2; l <= j + 2; l++)
                for (int k = i - 2; k <= i + 2; k++)
                {
                    ref readonly var blow = ref all[(l + up) % up * across + (k + across) % across];
                    var from = (at - new Vector2(k, l) - blow.At) * cell;
                    least = Math.Min(least, bends * from.LengthSquared() + Vector2.Dot(blow.Leans, from) + blow.Rise);
                }
            return least;
        }
    }

    /// Each bed stands out a little towards its upper edge or its lower one, and only in places.
    static float Bedded(float u, float v)
    {
        const int beds = 5;
        float at = v * beds + 1.1f * Kinked(u, 5, 1) + .35f * Kinked(u, 23, 2) + .9f * (Grain.At(u, v, 4, 41) - .5f) + beds, up = at - MathF.Floor(at);
        int bed = (int)at % beds;
        float stands = .08f * Math.Clamp(2.8f * Grain.At(u, (bed + .5f) / beds, 7, 40) - .9f, 0, 1);
        return stands * (bed % 2 == 0 ? Rim(up) : .7f * Rim(1 - up));

        static float Rim(float up) => Math.Max((up - .55f) / .45f, 0);
    }

    /// A line with corners.
    static float Kinked(float u, int corners, int line)
    {
        int i = (int)(u * corners);
        return float.Lerp(Grain.Dice(i % corners, line, 40), Grain.Dice((i + 1) % corners, line, 40), u * corners - i) - .5f;
    }

    static float Strokes(float u, float v) => .55f * Stroke(u, v, 7, 64, 61) + .45f * Stroke(u, v, 16, 150, 62);

    static float Stroke(float u, float v, int across, int up, int seed)
    {
        float at = v * up;
        int row = (int)at;
        return float.Lerp(One(row), One((row + 1) % up), Ease.Smooth(at - row));

        float One(int k)
        {
            float x = u * across + Grain.Dice(k, 3, seed);
            int i = (int)x;
            return float.Lerp(Grain.Dice(i % across, k, seed), Grain.Dice((i + 1) % across, k, seed), Ease.Smooth(Math.Clamp((x - i) * 3 - 1, 0, 1)));
        }
    }

    static Vector2 Turned(float turn) => new(MathF.Cos(turn), MathF.Sin(turn));

    /// How deep they are. They run down, and close.
    static float[] Cracks()
    {
        const int many = 22;
        var all = new float[Size * Size];
        var dice = new Random(5);
        for (int k = 0; k < many; k++)
        {
            Vector2 at = new(dice.Next(Size), dice.Next(Size));
            float turn = MathF.PI / 2 + 1.2f * (dice.NextSingle() - .5f);
            int parts = 2 + dice.Next(4);
            for (int part = 0; part < parts; part++)
            {
                var way = Turned(turn + 1.3f * (dice.NextSingle() - .5f)) * ((.2f + .4f * dice.NextSingle()) / texel);
                int steps = (int)way.Length();
                for (int step = 0; step < steps; step++, at += way / steps) Open(all, at, Gape((part + step / (float)steps) / parts));
            }
        }
        return all;

        static float Gape(float share) => .008f + .03f * Math.Min(4 * share, 1) * (1 - share);
    }

    static void Open(float[] cracks, Vector2 at, float gape)
    {
        int reach = (int)(gape / texel) + 1, x = (int)at.X, y = (int)at.Y;
        for (int j = y - reach; j <= y + reach; j++)
            for (int i = x - reach; i <= x + reach; i++)
            {
                ref float deep = ref cracks[Place(i, j)];
                deep = Math.Max(deep, 2 * (gape - Vector2.Distance(at, new(i, j)) * texel));
            }
    }

    static float[] Blurred(float[] from, int reach) => Blurred(Blurred(from, reach, Place), reach, static (i, j) => Place(j, i));

    static float[] Blurred(float[] from, int reach, Func<int, int, int> place)
    {
        var to = new float[from.Length];
        Parallel.For(0, Size, Crew.Same, line =>
        {
            float sum = 0;
            for (int k = -reach; k <= reach; k++) sum += from[place(k, line)];
            for (int k = 0; k < Size; k++)
            {
                to[place(k, line)] = sum / (2 * reach + 1);
                sum += from[place(k + reach + 1, line)] - from[place(k - reach, line)];
            }
        });
        return to;
    }

    static byte Byte(float share) => (byte)(Math.Clamp(share, 0, 1) * 255 + .5f);
}
