namespace Roadmirth.World;

/// Rock without level beds breaks off in steps: walls between ledges, with cracks and knocked-off corners. Neighbours share
/// every corner, so that no slit opens.
sealed class BrokenRock(Beds beds, RockCarver carver)
{
    static readonly Vector3 moss = Hex(0x6F7A45), ochre = Hex(0xB98A58);

    /// Each: 1 shows every ledge and crack, 2 every second one.
    public void Hew(Pieces? pieces, MeshBuilder mesh, List<RockPost> face, int from, int to, int each)
    {
        for (int k = from; k < to; k += each)
        {
            int next = Math.Min(k + each, to);
            RockPost a = face[k], b = face[next];
            (Vector3 A, Vector3 B)? last = null;
            int first = (int)MathF.Floor((Math.Min(a.Foot, b.Foot) - beds.Lift(a.At)) / beds.Step) - 1;
            for (int step = first - (first % each + each) % each; ; step += each)
            {
                Vector3 p = Foot(a, k, step), q = Foot(b, next, step), s = Top(a, k, step, each), r = Top(b, next, step, each);
                if (s.Y > p.Y + .01f || r.Y > q.Y + .01f)
                {
                    if (last is { } below) carver.Ledge(mesh, a, below.A, below.B, q, p);
                    Wall(mesh, a, p, q, r, s, k, step);
                    if (pieces != null && last != null) carver.Grow(pieces, last.Value.A, last.Value.B, p, q, Noise.Dice(k, step, 90));
                    last = (s, r);
                }
                if (s.Y >= a.Rim - .01f && r.Y >= b.Rim - .01f) break;
            }
            if (last is { } top) carver.Cap(mesh, a, b, top.A, top.B, each == 1 ? 2.5f : each == 2 ? 9 : 22);
        }
    }

    /// Where a step begins at a post: never quite level.
    float Height(RockPost post, int number, int step) =>
        Math.Clamp((step + .9f * (Noise.Dice(number / 2, step, 81) - .5f)) * beds.Step + beds.Lift(post.At), post.Foot, post.Rim);

    /// Broad buttresses, single blocks, and here and there a crack from top to bottom.
    float Before(RockPost post, int number, int step) => .4f + beds.Uneven * (1.1f * Noise.At(post.At.X / 16, post.At.Z / 16, 83) + .3f * Noise.Dice(number, step, 84))
        - (Noise.Dice(number, 5, 85) < .2f ? beds.Uneven * .6f : 0);

    Vector3 Foot(RockPost post, int number, int step) => post.Point(Height(post, number, step), Before(post, number, step));

    /// Nearly upright above its foot, however flat the ground behind it rises.
    Vector3 Top(RockPost post, int number, int step, int each)
    {
        const float lean = .16f;
        float low = Height(post, number, step), high = Height(post, number, step + each);
        float into = Math.Min(post.Into(high), post.Into(low) + (high - low) * lean);
        return (post.At + post.In * (into - Before(post, number, step))) with { Y = high };
    }

    /// Two rows of facets: the rock bulges in between, differently each time.
    void Wall(MeshBuilder mesh, RockPost post, Vector3 p, Vector3 q, Vector3 r, Vector3 s, int number, int step)
    {
        float tone = Noise.At(number / 3.7, step / 1.6, 86), split = .35f + .3f * Noise.Dice(number / 3, step, 87), low = .80f + .14f * tone;
        var colour = Vector3.Lerp(beds.Dark, beds.Pale, .15f + .7f * Noise.At(post.At.X / 31 + step * .21f, post.At.Z / 31, 88)) * (.92f + .16f * tone);
        if (beds.Step < 5) colour = Mix(colour, ochre, .5 * Smooth(.50, .66, Noise.At(post.At.X / 29 + step * .19f, post.At.Z / 29, 92))); // limestone rusts
        var rim = Mix(colour * 1.08f, moss, .55 * Smooth(.48, .60, Noise.At(post.At.X / 17 + step * .37f, post.At.Z / 17, 91))); // it hangs down from the ledges
        Vector3 Bulge(Vector3 foot, Vector3 top, int at) => Vector3.Lerp(foot, top, split) - post.In * (beds.Uneven * .45f * Noise.Dice(at, step, 89) * Math.Min(1, (top.Y - foot.Y) / 3));
        Vector3 m = Bulge(p, s, (int)(p.X * 7 + p.Z * 3)), n = Bulge(q, r, (int)(q.X * 7 + q.Z * 3));
        mesh.Wall(-post.In, colour * (low - .14f), colour * (low + .10f), p, q, n, m);
        mesh.Wall(-post.In, colour * (low + .14f), rim, m, n, r, s);
    }
}
