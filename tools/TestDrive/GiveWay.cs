namespace Roadmirth.TestDrive;

/// When a careful driver waits before a junction: at red, and for whoever goes first, up to his patience.
public sealed class GiveWay(TrafficFlow traffic, TrafficVehicle self)
{
    const float looks = 25, patient = 12, brakes = 2.5f, goes = 4; // metres, seconds, m/s², m/s
    readonly Link[] links = traffic.Graph.Links;
    float patience;
    bool waits;

    /// Asked ten times a second for the way that he will take, so many metres ahead. Crowded: somebody is where he has to swing.
    public bool IsAsked(Link link, float distance, float speed, bool isCrowded = false)
    {
        var area = traffic.Graph.Areas[link.Area];
        if (distance < speed * speed / (2 * brakes)) return false;
        if (traffic.Rights.IsShut(area.Id, link.Slot) || traffic.Signals[area, area.Group[link.Slot]] != Light.Green) return true;
        if (distance > looks + speed * speed / brakes && !waits) return false;
        waits = traffic.Rights.IsCrossed(area.Id, link.Slot) || traffic.Rights.MeetsLongOne(self, area, link.Slot) || patience < patient && (isCrowded || area.Rank[link.Slot] > 0 && SomebodyComes(area, link.Slot));
        patience = speed > goes ? 0 : waits && speed < 1 ? patience + TrafficFlow.ThinkSeconds : patience;
        return waits;
    }

    bool SomebodyComes(ConflictArea area, int slot)
    {
        foreach (var car in traffic.Cars)
        {
            if (!car.Active || car.Speed < 1) continue;
            float ahead = links[car.Link].Length - car.Along;
            for (int i = 0; i < car.RouteCount && ahead < 110; ahead += links[car.Route[i++]].Length)
            {
                var way = links[car.Route[i]];
                if (way.Area == area.Id && area.Rank[way.Slot] < area.Rank[slot] && area.Conflicts(way.Slot, slot) && ahead / car.Speed < 7) return true;
            }
        }
        return false;
    }
}
