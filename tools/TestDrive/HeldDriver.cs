using Roadmirth.Game.Drive;
using Roadmirth.Game.Props;

namespace Roadmirth.TestDrive;

/// A player who never lifts his foot, and steers with two keys: what his truck doesn't do by itself, nobody does.
[Order(-200_000)]
public sealed class HeldDriver : Component
{
    const float patience = 100, far = 12; // seconds, metres
    const int ahead = 30;                 // metres

    readonly Rig rig;
    readonly KeyDriver hands;
    readonly List<Vector3> way;
    readonly HeldKeys keys;
    float stands;

    public HeldDriver(VehicleController truck, Thing region, TrafficFlow traffic, Chance chance, double metres)
    {
        way = new RoundTrip(traffic.Graph, chance).From(truck.Body.Position - region.WorldPosition, truck.Thing.Forward, metres).Way.ConvertAll(at => at + region.WorldPosition);
        (rig, keys) = (new(truck), new(truck.Game));
        hands = new(rig, [.. way], chance);
    }

    protected override void OnUpdate()
    {
        (rig.Truck.Input.ReadsPlayer, rig.Truck.Brakes.Handbrake) = (true, 0);
        hands.Step(Clock.Delta);
        float wish = rig.Truck.Input.Steering;
        keys.Hold(Scan.W, true);
        keys.Hold(Scan.A, wish < 0);
        keys.Hold(Scan.D, wish > 0);
        CheckpostController.Instance?.OnVerifyClicked();
        stands = rig.Truck.Speed < .3f ? stands + Clock.Delta : 0;
        if (MathF.Abs(hands.Off) > far || rig.Truck.Flip.IsFlipped || stands > patience) Tow();
    }

    void Tow()
    {
        stands = 0;
        int there = Math.Min(way.Count - 2, hands.At + ahead);
        VehicleRecoveryManager.Instance!.ResetPositionToPose(way[there], Turns.Looking(way[there + 1] - way[there]));
    }
}
