using System.Diagnostics;
using System.Threading;
using System.Threading.Tasks;
using Roadmirth.World;

namespace Roadmirth.Game.Drive;

/// A region that is being built, and how far that is.
sealed class RegionBuilding
{
    /// Between two reports it seems to go on by such a part of the rest, ever slower: one may take long on a busy machine.
    const float between = .2f, slows = 4; // seconds
    readonly Task<Region> work;
    long begun = Stopwatch.GetTimestamp(), told = Stopwatch.GetTimestamp();
    volatile float done;
    readonly CancellationTokenSource givenUp = new();

    bool isHurried;

    /// By patient hands, which step back for everybody else.
    public bool IsAside { get; }

    public RegionBuilding(RegionRecord record, RegionUse use, int visit, bool isAside) => (IsAside, work) = (isAside, Crew.Build(() =>
    {
        Volatile.Write(ref begun, Stopwatch.GetTimestamp());
        var others = Crew.Start(() => Parallel.Invoke(Crew.Same, () => Props.RegionScenes.Prepare(record.Id, visit), () => Props.RegionTrains.Prepare(record.Id), () => Props.Worksites.Prepare(record)));
        var region = new Region(record, use, report: Report);
        others.Wait();
        return region;
    }, isAside, givenUp.Token));

    void Report(float share)
    {
        givenUp.Token.ThrowIfCancellationRequested();
        Volatile.Write(ref told, Stopwatch.GetTimestamp());
        done = share;
    }

    public bool IsOver => work.IsCompleted;
    public Region Region => work.Result;

    /// Whether it is over by then.
    public bool Wait(int milliseconds = Timeout.Infinite) => Task.WaitAny([work], milliseconds) == 0;

    /// From 0 to 1.
    public float Share
    {
        get
        {
            float share = done;
            return IsOver ? 1 : share + (1 - share) * between * (1 - MathF.Exp(-Since(ref told) / slows));
        }
    }

    /// At the pace so far.
    public float SecondsLeft => IsOver ? 0 : done is > 0 and var share ? Since(ref begun) * (1 - share) / share : float.PositiveInfinity;

    static float Since(ref long moment) => (float)Stopwatch.GetElapsedTime(Volatile.Read(ref moment)).TotalSeconds;

    /// He waits for it behind a cover, where no picture can be late.
    public void Hurry()
    {
        if (IsAside && !Interlocked.Exchange(ref isHurried, true)) Crew.Help(work);
    }

    /// Nobody wants it any more: whoever still builds it stops.
    public void GiveUp() => givenUp.Cancel();
}
