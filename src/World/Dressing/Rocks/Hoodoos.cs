namespace Roadmirth.World;

/// Towers that weather left standing on the rims of dry land, each with a waist where a bed is soft: one sees the sky between them.
sealed class Hoodoos(Beds beds, GroundShape ground)
{
    const float clear = 45, wall = 14, near = 160, far = 600, reached = 200;

    public void Build(Pieces pieces, List<RockPost> face, int from, int to)
    {
        MeshBuilder fine = pieces.Rock(.05f), plain = pieces.Rock(.05f), distant = pieces.Rock(.05f);
        for (int k = from; k < to; k++)
        {
            var post = face[k];
            int seed = (int)(post.At.X * 3) * 31 + (int)(post.At.Z * 3);
            float Dice(int of) => Noise.Dice(seed, of, 107);
            if (Dice(0) > .34f * Smooth(.50, .66, Noise.At(post.At.X / 90, post.At.Z / 90, 108)) || post.Rim - post.Low < wall) continue;
            var foot = post.Back(2.5f + 5 * Dice(1));
            if (ground.FromRoad(foot.X, foot.Z) < clear) continue;
            float tall = 7 + 17 * Dice(2) * Dice(3) + 4 * Dice(4), wide = tall * (.13f + .10f * Dice(5)) + .6f;
            Stand(fine, foot, tall, wide, 8, seed);
            Stand(plain, foot, tall, wide, 5, seed);
            Stand(distant, foot, tall, wide, 3, seed, hasLips: false);
            if (ground.FromRoad(foot.X, foot.Z) < reached) foreach (int turn in (ReadOnlySpan<int>)[0, 45]) pieces.Block(foot, new(1.7f * wide, tall, 1.7f * wide), turn);
        }
        pieces.Add(Engine.Ground.Solid, [fine, plain, distant], [near, far, float.MaxValue], shadow: true);
    }

    /// Lips: where a hard bed hangs over a soft one.
    void Stand(MeshBuilder mesh, Vector3 foot, float tall, float wide, int sides, int seed, bool hasLips = true)
    {
        float lift = Beds.Lift(foot), top = foot.Y + tall;
        var rings = new List<(Vector3, float)> { (foot - Vector3.UnitY * 2, 1.5f * wide) };
        foreach (var bed in beds.All)
        {
            float low = bed.Foot + lift, high = Math.Min(bed.Top + lift, top);
            if (low < foot.Y + 1 || low > top - 1) continue;
            if (bed.IsSoft) Ring((low + high) / 2, .66f);
            else
            {
                if (hasLips) Ring(low + .3f, .98f);
                Ring(high - .25f * (high - low), 1.06f);
            }
        }
        Ring(top, .55f);
        RockShapes.Loft(mesh, rings, sides, .15f, seed, (at, chance) => beds.ColourAt(at) * (.92f + .16f * chance));

        void Ring(float y, float share)
        {
            float up = (y - foot.Y) / tall;
            rings.Add(((foot + new Vector3(MathF.Sin(seed + 2 * up), 0, MathF.Cos(seed + 2 * up)) * wide * .4f * up) with { Y = y }, wide * share * (1.15f - .45f * up)));
        }
    }
}
