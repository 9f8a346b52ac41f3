namespace Roadmirth.Game.Environment;

/// The hour as developers and jobs set it: 1 is midnight, 24 is 23 o'clock.
public sealed partial class TimeManager
{
    float lastDebugHour;

    public bool useDebugTime { get; set; }
    /// The slider follows the clock instead of leading it.
    public bool useRealTime { get; set; }
    public float Hour { get; set; } = 12;
    public float DebugHour => Hour;

    /// On from the clock, past midnight too.
    public void IncrementHour(int hours)
    {
        double minutes = service.GetTotalMinutes() + hours * 60;
        int days = (int)(Math.Floor(minutes / 1440) - Math.Floor(service.GetTotalMinutes() / 1440));
        service.SetTotalMinutes(minutes);
        service.SetDay(currentDay + days);
        ShowTime();
        FollowClock();
        sky?.ForceRefresh();
    }

    public void SetDebugHour(float hour)
    {
        Hour = lastDebugHour = Math.Clamp(hour, 1, 24);
        SetTime((Hour - 1) * 60);
        Game.Log.Info(string.Create(System.Globalization.CultureInfo.InvariantCulture, $"[TimeManager] Debug hour set to {CurrentTime:hh:mm tt}"));
    }

    /// Hours from one to the next time that it is the other, from 0 to 24. None when it was that a moment ago: nobody waits a day for it to come again.
    public static float Wait(float now, float hour) => Cycle.Wrap(now - hour, 24) < 2 ? 0 : Cycle.Wrap(hour - now, 24);

    public bool IsAbout(float hour) => Wait((float)(service.GetTotalMinutes() / 60 % 24), hour) == 0;

    /// The next time that it is this hour, from 0 to 24: a job that begins in the morning begins tomorrow, not before the last one ended.
    /// True if that is another day.
    public bool GoOnTo(float hour)
    {
        double before = service.GetTotalMinutes();
        SetDebugHour(hour % 24 + 1); // which counts from midnight as 1
        bool isTomorrow = service.GetTotalMinutes() < Math.Floor(before);
        if (isTomorrow)
        {
            service.SetDay(currentDay + 1);
            service.SetTotalMinutes(service.GetTotalMinutes() + 1440);
            ShowTime();
        }
        Jumped.Send();
        return isTomorrow;
    }

    void SetTime(float minutes)
    {
        service.SetTime((int)minutes / 60, (int)minutes % 60);
        ShowTime();
        sky?.ForceRefresh();
    }

    void FollowClock() => Hour = lastDebugHour = service.CurrentTime.Hour;

    void FollowSlider()
    {
        if (useRealTime) Hour = lastDebugHour = Math.Clamp((float)(int)(service.GetTotalMinutes() % 1440) / 60, 0, 23);
        else if (Hour != lastDebugHour)
        {
            lastDebugHour = Hour;
            SetTime(Math.Clamp(Hour - 1, 0, 23) * 60);
        }
    }
}
