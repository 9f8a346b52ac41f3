using System.Threading.Tasks;
using static Roadmirth.Engine.Shares;

namespace Roadmirth.Engine.Desktop;

/// A picture of a red wall that repeats without a seam: hard beds have parted into columns, soft ones into slabs below their overhang.
/// First and second channel: how far a place leans to the right and up; third: how bright it is; fourth: how pale.
static class JointedRock
{
    public const int Width = 2048, Height = 1024;
    const float wide = 2 * Strata.All, high = Strata.All;

    /// A row of columns or slabs between two levels, in metres. Hangs: where the next hard bed begins.
    readonly record struct Course(int Number, float Foot, float Top, float Hangs, bool IsSoft)
    {
        public int Columns { get; } = (int)(wide / (IsSoft ? 3.4f * (Top - Foot) + 1 : .8f * (Top - Foot) + 4));
    }

    static readonly float[] slabs = [.45f, .22f, .33f], parted = [.26f, .74f], whole = [1];
    static readonly Course[] courses = [.. Courses()];

    static IEnumerable<Course> Courses()
    {
        float foot = 0;
        int number = 0;
        for (int bed = 0; bed < Strata.Thick.Length; bed++)
        {
            bool isSoft = bed % 2 == 1;
            float thick = Strata.Thick[bed], next = foot + thick;
            foreach (float share in isSoft ? slabs : thick > 8 ? parted : whole)
                yield return new(number++, foot, foot += thick * share, next, isSoft);
            foot = next;
        }
    }

    public static byte[] Picture()
    {
        var picture = new byte[Width * Height * 4];
        Parallel.For(0, Height, Crew.Same, row =>
        {
            for (int column = 0; column < Width; column++) Paint(picture.AsSpan((row * Width + column) * 4, 4), (column + .5f) / Width, (row + .5f) / Height);
        });
        return picture;
    }

    static void Paint(Span<byte> texel, float u, float v)
    {
        float x = u * wide, y = v * high, grit = Grain.At(u, v, 128, 3) - .5f;
        var course = Find(x, ref y);
        float up = y - Edge(course.Number, x), below = Edge(course.Number + 1, x) - y, tall = up + below;
        var column = new Column(course, x, y, up, tall);
        var (layer, edge) = Layers(u, v);

        float lean = column.Lean, rise = .20f * (column.Dice(6) - .4f) + .9f * Near(below, .30f) - .72f * Near(up, .25f) + column.Lip + .55f * edge;
        float bright = .03f * (column.Dice(7) - .5f) + .06f * grit - .48f * column.Open - .26f * Near(column.FromBreak, .10f) - .34f * Near(up, .14f) + .12f * Near(below - .05f, .20f) + .07f * layer + .16f * edge;
        float pale = .5f + .10f * (column.Dice(8) - .5f) + .16f * grit + .34f * layer;
        if (course.IsSoft) (lean, bright) = (.6f * lean, bright - .30f * Near(course.Hangs - y, 1.5f));
        else pale -= Varnish(u, below / tall);
        (texel[0], texel[1], texel[2], texel[3]) = (Byte(.5f + .5f * lean), Byte(.5f + .5f * rise), Byte(.5f + bright), Byte(pale));
    }

    /// The sand once lay in dunes: thin layers flow through every bed. Edge: above 0 where one takes the light, below where it shades the next.
    static (float Layer, float Edge) Layers(float u, float v)
    {
        const float bends = .085f, apart = .0035f;
        float at = 1 + v + bends * Grain.At(u, v, 4, 31) + .3f * bends * Grain.At(u, v, 11, 32), here = Layer(at);
        return (here, (here - Layer(at + apart)) * Math.Clamp(3 * Grain.At(u, v, 9, 33) - .6f, 0, 1));

        static float Layer(float at) => Ease.Smooth(Math.Clamp((Grain.At(0, at, 26, 34) + .5f * Grain.At(0, at, 61, 35) - .75f) * 4 + .5f, 0, 1)) - .5f;
    }

    /// The course at a place. The picture's uppermost edge may belong to its lowest one, and the other way round.
    static Course Find(float x, ref float y)
    {
        int k = 0;
        while (y >= courses[k].Top) k++;
        if (y > Edge(k + 1, x)) k++;
        else if (y < Edge(k, x)) k--;
        if (k == courses.Length) (k, y) = (0, y - high);
        if (k < 0) (k, y) = (courses.Length - 1, y + high);
        return courses[k];
    }

    /// The lower edge of a course: level, but broken in steps.
    static float Edge(int course, float x)
    {
        const int steps = 22;
        const float slant = .2f;
        int k = course % courses.Length, i = (int)(x / wide * steps);
        float part = x / wide * steps - i;
        return courses[k].Foot + (course == courses.Length ? high : 0) + float.Lerp(Step(i), Step(i + 1), Math.Max(0, (part - 1 + slant) / slant));

        float Step(int at) => (Grain.Dice(at % steps, k, 30) - .5f) * (courses[k].IsSoft ? .35f : .6f);
    }

    /// A column stands between two joints. One sees its left side, its front and its right side.
    readonly struct Column
    {
        readonly Course course;
        /// Both parts of a broken one look their own way.
        readonly int number, part;
        readonly float share;

        /// How wide the nearest joint gapes there.
        public float Open { get; }
        /// Metres from where it has broken across, and how the edges lean there.
        public float FromBreak { get; } = high;
        public float Lip { get; }

        public Column(Course course, float x, float y, float up, float tall)
        {
            const float gap = .20f, broken = .45f, least = 5;
            this.course = course;
            int joint = (int)MathF.Floor(x / wide * course.Columns);
            if (x < Joint(course, joint, y)) joint--;
            else if (x >= Joint(course, joint + 1, y)) joint++;
            number = Wrapped(course, joint);
            float left = x - Joint(course, joint, y), right = Joint(course, joint + 1, y) - x;
            share = left / (left + right);
            Open = Math.Max(Near(left, gap) * Opens(course, joint, y), Near(right, gap) * Opens(course, joint + 1, y));
            if (course.Top - course.Foot < least || Dice(12) > broken) return;
            float above = up - tall * (.25f + .5f * Dice(13)) - .5f * (left - right) * (Dice(14) - .5f);
            (FromBreak, Lip) = (Math.Abs(above), (above > 0 ? -.5f : .7f) * Near(Math.Abs(above), .22f));
            part = above > 0 ? 97 : 0;
        }

        public float Dice(int of) => Grain.Dice(number + part, course.Number, of);

        public float Lean => share < .30f * Dice(1) ? -.1f - .36f * Dice(3) : share > 1 - .30f * Dice(2) ? .1f + .36f * Dice(4) : .3f * (Dice(5) - .5f);

        static int Wrapped(Course course, int joint) => (joint + course.Columns) % course.Columns;

        static float Joint(Course course, int joint, float y) =>
            (joint + .72f * (Grain.Dice(Wrapped(course, joint), course.Number, 20) - .5f)) * wide / course.Columns + Kinked(y / 2.3f, Wrapped(course, joint) * 31 + course.Number, .5f);

        /// Most have hardly opened, or only in part.
        static float Opens(Course course, int joint, float y) =>
            Math.Clamp(1.8f * Grain.Dice(Wrapped(course, joint), course.Number, 21) - .6f + Kinked(y / 3, Wrapped(course, joint) * 17 + course.Number, .9f), .22f, 1);
    }

    /// How dark rain has painted a wall below its ledge, in streaks.
    static float Varnish(float u, float below)
    {
        float streak = Math.Clamp((Grain.At(u, .3f, 80, 7) - .56f) * 6, 0, 1), reach = .2f + .8f * Grain.At(u, .2f, 50, 9);
        return .30f * streak * Math.Clamp(1.2f * (1 - below / reach), 0, 1);
    }

    /// A line with corners.
    static float Kinked(float at, int line, float most)
    {
        int i = (int)MathF.Floor(at);
        return (float.Lerp(Grain.Dice(i, line, 40), Grain.Dice(i + 1, line, 40), at - i) - .5f) * most;
    }

    static float Near(float away, float reach) => away >= reach ? 0 : Ease.Smooth(1 - Math.Max(away, 0) / reach);
}
