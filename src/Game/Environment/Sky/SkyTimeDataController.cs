namespace Roadmirth.Game.Environment;

/// Holds the kind of sky, and mixes what it shows at an hour.
public sealed class SkyTimeDataController : Component
{
    public SkyHours Hours { get; private set; } = new(SkyControllerDataTemplate.First);
    public SkyControllerDataTemplate skyTimeDataCollection => Hours.Profile;

    public void SetSkyProfile(SkyControllerDataTemplate? profile)
    {
        if (profile != null) Hours = new(profile);
        else Game.Log.Warn("[SkyTimeDataController] Cannot set a null sky profile.");
    }

    /// From 0 to 24.
    public SkyBlend GetSkyTimeData(float time) => Hours.At(time);

    /// What changes within two hours is asked at the same place of both, then mixed like the rest.
    public static SkyBlend Mix(IReadOnlyList<SkyTimeData> times, float hour)
    {
        float place = hour / 24 * times.Count, share = place - MathF.Floor(place);
        int first = (int)MathF.Floor(place) % times.Count;
        return SkyBlend.Mix(times[first].At(share), times[(first + 1) % times.Count].At(share), share);
    }
}

/// One kind of sky through the day.
public sealed class SkyHours(SkyControllerDataTemplate profile)
{
    readonly IReadOnlyList<SkyTimeData> times = profile.Times();
    readonly Gradient ambientLight = profile.AmbientLightGradient();

    public SkyControllerDataTemplate Profile => profile;

    public SkyBlend At(float time) => SkyTimeDataController.Mix(times, time) with
    {
        maxSunIntensity = profile.MaxSunIntensity, maxMoonIntensity = profile.MaxMoonIntensity, ambientLight = ambientLight[time / 24],
    };
}
