/*
 * Draws the route map on a canvas of its own, shown on the cab's screen. Every half second of real
 * time it centres on the truck and turns against its heading, so the truck's mark stays upright.
 */
using Roadmirth.Models;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Cab;

/// The map on the dashboard. It moves twice a second, as such screens do.
[Order(20)]
public sealed class CabinMap : Component
{
    const int wide = 320, high = 200;
    const float every = .5f, zoom = .3f;

    readonly MapView map = new() { Zoom = zoom, Eye = .68f, RoadWidth = 5, RouteWidth = 7 };
    readonly MapMark truck = MapMark.Truck();
    /// <summary>
    /// Starts full, so the first update draws at once.
    /// </summary>
    float since = every;

    sealed class Page : Screen
    {
        public Page(MapView map) => Content = map;
    }

    protected override void OnCreated()
    {
        map.Add(truck);
        var canvas = new Canvas(wide, high);
        canvas.Open(new Page(map));
        Thing.Get<CabinView>()!.Screen.Showing(canvas, wide, high);
    }

    protected override void OnLateUpdate()
    {
        // The time is set back only after a place was found; until then it tries again each frame.
        if ((since += Clock.RealDelta) < every || RoadNavigator.Instance is not { } navigator || !navigator.FindPlayer(out var place, out float heading)) return;
        since = 0;
        if (NavigatorMap.Instance is { Pages: { Count: > 0 } pages }) map.Pages = pages;
        (map.Focus, map.Turn) = (place, -heading);
        (truck.At, truck.Rotation) = (place, 0);
        map.Put(truck);
        map.Show(navigator.Line);
    }
}
