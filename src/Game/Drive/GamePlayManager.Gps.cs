using Roadmirth.Simulation;

namespace Roadmirth.Game.Drive;

/// Where the navigator leads. A target that the player has set by hand wins over the job's.
public sealed partial class GamePlayManager
{
    static RoadNavigator? Navigator => RoadNavigator.Instance;

    public Thing? DebugGpsDestination { get => field.IfAlive; private set; }
    public bool HasDebugGpsDestination => DebugGpsDestination != null;

    void Lead(Thing to, TargetIcon icon)
    {
        if (Navigator is not { } navigator) return;
        navigator.Icon = icon;
        navigator.SetTarget(to.WorldPosition);
    }

    public void StopGpsNavigation() => Navigator?.Stop();

    /// The world moved: the same target, where it is now.
    public void UpdateGpsTargetPointToDestination()
    {
        if (IsJobActive && !RefreshDebugGpsDestination() && destinationPos is { } destination) Navigator?.SetTarget(destination.WorldPosition);
    }

    public void UpdateGpsTargetPointToTrailer()
    {
        if (IsJobActive && !RefreshDebugGpsDestination() && activeTrailer is { } trailer) Navigator?.SetTarget(trailer.WorldPosition);
    }

    public bool RefreshDebugGpsDestination()
    {
        if (DebugGpsDestination is not { } target || Navigator == null) return false;
        Lead(target, TargetIcon.Destination);
        return true;
    }

    public bool TryGetDestinationPosition(out Vector3 position)
    {
        var target = DebugGpsDestination ?? (IsJobActive ? destinationPos : null);
        position = target?.WorldPosition ?? default;
        return target != null;
    }

    public bool TryGetWaitingTrailerPosition(out Vector3 position)
    {
        bool waits = IsJobActive && !HasDebugGpsDestination && !isTrailerAttached && activeTrailer != null;
        position = waits ? activeTrailer!.WorldPosition : default;
        return waits;
    }

    /// The message says what came of it.
    public bool TrySetDebugGpsDestination(Thing? destination, bool allowActiveJobOverride, out string message)
    {
        message = destination == null ? "GPS test destination is missing."
            : IsJobActive && !allowActiveJobOverride ? "A real job is active. Enable the debug override to replace its GPS target."
            : Navigator == null ? "GPS Navigator reference is missing." : "";
        if (message != "") return false;
        DebugGpsDestination = destination;
        Lead(destination!, TargetIcon.Destination);
        message = $"GPS test target set to '{destination!.Name}'.";
        return true;
    }

    public void ClearDebugGpsDestination()
    {
        DebugGpsDestination = null;
        if (!IsJobActive) StopGpsNavigation();
        else if (activeTrailer is { } trailer && trailer.Get<Kingpin>() is not { IsAttached: true }) Lead(trailer, TargetIcon.Trailer); // he may have left it for a pump
        else if (destinationPos is { } destination) Lead(destination, TargetIcon.Destination);
    }
}
