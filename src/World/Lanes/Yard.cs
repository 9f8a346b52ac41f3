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

    readonly (Vector2 At, Vector2 Ahead)[] sales = [.. (place.Services ?? []).Where(static service => service.Kind == "PropertyBuy").Select(service => (service.At.Plan() + shift, Bearing.Forward((float)service.Heading * MathF.PI / 180)))];

    /// Near a price tag, which stands beside the lane.
    public bool IsForSale(Vector2 point)
    {
        const float near = 22; // metres
        foreach (var (tag, _) in sales) if (Vector2.Distance(tag, point) < near) return true;
        return false;
    }

    /// The way along the ground where a price tag stands, with a point for each metre, for who wants to go right there.
    public Vector2[]? UnderTag(Vector2 point)
    {
        const int first = -8, metres = 16;
        const float there = 1; // metres
        foreach (var (tag, ahead) in sales) if (Vector2.Distance(tag, point) < there) return [.. Enumerable.Range(first, metres).Select(at => tag + ahead * at)];
        return null;
    }

    /// In which a trailer stands, or wants to.
    public TrailerSpot? SpotAt(Vector2 point)
    {
        const float near = 9; // metres
        foreach (var spot in Spots) if (Vector2.Distance(spot.Middle.Plan() + shift, point) < near) return spot;
        return null;
    }

    public bool Contains(Vector2 point) => area.Contains(point.X - shift.X, point.Y - shift.Y);
}
