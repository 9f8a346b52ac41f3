/*
 * Puts a truck behind a slow car on a straight piece of road and checks when the driver is told
 * that he can overtake, and what his key then does. StartBehind sets the scene: ground, pose, a
 * running truck and the car ahead. Add and Meet place others relative to the truck, so they come
 * after it. Follow lets time pass while holding the truck to the slow car's speed. The results are
 * read from the driver's sign, from IsPassing of the navigator, or from how far the truck has
 * moved to the left.
 */
using Roadmirth.Game.Drive;
using Roadmirth.Game.Shell;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// Behind a slow car, with a foot on the throttle.
public sealed class SlowAheadTests : WorldTest
{
    /// <summary>
    /// A halt that stays shut, for as long as the test runs. It is planted 140 m ahead, on his own
    /// lane and facing his way.
    /// </summary>
    sealed class RedLight(Vector3 at, Vector3 ahead) : IHalt
    {
        public bool IsShut => true;
        public (Vector3 At, Vector3 Ahead) Lane => (at, ahead);
    }

    /// Metres to the other's middle. Who is slow himself has others at his tail, and before a red light everybody is. Who steers himself holds the key.
    [Theory, InlineData(16, false, true), InlineData(-9, false, false), InlineData(16, true, false), InlineData(16, false, true, DrivingHelp.Light)]
    public void Who_stays_behind_somebody_slow_reads_when_he_can_overtake_and_one_touch_takes_him_past(float ahead, bool isRed, bool isTold, DrivingHelp help = DrivingHelp.Full)
    {
        Drive();
        var layout = Layout.Whole[0];
        // 560 m along the main loop the road is straight. Place answers relative to the region, so
        // the region's own placement is added before WorldRoot turns it into the scene's
        // coordinates.
        var (road, along) = RoadPilot.Place(layout, 560);
        StartBehind(RoadNavigator.Instance!.WorldRoot!.ToWorld(layout.Record.Placement.WorldPosition.At + road), along, ahead);
        // Help is chosen after StartBehind, which sets it to Full. The other way round, each case
        // would run with full help.
        Game.Find<Game.Drive.Driver>()!.Help = help;
        if (isRed) Game.Of<Halts>().All.Add(new RedLight(Truck.Thing.ToWorld(new(0, 0, 140)), Truck.Thing.Forward));
        Game.Input.Press(Scan.W);
        Follow(5);
        // A FirstMinutes on top of the sign doesn't count as being told, so an opening lesson
        // can't pass for the hint to overtake.
        Assert.Equal(isTold, GameUiManager.Instance!.DriverScreen.Sign.Top is GuideLine and not FirstMinutes);
        if (help == DrivingHelp.Full) Press(Scan.A);
        else Game.Input.Press(Scan.A);
        Follow(help == DrivingHelp.Full ? 1 : 3);
        Assert.True(!isTold || RoadNavigator.Instance!.IsPassing);
    }

    (Vector3 Place, Quaternion Along) DriveToStraight()
    {
        Drive();
        var layout = Layout.Whole[0];
        var (road, along) = RoadPilot.Place(layout, 560);
        return (RoadNavigator.Instance!.WorldRoot!.ToWorld(layout.Record.Placement.WorldPosition.At + road), along);
    }

    /// At speed he swung across the far verge.
    [Theory, InlineData(DrivingHelp.Full), InlineData(DrivingHelp.Light)]
    public void Who_holds_that_key_gets_onto_the_other_lane_and_no_farther(DrivingHelp help)
    {
        var (start, along) = DriveToStraight();
        // The car ahead does 16 m/s and he does 17, so he hardly gains on its 40 m lead. What is
        // measured is the change of lane at speed, not the passing.
        StartBehind(start, along, 40, fast - 1);
        Game.Find<Game.Drive.Driver>()!.Help = help;
        Truck.Launch(fast);
        Game.Input.Press(Scan.W);
        Game.Run(.5);
        Game.Input.Press(Scan.A);
        var right = Vector3.Transform(Vector3.UnitX, along);
        float most = 0;
        for (int i = 0; i < 50; i++)
        {
            if (i == 30) Game.Input.Release(Scan.A);
            Game.Run(.1);
            // Start minus position, measured along the road's right, grows as he moves left. The
            // key is let go after 3 s but the watch lasts 5, so swinging too far afterwards counts
            // too. The lane he wants lies 2.5 to 4.2 m over.
            most = MathF.Max(most, Vector3.Dot(start - Truck.Thing.WorldPosition, right));
        }
        Assert.InRange(most, 2.5f, 4.2f);
    }

    /// As his truck turned out it took whoever followed for one who overtook them both, and turned back, again and again.
    [Theory, InlineData(DrivingHelp.Full), InlineData(DrivingHelp.Light)]
    public void Somebody_behind_him_keeps_nobody_from_overtaking(DrivingHelp help)
    {
        var (start, along) = DriveToStraight();
        StartBehind(start, along, 16);
        // The follower starts 24 m behind and is 1 m/s faster than the slow car, so it draws
        // nearer while he turns out.
        Add(-24, slow + 1);
        Game.Find<Game.Drive.Driver>()!.Help = help;
        Game.Input.Press(Scan.W);
        Game.Input.Press(Scan.A);
        Follow(5);
        Assert.True(Vector3.Dot(start - Truck.Thing.WorldPosition, Vector3.Transform(Vector3.UnitX, along)) > 2.5f);
    }

    /// With more help his key did nothing, and nothing said why.
    [Theory, InlineData(DrivingHelp.Full), InlineData(DrivingHelp.ButTurns), InlineData(DrivingHelp.Light)]
    public void Whose_key_waits_for_a_gap_reads_it_and_is_taken_past_once_nobody_comes(DrivingHelp help)
    {
        var (start, along) = DriveToStraight();
        StartBehind(start, along, 16);
        // The one who comes gets no speed and stands 110 m ahead. In the 8 s before it is taken
        // away he covers some 44 m at 5.5 m/s, so it still blocks the gap when the sign is read.
        var comes = Meet(110);
        Game.Find<Game.Drive.Driver>()!.Help = help;
        Game.Input.Press(Scan.W);
        Follow(5);
        Game.Input.Press(Scan.A);
        Follow(3);
        Assert.Contains("hint.gap", Texts(GameUiManager.Instance!.DriverScreen.Sign.Top!));
        comes.Destroy();
        Follow(3);
        Assert.True(RoadNavigator.Instance!.IsPassing);
        // Gathers the words of a sign from its whole tree: a text gives its own, and other parts
        // give those of their children in order.
        static IEnumerable<string> Texts(Ui.Node part) => part is Ui.Text own ? [own.Words.Text] : part.Children.SelectMany(Texts);
    }

    /// Somebody always comes, so he learns at least of the key. Near that street it would turn him off.
    [Theory, InlineData(130, false), InlineData(400, true)]
    public void Before_a_street_on_the_left_nobody_learns_the_key_that_takes_him_past_somebody(int before, bool isTold)
    {
        const int straight = 100; // metres
        Drive();
        var (roads, map) = (RoadNetwork.Whole, RoadNavigator.Instance!);
        // Looks for a left turn off a lane longer than the given distance that can also be
        // followed straight on. Points 100 m apart along the way must be over 99.98 m apart as the
        // crow flies, which rules out bends where he is to start.
        int turn = Enumerable.Range(0, roads.Count).First(link => roads[link] is { Kind: LinkKind.Turn, Turn: TurnWay.Left } && roads.Before(link) is var road && roads[road] is { Kind: LinkKind.Lane } lane && lane.Length > before
            && roads.Ways(road).ToArray().Any(way => roads[way].Turn == TurnWay.Straight) && Vector2.Distance(roads.Through(link, -before), roads.Through(link, straight - before)) > straight - .02f);
        // Round gives no points until the map has the land there, so the test waits for it and
        // only then takes his place and heading from the first two.
        RunUntil(() => map.Round(turn, before, 1).Count > 0);
        Vector3[] way = [.. map.Round(turn, before, 1)];
        StartBehind(map.WorldRoot!.ToWorld(way[0]), Turns.Looking(way[1] - way[0]), 16);
        Meet(110);
        Game.Input.Press(Scan.W);
        bool isRead = false;
        for (int i = 0; i < 15; i++)
        {
            Follow(1);
            GameUiManager.Instance!.CloseAlert("HintRound"); // his way leads back
            // The hint may show in some seconds and not in others, so having been seen once is
            // enough. At 130 m the street is too near, and none of the 15 looks may find it.
            isRead |= GameUiManager.Instance.IsAlertShown("HintOvertake");
        }
        Assert.Equal(isTold, isRead);
    }

    /// He was led over a solid line and a zebra crossing, up to a junction. His own key still takes him past.
    [Theory, InlineData(true), InlineData(false)]
    public void In_a_town_nobody_is_asked_to_pass_others(bool isTown)
    {
        const int free = 200; // metres
        Drive();
        var (roads, map) = (RoadNetwork.Whole, RoadNavigator.Instance!);
        // Tries the lanes metre by metre and takes the first place with 200 m free of left
        // turn-offs, open to pass and straight: the far end must be 199.8 to 201 m away. Outside a
        // town the line must be dashed as well. In a town that isn't asked, so a solid line there
        // is no reason to look elsewhere.
        var start = (from link in Enumerable.Range(0, roads.Count) where roads[link] is { Kind: LinkKind.Lane, Twin: >= 0 } from at in Enumerable.Range(0, (int)roads[link].Length) select new LanePlace(link, at)).First(place =>
            IsTown(place) == isTown && !roads.HasTurnOff(place, free, TurnWay.Left) && roads.OpenFor(place, free, toPass: true) >= free && roads.ToEnd(place, free) >= free && (isTown || roads.DashedFor(place, free) >= free)
            && Vector2.Distance(roads.PointAt(place.Link, place.Along), roads.Onward(place, free, out var end, out _) ? end : default) is > free - .2f and < free + 1);
        var here = roads.PointAt(start.Link, start.Along);
        StartBehind(map.WorldRoot!.ToWorld(new(here.X, roads[start.Link].HeightAt(start.Along), here.Y)), Turns.Of(0, roads[start.Link].HeadingAt(start.Along) * 180 / MathF.PI), 16);
        Game.Input.Press(Scan.W);
        Follow(5);
        Assert.Equal(isTown, GameUiManager.Instance!.DriverScreen.Sign.Top is not GuideLine);
        Game.Input.Press(Scan.A);
        Follow(2);
        // Only the advice depends on the town. His own key has to start the passing in both cases.
        Assert.True(map.IsPassing);

        bool IsTown(LanePlace place) => roads[place.Link] is var lane && Layout.Whole[roads.RegionOf(place.Link)] is var land
            && land.PavementAt(land.RoadRecords[lane.Road], float.Lerp(lane.RoadFrom, lane.RoadTo, place.Along / lane.Length)) != null;
    }

    const float slow = 5.5f, fast = 17; // m/s

    void StartBehind(Vector3 at, Quaternion along, float ahead, float speed = slow)
    {
        Game.Find<Game.Drive.Driver>()!.Help = DrivingHelp.Full;
        // The box is 1 m high and its middle lies .6 m down, so its top is .1 m below the given
        // place: he has firm ground even where the land isn't loaded, without the road being
        // covered.
        Game.Add(new Thing("Ground", new Box(300, 1, 300)) { Tag = new("Asphalt"), Position = at - new Vector3(0, .6f, 0) });
        Game.Find<VehicleRecoveryManager>()!.ResetPositionToPose(at, along);
        Game.Run(2);
        Press(Scan.E, 3);
        Press(Scan.Space);
        // Last of all, because the car is placed from where the truck stands by now, not from the
        // given place.
        Add(ahead, speed);
    }

    void Add(float ahead, float speed)
    {
        // Kinematic, so it keeps its speed whatever happens around it and neither brakes nor is
        // pushed. A negative distance puts it behind him.
        var body = new Body { IsKinematic = true };
        Game.Add(new Thing("Car", body, new Box(1.8f, 1.5f, 4.4f)) { Layer = Layers.Traffic, Position = Truck.Thing.ToWorld(new(0, 1, ahead)), Rotation = Truck.Thing.WorldRotation });
        body.Velocity = Truck.Thing.Forward * speed;
    }

    /// On the other lane.
    Thing Meet(float ahead) =>
        Game.Add(new Thing("Oncoming", new Body { IsKinematic = true }, new Box(7, 1.5f, 4.4f)) { Layer = Layers.Traffic, Position = Truck.Thing.ToWorld(new(-5.5f, 1, ahead)), Rotation = Truck.Thing.WorldRotation });

    void Follow(int seconds)
    {
        for (int i = 0; i < 2 * seconds; i++)
        {
            // The throttle is held down, and he would soon run into the car ahead. Setting him
            // back to 5.5 m/s twice a second roughly keeps the distance he began with.
            Truck.Launch(slow);
            Game.Run(.5);
        }
    }
}
