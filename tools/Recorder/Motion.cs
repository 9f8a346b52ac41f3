using System.Runtime.Intrinsics;
using System.Threading.Tasks;

namespace Roadmirth.Recorder;

/// How much of each place in a film's pictures is new, after looking for it all around in the picture before.
static class Motion
{
    const int width = 640, height = 360, size = 16, search = 12;
    const int across = width / size, down = height / size;
    public const int Places = across * down;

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

    /// For each picture but the first, the mean difference a pixel at each place.
    public static List<float[]> Of(string file)
    {
        using var film = Film.Read(file, width, height);
        var pictures = film.StandardOutput.BaseStream;
        var all = new List<float[]>();
        var (before, now) = (new byte[width * height], new byte[width * height]);
        for (bool isFirst = true; pictures.ReadAtLeast(now, now.Length, throwOnEndOfStream: false) == now.Length; isFirst = false)
        {
            if (!isFirst)
            {
                var news = new float[Places];
                Parallel.For(0, Places, new ParallelOptions { MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount / 2) }, place => news[place] = Least(before, now, place));
                all.Add(news);
            }
            (before, now) = (now, before);
        }
        return all;
    }

    static float Least(byte[] before, byte[] now, int place)
    {
        int left = place % across * size, top = place / across * size, least = int.MaxValue;
        for (int y = Math.Max(0, top - search); y <= Math.Min(height - size, top + search); y++)
            for (int x = Math.Max(0, left - search); x <= Math.Min(width - size, left + search); x++)
            {
                int sum = 0;
                for (int row = 0; row < size && sum < least; row++)
                    sum += Difference(now.AsSpan((top + row) * width + left, size), before.AsSpan((y + row) * width + x, size));
                least = Math.Min(least, sum);
            }
        return least / (float)(size * size);
    }

    static int Difference(ReadOnlySpan<byte> one, ReadOnlySpan<byte> other)
    {
        var (a, b) = (Vector128.Create(one), Vector128.Create(other));
        var apart = Vector128.Max(a, b) - Vector128.Min(a, b);
        var (low, high) = Vector128.Widen(apart);
        return Vector128.Sum(low + high);
    }
}
