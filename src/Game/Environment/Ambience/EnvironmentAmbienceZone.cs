namespace Roadmirth.Game.Environment;

/// A place that can be heard: something that goes on, and now and then something else. The manager says whether it is
/// among the few that sound.
public sealed partial class EnvironmentAmbienceZone : Component
{
    const float audible = .001f, leastForOneShots = .05f, usualFadeSpeed = 1.5f;

    public EnvironmentSoundCategory category { get; init; }
    public float radius { get; init; } = 80;
    /// The last metres within the radius, over which it fades.
    public float fadeDistance { get; init; } = 20;
    public int priority { get; init; }
    public EnvironmentTimeRule timeRule { get; init; }
    public float customStartHour { get; init; } = 6;
    public float customEndHour { get; init; } = 18;
    public EnvironmentWeatherRule weatherRule { get; init; }
    public float baseVolume { get; init; } = 1;

    public float loopPlayChance { get; init; } = 1;
    public IReadOnlyList<EnvironmentWeightedAudioClip> loopClips { get; init; } = [];
    /// Seconds between its end and its next beginning; without any it goes on and on.
    public Vector2 loopIntervalDelayRange { get; init; }
    /// Shown while the loop is heard.
    public Thing? loopActiveObject { get => field.IfAlive; init; }

    public IReadOnlyList<EnvironmentWeightedAudioClip> oneShotClips { get; init; } = [];
    public float oneShotPlayChance { get; init; } = 1;
    public Vector2 oneShotIntervalRange { get; init; } = new(8, 25);

    public string outputMixerGroup { get; init; } = SoundGroup.World;
    public float spatialBlend { get; init; } = 1;
    public float minDistance { get; init; } = 5;
    public float maxDistance { get; init; } = 100;
    public Func<float, float>? rolloffMode { get; init; }

    SoundSource? loopSource { get => field.IfAlive; set; }
    SoundSource? oneShotSource { get => field.IfAlive; set; }
    EnvironmentWeightedAudioClip? activeLoopClip;
    float targetDistanceWeight, currentDistanceWeight;
    double nextOneShotTime;
    /// None while it plays.
    double? nextLoopPlayTime;
    bool loopChancePassed, loopWasPlaying, wasManagedActive;

    float Reach => Math.Max(radius, 1);
    public bool IsOneShotPlaying => oneShotSource is { IsPlaying: true };
    public bool HasPlayableAudio => EnvironmentAmbienceRules.HasClips(loopClips) || EnvironmentAmbienceRules.HasClips(oneShotClips);

    // ---- Its place among the others ----

    protected override void OnEnabled()
    {
        loopChancePassed = Game.Random.Between(0, 1) <= loopPlayChance;
        ScheduleOneShot();
        EnvironmentAmbienceManager.Instance?.RegisterZone(this);
    }

    protected override void OnStart() => EnvironmentAmbienceManager.Instance?.RegisterZone(this);

    protected override void OnDisabled()
    {
        EnvironmentAmbienceManager.Instance?.UnregisterZone(this);
        StopImmediate();
    }

    public bool IsAllowedByRules(EnvironmentAmbienceManager? manager) =>
        manager != null && manager.MatchesTime(timeRule, customStartHour, customEndHour) && manager.MatchesWeather(weatherRule);

    /// Nearer is better, and each step of priority outweighs any distance. 0: out of reach.
    public float GetActivationScore(Vector3 listenerPosition)
    {
        float share = Vector3.DistanceSquared(Thing.WorldPosition, listenerPosition) / (Reach * Reach);
        return share > 1 ? 0 : 1 - share + 1000 * priority;
    }

    public void SetManagedTarget(bool active, Vector3 listenerPosition)
    {
        if (active && !wasManagedActive)
        {
            loopChancePassed = Game.Random.Between(0, 1) <= loopPlayChance;
            ScheduleOneShot();
        }
        wasManagedActive = active;
        targetDistanceWeight = active ? Weight(Vector3.Distance(Thing.WorldPosition, listenerPosition)) : 0;
    }

    float Weight(float distance)
    {
        float fades = Math.Clamp(fadeDistance, 0, Reach), full = Reach - fades;
        if (distance <= full) return 1;
        return fades <= .001f ? distance <= Reach ? 1 : 0 : Math.Clamp(1 - (distance - full) / fades, 0, 1);
    }

    public void ManagedUpdate(float deltaTime, EnvironmentAmbienceManager? manager)
    {
        currentDistanceWeight = Approach.Steadily(currentDistanceWeight, targetDistanceWeight, Math.Max(manager?.GetZoneFadeSpeed() ?? usualFadeSpeed, .01f) * deltaTime);
        PlayLoop();
        PlayOneShots(manager);
    }
}
