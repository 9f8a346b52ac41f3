namespace Roadmirth.Models;

/// Where an arm's pins are, side view (z ahead, y up), unposed. Shared by excavator and forestry carrier.
public static class Arm
{
    /// The boom on the house.
    public static readonly Vector2 Foot = new(.35f, 1.80f);
    /// Degrees above level: the boom, the stick, and the way from the bucket's hinge to its teeth.
    const float BoomRise = 25, StickDown = 285;
    public const float Mouth = 200, BoomLength = 5.30f, StickLength = 2.75f;
    static readonly Vector2 along = Hinge.Dir(BoomRise), above = Hinge.Dir(BoomRise + 90), down = Hinge.Dir(StickDown),
        outer = Hinge.Dir(StickDown + 90), teeth = Hinge.Dir(Mouth), bowl = Hinge.Dir(Mouth + 90);

    /// Points measured along a part and off its middle line.
    public static Vector2 OnBoom(float a, float n) => Foot + a * along + n * above;

    public static Vector2 OnStick(float a, float n) => OnBoom(BoomLength, 0) + a * down + n * outer;

    public static Vector2 OnBucket(float a, float n) => OnStick(StickLength, 0) + a * teeth + n * bowl;

    public static readonly Vector2 Stick = OnBoom(BoomLength, 0), Bucket = OnStick(StickLength, 0),
        Guide = OnStick(StickLength - .352f, -.049f), Link = Bucket + .434f * Hinge.Dir(Mouth + 121), BoomRamLow = new(1.105f, 1.298f),
        BoomRamHigh = OnBoom(2.30f, .45f), StickRamLow = OnBoom(2.03f, 1.25f), StickRamHigh = Stick + 1.0f * Hinge.Dir(StickDown + 172),
        BucketRamHigh = OnStick(StickLength - 2.03f, .45f);
    public const float GuideLength = .679f, LinkLength = .619f;

    public static readonly Vector2 Joint = Meet(Link);

    /// How far boom and stick are turned when the bucket's hinge is so far ahead of the middle and so high. Beyond its reach it stretches.
    public static (float Boom, float Stick) To(float ahead, float high)
    {
        static float Corner(float a, float b, float opposite) => MathF.Acos(Math.Clamp((a * a + b * b - opposite * opposite) / (2 * a * b), -1, 1)) / Deg;
        const float atRest = 180 - BoomRise - (360 - StickDown);
        var way = new Vector2(ahead, high) - Foot;
        float away = Math.Min(way.Length(), BoomLength + StickLength);
        return (MathF.Atan2(way.Y, way.X) / Deg + Corner(BoomLength, away, StickLength) - BoomRise, Corner(BoomLength, StickLength, away) - atRest);
    }

    static Vector2 Meet(Vector2 link)
    {
        var (a, b, _) = Hinge.Meet(Guide.On(), GuideLength, link.On(), LinkLength, Vector3.UnitX);
        var (p, q) = (new Vector2(a.Z, a.Y), new Vector2(b.Z, b.Y));
        return Vector2.Dot(p - q, outer) > 0 ? p : q;
    }

    static Vector2 Turn(Vector2 p, Vector2 pivot, float degrees)
    {
        var (v, d) = (p - pivot, Hinge.Dir(degrees));
        return pivot + new Vector2(v.X * d.X - v.Y * d.Y, v.X * d.Y + v.Y * d.X);
    }

    /// Shortest and longest span while an end turns about a hinge.
    public static (float least, float most) Span(Vector2 fix, Vector2 end, Vector2 pivot, float from, float to)
    {
        var l = Enumerable.Range(0, 61).Select(i => (Turn(end, pivot, from + (to - from) * i / 60) - fix).Length()).ToArray();
        return (l.Min(), l.Max());
    }

    public static (float least, float most) BucketSpan()
    {
        var l = Enumerable.Range(0, 86).Select(i => (Meet(Turn(Link, Bucket, 55 - i)) - BucketRamHigh).Length()).ToArray();
        return (l.Min(), l.Max());
    }
}
