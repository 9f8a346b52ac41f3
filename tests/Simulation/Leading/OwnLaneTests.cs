/*
 * Checks what LeadingHand makes of keys, brakes, indicators and oncoming cars on straight road.
 * Most tests go through Straight, which puts a rig on a chosen lane; each call of its Drive
 * continues where the last one ended and returns the metres to the right of the lane's middle, so
 * the order and length of the calls are the story a test tells. The rig moves on the flat track,
 * and shift carries it to the plan.
 */
using Roadmirth.Simulation;
using Roadmirth.TestDrive;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// Somebody who steers himself on a straight road, on his own lane and on the other one.
public sealed class OwnLaneTests : TrackTest
{
    const float step = .02f; // seconds
    const int practised = 20; // bends
    static readonly RoadNetwork roads = RoadNetwork.Whole;

    /// On the verge stand signs and signals.
    [Theory, InlineData(-1.8f), InlineData(1.8f)]
    public void On_a_straight_who_lets_go_of_the_key_is_back_in_his_lane(float beside)
    {
        const int runs = 110; // metres
        // Hardly a bend, with radii over 2000 m, for the whole 110 m he drives and 40 m more, so a
        // return to the middle isn't owed to the road.
        int link = Enumerable.Range(0, roads.Count).First(static link => roads[link] is { Kind: LinkKind.Lane, Twin: >= 0, Length: > runs + 40 } lane && Enumerable.Range(0, runs + 40).All(at => MathF.Abs(lane.BendAt(at)) < 1 / 2000f));
        var rig = new Rig(track, trailer: "box", tonnes: 20, turn: Turns.Of(0, roads[link].HeadingAt(5) * 180 / MathF.PI));
        rig.Launch(40);
        var start = roads.PointAt(link, 5) + Bearing.Right(roads[link].HeadingAt(5)) * beside;
        var (hand, shift) = (new LeadingHand(roads) { Help = DrivingHelp.Light }, new Vector3(start.X, roads[link].HeightAt(5), start.Y) - rig.Truck.Thing.WorldPosition);
        // 110 / 11 gives 10 s, in which 40 km/h takes him about 111 m.
        for (float t = 0; t < runs / 11f; t += step)
        {
            rig.Truck.Input.Steering = hand.Lead(rig.Truck, rig.Truck.Thing.WorldPosition + shift, 0, step, null);
            track.Step(step);
        }
        // He began 1.8 m beside the middle, so a lane found within a reach of 1.1 m means that he
        // has come back.
        Assert.True(roads.Nearest((rig.Truck.Thing.WorldPosition + shift).Plan(), rig.Truck.Thing.Forward.Plan(), out _, reach: 1.1f));
    }

    /// A key did hardly anything there. Onto the verge nobody wants to go.
    [Theory, InlineData(-1, 0), InlineData(-1, practised), InlineData(1, 0), InlineData(1, practised)]
    public void On_a_straight_a_key_moves_him_where_it_points_and_to_the_left_as_far_as_the_other_lane(int key, int bends)
    {
        const float soon = 1, seen = .25f, holds = 3, rests = 4, comes = .6f, railing = .8f, own = .9f; // seconds, metres
        using var straight = new Straight(track, bends);
        // Multiplied by the key, the distance counts positive where the key points, so one range
        // serves both sides.
        Assert.InRange(key * straight.Drive(soon, key), seen, 2.4f);
        float off = 0;
        // Goes on from the first second up to 3 s, step by step, to catch the furthest he gets and
        // not just where he ends.
        for (float t = soon; t < holds; t += step) off = MathF.Max(off, key * straight.Drive(step, key));
        if (key > 0) Assert.InRange(off, seen, railing);
        else
        {
            // After 3 s of the left key he has changed lanes for good: without a key he stays 3 to
            // 4 m to the left, until a short press to the right brings him back.
            Assert.InRange(key * straight.Drive(rests, 0), 3, 4); // he stays there
            straight.Drive(comes, 1);
        }
        Assert.InRange(straight.Drive(rests, 0), -own, own);
    }

    /// At full speed it swayed across both lanes.
    [Fact]
    public void On_the_other_lane_he_drives_straight_on()
    {
        using var straight = new Straight(track, practised, kmh: 76);
        straight.Drive(3, -1);
        straight.Drive(2, 0);
        // Read at the end of each second, as a sway could be hidden by a single look at the end.
        for (int second = 0; second < 5; second++) Assert.InRange(straight.Drive(1, 0), -4, -3);
    }

    /// In a short truck he swung off the road, and into a house.
    [Theory, InlineData("dumpling", 0), InlineData("dumpling", 1), InlineData("juniper", 1)]
    public void Who_brakes_hard_at_full_speed_stays_in_his_lane(string truck, int key)
    {
        const float touches = .5f, own = 1.2f; // seconds, metres
        // The brakes come at three different moments, to catch him at different points of his way
        // back to the middle.
        foreach (float later in new[] { .6f, 1.2f, 1.8f })
        {
            // Disposed at the end of each round; otherwise the last rig would still stand on the
            // shared track when the next one is put there.
            using var straight = new Straight(track, practised, kmh: 108, truck, beside: .6f, from: 140); // before, it bends a little
            straight.Drive(touches, key);
            straight.Drive(later, 0);
            for (float t = 0; t < 4; t += .2f) Assert.InRange(straight.Drive(.2f, 0, brakes: 1), -own, own);
        }
    }

    /// He keeps the key of a bend too long, or answers one too late.
    [Theory, InlineData(0), InlineData(practised)]
    public void Who_only_holds_a_key_for_a_second_stays_on_his_own_lane(int bends)
    {
        using var straight = new Straight(track, bends);
        // A single second is no change of lanes, unlike the 3 s that take him over: once the key
        // is free he must be led back.
        straight.Drive(1, -1);
        Assert.InRange(straight.Drive(5, 0), -.9f, .9f);
    }

    /// Metres ahead at which a car stands on the other lane.
    [Theory, InlineData(70), InlineData(190)]
    public void Who_drives_on_the_other_lane_is_back_before_he_meets_somebody(float ahead)
    {
        // At 50 km/h he reaches the standing car after about 5 s or 14 s, both within the 15 s
        // driven, so no damage means that he went back in time.
        using var straight = new Straight(track, practised);
        straight.Meet(ahead);
        straight.Drive(2, -1);
        straight.Drive(13, 0);
        Assert.Equal(0, straight.Damage);
    }

    /// It blinked on for thirty miles.
    [Theory, InlineData(-1), InlineData(1)]
    public void Whose_indicator_has_taken_him_past_somebody_has_it_off_once_he_is_back(int lamp)
    {
        using var straight = new Straight(track, practised);
        straight.Lamp = lamp;
        straight.Drive(3, -1);
        straight.Drive(2, 0);
        // Still lit while he is on the other lane; only the return after the press to the right
        // may put it out. Both lamps are tried, though the way out is to the left.
        Assert.Equal(lamp, straight.Lamp);
        straight.Drive(.6f, 1);
        straight.Drive(4, 0);
        Assert.Equal(0, straight.Lamp);
    }

    [Fact]
    public void Whose_indicator_stands_for_no_street_has_it_off_after_a_while()
    {
        using var straight = new Straight(track, practised, kmh: 20) { Lamp = -1 };
        straight.Drive(15, 0);
        // Bounds the while from both sides: still on after 15 s, off after 22 s.
        Assert.Equal(-1, straight.Lamp);
        straight.Drive(7, 0);
        Assert.Equal(0, straight.Lamp);
    }

    /// Else a held key seems to do nothing.
    [Theory, InlineData(true), InlineData(false)]
    public void Whose_key_waits_for_a_gap_on_the_other_lane_is_told(bool isMet)
    {
        using var straight = new Straight(track, practised);
        if (isMet) straight.Meet(90);
        straight.Drive(2, -1);
        Assert.Equal(isMet, straight.IsKeptIn);
        // A single step without the key must be enough to take the message away.
        straight.Drive(step, 0);
        Assert.False(straight.IsKeptIn);
    }

    /// Before rails nobody comes, and he waited for a gap on an empty road.
    [Fact]
    public void Who_could_get_past_nobody_before_his_road_is_shut_is_told_that()
    {
        const int before = 50; // metres
        // Finds a lane whose open road ends where the lane does: from 50 m before its end, OpenFor
        // gives 49 to 51 m although 400 are asked for. The bends are checked from 60 to 10 m
        // before the end.
        int toRails = Enumerable.Range(0, roads.Count).First(static link => roads[link] is { Kind: LinkKind.Lane, Twin: >= 0, Length: > 150 } lane && roads.OpenFor(new(link, lane.Length - before), 400) is > before - 1 and < before + 1
            && Enumerable.Range((int)lane.Length - before - 10, before).All(at => MathF.Abs(lane.BendAt(at)) < 1 / 400f));
        using var road = new Straight(track, practised, from: (int)roads[toRails].Length - before, on: toRails);
        // 2 s at 50 km/h are about 28 m, so he is still before the end when he is asked.
        road.Drive(2, -1);
        Assert.Equal((true, true), (road.IsKeptIn, road.IsTooShort));
    }

    /// He read the key for it, and nothing came of it.
    [Fact]
    public void Before_his_road_is_shut_nobody_reads_that_he_can_pass()
    {
        const int before = 120; // metres
        // The road must close within 240 m, and no street may turn off to the left before that.
        int toPost = Enumerable.Range(0, roads.Count).First(static link => roads[link] is { Kind: LinkKind.Lane, Twin: >= 0, Length: > 300 } lane && new LanePlace(link, lane.Length - before) is var from
            && roads.OpenFor(from, 2 * before) < 2 * before && !roads.HasTurnOff(from, 2 * before, TurnWay.Left));
        using var road = new Straight(track, practised, from: (int)roads[toPost].Length - before, on: toPost);
        // A few steps come first, so that the hand has been led along this road before it is
        // asked. Then 60 m fit into what is open, and 240 m don't.
        road.Drive(.1f, 0);
        Assert.Equal((true, false), (road.MayPass(before / 2), road.MayPass(2 * before)));
    }

    /// A rig at the beginning of a straight road without streets.
    sealed class Straight : IDisposable
    {
        /// <summary>
        /// Found once for all tests: 300 m with radii over 400 m and no street turning off, since a
        /// street could give an indicator or a key another meaning.
        /// </summary>
        static readonly int open = Enumerable.Range(0, roads.Count).First(static link => roads[link] is { Kind: LinkKind.Lane, Twin: >= 0, Length: > 320 } lane && Enumerable.Range(0, 300).All(at => MathF.Abs(lane.BendAt(at)) < 1 / 400f) && !roads.TurnsOff(new(link, 0), 300).Any());
        readonly int link;
        readonly Track track;
        readonly Rig rig;
        readonly LeadingHand hand;
        readonly Vector3 shift;

        public Straight(Track track, int bends, float kmh = 50, string truck = "juniper", float beside = 0, int from = 5, int? on = null)
        {
            link = on ?? open;
            (this.track, rig) = (track, new(track, truck, "box", tonnes: 20, turn: Turns.Of(0, roads[link].HeadingAt(from) * 180 / MathF.PI)));
            // The hand's offset is worked out from where the rig stands, before the first step
            // moves it. beside counts to the right, hence the minus for World, which counts to the
            // left.
            rig.Launch(kmh);
            (hand, shift) = (new(roads) { Help = DrivingHelp.Light, Practice = { Bends = bends } }, (World(from, -beside) with { Y = roads[link].HeightAt(from) }) - rig.Truck.Thing.WorldPosition);
        }

        public int Lamp { get => rig.Truck.Lights.Shows; set => rig.Truck.Lights.Shows = value; }
        public bool IsKeptIn => hand.IsKeptIn;
        public bool IsTooShort => hand.IsTooShort;
        public bool MayPass(float metres) => hand.MayPass(metres);

        public float Damage => rig.All.Sum(static one => one.Damage.Amount);

        /// <summary>
        /// The height is that at metre 5 throughout, as the track is level. The pattern matches
        /// whatever it gets and only gives the point a name, so default is never returned.
        /// </summary>
        Vector3 World(int along, float left) => roads.PointAt(link, along) - Bearing.Right(roads[link].HeadingAt(along)) * left is var at ? new(at.X, roads[link].HeightAt(5), at.Y) : default;

        /// <summary>
        /// ahead counts from metre 5, so it is the distance to the rig only for a Straight that
        /// begins there. The car gets no speed and stands.
        /// </summary>
        public void Meet(float ahead) => track.Game.Add(new Thing("Car", new Body { IsKinematic = true }, new Box(1.8f, 1.5f, 4.4f))
        {
            Layer = Layers.Traffic, Position = World(5 + (int)ahead, 3.5f) - shift + Vector3.UnitY, Rotation = Turns.Of(0, roads[link].HeadingAt(5 + (int)ahead) * 180 / MathF.PI),
        });

        /// Metres that he is then to the right of his lane's middle.
        public float Drive(float seconds, int key, float brakes = 0)
        {
            // Braking switches the cruise control off so that it doesn't work against the brakes;
            // a later call without brakes doesn't switch it on again.
            rig.Truck.Cruise!.IsActive &= brakes == 0;
            for (float t = 0; t < seconds; t += step)
            {
                rig.Truck.Input.State = rig.Truck.Input.State with { Throttle = brakes > 0 ? 0 : .6f, Brakes = brakes };
                rig.Truck.Input.Steering = hand.Lead(rig.Truck, rig.Truck.Thing.WorldPosition + shift, key, step, null);
                track.Step(step);
            }
            return Off();
        }

        float Off()
        {
            var here = (rig.Truck.Thing.WorldPosition + shift).Plan();
            // Searches the whole lane at each call, so it needs no memory of the last place; Drive
            // calls it once at its end, not at each step.
            int at = Enumerable.Range(0, (int)roads[link].Length).MinBy(metres => Vector2.DistanceSquared(roads.PointAt(link, metres), here));
            return Vector2.Dot(here - roads.PointAt(link, at), Bearing.Right(roads[link].HeadingAt(at)));
        }

        public void Dispose()
        {
            // Goes over a copy, so that destroying a vehicle can't disturb the loop. The track
            // belongs to the test and stays.
            foreach (var vehicle in rig.All.ToArray()) vehicle.Thing.Destroy();
        }
    }
}
