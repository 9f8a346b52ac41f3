using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Environment;

/// The clock of the drive. It moves the sky, and keeps the time in the player's record.
[Single(Second.RemovesItself), Order(-100)]
public sealed partial class TimeManager : Component
{
    /// The hour of a player who never drove: his record says ten past midnight, and nobody should begin in the dark.
    public const float FirstHour = 10;
    /// An hour a second: what hides the sleeping driver counts on it.
    const float skipFactor = 150;

    int shownClockMinute = -1;
    Text? shownClockText;

    public static TimeManager? Instance => GameHost.Single<TimeManager>();

    public TimeSettings timeSettings { get; init; } = new() { startHour = FirstHour };
    /// A day takes an hour.
    public float defaultTimeMultiplier { get; init; } = WorldScale.Factor;
    public Text? timeText { get; set; }
    public bool enableTime { get; private set; } = true;

    public TimeService service { get; private set; } = null!;
    public float currentGameMinutes => (float)service.GetTotalMinutes();
    public int currentDay => service.GetDay();
    /// The frame's own: what listens to sunrise, sunset and hours still sees the time before.
    public DateTime CurrentTime { get; private set; }
    public WeatherType currentWeather => WeatherManager.ToSave;
    public bool EnableTime => enableTime;
    public bool isSkippingTime => skipsTo != null;
    public bool IsSkippingTime => isSkippingTime;
    public bool IsNight => service.IsNightTimeNow;

    public Signal OnSunrise => service.OnSunrise;
    public Signal OnSunset => service.OnSunset;
    public Signal OnHourChange => service.OnHourChange;
    /// The clock was set; nobody lived through the hours between.
    public Signal Jumped { get; } = new();

    static WorldData? Saved => PlayerDataManager.Instance?.PlayerData?.worldData;
    /// Ten past midnight on the first day is what the record of a new player says.
    static bool HasDriven(WorldData saved) => saved is not { currentGameTime: 10, currentDay: 0 };
    /// A spoilt record may say anything.
    static double Minutes(WorldData saved) => HasDriven(saved) ? Math.Max(0, saved.currentGameTime) : FirstHour * 60;

    sealed class Wish { public float? Hour; }
    /// Developers begin at this hour, from 0 to 24, whatever the record says.
    public static float? StartsAt { get => GameHost.State<Wish>().Hour; set => GameHost.State<Wish>().Hour = value; }

    /// What a scene without a clock shows, from 0 to 24: the hour at which the player last drove.
    public static float SavedHour => StartsAt ?? (Saved is { } saved ? (float)(Minutes(saved) / 60 % 24) : FirstHour);

    protected override void OnCreated()
    {
        service = new(timeSettings, Clock.Today);
        OnSunrise.Listen(this, () => Game.Log.Info("Sunrise"));
        OnSunset.Listen(this, () => Game.Log.Info("Sunset"));
        OnHourChange.Listen(this, Save);
        SaveSystem.Writing.Listen(this, Keep);
        timeSettings.timeMultiplier = defaultTimeMultiplier;
        LoadWorldTime();
        FollowClock();
        ShowTime();
    }

    void LoadWorldTime()
    {
        if (Saved is not { } saved)
        {
            Game.Log.Error("[TimeManager] No world data found, using default time.");
            return;
        }
        Game.Log.Info($"[TimeManager] Loaded Data {saved.currentGameTime} {saved.currentDay} {saved.currentWeather}");
        service.SetTotalMinutes(Minutes(saved));
        service.SetDay(saved.currentDay);
        if (StartsAt is { } hour) service.SetTotalMinutes(saved.currentDay * 1440d + hour % 24 * 60);
    }

    void Save()
    {
        var (minutes, day) = ToKeep;
        PlayerDataManager.Instance?.OnGameHourChange(minutes, day, currentWeather);
        Game.Log.Info("-------------OnHourChange---------------");
    }

    /// Whoever leaves within an hour finds the garage, and the next drive, in the same light.
    void Keep()
    {
        if (Saved is { } saved) (saved.currentGameTime, saved.currentDay) = ToKeep;
    }

    /// Hours that are being skipped are over in the record: whoever is torn out of his sleep has slept.
    (float Minutes, int Day) ToKeep => skipsTo is { } goal ? ((float)goal, currentDay + (int)(goal / 1440) - (int)(service.GetTotalMinutes() / 1440)) : (currentGameMinutes, currentDay);
    double? skipsTo;

    protected override void OnDisabled() => Keep();

    protected override void OnUpdate()
    {
        if (!enableTime || LoadingManager.Instance is { LoaderUI.IsShown: true }) return; // nobody drives yet
        service.UpdateTime(Clock.Delta);
        ShowTime();
        if (useDebugTime) FollowSlider();
    }

    void ShowTime()
    {
        RefreshText();
        CurrentTime = service.CurrentTime;
        MoveSky();
    }

    /// 12 hours and the language's word for the half of the day, where it has one.
    void RefreshText()
    {
        var now = service.CurrentTime;
        int minute = now.Hour * 60 + now.Minute;
        if (timeText is not { } text || minute == shownClockMinute && text == shownClockText) return;
        (shownClockMinute, shownClockText) = (minute, text);
        text.Words = Shown(now);
    }

    /// As all clocks show it.
    public static string Shown(DateTime time)
    {
        var culture = GameHost.Current.Texts.Culture;
        return time.ToString("hh:mm tt", culture.DateTimeFormat.AMDesignator == culture.DateTimeFormat.PMDesignator ? System.Globalization.CultureInfo.InvariantCulture : culture);
    }

    // ---- Stopping and skipping ----

    public void SetEnableTime(bool isEnabled)
    {
        enableTime = isEnabled;
        Game.Log.Info($"[TimeManager] Time progression {(isEnabled ? "enabled" : "disabled")}");
    }

    public void ToggleEnableTime() => SetEnableTime(!enableTime);

    /// Lets the clock run fast until so many hours have passed: everything that follows it takes part.
    public void SkipTime(float hours)
    {
        if (hours > 0 && !IsSkippingTime) Skip(hours);
    }

    async Routine Skip(float hours)
    {
        if (!enableTime)
        {
            Game.Log.Warn("[TimeManager] Cannot skip time while time progression is disabled.");
            return;
        }
        float usual = timeSettings.timeMultiplier;
        double target = service.GetTotalMinutes() + hours * 60d;
        try
        {
            (timeSettings.timeMultiplier, skipsTo) = (usual * skipFactor, target);
            while (service.GetTotalMinutes() < target)
            {
                if (!enableTime)
                {
                    Game.Log.Warn("[TimeManager] Time skip interrupted because time progression was disabled.");
                    break;
                }
                await NextFrame;
            }
        }
        finally { (timeSettings.timeMultiplier, skipsTo) = (usual, null); }
    }
}
