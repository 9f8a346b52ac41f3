namespace Roadmirth.World;

/// The wall of level beds in one piece: hard beds bulge over soft ones that wear back, alcoves open where parts have fallen, and clefts
/// run down from the rim. Whatever its detail, it meets itself at each post.
sealed class Sandstone(Beds beds)
{
    const float buried = .1f, most = .8f, deep = 5;
    readonly Edge[] fine = [.. beds.All.SelectMany(Profile)], plain = [.. beds.All.Where(static bed => !bed.IsSoft).SelectMany(Outline)];

    /// A line that runs along the wall. Out: how far it stands out; Worn: by how much it may lie lower.
    readonly record struct Edge(int Bed, float Y, float Out, float Worn, Vector3 Colour);

    static IEnumerable<Edge> Profile(Beds.Bed bed)
    {
        if (bed.IsSoft) return [new(Number(bed), bed.Foot + bed.Thick / 2, -1.25f, 0, bed.Colour * .74f)];
        float lip = Math.Min(.14f * bed.Thick, 1), round = Math.Min(.3f * bed.Thick, 2);
        return [new(Number(bed), bed.Foot + lip, 0, -lip, bed.Colour * .90f), new(Number(bed), bed.Top - round, .2f, .2f * bed.Thick, bed.Colour * 1.06f)];
    }

    /// As one sees it from farther away.
    static IEnumerable<Edge> Outline(Beds.Bed bed) => [new(Number(bed), bed.Foot, .1f, 0, bed.Colour * .86f), new(Number(bed), bed.Top, -.8f, .2f * bed.Thick, bed.Colour * .98f)];

    static int Number(Beds.Bed bed) => (int)(bed.Foot * 10);

    /// From one post to another, with so many columns between two of them. Grow: told where a ledge has room, with a chance.
    public void Carve(MeshBuilder mesh, List<RockPost> face, int from, int to, int columns, float reach, Action<Vector3, float>? grow = null)
    {
        var edges = columns > 1 ? fine : plain;
        float calm = columns > 1 ? 0 : 1.6f;
        bool isRing = face[0] == face[^1];
        float low = face[from..(to + 1)].Min(static post => post.Foot) - 1, high = face[from..(to + 1)].Max(static post => post.Rim) + 4;
        int first = Math.Max(0, Array.FindIndex(edges, edge => edge.Y > low) - 1), last = Array.FindIndex(edges, edge => edge.Y > high);
        edges = edges[first..(last + 1)];
        var (before, here) = (new Vector3[edges.Length], new Vector3[edges.Length]);
        for (int k = from; k < to; k++)
            for (int i = k == from ? 0 : 1; i <= columns; i++)
            {
                float share = i / (float)columns;
                var (a, b) = (face[k], face[k + 1]);
                bool isEnd = !isRing && (k == 0 && i == 0 || k + 2 == face.Count && i == columns);
                Column(here, edges, a, b, share, isEnd);
                if (k == from && i == 0) Skin(mesh, a, a.At - b.At, Behind(here, a), here, edges, calm);
                if (k + 1 == to && i == columns) Skin(mesh, a, b.At - a.At, here, Behind(here, b), edges, calm);
                if (k > from || i > 0)
                {
                    Skin(mesh, a, -a.In, before, here, edges, calm);
                    float past = share - 1f / columns;
                    mesh.Face(Vector3.UnitY, beds.ColourAt(here[^1]) * 1.05f, before[^1], here[^1], Vector3.Lerp(a.Back(reach), b.Back(reach), share), Vector3.Lerp(a.Back(reach), b.Back(reach), past));
                    if (a.IsOverhead || b.IsOverhead) mesh.Face(-Vector3.UnitY, beds.Dark * .6f, before[0], here[0], here[0] + a.In * 4, before[0] + a.In * 4);
                }
                if (grow != null && i < columns) Ledges(here, a, grow);
                (before, here) = (here, before);
            }
    }

    /// Its ends reach into the hill: the next stretch may be shown in other detail, and one would see between them.
    static Vector3[] Behind(Vector3[] points, RockPost post) => Array.ConvertAll(points, point => point + post.In * deep);

    static void Column(Vector3[] points, Edge[] edges, RockPost a, RockPost b, float share, bool isEnd)
    {
        float foot = float.Lerp(a.Foot, b.Foot, share), rim = float.Lerp(a.Rim, b.Rim, share), lift = float.Lerp(Beds.Lift(a.At), Beds.Lift(b.At), share);
        var at = Vector3.Lerp(a.At, b.At, share);
        float plate = float.Lerp(a.Before, b.Before, Smooth(0, 1, share)), cleft = 1.7f * Smooth(.64, .74, Noise.At(at.X / 7, at.Z / 7, 101));
        for (int i = 0; i < points.Length; i++)
        {
            var edge = edges[i];
            float worn = Noise.At(at.X / 6 + edge.Bed, at.Z / 6, 102), bulge = Noise.At(at.X / 13 + edge.Bed * .7f, at.Z / 13, 103), alcove = Smooth(.62, .72, Noise.At(at.X / 19, at.Z / 19 + edge.Bed * .3f, 104));
            float y = Math.Clamp(edge.Y + lift - edge.Worn * worn, foot, rim);
            if (i > 0 && y >= rim && points[i - 1].Y >= rim)
            {
                points[i] = points[i - 1];
                continue;
            }
            float stands = isEnd ? -1.5f : Math.Max(buried, plate + Math.Min(most, edge.Out + 2.6f * (bulge - .5f) - 1.5f * alcove - cleft));
            points[i] = Vector3.Lerp(a.Point(y, stands), b.Point(y, stands), share);
        }
    }

    /// Calm: from farther away each face is lit partly as if it looked where the whole wall does, or moonlight would cover it with stripes.
    static void Skin(MeshBuilder mesh, RockPost post, Vector3 towards, Vector3[] left, Vector3[] right, Edge[] edges, float calm)
    {
        float tone = .90f + .2f * Noise.At(post.At.X / 40, post.At.Z / 40, 85);
        for (int i = 0; i + 1 < left.Length; i++)
        {
            if (left[i].Y >= left[i + 1].Y && right[i].Y >= right[i + 1].Y) continue;
            Vector3 below = edges[i].Colour * tone, above = edges[i + 1].Colour * tone;
            if (calm > 0) mesh.LitAs = Vector3.Normalize(Vector3.Normalize(Vector3.Cross(right[i + 1] - left[i], left[i + 1] - right[i]) is var looks && Vector3.Dot(looks, post.In) > 0 ? -looks : looks) - post.In * calm);
            mesh.Wall(towards, below, above, left[i], right[i], right[i + 1], left[i + 1]);
        }
        mesh.LitAs = null;
    }

    static void Ledges(Vector3[] points, RockPost post, Action<Vector3, float> grow)
    {
        for (int i = 1; i + 1 < points.Length; i++)
            if (Vector3.Dot(points[i + 1] - points[i], post.In) is > 1.2f && points[i + 1].Y - points[i].Y < 1.6f) grow(Vector3.Lerp(points[i], points[i + 1], .4f), Noise.Dice((int)(post.At.X * 3), (int)points[i].Y, 90));
    }
}
