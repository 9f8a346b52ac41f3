/*
 * Plays whole drives in which a truck needs setting down elsewhere: towed from a bad place, turned
 * round after a missed turn or at a yard's exit, or fetched back from a meadow. Each test begins a
 * drive, runs frames until the scene reports ready, and then takes the vehicle, the navigator and
 * the recovery service from their shared instances. The truck is put in its plight by
 * ResetPositionToPose or by a target behind it. Then a panel's button or the recovery itself is
 * called, and the pose, the lane and the remaining metres are checked. Time must run between these
 * steps, since offers and moves are looked for only after some seconds of play.
 */
using Roadmirth.Game.Drive;
using Roadmirth.Game.Props;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

public sealed class RoadServiceTests : GameTest
{
    /// He got stuck where the rails cross his road.
    [Fact]
    public void It_sets_nobody_down_on_a_level_crossing_a_junction_or_a_car()
    {
        var layout = Layout.Whole[0];
        var crossing = layout.Record.Rails.Crossings.First(static one => one.Id == "R1_CrossingEast");
        DriveShowcases.Begin(Game, layout.Record.Id, null, null, 10, before: () => RoadShowcases.WaitAt(layout, crossing));
        // Loads for at most 3600 frames of 1/60 s, which is one minute of game time. If the scene
        // isn't ready by then the loop just ends, and the lines after it fail.
        for (int i = 0; i < 3600 && Game.Find<GameSceneInitializer>() is not { IsReady.Now: true }; i++) Game.Frame(1 / 60d);
        var (truck, map, recovery) = (VehicleManager.Instance!.ActiveVehicle!.vc!, RoadNavigator.Instance!, VehicleRecoveryManager.Instance!);
        Game.Run(1);
        recovery.ResetPositionToPose(truck.Thing.WorldPosition + truck.Thing.Forward * 17, truck.Thing.WorldRotation);
        Game.Run(1);
        // Makes sure of the plight first: 17 m farther on, the truck must stand where the map sees
        // no open road, or the recovery below would prove nothing.
        Assert.False(map.IsOpenRoad(truck.Thing.WorldPosition));
        recovery.ShowHideRecoveryToGaragePanel(isForced: true);
        var (traffic, spot) = (TrafficSimulation.Instance!, recovery.GetNearestGarage(truck.Body.Position)!.TruckSpawn!);
        var place = spot.WorldPosition;
        // The car starts from the waypoint closest to a point 6 m before the spot where the truck
        // is to be set down, heading the same way, so it is in the way when he is brought there.
        Assert.True(traffic.Send("saloon", traffic.ClosestWaypoint(place - spot.Forward * 6, spot.Forward)!.Value)); // it came while he read
        // The recovery panel is open at this point. Normal clock speed is set by hand so that the
        // sent car gets its tenth of a second of movement.
        Game.Clock.Scale = 1;
        Game.Run(.1);
        int near = 0;
        foreach (var (_, car) in traffic.Cars) if (car.Thing.Active && Vector3.Distance(car.Thing.WorldPosition, place) < 12) near++;
        // Exactly one car within 12 m proves that the place is taken before he arrives. With none,
        // the missing crash below would mean nothing.
        Assert.Equal(1, near);
        bool isHit = false;
        traffic.Crashed.Listen(recovery, _ => isHit = true);
        recovery.RecoverVehicle();
        Game.Run(3);
        Assert.False(isHit);
        Assert.InRange(Vector3.Distance(place, truck.Thing.WorldPosition), 0, 1); // not on the other lane
        // The offsets run along the truck's own axis, from 5 m before its origin to 18 m behind
        // it, so the whole length of road he takes up must be open and not just the point he
        // stands on.
        foreach (int ahead in new[] { 5, 0, -9, -18 }) Assert.True(map.IsOpenRoad(truck.Thing.ToWorld(new(0, 0, ahead))), $"{ahead} m ahead of his truck");
    }

    /// No road is wide enough for a rig: he would be led miles on to the next yard.
    [Theory, InlineData(false), InlineData(true)]
    public void Who_has_missed_his_turn_is_offered_to_be_set_down_on_the_other_side_of_the_road(bool fromPause)
    {
        // He starts 1500 m along the loop and his goal is put at 1500 - 900 = 600 m, so it lies
        // 900 m behind him and the way on without turning is far longer.
        const float at = 1500, missed = 900; // metres
        var layout = Layout.Whole[0];
        DriveShowcases.Begin(Game, layout.Record.Id, at, "box", 10);
        for (int i = 0; i < 3600 && Game.Find<GameSceneInitializer>() is not { IsReady.Now: true }; i++) Game.Frame(1 / 60d);
        // The pilot has to go before the player's input is read, or both would steer the same
        // truck.
        Game.Find<RoadPilot>()?.Thing.Destroy();
        var (truck, map) = (VehicleManager.Instance!.ActiveVehicle!.vc!, RoadNavigator.Instance!);
        truck.Input.ReadsPlayer = true;
        var goal = Game.Find<RegionLanes>()!.Thing.ToWorld(RoadPilot.Place(layout, at - missed).At);
        map.SetTarget(goal);
        Game.Run(4);
        var (before, left) = (truck.Thing.Forward, map.Metres.Now);
        Assert.True(map.TurningSaves > missed, $"saves {map.TurningSaves:0} of {left} m");
        var offer = (AlertScreen)GameUiManager.Instance!.Alerts.First(static alert => alert.Key == "HintRound").Panel!;
        Assert.True(offer.IsOpen);
        var handle = VehicleManager.Instance.ActiveVehicle;
        // Truck and trailer are separate bodies, so both are stopped before he climbs out.
        truck.Body.Velocity = truck.Hitch!.Trailer!.Vehicle.Body.Velocity = default;
        // The same call serves both ways: here it puts him on foot, which must close the offer,
        // and the next one puts him back in the cab, where the offer has to return.
        handle.SpawnFppPlayer();
        Game.Run(2);
        Assert.True(handle.IsOnFoot && !offer.IsOpen);
        handle.SpawnFppPlayer();
        Game.Run(4);
        truck.Brakes.Handbrake = 0;
        offer = (AlertScreen)GameUiManager.Instance!.Alerts.First(static alert => alert.Key == "HintRound").Panel!;
        Assert.True(offer.IsOpen);
        if (fromPause)
        {
            offer.Close();
            // A quarter turn to the right brings the dot product with his first heading to about
            // 0. The check for less than -.8 at the end still depends on the service setting him
            // down facing back.
            VehicleRecoveryManager.Instance!.ResetPositionToPose(truck.Thing.WorldPosition, Turns.Looking(truck.Thing.Right)); // he has tried it himself
            Game.Run(2);
            var pause = GameUiManager.Instance.PausePanel!;
            // Each round switches between foot and cab. The first finds him walking, with no
            // button to turn around; the second finds him in the cab with the button shown, and
            // leaves the pause open for the click that follows.
            foreach (bool walks in (ReadOnlySpan<bool>)[true, false])
            {
                pause.Close();
                handle.SpawnFppPlayer();
                Game.Run(2);
                GameUiManager.Instance.TogglePausePanel(true);
                Assert.Equal((walks, !walks), (handle.IsOnFoot, pause.TurnAround.Visible));
            }
            pause.TurnAround.Clicked!();
        }
        else offer.Answer!.Clicked!();
        Game.Run(4);
        // Below -.8 means within about 37 degrees of the opposite direction, which leaves room for
        // a bend between the two places.
        Assert.True(Vector3.Dot(truck.Thing.Forward, before) < -.8f);
        Assert.True(map.IsOnLane && truck.Hitch!.IsAttached && !offer.IsOpen);
        // The goal was 900 m behind him, so once turned he should have 650 to 1150 m left. The
        // margin covers where exactly he is set down.
        Assert.InRange(map.Metres.Now, missed - 250, missed + 250);
    }

    /// He has just taken a job there, and would drive off: the entrance lies behind him.
    [Fact]
    public void Who_stands_before_a_yard_s_exit_is_offered_to_turn_around_at_once()
    {
        const float least = 400; // metres
        var (layout, roads) = (Layout.Whole[2], RoadNetwork.Whole);
        var yard = layout.Record.Sites.First(static site => site.Id == "Area_Goldacre_Farm");
        // Sites are recorded relative to their region while the road network spans all of them.
        // The region's shift is added to search the network, and taken off again before ToWorld of
        // the region is used.
        Vector3 shift = layout.Record.Placement.WorldPosition.At, goal = shift + yard.TrailerSpots![0].Middle;
        DriveShowcases.Begin(Game, layout.Record.Id, 1500, null, 10);
        for (int i = 0; i < 3600 && Game.Find<GameSceneInitializer>() is not { IsReady.Now: true }; i++) Game.Frame(1 / 60d);
        Game.Find<RoadPilot>()?.Thing.Destroy();
        var (truck, map, region) = (VehicleManager.Instance!.ActiveVehicle!.vc!, RoadNavigator.Instance!, Game.Find<RegionLanes>()!.Thing);
        truck.Input.ReadsPlayer = true;
        // Picks the exit by what guidance finds there: of the links that go straight on along this
        // road, it keeps those from whose middle a way to the goal exists and turning saves more
        // than 400 m, and takes the one nearest to the goal. The var pattern merely names the new
        // Guidance inside the condition.
        int exit = Enumerable.Range(0, roads.Count).Where(link => roads[link] is { Kind: LinkKind.Turn, Turn: TurnWay.Straight, Road: "R3_BrookRoad" })
            .Where(link => new Guidance(roads) { Turning = 0 } is var way && way.Find(goal, At(link), Bearing.Forward(roads[link].Headings[0])) && way.TurningSaves > least).MinBy(link => Vector3.Distance(At(link), goal));
        // Takes the plan point halfway along the link and the height at its start. The plan's Y
        // becomes the world's Z. A var pattern matches whatever it is given, so the default branch
        // isn't reached.
        Vector3 At(int link) => roads.PointAt(link, roads[link].Length / 2) is var middle ? new(middle.X, roads[link].HeightAt(0), middle.Y) : default;
        VehicleRecoveryManager.Instance!.ResetPositionToPose(region.ToWorld(At(exit) - shift) + Vector3.UnitY, Turns.Looking(Bearing.Forward(roads[exit].Headings[0]) is var ahead ? new(ahead.X, 0, ahead.Y) : default));
        Game.Run(1);
        map.Icon = TargetIcon.Trailer;
        map.SetTarget(region.ToWorld(goal - shift));
        Game.Run(3);
        Assert.True(map.Next.IsBehind && map.TurningSaves > least, $"{map.Next}, {map.Metres.Now} m, saves {map.TurningSaves:0}");
        var offer = GameUiManager.Instance!.Alerts.First(static alert => alert.Key == "HintRound").Panel!;
        Assert.True(offer.IsOpen);
        // An alert of high priority comes on top of the offer for a moment. Three seconds later
        // the very same offer has to be on top again, so it must outlast the interruption.
        Assert.True(GameUiManager.Instance.ShowAlert("PetGetOut", 1, priority: AlertPriority.High)); // the pet beside him is gone sooner
        Game.Run(3);
        Assert.Same(offer, GameUiManager.Instance.DriverScreen.Sign.Top);
    }

    /// The game sees nothing wrong with a truck that stands in a meadow.
    [Fact]
    public void Who_wants_back_to_the_road_finds_the_tow_service_in_the_pause()
    {
        var layout = Layout.Whole[0];
        DriveShowcases.Begin(Game, layout.Record.Id, 1500, "box", 10);
        for (int i = 0; i < 3600 && Game.Find<GameSceneInitializer>() is not { IsReady.Now: true }; i++) Game.Frame(1 / 60d);
        Game.Find<RoadPilot>()?.Thing.Destroy();
        var (truck, map, recovery, ui) = (VehicleManager.Instance!.ActiveVehicle!.vc!, RoadNavigator.Instance!, VehicleRecoveryManager.Instance!, GameUiManager.Instance!);
        truck.Input.ReadsPlayer = true;
        ui.TogglePausePanel(true);
        Game.Run(.1);
        Assert.False(ui.PausePanel!.Tow.Enabled); // he is there already
        // The place of this button is kept to compare it once towing is possible: enabling the tow
        // must not move its neighbours.
        var wheel = ui.PausePanel.TakeWheel.OnScreen;
        ui.PausePanel.Close();
        // Puts him 18 m to the right, 1 m up so that he drops onto the ground, and turned across
        // the road. That is off the lane, yet must not raise the recovery alert by itself.
        recovery.ResetPositionToPose(truck.Thing.ToWorld(new(18, 1, 0)), Turns.Looking(truck.Thing.Right));
        Game.Run(3);
        Assert.False(map.IsOnLane || recovery.Alert.IsOpen);
        ui.TogglePausePanel(true);
        Game.Run(.1);
        Assert.Equal((true, wheel), (ui.PausePanel.Tow.Enabled, ui.PausePanel.TakeWheel.OnScreen)); // else a click on an old place does something new
        ui.PausePanel.Tow.Clicked!();
        Game.Clock.Scale = 1;
        Game.Run(2); // what he reads doesn't change
        Assert.True(recovery.Panel.IsOpen);
        recovery.Panel.RecoverButton.Clicked!();
        Game.Run(4);
        Assert.True(map.IsOnLane && truck.Hitch!.IsAttached && !recovery.Panel.IsOpen);
    }
}
