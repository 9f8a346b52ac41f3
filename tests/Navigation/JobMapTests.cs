using System.Threading;
using Roadmirth.Game.Navigation;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

public sealed class JobMapTests : GameTest
{
    sealed class Page : Screen
    {
        public Page(Node map) => Content = new Layer(map.Pin(start: 100, top: 50, end: 200, bottom: 60));
    }

    [Fact]
    public void The_wheel_brings_closer_what_is_under_the_mouse()
    {
        var map = new MapView();
        var view = new MiniMapZoomPan(map);
        var canvas = new Canvas();
        canvas.Open(new Page(map));
        canvas.Layout();
        Vector2 mouse = new(820, 210), onMap = mouse - new Vector2(100, 50);
        canvas.PointerMoved(mouse);
        var place = map.Under(onMap);
        canvas.Wheel(5);
        Assert.Equal(1.5f, view.Scale, .001f);
        Assert.Equal(0, Vector2.Distance(place, map.Under(onMap)), .1f);
    }

    /// The land around the country is a large picture: only who sees it needs it.
    [Theory, InlineData(-1200, 0, true), InlineData(0, 0, true), InlineData(2400, 300, true), InlineData(-4790, 0, false), InlineData(0, 1190, false)]
    public void Where_regions_meet_they_fill_the_map(float x, float north, bool isFilled)
    {
        var map = new MapView { Pages = WorldMap.Pages, Focus = new(x, north), Zoom = 2 };
        var canvas = new Canvas();
        canvas.Open(new Page(map));
        canvas.Layout();
        Assert.True(SpinWait.SpinUntil(static () => WorldMap.Pages.All(static page => page.Picture != null), 30_000));
        Assert.Equal(isFilled, map.IsFilled);
    }

    [Fact]
    public void Icons_keep_out_of_what_words_cover()
    {
        var map = new MapView { Covered = new(0, 40, 66, 32), Zoom = 1 };
        MapMark station = new("fuel", new(0xFFFFFF)), trailer = new("trailer", new(0xFFFFFF)) { IsKept = true };
        map.Add(station);
        map.Add(trailer);
        var canvas = new Canvas();
        canvas.Open(new Page(map));
        canvas.Layout();
        station.At = trailer.At = map.Under(new(300, 20));
        map.Put(station);
        map.Put(trailer);
        Assert.Equal(0, station.Alpha);
        Assert.Equal(1, trailer.Alpha);
        Assert.True(trailer.Box.Y > 40);
        station.At = map.Under(new(300, 200));
        map.Put(station);
        Assert.Equal(1, station.Alpha);
    }
}
