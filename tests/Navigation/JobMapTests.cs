/*
 * Tests the map view without a running drive: zooming, the filling of its area with region
 * pictures, and the placing of marks. Each test opens a Page on a Canvas of its own and calls
 * Layout before it asks the map for places, because the map's position and size come from there.
 * MapView.Under turns a point on the map into a place in the world, and Put then sets a mark for
 * its place; the tests compare the results in the map's or the page's units.
 */
using System.Threading;
using Roadmirth.Game.Navigation;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

public sealed class JobMapTests : GameTest
{
    sealed class Page : Screen
    {
        /// <summary>
        /// The map begins 100 from the left and 50 from the top of the page. Tests that work in
        /// page units depend on these numbers.
        /// </summary>
        public Page(Node map, params Node[] signs) => Content = new Layer([map.Pin(start: 100, top: 50, end: 200, bottom: 60), .. signs]);
    }

    [Fact]
    public void The_wheel_brings_closer_what_is_under_the_mouse()
    {
        var map = new MapView();
        var view = new MiniMapZoomPan(map);
        var canvas = new Canvas();
        canvas.Open(new Page(map));
        canvas.Layout();
        // The mouse is given in page units and Under wants map units, so the pin's offset is taken
        // off: (820, 210) becomes (720, 160).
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
        // Pictures may arrive after the layout. A page that has none after 30 seconds fails here,
        // and not as an unfilled map below.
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
        // Both marks lie at height 20, within the top 40 that words cover. Only IsKept differs:
        // the station fades out, while the trailer is moved down until it is clear.
        station.At = trailer.At = map.Under(new(300, 20));
        map.Put(station);
        map.Put(trailer);
        Assert.Equal(0, station.Alpha);
        Assert.Equal(1, trailer.Alpha);
        Assert.True(trailer.Box.Y > 40);
        // Back on open ground the station shows again, so being hidden doesn't last.
        station.At = map.Under(new(300, 200));
        map.Put(station);
        Assert.Equal(1, station.Alpha);
    }

    /// A cab's screen keeps each picture for a while.
    [Fact]
    public void A_new_icon_lies_on_its_place_at_once()
    {
        var map = new MapView { Zoom = 1 };
        var canvas = new Canvas();
        canvas.Open(new Page(map));
        canvas.Layout();
        var station = new MapMark("fuel", new(0xFFFFFF)) { At = map.Under(new(300, 200)) };
        map.Add(station);
        map.Put(station);
        // Taken before any layout has seen the new icon. If Put relied on a size that only Layout
        // supplies, the second Shift would differ and the icon would hop.
        var first = station.Shift;
        canvas.Layout();
        map.Put(station);
        Assert.Equal(station.Shift, first);
    }

    /// Wherever the goal lies: as the truck turns, its pin goes round the map's edge, and round what stands there, without a jump.
    [Fact]
    public void No_sign_on_the_map_hides_the_goal()
    {
        // Half a degree a step. The loop runs to 720 inclusive, so that the last step meets the
        // first and the circle is closed.
        const int steps = 720;
        var map = new MapView { Zoom = 1 };
        var goal = MapMark.Goal();
        goal.IsKept = true;
        map.Add(goal);
        // Both stand 8 inside the map's corners: the sign at the top right, the chip at the bottom
        // left, right on the pin's way.
        Node sign = new Layer().Size(38, 38).Pin(end: 208, top: 58), chip = new Layer().Size(90, 28).Pin(start: 108, bottom: 68);
        map.Signs = [sign, chip];
        var canvas = new Canvas();
        canvas.Open(new Page(map, sign, chip));
        canvas.Layout();
        Vector2? before = null;
        for (int i = 0; i <= steps; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / steps);
            goal.At = map.Focus + new Vector2(sin, cos) * 5000;
            map.Put(goal);
            // The box counts from the map's corner and the signs from the page's, so the map's
            // place is added before they are compared.
            var at = new Vector2(map.Place.X, map.Place.Y) + goal.Box.Center;
            // The pin's centre keeps 16 away on each side: around the sign of 38 by 38 that bars a
            // square of 70.
            foreach (var (x, y, width, height) in new[] { sign.Place, chip.Place }) Assert.False(at.X > x - 16 && at.X < x + width + 16 && at.Y > y - 16 && at.Y < y + height + 16);
            if (before is { } last) Assert.InRange(Vector2.Distance(last, at), 0, 25);
            before = at;
        }
    }
}
