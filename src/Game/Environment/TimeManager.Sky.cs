namespace Roadmirth.Game.Environment;

/// What the clock does to the sky, and what the sky tells it.
public sealed partial class TimeManager
{
    public SkyController? sky { get => field.IfAlive; init; }
    public SkyControllerDataTemplate skyControllerProfile { get; private set; } = SkyControllerDataTemplate.First;
    public float CurrentRainIntensity { get; private set; }
    public bool IsRaining => CurrentRainIntensity > .01f;

    void MoveSky()
    {
        if (sky is not { } above) return;
        above.time = (float)(service.GetTotalMinutes() / 60 % 24);
        above.ControllerSunAndMoonTransform();
    }

    public void SetSkyProfile(SkyControllerDataTemplate? profile, float seconds = SkyController.Soon)
    {
        if (profile == null)
        {
            Game.Log.Warn("[TimeManager] Cannot set a null sky profile.");
            return;
        }
        skyControllerProfile = profile;
        if (!profile.IsRaining) CurrentRainIntensity = 0;
        sky?.SetSkyProfile(profile, seconds);
    }

    public void SetSunLightIntensity(float intensity) => sky?.SetLightIntensity(intensity);

    public void SetReainIntensity(float intensity) => CurrentRainIntensity = skyControllerProfile.IsRaining ? Math.Clamp(intensity, 0, 1) : 0;
}
