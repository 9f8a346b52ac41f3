namespace Roadmirth.World;

/// Shapes a face between its posts in three sizes: buttresses follow the ground, beds with ledges run through them, cracks and blocks
/// break them. Far away the beds remain, then the buttresses alone.
sealed class RockCarver(Beds beds, GroundCover cover)
{
    /// What looks aside has more of the sky's light than of the sun's.
    static readonly Vector3 flank = new(.78f, .82f, .92f);

    /// The plate from one crack to the next, bed by bed, with small blocks and what grows on its ledges.
    public void Plate(Pieces pieces, MeshBuilder mesh, List<RockPost> face, int k)
    {
        const float least = .05f, lip = .45f; // what hangs over slopes up to its edge: level, it would be thinner than a pixel from afar
        RockPost a = face[k], b = face[k + 1];
        float low = Math.Min(a.Low, b.Low), rim = Math.Max(a.Rim, b.Rim), plate = a.Before, liftA = Beds.Lift(a.At), liftB = Beds.Lift(b.At);
        float left = k > 0 ? face[k - 1].Before : -2, right = k + 2 < face.Count ? b.Before : -2;
        float tone = .93f + .14f * Noise.Dice(k, (int)a.At.X, 85), varnish = Noise.Dice(k, (int)a.At.Z, 86) < .35f ? .66f : .9f;
        (Vector3 A, Vector3 B)? last = null;
        foreach (var bed in beds.All)
        {
            float footA = bed.Foot + liftA, footB = bed.Foot + liftB, topA = bed.Top + liftA - Chipped(bed, a), topB = bed.Top + liftB - Chipped(bed, b);
            if (Math.Max(topA, topB) < low - 1 || Math.Min(footA, footB) > rim) continue;
            (footA, footB) = last == null ? (a.Foot, b.Foot) : (Math.Max(footA, a.Foot), Math.Max(footB, b.Foot));
            float before = plate - (bed.IsSoft ? .6f : 0), worn = bed.IsSoft ? 0 : Math.Min(.28f * bed.Thick, 2);
            Vector3 p = Corner(a, k, footA, before), q = Corner(b, k + 1, footB, before);
            if (last is { } under && Vector3.Dot(p + q - under.A - under.B, a.In) < 0) (p, q) = (Raise(p, a, p.Y + lip), Raise(q, b, q.Y + lip));
            Vector3 r = Raise(q, b, topB - worn), s = Raise(p, a, topA - worn);
            if (last is { } below)
            {
                Ledge(mesh, a, below.A, below.B, q, p);
                Grow(pieces, below.A, below.B, p, q, Noise.Dice(k, (int)footA, 90));
            }
            else if (a.IsOverhead || b.IsOverhead) Ledge(mesh, a, p, q, b.Point(footB, -1), a.Point(footA, -1));
            var colour = bed.Colour * tone;
            mesh.Wall(-a.In, colour * (bed.IsSoft ? .84f : 1), colour * (bed.IsSoft ? .70f : varnish), p, q, r, s);
            if (!bed.IsSoft) Block(mesh, a, colour, varnish, p, q, r, s, Noise.Dice(k, (int)bed.Foot, 87), Noise.Dice(k, (int)bed.Foot, 88));
            var (t, u) = worn == 0 ? (r, s) : (Raise(r, b, topB) + b.In * worn * .6f, Raise(s, a, topA) + a.In * worn * .6f); // its upper edge is worn round
            if (worn > 0) mesh.Face(Vector3.UnitY - a.In, colour * 1.06f, s, r, t, u);
            if (plate > left + least) Side(mesh, a, a.At - b.At, colour, last?.A ?? p, p, s, u);
            if (plate > right + least) Side(mesh, b, b.At - a.At, colour, last?.B ?? q, q, r, t);
            last = (u, t);
        }
        if (last is { } end) Cap(mesh, a, b, end.A, end.B, 2.5f);
    }

    /// How much has broken off a hard bed's upper edge: dead straight, it would look like a wall that somebody built.
    static float Chipped(Beds.Bed bed, RockPost post) => bed.IsSoft ? 0 : .42f * bed.Thick * MathF.Pow(Noise.Dice((int)(post.At.X * 3) + (int)bed.Foot, (int)(post.At.Z * 3), 97), 1.6f);

    static Vector3 Corner(RockPost post, int number, float y, float before) => post.Point(Math.Min(y, post.Rim), before, Beds.Aside(number, y));

    static Vector3 Raise(Vector3 foot, RockPost post, float y) => foot with { Y = Math.Clamp(y, foot.Y, Math.Max(foot.Y, post.Rim)) };

    /// From the bed below up to its worn edge, or one sees the sky behind it.
    void Side(MeshBuilder mesh, RockPost post, Vector3 towards, Vector3 colour, Vector3 below, Vector3 foot, Vector3 shoulder, Vector3 top)
    {
        var into = post.In * (beds.Uneven * 2.4f + beds.Buttress + 1.2f);
        mesh.Face(towards, colour * flank, foot, shoulder, top, top + into, foot + into);
        if (below != foot) mesh.Face(towards, colour * flank, below, foot, foot + into, below + into);
    }

    /// A part of a bed that has not yet fallen: it stands out from the rest.
    static void Block(MeshBuilder mesh, RockPost post, Vector3 colour, float varnish, Vector3 p, Vector3 q, Vector3 r, Vector3 s, float chance, float size)
    {
        if (chance > .45f || s.Y - p.Y < 2) return;
        float from = chance < .22f ? 0 : .35f + .3f * size, to = chance < .22f ? .35f + .35f * size : 1, foot = chance * 1.3f % .5f;
        var before = post.In * -(.25f + .5f * size);
        Vector3 At(float along, float up) => Vector3.Lerp(Vector3.Lerp(p, q, along), Vector3.Lerp(s, r, along), up);
        Vector3 a = At(from, foot), b = At(to, foot), c = At(to, 1), d = At(from, 1), along = q - p;
        mesh.Wall(-post.In, colour * 1.04f, colour * (varnish + .04f), a + before, b + before, c + before, d + before);
        mesh.Face(Vector3.UnitY, colour * 1.1f, d, c, c + before, d + before);
        mesh.Face(-Vector3.UnitY, colour * .6f, a, b, b + before, a + before);
        mesh.Face(-along, colour * .9f, a, d, d + before, a + before);
        mesh.Face(along, colour * .9f, b, c, c + before, b + before);
    }

    /// Where a ledge is wide enough, something small finds a hold.
    static void Grow(Pieces pieces, Vector3 a, Vector3 b, Vector3 c, Vector3 d, float chance)
    {
        var at = (a + b + c + d) / 4;
        if (chance > .16f || Vector3.Distance(a, c) < 1.3f) return;
        pieces.Put(Plants.Bush, at - Vector3.UnitY * .1f, chance * 3000, .5f + 4 * chance, new(.95f, .90f, .86f));
    }

    /// From the top of one bed to the foot of the next: what lies open is pale with dust, what hangs over is dark.
    void Ledge(MeshBuilder mesh, RockPost post, Vector3 a, Vector3 b, Vector3 c, Vector3 d)
    {
        bool isLeftOpen = Vector3.Dot(d - a, post.In) > 0, isRightOpen = Vector3.Dot(c - b, post.In) > 0;
        if (isLeftOpen == isRightOpen) Part(isLeftOpen, a, b, c, d);
        else // it turns over on its way
        {
            Part(isRightOpen, a, b, c);
            Part(isLeftOpen, a, c, d);
        }

        void Part(bool isOpen, params ReadOnlySpan<Vector3> ring)
        {
            const float steep = .9f;
            Vector3 middle = (ring[0] + ring[1] + ring[2]) / 3, normal = Vector3.Cross(ring[2] - ring[0], ring[^1] - ring[1]);
            float up = ring.Length > 3 ? Math.Abs(Vector3.Normalize(normal).Y) : 0; // where the rim has worn down, the rock behind it rises on
            var rock = mesh.Fabric;
            if (isOpen && up > steep) mesh.Fabric = Fabric.None; // dust: the moon would pick it out as if it were bare
            var colour = !isOpen ? cover.Colour(middle, Vector3.UnitX) * .6f : up > steep ? Mix(beds.Dark, beds.Pale, .35 + .35 * Smooth(.80, .95, up)) : beds.ColourAt(middle);
            mesh.Face((isOpen ? Vector3.UnitY : -Vector3.UnitY) - post.In * .6f, colour, ring);
            mesh.Fabric = rock;
        }
    }

    /// From the rim back into the ground, which is coarser and lies lower the farther one is away.
    void Cap(MeshBuilder mesh, RockPost a, RockPost b, Vector3 from, Vector3 to, float deep) => Ledge(mesh, a, from, to, b.Back(deep), a.Back(deep));

    /// The middle level of level beds: the hard ones, with ledges between them. Posts are shared, so that no slit opens.
    public void Bedded(MeshBuilder mesh, List<RockPost> face, int from, int to)
    {
        for (int k = from; k < to; k++)
        {
            RockPost a = face[k], b = face[k + 1];
            float tone = .93f + .14f * Tone(a);
            (Vector3 A, Vector3 B)? last = null;
            foreach (var (bed, _, low, high) in Seen(a, b, 2))
            {
                Vector3 p = a.Point(low.A, a.Before), q = b.Point(low.B, b.Before), r = q with { Y = high.B }, s = p with { Y = high.A };
                if (last is { } below) Ledge(mesh, a, below.A, below.B, q, p);
                float under = .66f + .28f * Noise.Dice((int)bed.Foot, (int)(a.At.X / 30), 99);
                Vector3 left = bed.Colour * tone * Stands(a), right = bed.Colour * tone * Stands(b);
                mesh.Wall(-a.In, (p, left * 1.04f), (q, right * 1.04f), (r, right * under), (s, left * under)); // as if the next bed hung over it
                last = (s, r);
            }
            if (last is { } top) Cap(mesh, a, b, top.A, top.B, 9);
        }
    }

    /// The coarsest: slopes in the colours of the beds, which lean out and back in turns. From one post to so many after it.
    public void Plain(MeshBuilder mesh, List<RockPost> face, int from, int to, int posts)
    {
        const float juts = 2.4f;
        Slopes(mesh, face, from, to, posts, 2, (post, y) => 1.6f * post.Before + juts * (Noise.Dice((int)(y * 3), 1, 96) + .8f * Noise.Dice((int)(y * 3), (int)post.At.X, 98)));
        for (int k = from; k < to; k += posts)
        {
            RockPost a = face[k], b = face[Math.Min(k + posts, to)];
            Cap(mesh, a, b, a.Point(a.Skyline, a.Before + juts), b.Point(b.Skyline, b.Before + juts), 22);
        }
    }

    /// Behind all slits there is rock. It bends at each post, or it would come out where the wall steps back.
    public void Backing(MeshBuilder mesh, List<RockPost> face, int from, int to) => Slopes(mesh, face, from, to, 1, 6, (_, _) => -1.5f);

    void Slopes(MeshBuilder mesh, List<RockPost> face, int from, int to, int posts, int each, Func<RockPost, float, float> before)
    {
        for (int k = from; k < to; k += posts)
        {
            RockPost a = face[k], b = face[Math.Min(k + posts, to)];
            float left = (.84f + .16f * Tone(a)) * Stands(a), right = (.84f + .16f * Tone(b)) * Stands(b);
            foreach (var (bed, next, low, high) in Seen(a, b, each, isFar: posts > 1))
                mesh.Wall(-a.In + Vector3.UnitY, (a.Point(low.A, before(a, bed.Foot)), bed.Colour * left), (b.Point(low.B, before(b, bed.Foot)), bed.Colour * right),
                    (b.Point(high.B, before(b, next.Foot)), bed.Colour * right * Under(b, high.B)), (a.Point(high.A, before(a, next.Foot)), bed.Colour * left * Under(a, high.A)));
        }
    }

    /// The next bed hangs over it; the rim lies open to the sky.
    static float Under(RockPost post, float y) => y < post.Skyline ? .76f : 1.2f;

    /// Less light gets between buttresses.
    float Stands(RockPost post) => .70f + .42f * Smooth(0, beds.Buttress, post.Before - .5f);

    /// It changes slowly along a wall: from afar one sees no seams.
    static float Tone(RockPost post) => Noise.At(post.At.X / 40, post.At.Z / 40, 85);

    /// Every so many beds that show between two posts, from the rubble to the rim, with their heights at both.
    IEnumerable<(Beds.Bed Bed, Beds.Bed Next, (float A, float B) Low, (float A, float B) High)> Seen(RockPost a, RockPost b, int each, bool isFar = false)
    {
        float liftA = Beds.Lift(a.At), liftB = Beds.Lift(b.At);
        for (int i = 0; i + each < beds.All.Length; i += each)
        {
            float foot = beds.All[i].Foot, top = beds.All[i + each].Foot;
            var (low, high) = ((A: Within(a, foot + liftA), B: Within(b, foot + liftB)), (A: Within(a, top + liftA), B: Within(b, top + liftB)));
            if (high.A > low.A || high.B > low.B) yield return (beds.All[i], beds.All[i + each], low, high);
        }

        float Within(RockPost post, float y) => Math.Clamp(y, post.Foot, isFar ? post.Skyline : post.Rim);
    }
}
