using Roadmirth.Game.Drive;
using Roadmirth.Game.Props;

namespace Roadmirth.TestDrive;

/// A player who holds W while his GPS leads him from yard to yard, and presses A or D only when he is asked, or also steers along in
/// bends and passes whoever is slow; or a learner's hands steer.
[Order(-200_000)]
public sealed class GuidedDriver(VehicleController truck, Thing region, Place[] places, Chance chance) : Component
{
    const float there = 25, patience = 60, ahead = 30; // metres, seconds, metres
    const float taps = .3f, turns = 3, again = 2; // seconds
    const float sees = .5f, slow = 10; // seconds, m/s
    readonly HeldKeys keys = new(truck.Game);
    public bool Steers { get; init; }
    public Learner? Hands { get => field.IfAlive; init; }
    float bends, follows;
    float stands, presses, since = again;
    TurnWay answer;

    protected override void OnUpdate()
    {
        (truck.Input.ReadsPlayer, truck.Brakes.Handbrake) = (true, 0);
        keys.Hold(Scan.W, Hands is not { BacksUp: true });
        keys.Hold(Scan.S, Hands is { BacksUp: true });
        if (RoadNavigator.Instance is not { KnowsRoads: true } navigator) return;
        since += Clock.Delta;
        if (navigator is { Asks: { } way, AsksIn: < there }) (answer, since, presses) = (way, 0, turns);
        else if (navigator.MissesHands && since > again) (answer, since, presses) = (TurnWay.Left, 0, taps);
        int side = Hands != null ? Hands.Key : since < presses ? answer == TurnWay.Left ? -1 : 1 : Steers ? Steer(navigator) : 0;
        keys.Hold(Scan.A, side < 0);
        keys.Hold(Scan.D, side > 0);
        CheckpostController.Instance?.OnVerifyClicked();
        stands = truck.Speed < .3f ? stands + Clock.Delta : 0;
        if (navigator.Target.Now == null || navigator.IsInYard && navigator.Metres.Now < there) navigator.SetTarget(region.ToWorld(places[chance.Index(places.Length)].Middle));
        if (stands > patience || truck.Flip.IsFlipped) Tow(navigator);
    }

    int Steer(RoadNavigator navigator)
    {
        bends = navigator.Bend != 0 ? bends + Clock.Delta : 0;
        follows = truck.Speed < slow && navigator.CanPass(truck) ? follows + Clock.Delta : 0;
        return follows > sees ? -1 : bends > sees ? navigator.Bend : 0;
    }

    void Tow(RoadNavigator navigator)
    {
        stands = 0;
        Vector3[] way = [.. navigator.WayBeside(truck.Thing.WorldPosition, truck.Thing.Forward, 0, ahead)];
        if (way.Length > 1) VehicleRecoveryManager.Instance!.ResetPositionToPose(way[^1], Turns.Looking(way[^1] - way[^2]));
    }
}
