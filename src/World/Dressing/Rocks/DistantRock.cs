namespace Roadmirth.World;

/// Walls of level beds from far away: slopes in the colours of the beds, few of which hang over the next, with buttresses and alcoves
/// through several of them, and dust on their tops.
sealed class DistantRock(Beds beds)
{
    const float juts = 2.4f, swells = 3.6f, alcove = 2.6f, least = .5f, reach = 22, deep = 6;
    /// So many beds are one slope, and so many posts one piece.
    const int each = 2, posts = 4;
    /// So many posts to both sides tell where it looks.
    const int broad = 8;

    /// From one post to another. Its ends reach into the hill: what stands beside it may be a nearer part, farther back.
    public void Carve(MeshBuilder mesh, List<RockPost> face, int from, int to)
    {
        float front = RockPost.Front(face[from], face[from + 1]);
        for (int k = from; k < to; k += posts)
        {
            RockPost a = face[k], b = face[Math.Min(k + posts, to)];
            var light = (A: beds.LightAt(face, k), B: beds.LightAt(face, Math.Min(k + posts, to)));
            var looks = (Looks(k), Looks(Math.Min(k + posts, to)));
            for (int i = 0; i + each < beds.All.Length; i += each)
            {
                float foot = beds.All[i].Foot, top = beds.All[i + each].Foot;
                Vector3 p = Point(a, foot), q = Point(b, foot), r = Point(b, top), s = Point(a, top), colour = beds.All[i].Colour;
                if (s.Y <= p.Y && r.Y <= q.Y) continue;
                mesh.Wall(RockPost.Outward(front, p + s, q + r), (p, colour * light.A), (q, colour * light.B), (r, colour * light.B * Under(b, r.Y, top)), (s, colour * light.A * Under(a, s.Y, top)), looks);
                if (k == from) End(a, a.At - b.At, p, s, colour * light.A, looks.Item1);
                if (k + posts >= to) End(b, b.At - a.At, q, r, colour * light.B, looks.Item2);
            }
            beds.Top(mesh, a.Point(a.Skyline, a.Before + juts), b.Point(b.Skyline, b.Before + juts), b.Back(reach), a.Back(reach));
        }

        // as bright as the wall, or the sun would draw a line between it and a stretch that stands farther back
        void End(RockPost post, Vector3 side, Vector3 foot, Vector3 top, Vector3 colour, Vector3 looks) =>
            mesh.Wall(side, (foot, colour), (foot + post.In * deep, colour), (top + post.In * deep, colour), (top, colour), (looks, looks));

        Vector3 Looks(int k) => Vector3.Normalize(RockPost.Looks(face, k, broad) + Vector3.UnitY * .08f); // a mesa has a bright side and a dark one, no stripes
    }

    static Vector3 Point(RockPost post, float bed) => post.Point(Math.Clamp(bed, post.Foot, post.Skyline), Stands(post, bed));

    static float Stands(RockPost post, float bed) =>
        Math.Max(least, 1.3f * post.Before + juts * Juts(bed) + swells * (Noise.At(post.At.X / 34 + bed / 60, post.At.Z / 34, 98) - .3f) - alcove * Fallen(post, bed));

    /// Whether a bed hangs over the one below, from 0 to 1: most of them hardly do.
    static float Juts(float bed) => Noise.Dice((int)(bed * 3), 1, 96) is var chance ? chance * chance : 0;

    /// Where parts of a bed have broken off.
    static float Fallen(RockPost post, float bed) => Smooth(.54, .66, Noise.At(post.At.X / 26 + bed, post.At.Z / 26, 99));

    /// What hangs over it takes its light; the rim lies open to the sky.
    static float Under(RockPost post, float y, float bed) => y < post.Skyline ? 1.04f - .34f * Juts(bed) - .16f * Fallen(post, bed) : 1.45f;
}
