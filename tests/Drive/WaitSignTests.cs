/*
 * Sets a truck before a road and checks when it waits by itself, what the sign on the driver's
 * screen tells him and which keys take him on. StandAtGate builds the scene at a yard's exit and
 * hands back the place before the gate, a car and the key for the turn. Send puts that car on its
 * way to the gate, and Meet does so again and again, so that no gap opens. The last two tests
 * build their own scene on a lane. Drive has to come first in each scene, as the rest asks the
 * running game for its navigator, traffic and truck.
 */
using Roadmirth.Game.Drive;
using Roadmirth.Game.Shell;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// At a yard's exit, with a foot on the throttle.
public sealed class WaitSignTests : WorldTest
{
    const float before = 10, away = 14, comes = 10; // metres before the road; somebody before its mouth, and his m/s
    static readonly RoadNetwork roads = RoadNetwork.Whole;

    static GuideLine? Line => GameUiManager.Instance!.DriverScreen.Sign.Top as GuideLine;
    /// <summary>
    /// FirstMinutes can be on top as a guide line too, and doesn't count as being told.
    /// </summary>
    static bool IsTold => Line is not (null or FirstMinutes);

    /// <summary>
    /// The roads are kept as a flat plan with the height apart, so the plan's Y becomes the world's
    /// Z.
    /// </summary>
    Vector3 At(int link, float along) => RoadNavigator.Instance!.WorldRoot!.ToWorld(new(roads.PointAt(link, along).X, roads[link].HeightAt(along), roads.PointAt(link, along).Y));

    /// On the road before him, and somebody who drives there.
    (LanePlace Mouth, TrafficVehicle Car, Scan Key) StandAtGate(DrivingHelp help)
    {
        Drive();
        Game.Find<Game.Drive.Driver>()!.Help = help;
        var record = RegionRecord.All.First();
        Regions.instance!.Add(new RegionLanes(Lanes.Of(record.Id)));
        var traffic = TrafficSimulation.Instance!;
        // A site without a yard gives -1 and is passed over before RoadAfter could use it as an
        // index; so is a yard whose road has no traffic, where nobody would come.
        traffic.Initialise();
        int lane = record.Sites.Select(site => roads.YardAt(new Vector2((float)site.X, (float)site.Z) + record.Placement.WorldPosition.At.Plan())?.Lane ?? -1)
            .First(static yard => yard >= 0 && roads[RoadAfter(yard)].ForTraffic);
        int road = RoadAfter(lane);
        float along = roads[lane].Length - before;
        var place = At(lane, along);
        Game.Add(new Thing("Ground", new Box(300, 1, 300)) { Tag = new("Asphalt"), Position = place - new Vector3(0, .6f, 0) });
        Game.Find<VehicleRecoveryManager>()!.ResetPositionToPose(place, Turns.Of(0, roads[lane].HeadingAt(along) * 180 / MathF.PI));
        Game.Run(2);
        Press(Scan.E, 3);
        Press(Scan.Space);
        RoadNavigator.Instance!.SetTarget(At(road, 50));
        // The traffic counts from its own origin, so the place 3 m along the road is shifted
        // before the search. Heading and height go with it, to tell the lane from one that runs
        // the other way or lies at another level.
        var mouth = At(road, 3) - traffic.Origin;
        Assert.True(traffic.Flow!.Graph.Nearest(mouth.Plan(), Bearing.Forward(roads[road].HeadingAt(3)), out var main, true, mouth.Y));
        return (main, traffic.Flow.Cars.First(static one => one is { Active: true, HasTrailer: false }), roads[roads.Ways(lane)[0]].Turn == TurnWay.Right ? Scan.D : Scan.A);
    }

    /// So many metres before his gate.
    static void Send(TrafficVehicle car, LanePlace mouth, float away)
    {
        // The distance may be negative: -10 gives mouth.Along + 10, which is past the gate. The
        // car needs a new path as well as a new place, since both have to start from the same
        // spot.
        var flow = TrafficSimulation.Instance!.Flow!;
        var from = mouth with { Along = mouth.Along - away };
        car.PutOn(flow.Graph.Links[from.Link], from.Along);
        flow.ReplacePath(car.Index, from);
        car.Speed = comes;
    }

    /// They stood before his gate until he had found it.
    [Theory, InlineData(DrivingHelp.ButTurns), InlineData(DrivingHelp.Light)]
    public void Nobody_stops_for_who_still_has_to_press_the_key_for_his_way(DrivingHelp help)
    {
        var (mouth, car, _) = StandAtGate(help);
        Press(Scan.W, .1);
        Game.Input.Press(Scan.W);
        Game.Run(8);
        Assert.InRange(Truck.Speed, 0, .2f);
        Assert.NotNull(RoadNavigator.Instance!.Asks);
        // At a steady 10 m/s the car covers 80 m in the 8 s, 30 m more than it needs to the gate;
        // one that brakes for the truck would stay short of it.
        Send(car, mouth, 50);
        Game.Run(8);
        Assert.True(car.Link != mouth.Link || car.Along > mouth.Along + 5, $"it stands {mouth.Along - car.Along:0} m before him");
    }

    [Theory, InlineData(DrivingHelp.Full), InlineData(DrivingHelp.Light)]
    public void Who_waits_for_a_gap_reads_it_and_goes_when_he_presses_twice(DrivingHelp help)
    {
        var (main, car, key) = StandAtGate(help);
        // With light help the turn waits for its key, so without it he would stand for that and
        // not for the gap.
        if (help == DrivingHelp.Light) Game.Input.Press(key);
        Game.Input.Press(Scan.W);
        Meet(12);
        Assert.True(IsTold);
        var stands = Truck.Thing.WorldPosition;
        // Letting go takes the sign away. The two presses after it are his own decision, so he
        // must move off although Meet still sends the car.
        Game.Input.Release(Scan.W);
        Meet(.2);
        Assert.False(IsTold);
        Press(Scan.W);
        Game.Input.Press(Scan.W);
        Meet(4);
        Assert.False(IsTold);
        Assert.True(Vector3.Distance(stands, Truck.Thing.WorldPosition) > 3);

        // The local function hides the method of the same name, so without "this." the call
        // wouldn't compile.
        void Meet(double seconds) => this.Meet(car, main, seconds);
    }

    /// Somebody, all the time.
    void Meet(TrafficVehicle car, LanePlace mouth, double seconds)
    {
        // Put back every .2 s, the car comes about 2 m nearer at 10 m/s in between, so it stays
        // some 12 to 14 m before the gate.
        const double often = .2;
        for (double t = 0; t < seconds; t += often)
        {
            Send(car, mouth, away);
            Game.Run(often);
        }
    }

    /// He read in turn that he should hold the key, and that the truck waits.
    [Fact]
    public void Who_lets_go_of_the_key_for_his_turn_while_he_waits_for_a_gap_is_not_asked_again_and_turns_off()
    {
        var (main, car, key) = StandAtGate(DrivingHelp.ButTurns);
        Game.Input.Press(Scan.W);
        Game.Input.Press(key);
        Meet(car, main, 8);
        Game.Input.Release(key);
        // He is looked at every second, since a question that came up only for a while would be
        // missed by one look at the end.
        for (int i = 0; i < 5; i++)
        {
            Meet(car, main, 1);
            Assert.Null(RoadNavigator.Instance!.Asks);
        }
        Assert.InRange(Truck.Speed, 0, .2f);
        // Now the car is 10 m past the gate and the throttle is still down, so he has to go
        // without another press.
        Send(car, main, -comes);
        Assert.InRange(RunUntil(static () => RoadNavigator.Instance!.IsTurning), 0, 10);
    }

    /// Nobody pushes it all the way: his truck waited for ever.
    [Theory, InlineData(DrivingHelp.ButTurns), InlineData(DrivingHelp.Light), InlineData(DrivingHelp.Steady)]
    public void Half_a_stick_takes_him_round_as_its_key_would(DrivingHelp help)
    {
        var (_, _, key) = StandAtGate(help);
        Game.Input.Press(key == Scan.D ? Pad.StickRight : Pad.StickLeft, .5f);
        Game.Input.Press(Pad.RightTrigger, .8f);
        Assert.InRange(RunUntil(static () => RoadNavigator.Instance!.IsTurning), 0, 15);
    }

    /// With a foot on the throttle all the way.
    [Fact]
    public void Who_steers_himself_stands_where_his_street_ends_and_reads_with_which_keys_he_turns_off()
    {
        const float runUp = 60; // metres
        Drive();
        Game.Find<Game.Drive.Driver>()!.Help = DrivingHelp.Light;
        RoadNavigator.Instance!.Stop();
        // The lane is long enough for the run-up, has two ways out, and its road ends with it:
        // ToEnd may look twice the lane's length ahead and still finds no more than the lane.
        int lane = Enumerable.Range(0, roads.Count).First(static link => roads[link] is { Kind: LinkKind.Lane, Length: > 2 * runUp } one && roads.Ways(link).Length == 2 && roads.ToEnd(new(link, 0), 2 * one.Length) <= one.Length);
        float along = roads[lane].Length - runUp;
        var place = At(lane, along);
        Game.Add(new Thing("Ground", new Box(400, 1, 400)) { Tag = Surfaces.Road, Position = place - new Vector3(0, .6f, 0) });
        Game.Find<VehicleRecoveryManager>()!.ResetPositionToPose(place, Turns.Of(0, roads[lane].HeadingAt(along) * 180 / MathF.PI));
        Game.Run(2);
        Press(Scan.E, 3);
        Press(Scan.Space);
        Press(Scan.W, 25);
        // At a gap the second press sends him on. Here he must still stand, because the navigator
        // was stopped and no route says which way to go.
        Game.Input.Press(Scan.W);
        Game.Run(2);
        Assert.InRange(Truck.Speed, 0, .2f);
        Assert.InRange(Vector3.Distance(Truck.Thing.WorldPosition, At(lane, roads[lane].Length)), 0, 8);
        Assert.True(IsTold);
    }

    /// A tap leads him round only where the truck steers. Held too early, the key takes him across the other lane. Whose truck slows down by itself reads
    /// of the turn on the map until then.
    [Theory, InlineData(24, "route.right.hold", "route.right.hold"), InlineData(60, "route.right", null)]
    public void Who_turns_off_himself_reads_where_he_has_to_hold_the_key(float ahead, string reads, string? isLed)
    {
        Drive();
        Regions.instance!.Add(new RegionLanes(Lanes.Of(RegionRecord.All.First().Id)));
        // A right turn from a lane straight into a yard; the lane is longer than 60 m so that the
        // farther start still lies on it.
        int turn = Enumerable.Range(0, roads.Count).First(static link => roads[link] is { Kind: LinkKind.Turn, Turn: TurnWay.Right } && roads[roads.Ways(link)[0]].Kind == LinkKind.Yard && roads[roads.Before(link)] is { Kind: LinkKind.Lane, Length: > 60 });
        int lane = roads.Before(turn);
        var place = At(lane, roads[lane].Length - ahead);
        Game.Add(new Thing("Ground", new Box(400, 1, 400)) { Tag = Surfaces.Road, Position = place - new Vector3(0, .6f, 0) });
        Game.Find<VehicleRecoveryManager>()!.ResetPositionToPose(place, Turns.Of(0, roads[lane].HeadingAt(roads[lane].Length - ahead) * 180 / MathF.PI));
        Game.Run(2);
        Press(Scan.E, 3);
        Press(Scan.Space);
        RoadNavigator.Instance!.SetTarget(At(roads.Ways(turn)[0], 10));
        // Nobody touches the throttle, so both kinds of help are read at the same distance from
        // the turn.
        foreach (var (help, says) in new[] { (DrivingHelp.Light, reads), (DrivingHelp.ButTurns, isLed) })
        {
            Game.Find<Game.Drive.Driver>()!.Help = help;
            Game.Run(1);
            // Null comes from a missing guide line as well as from one without a route text, so
            // the case that expects null passes either way.
            Assert.Equal(says, Line is { } line ? Texts(line).Select(static text => text.Words.Text).FirstOrDefault(static key => key.StartsWith("route.", StringComparison.Ordinal)) : null);
        }

        static IEnumerable<Text> Texts(Node part) => part is Text own ? [own] : part.Children.SelectMany(Texts);
    }

    /// <summary>
    /// The first way out of the yard's lane is the turn, and the turn's first way is the road; a
    /// lane or turn without ways would throw here.
    /// </summary>
    static int RoadAfter(int lane) => roads.Ways(roads.Ways(lane)[0])[0];
}
