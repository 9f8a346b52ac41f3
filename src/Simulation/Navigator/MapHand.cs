namespace Roadmirth.Simulation;

/// How mouse and fingers move a map: one drags it, two pinch it, the wheel zooms where the pointer is.
public sealed class MapHand
{
    const float wheelStep = 1.15f;
    readonly MapView map;
    List<Vector2> before = [], now = [];

    public MapHand(MapView map)
    {
        this.map = map;
        map.Pressed = point => { PressedAt = point; before.Clear(); };
        map.Released = () => before.Clear();
        map.Dragged = _ => Move();
        map.Wheeled = (point, steps) => Zoomed?.Invoke(point, MathF.Pow(wheelStep, Math.Clamp(steps, -3, 3)));
    }

    /// Asks for another zoom about a point of the map.
    public Action<Vector2, float>? Zoomed { get; init; }
    /// The map was pushed.
    public Action? Moved { get; init; }
    public Vector2 PressedAt { get; private set; }

    /// The place under each finger stays there. A finger that comes or goes only gives a new start.
    void Move()
    {
        map.Canvas?.HeldAt(map, now);
        if (now.Count == before.Count && now.Count is 1 or 2)
        {
            Vector2 old = (before[0] + before[^1]) / 2, middle = (now[0] + now[^1]) / 2;
            map.Focus += map.Under(old) - map.Under(middle);
            Moved?.Invoke();
            if (now.Count == 2 && Vector2.Distance(before[0], before[1]) is > 1 and var apart) Zoomed?.Invoke(middle, Vector2.Distance(now[0], now[1]) / apart);
        }
        (before, now) = (now, before);
    }
}
