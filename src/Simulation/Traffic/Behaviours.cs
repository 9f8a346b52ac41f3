namespace Roadmirth.Simulation;

/// What a behaviour asks of a car.
public readonly record struct BehaviourResult(int Priority, bool Forward = true)
{
    /// m/s.
    public float AllowedSpeed { get; init; }
    /// Share of the strongest brake.
    public float Brake { get; init; }
    /// This was the last time.
    public bool Done { get; init; }
}

/// Takes a car over for a while. Of several, the result with the highest priority counts.
public abstract class TrafficBehaviour
{
    public abstract BehaviourResult Execute(TrafficVehicle car, float seconds);
}

/// Brakes fully and stays.
public class HoldStill : TrafficBehaviour
{
    public override BehaviourResult Execute(TrafficVehicle car, float seconds) => new(Priority: 1) { Brake = 1 };
}

/// Stays where it hit the player's rig. It may still back off, to let him go, and get away from him when he pushes it.
public sealed class HoldForPlayerRig : HoldStill
{
    public override BehaviourResult Execute(TrafficVehicle car, float seconds) => car.Retreats || car.MakesWay > 0 || car.Hurries > 0 ? default : base.Execute(car, seconds);
}

/// Backs off a few metres.
public sealed class Reverse(float metres = 5) : TrafficBehaviour
{
    const float speed = 1.2f;
    float left = metres;

    public override BehaviourResult Execute(TrafficVehicle car, float seconds)
    {
        left -= speed * seconds;
        return new(Priority: 2, Forward: false) { AllowedSpeed = speed, Done = left <= 0 };
    }
}
