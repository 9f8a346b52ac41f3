namespace Roadmirth.Game.Navigation;

/// What part of the country a map shows: the place in its middle, and canvas units a metre. North is above.
public readonly record struct MapFrame(Vector2 Focus, float Zoom)
{
    /// All of an area in a view of this size.
    public static MapFrame Around(Vector2 low, Vector2 high, Vector2 view) => new((low + high) / 2, MathF.Min(view.X / (high.X - low.X), view.Y / (high.Y - low.Y)));

    /// Another zoom; the place stays where it is on the map.
    public MapFrame About(Vector2 place, float zoom) => new(place + (Focus - place) * (Zoom / zoom), zoom);

    /// Never beyond the ends of an area, and in its middle where the view is larger.
    public MapFrame Within(Vector2 low, Vector2 high, Vector2 view)
    {
        var half = Vector2.Min(view / Zoom, high - low) / 2;
        return this with { Focus = Vector2.Clamp(Focus, low + half, high - half) };
    }

    /// On the way to another frame, as if a camera rose and sank: what both show hardly moves.
    public MapFrame Towards(MapFrame other, float share)
    {
        float zoom = Zoom * MathF.Pow(other.Zoom / Zoom, share);
        float way = MathF.Abs(other.Zoom / Zoom - 1) < .01f ? share : (1 / zoom - 1 / Zoom) / (1 / other.Zoom - 1 / Zoom);
        return new(Vector2.Lerp(Focus, other.Focus, way), zoom);
    }
}
