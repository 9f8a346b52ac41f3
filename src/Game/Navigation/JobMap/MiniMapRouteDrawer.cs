using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Game.Navigation;

/// Draws a route on the map point by point: first the pin of its start, last that of its end.
public sealed class MiniMapRouteDrawer(MapView map)
{
    const float tolerance = 12; // metres: bends that the map shows, no more

    /// Seconds.
    public float drawSpeed { get; init; } = .02f;
    public float originPinDelay { get; init; } = .1f;
    public float destinationPinDelay { get; init; } = .1f;

    public Vector2? OriginPin { get; private set; }
    public Vector2? DestinationPin { get; private set; }

    public void DrawUILine(IReadOnlyList<Vector2> waypoints)
    {
        ClearRoute();
        if (waypoints.Count < 2) return;
        Vector2[] line = [.. Thinning.Of(waypoints, tolerance).Select(i => waypoints[i])];
        OriginPin = line[0];
        float drawing = line.Length * drawSpeed, all = originPinDelay + drawing + destinationPinDelay;
        map.Animate(all, t =>
        {
            float time = t * all - originPinDelay;
            if (time >= 0) map.Show(line[..Math.Clamp((int)(time / drawSpeed) + 1, 1, line.Length)]);
            if (t >= 1) DestinationPin = line[^1];
        }, ease: Ease.Linear);
    }

    public void ClearRoute()
    {
        map.Still();
        (OriginPin, DestinationPin) = (null, null);
        map.Show([]);
    }
}
