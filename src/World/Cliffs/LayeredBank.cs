namespace Roadmirth.World;

/// A bank of sand along a road in dry land. Here and there worn rock comes out of it.
static class LayeredBank
{
    /// How far before the smooth face its sand lies, from its foot to its edge: steeper on the way up.
    static readonly (float Up, float Before)[] slope = [(-.1f, .75f), (.3f, .4f), (.75f, .1f), (1, -.1f)];

    public static Vector3[] Sand(RockFace.Crack crack)
    {
        float high = crack.Edge - crack.Foot, swell = Math.Min(high, 1);
        return [.. slope.Select(row => crack.Point(crack.Foot + row.Up * high, row.Before * swell))];
    }

    /// Half of each rock lies in the bank; they stand in groups, the largest in the middle.
    public static void Rocks(MeshBuilder mesh, ReadOnlySpan<RockFace.Crack> cracks, Func<Vector3, Vector3> stone, bool isFine)
    {
        const float least = 1.2f, most = 2.8f; // metres
        const int apart = 2;
        for (int k = 0; k < cracks.Length; k += apart)
        {
            var crack = cracks[k];
            var at = crack.Point(crack.Foot, 0);
            int seed = (int)(at.X * 3) * 31 + (int)(at.Z * 3);
            float high = crack.Edge - crack.Foot, comes = Smooth(.42f, .60f, Noise.At(at.X / 14, at.Z / 14, 74)), tall = Math.Min(high * (.35f + .55f * comes * Noise.Dice(seed, 1, 75)), most);
            if (comes < .3f || high < least) continue;
            float wide = (.7f + .5f * Noise.Dice(seed, 2, 75)) * (.9f + .35f * tall);
            var stands = crack.Point(crack.Foot + .5f * tall, -.45f * wide) with { Y = crack.Foot };
            new LayeredBlock(seed, chance => stone(stands) * (.88f + .24f * chance)) { Buried = .3f, Slant = .08f }.Build(mesh, stands, wide, tall, isFine);
        }
    }
}
