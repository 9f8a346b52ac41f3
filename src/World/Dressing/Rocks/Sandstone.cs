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
    /// How dark it is right below the next hard bed, where one sees no soft one between them that is paler.
    const float hung = .72f;
    /// Metres of a hard bed that throw no such shade at the top of a wall.
    const float worn = 4;
    /// The ground would come out of a plain wall that lay back where the wall stands out.
    const float Proud = 3;
    /// So many posts to both sides tell where it looks.
    const int broad = 4;
    /// What share of its light each face has of its own. More of it would show which columns are left out.
    static readonly Vector3 own = new(.3f, .45f, .3f);
    readonly Edge[] fine = [.. beds.All.SelectMany(Profile)], plain = [.. beds.All.Zip(beds.All.Skip(1)).SelectMany(static pair => Outline(pair.First, pair.Second))];

    /// A line that runs along the wall. Out: how far it stands out. Soft: of a plain wall, the colour of the bed above it, which has no lines there.
    public readonly record struct Edge(int Bed, float Y, float Out, Vector3 Colour, Vector3 Soft = default);

    public static IEnumerable<Edge> Profile(Beds.Bed bed)
    {
        if (bed.IsSoft) return [new(Number(bed), bed.Foot + bed.Thick / 2, -.5f - 1.6f * Hangs(bed), bed.Colour * (.84f - .2f * Hangs(bed)))];
        const float edge = .4f;
        return [new(Number(bed), bed.Foot + edge, 0, bed.Colour * .90f), new(Number(bed), bed.Top - edge, .2f, bed.Colour * 1.06f)];
    }

    /// From farther away soft beds are too thin to be seen: each hard one goes on up to the next.
    static IEnumerable<Edge> Outline(Beds.Bed bed, Beds.Bed next) => bed.IsSoft ? [] : Profile(bed).Select(edge => edge with { Soft = next.Colour * .9f });

    static int Number(Beds.Bed bed) => (int)(bed.Foot * 10);

    /// How far the next bed hangs over it, from 0 to 1: most of them hardly do.
    static float Hangs(Beds.Bed bed) => MathF.Pow(Noise.Dice(Number(bed), 1, 105), 1.6f);

    /// From one post to another. Even: by so many metres it may stand elsewhere, which saves columns. Plain: as one sees it from farther away.
    /// Grow: told where a ledge has room, with a chance.
    public void Carve(MeshBuilder mesh, List<RockPost> face, int from, int to, float even, float reach, bool isPlain, Action<Vector3, float>? grow = null)
    {
        var edges = isPlain ? plain : fine;
        float low = face[from..(to + 1)].Min(static post => post.Foot) - 1, high = face[from..(to + 1)].Max(static post => post.Rim) + 4;
        int first = Math.Max(0, Array.FindIndex(edges, edge => edge.Y > low) - 1), last = Array.FindIndex(edges, edge => edge.Y > high);
        var rows = edges[first..(last + 1)];
        var all = new List<Column>();
        for (int k = from; k < to; k++)
        {
            all.Add(Stand(k, 0));
            all.Add(Stand(k, joint));
        }
        all.Add(Stand(to - 1, 1));
        if (grow != null) foreach (var column in all.SkipLast(1)) Ledges(column.Points, column.Post, grow);
        float front = RockPost.Front(face[from], face[from + 1]);
        // it reaches into the hill: the next stretch may be shown in other detail, and one would see between them
        Skin(mesh, front, Within(all[0], face[from]), all[0], rows, isPlain);
        Skin(mesh, front, all[^1], Within(all[^1], face[to]), rows, isPlain);
        var kept = Kept(all, even, isPlain ? Proud : 1);
        for (int i = 0; i + 1 < kept.Count; i++)
        {
            var (left, right) = (kept[i], kept[i + 1]);
            Skin(mesh, front, left, right, rows, isPlain);
            beds.Top(mesh, left.Points[^1], right.Points[^1], right.Back(reach), left.Back(reach));
            if (left.Post.IsOverhead || left.Next.IsOverhead) mesh.Face(-Vector3.UnitY, beds.Dark * .6f, left.Points[0], right.Points[0], right.Points[0] + left.Post.In * 4, left.Points[0] + left.Post.In * 4);
        }

        static Column Within(Column column, RockPost post) => column with { Points = Array.ConvertAll(column.Points, point => point + post.In * deep) };

        Column Stand(int k, float share)
        {
            bool isEnd = face[0] != face[^1] && (k == 0 && share == 0 || k + 2 == face.Count && share == 1);
            return new(k + share, share, face[k], face[k + 1], Points(rows, face[k], face[k + 1], share, isEnd), Side.Between(Look(k), Look(k + 1), share));
        }

        Side Look(int k) => new(RockPost.Looks(face, k, broad), beds.LightAt(face, k));
    }

    /// An upright line of the wall. Along: how many posts lie before it. Between: its share of the way from its post to the next one.
    sealed record Column(float Along, float Between, RockPost Post, RockPost Next, Vector3[] Points, Side Side)
    {
        public Vector3 Back(float reach) => Vector3.Lerp(Post.Back(reach), Next.Back(reach), Between);

        /// How far it stands from where the wall would be without it: its middle or its upper end. What stands out counts so many times as much.
        public float Off(Column left, Column right, float proud)
        {
            float share = (Along - left.Along) / (right.Along - left.Along), sum = 0, off = 0;
            for (int i = 0; i < Points.Length; i++)
            {
                var way = Points[i] - Vector3.Lerp(left.Points[i], right.Points[i], share);
                sum += off = way.Length() * (Vector3.Dot(way, Post.In) < 0 ? proud : 1);
            }
            return Math.Max(sum / Points.Length, off);
        }
    }

    /// Those without which the wall or its upper edge, which is seen against the sky, would stand elsewhere by more than so many metres.
    static List<Column> Kept(List<Column> all, float even, float proud)
    {
        var kept = new List<Column> { all[0] };
        Split(0, all.Count - 1);
        return kept;

        void Split(int from, int to)
        {
            int worst = from;
            float most = even;
            for (int i = from + 1; i < to; i++)
                if (all[i].Off(all[from], all[to], proud) is var off && off > most) (worst, most) = (i, off);
            if (worst > from)
            {
                Split(from, worst);
                Split(worst, to);
            }
            else kept.Add(all[to]);
        }
    }

    /// Where the wall looks at a column, and how much light gets there.
    readonly record struct Side(Vector3 Looks, Vector3 Light)
    {
        public static Side Between(Side a, Side b, float share) => new(Vector3.Lerp(a.Looks, b.Looks, share), Vector3.Lerp(a.Light, b.Light, share));
    }

    /// Where the lines of the beds cross a column.
    Vector3[] Points(Edge[] edges, RockPost a, RockPost b, float share, bool isEnd)
    {
        var points = new Vector3[edges.Length];
        float foot = float.Lerp(a.Foot, b.Foot, share), rim = float.Lerp(a.Rim, b.Rim, share);
        var at = Vector3.Lerp(a.At, b.At, share);
        float plate = float.Lerp(a.Before, b.Before, Smooth(joint, 1, share)), cleft = 1.7f * Smooth(.64, .74, Noise.At(at.X / 7, at.Z / 7, 101));
        for (int i = 0; i < points.Length; i++)
        {
            var edge = edges[i];
            if (edge.Y >= rim) edge = Array.Find(fine, one => one.Y >= rim); // whatever its detail, it ends in the same line against the sky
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
        return points;
    }

    /// Its faces are lit partly as if they looked where the whole wall does, or low light would cover it with stripes. Front: see RockPost.
    static void Skin(MeshBuilder mesh, float front, Column before, Column after, Edge[] edges, bool isPlain)
    {
        var (left, right) = (before.Points, after.Points);
        for (int i = 0; i + 1 < edges.Length; i++)
        {
            if (left[i].Y >= left[i + 1].Y && right[i].Y >= right[i + 1].Y) continue;
            var towards = RockPost.Outward(front, left[i] + left[i + 1], right[i] + right[i + 1]);
            bool bendsBack = edges[i].Out - edges[i + 1].Out > .5f;
            Vector3 below = edges[i].Colour * (bendsBack ? Math.Min(brightest / edges[i].Colour.X, ledge) : 1), above = edges[i + 1].Colour;
            if (left[i + 1].Y >= left[^1].Y) above *= rim;
            else if (isPlain && edges[i].Bed != edges[i + 1].Bed && left[^1].Y - left[i + 1].Y > worn) above = Vector3.Max(below * hung, edges[i].Soft);
            var facing = Facing(Vector3.Cross(right[i + 1] - left[i], left[i + 1] - right[i]));
            var adds = facing * own;
            mesh.Wall(towards, (left[i], below * before.Side.Light), (right[i], below * after.Side.Light), (right[i + 1], above * after.Side.Light), (left[i + 1], above * before.Side.Light),
                (Vector3.Normalize(before.Side.Looks + adds), Vector3.Normalize(after.Side.Looks + adds)));

            Vector3 Facing(Vector3 way) => way.LengthSquared() < 1e-6f ? default : Vector3.Normalize(Vector3.Dot(way, towards) < 0 ? -way : way);
        }
    }

    static void Ledges(Vector3[] points, RockPost post, Action<Vector3, float> grow)
    {
        for (int i = 1; i + 1 < points.Length; i++)
            if (Vector3.Dot(points[i + 1] - points[i], post.In) is > 1.2f && points[i + 1].Y - points[i].Y < 1.6f) grow(Vector3.Lerp(points[i], points[i + 1], .4f), Noise.Dice((int)(post.At.X * 3), (int)points[i].Y, 90));
    }
}
