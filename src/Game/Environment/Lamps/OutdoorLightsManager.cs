namespace Roadmirth.Game.Environment;

/// The one switch for all lamps outdoors: on at sunset, off at sunrise.
[Single(Second.RemovesItself)]
public sealed class OutdoorLightsManager : Component
{
    public static OutdoorLightsManager? Instance => GameHost.Single<OutdoorLightsManager>();

    public TimeManager? timeManager { get => field.IfAlive ?? TimeManager.Instance; init; }
    bool isNight, currentState;

    public bool IsNight => isNight;
    public bool AreLightsOn => currentState;
    /// Somebody switched them, whatever the hour.
    public bool IsAsked { get; private set; }
    public Signal OnOutdoorLightsOn { get; } = new();
    public Signal OnOutdoorLightsOff { get; } = new();

    protected override void OnStart()
    {
        if (timeManager is not { } clock) Game.Log.Warn("No Time manager is assigned");
        else
        {
            clock.OnSunset.Listen(this, TurnOutdoorLightOn);
            clock.OnSunrise.Listen(this, TurnOutdoorLightOff);
        }
        RefreshNightStateFromTimeManager(true);
    }

    public void TurnOutdoorLightOn() => SetNightState(true);
    public void TurnOutdoorLightOff() => SetNightState(false);
    public void UpdateLightsImmediate() => RefreshNightStateFromTimeManager(true);

    public void RefreshNightStateFromTimeManager(bool forceUpdate)
    {
        bool night = timeManager?.IsNight ?? isNight;
        if (forceUpdate || night != currentState) Turn(night);
    }

    public void SetNightState(bool nightTime)
    {
        if (nightTime == currentState) return;
        IsAsked = false;
        Turn(nightTime);
    }

    public void DebugToggleLights()
    {
        IsAsked = true;
        Turn(!isNight);
    }

    public void ReplayCurrentState() => (currentState ? OnOutdoorLightsOn : OnOutdoorLightsOff).Send();

    void Turn(bool night)
    {
        isNight = currentState = night;
        Game.Log.Info($"[OutdoorLightsManager] Turning lights {(night ? "ON" : "OFF")}.");
        ReplayCurrentState();
    }
}
