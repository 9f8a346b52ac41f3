namespace Roadmirth.Game.Environment;

/// From the sky's colours and the places of sun and moon to everything that gives light.
static class SkyPainter
{
    const float dayExposure = .63f, nightExposure = 1.35f, perKilometre = .001f, leastFlare = .001f;
    /// Where the air holds so much dust, as the share of the view that it takes per metre, the land is dry.
    const float dry = .0004f;
    /// At night eyes get used to little light, most of all without moon and stars: by how much more they see.
    const float overcast = 1.7f, moonlit = 1.1f;
    /// Sunlight that dust and vapour throw about is yellower while the sun is low; at noon that would make a blue sky grey.
    static readonly Vector3 dust = new(1, .86f, .6f), vapour = new(.80f, .96f, 1.16f), brightness = new(.3f, .59f, .11f);
    /// Share of the sky's light that everything around has taken the blue from: below clouds, and in the open.
    const float greyShade = .5f, blueShade = .12f;

    /// At sunset: the horizon below the sun and across from it, and the sky over both.
    static readonly Vector3 gold = new(1.55f, .62f, .13f), rose = new(1.12f, .50f, .38f), evening = new(.18f, .28f, .58f);
    /// What is left of that in the dust of dry land, when it is dark already.
    static readonly Vector3 ember = new(1.45f, .44f, .08f);
    /// What a clear night adds to the horizon: starlight, and on one side the lamps of far towns.
    static readonly Vector3 starlit = new(.16f, .42f, .62f), towns = new(.28f, .31f, .62f);
    /// What is left of a day that comes in below clouds: under the sun, and across from it.
    static readonly Vector3 gap = new(2.12f, 1.84f, 1.48f), lowGap = new(.95f, .87f, .78f);
    /// Sun and moon are warm before a blue sky, and bright enough to give all things a clear side and a deep one. A low sun is gold,
    /// not orange: meadows stay green in it.
    static readonly Vector3 high = new(1.42f, 1.20f, .90f), golden = new(1.12f, 1.37f, 1.41f), moonlight = new(3f, 2.75f, 2.9f);
    /// Shade under an open sky: blue and dark at noon, lighter while the sun is low, never black at night.
    static readonly Vector3 noonShade = new(.82f, .97f, 1.19f), lateShade = new(.87f, .91f, 1.13f), nightShade = new(.74f, .64f, 1.16f);
    /// Over dry land it is less violet: red rock and sand would all be one colour.
    static readonly Vector3 dryNightShade = new(1.13f, .92f, 1.04f);
    /// Sand and clay are yellow themselves: there a low sun is rosier and less bright, and the shade is bluer, or all would be one colour.
    static readonly Vector3 drySun = new(.84f, .76f, .90f), dryShade = new(.95f, 1, 1.5f);
    /// Below clouds that glow.
    static readonly Vector3 handed = new(1.38f, .93f, .50f);
    /// Night below clouds, and day.
    static readonly Vector3 deep = new(.38f, .72f, 1.5f), cool = new(.88f, 1.02f, 1.22f);
    /// What a closed sky leaves of the sun.
    static readonly Vector3 veiled = new(.74f, .80f, .96f);

    public static void Paint(Atmosphere air, in SkyBlend sky, SkyLight sun, SkyLight moon)
    {
        var toSun = Lingering(sun.Towards);
        (air.Haze, air.Mist) = (sky.fogDensity * sky.fogDensityMultiplier * perKilometre, sky.mist * perKilometre);
        var hour = new Hour(toSun.Y, Ease.Smooth(.6f, .78f, sky.cloudIntensity), Ease.Smooth(.003f, .012f, air.Haze), Ease.Smooth(.47f, .54f, sky.cloudIntensity) * Ease.Smooth(.78f, .6f, sky.cloudIntensity), Math.Min(1, air.Dust / dry));
        air.Dark = hour.Dark;
        (air.SunAt, air.ToMoon) = (toSun, OverRoads(At(moon.Towards, .26f * moon.Towards.Y))); // above far hills, and so low that one sees it from behind a wheel
        PaintLamp(air, hour, sun, moon);
        PaintSky(air, sky, hour);
        PaintShade(air, sky, hour);

        air.Filter = sky.ambientLight;
        air.Exposure = float.Lerp(dayExposure + .14f * hour.Late * hour.Open + .1f * hour.Grey, nightExposure, hour.Dark);
        (air.Disc, air.Flare) = (sky.sunIntensity, sky.lensFlareIntensity > leastFlare ? sky.lensFlareIntensity : 0);
        air.Stars = sky.starIntensity * hour.Starry;
        air.Moon = sky.moonColor / Math.Max(.05f, sky.ambientLight.Y); // whoever looks up sees it undimmed
        (air.Clouds, air.CloudColour, air.HighClouds, air.HighCloudColour) = (sky.cloudIntensity, sky.cloudColor, sky.cloud2Intensity, sky.cloud2Color);
    }

    /// What the sun's height, the clouds and fog make of an hour. All but the height go from 0 to 1.
    readonly record struct Hour(float Height, float Closed, float Foggy, float Heaped, float Dry)
    {
        public float Open => 1 - Closed;
        public float Dark => Ease.Smooth(.03f, -.34f, Height);
        public float Starry => Ease.Smooth(-.16f, -.36f, Height);
        /// Day below clouds.
        public float Grey => Closed * (1 - Dark);
        /// A low sun in an open sky.
        public float Golden => Ease.Smooth(.34f, .14f, Height) * Open * (1 - Dark);
        /// The same over dry land, until it reddens.
        public float Sandy => Golden * Dry * (1 - Ease.Smooth(.10f, .02f, Height));
        /// How much air sunlight comes through, and how much of its red is left in the sky.
        public float Late => Ease.Smooth(.24f, .06f, Height);
        public float Glows => Late * Ease.Smooth(-.40f, -.06f, Height) * (1 - Foggy);
        /// Between sunset and moonlight the whole sky lights the land.
        public float Blue => Ease.Smooth(-.06f, -.24f, Height) * Ease.Smooth(-.56f, -.36f, Height) * Open * (1 - Foggy);
        /// After sunset great clouds still stand in the sun, and hand its gold down to the land: how bright that is, and how much of the shade it warms.
        public float Lasting => Ease.Smooth(-.17f, -.03f, Height);
        public float Handed => Ease.Smooth(0, -.08f, Height) * Ease.Smooth(-.20f, -.06f, Height) * Heaped;
        /// The sky over dry land glows until long after sunset, and the land lies dark before it.
        public float Ember => Dry * Dark * Open * (1 - Foggy) * Ease.Smooth(-.64f, -.40f, Height);
        /// By how much more one sees than by day.
        public float Seen => 1 + overcast * Closed * Dark;
    }

    static Vector3 Deep(Vector3 colour, Hour hour) => Vector3.Lerp(colour, deep * Vector3.Dot(colour, brightness), .8f * hour.Closed * hour.Dark);

    /// Long after sunset, when neither of them gives light, the moon takes over from the sun.
    static void PaintLamp(Atmosphere air, Hour hour, SkyLight sun, SkyLight moon)
    {
        const float gone = -.29f;
        bool isSunUp = hour.Height > gone;
        var (lamp, colour, rises) = isSunUp ? (sun, Vector3.Lerp(Vector3.Lerp(high, Vector3.One, hour.Late), golden, hour.Golden), Ease.Smooth(gone, -.15f, hour.Height)) : (moon, moonlight, Ease.Smooth(.36f, .50f, moon.Towards.Y));
        air.ToSun = Through(hour.Closed, isSunUp ? Raking(air.SunAt!.Value) : Slanting(moon.Towards));
        var light = lamp.Colour * colour * Vector3.Lerp(Vector3.One, drySun, hour.Sandy) * (lamp.Intensity * (1 + .36f * hour.Golden));
        (air.SunAloft, air.Sun) = (light * rises, light * (1 - .5f * hour.Ember) * Vector3.Lerp(Vector3.One, veiled, hour.Grey) * (isSunUp ? float.Lerp(rises, hour.Lasting, .85f * hour.Heaped) : rises));
        air.Shade = lamp.Shadows * Math.Clamp((Math.Abs(2 * hour.Closed - 1) - .3f) / .5f, 0, 1); // none while they wander
        air.Soft = hour.Closed;
    }

    static void PaintSky(Atmosphere air, in SkyBlend sky, Hour hour)
    {
        float rim = hour.Seen * (1 + .4f * hour.Closed * hour.Dark); // before it trees and rocks stand out at night
        air.Zenith = Deep(sky.zenith * hour.Seen, hour);
        air.Middle = Vector3.Lerp(Deep(sky.middle * hour.Seen, hour), evening, .85f * hour.Glows * hour.Open);
        float clear = hour.Starry * hour.Open * (1 - hour.Foggy);
        air.Low = Vector3.Lerp(Deep(sky.low * Vector3.Lerp(new(rim), lowGap, hour.Grey), hour), rose, .8f * hour.Glows * hour.Open) + starlit * clear;
        air.Horizon = Vector3.Lerp(Deep(sky.fogColor * Vector3.Lerp(new(rim), gap, hour.Grey), hour), gold, .7f * hour.Glows) + towns * clear + ember * hour.Ember;
        air.Glow = Vector3.Lerp(Vector3.One, sky.sunColor, .65f) * Vector3.Lerp(vapour, dust, Ease.Smooth(.46f, .24f, hour.Height)) * (sky.scatteringIntensity + .6f * hour.Grey + .9f * hour.Blue);
    }

    /// Things in the open are lit by the whole sky, and from below by what the ground throws back. The lower the sun, the bluer
    /// is their shade.
    static void PaintShade(Atmosphere air, in SkyBlend sky, Hour hour)
    {
        var above = sky.middle * .6f + sky.low * .2f + sky.zenith * .2f;
        above = Vector3.Lerp(above, new(Vector3.Dot(above, brightness)), float.Lerp(blueShade, greyShade, hour.Closed) * (1 - .3f * hour.Golden));
        float seen = (hour.Seen + moonlit * hour.Open * hour.Dark) * (1 + hour.Blue) * (1 - .3f * hour.Ember) * (1 - .5f * hour.Grey);
        var open = Vector3.Lerp(Vector3.Lerp(noonShade, lateShade, hour.Golden), Vector3.Lerp(nightShade, dryNightShade, hour.Dry), hour.Dark);
        var tint = Vector3.Lerp(Vector3.One, handed, hour.Handed) * Vector3.Lerp(Vector3.One, dryShade, hour.Sandy);
        air.Sky = Deep(above, hour) * Vector3.Lerp(open, Vector3.Lerp(cool, Vector3.One, hour.Dark), hour.Closed) * tint * (seen * sky.environmentIntensity * sky.environmentIntensityMultiplier);
        // below clouds all light comes from above
        air.Ground = (air.Sun * (float.Lerp(.50f, .30f, hour.Dark) * air.ToSun.Y + .12f * hour.Golden) + air.Sky * float.Lerp(.38f, .22f, hour.Closed)) * air.Soil;
        air.Mirrored = sky.environmentReflection * sky.environmentIntensityMultiplier;
    }

    /// The most beautiful light of the day lasts: the sun sinks slowly while it is low, and makes up for that once it has set.
    /// At noon it stands low enough to give all things a lit side and a shaded one.
    static Vector3 Lingering(Vector3 toSun)
    {
        const float lift = .19f, middle = -.15f, reach = .33f, noon = .26f;
        float off = (toSun.Y - middle) / reach, near = Math.Max(0, 1 - off * off);
        return At(toSun, toSun.Y + lift * near * near - .78f * Math.Max(0, toSun.Y - noon));
    }

    /// Where the sun has just set, the sky goes on to throw its light over the land, with long shadows; still longer ones would join,
    /// and leave whole valleys in flat shade.
    static Vector3 Raking(Vector3 toSun) => At(toSun, Math.Max(.21f, toSun.Y));

    /// Moonlight slants enough to draw trees and fences on the meadows.
    static Vector3 Slanting(Vector3 toMoon) => OverRoads(At(toMoon, .72f * toMoon.Y));

    /// Most roads run east and west: the moon lingers where they lead, and crosses the south quickly.
    static Vector3 OverRoads(Vector3 toMoon) => At(toMoon with { X = 2.2f * toMoon.X }, toMoon.Y);

    static Vector3 At(Vector3 way, float height)
    {
        float wide = MathF.Sqrt((1 - height * height) / Math.Max(1e-6f, way.X * way.X + way.Z * way.Z));
        return new(way.X * wide, height, way.Z * wide);
    }

    /// A closed sky is brightest above: there its light comes from, and leaves what is below trees and eaves in soft shade.
    static Vector3 Through(float closed, Vector3 toLamp) => Vector3.Normalize(Vector3.Lerp(toLamp, Vector3.UnitY, .4f * Ease.Smooth(.35f, .65f, closed)));
}
