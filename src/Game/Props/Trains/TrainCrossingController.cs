/*
 * Counts the holds on one crossing and passes a change on to the crossing and its listeners only
 * when the count leaves zero or comes back to it.
 */
using Roadmirth.Simulation;

namespace Roadmirth.Game.Props;

/// One level crossing: shut while anybody holds it shut. What it then does is the crossing's own matter.
public sealed class TrainCrossingController : Component
{
    public required LevelCrossing crossing { get => field.IfAlive!; init; }
    public Signal onClose { get; } = new();
    public Signal onOpen { get; } = new();
    public bool debugLogs { get; init; }
    public int ActiveTrainCount { get; private set; }
    public bool IsClosed { get; private set; }

    public void CloseCrossing() => Hold(ActiveTrainCount + 1);
    public void OpenCrossing() => Hold(Math.Max(0, ActiveTrainCount - 1));

    public void SetTrainActive(bool active)
    {
        if (active) CloseCrossing();
        else OpenCrossing();
    }

    public void ForceOpenCrossing() => Hold(0);
    /// <summary>
    /// Overwrites the count instead of adding to it: three earlier holds become one, so a single
    /// OpenCrossing afterwards opens the road.
    /// </summary>
    public void ForceClosedFromZone() => Hold(1);

    void Hold(int trains)
    {
        ActiveTrainCount = trains;
        // From 1 hold to 2 only the count changes, as the road is shut already.
        if (IsClosed == trains > 0) return;
        IsClosed = trains > 0;
        crossing?.Close(IsClosed);
        (IsClosed ? onClose : onOpen).Send();
        if (debugLogs) Game.Log.Info($"[TrainCrossingController] {Thing.Name} closed={IsClosed}, activeTrainCount={ActiveTrainCount}");
    }
}
