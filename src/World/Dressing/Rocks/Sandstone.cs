namespace Roadmirth.World;

/// The wall of level beds in one piece: hard beds bulge over soft ones that wear back, alcoves open where parts have fallen, and clefts
/// run down from the rim. Whatever its detail, it meets itself at each post.
sealed class Sandstone(Beds beds)
{
    const float buried = .1f, most = .8f, deep = 5;
    /// Plates are even up to here on their way to the next one, and end in a step.
    const float joint = .82f;
    /// How much brighter a wall is at its upper edge, where nothing keeps the sky from it.
    const float rim = 1.35f;
    /// The same where a hard bed bends back below a soft one, and how red it gets at most: pale beds are bright enough.
    const float ledge = 1.34f, brightest = 1;
    /// So many posts to both sides tell where it looks from farther away.
    const int broad = 4;
    readonly Edge[] fine = [.. beds.All.SelectMany(Profile)], plain = [.. beds.All.Where(static bed => !bed.IsSoft).SelectMany(Outline)];

    /// A line that runs along the wall. Out: how far it stands out.
    public readonly record struct Edge(int Bed, float Y, float Out, Vector3 Colour);

    public static IEnumerable<Edge> Profile(Beds.Bed bed)
    {
        if (bed.IsSoft) return [new(Number(bed), bed.Foot + bed.Thick / 2, -.5f - 1.6f * Hangs(bed), bed.Colour * (.84f - .2f * Hangs(bed)))];
        const float edge = .4f;
        return [new(Number(bed), bed.Foot + edge, 0, bed.Colour * .90f), new(Number(bed), bed.Top - edge, .2f, bed.Colour * 1.06f)];
    }

    /// As one sees it from farther away.
    static IEnumerable<Edge> Outline(Beds.Bed bed) => [new(Number(bed), bed.Foot, .1f, bed.Colour * .86f), new(Number(bed), bed.Top, -.1f - 1.2f * Hangs(bed), bed.Colour * .98f)];

    static int Number(Beds.Bed bed) => (int)(bed.Foot * 10);

    /// How far the next bed hangs over it, from 0 to 1: most of them hardly do.
    static float Hangs(Beds.Bed bed) => MathF.Pow(Noise.Dice(Number(bed), 1, 105), 1.6f);

    /// From one post to another, with so many columns between two of them. Posts: so many of them to a piece. Grow: told where a ledge has room, with a chance.
    public void Carve(MeshBuilder mesh, List<RockPost> face, int from, int to, int columns, float reach, Action<Vector3, float>? grow = null, int posts = 1)
    {
        var edges = columns > 1 ? fine : plain;
        bool isRing = face[0] == face[^1];
        float low = face[from..(to + 1)].Min(static post => post.Foot) - 1, high = face[from..(to + 1)].Max(static post => post.Rim) + 4;
        int first = Math.Max(0, Array.FindIndex(edges, edge => edge.Y > low) - 1), last = Array.FindIndex(edges, edge => edge.Y > high);
        edges = edges[first..(last + 1)];
        var (before, here) = (new Vector3[edges.Length], new Vector3[edges.Length]);
        Side passed = default;
        float own = columns > 1 ? .45f : 0, past = 0;
        for (int k = from, next; k < to; k = next)
        {
            next = Math.Min(k + posts, to);
            for (int i = k == from ? 0 : 1; i <= columns; i++)
            {
                float share = i == 1 && columns > 1 ? joint : i / (float)columns;
                var (a, b) = (face[k], face[next]);
                bool isEnd = !isRing && (k == 0 && i == 0 || next + 1 == face.Count && i == columns);
                Column(here, edges, a, b, share, isEnd);
                var side = Side.Between(Look(k), Look(next), share);
                if (k == from && i == 0) Skin(mesh, a.At - b.At, Behind(here, a), here, edges, side, side, own);
                if (next == to && i == columns) Skin(mesh, b.At - a.At, here, Behind(here, b), edges, side, side, own);
                if (k > from || i > 0)
                {
                    Skin(mesh, -a.In, before, here, edges, passed, side, own);
                    beds.Top(mesh, before[^1], here[^1], Vector3.Lerp(a.Back(reach), b.Back(reach), share), Vector3.Lerp(a.Back(reach), b.Back(reach), i == 1 ? 0 : past));
                    if (a.IsOverhead || b.IsOverhead) mesh.Face(-Vector3.UnitY, beds.Dark * .6f, before[0], here[0], here[0] + a.In * 4, before[0] + a.In * 4);
                }
                if (grow != null && i < columns) Ledges(here, a, grow);
                (before, here, passed, past) = (here, before, side, share);
            }
        }

        Side Look(int k) => new(RockPost.Looks(face, k, broad), beds.LightAt(face, k));
    }

    /// Where the wall looks at a column, and how much light gets there.
    readonly record struct Side(Vector3 Looks, Vector3 Light)
    {
        public static Side Between(Side a, Side b, float share) => new(Vector3.Lerp(a.Looks, b.Looks, share), Vector3.Lerp(a.Light, b.Light, share));
    }

    /// Its ends reach into the hill: the next stretch may be shown in other detail, and one would see between them.
    static Vector3[] Behind(Vector3[] points, RockPost post) => Array.ConvertAll(points, point => point + post.In * deep);

    static void Column(Vector3[] points, Edge[] edges, RockPost a, RockPost b, float share, bool isEnd)
    {
        float foot = float.Lerp(a.Foot, b.Foot, share), rim = float.Lerp(a.Rim, b.Rim, share);
        var at = Vector3.Lerp(a.At, b.At, share);
        float plate = float.Lerp(a.Before, b.Before, Smooth(joint, 1, share)), cleft = 1.7f * Smooth(.64, .74, Noise.At(at.X / 7, at.Z / 7, 101));
        for (int i = 0; i < points.Length; i++)
        {
            var edge = edges[i];
            float bulge = Noise.At(at.X / 18 + edge.Y / 40, at.Z / 18 + edge.Y / 55, 103), alcove = Smooth(.62, .72, Noise.At(at.X / 19, at.Z / 19 + edge.Bed * .3f, 104));
            float y = Math.Clamp(edge.Y, foot, rim);
            if (i > 0 && y >= rim && points[i - 1].Y >= rim)
            {
                points[i] = points[i - 1];
                continue;
            }
            float stands = isEnd ? -1.5f : Math.Max(buried, plate + Math.Min(most, edge.Out + 2.6f * (bulge - .5f) - 1.5f * alcove - cleft));
            points[i] = Vector3.Lerp(a.Point(y, stands), b.Point(y, stands), share);
        }
    }

    /// Its faces are lit partly as if they looked where the whole wall does, or low light would cover it with stripes. Own: what share
    /// each has of its own; from farther away there is none.
    static void Skin(MeshBuilder mesh, Vector3 towards, Vector3[] left, Vector3[] right, Edge[] edges, Side before, Side after, float own)
    {
        for (int i = 0; i + 1 < left.Length; i++)
        {
            if (left[i].Y >= left[i + 1].Y && right[i].Y >= right[i + 1].Y) continue;
            Vector3 below = edges[i].Colour * (own > 0 && edges[i].Out - edges[i + 1].Out > .5f ? Math.Min(brightest / edges[i].Colour.X, ledge) : 1), above = edges[i + 1].Colour * (left[i + 1].Y < left[^1].Y ? 1 : rim);
            float leans = Math.Clamp((edges[i].Out - edges[i + 1].Out) / Math.Max(edges[i + 1].Y - edges[i].Y, 1), -.4f, .5f);
            var adds = own == 0 ? Vector3.UnitY * leans : Facing(Vector3.Cross(right[i + 1] - left[i], left[i + 1] - right[i])) * new Vector3(.7f, own, .7f);
            mesh.Wall(towards, (left[i], below * before.Light), (right[i], below * after.Light), (right[i + 1], above * after.Light), (left[i + 1], above * before.Light),
                (Vector3.Normalize(before.Looks + adds), Vector3.Normalize(after.Looks + adds)));
        }

        Vector3 Facing(Vector3 way) => way.LengthSquared() < 1e-6f ? default : Vector3.Normalize(Vector3.Dot(way, towards) < 0 ? -way : way);
    }

    static void Ledges(Vector3[] points, RockPost post, Action<Vector3, float> grow)
    {
        for (int i = 1; i + 1 < points.Length; i++)
            if (Vector3.Dot(points[i + 1] - points[i], post.In) is > 1.2f && points[i + 1].Y - points[i].Y < 1.6f) grow(Vector3.Lerp(points[i], points[i + 1], .4f), Noise.Dice((int)(post.At.X * 3), (int)points[i].Y, 90));
    }
}
