using Roadmirth.Simulation;
using Roadmirth.TestDrive;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// Somebody who steers himself, and has left the road, or missed a corner.
public sealed class BackToRoadTests : TrackTest
{
    const float step = .02f; // seconds
    const int practised = 20; // bends
    static readonly RoadNetwork roads = RoadNetwork.Whole;

    /// He has missed a turn, or a bend.
    [Theory, InlineData(14, 40, 30), InlineData(25, 10, 50), InlineData(-18, -70, 20)]
    public void Who_lets_go_of_the_wheel_in_a_meadow_rolls_back_onto_the_road_and_who_steers_away_does_so_later(float right, float askew, float kmh)
    {
        const float soon = 7, most = 22, late = 40, on = 1.5f, along = .2f, waits = 2, away = 1, off = 8; // seconds, metres, radians, seconds, seconds, metres
        int link = Enumerable.Range(0, roads.Count).First(one => roads[one] is { Kind: LinkKind.Lane, Twin: >= 0, Length: > 300 } lane && !roads.IsInYard(Beside(one, right))
            && Enumerable.Range(0, 300).All(at => MathF.Abs(lane.BendAt(at)) < 1 / 300f && MathF.Abs(lane.HeightAt(at) - lane.HeightAt(60)) < 1.5f));
        Assert.True(Drive(0, most) is var (left, skew) && left < on && skew < along);
        Assert.True(Drive(-MathF.Sign(right), most) is var (far, _) && far < on); // to the road
        Assert.InRange(Drive(MathF.Sign(right), soon).Off, off, 90);
        Assert.InRange(Drive(MathF.Sign(right), late).Off, 0, on);

        Vector2 Beside(int lane, float metres) => roads.PointAt(lane, 60) + Bearing.Right(roads[lane].HeadingAt(60)) * metres;

        (float Off, float Skew) Drive(int key, float seconds)
        {
            using var track = new Track();
            var rig = new Rig(track, trailer: "box", tonnes: 25, turn: Turns.Of(0, roads[link].HeadingAt(60) * 180 / MathF.PI + askew));
            rig.Launch(kmh);
            rig.Truck.Cruise!.IsActive = false;
            var (hand, start) = (new LeadingHand(roads) { Help = DrivingHelp.Light }, Beside(link, right));
            var shift = new Vector3(start.X, roads[link].HeightAt(60), start.Y) - rig.Truck.Thing.WorldPosition;
            for (float t = 0; t < seconds; t += step)
            {
                rig.Truck.Input.State = rig.Truck.Input.State with { Throttle = 1 };
                rig.Truck.Input.Steering = hand.Lead(rig.Truck, rig.Truck.Thing.WorldPosition + shift, t > waits && t < waits + away ? key : 0, step, null);
                track.Step(step);
            }
            var (here, ahead) = ((rig.Truck.Thing.WorldPosition + shift).Plan(), rig.Truck.Thing.Forward.Plan());
            return roads.Nearest(here, ahead, out var lane, reach: 60) ? (Vector2.Distance(roads.PointAt(lane.Link, lane.Along), here), MathF.Abs(Bearing.Turn(roads[lane.Link].HeadingAt(lane.Along), Bearing.Of(ahead)))) : (60, 0);
        }
    }

    /// He has turned round in a meadow while he looked at his map. Where he'd have to cross the road for it, he goes along that instead.
    [Theory, InlineData(22, 160, true), InlineData(20, 100, true), InlineData(-26, -150, true), InlineData(-12, 165, false)]
    public void From_a_meadow_he_joins_the_road_towards_his_goal(float right, float askew, bool isToGoal)
    {
        const float most = 30; // seconds
        int link = Enumerable.Range(0, roads.Count).First(one => roads[one] is { Kind: LinkKind.Lane, Twin: >= 0, Length: > 400 } lane && Enumerable.Range(0, 400).All(at => MathF.Abs(lane.BendAt(at)) < 1 / 300f));
        float its = roads[link].HeadingAt(200);
        foreach (var help in (DrivingHelp[])[DrivingHelp.Full, DrivingHelp.Light, DrivingHelp.Steady])
        {
            var rig = new Rig(track, trailer: "box", tonnes: 25, turn: Turns.Of(0, its * 180 / MathF.PI + askew));
            var (hand, start) = (new LeadingHand(roads) { Help = help, Practice = { Bends = practised } }, roads.PointAt(link, 200) + Bearing.Right(its) * right);
            var shift = new Vector3(start.X, roads[link].HeightAt(200), start.Y) - rig.Truck.Thing.WorldPosition;
            for (float t = 0; t < most; t += step)
            {
                rig.Truck.Input.State = rig.Truck.Input.State with { Throttle = 1 };
                rig.Truck.Input.Steering = hand.Lead(rig.Truck, rig.Truck.Thing.WorldPosition + shift, 0, step, one => one == link);
                track.Step(step);
            }
            Assert.Equal(isToGoal, Vector2.Dot(rig.Truck.Thing.Forward.Plan(), Bearing.Forward(its)) > .9f);
            foreach (var vehicle in rig.All.ToArray()) vehicle.Thing.Destroy();
        }
    }

    /// A fence ends his way back. He reads to back up, and straight back he would only come to that fence again.
    [Theory, InlineData(null, 16, 30), InlineData("box", 16, 30), InlineData("box", -18, -80)]
    public void Before_a_fence_in_a_meadow_he_backs_up_once_and_gets_onto_the_road(string? trailer, float right, float askew)
    {
        const float most = 20, onLane = 1.5f, away = 3; // seconds, metres
        int link = Enumerable.Range(0, roads.Count).First(one => roads[one] is { Kind: LinkKind.Lane, Twin: >= 0, Length: > 400 } lane && Enumerable.Range(0, 400).All(at => MathF.Abs(lane.BendAt(at)) < 1 / 300f));
        float its = roads[link].HeadingAt(200);
        var rig = new Rig(track, trailer: trailer, tonnes: trailer == null ? 0 : 25, turn: Turns.Of(0, its * 180 / MathF.PI + askew));
        track.Game.Add(new Thing("Fence", new Box(7, 3, .2f)) { Tag = Tags.Wall, Position = rig.Truck.Thing.ToWorld(new(0, 1.5f, rig.Truck.Bounds.Max.Z + away)), Rotation = rig.Truck.Thing.WorldRotation });
        var (hand, start) = (new LeadingHand(roads) { Help = DrivingHelp.ButTurns, Practice = { Bends = practised } }, roads.PointAt(link, 200) + Bearing.Right(its) * right);
        var shift = new Vector3(start.X, roads[link].HeightAt(200), start.Y) - rig.Truck.Thing.WorldPosition;
        Hold(1, () => hand.IsCornered);
        Assert.True(hand.IsCornered);
        Hold(-1, () => hand.HasToDriveOn);
        Assert.True(hand.HasToDriveOn);
        Hold(1, () => hand.IsCornered);
        Assert.True(roads.Nearest((rig.Truck.Thing.WorldPosition + shift).Plan(), rig.Truck.Thing.Forward.Plan(), out var end, reach: onLane) && end.Link == link);

        void Hold(int pedal, Func<bool> isDone)
        {
            rig.Truck.Powertrain!.Transmission.Direction = pedal;
            for (float t = 0; t < most && !isDone(); t += step)
            {
                rig.Truck.Input.State = rig.Truck.Input.State with { Throttle = 1 };
                rig.Truck.Input.Steering = hand.Lead(rig.Truck, rig.Truck.Thing.WorldPosition + shift, 0, step, one => one == link);
                track.Step(step);
            }
        }
    }

    /// His key meant the next street to that side, and so his GPS took him the other way.
    [Theory, InlineData(5, -75, -1), InlineData(-1, 60, 1), InlineData(1, -60, -1)]
    public void Who_stands_across_the_road_joins_it_on_the_side_whose_key_he_holds(float right, float askew, int key)
    {
        const float from = 60, near = 30, far = 80, seconds = 7, waits = 1, round = 150; // metres, degrees
        int turn = Enumerable.Range(0, roads.Count).First(one => roads[one] is { Kind: LinkKind.Turn } arc && arc.Turn == (key > 0 ? TurnWay.Right : TurnWay.Left) && roads[roads.Before(one)] is { Kind: LinkKind.Lane, Twin: >= 0, Length: > from + near and < from + far } lane
            && Enumerable.Range(0, (int)from).All(at => MathF.Abs(lane.BendAt(at)) < 1 / 300f)), link = roads.Before(turn);
        float its = roads[link].HeadingAt(from);
        foreach (var help in (DrivingHelp[])[DrivingHelp.Full, DrivingHelp.ButTurns, DrivingHelp.Light])
        {
            var rig = new Rig(track, trailer: "box", tonnes: 25, turn: Turns.Of(0, its * 180 / MathF.PI + askew));
            var (hand, start) = (new LeadingHand(roads) { Help = help }, roads.PointAt(link, from) + Bearing.Right(its) * right);
            var shift = new Vector3(start.X, roads[link].HeightAt(from), start.Y) - rig.Truck.Thing.ToWorld(new(0, 0, rig.Truck.Wheels[0].Axle.Z));
            float turned = 0;
            for (float t = 0; t < seconds && turned < round; t += step)
            {
                rig.Truck.Input.State = rig.Truck.Input.State with { Throttle = 1 };
                rig.Truck.Input.Steering = hand.Lead(rig.Truck, rig.Truck.Thing.WorldPosition + shift, t > waits ? key : 0, step, one => one == link || one == turn);
                track.Step(step);
                turned = key * Bearing.Turn(its, Bearing.Of(rig.Truck.Thing.Forward.Plan())) * 180 / MathF.PI;
            }
            Assert.InRange(turned, round, 180);
            foreach (var vehicle in rig.All.ToArray()) vehicle.Thing.Destroy();
        }
    }

    /// He comes to his road just where another leaves it, or that one is nearer: it took him away for miles.
    [Theory, InlineData(30, -20), InlineData(45, 10)]
    public void From_a_field_between_two_roads_he_takes_the_one_to_his_goal(float right, float askew)
    {
        const float before = 40, on = 300, most = 25; // metres, seconds
        int turn = Enumerable.Range(0, roads.Count).First(one => roads[one] is { Kind: LinkKind.Turn, Turn: TurnWay.Right } && roads[roads.Before(one)] is { Kind: LinkKind.Lane, Length: > before, Road: "R2_CoastHighway" }
            && roads.NameOf(roads[roads.Ways(one)[0]].Road) == "Cliff Road");
        var lane = new LanePlace(roads.Before(turn), roads[roads.Before(turn)].Length - before);
        var way = new HashSet<int>();
        for (var (at, metres) = (lane, 0); metres < on && roads.GoOn(ref at, 1); metres++) way.Add(at.Link);
        float its = roads[lane.Link].HeadingAt(lane.Along);
        var rig = new Rig(track, trailer: "box", tonnes: 25, turn: Turns.Of(0, its * 180 / MathF.PI + askew));
        rig.Launch(30);
        var (hand, start) = (new LeadingHand(roads), roads.PointAt(lane.Link, lane.Along) + Bearing.Right(its) * right);
        var shift = new Vector3(start.X, roads[lane.Link].HeightAt(lane.Along), start.Y) - rig.Truck.Thing.WorldPosition;
        for (float t = 0; t < most; t += step)
        {
            rig.Truck.Input.State = rig.Truck.Input.State with { Throttle = 1 };
            rig.Truck.Input.Steering = hand.Lead(rig.Truck, rig.Truck.Thing.WorldPosition + shift, 0, step, way.Contains);
            track.Step(step);
        }
        Assert.True(roads.Nearest((rig.Truck.Thing.WorldPosition + shift).Plan(), rig.Truck.Thing.Forward.Plan(), out var end, reach: 5));
        Assert.Contains(end.Link, way);
    }

    /// Where his street ends at another one, with W held all the time; or he lets go of the key in the middle of the corner. Who has backed up needn't steer.
    [Theory, InlineData(0, WaitFor.Turn, 3, 6, true), InlineData(1.2f, WaitFor.Edge, 15, 24, true), InlineData(1.2f, WaitFor.Edge, 15, 24, false)]
    public void Who_misses_a_corner_stands_on_the_edge_and_gets_round_from_there(float holds, WaitFor reads, float from, float to, bool steers)
    {
        const float before = 70, round = 1.3f, beside = 2; // metres, radians
        foreach (int end in Enumerable.Range(0, roads.Count).Where(static link => roads[link] is { Kind: LinkKind.Lane, Length: > before } lane && roads.Ways(link).Length == 2 && roads.ToEnd(new(link, 0), 2 * lane.Length) <= lane.Length).Take(4))
        {
            var (lane, start) = (roads[end], roads.PointAt(end, roads[end].Length - before));
            var rig = new Rig(track, trailer: "box", tonnes: 25, turn: Turns.Of(0, lane.HeadingAt(lane.Length - before) * 180 / MathF.PI));
            rig.Launch(50);
            rig.Truck.Cruise!.IsActive = false;
            var (hand, shift) = (new LeadingHand(roads) { Help = DrivingHelp.Light, Practice = { Bends = practised } }, new Vector3(start.X, lane.Heights[^1], start.Y) - rig.Truck.Thing.WorldPosition);
            float held = 0;
            Drive(25, () => Beyond() > -3 && held < holds);
            Assert.InRange(rig.Truck.Speed, 0, .1f);
            Assert.Equal(reads, rig.Truck.RollGuard.Waits);
            Assert.InRange(Beyond(), from, to);

            if (holds > 0) Drive(steers ? 6 : 15, static () => false, gear: -1);
            bool isRound = false;
            Drive(steers ? 12 : 20, () => steers && !(isRound |= Bearing.Turn(lane.Headings[^1], Bearing.Of(rig.Truck.Thing.Forward.Plan())) > round));
            Assert.True(rig.Truck.Speed > 3 && roads.Nearest((rig.Truck.Thing.WorldPosition + shift).Plan(), rig.Truck.Thing.Forward.Plan(), out _, reach: beside));
            foreach (var vehicle in rig.All.ToArray()) vehicle.Thing.Destroy();

            float Beyond() => Vector2.Dot((rig.Truck.Thing.ToWorld(new(0, 0, rig.Truck.Bounds.Max.Z)) + shift).Plan() - roads.PointAt(end, lane.Length), Bearing.Forward(lane.Headings[^1]));
            void Drive(float seconds, Func<bool> key, int gear = 1)
            {
                rig.Truck.Powertrain!.Transmission.Direction = gear;
                for (float t = 0; t < seconds; t += step)
                {
                    bool turns = key();
                    if (turns) held += step;
                    rig.Truck.Input.State = rig.Truck.Input.State with { Throttle = 1 };
                    rig.Truck.Input.Steering = hand.Lead(rig.Truck, rig.Truck.Thing.WorldPosition + shift, turns ? 1 : 0, step, null);
                    track.Step(step);
                }
            }
        }
    }
}
