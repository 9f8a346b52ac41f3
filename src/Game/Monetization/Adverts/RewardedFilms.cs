using System.Globalization;

namespace Roadmirth.Game.Monetization;

/// How many films are at hand: two, and each that was watched comes back after a while. No restart brings it sooner.
static class RewardedFilms
{
    public static readonly TimeSpan Rest = TimeSpan.FromMinutes(20);
    /// When the two were watched last.
    static readonly string[] keys = ["RewardedFilm1", "RewardedFilm2"];

    /// Nothing when one is at hand.
    public static TimeSpan UntilNext => keys.Min(static key => Wait(key));

    /// It is written with whatever the film brings.
    public static void Take() => SaveSystem.SetString(keys.MinBy(static key => Wait(key))!, Now.Ticks.ToString(CultureInfo.InvariantCulture));

    static DateTime Now => GameHost.Current.Clock.Utc;

    /// What was watched in the future was watched by a wrong clock.
    static TimeSpan Wait(string key)
    {
        long.TryParse(SaveSystem.GetString(key), CultureInfo.InvariantCulture, out long watched);
        var since = TimeSpan.FromTicks(Now.Ticks - watched);
        return since < default(TimeSpan) || since >= Rest ? default : Rest - since;
    }
}
