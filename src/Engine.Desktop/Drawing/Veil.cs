namespace Roadmirth.Engine.Desktop;

/// What stands between an eye and the thing that it watches grows thin, so that no tree hides the truck from its driver.
/// Or, with a room of so many metres around the eye: what would grow into that.
readonly struct Veil(Vector3 eye, Vector3 watched, float room = 0)
{
    /// How much is left out of what stands far before the eye; what is close to it goes altogether. Metres within which it
    /// happens, there and close to the eye (signs are too low to need more there), and how near the watched thing it ends.
    const float most = .8f, soft = 2.5f, softer = 7, spared = 5, edge = .4f;
    /// Metres that the truck reaches down from there: a sign may hide its wheels alone.
    const float deep = 3.5f;
    /// Half of the picture's height, as a slope.
    const float half = .4f;
    /// Share of a sign's height below its board. Without them it looks right.
    const float legs = .5f;

    readonly float length = Vector3.Distance(eye with { Y = 0 }, watched with { Y = 0 });

    /// Nothing farther away than this can be in the way.
    public float Reach => room > 0 ? room : length;

    /// Which share of its pixels is missing, for something upright: its foot, its reach around that, its height. Of a sign the
    /// picture's lower edge would leave only the top: then it goes.
    public float Over(Vector3 foot, float wide, float high, bool isSign)
    {
        if (room > 0) return eye.Y > foot.Y + high ? 0 : Math.Clamp((wide + room - Vector2.Distance(new(foot.X, foot.Z), new(eye.X, eye.Z))) / edge, 0, 1);
        if (length < 1) return 0;
        var (way, there) = ((watched - eye) / length, foot - eye);
        float along = Math.Clamp(there.X * way.X + there.Z * way.Z, 0, length);
        float cut = isSign && way.Y > -1 / half ? eye.Y - foot.Y - along * (half - way.Y) / (1 + half * way.Y) : 0;
        if (cut > legs * high) return Math.Min(1, 4 * (cut / high - legs));
        var nearest = eye + way * along;
        if (Math.Min(nearest.Y, eye.Y + way.Y * Math.Min(along + wide, length)) - deep > foot.Y + high) return 0;
        float aside = MathF.Sqrt((nearest.X - foot.X) * (nearest.X - foot.X) + (nearest.Z - foot.Z) * (nearest.Z - foot.Z));
        float close = 1 - along / length, within = isSign ? soft : float.Lerp(soft, softer, close);
        return Math.Min(1, most + close * .3f) * Math.Clamp((wide + within - aside) / within, 0, 1) * Math.Clamp((length - along) / spared, 0, 1);
    }
}
