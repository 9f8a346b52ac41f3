using Roadmirth.Simulation;
using Roadmirth.TestDrive;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// Somebody who steers himself, with a long rig on level ground.
public sealed class OwnHandsTests : TrackTest
{
    const float step = .02f; // seconds
    static readonly RoadNetwork roads = RoadNetwork.Whole;

    /// A little too late and too early, as people are.
    [Theory, InlineData(-1, 60, 45), InlineData(1, 60, 45), InlineData(-1, 120, 60), InlineData(1, 120, 60), InlineData(-1, 30, 30), InlineData(1, 30, 30)]
    public void Who_holds_the_key_gets_round_a_bend_and_who_does_not_lands_on_its_edge(int side, float radius, float kmh)
    {
        const float own = 2.5f, lane = .7f, road = 3.2f; // metres
        Assert.InRange(Drive(side, radius, kmh, late: .35f, early: .3f).Off, 0, own);
        Assert.InRange(Drive(side, radius, kmh, late: null, early: 0).Off, lane, road);
    }

    /// Nothing slowed him down in time, and as soon as he let go it drifted out of the bend.
    [Theory, InlineData(-1, 130, 65), InlineData(1, 130, 65), InlineData(-1, 200, 80)]
    public void Who_lets_go_of_the_key_halfway_round_a_fast_bend_stays_in_his_lane(int side, float radius, float kmh) =>
        Assert.InRange(Drive(side, radius, kmh, late: .35f, early: 1.5f).Off, 0, 1.2f);

    /// He answers a second late, and holds on for a second too long; or he doesn't steer at all. After some practice that costs him the road, and is help again.
    [Theory, InlineData(-1, 60, 45), InlineData(1, 60, 45), InlineData(-1, 120, 60), InlineData(1, 120, 60)]
    public void A_beginner_stays_in_his_lane_however_he_steers(int side, float radius, float kmh)
    {
        const float least = .2f, most = 1.4f; // metres
        Assert.InRange(Drive(side, radius, kmh, late: 1, early: -1, bends: 0).Off, 0, most);
        Assert.InRange(Drive(side, radius, kmh, late: null, early: 0, bends: 0).Off, least, most);
        Assert.InRange(Drive(side, radius, kmh, late: null, early: 0).Bends, 0, practised - 1);
    }

    /// Without anybody there a bend to the right takes him onto the other lane.
    [Theory, InlineData(60, 45), InlineData(120, 60), InlineData(30, 30)]
    public void Who_lets_a_bend_pass_where_somebody_stands_on_the_other_lane_stays_on_his_own(float radius, float kmh) =>
        Assert.InRange(Drive(side: 1, radius, kmh, late: null, early: 0, isMet: true).Off, 0, .7f);

    /// Else he'd never notice that they are his.
    [Fact]
    public void Who_lets_bends_pass_runs_wide_in_the_third()
    {
        const float runsWide = .9f, most = 1.8f; // metres
        var (off, bends) = (0f, 0);
        for (int bend = 0; bend < 3; bend++) (off, bends) = Drive(side: -1, 60, 45, late: null, early: 0, bends);
        Assert.InRange(off, runsWide, most);
    }

    [Fact]
    public void Who_steers_round_bends_for_the_first_time_stays_on_the_road_and_soon_does_more_himself()
    {
        const int learnt = 8; // bends
        var drive = Novice.Drive(RegionRecord.All.First(), DrivingHelp.Light, metres: 4000, seeds: 1).First();
        Assert.Equal(0, drive.Early);
        Assert.InRange(drive.Learnt, learnt, practised);
    }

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

    /// On the verge stand signs and signals.
    [Theory, InlineData(-1.8f), InlineData(1.8f)]
    public void On_a_straight_who_lets_go_of_the_key_is_back_in_his_lane(float beside)
    {
        const int runs = 110; // metres
        int link = Enumerable.Range(0, roads.Count).First(static link => roads[link] is { Kind: LinkKind.Lane, Twin: >= 0, Length: > runs + 40 } lane && Enumerable.Range(0, runs + 40).All(at => MathF.Abs(lane.BendAt(at)) < 1 / 2000f));
        var rig = new Rig(track, trailer: "box", tonnes: 20, turn: Turns.Of(0, roads[link].HeadingAt(5) * 180 / MathF.PI));
        rig.Launch(40);
        var start = roads.PointAt(link, 5) + Bearing.Right(roads[link].HeadingAt(5)) * beside;
        var (hand, shift) = (new LeadingHand(roads) { Help = DrivingHelp.Light }, new Vector3(start.X, roads[link].HeightAt(5), start.Y) - rig.Truck.Thing.WorldPosition);
        for (float t = 0; t < runs / 11f; t += step)
        {
            rig.Truck.Input.Steering = hand.Lead(rig.Truck, rig.Truck.Thing.WorldPosition + shift, 0, step, null);
            track.Step(step);
        }
        Assert.True(roads.Nearest((rig.Truck.Thing.WorldPosition + shift).Plan(), rig.Truck.Thing.Forward.Plan(), out _, reach: 1.1f));
    }

    /// A key did hardly anything there. Onto the verge nobody wants to go.
    [Theory, InlineData(-1, 0), InlineData(-1, practised), InlineData(1, 0), InlineData(1, practised)]
    public void On_a_straight_a_key_moves_him_where_it_points_and_to_the_left_as_far_as_the_other_lane(int key, int bends)
    {
        const float soon = 1, seen = .25f, holds = 3, rests = 4, comes = .6f, railing = .8f, own = .9f; // seconds, metres
        using var straight = new Straight(track, bends);
        Assert.InRange(key * straight.Drive(soon, key), seen, 2.4f);
        float off = 0;
        for (float t = soon; t < holds; t += step) off = MathF.Max(off, key * straight.Drive(step, key));
        if (key > 0) Assert.InRange(off, seen, railing);
        else
        {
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
        for (int second = 0; second < 5; second++) Assert.InRange(straight.Drive(1, 0), -4, -3);
    }

    /// He keeps the key of a bend too long, or answers one too late.
    [Theory, InlineData(0), InlineData(practised)]
    public void Who_only_holds_a_key_for_a_second_stays_on_his_own_lane(int bends)
    {
        using var straight = new Straight(track, bends);
        straight.Drive(1, -1);
        Assert.InRange(straight.Drive(5, 0), -.9f, .9f);
    }

    /// Metres ahead at which a car stands on the other lane.
    [Theory, InlineData(70), InlineData(190)]
    public void Who_drives_on_the_other_lane_is_back_before_he_meets_somebody(float ahead)
    {
        using var straight = new Straight(track, practised);
        straight.Meet(ahead);
        straight.Drive(2, -1);
        straight.Drive(13, 0);
        Assert.Equal(0, straight.Damage);
    }

    /// A rig at the beginning of a straight road without streets.
    sealed class Straight : IDisposable
    {
        static readonly int link = Enumerable.Range(0, roads.Count).First(static link => roads[link] is { Kind: LinkKind.Lane, Twin: >= 0, Length: > 320 } lane && Enumerable.Range(0, 300).All(at => MathF.Abs(lane.BendAt(at)) < 1 / 400f) && !roads.TurnsOff(new(link, 0), 300).Any());
        readonly Track track;
        readonly Rig rig;
        readonly LeadingHand hand;
        readonly Vector3 shift;

        public Straight(Track track, int bends, float kmh = 50)
        {
            (this.track, rig) = (track, new(track, trailer: "box", tonnes: 20, turn: Turns.Of(0, roads[link].HeadingAt(5) * 180 / MathF.PI)));
            rig.Launch(kmh);
            (hand, shift) = (new(roads) { Help = DrivingHelp.Light, Practice = { Bends = bends } }, World(5, 0) - rig.Truck.Thing.WorldPosition);
        }

        public float Damage => rig.All.Sum(static one => one.Damage.Amount);

        static Vector3 World(int along, float left) => roads.PointAt(link, along) - Bearing.Right(roads[link].HeadingAt(along)) * left is var at ? new(at.X, roads[link].HeightAt(5), at.Y) : default;

        public void Meet(float ahead) => track.Game.Add(new Thing("Car", new Body { IsKinematic = true }, new Box(1.8f, 1.5f, 4.4f))
        {
            Layer = Layers.Traffic, Position = World(5 + (int)ahead, 3.5f) - shift + Vector3.UnitY, Rotation = Turns.Of(0, roads[link].HeadingAt(5 + (int)ahead) * 180 / MathF.PI),
        });

        /// Metres that he is then to the right of his lane's middle.
        public float Drive(float seconds, int key)
        {
            for (float t = 0; t < seconds; t += step)
            {
                rig.Truck.Input.State = rig.Truck.Input.State with { Throttle = .6f };
                rig.Truck.Input.Steering = hand.Lead(rig.Truck, rig.Truck.Thing.WorldPosition + shift, key, step, null);
                track.Step(step);
            }
            return Off();
        }

        float Off()
        {
            var here = (rig.Truck.Thing.WorldPosition + shift).Plan();
            int at = Enumerable.Range(0, (int)roads[link].Length).MinBy(metres => Vector2.DistanceSquared(roads.PointAt(link, metres), here));
            return Vector2.Dot(here - roads.PointAt(link, at), Bearing.Right(roads[link].HeadingAt(at)));
        }

        public void Dispose()
        {
            foreach (var vehicle in rig.All.ToArray()) vehicle.Thing.Destroy();
        }
    }

    const int practised = 20; // bends

    /// Metres beside his lane's middle at most, and what he has learnt. He sees bends so many seconds too late, and their ends too early; `isMet` puts a car onto the other lane, and only what he comes near to it counts.
    static (float Off, int Bends) Drive(int side, float radius, float kmh, float? late, float early, int bends = practised, bool isMet = false)
    {
        const int runUp = 60, runOut = 60, stands = 40; // metres
        var (link, along) = (from lane in Enumerable.Range(0, roads.Count) where roads[lane] is { Kind: LinkKind.Lane, Twin: >= 0 }
                             from at in Enumerable.Range(runUp, Math.Max(0, (int)roads[lane].Length - runUp - runOut)) select (lane, at)).MinBy(one => MathF.Abs(1 / radius - side * roads[one.lane].BendAt(one.at)));
        Vector2 start = roads.PointAt(link, along - runUp);
        using var track = new Track();
        var rig = new Rig(track, trailer: "box", tonnes: 30, turn: Turns.Of(0, roads[link].HeadingAt(along - runUp) * 180 / MathF.PI));
        rig.Launch(kmh);
        var (hand, shift) = (new LeadingHand(roads) { Help = DrivingHelp.Light, Practice = { Bends = bends } }, new Vector3(start.X, roads[link].HeightAt(along), start.Y) - rig.Truck.Thing.WorldPosition);
        if (isMet)
        {
            float heading = roads[link].HeadingAt(along + stands);
            var there = roads.PointAt(link, along + stands) - Bearing.Right(heading) * 3.5f;
            track.Game.Add(new Thing("Car", new Body { IsKinematic = true }, new Box(1.8f, 1.5f, 4.4f)) { Layer = Layers.Traffic, Position = new Vector3(there.X - shift.X, rig.Truck.Thing.WorldPosition.Y + 1, there.Y - shift.Z), Rotation = Turns.Of(0, heading * 180 / MathF.PI) });
        }
        float most = 0, s = along - runUp;
        for (float t = 0; t < 30 && s < along + runOut; t += step)
        {
            float v = rig.Truck.Speed, bend = roads[link].BendAt(s - v * late.GetValueOrDefault()), off = roads[link].BendAt(s + v * early);
            int wish = late != null && MathF.Abs(bend) > 1 / 300f && MathF.Abs(off) > 1 / 300f && off * bend > 0 ? MathF.Sign(bend) : 0;
            rig.Truck.Input.Steering = hand.Lead(rig.Truck, rig.Truck.Thing.WorldPosition + shift, wish, step, null);
            track.Step(step);
            var here = (rig.Truck.Thing.WorldPosition + shift).Plan();
            s = Enumerable.Range((int)s - 3, 10).MinBy(metres => Vector2.DistanceSquared(roads.PointAt(link, metres), here));
            float right = Vector2.Dot(here - roads.PointAt(link, s), Bearing.Right(roads[link].HeadingAt(s)));
            most = MathF.Max(most, isMet ? -right : MathF.Abs(right));
        }
        return (most, hand.Practice.Bends);
    }
}
