using Roadmirth.Game.Environment;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Jobs;

/// A quick job begins at an hour of its own, and the clock goes on to it. Whoever takes one knows that before.
static class StartHour
{
    /// Who never drove doesn't miss any hours.
    public static bool IsMissed(float hours) => hours > 1 && PlayerDataManager.Instance is { PlayerData.missionsCompleted: > 0 };

    /// Nothing when it begins at once.
    public static Words Of(JobTerms job)
    {
        float now = TimeManager.SavedHour;
        if (!job.useStartTime || !IsMissed(TimeManager.Wait(now, job.startHour))) return default;
        return (job.startHour < now ? J.StartsTomorrow : J.Starts).With(TimeManager.Shown(GameHost.Current.Clock.Today.ToDateTime(default).AddHours(job.startHour)));
    }
}
