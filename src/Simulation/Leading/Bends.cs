/*
 * Joins two poses by arc, straight and arc of one radius: `Between` tries the four pairs of sides
 * and keeps the shortest, which `After` then walks; sides are 1 for right and −1 for left, bends
 * are in radians.
 */
using Roadmirth.World;

namespace Roadmirth.Simulation;

/// A way forwards from one place and heading to another: a bend, a straight, and another bend.
readonly record struct Bends(Vector2 From, float Heading, float Radius, int First, float Begins, float Straight, int Second, float Ends)
{
    public float Length => Radius * (Begins + Ends) + Straight;

    /// The shortest, if there is one.
    public static Bends? Between(Vector2 from, float heading, Vector2 to, float there, float radius)
    {
        Bends? best = null;
        foreach (int first in (ReadOnlySpan<int>)[-1, 1])
            foreach (int second in (ReadOnlySpan<int>)[-1, 1])
            {
                var way = to + Bearing.Right(there) * second * radius - from - Bearing.Right(heading) * first * radius; // between the middles of both bends
                // Bends to the same side have `beside` 0; opposite ones need middles at least two
                // radii apart, or the root is NaN.
                float beside = (second - first) * radius, straight = MathF.Sqrt(way.LengthSquared() - beside * beside);
                if (float.IsNaN(straight)) continue;
                // The line between the middles is askew to the straight by this angle, unless both
                // bends go the same way.
                float ahead = Bearing.Of(way) - MathF.Atan2(beside, straight);
                var found = new Bends(from, heading, radius, first, Round(first * (ahead - heading)), straight, second, Round(second * (there - ahead)));
                if (best is not { } other || found.Length < other.Length) best = found;
            }
        return best;
    }

    static float Round(float turn)
    {
        const float hardly = .02f; // radians
        // Into 0 to τ; a turn of −0.01 becomes 6.273, which would be a needless full circle, so it
        // counts as 0.
        turn -= MathF.Floor(turn / MathF.Tau) * MathF.Tau;
        return turn > MathF.Tau - hardly ? 0 : turn;
    }

    public (Vector2 At, float Heading) After(float metres)
    {
        // Each piece takes what the one before leaves: with radius 10, `Begins` 1 and `Straight`
        // 5, 12 metres give 1, 2 and 0. Past the end he stays there.
        float begins = Math.Clamp(metres / Radius, 0, Begins), straight = Math.Clamp(metres - Begins * Radius, 0, Straight), ends = Math.Clamp((metres - Begins * Radius - Straight) / Radius, 0, Ends);
        float ahead = Heading + First * begins, there = ahead + Second * ends;
        var at = From + (Bearing.Right(Heading) - Bearing.Right(ahead)) * First * Radius + Bearing.Forward(ahead) * straight + (Bearing.Right(ahead) - Bearing.Right(there)) * Second * Radius;
        return (at, there);
    }
}
