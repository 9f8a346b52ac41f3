using Roadmirth.Game.Drive;
using Roadmirth.Game.Props;

namespace Roadmirth.TestDrive;

/// A player who holds W while his GPS leads him from yard to yard, and touches A or D only when he is asked.
[Order(-200_000)]
public sealed class GuidedDriver(VehicleController truck, Thing region, Place[] places, Chance chance) : Component
{
    const float there = 25, patience = 60, ahead = 30; // metres, seconds, metres
    const float taps = .3f, again = 2; // seconds
    readonly HeldKeys keys = new(truck.Game);
    float stands, since = again;
    TurnWay answer;

    protected override void OnUpdate()
    {
        (truck.Input.ReadsPlayer, truck.Brakes.Handbrake) = (true, 0);
        keys.Hold(Scan.W, true);
        if (RoadNavigator.Instance is not { KnowsRoads: true } navigator) return;
        since += Clock.Delta;
        if (navigator.Asks is { } way && since > again) (answer, since) = (way, 0);
        keys.Hold(Scan.A, answer == TurnWay.Left && since < taps);
        keys.Hold(Scan.D, answer == TurnWay.Right && since < taps);
        CheckpostController.Instance?.OnVerifyClicked();
        stands = truck.Speed < .3f ? stands + Clock.Delta : 0;
        if (navigator.Target.Now == null || navigator.IsInYard && navigator.Metres.Now < there) navigator.SetTarget(region.ToWorld(places[chance.Index(places.Length)].Middle));
        if (stands > patience || truck.Flip.IsFlipped) Tow(navigator);
    }

    void Tow(RoadNavigator navigator)
    {
        stands = 0;
        Vector3[] way = [.. navigator.WayBeside(truck.Thing.WorldPosition, truck.Thing.Forward, 0, ahead)];
        if (way.Length > 1) VehicleRecoveryManager.Instance!.ResetPositionToPose(way[^1], Turns.Looking(way[^1] - way[^2]));
    }
}
