using System.Threading;
using System.Threading.Tasks;

namespace Roadmirth.Engine;

/// Regions are built by many hands at once: by all there are while the player waits, by half of them, and patient ones, while he plays.
public static class Crew
{
    /// For parallel work: the hands of whoever asked for it.
    public static readonly ParallelOptions Same = new() { TaskScheduler = null };
    static readonly AsyncLocal<CancellationToken> givenUp = new();

    /// The same, until their region is given up. What all regions share is built to its end: the next one counts on it.
    public static ParallelOptions OfRegion => new() { TaskScheduler = null, CancellationToken = givenUp.Value };
    static readonly PatientHands half = new(Math.Max(1, Environment.ProcessorCount / 2));
    static readonly TaskScheduler few = new ConcurrentExclusiveSchedulerPair(TaskScheduler.Default, Math.Max(1, Environment.ProcessorCount / 4)).ConcurrentScheduler;

    public static Task<T> Build<T>(Func<T> work, bool isAside, CancellationToken givenUp) => Start(() =>
    {
        Crew.givenUp.Value = givenUp;
        return work();
    }, isAside ? half : TaskScheduler.Default);

    /// Whoever plays waits for what was begun aside: as many impatient hands join in.
    public static void Help(Task work) => half.Help(work);

    /// What he may ask for at any moment: few hands, so that pictures go on, but no patient ones, or he could wait for long.
    public static void BuildAside(Action work) => Task.Factory.StartNew(work, default, TaskCreationOptions.None, few);

    /// An answer for each, in their order, by the hands of whoever asks: a parallel query would take all processors, however patient those are.
    public static R[] Each<T, R>(IEnumerable<T> all, Func<T, R> work)
    {
        T[] asked = [.. all];
        var answers = new R[asked.Length];
        Parallel.For(0, asked.Length, Same, i => answers[i] = work(asked[i]));
        return answers;
    }

    /// By the hands of whoever asks.
    public static Task<T> Start<T>(Func<T> work) => Start(work, TaskScheduler.Current);
    public static Task Start(Action work) => Task.Factory.StartNew(work, default, TaskCreationOptions.None, TaskScheduler.Current);

    static Task<T> Start<T>(Func<T> work, TaskScheduler hands) => Task.Factory.StartNew(work, default, TaskCreationOptions.None, hands);
}
