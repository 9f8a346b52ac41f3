/*
 * Plays the pause map in a running drive, through raw keys, gamepad, pointer and fingers, and
 * checks the selection, the pop-up, the GPS and what the navigator leads to. Most tests drive
 * first and then open the map, since its view and markers are looked up in the running game. GPS
 * and navigator are checked together: setting a place changes the navigator's target, and arriving
 * or clearing gives it back to the job, if there is one.
 */
using Roadmirth.Game.Drive;
using Roadmirth.Game.Jobs;
using Roadmirth.Game.Navigation;
using Roadmirth.Game.Shell;
using Roadmirth.Simulation;

namespace Roadmirth.Tests;

/// The map of the pause, as players use it: with keys, the mouse and fingers.
public sealed class PauseMapTests : DriveTest
{
    PauseWorldMapView Map => Game.Find<PauseWorldMapView>()!;
    /// <summary>
    /// World position to plan, plan to map units, then the map's corner on screen added and all
    /// scaled to pixels. It holds only for the present zoom and focus, so ask again once the map
    /// has moved.
    /// </summary>
    Vector2 Pixel(MapMarker place) => (new Vector2(Map.Map.OnScreen.X, Map.Map.OnScreen.Y) + Map.Map.OnMap(RoadNavigator.Instance!.ToPlan(place.Thing.WorldPosition))) * Map.Map.Canvas!.PixelsPerUnit;
    /// <summary>
    /// Throws if no marker has this id, so a renamed place fails here.
    /// </summary>
    MapMarker Place(string id) => NavigatorMap.Instance!.Markers.First(marker => marker.MapId == id);

    /// <summary>
    /// M opens the map directly; with Escape the tests open the pause itself. The half second lets
    /// it come up before the next key.
    /// </summary>
    void Open(Scan key = Scan.M)
    {
        Press(key);
        Game.Run(.5);
    }

    [Fact]
    public void The_stored_maps_show_todays_regions() =>
        Assert.True(World.MapGround.IsStored, "A region has changed, and each start would paint its map for seconds: dotnet run --project tools/JobContent maps");

    [Fact]
    public void With_keys_alone_one_is_led_to_the_nearest_place_and_back_out()
    {
        Drive();
        Open();
        // A place is selected before any arrow key was pressed, so Enter has something to open.
        Assert.NotNull(Map.SelectedPoi);
        Press(Scan.Enter);
        Assert.True(Map.Popup.Visible);
        Press(Scan.Escape); // the pop-up first
        Assert.True(!Map.Popup.Visible && GameplayModalPauseManager.Instance.IsPaused);
        var first = Map.SelectedPoi;
        Press(Scan.Right);
        Assert.NotEqual(first, Map.SelectedPoi);
        // The first Enter opens the pop-up, the second accepts it, which sets the GPS and closes
        // the pop-up.
        Press(Scan.Enter);
        Press(Scan.Enter);
        Assert.True(Map.Gps.IsSet && !Map.Popup.Visible);
        Press(Scan.Escape);
        Game.Run(.5);
        Assert.False(GameplayModalPauseManager.Instance.IsPaused);
        Assert.Equal(RoadNavigator.Instance!.ToPlan(Map.Gps.Target!.WorldPosition), RoadNavigator.Instance.Target.Now);
    }

    [Fact]
    public void A_gamepad_finds_the_choices_beside_the_map_and_the_way_back()
    {
        Drive();
        Open();
        var pause = (PausePanel)Map.View.Canvas!.Top!;
        // Focus starts on the map: the first press of North goes to Resume, the second back. Both
        // work at once, without a frame in between.
        foreach (var goal in new[] { pause.Resume, Map.View })
        {
            Game.Input.Press(Pad.North);
            Game.Input.Release(Pad.North);
            Assert.Same(goal, pause.Canvas!.Focus);
        }
    }

    /// Chosen in the garage, where no road is near.
    [Fact]
    public void The_next_drive_leads_to_a_place_for_sale()
    {
        Drive();
        NextGoal.PlaceId = "R1_PumpValley";
        Game.Run(1);
        Assert.Equal("Valley Fuel", Map.Gps.Title?.Text);
        // The target is a point near the pumps and not the marker itself, hence the 80 metres.
        Assert.InRange(Vector3.Distance(Map.Gps.Target!.WorldPosition, Place("Northfield_Pump1").Thing.WorldPosition), 0, 80);
        BackToMenu();
        Assert.Equal("R1_PumpValley", NextGoal.PlaceId); // he hasn't been there yet
        // The goal outlives the drive, so a new one sets the GPS again without any choice on the
        // map. Only clearing it by hand, as below, makes it forgotten here.
        Go();
        Game.Run(1);
        Assert.Equal("Valley Fuel", Map.Gps.Title?.Text);
        Map.Gps.Clear();
        Assert.Equal("", NextGoal.PlaceId);
    }

    /// Who can't buy the station wants to fill up there.
    [Theory, InlineData(0, ""), InlineData(60_000, "R1_PumpValley")]
    public void The_GPS_leads_past_the_pumps_only_who_can_buy_them(int money, string goal)
    {
        Drive();
        // The level is the same in both cases, so money alone decides. The GPS leads there either
        // way; only a buyer's place is also kept as the next goal.
        PlayerDataManager.Instance!.PlayerData.profile.currentLevel = 12;
        PlayerEconomyManager.Instance!.AddMoney(money, notify: false, playSound: false);
        Assert.True(Map.Gps.Lead(Place("Northfield_Pump1")));
        Assert.Equal(goal, NextGoal.PlaceId);
    }

    [Fact]
    public void A_drag_is_no_click_and_the_wheel_brings_closer_what_lies_under_the_mouse()
    {
        Drive();
        Open(Scan.Escape);
        // Switches from the region's map to the world map.
        Press(Scan.F);
        Game.Run(1);
        Assert.True(Map.IsShown);
        var place = Place("Goldacre_Garage1");
        var at = Pixel(place);
        Game.Input.PointerMoved(at);
        // The mouse rests while the wheel turns in four steps, each with time to take effect. The
        // place may drift by 3 pixels at most.
        for (int i = 0; i < 4; i++) { Game.Input.Wheel(3); Game.Run(.05); }
        Assert.InRange(Vector2.Distance(at, Pixel(place)), 0, 3);
        // Pressed right on a place and let go 90 pixels further: without a check of the way moved,
        // this would open the pop-up.
        Game.Input.PointerDown(at);
        Game.Input.PointerMoved(at + new Vector2(60, 20));
        Game.Input.PointerMoved(at + new Vector2(90, 20));
        Game.Input.PointerUp(at + new Vector2(90, 20));
        Game.Run(.1);
        Assert.False(Map.Popup.Visible);
        // The drag has moved the map, so the place's pixel is worked out anew. Down and up on one
        // spot count as a click.
        Game.Input.PointerMoved(Pixel(place));
        Game.Input.PointerDown(Pixel(place));
        Game.Input.PointerUp(Pixel(place));
        Game.Run(.1);
        Assert.Equal((true, place), (Map.Popup.Visible, Map.SelectedPoi));
    }

    [Fact]
    public void Two_fingers_apart_zoom_and_a_lost_window_leaves_none_behind()
    {
        Drive();
        Open(Scan.Escape);
        Vector2 middle = new(400, 400), way = new(60, 0);
        float before = Map.Map.Zoom;
        Game.Input.PointerDown(middle - way, 1);
        Game.Input.PointerDown(middle + way, 2);
        // The fingers start 120 pixels apart and end at 240, so the zoom should about double. The
        // limit is 2.01 because adding .2 in floats may land just above 2.
        for (float more = 1.2f; more < 2.01f; more += .2f)
        {
            Game.Input.PointerMoved(middle - way * more, 1);
            Game.Input.PointerMoved(middle + way * more, 2);
        }
        Assert.InRange(Map.Map.Zoom / before, 1.5f, 2.1f);
        // Forgets both fingers, as when the window is lost. A later move of finger 1 must then
        // leave the focus alone.
        Map.Map.Canvas!.LetGo();
        var focus = Map.Map.Focus;
        Game.Input.PointerMoved(new(700, 300), 1);
        Game.Run(.1);
        Assert.Equal(focus, Map.Map.Focus);
    }

    [Fact]
    public void Who_has_come_is_led_no_further()
    {
        Menu();
        FirstMinutes.Skip(); // newcomers are led on to a trailer
        Go();
        Assert.True(Map.Gps.Lead(Place("Northfield_Pump1")));
        Game.Run(.5);
        Assert.True(Map.Gps.IsSet);
        (Truck.Thing.WorldPosition, Truck.Thing.WorldRotation) = (Map.Gps.Target!.WorldPosition + new Vector3(5, 1, 0), Quaternion.Identity);
        // The truck now stands about 5 metres from the target, which counts as arrived. Without a
        // job nothing is left to lead to, so the navigator's target is null.
        Game.Run(.5);
        Assert.False(Map.Gps.IsSet);
        Assert.Null(RoadNavigator.Instance!.Target.Now);
    }

    [Fact]
    public void Who_has_a_job_finds_a_pump_and_is_then_led_on()
    {
        Menu();
        var jobs = JobRuntimeHandler.Instance!;
        jobs.StartQuickJob(GameSessionManager.Instance!.QuickJobsManager!.GetJobs()[0]);
        RunUntil(() => IsDriving && GamePlayManager.Instance!.IsJobActive);
        // During a job the GPS refuses a garage but accepts a pump.
        Assert.False(Map.Gps.Lead(Place("Goldacre_Garage1")));
        Assert.True(Map.Gps.Lead(Place("Northfield_Pump1")));
        // Coupling starts the job proper, and the way to the pump must survive that.
        Couple(Game.Find<TrailerSpawner>()!.CurrentTrailer!);
        Assert.Equal((true, false), (Map.Gps.IsSet, jobs.ActiveJobData!.isFreshJob));
        VehicleRecoveryManager.Instance!.ResetPositionToPose(Map.Gps.Target!.WorldPosition, Quaternion.Identity);
        // Arrival ends the detour, and the navigator goes back to the job's destination.
        RunUntil(() => !Map.Gps.IsSet);
        Assert.True(GamePlayManager.Instance!.TryGetDestinationPosition(out var goal));
        Assert.Equal(RoadNavigator.Instance!.ToPlan(goal), RoadNavigator.Instance.Target.Now);
        // With the trailer dropped, the end of a detour leads back to the trailer and not to the
        // destination.
        Truck.Hitch!.Detach();
        Assert.True(Map.Gps.Lead(Place("Northfield_Pump1")));
        Map.Gps.Clear();
        Assert.Equal(TargetIcon.Trailer, RoadNavigator.Instance.Icon);
    }

    /// One error, and the region's map works on.
    [Fact]
    public void A_fault_in_the_world_map_costs_only_the_world_map()
    {
        Drive();
        Open();
        Press(Scan.F);
        Game.Run(1);
        // The first throw takes the world map away. The second shows that a further fault is
        // caught as well and doesn't reach the caller.
        for (int i = 0; i < 2; i++) Map.Try("looking", () => throw new InvalidOperationException("a fault"));
        Assert.Contains("Problem while looking", TakeError());
        Game.Run(.2);
        Assert.Equal((false, false), (Map.IsShown, Map.ToggleButton.Visible));
        var region = NavigatorMap.Instance!.Pages[RoadNavigator.Instance!.MapIndex];
        // The focus has gone back to the middle of the region's page, measured from its corner.
        Assert.Equal(region.Corner.Y + region.Metres / 2, Map.Map.Focus.Y, 1f);
    }
}
