namespace Roadmirth.Game.Environment;

/// Holds the kind of sky, and mixes what it shows at an hour.
public sealed class SkyTimeDataController : Component
{
    public SkyControllerDataTemplate skyTimeDataCollection { get; private set; } = SkyControllerDataTemplate.Clear;

    public void SetSkyProfile(SkyControllerDataTemplate? profile)
    {
        if (profile != null) skyTimeDataCollection = profile;
        else Game.Log.Warn("[SkyTimeDataController] Cannot set a null sky profile.");
    }

    public SkyBlend GetSkyTimeData(float time) => Mix(skyTimeDataCollection.times, time);

    /// What changes within two hours is asked at the same place of both, then mixed like the rest.
    public static SkyBlend Mix(IReadOnlyList<SkyTimeData> times, float hour)
    {
        float place = hour / 24 * times.Count, t = place - MathF.Floor(place);
        int first = (int)MathF.Floor(place) % times.Count;
        SkyTimeData a = times[first], b = times[(first + 1) % times.Count];
        float Number(float from, float to) => float.Lerp(from, to, t);
        float Along(Course from, Course to) => float.Lerp(from[t], to[t], t);
        Vector3 Light(Vector3 from, Vector3 to) => Vector3.Lerp(from, to, t);
        return new()
        {
            middle = Light(a.skyColorGradient[0], b.skyColorGradient[0]), zenith = Light(a.skyColorGradient[1], b.skyColorGradient[1]),
            sunColor = Light(a.sunColorGradient[t], b.sunColorGradient[t]), fogColor = Light(a.fogColorOverDay[t], b.fogColorOverDay[t]),
            moonColor = Light(a.moonColor, b.moonColor), cloudColor = Light(a.cloudColor, b.cloudColor),
            sunIntensity = Number(a.sunIntensity, b.sunIntensity), shadowIntensity = Number(a.shadowIntensity, b.shadowIntensity),
            scatteringIntensity = Number(a.scatteringIntensity, b.scatteringIntensity), starIntensity = Number(a.starIntensity, b.starIntensity),
            cloudIntensity = Number(a.cloudIntensity, b.cloudIntensity), cloud2Intensity = Number(a.cloud2Intensity, b.cloud2Intensity),
            lightIntensity = Along(a.lightIntensityOverday, b.lightIntensityOverday), fogDensity = Along(a.fogDensityOverDay, b.fogDensityOverDay),
            mist = Along(a.mistOverDay, b.mistOverDay), environmentIntensity = Along(a.environmentIntensityOverDay, b.environmentIntensityOverDay),
            rainIntensity = Along(a.rainIntensityOverDay, b.rainIntensityOverDay),
        };
    }
}
