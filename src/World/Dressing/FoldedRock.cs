namespace Roadmirth.World;

/// Massive rock in one skin, from its buried foot to its rim: pillars with clefts between them, and a ledge where a bed ends.
/// Step: how thick beds are.
sealed class FoldedRock(float step, Func<Vector3, Vector3> stone, Func<Vector3, Vector3> cap)
{
    /// What the sky alone lights: between pillars, and below what hangs over.
    static readonly Vector3 cleft = new(.46f, .51f, .60f), shade = new(.46f, .50f, .60f), ivy = Hex(0x66803E);

    /// A bed at one post: where it comes out of the ledge below, its belly, its worn edge, and the foot of the next. Hangs: how far over the one below, from 0 to 1.
    readonly record struct Profile(Vector3 Foot, Vector3 Belly, Vector3 Lip, Vector3 Next, float Hangs);

    /// Each: every so many posts count. Grow: told where a ledge has room, with a chance.
    public void Hew(MeshBuilder mesh, List<RockPost> posts, int from, int to, int each, Action<Vector3, float>? grow = null)
    {
        float reach = each switch { 1 => 2.5f, 2 => 9, _ => 22 }; // the ground behind is coarser, too
        for (int k = from; k < to; k += each)
        {
            RockPost a = posts[k], b = posts[Math.Min(k + each, to)];
            mesh.Leaning = (a.In + b.In) * -.2f;
            bool isReversed = Vector3.Dot(Vector3.Cross(b.At - a.At, Vector3.UnitY), a.In) > 0;
            for (int bed = Math.Min(First(a), First(b)); Top(a, bed) < a.Rim || Top(b, bed) < b.Rim; bed++)
            {
                Profile left = At(a, bed), right = At(b, bed);
                if (left.Next.Y - left.Foot.Y + right.Next.Y - right.Foot.Y < .02f) continue;
                Vector3 here = Colour(a, left, bed), next = Colour(b, right, bed);
                Skin(Vector3.Lerp(new(.94f), shade, (left.Hangs + right.Hangs) / 2), Vector3.One, left.Foot, right.Foot, right.Belly, left.Belly);
                mesh.Wall(Towards(left.Belly, right.Belly, left.Lip), (left.Belly, here * .96f), (right.Belly, next * .96f), (right.Lip, Overgrown(next * 1.2f, right.Lip)), (left.Lip, Overgrown(here * 1.2f, left.Lip)));
                Vector3 way = Towards(left.Lip, right.Lip, left.Next), ledge = (left.Lip + right.Lip + left.Next + right.Next) / 4;
                bool isLedge = way.Y > .5f * way.Length() && Math.Abs(left.Lip.Y - right.Lip.Y) < .6f * Vector3.Distance(left.Lip, right.Lip);
                var open = new Vector3(way.Y < 0 ? .6f : 1.04f);
                if (isLedge) Turf(left.Lip, right.Lip, right.Next, left.Next);
                else Skin(open, open, left.Lip, right.Lip, right.Next, left.Next);
                if (isLedge && Vector3.Distance(left.Lip + right.Lip, left.Next + right.Next) > 2.6f) grow?.Invoke(ledge, Noise.Dice(k, bed, 62));

                // it hangs down over the edge, so that one sees it from below, too
                void Turf(Vector3 here, Vector3 next, Vector3 behindNext, Vector3 behind)
                {
                    var (rock, before) = (mesh.Fabric, (a.In + b.In) * -.12f);
                    Vector3 grass = cap(behind), there = cap(behindNext);
                    mesh.Fabric = Fabric.None;
                    mesh.Wall(way, (here, grass), (next, there), (behindNext, there), (behind, grass));
                    mesh.Wall(before, (Hang(here), grass * .9f), (Hang(next), there * .9f), (next + before * .2f, there * 1.3f), (here + before * .2f, grass * 1.3f));
                    mesh.Fabric = rock;

                    Vector3 Hang(Vector3 lip) => lip + before - Vector3.UnitY * (.5f + 1.3f * Noise.Dice((int)(lip.X * 3), (int)(lip.Z * 3), 72));
                }

                void Skin(Vector3 foot, Vector3 top, Vector3 a, Vector3 b, Vector3 c, Vector3 d) => mesh.Wall(Towards(a, b, d), (a, here * foot), (b, next * foot), (c, next * top), (d, here * top));
            }
            Vector3 p = Front(a, a.Rim), q = Front(b, b.Rim);
            mesh.Face(Vector3.UnitY, cap((p + q) / 2), p, q, b.Back(reach), a.Back(reach));

            Vector3 Towards(Vector3 a, Vector3 b, Vector3 up) => Vector3.Cross(b - a, up - a) * (isReversed ? -1 : 1);
        }
    }

    int First(RockPost post) => (int)MathF.Floor((post.Foot - Lift(post)) / step) - 1;

    /// Neighbours shade into each other: in a colour of its own each face looked like a patch.
    Vector3 Colour(RockPost post, Profile bed, int number) =>
        stone(bed.Belly) * (.80f + .28f * Noise.Dice(number, 2, 65)) * Streak(post, bed.Belly.Y) * Vector3.Lerp(new(1.08f), cleft, Deep(post, bed.Belly.Y));

    /// Water has drawn dark streaks from bed to bed: without them one sees pillows, not a wall.
    static float Streak(RockPost post, float y) => 1 - .42f * Blend.Smooth(.56f, .74f, Noise.At(post.At.X / 7 + y * .012f, post.At.Z / 7, 73));

    /// Ivy hangs down from some ledges.
    static Vector3 Overgrown(Vector3 stone, Vector3 lip) => Mix(stone, ivy, .6 * Smooth(.66, .70, Noise.At(lip.X / 11 + lip.Y * .3f, lip.Z / 11, 71)));

    /// Beds sag and swell, and break where the rock has slipped: ledges that ran on from end to end would stack it like plates.
    float Lift(RockPost post)
    {
        float place = 7 * Noise.At(post.At.X / 26, post.At.Z / 26, 64), slipped = MathF.Floor(place) * .43f % 1;
        return step * (2.2f * Noise.At(post.At.X / 70, post.At.Z / 70, 63) + .7f * place / 7 + .5f * slipped);
    }

    float Top(RockPost post, int bed) => (bed + .7f * Noise.Dice(bed, 1, 65)) * step + Lift(post);

    /// From a cleft, 0, to the front of a pillar: large ones, which small cracks break.
    static float Fold(RockPost post, float y)
    {
        float Ridge(float wide, int seed) => MathF.Sqrt(Math.Abs(2 * Noise.At(post.At.X / wide + y * .016f, post.At.Z / wide - y * .019f, seed) - 1));
        return .80f * Ridge(16, 66) + .20f * Ridge(4.4f, 69);
    }

    /// How dark it is there.
    static float Deep(RockPost post, float y) => (1 - Fold(post, y)) * Math.Clamp(post.Before / 5, 0, 1);

    static Vector3 Front(RockPost post, float y) => post.Point(y, post.Before * (.08f + .92f * Fold(post, y)) * (1 - .6f * (y - post.Low) / Math.Max(post.Rim - post.Low, 1)));

    Profile At(RockPost post, int bed)
    {
        float low = Math.Clamp(Top(post, bed), post.Foot, post.Rim), high = Math.Clamp(Top(post, bed + 1), post.Foot, post.Rim), thick = high - low;
        int number = (int)(post.At.X * 3) * 31 + (int)(post.At.Z * 3);
        float chance = Noise.Dice(number, bed, 67), lean = .35f * Blend.Smooth(.30f, .70f, Noise.At(post.At.X / 15 + bed * 3, post.At.Z / 15, 68)) - .05f;
        float hangs = .4f + .6f * Blend.Smooth(.38f, .62f, Noise.At(post.At.X / 19 + bed * 5, post.At.Z / 19, 70)); // or one bed runs on into the next
        Vector3 foot = Front(post, low), next = Front(post, high), back = (next - foot) with { Y = 0 };
        Vector3 aside = new Vector3(post.In.Z, 0, -post.In.X) * (Math.Min(thick, 3) * .22f * (chance - .5f));
        return new(foot, foot + back * (lean * .2f) - post.In * (hangs * Math.Min(1.5f, thick * (.10f + .14f * chance))) + aside + Vector3.UnitY * (thick * (.18f + .22f * chance)),
            foot + back * lean + aside + Vector3.UnitY * (thick * (.80f + .16f * chance)), next, hangs);
    }
}
