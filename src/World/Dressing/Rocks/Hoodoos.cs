namespace Roadmirth.World;

/// Towers that weather left standing on the rims of dry land: one sees the sky between them.
sealed class Hoodoos(Beds beds, GroundShape ground)
{
    const float clear = 45, wall = 14, near = 130, far = 600, reached = 200;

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
            var stone = new RockTower(seed, (at, chance) => beds.ColourAt(at) * (.84f + .30f * chance));
            int layers = 1 + (int)(tall / 4.5f);
            Stand(fine, layers, 7, true);
            Stand(plain, layers, 5, false);
            Stand(distant, 2, 3, false);
            if (ground.FromRoad(foot.X, foot.Z) < reached) foreach (int turn in (ReadOnlySpan<int>)[0, 45]) pieces.Block(foot, new(1.7f * wide, tall, 1.7f * wide), turn);

            void Stand(MeshBuilder mesh, int layers, int sides, bool isFine) => stone.Build(mesh, foot, tall, wide, layers, sides, isFine);
        }
        if (pieces.Add(Engine.Ground.Solid, [fine, plain, distant], [near, far, float.MaxValue], shadow: true) is { } chunk) chunk.LushLevels = 1;
    }
}
