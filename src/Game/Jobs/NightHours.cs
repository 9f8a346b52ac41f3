namespace Roadmirth.Game.Jobs;

/// When a delivery counts as one by night, and which jobs will end then.
public static class NightHours
{
    const int dawn = 6, dusk = 18, day = 24; // o'clock

    /// As clocks show them.
    public static string Shown => $"{At(dusk)} – {At(dawn)}";
    static string At(int hour) => Environment.TimeManager.Shown(default(DateTime).AddHours(hour));

    public static bool Contains(float hour) => Cycle.Wrap(hour, day) is < dawn or >= dusk;

    /// However briskly or slowly somebody drives. Of a job that doesn't say when it begins nobody knows it.
    public static bool EndsByNight(JobTerms job)
    {
        const float brisk = 35, slow = 12; // kilometres an hour on the game's clock, with all halts
        float soonest = job.startHour + job.totalDistanceKm / brisk, latest = job.startHour + job.totalDistanceKm / slow;
        return job.useStartTime && Contains(soonest) && Contains(latest) && latest - soonest < day - (dusk - dawn);
    }
}
