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
    /// Of the rig itself, metres above the road.
    const float rigAbove = .35f;

    readonly byte[] shades, darkest, brightest;
    readonly float[] away, nearest;
    readonly Viewpoint view;

    public FilmPicture(byte[] shades, float[] away, Viewpoint view)
    {
        (this.shades, this.away, this.view) = (shades, away, view);
        (darkest, brightest, nearest) = (Around(shades, Math.Min), Around(shades, Math.Max), Around(away, Math.Min));
    }

    /// How much of each place is new to who has seen the other picture: what he saw there, or right beside it, or what goes with the truck explains
    /// it, and so does what hid it.
    public float[] News(FilmPicture other)
    {
        var news = new float[Motion.Places];
        var (land, rig) = view.To(other.view);
        var road = view.Road;
        Parallel.For(0, Motion.Places, new ParallelOptions { MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount / 2) }, place =>
        {
            var (left, top) = Motion.Corner(place);
            float light = CabLight(other, left, top);
            int sum = 0;
            for (int y = top; y < top + Motion.Size; y++)
                for (int x = left; x < left + Motion.Size; x++)
                    sum += New(x, y, light);
            news[place] = sum / (float)(Motion.Size * Motion.Size);
        });
        return news;

        int New(int x, int y, float light)
        {
            int i = y * width + x;
            if (away[i] == 0)
            {
                var (across, down) = other.view.Pixel(Vector3.Transform(view.At(x, y, cab), rig));         // a driver's head moves when a gear takes hold
                return IsIn((across, down)) ? other.Differs((byte)Math.Min(shades[i] / light, byte.MaxValue), across, down) : 0;
            }
            var at = view.At(x, y, away[i]);
            Vector3 onLand = Vector3.Transform(at, land), onRig = Vector3.Transform(at, rig);
            var (was, went) = (other.view.Pixel(onLand), other.view.Pixel(onRig));
            int ofRig = IsIn(went) ? other.Differs(shades[i], went.X, went.Y) : byte.MaxValue;
            if (!IsIn(was)) return 0;         // it comes from beyond the picture's edge
            if (other.nearest[was.Y * width + was.X] >= onLand.Z * (1 - behind) - more) return Math.Min(ofRig, other.Differs(shades[i], was.X, was.Y));
            bool isRig = IsIn(went) && road.Normal.X * at.X + road.Normal.Y * at.Y + road.Normal.Z * at.Z + road.D > rigAbove && MathF.Abs(other.away[went.Y * width + went.X] - onRig.Z) < onRig.Z * .01f;
            return isRig ? ofRig : 0;
        }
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

    int Differs(byte shade, int x, int y)
    {
        int i = y * width + x;
        return Math.Max(0, Math.Max(darkest[i] - shade, shade - brightest[i]));
    }

    static bool IsIn((int X, int Y) at) => at is { X: >= 0 and < width, Y: >= 0 and < height };

    /// Of each point and those beside it.
    static T[] Around<T>(T[] all, Func<T, T, T> choose)
    {
        T[] across = new T[all.Length], chosen = new T[all.Length];
        for (int i = 0; i < all.Length; i++) across[i] = choose(all[i], choose(all[i % width == 0 ? i : i - 1], all[i % width == width - 1 ? i : i + 1]));
        for (int i = 0; i < all.Length; i++) chosen[i] = choose(across[i], choose(across[i < width ? i : i - width], across[i >= all.Length - width ? i : i + width]));
        return chosen;
    }
}
