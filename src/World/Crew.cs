using System.Threading.Tasks;

namespace Roadmirth.World;

/// Regions are built by many hands at once: by all there are while the player waits, by half of them, and patient ones, while he plays.
public static class Crew
{
    /// For parallel work: the hands of whoever asked for it.
    public static readonly ParallelOptions Same = new() { TaskScheduler = null };
    static readonly PatientHands half = new(Math.Max(1, Environment.ProcessorCount / 2));

    public static Task<T> Build<T>(Func<T> work, bool isAside) => Start(work, isAside ? half : TaskScheduler.Default);

    /// By the hands of whoever asks.
    public static Task<T> Start<T>(Func<T> work) => Start(work, TaskScheduler.Current);

    static Task<T> Start<T>(Func<T> work, TaskScheduler hands) => Task.Factory.StartNew(work, default, TaskCreationOptions.None, hands);
}
