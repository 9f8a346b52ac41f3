using System.Runtime.InteropServices;

namespace Roadmirth.Game.Environment;

/// The sky at one hour. What may change within the two hours to the next is a gradient or a course.
public sealed record SkyTimeData
{
    /// From the horizon away from the sun up to the zenith.
    public required Gradient skyColorGradient { get; init; }
    public required Gradient sunColorGradient { get; init; }
    public required Vector3 moonColor { get; init; }
    /// Of the sun's disc.
    public required float sunIntensity { get; init; }
    /// Of the flare in a lens that looks at it.
    public required float lensFlareIntensity { get; init; }
    public required float shadowIntensity { get; init; }
    /// How much the air glows around the sun.
    public required float scatteringIntensity { get; init; }
    public required float starIntensity { get; init; }
    public required Course lightIntensityOverday { get; init; }
    public required Course cloudIntensity { get; init; }
    public required Vector3 cloudColor { get; init; }
    /// Thin ones, far above the others.
    public required float cloud2Intensity { get; init; }
    public required Vector3 cloud2Color { get; init; }
    /// Sizes of the clouds' picture that pass each second.
    public required float cloudSpeedX { get; init; }
    /// The air over the land, and so the horizon, where the sun stands.
    public required Gradient fogColorOverDay { get; init; }
    /// Share of the view that is lost on each kilometre.
    public required Course fogDensityOverDay { get; init; }
    public required float fogDensityMultiplier { get; init; }
    /// The same for the mist that lies on water.
    public required Course mistOverDay { get; init; }
    /// Light from the whole sky, and what shiny things mirror of it.
    public required Course environmentIntensityOverDay { get; init; }
    public required Course environmentReflectionIntensity { get; init; }
    public required float environmentIntensityMultiplier { get; init; }
    public required Course rainIntensityOverDay { get; init; }

    /// From 0 at its own hour to 1 two hours later.
    public SkyBlend At(float share) => new()
    {
        low = skyColorGradient[0], middle = skyColorGradient[.5f], zenith = skyColorGradient[1], sunColor = sunColorGradient[share], moonColor = moonColor,
        sunIntensity = sunIntensity, lensFlareIntensity = lensFlareIntensity, shadowIntensity = shadowIntensity, scatteringIntensity = scatteringIntensity,
        starIntensity = starIntensity, lightIntensity = lightIntensityOverday[share], cloudIntensity = cloudIntensity[share], cloudColor = cloudColor,
        cloud2Intensity = cloud2Intensity, cloud2Color = cloud2Color, cloudSpeedX = cloudSpeedX,
        fogColor = fogColorOverDay[share], fogDensity = fogDensityOverDay[share], fogDensityMultiplier = fogDensityMultiplier, mist = mistOverDay[share],
        environmentIntensity = environmentIntensityOverDay[share], environmentReflection = environmentReflectionIntensity[share],
        environmentIntensityMultiplier = environmentIntensityMultiplier, rainIntensity = rainIntensityOverDay[share],
    };
}

/// The sky of a moment. It holds nothing but numbers, so that any two of them can be mixed.
public record struct SkyBlend
{
    public Vector3 low, middle, zenith, sunColor, moonColor, fogColor, cloudColor, cloud2Color;
    public float sunIntensity, lensFlareIntensity, shadowIntensity, scatteringIntensity, starIntensity, lightIntensity, cloudIntensity, cloud2Intensity, cloudSpeedX;
    public float fogDensity, fogDensityMultiplier, mist, environmentIntensity, environmentReflection, environmentIntensityMultiplier, rainIntensity;
    /// The profile's own: what sun and moon give at most, and what lies over everything lit.
    public float maxSunIntensity, maxMoonIntensity;
    public Vector3 ambientLight;

    public static SkyBlend Mix(SkyBlend from, SkyBlend to, float share)
    {
        Span<float> a = Numbers(ref from), b = Numbers(ref to);
        for (int i = 0; i < a.Length; i++) a[i] = float.Lerp(a[i], b[i], share);
        return from;
    }

    static Span<float> Numbers(ref SkyBlend sky) => MemoryMarshal.Cast<SkyBlend, float>(new Span<SkyBlend>(ref sky));
}
