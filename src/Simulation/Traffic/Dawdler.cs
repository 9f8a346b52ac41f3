namespace Roadmirth.Simulation;

/// Now and then somebody slow drives before the player, for him to overtake. Who would rather stay behind isn't held up for long.
sealed class Dawdler(LaneGraph graph, Occupancy occupancy, PlayerWatch player, Population population, TrafficVehicle car)
{
    const float pause = 150, patience = 14, notices = 2; // seconds
    const float slow = .6f, letsPast = .28f;            // shares of what is allowed
    float rested, held;

    public TrafficVehicle Car => car;

    /// He has passed it, or it drives like everybody and nobody would miss it.
    public bool IsDone => player.HasLeftBehind(car) || car.Haste == 1 && population.IsHidden(car.Front);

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

    /// As long as others are behind it it drives as fast as they do, or he would meet a queue. True where it keeps to the verge for him.
    public bool LetsPast()
    {
        bool isPassed = player.IsPresent && (player.Overtakes(car) || Vector2.Dot(player.Place - car.Front, Bearing.Forward(car.Heading)) > 0);
        held = isPassed ? 0 : player.Follows(car) ? held + TrafficFlow.ThinkSeconds : held;
        bool hasRoom = (held > notices || isPassed) && HasRoom();
        car.Haste = held > patience || IsFollowed() ? 1 : hasRoom ? letsPast : slow;
        return hasRoom && car.Haste < 1;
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
