namespace Roadmirth.Game.Environment;

/// Holds the kind of sky, and mixes what it shows at an hour.
public sealed class SkyTimeDataController : Component
{
    IReadOnlyList<SkyTimeData> times = [];
    Gradient ambientLight = null!;

    public SkyControllerDataTemplate skyTimeDataCollection { get; private set; } = null!;

    public SkyTimeDataController() => Take(SkyControllerDataTemplate.First);

    public void SetSkyProfile(SkyControllerDataTemplate? profile)
    {
        if (profile != null) Take(profile);
        else Game.Log.Warn("[SkyTimeDataController] Cannot set a null sky profile.");
    }

    void Take(SkyControllerDataTemplate profile) => (skyTimeDataCollection, times, ambientLight) = (profile, profile.Times(), profile.AmbientLightGradient());

    /// From 0 to 24.
    public SkyBlend GetSkyTimeData(float time) => Mix(times, time) with
    {
        maxSunIntensity = skyTimeDataCollection.MaxSunIntensity, maxMoonIntensity = skyTimeDataCollection.MaxMoonIntensity, ambientLight = ambientLight[time / 24],
    };

    /// What changes within two hours is asked at the same place of both, then mixed like the rest.
    public static SkyBlend Mix(IReadOnlyList<SkyTimeData> times, float hour)
    {
        float place = hour / 24 * times.Count, share = place - MathF.Floor(place);
        int first = (int)MathF.Floor(place) % times.Count;
        return SkyBlend.Mix(times[first].At(share), times[(first + 1) % times.Count].At(share), share);
    }
}
