namespace Roadmirth.Game.Environment;

/// The clock of the drive, and the light that goes with it. Clouds, seasons and time skips are still to come.
[Single(Second.RemovesItself), Order(-100)]
public sealed class TimeManager : Component
{
    /// Game minutes for each second of driving.
    const float pace = 1, sunrise = 6, sunset = 18, firstHour = 10;
    const float never = 10; // minutes: what a new player record says
    float shown = -1;

    public static TimeManager? Instance => GameHost.Single<TimeManager>();

    /// Since the first day began.
    public float currentGameMinutes { get; private set; } = firstHour * 60;
    public float Hour => currentGameMinutes / 60 % 24;
    public bool IsNight => Hour is < sunrise or >= sunset;
    public Signal OnSunrise { get; } = new();
    public Signal OnSunset { get; } = new();

    static WorldData? Saved => PlayerDataManager.Instance?.PlayerData?.worldData;

    protected override void OnCreated()
    {
        if (Saved is { currentGameTime: > never } saved) currentGameMinutes = saved.currentGameTime;
        SaveSystem.Writing.Listen(this, Keep);
        Shine();
    }

    void Keep() { if (Saved is { } saved) saved.currentGameTime = currentGameMinutes; }
    protected override void OnDisabled() => Keep();

    protected override void OnUpdate()
    {
        if (Shell.LoadingManager.Instance is { LoaderUI.IsShown: true }) return; // nobody drives yet
        bool wasNight = IsNight;
        currentGameMinutes += pace * Clock.Delta;
        if (wasNight != IsNight) (IsNight ? OnSunset : OnSunrise).Send();
        Shine();
    }

    /// To that hour of the present day.
    public void SetDebugHour(float hour)
    {
        bool wasNight = IsNight;
        currentGameMinutes = MathF.Floor(currentGameMinutes / 1440) * 1440 + Math.Clamp(hour, 0, 24) % 24 * 60;
        if (wasNight != IsNight) (IsNight ? OnSunset : OnSunrise).Send();
        Shine();
    }

    void Shine()
    {
        if (Math.Abs(Hour - shown) < .01f) return;
        shown = Hour;
        Daylight.Shine(Game.Stage.Air, shown);
    }
}
