/*
 * Holds the map's texts as shared Words, each made from its key by Words.Of, so that the pause
 * map's toggle button and the pop-up take their labels from one place.
 */
namespace Roadmirth.Game.Navigation;

/// The words of the maps.
static class M
{
    public static readonly Words
        World = Words.Of("map.world"), Area = Words.Of("map.area"), SetGps = Words.Of("map.gps"), ClearGps = Words.Of("map.gps.clear"), NoGps = Words.Of("map.gps.clear.go"), Busy = Words.Of("map.busy"),
        Wheel = Words.Of("map.wheel"), KeyZoom = Words.Of("map.zoom"), KeyPlaces = Words.Of("map.places"), KeyOpen = Words.Of("map.open"),
        KeyWorld = Words.Of("map.keys.world"), KeyArea = Words.Of("map.keys.area"), KeyMenu = Words.Of("map.keys.menu"), KeyMap = Words.Of("control.map");
}
