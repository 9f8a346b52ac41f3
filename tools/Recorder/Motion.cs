namespace Roadmirth.Recorder;

/// How much of each place in a film's pictures is new, or gone, since the picture before.
static class Motion
{
    public const int Width = 640, Height = 360, Size = 16;
    const int across = Width / Size, down = Height / Size;
    public const int Places = across * down;

    public static (int Left, int Top) Corner(int place) => (place % across * Size, place / across * Size);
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
    public static List<float[]> Of(IEnumerable<FilmPicture> pictures)
    {
        var all = new List<float[]>();
        FilmPicture? before = null;
        foreach (var now in pictures)
        {
            if (before != null) all.Add([.. now.News(before).Zip(before.News(now), Math.Max)]);
            before = now;
        }
        return all;
    }
}
