using Roadmirth.Simulation;

namespace Roadmirth.Game.Navigation;

/// How far it still is to where a job's trailer is wanted, as the navigator's route says.
public sealed class RouteDistanceTracker : Component
{
    public Live<int> Metres { get; } = new(0);
    public bool IsTracking { get; private set; }

    public void StartDistanceCalculation(Thing? destination)
    {
        if (destination == null) Game.Log.Error("[RouteDistanceTracker] There is no destination.");
        else IsTracking = true;
    }

    public void StopDistanceCalculation() => (IsTracking, Metres.Now) = (false, 0);

    protected override void OnUpdate()
    {
        if (IsTracking && RoadNavigator.Instance is { } navigator) Metres.Now = navigator.Metres.Now;
    }
}
