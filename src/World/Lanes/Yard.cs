namespace Roadmirth.World;

/// The ground of a place behind its fence, on the plan, and the lane that leads through it.
public sealed class Yard(Place place, int region, Vector2 shift, int lane)
{
    readonly Area area = new(place.Yard);

    public int Region => region;
    public int Lane => lane;
    /// From its region's own frame.
    public Vector2 Shift => shift;
    public IReadOnlyList<TrailerSpot> Spots { get; } = place.TrailerSpots ?? [];

    /// In which a trailer stands, or wants to.
    public TrailerSpot? SpotAt(Vector2 point)
    {
        const float near = 9; // metres
        foreach (var spot in Spots) if (Vector2.Distance(spot.Middle.Plan() + shift, point) < near) return spot;
        return null;
    }

    public bool Contains(Vector2 point) => area.Contains(point.X - shift.X, point.Y - shift.Y);
}
