namespace Roadmirth.Game.Environment;

/// Counts game time, and announces hours, sunrise and sunset.
public sealed class TimeService
{
    const int day = 1440;

    readonly TimeSettings settings;
    readonly DateTime date;
    readonly TimeSpan sunriseTime, sunsetTime;
    readonly Observable<bool> isDayTime;
    readonly Observable<int> currentHour;
    /// Since the first day began. With less precision the clock of an old save would stutter.
    double totalGameMinutes;
    int currentDay;

    /// Of the date only hour, minute and second mean anything.
    public TimeService(TimeSettings settings, DateOnly date)
    {
        (this.settings, this.date) = (settings, date.ToDateTime(default));
        (sunriseTime, sunsetTime) = (TimeSpan.FromHours(settings.sunriseHour), TimeSpan.FromHours(settings.sunsetHour));
        totalGameMinutes = settings.startHour * 60d;
        CurrentTime = this.date.AddHours((int)settings.startHour);
        isDayTime = new(IsDayTimeNow, isDay => (isDay ? OnSunrise : OnSunset).Send());
        currentHour = new(CurrentTime.Hour, _ => OnHourChange.Send());
    }

    public DateTime CurrentTime { get; private set; }
    public bool IsDayTimeNow => CurrentTime.TimeOfDay > sunriseTime && CurrentTime.TimeOfDay < sunsetTime;
    public bool IsNightTimeNow => !IsDayTimeNow;
    public Signal OnSunrise { get; } = new();
    public Signal OnSunset { get; } = new();
    public Signal OnHourChange { get; } = new();

    public double GetTotalMinutes() => totalGameMinutes;
    public int GetDay() => currentDay;
    public void SetDay(int day) => currentDay = day;

    public void UpdateTime(float deltaTime)
    {
        double before = totalGameMinutes;
        totalGameMinutes += settings.timeMultiplier * (double)deltaTime / 60;
        if (Math.Floor(totalGameMinutes / day) > Math.Floor(before / day)) currentDay++;
        Show(totalGameMinutes * 60 % 60);
        Announce();
    }

    /// Within the present day.
    public void SetTime(int hour, int minute)
    {
        totalGameMinutes = Math.Floor(totalGameMinutes / day) * day + hour * 60 + minute;
        Show(0);
        Announce();
    }

    /// Announces nothing: the next step does.
    public void SetTotalMinutes(double minutes)
    {
        totalGameMinutes = minutes;
        Show(0);
    }

    void Show(double seconds) => CurrentTime = date.AddMinutes(Math.Floor(totalGameMinutes % day)).AddSeconds(Math.Floor(seconds));

    void Announce()
    {
        isDayTime.Value = IsDayTimeNow;
        currentHour.Value = CurrentTime.Hour;
    }
}
