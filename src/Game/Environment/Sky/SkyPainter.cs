namespace Roadmirth.Game.Environment;

/// From the sky's colours and the places of sun and moon to everything that gives light.
static class SkyPainter
{
    const float dayExposure = .76f, nightExposure = 1.35f, perKilometre = .001f, leastFlare = .001f;
    /// At night eyes get used to little light, most of all without moon and stars: by how much more they see.
    const float overcast = 1.5f, moonlit = .45f;
    /// Sunlight that dust and vapour throw about is yellower.
    static readonly Vector3 dust = new(1, .86f, .6f), soil = new(1, .94f, .82f), brightness = new(.3f, .59f, .11f);
    /// Share of the sky's light that everything around has taken the blue from.
    const float ground = .5f;

    public static void Paint(Atmosphere air, in SkyBlend sky, SkyLight sun, SkyLight moon)
    {
        Vector3 toSun = sun.Towards, toMoon = moon.Towards;
        // Long after sunset, when neither of them gives light, the moon takes over.
        bool isSunUp = toSun.Y > -.22f;
        var (lamp, rises) = isSunUp ? (sun, Smooth(-.21f, 0, toSun.Y)) : (moon, Smooth(.22f, .42f, toMoon.Y));
        float closed = Smooth(.6f, .78f, sky.cloudIntensity);

        (air.SunAt, air.ToSun, air.ToMoon) = (toSun, Through(closed, isSunUp ? Lingering(toSun) : toMoon), toMoon);
        air.Sun = lamp.Colour * lamp.Intensity * rises;
        air.Shade = lamp.Shadows * Math.Clamp((Math.Abs(2 * closed - 1) - .3f) / .5f, 0, 1); // none while they wander
        air.Soft = closed;
        (air.Disc, air.Flare) = (sky.sunIntensity, sky.lensFlareIntensity > leastFlare ? sky.lensFlareIntensity : 0);
        air.Dark = Smooth(.03f, -.20f, toSun.Y);
        float seen = 1 + overcast * closed * air.Dark;
        (air.Zenith, air.Middle, air.Low, air.Horizon) = (sky.zenith * seen, sky.middle * seen, sky.low * seen, sky.fogColor * seen);
        air.Glow = sky.sunColor * dust * sky.scatteringIntensity;

        // After sunset the land turns as blue as its sky, until the moon takes over.
        float dusk = Smooth(.02f, -.12f, toSun.Y) * Smooth(-.42f, -.25f, toSun.Y);
        // Things in the open are lit by the whole sky, and from below by what the ground throws back.
        var above = sky.middle * .6f + sky.low * .2f + sky.zenith * .2f;
        above = Vector3.Lerp(above, new(Vector3.Dot(above, brightness)), ground + .25f * dusk);
        air.Sky = above * ((seen + moonlit * (1 - closed) * air.Dark) * sky.environmentIntensity * sky.environmentIntensityMultiplier);
        // below clouds all light comes from above
        air.Ground = (air.Sun * .08f + air.Sky * float.Lerp(.38f, .22f, closed)) * soil;
        air.Mirrored = sky.environmentReflection * sky.environmentIntensityMultiplier;

        air.Filter = sky.ambientLight;
        air.Exposure = float.Lerp(dayExposure, nightExposure, air.Dark);
        air.Stars = sky.starIntensity * Smooth(-.16f, -.36f, toSun.Y);
        air.Moon = sky.moonColor / Math.Max(.05f, sky.ambientLight.Y); // whoever looks up sees it undimmed
        (air.Clouds, air.CloudColour, air.HighClouds, air.HighCloudColour) = (sky.cloudIntensity, sky.cloudColor, sky.cloud2Intensity, sky.cloud2Color);
        (air.Haze, air.Mist) = (sky.fogDensity * sky.fogDensityMultiplier * perKilometre, sky.mist * perKilometre);
    }

    /// Where the sun has just set, the sky goes on to throw its light over the land, with the longest shadows of the day.
    static Vector3 Lingering(Vector3 toSun)
    {
        const float lowest = .13f;
        return Vector3.Normalize(toSun with { Y = Math.Max(lowest, toSun.Y) });
    }

    /// A closed sky is brightest above: there its light comes from, and leaves what is below trees and eaves in soft shade.
    static Vector3 Through(float closed, Vector3 toLamp) => Vector3.Normalize(Vector3.Lerp(toLamp, Vector3.UnitY, .65f * Smooth(.35f, .65f, closed)));

    /// 0 at `from` and beyond, 1 at `to`, soft between them.
    static float Smooth(float from, float to, float value)
    {
        float t = Math.Clamp((value - from) / (to - from), 0, 1);
        return t * t * (3 - 2 * t);
    }
}
