using System.Runtime.Intrinsics;
using System.Threading.Tasks;

namespace Roadmirth.Recorder;

/// How much of each place in a film's pictures is new, after looking for it all around in the picture before.
static class Motion
{
    public const int Width = 640, Height = 360;
    const int size = 16, search = 12;
    const int across = Width / size, down = Height / size;
    public const int Places = across * down;
    /// The nearest first: most places have hardly moved, and whatever fits worse is soon given up.
    static readonly (int X, int Y)[] around = [.. Enumerable.Range(0, (2 * search + 1) * (2 * search + 1))
        .Select(static i => (X: i % (2 * search + 1) - search, Y: i / (2 * search + 1) - search)).OrderBy(static at => at.X * at.X + at.Y * at.Y)];

    public static (float X, float Y) Middle(int place) => ((place % across + .5f) / across, (place / across + .5f) / down);

    /// The most that is new at each place or beside it: what passes by close comes from one and goes to the next.
    public static float[] Nearby(float[] news)
    {
        const int wide = 2;
        var most = new float[Places];
        for (int place = 0; place < Places; place++)
            for (int y = Math.Max(0, place / across - wide); y <= Math.Min(down - 1, place / across + wide); y++)
                for (int x = Math.Max(0, place % across - wide); x <= Math.Min(across - 1, place % across + wide); x++)
                    most[place] = Math.Max(most[place], news[y * across + x]);
        return most;
    }

    /// For each grey picture but the first, the mean difference a pixel at each place. Views: where each was taken, as far as that is known.
    public static List<float[]> Of(IEnumerable<byte[]> pictures, Viewpoint[] views)
    {
        var all = new List<float[]>();
        byte[]? before = null;
        foreach (var now in pictures)
        {
            if (before is { } last)
            {
                var news = new float[Places];
                Parallel.For(0, Places, new ParallelOptions { MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount / 2) }, place => news[place] = Least(last, now, place, Shift(place)));
                all.Add(news);

                (int X, int Y) Shift(int place)
                {
                    int i = all.Count + 1;
                    var (x, y) = Middle(place);
                    if (i >= views.Length || views[i].Before(views[i - 1], new(x, y)) is not { } was) return default;
                    return ((int)MathF.Round((was.X - x) * Width), (int)MathF.Round((was.Y - y) * Height));
                }
            }
            before = now;
        }
        return all;
    }

    /// Shift: where it would have been before if it lay on the road.
    static float Least(byte[] before, byte[] now, int place, (int X, int Y) shift)
    {
        int left = place % across * size, top = place / across * size, least = int.MaxValue;
        var (fromX, fromY) = (left + shift.X, top + shift.Y);
        if (fromX < -search || fromY < -search || fromX > Width - size + search || fromY > Height - size + search) return 0;         // it comes from beyond the picture's edge
        Search(left, top);
        if (Math.Max(Math.Abs(shift.X), Math.Abs(shift.Y)) > search / 2) Search(fromX, fromY);
        return least / (float)(size * size);

        void Search(int fromX, int fromY)
        {
            foreach (var (asideX, asideY) in around)
            {
                var (x, y) = (fromX + asideX, fromY + asideY);
                if (x < 0 || y < 0 || x > Width - size || y > Height - size) continue;
                int sum = 0;
                for (int row = 0; row < size && sum < least; row++)
                {
                    int at = (top + row) * Width + left;
                    sum += Difference(now.AsSpan(at, size), before.AsSpan((y + row) * Width + x, size), before.AsSpan(at, size));
                }
                least = Math.Min(least, sum);
            }
        }
    }

    /// The truck and its cab stand still in the picture while the land behind their edges moves: each pixel may belong to either.
    static int Difference(ReadOnlySpan<byte> now, ReadOnlySpan<byte> moved, ReadOnlySpan<byte> still)
    {
        var (a, b, c) = (Vector128.Create(now), Vector128.Create(moved), Vector128.Create(still));
        var apart = Vector128.Min(Vector128.Max(a, b) - Vector128.Min(a, b), Vector128.Max(a, c) - Vector128.Min(a, c));
        var (low, high) = Vector128.Widen(apart);
        return Vector128.Sum(low + high);
    }
}
