namespace Roadmirth.World;

/// This part knows where the roads themselves lead: their lanes also swing out to gates and booths.
public sealed partial class RoadNetwork
{
    /// Radians, as who drives there looks.
    public float CourseAt(LanePlace place)
    {
        var link = links[place.Link];
        if (link.RoadFrom == link.RoadTo || !layouts[regions[place.Link]].Roads.TryGetValue(link.Road, out var curve)) return link.HeadingAt(place.Along);
        float at = float.Lerp(link.RoadFrom, link.RoadTo, Math.Clamp(place.Along / link.Length, 0, 1));
        return (float)(curve.At(at).Heading * Math.PI / 180) + (link.RoadTo < link.RoadFrom ? MathF.PI : 0);
    }
}
