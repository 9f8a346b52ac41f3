namespace Roadmirth.World;

/// This part knows where the line in the middle lets drivers over to the other side.
public sealed partial class RoadNetwork
{
    /// Metres, up to so many, until that line is solid, or his road comes into a town.
    public float DashedFor(LanePlace from, float most)
    {
        const float step = 8; // metres
        for (float ahead = 0; ahead < most; ahead += step)
        {
            var place = from;
            if (!GoOn(ref place, ahead) || IsSolid(place)) return ahead;
        }
        return most;
    }

    bool IsSolid(LanePlace place)
    {
        const float junction = 48; // metres from its middle
        var (link, layout) = (links[place.Link], layouts[regions[place.Link]]);
        double at = float.Lerp(link.RoadFrom, link.RoadTo, Math.Clamp(place.Along / link.Length, 0, 1));
        return layout.PavementAt(layout.RoadRecords[link.Road], at) != null || Markings.Bends(layout.Roads[link.Road], at)
            || layout.Record.Junctions.Any(one => one.Kind != JunctionKind.Gate && one.Roads.Any(end => end.Road == link.Road && Math.Abs(end.At - at) < junction));
    }
}
