namespace Roadmirth.Engine;

/// Plain light for an hour of the day, where no sky sees to it: showcases, pictures.
public static class Daylight
{
    /// SunFrom and SunUp in degrees: where it stands, clockwise from north, and how high.
    readonly record struct Mood(float Hour, float SunFrom, float SunUp, Vector3 Sun, Vector3 Sky, Vector3 Ground,
        Vector3 Zenith, Vector3 Middle, Vector3 Horizon, Vector3 Glow, float Exposure, float Dark, float Haze);

    static readonly Mood[] day =
    [
        new(0, 38, 40, new(.115f, .150f, .24f), new(.030f, .042f, .078f), new(.014f, .017f, .028f),
            new(.006f, .012f, .036f), new(.014f, .026f, .062f), new(.034f, .050f, .092f), new(.014f, .018f, .026f), 1.35f, 1, .00026f),
        new(5, 44, 14, new(.115f, .150f, .24f), new(.034f, .046f, .080f), new(.016f, .018f, .028f),
            new(.010f, .018f, .050f), new(.030f, .045f, .085f), new(.10f, .095f, .12f), new(.05f, .035f, .030f), 1.30f, 1, .00026f),
        new(7.5f, 58, 16, new(2.55f, 1.66f, .88f), new(.38f, .45f, .58f), new(.30f, .27f, .22f),
            new(.10f, .27f, .53f), new(.38f, .56f, .70f), new(.90f, .73f, .57f), new(.92f, .50f, .20f), .84f, 0, .00011f),
        new(13, 205, 46, new(1.62f, 1.46f, 1.20f), new(.36f, .45f, .58f), new(.26f, .25f, .20f),
            new(.07f, .23f, .55f), new(.24f, .46f, .72f), new(.50f, .63f, .74f), new(.26f, .22f, .15f), .83f, 0, .00012f),
        new(18.5f, 262, 14, new(2.45f, 1.38f, .62f), new(.38f, .38f, .46f), new(.30f, .25f, .21f),
            new(.09f, .20f, .43f), new(.42f, .44f, .52f), new(.98f, .60f, .36f), new(1.00f, .42f, .13f), .86f, 0, .00020f),
        new(21, 290, 12, new(.115f, .150f, .24f), new(.034f, .046f, .080f), new(.016f, .018f, .028f),
            new(.010f, .018f, .050f), new(.034f, .045f, .085f), new(.11f, .085f, .11f), new(.05f, .030f, .028f), 1.30f, 1, .00026f),
        new(24, 398, 40, new(.115f, .150f, .24f), new(.030f, .042f, .078f), new(.014f, .017f, .028f),
            new(.006f, .012f, .036f), new(.014f, .026f, .062f), new(.034f, .050f, .092f), new(.014f, .018f, .026f), 1.35f, 1, .00026f),
    ];

    /// From 0 to 24.
    public static void Shine(Atmosphere air, float hour)
    {
        hour = Math.Clamp(hour, 0, 24);
        int next = Math.Max(1, Array.FindIndex(day, mood => mood.Hour >= hour));
        var (a, b) = (day[next - 1], day[next]);
        float t = (hour - a.Hour) / (b.Hour - a.Hour);
        Vector3 Mix(Vector3 from, Vector3 to) => Vector3.Lerp(from, to, t);
        float Between(float from, float to) => from + (to - from) * t;

        var (sinFrom, cosFrom) = MathF.SinCos(Between(a.SunFrom, b.SunFrom) * MathF.PI / 180);
        var (sinUp, cosUp) = MathF.SinCos(Between(a.SunUp, b.SunUp) * MathF.PI / 180);
        air.ToSun = new(sinFrom * cosUp, sinUp, cosFrom * cosUp);
        (air.Sun, air.Sky, air.Ground) = (Mix(a.Sun, b.Sun), Mix(a.Sky, b.Sky), Mix(a.Ground, b.Ground));
        (air.Zenith, air.Middle, air.Horizon, air.Glow) = (Mix(a.Zenith, b.Zenith), Mix(a.Middle, b.Middle), Mix(a.Horizon, b.Horizon), Mix(a.Glow, b.Glow));
        (air.Exposure, air.Dark, air.Haze) = (Between(a.Exposure, b.Exposure), Between(a.Dark, b.Dark), Between(a.Haze, b.Haze));
    }
}
