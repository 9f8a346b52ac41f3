using Roadmirth.World;

namespace Roadmirth.Simulation;

/// Hardly anybody remembers to switch his indicator off where no corner does it for him: after he has passed somebody, or given up a turn.
sealed class IndicatorReset(RoadNetwork roads)
{
    const float beside = 2, back = 1; // metres to the left of his lane
    const float forgets = 20, rolls = 1.4f; // seconds, m/s
    const float soon = 150; // metres: he may still mean that street
    int shown;
    float driven;
    bool wasBeside;

    public void Advance(VehicleController truck, LanePlace? lane, float left, bool turns, float seconds)
    {
        int shows = truck.Lights.Shows;
        if (shows != shown) (shown, driven) = (shows, 0);
        if (lane is not { } his || turns || roads[his.Link].Kind == LinkKind.Yard) (driven, wasBeside) = (0, false);
        else if (truck.SignedSpeed > rolls)
        {
            bool isBack = wasBeside && left < back;
            wasBeside = left > beside || wasBeside && !isBack;
            driven = wasBeside ? 0 : driven + seconds;
            if (shows != 0 && (isBack || driven > forgets && !roads.HasTurnOff(his, soon, shows > 0 ? TurnWay.Right : TurnWay.Left))) truck.Lights.Shows = 0;
        }
    }
}
