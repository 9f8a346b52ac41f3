using System.Diagnostics;
using Roadmirth.Game.Monetization;

namespace Roadmirth.Launcher;

/// What films do to the garage and to a drive: the longest pictures as one begins and ends, and the memory that is gone after all of them.
sealed partial class Benchmark
{
    void Watch(string where, int films)
    {
        const int seen = 90;
        var ads = AdMobManager.Instance!;
        LocalAds.Instance!.SetLimit(false);
        Wait();
        var (before, opens, runs, ends) = (Taken(), 0d, 0d, 0d);
        for (int i = 0; i < films; i++)
        {
            ads.ShowRewarded(null, null, null);
            opens = Math.Max(opens, Longest(2));
            runs = Math.Max(runs, Longest(seen));
            game.Input.Press(Scan.Escape);
            ends = Math.Max(ends, Longest(2));
            game.Input.Release(Scan.Escape);
            ends = Math.Max(ends, Wait());
        }
        Print(where + "film_opens_ms", opens);
        Print(where + "film_runs_longest_ms", runs);
        Print(where + "film_ends_longest_ms", ends);
        Print(where + "films_more_mb", Taken() - before);

        // until the next one is there
        double Wait()
        {
            double longest = Longest(warmUp);
            while (!ads.IsRewardedReady()) longest = Math.Max(longest, Longest(1));
            return longest;
        }
    }

    double Longest(int pictures)
    {
        double longest = 0;
        for (int i = 0; i < pictures; i++)
        {
            long start = Stopwatch.GetTimestamp();
            Frame(null);
            longest = Math.Max(longest, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        return longest;
    }
}
