/*
 * Keeps global layers and registered zones in tune with the listener, the hour and the weather.
 * Each frame the layers are applied and every zone gets its `ManagedUpdate`; at each `updateTick`
 * the zones are scored from where the listener stands, and the best few get a weight to fade to
 * while the others get 0. Zones register themselves when they are enabled or started, and
 * `OnStart` gathers those already running. In return they ask here for fade speed, hour, weather
 * and leave to play a one-shot. The candidate list is scratch space, filled and emptied within one
 * evaluation.
 */
namespace Roadmirth.Game.Environment;

/// Mixes what the world sounds like around the player: layers that are everywhere, and the few places that matter most.
[Single(Second.RemovesItsObject)]
public sealed class EnvironmentAmbienceManager : Component
{
    /// <summary>
    /// The hour that is assumed while there is no clock; with the default day of 6 to 18 it counts
    /// as day.
    /// </summary>
    const float noon = 12;
    readonly Group<EnvironmentAmbienceZone> zones = new();
    readonly List<(float Score, EnvironmentAmbienceZone Zone)> candidates = [];
    Thing? listenerTransform { get => field.IfAlive; set; }
    float zoneTickTimer, listenerRefreshTimer;
    bool subscribedToTimeEvents;

    public static EnvironmentAmbienceManager? Instance => GameHost.Single<EnvironmentAmbienceManager>();

    public float dayStartHour { get; init; } = 6;
    public float dayEndHour { get; init; } = 18;
    public IReadOnlyList<EnvironmentGlobalAmbienceLayer> globalLayers { get; init; } = [];
    public float globalFadeSpeed { get; init; } = .7f;
    public float updateTick { get; init; } = .5f;
    public int maxActiveZones { get; init; } = 3;
    public int maxSimultaneousOneShots { get; init; } = 4;
    public float zoneFadeSpeed { get; init; } = 1.5f;
    public Thing? listenerOverride { get => field.IfAlive; set; }
    public float listenerRefreshInterval { get; init; } = 2;
    public bool logZoneRegistration { get; init; }

    protected override void OnCreated()
    {
        Game.Sound.Group(SoundGroup.World).Volume = SoundGroup.OnTheRoad;
        var parent = Thing.Add(new Thing("GlobalAmbienceSources"));
        for (int i = 0; i < globalLayers.Count; i++) globalLayers[i].Create(parent, i);
    }

    protected override void OnStart()
    {
        Subscribe();
        var known = new List<EnvironmentAmbienceZone>();
        Game.All(known);
        // A zone enabled before this manager existed found no `Instance` to register with, so it
        // is picked up here.
        foreach (var zone in known) if (zone.IsRunning) RegisterZone(zone);
        ForceEvaluateZones();
    }

    /// A new hour is heard at once.
    void Subscribe()
    {
        // `OnUpdate` comes back here each frame until there is a clock; the flag then keeps the
        // handlers from being attached twice.
        if (subscribedToTimeEvents || TimeManager.Instance is not { } clock) return;
        subscribedToTimeEvents = true;
        clock.OnSunrise.Listen(this, Refresh);
        clock.OnSunset.Listen(this, Refresh);
        clock.OnHourChange.Listen(this, Refresh);
    }

    void Refresh()
    {
        foreach (var layer in globalLayers) layer.Apply(this, 0);
        ForceEvaluateZones();
    }

    protected override void OnUpdate()
    {
        Subscribe();
        UpdateListener(false);
        for (int i = 0; i < globalLayers.Count; i++) globalLayers[i].Apply(this, Math.Max(globalFadeSpeed, .01f) * Clock.Delta);
        // The timer restarts from 0, so one long frame leads to one evaluation, not to several in
        // a row.
        if ((zoneTickTimer += Clock.Delta) >= updateTick)
        {
            zoneTickTimer = 0;
            EvaluateZones();
        }
        // Zones that were not chosen need this too: it is what fades them down and finally stops
        // their loop.
        foreach (var zone in zones) zone.ManagedUpdate(Clock.Delta, this);
    }

    // ---- Who is near enough ----

    public void RegisterZone(EnvironmentAmbienceZone zone)
    {
        // A zone calls from both its `OnEnabled` and its `OnStart`. Held twice, it would fade at
        // double speed and count twice against the one-shot limit.
        foreach (var known in zones) if (known == zone) return;
        zones.Add(zone);
        if (logZoneRegistration) Game.Log.Info($"[EnvironmentAmbienceManager] Registered zone '{zone.Thing.Name}'.");
    }

    public void UnregisterZone(EnvironmentAmbienceZone zone)
    {
        zones.Remove(zone);
        // Once it has left the group no update reaches it, so it could not fade out any more and
        // has to stop at once.
        zone.StopImmediate();
        if (logZoneRegistration) Game.Log.Info($"[EnvironmentAmbienceManager] Unregistered zone '{zone.Thing.Name}'.");
    }

    public void ForceEvaluateZones()
    {
        UpdateListener(true);
        EvaluateZones();
    }

    void UpdateListener(bool isForced)
    {
        if (listenerOverride is { } chosen) { listenerTransform = chosen; return; }
        listenerRefreshTimer -= Clock.Delta;
        // A listener that is gone reads as null and is replaced without waiting for the interval
        // to run out.
        if (!isForced && listenerTransform != null && listenerRefreshTimer > 0) return;
        listenerRefreshTimer = Math.Max(listenerRefreshInterval, .1f);
        listenerTransform = Game.Stage.Eye?.Thing;
    }

    void EvaluateZones()
    {
        candidates.Clear();
        if (listenerTransform is not { } listener) { SilenceAll(); return; }
        var ears = listener.WorldPosition;
        // Only scores above 0 compete: 0 means out of reach, and a negative priority also puts a
        // zone below it.
        foreach (var zone in zones)
            if (zone.IsRunning && zone.HasPlayableAudio && zone.IsAllowedByRules(this) && zone.GetActivationScore(ears) is > 0 and var score)
                candidates.Add((score, zone));
        candidates.Sort(static (a, b) => b.Score.CompareTo(a.Score));
        // With a limit of 3 and five candidates the last two go. A negative limit counts as 0.
        if (candidates.Count > maxActiveZones) candidates.RemoveRange(Math.Max(0, maxActiveZones), candidates.Count - Math.Max(0, maxActiveZones));
        // Those left out must be told as well: it sets their target to 0 and lets the next choice
        // count as a new one, with new draws.
        foreach (var zone in zones) zone.SetManagedTarget(IsChosen(zone), ears);
        candidates.Clear();
    }

    bool IsChosen(EnvironmentAmbienceZone zone)
    {
        foreach (var (_, chosen) in candidates) if (chosen == zone) return true;
        return false;
    }

    void SilenceAll() { foreach (var zone in zones) zone.SetManagedTarget(false, default); }

    /// The world is about to go.
    public void ClearSceneReferences()
    {
        // Only targets drop to 0 here, so what sounds still fades through later updates. An
        // override stays set and is taken up again at the next update.
        listenerTransform = null;
        SilenceAll();
    }

    // ---- What zones ask ----

    public bool CanPlayOneShot()
    {
        // Counts zones that are fading out too, as their last one-shot can still be playing.
        int playing = 0;
        foreach (var zone in zones) if (zone.IsOneShotPlaying) playing++;
        return playing < maxSimultaneousOneShots;
    }

    public float GetZoneFadeSpeed() => zoneFadeSpeed;
    /// <summary>
    /// Minutes may run past one day: 1500 become hour 25, which wraps to 1.
    /// </summary>
    public float GetCurrentHour() => TimeManager.Instance is { } clock ? EnvironmentAmbienceRules.OfDay(clock.currentGameMinutes / 60) : noon;
    /// <summary>
    /// With no weather manager it is sunny, so zones that ask for rain stay silent.
    /// </summary>
    public WeatherType GetCurrentWeather() => WeatherManager.Instance?.currentWeather ?? WeatherType.Sunny;

    public bool MatchesTime(EnvironmentTimeRule rule, float customStartHour, float customEndHour) =>
        EnvironmentAmbienceRules.MatchesTime(rule, GetCurrentHour(), dayStartHour, dayEndHour, customStartHour, customEndHour);

    public bool MatchesWeather(EnvironmentWeatherRule rule) => EnvironmentAmbienceRules.MatchesWeather(rule, GetCurrentWeather());
}
