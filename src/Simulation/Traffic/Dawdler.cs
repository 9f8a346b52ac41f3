namespace Roadmirth.Simulation;

/// Now and then somebody slow drives before the player, for him to overtake: always as fast, and slower once he is beside it. Meanwhile nobody
/// sets out towards him, or he would wait there for long. For who would rather stay behind it drives a little faster by and by, so that he doesn't notice.
sealed class Dawdler(LaneGraph graph, Occupancy occupancy, PlayerWatch player, Population population, TrafficVehicle car)
{
    const float pause = 150, patience = 40;         // seconds
    const float pace = 9, makesGap = 7.5f, letsPast = 6, waits = 4; // m/s: the last until he is near
    const float eases = .5f, hurries = .1f;         // m/s²
    float rested, held;

    public TrafficVehicle Car => car;

    /// He has passed it, or followed it until it turned off.
    public bool IsDone => player.HasLeftBehind(car) || held > 0 && population.IsHidden(car.Front);

    /// He has it before him, or soon will.
    public bool IsNear => car.Active && player.IsPresent && Vector2.DistanceSquared(player.Place, car.Front) < near * near;
    const float near = 250; // metres

    /// Where it sets out, once it's time.
    public LanePlace? Next()
    {
        if (car.Active)
        {
            if (held > 0) rested = 0; // they have met
            return null;
        }
        (held, rested) = (0, rested + TrafficFlow.ThinkSeconds);
        return rested > pause && population.NextToPass() is { } place && population.IsFree(place, car.Kind) ? place : null;
    }

    /// True where it keeps to the verge for him.
    public bool LetsPast()
    {
        bool isPassed = player.Overtakes(car) || player.IsPresent && Vector2.Dot(player.Place - car.Front, Bearing.Forward(car.Heading)) > 0;
        bool follows = player.Follows(car);
        if (follows) held += TrafficFlow.ThinkSeconds;
        if (isPassed || follows && player.WantsPast) car.Fastest = MathF.Max(isPassed ? letsPast : makesGap, MathF.Min(pace, car.Fastest) - eases * TrafficFlow.ThinkSeconds);
        else if (held > patience) car.Fastest += hurries * TrafficFlow.ThinkSeconds;
        else if (!IsNear) car.Fastest = IsFollowed() ? float.MaxValue : waits; // or he would meet a queue
        else if (car.Fastest is < letsPast or > pace) car.Fastest = pace;
        return (held > 0 || isPassed) && HasRoom();
    }

    /// Neither in a bend nor before a junction.
    bool HasRoom()
    {
        const float ahead = 80, bends = 1 / 150f; // metres, 1/m
        var lane = graph.Links[car.Link];
        return lane.MayOvertake && lane.Length - car.Along > ahead && MathF.Abs(lane.BendAt(car.Along)) < bends;
    }

    /// By somebody who isn't behind him.
    bool IsFollowed()
    {
        const float near = 90; // metres
        float from = player.Link == car.Link && player.Front < car.Along ? MathF.Max(player.Front, car.Along - near) : car.Along - near;
        foreach (ref readonly var one in occupancy.On(car.Link)) if (one.Vehicle != car.Index && !one.Oncoming && one.Front > from && one.Front < car.Along) return true;
        return false;
    }
}
