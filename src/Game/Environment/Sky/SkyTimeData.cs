using System.Runtime.InteropServices;

namespace Roadmirth.Game.Environment;

/// The sky at one hour. What may change within the two hours to the next is a gradient or a course.
public sealed record SkyTimeData
{
    /// From above the horizon up to the zenith.
    public required Gradient skyColorGradient { get; init; }
    public required Gradient sunColorGradient { get; init; }
    public required Vector3 moonColor { get; init; }
    /// Of the sun's disc.
    public required float sunIntensity { get; init; }
    public required float shadowIntensity { get; init; }
    /// How much the air glows around the sun.
    public required float scatteringIntensity { get; init; }
    public required float starIntensity { get; init; }
    public required Course lightIntensityOverday { get; init; }
    public required float cloudIntensity { get; init; }
    public required Vector3 cloudColor { get; init; }
    public required float cloud2Intensity { get; init; }
    /// The air over the land, and so the sky at the horizon.
    public required Gradient fogColorOverDay { get; init; }
    /// Share of the view that is lost on each kilometre.
    public required Course fogDensityOverDay { get; init; }
    /// The same for the mist that lies on water.
    public required Course mistOverDay { get; init; }
    public required Course environmentIntensityOverDay { get; init; }
    public required Course rainIntensityOverDay { get; init; }

    /// From 0 at its own hour to 1 two hours later.
    public SkyBlend At(float share) => new()
    {
        middle = skyColorGradient[0], zenith = skyColorGradient[1], sunColor = sunColorGradient[share], moonColor = moonColor,
        sunIntensity = sunIntensity, shadowIntensity = shadowIntensity, scatteringIntensity = scatteringIntensity, starIntensity = starIntensity,
        lightIntensity = lightIntensityOverday[share], cloudIntensity = cloudIntensity, cloudColor = cloudColor, cloud2Intensity = cloud2Intensity,
        fogColor = fogColorOverDay[share], fogDensity = fogDensityOverDay[share], mist = mistOverDay[share],
        environmentIntensity = environmentIntensityOverDay[share], rainIntensity = rainIntensityOverDay[share],
    };
}

/// The sky of a moment. It holds nothing but numbers, so that any two of them can be mixed.
public record struct SkyBlend
{
    public Vector3 middle, zenith, sunColor, moonColor, fogColor, cloudColor;
    public float sunIntensity, shadowIntensity, scatteringIntensity, starIntensity, lightIntensity, cloudIntensity, cloud2Intensity;
    public float fogDensity, mist, environmentIntensity, rainIntensity;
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
