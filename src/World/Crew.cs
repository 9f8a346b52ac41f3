using System.Threading.Tasks;

namespace Roadmirth.World;

/// Regions are built by many hands at once: by all there are while the player waits, by half of them while he plays.
public static class Crew
{
    /// For parallel work: the hands of whoever asked for it.
    public static readonly ParallelOptions Same = new() { TaskScheduler = null };
    static readonly TaskScheduler half = new ConcurrentExclusiveSchedulerPair(TaskScheduler.Default, Math.Max(1, Environment.ProcessorCount / 2)).ConcurrentScheduler;

    public static Task<T> Build<T>(Func<T> work, bool isAside) => Task.Factory.StartNew(work, default, TaskCreationOptions.None, isAside ? half : TaskScheduler.Default);
}
