namespace Roadmirth.World;

/// One place on a rock's outline, and how the ground rises behind it.
sealed class RockPost
{
    const float step = .8f, steep = 1.1f, buried = 2;
    /// Metres.
    const float tier = 25;
    /// So many times as far in as its edge a wall ends at the latest.
    public const double Deepest = 1.95;
    readonly GroundShape ground;
    readonly float[] heights;
    readonly float first, firm;
    readonly bool isTiered;

    public Vector3 At { get; }
    public Vector3 In { get; }
    /// Where the wall comes out of its rubble, and where it ends.
    public float Low { get; }
    public float Rim { get; private set; }
    /// The rim as one sees it from afar, see CloseNotches.
    public float Skyline { get; private set; }
    /// Where its lowest face begins: buried, also below the front of a plate, where its rubble has fallen away.
    public float Foot { get; }
    /// One sees it from below.
    public bool IsOverhead { get; }
    /// How far the plate that begins here stands before the ground.
    public float Before { get; }

    public RockPost(GroundShape ground, Vector3 at, Vector3 inward, double edge, float wide, float before, float sill, bool isTiered)
    {
        (this.ground, At, In, Before, this.isTiered) = (ground, at, inward, before, isTiered);
        firm = .5f + .5f * Smooth(.35, .6, Noise.At(at.X / 33, at.Z / 33, 79));
        int count = (int)(edge * Deepest / step);
        var side = new Vector3(inward.Z, 0, -inward.X) * (wide * .4f); // no ground comes through the wall between two posts
        float HeightAt(Vector3 p) => ground.Height(p.X, p.Z);
        float Height(int i) => at + inward * (step * i) is var p ? Math.Max(HeightAt(p), Math.Max(HeightAt(p + side), HeightAt(p - side))) : 0;
        int from = 0;
        while (from < count - 1 && Height(from + 1) - Height(from) < steep * step) from++;
        if (from == count - 1) from = 0; // no wall at all
        heights = new float[count - from + 1];
        for (int i = 0; i < heights.Length; i++) heights[i] = i == 0 ? Height(from) : Math.Max(heights[i - 1], Height(from + i));
        first = from * step;
        Rim = Skyline = heights[^1];
        Low = Math.Min(Math.Max(heights[0], sill), Rim);
        IsOverhead = sill > heights[0];
        Foot = IsOverhead ? Low : Math.Min(Low, Lowest(at + inward * (first - before - 1))) - buried;

        float Lowest(Vector3 p) => Math.Min(HeightAt(p), Math.Min(HeightAt(p + side), HeightAt(p - side)));
    }

    /// Closes notches in the rim: those of a single post, and from afar, where only some posts count, wider ones, too. Each would be a gap as wide as a house.
    public static void CloseNotches(List<RockPost> face)
    {
        float[] rims = [.. face.Select(static post => post.Rim)], near = Closed(1), far = Closed(4);
        for (int k = 0; k < face.Count; k++) (face[k].Rim, face[k].Skyline) = (near[k], far[k]);

        float[] Closed(int reach) => Each(Each(rims, reach, Math.Max), reach, Math.Min);

        static float[] Each(float[] all, int reach, Func<float, float, float> choose) =>
            [.. all.Select((_, k) => all[Math.Max(k - reach, 0)..Math.Min(k + reach + 1, all.Length)].Aggregate(choose))];
    }

    /// The posts around one of them, so many to both sides: a wall that goes all around has no end.
    public static IEnumerable<RockPost> Around(List<RockPost> face, int k, int reach)
    {
        bool isRing = face[0] == face[^1];
        int all = face.Count - 1;
        return Enumerable.Range(k - reach, 2 * reach + 1).Select(i => face[isRing ? (i % all + all) % all : Math.Clamp(i, 0, all)]);
    }

    /// Where a wall looks at a post, as one sees it from afar: its plates turn into each other there, without a seam.
    public static Vector3 Looks(List<RockPost> face, int k, int reach)
    {
        var sum = Around(face, k, reach).Aggregate(Vector3.Zero, static (sum, post) => sum - post.In);
        RockPost[] beside = [.. Around(face, k, 1)];
        Vector3 along = Front(beside[2]) - Front(beside[0]), across = Vector3.Normalize(new Vector3(along.Z, .01f, -along.X));
        return Vector3.Normalize(Vector3.Normalize(sum) * 1.5f + (Vector3.Dot(across, face[k].In) > 0 ? -across : across));

        static Vector3 Front(RockPost post) => post.At - post.In * post.Before;
    }

    /// On which side of the way from one post to the next the open air lies: 1 or -1.
    public static float Front(RockPost post, RockPost next) => Vector3.Dot(Vector3.Cross(Vector3.UnitY, next.At - post.At), post.In) < 0 ? 1 : -1;

    /// Where a wall looks between two of its places. A buttress has a flank that runs straight into the hill: whether that lies ahead tells nothing of it.
    public static Vector3 Outward(float front, Vector3 left, Vector3 right) => Vector3.Cross(Vector3.UnitY, right - left) * front;

    /// Where its upper edge meets the hill, which lies the lower the coarser it is drawn. A slender tower ends before that: its top would hang down
    /// on its other side.
    public Vector3 Back(float reach)
    {
        const float least = 2.5f, steepest = .9f;
        var at = There();
        for (; reach > least && Rim - at.Y > steepest * reach + least; at = There()) reach -= step;
        return at;

        Vector3 There() => At + In * (Behind(Rim) + reach) is var p ? ground.On(p.X, p.Z, -.8) : default;
    }

    /// How far in the ground reaches a height. A wall of level beds stands in tiers, one behind the other.
    public float Into(float y) => isTiered ? float.Lerp(Behind(y), Behind(tier * MathF.Floor((y + .02f) / tier)), firm) : Behind(y);

    float Behind(float y)
    {
        if (y <= heights[0]) return first;
        int i = 1;
        while (i < heights.Length - 1 && heights[i] < y) i++;
        float rise = heights[i] - heights[i - 1];
        return first + step * (i - 1 + (rise < .01f ? 1 : Math.Clamp((y - heights[i - 1]) / rise, 0, 1)));
    }

    /// A point of the wall, some way before the ground and to the side.
    public Vector3 Point(float y, float before, float aside = 0) => (At + In * (Into(y) - before) + new Vector3(In.Z, 0, -In.X) * aside) with { Y = y };
}
