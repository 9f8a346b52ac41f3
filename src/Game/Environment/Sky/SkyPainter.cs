namespace Roadmirth.Game.Environment;

/// From the sky's colours and the places of sun and moon to everything that gives light.
static class SkyPainter
{
    const float dayExposure = .84f, nightExposure = 1.35f, perKilometre = .001f;

    public static void Paint(Atmosphere air, in SkyBlend sky, SkyLight sun, SkyLight moon)
    {
        Vector3 toSun = sun.Towards, toMoon = moon.Towards;
        // Long after sunset, when neither of them gives light, the moon takes over.
        bool isSunUp = toSun.Y > -.22f;
        var (lamp, rises) = isSunUp ? (sun, Smooth(-.01f, .11f, toSun.Y)) : (moon, Smooth(.22f, .42f, toMoon.Y));

        (air.SunAt, air.ToSun, air.ToMoon) = (toSun, lamp.Towards, toMoon);
        air.Sun = lamp.Colour * lamp.Intensity * rises;
        air.Shade = lamp.Shadows;
        air.Disc = sky.sunIntensity;
        (air.Zenith, air.Middle, air.Horizon) = (sky.zenith, sky.middle, sky.fogColor);
        air.Glow = sky.sunColor * sky.sunColor * sky.scatteringIntensity;

        // Things in the open are lit by the whole sky, and from below by what the ground throws back.
        air.Sky = (sky.middle * .6f + sky.fogColor * .2f + sky.zenith * .2f) * sky.environmentIntensity;
        air.Ground = (air.Sun * .08f + air.Sky * .38f) * new Vector3(1, .94f, .82f);

        air.Filter = sky.ambientLight;
        air.Dark = Smooth(.03f, -.20f, toSun.Y);
        air.Exposure = float.Lerp(dayExposure, nightExposure, air.Dark);
        air.Stars = sky.starIntensity;
        air.Moon = sky.moonColor / Math.Max(.05f, sky.ambientLight.Y); // whoever looks up sees it undimmed
        (air.Clouds, air.CloudColour, air.HighClouds) = (sky.cloudIntensity, sky.cloudColor, sky.cloud2Intensity);
        (air.Haze, air.Mist) = (sky.fogDensity * perKilometre, sky.mist * perKilometre);
    }

    /// 0 at `from` and beyond, 1 at `to`, soft between them.
    static float Smooth(float from, float to, float value)
    {
        float t = Math.Clamp((value - from) / (to - from), 0, 1);
        return t * t * (3 - 2 * t);
    }
}
