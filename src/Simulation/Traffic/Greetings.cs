namespace Roadmirth.Simulation;

/// Who blows his horn isn't alone on the road: the next driver who comes answers him.
sealed class Greetings : Component
{
    const float far = 110, near = 6, aside = 14, rests = 3; // metres, seconds
    bool wasBlown;
    double answered = double.MinValue;

    public required TrafficSimulation Traffic { get => field; init; }

    protected override void OnPhysics()
    {
        bool isBlown = Traffic.Rig.Honks;
        if (isBlown && !wasBlown && Clock.Now - answered > rests && Traffic.Player is { } player && WhoComes(player) is { } car)
        {
            answered = Clock.Now;
            car.Thing.Get<TrafficSound>()?.Greet();
        }
        wasBlown = isBlown;
    }

    /// The nearest one, while he is still before him.
    TrafficCar? WhoComes(Thing player)
    {
        var (nearest, least) = (default(TrafficCar), far);
        foreach (var (_, car) in Traffic.Cars)
        {
            if (!car.Thing.Active || car.IsAdrift || Vector3.Dot(car.Forward, player.Forward) > -.5f) continue;
            var at = player.ToLocal(car.Position);
            if (at.Z > near && at.Z < least && MathF.Abs(at.X) < aside) (nearest, least) = (car, at.Z);
        }
        return nearest;
    }
}
