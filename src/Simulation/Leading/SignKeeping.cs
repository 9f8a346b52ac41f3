using Roadmirth.World;

namespace Roadmirth.Simulation;

/// In towns, before posts and round tight bends whom the truck leads drives as their signs say, and past a stop sign he only rolls. On open roads his engine may show what it can.
static class SignKeeping
{
    /// Lower ranks only do so where they turn left.
    internal const int GivesWay = 3;
    const int slow = 50; // kilometres an hour
    const float below = .96f; // in miles signs are round
    const float brakes = 1, piece = 20, over = 1; // m/s², metres, m/s: behind a sign the engine holds his speed without brakes

    /// Metres a second at which he comes to the next signs in time.
    public static float Pace(RoadNetwork roads, LanePlace lane, VehicleController truck)
    {
        truck.Limiter?.Allowed = Allowed(roads, lane);
        float pace = float.MaxValue, sees = truck.Speed * truck.Speed / (2 * brakes), nose = truck.Bounds.Max.Z;
        if (ToStop(roads, lane, sees + nose) is { } stop) pace = Braking.Pace(RollGuard.Walk, brakes, MathF.Max(0, stop - nose));
        for (float ahead = 0; ahead < sees && roads.GoOn(ref lane, piece); ahead += piece) pace = MathF.Min(pace, Braking.Pace(Allowed(roads, lane) + over, brakes, ahead));
        return pace;
    }

    /// Before a stop sign the same for who brakes himself, and has forgotten to.
    public static float Late(RoadNetwork roads, LanePlace lane, VehicleController truck)
    {
        float nose = truck.Bounds.Max.Z;
        return !truck.Input.IsReversing && ToStop(roads, lane, truck.Speed * truck.Speed / (2 * brakes) + nose) is { } stop ? Braking.Late(truck.Speed, RollGuard.Walk, MathF.Max(0, stop - nose)) : float.MaxValue;
    }

    /// Metres, up to so many, until his lane ends at a road that goes first, whichever way he takes there.
    static float? ToStop(RoadNetwork roads, LanePlace lane, float most)
    {
        const float over = .01f;
        for (float ahead = 0; ahead < most;)
        {
            float left = roads[lane.Link].Length - lane.Along + over;
            if ((ahead += left) > most) return null;
            if (HasStop(roads, lane.Link)) return ahead;
            if (!roads.GoOn(ref lane, left)) return null;
        }
        return null;
    }

    static bool HasStop(RoadNetwork roads, int link)
    {
        if (roads[link].Kind != LinkKind.Lane) return false;
        foreach (int way in roads.Ways(link)) if (roads[way].Kind == LinkKind.Turn && roads.RankOf(way) >= GivesWay) return true;
        return false;
    }

    /// As he reads it on his dial.
    static float Allowed(RoadNetwork roads, LanePlace lane) => roads.LimitAt(lane) is > 0 and <= slow and var limit ? below * limit / Dashboard.Shown : float.MaxValue;
}
