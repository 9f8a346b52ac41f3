using System.Threading.Tasks;

namespace Roadmirth.Recorder;

/// A picture, how far away it shows each of its points, and from where it was taken.
sealed class FilmPicture
{
    const int width = Motion.Width, height = Motion.Height;
    /// By which a place must lie behind what was seen there to be hidden: a share of its distance, and metres.
    const float behind = .03f, more = .1f;
    /// How far away most of a cab is.
    const float cab = .8f;
    /// By which light may change where the rig's own shade comes or goes.
    const float sunlit = 4;
    /// Grass and flowers leave no distance behind: they stand before the ground that one sees there, no nearer than this share of its distance.
    const float plants = .64f;

    readonly byte[] shades, darkest, brightest;
    readonly float[] away, nearest, farthest;
    readonly Viewpoint view;

    public FilmPicture(byte[] shades, float[] away, Viewpoint view)
    {
        (this.shades, this.away, this.view) = (shades, away, view);
        (darkest, brightest, nearest, farthest) = (Around(shades, Vector.Min), Around(shades, Vector.Max), Around(away, Vector.Min), Around(away, Vector.Max));
    }

    /// How much of each place is new to who has seen the other picture: what he saw there, or right beside it, or what goes with the truck explains
    /// it, and so does what hid it.
    public float[] News(FilmPicture other)
    {
        var (pixels, news) = (new byte[width * height], new float[Motion.Places]);
        var (land, rig) = view.To(other.view);
        Matrix4x4 toTruck = view.ToTruck, toOtherTruck = land * other.view.ToTruck;
        Vector3 toSun = view.ToSun, toOtherSun = other.view.ToSun;
        var part = new ParallelOptions { MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount / 2) };
        Parallel.For(0, Motion.Places, part, place =>
        {
            var (left, top) = Motion.Corner(place);
            float light = CabLight(other, left, top);
            for (int y = top; y < top + Motion.Size; y++)
                for (int x = left; x < left + Motion.Size; x++)
                    pixels[y * width + x] = (byte)New(x, y, light);
        });
        Parallel.For(0, Motion.Places, part, place =>
        {
            var (left, top) = Motion.Corner(place);
            int sum = 0;
            for (int y = top; y < top + Motion.Size; y++)
                for (int x = left; x < left + Motion.Size; x++)
                    sum += Unmixed(pixels, x, y);
            news[place] = sum / (float)(Motion.Size * Motion.Size);
        });
        return news;

        int New(int x, int y, float light)
        {
            int i = y * width + x;
            if (away[i] == 0) return NewInCab(x, y, (byte)Math.Min(shades[i] / light, byte.MaxValue));
            var at = view.At(x, y, away[i]);
            Vector3 onLand = Vector3.Transform(at, land), onRig = Vector3.Transform(at, rig), onTruck = Vector3.Transform(at, toTruck);
            var was = other.view.Pixel(onLand);
            if (!IsIn(was)) return 0;         // it comes from beyond the picture's edge
            int then = was.Y * width + was.X;
            if (other.Hides(then, onLand.Z)) return Rig.Holds(onTruck) && other.Shows(onRig) ? other.Differs(shades[i], onRig) ?? 0 : 0;
            int least = other.Differs(shades[i], onRig) ?? byte.MaxValue;
            for (float part = 1; part > plants && least > 0; part -= .04f) least = Math.Min(least, other.Differs(shades[i], Vector3.Transform(at * part, land)) ?? 0);
            if (least > 0 && (Rig.Shades(onTruck, toSun) || Rig.Shades(Vector3.Transform(at, toOtherTruck), toOtherSun)))
                least = (int)Math.Max(0, Math.Max(other.darkest[then] / sunlit - shades[i], shades[i] - other.brightest[then] * sunlit));
            return least;
        }

        // a driver and his cab nod when a gear takes hold
        int NewInCab(int x, int y, byte shade)
        {
            int least = byte.MaxValue;
            for (int nod = -2; nod <= 2; nod += 2) least = Math.Min(least, other.Differs(shade, Vector3.Transform(view.At(x, y + nod, cab), rig)) ?? 0);
            return least;
        }
    }

    /// Behind something nearer. Ground that one looks along is far nearer one point below.
    bool Hides(int i, float far) => far > (IsRim(i) ? nearest[i] : farthest[i]) * (1 + behind) + more;

    bool Shows(Vector3 at) => view.Pixel(at) is var pixel && IsIn(pixel) && MathF.Abs(away[pixel.Y * width + pixel.X] - at.Z) < at.Z * .01f;

    /// Where something ends before something farther: one over the distance of what is even changes evenly.
    bool IsRim(int i)
    {
        const float bend = .03f;
        return nearest[i] == 0 ? farthest[i] > 0 : Bends(1) || Bends(width);
        bool Bends(int next) => i >= next && i + next < away.Length && MathF.Abs(away[i] / away[i - next] + away[i] / away[i + next] - 2) > bend;
    }

    /// A rim's shade is mixed from those on both sides, so what lies between these is nothing new.
    int Unmixed(byte[] news, int x, int y)
    {
        int i = y * width + x;
        if (news[i] == 0 || !IsRim(i)) return news[i];
        int dark = byte.MaxValue, bright = 0;
        for (int v = Math.Max(0, y - 1); v <= Math.Min(height - 1, y + 1); v++)
            for (int k = v * width + Math.Max(0, x - 1); k <= v * width + Math.Min(width - 1, x + 1); k++)
                if (news[k] == 0) (dark, bright) = (Math.Min(dark, shades[k]), Math.Max(bright, shades[k]));
        return dark > bright ? news[i] : Math.Min(news[i], Math.Max(0, Math.Max(dark - shades[i], shades[i] - bright)));
    }

    /// How much brighter the cab is at a place than in the other picture: it drives into the shade of trees, and out of it.
    float CabLight(FilmPicture other, int left, int top)
    {
        const int dark = 400;
        int now = dark, then = dark;
        for (int y = top; y < top + Motion.Size; y++)
            for (int i = y * width + left; i < y * width + left + Motion.Size; i++)
                if (away[i] == 0) (now, then) = (now + shades[i], then + other.shades[i]);
        return now / (float)then;
    }

    int? Differs(byte shade, Vector3 at)
    {
        var pixel = view.Pixel(at);
        if (!IsIn(pixel)) return null;
        int i = pixel.Y * width + pixel.X;
        return Math.Max(0, Math.Max(darkest[i] - shade, shade - brightest[i]));
    }

    static bool IsIn((int X, int Y) at) => at is { X: >= 0 and < width, Y: >= 0 and < height };

    /// Of each point and those beside it.
    static T[] Around<T>(T[] all, Func<Vector<T>, Vector<T>, Vector<T>> choose)
    {
        return Beside(Beside(all, 1), width);

        T[] Beside(T[] from, int next)
        {
            T[] chosen = [.. from];
            for (int i = next; i <= from.Length - next - Vector<T>.Count; i += Vector<T>.Count) choose(choose(new(from, i - next), new(from, i)), new(from, i + next)).CopyTo(chosen, i);
            return chosen;
        }
    }
}
