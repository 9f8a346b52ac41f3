namespace Roadmirth.Game.Shell;

/// Shines as long as one of its signals is active.
public sealed class UIShineSignalReceiver(params IReadOnlyList<string> signalKeys) : UIShineAnimator
{
    protected override void OnAttached()
    {
        UIShineSignalBus.OnSignalChanged.Listen(this, change => { if (signalKeys.Contains(change.Key)) Refresh(); });
        Refresh();
    }

    void Refresh()
    {
        if (signalKeys.Any(UIShineSignalBus.IsActive)) Play();
        else StopAndReset();
    }
}
