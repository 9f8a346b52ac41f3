using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Threading;
using System.Threading.Tasks;

namespace Roadmirth.Engine;

/// Threads that step back as soon as somebody else needs the processor: the next picture never waits for them.
sealed partial class PatientHands : TaskScheduler
{
    /// From 0, as all others, to 19.
    const int patience = 10;
    [ThreadStatic] static PatientHands? own;
    readonly BlockingCollection<Task> waiting = [];
    readonly int count;

    public PatientHands(int count)
    {
        this.count = count;
        for (int i = 0; i < count; i++) new Thread(Work) { IsBackground = true, Name = "region", Priority = ThreadPriority.Lowest }.Start();
    }

    void Work()
    {
        own = this;
        if (OperatingSystem.IsLinux()) StepBack(0, 0, patience); // which leaves a thread's Priority unread
        while (true) WorkOnce();
    }

    /// By itself, so that a thread that waits for the next task no longer holds the last one, and with it a whole region.
    [MethodImpl(MethodImplOptions.NoInlining)]
    void WorkOnce(int milliseconds = Timeout.Infinite)
    {
        if (waiting.TryTake(out var next, milliseconds)) TryExecuteTask(next);
    }

    /// As many others, who step back for nobody, work beside them until that is done.
    public void Help(Task until)
    {
        const int between = 10; // milliseconds
        for (int i = 0; i < count; i++)
            Task.Run(() =>
            {
                own = this;
                while (!until.IsCompleted) WorkOnce(between);
                own = null;
            });
    }

    protected override void QueueTask(Task task) => waiting.Add(task);
    protected override bool TryExecuteTaskInline(Task task, bool wasQueued) => own == this && TryExecuteTask(task);
    protected override IEnumerable<Task> GetScheduledTasks() => [.. waiting];

    /// Of the calling thread.
    [LibraryImport("libc", EntryPoint = "setpriority")]
    private static partial int StepBack(int which, uint who, int patience);
}
