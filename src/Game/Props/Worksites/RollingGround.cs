using Roadmirth.World;

namespace Roadmirth.Game.Props;

/// The height of what wheels roll on: land, roads, ramps, but neither heaps nor walls, nor anything that moves. Places and
/// heights are those of a site, which stays the same when the world moves at a border.
static class RollingGround
{
    const float above = 8, deep = 30;
    static readonly Func<Collider, bool> isGround = static collider => collider.Tag != Tags.Wall && collider.Body == null;

    public static float Under(Thing site, Vector3 at, float fallback) => Find(site, at, fallback) ?? fallback;

    /// Near: its height, more or less.
    public static float? Find(Thing site, Vector3 at, float near)
    {
        var from = site.ToWorld(at with { Y = near + above });
        return site.Scene!.Game.Physics.Ray(from, -Vector3.UnitY, deep, out var hit, Layers.Ground, isGround) ? near + above - hit.Distance : null;
    }

    /// Up on the slope that four wheels stand on, and the height of its middle. Half: half the wheelbase and half the track.
    public static (float Height, Quaternion Turn) Slope(Thing site, Vector3 at, Vector3 ahead, Vector2 half, float fallback)
    {
        var right = Vector3.Cross(Vector3.UnitY, ahead);
        float f = Under(site, at + ahead * half.X, fallback), b = Under(site, at - ahead * half.X, fallback);
        float r = Under(site, at + right * half.Y, fallback), l = Under(site, at - right * half.Y, fallback);
        var forward = Turns.Unit(ahead * (2 * half.X) + Vector3.UnitY * (f - b));
        var side = Turns.Unit(right * (2 * half.Y) + Vector3.UnitY * (r - l));
        return ((f + b + r + l) / 4, Turns.Looking(forward, Vector3.Cross(forward, side)));
    }
}
