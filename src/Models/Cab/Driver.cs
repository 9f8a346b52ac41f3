namespace Roadmirth.Models;

/// The driver as he sees himself, without arms (see SoftArms) and head, nor the neck that he would look into as he leans forward.
/// Origin between the shoulders. The shirt takes the view's first paint.
public static class Driver
{
    public const float Upper = .315f, Lower = .28f, Palm = .086f, ShoulderHalf = .195f;
    /// From the cab's eye to the driver's origin.
    public static readonly Vector3 FromEye = new(0, -.345f, .065f);
    const uint jeans = 0x46566B, shoes = 0x5A3A28;

    public static Model Inside => Casting.Once("driver in the cab", Build, Room.Even);

    static void Build(Forge f)
    {
        f.Look(Slot.Paint, 0x3F6C7A, .05f);
        f.Part("spine", null, Vector3.Zero, () => Trunk(f));
        f.Part("legs", null, Vector3.Zero, () => Legs(f));
    }

    static Vector3[] Slice(int n, float y, float w, float d, float z) => [.. Enumerable.Range(0, n).Select(i =>
    {
        var (sin, cos) = MathF.SinCos(i * MathF.Tau / n);
        return new Vector3(cos * w, y, z + sin * d);
    })];

    static void Trunk(Forge f)
    {
        int n = f.Fine ? 14 : 7;
        f.With(Slot.Paint);
        f.Loft([Slice(n, -.50f, .165f, .125f, -.16f), Slice(n, -.34f, .165f, .125f, -.15f), Slice(n, -.15f, .185f, .135f, -.11f),
            Slice(n, -.01f, .195f, .120f, -.07f), Slice(n, .055f, .150f, .090f, -.055f), Slice(n, .085f, .07f, .065f, -.045f), Slice(n, .09f, .002f, .002f, -.045f)]);
    }

    static void Legs(Forge f)
    {
        foreach (int s in new[] { -1, 1 })
        {
            Vector3 hip = new(s * .095f, -.48f, -.165f), knee = new(s * .155f, -.385f, .295f), foot = new(s * .13f, -.855f, .615f);
            f.Fixed(Slot.Trim, jeans);
            f.Tube([hip, Vector3.Lerp(hip, knee, .5f), knee - new Vector3(0, .01f, .03f), knee + new Vector3(0, -.035f, .035f),
                Vector3.Lerp(knee, foot, .5f), foot], t => .092f - .040f * t, 10);
            f.Fixed(Slot.Trim, shoes);
            f.Box(foot + new Vector3(0, -.03f, .07f), new(.095f, .085f, .27f), .03f);
        }
    }
}
