/*
 * Checks when a key, an indicator or a route makes LeadingHand take a truck off its road, and when
 * it must not. Junction and `gates` find fitting corners in the real network. Drive starts a rig
 * before one of them on a flat track, shifts its place into the network for the hand, and returns
 * how far it turned and how close it is to the new lane. Keys and pedal are functions of the
 * seconds since the start, and tests multiply the angle by the side, so one range serves left and
 * right.
 */
using Roadmirth.Simulation;
using Roadmirth.TestDrive;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// Somebody with two keys where a road leaves his own, on level ground.
public sealed class TurningOffTests : TrackTest
{
    const float step = .02f, walk = 4.5f, road = 14; // s, m/s
    static readonly RoadNetwork roads = RoadNetwork.Whole;
    /// <summary>
    /// Junction reads `roads`, and static fields are set in the order they are written, so `roads`
    /// has to stand above these two. The corners found turn by 1.4 to 1.7 radians, about 80 to 97
    /// degrees.
    /// </summary>
    static readonly int right = Junction(TurnWay.Right), left = Junction(TurnWay.Left);

    /// One where he could also drive on.
    internal static int Junction(TurnWay way) => Enumerable.Range(0, roads.Count).First(link => roads[link] is { Kind: LinkKind.Turn } arc && arc.Turn == way
        && MathF.Abs(Bearing.Turn(arc.Headings[0], arc.Headings[^1])) is > 1.4f and < 1.7f && MathF.Abs(arc.Heights[0] - arc.Heights[^1]) < 2
        && roads[roads.Ways(link)[0]] is { Kind: LinkKind.Lane, Length: > 80 } && roads[link].Road != roads[roads.Ways(link)[0]].Road
        && Enumerable.Range(0, roads.Count).Any(other => roads[other] is { Kind: LinkKind.Turn, Turn: TurnWay.Straight } on && on.Road == arc.Road && Vector2.Distance(roads.PointAt(other, 0), roads.PointAt(link, 0)) < .1f));

    /// Degrees to the right that he has turned, and metres beside the new road's lane. `key` is what he presses after so many seconds, the
    /// first of them so many metres before the mouth; `lamp` is the side that his indicator shows from there on; at `back` seconds he rolls backwards.
    (float Turned, float Beside) Drive(int link, float speed, Func<float, float> key, Func<int, bool>? route = null, int before = 0, int lamp = 0, float back = -1, DrivingHelp help = DrivingHelp.Full, float throttle = 0, int after = 25, bool isToldToPass = false, Func<float, float>? foot = null)
    {
        // Negative metres lie before the mouth, so he starts `before` metres ahead of it.
        var (arc, start) = (roads[link], roads.Through(link, -before));
        // His heading is taken from two points a metre apart on the way, as the road there may not
        // run as the arc begins.
        var rig = new Rig(track, trailer: "box", tonnes: 25, turn: Turns.Of(0, Bearing.Of(roads.Through(link, 1 - before) - start) * 180 / MathF.PI));
        rig.Launch(speed * 3.6f);
        var hand = new LeadingHand(roads) { Help = help, IsToldToPass = isToldToPass };
        // Puts his front axle, not the truck's own point, on the start, so that `before` counts
        // from the wheels that steer. The height is that of the arc's start, all along.
        var shift = new Vector3(start.X, arc.Heights[0], start.Y) - rig.Truck.Thing.ToWorld(new(0, 0, rig.Truck.Wheels[0].Axle.Z));
        rig.Truck.Lights.Shows = lamp;
        var round = roads.PointAt(roads.Ways(link)[0], after);
        // Ends within three metres of a point `after` metres into the new lane, or when time is
        // up. That is 10 seconds by default, and 33 with 70 metres before it, as the division
        // drops the remainder.
        for (float t = 0; t < 10 + (before + after - 25) / 3 && Vector2.Distance((rig.Truck.Thing.WorldPosition + shift).Plan(), round) > 3; t += step)
        {
            // With `back` at 2 he rolls backwards at 3 km/h from the second second and is launched
            // forwards again at the third. The default of -1 never gets here, and the next line
            // then only repeats the launch at zero seconds.
            if (MathF.Abs(t - back) < step / 2) rig.Launch(-3);
            if (MathF.Abs(t - back - 1) < step / 2) rig.Launch(speed * 3.6f);
            // `foot` goes before `throttle`. With neither, the pedal is left as it is.
            if (throttle > 0 || foot != null) rig.Truck.Input.State = rig.Truck.Input.State with { Throttle = foot?.Invoke(t) ?? throttle };
            rig.Truck.Input.Steering = hand.Lead(rig.Truck, rig.Truck.Thing.WorldPosition + shift, key(t), step, route);
            track.Step(step);
        }
        var place = (rig.Truck.Thing.WorldPosition + shift).Plan();
        // The distance has no side and goes to the nearest point on the new lane's first 80
        // metres. The angle counts from where the arc begins, not from his heading at the start.
        float beside = roads.Line(roads.Ways(link)[0], 80).Min(at => Vector2.Distance(at, place)), turned = Bearing.Turn(arc.Headings[0], Bearing.Of(rig.Truck.Thing.Forward.Plan()));
        // Most tests call this more than once on the same track, and the last rig would stand in
        // the next one's way.
        foreach (var vehicle in rig.All.ToArray()) vehicle.Thing.Destroy();
        return (turned * 180 / MathF.PI, beside);
    }

    /// <summary>
    /// Zero seconds means that he never presses it, since even the first step at zero isn't below
    /// zero.
    /// </summary>
    static Func<float, float> Holds(float way, float seconds) => t => t < seconds ? way : 0;

    [Theory, InlineData(DrivingHelp.Full), InlineData(DrivingHelp.Light)]
    public void Who_holds_the_key_comes_round_into_the_new_lane_also_when_he_lets_go_halfway(DrivingHelp help)
    {
        // After 2.5 seconds at walking pace he is about 11 metres on and not yet round.
        foreach (float seconds in new[] { 2.5f, 8 })
            foreach (var (link, way) in new[] { (right, 1), (left, -1) })
            {
                var (turned, beside) = Drive(link, walk, Holds(way, seconds), help: help);
                Assert.InRange(turned * way, 60, 110);
                Assert.InRange(beside, 0, 1.2f);
            }
    }

    /// Nobody lets go just when he is round: beyond the corner lies a meadow.
    [Fact]
    public void Who_steers_himself_and_holds_the_key_too_long_stays_on_the_new_road()
    {
        foreach (var (link, way) in new[] { (right, 1), (left, -1) })
        {
            // The run lasts 21 seconds at most, so a key held for 60 is never let go. With `after`
            // at 60 he has to follow the new road for a while.
            var (turned, beside) = Drive(link, walk, Holds(way, 60), help: DrivingHelp.Light, throttle: .3f, after: 60);
            Assert.InRange(turned * way, 45, 110);
            Assert.InRange(beside, 0, 2.5f);
        }
    }

    /// At speed, with his foot on the throttle.
    [Theory, InlineData(70, 1, 0), InlineData(40, .1f, 0), InlineData(40, 0, 1)]
    public void Who_asks_for_it_well_before_is_slowed_down_and_led_round(int metres, float seconds, int lamp)
    {
        foreach (var (link, way) in new[] { (right, 1), (left, -1) })
        {
            // Two ways to ask: a short key on a route that turns here, or, with the lamp, no key
            // and no route at all. One second at 14 m/s ends long before a mouth 70 metres away.
            var (turned, beside) = Drive(link, road, Holds(way, seconds), lamp == 0 ? link.Equals : null, metres, way * lamp);
            Assert.InRange(turned * way, 60, 110);
            Assert.InRange(beside, 0, 1.2f);
        }
    }

    /// The street on that side took him miles away.
    [Theory, InlineData(true), InlineData(false)]
    public void Who_holds_the_key_because_he_reads_that_it_takes_him_past_somebody_stays_on_his_road(bool isTold)
    {
        float turned = Drive(left, road, Holds(-1, 8), before: 70, throttle: .6f, isToldToPass: isTold).Turned;
        // Checks both ways: told to pass he must stay on his road, and not told the same key must
        // turn him by 45 degrees or more.
        Assert.Equal(isTold, turned > -45);
    }

    /// A bend ends before a side street, and his route leads on: it took him miles away.
    [Theory, InlineData(1, DrivingHelp.Full), InlineData(-1, DrivingHelp.Full), InlineData(1, DrivingHelp.ButTurns), InlineData(-1, DrivingHelp.ButTurns)]
    public void Who_still_holds_the_key_of_a_bend_stays_on_his_route(int way, DrivingHelp help)
    {
        const int before = 130, ends = 60; // metres
        // Takes the corner whose road bends most towards the key between 130 and 60 metres before
        // it, less any bend after that. So the key fits the bend first and then only the side
        // street.
        var (link, on) = (from turn in Enumerable.Range(0, roads.Count) where roads[turn] is { Kind: LinkKind.Turn } arc && arc.Turn == (way > 0 ? TurnWay.Right : TurnWay.Left)
                          let road = roads.Before(turn) where roads[road] is { Kind: LinkKind.Lane, Length: > before }
                          from straight in roads.Ways(road).ToArray() where roads[straight].Turn == TurnWay.Straight
                          select (turn, straight)).MaxBy(one => way * Bearing.Turn(HeadingAt(one.turn, before), HeadingAt(one.turn, ends)) - MathF.Abs(Bearing.Turn(HeadingAt(one.turn, ends), HeadingAt(one.turn, 1))));
        // His route is the link straight on. The side street only sets where he starts and what
        // his angle is measured from.
        Assert.InRange(Drive(link, road, Holds(way, 60), on.Equals, before, help: help, throttle: .3f).Turned * way, -45, 45);

        // The heading of the single metre that begins so many metres before the mouth.
        static float HeadingAt(int turn, int metres) => Bearing.Of(roads.Through(turn, 1 - metres) - roads.Through(turn, -metres));
    }

    [Fact]
    public void Whose_indicator_is_on_turns_also_after_he_rolled_back_before_a_red_light()
    {
        // The key is never pressed, so only the indicator can take him round. At 4.5 m/s he is
        // some nine metres on when he rolls back, still well before the mouth.
        foreach (var (link, way) in new[] { (right, 1), (left, -1) })
            Assert.InRange(Drive(link, walk, Holds(0, 0), before: 25, lamp: way, back: 2).Turned * way, 60, 110);
    }

    [Fact]
    public void Beyond_his_lane_he_goes_on_slowly_until_he_steers()
    {
        const float begins = 20, aside = 40; // metres
        int link = Enumerable.Range(0, roads.Count).First(link => roads[link] is { Kind: LinkKind.Lane, Length: > 200 });
        var (lane, start) = (roads[link], roads.PointAt(link, begins));
        var rig = new Rig(track, turn: Turns.Of(0, lane.HeadingAt(begins) * 180 / MathF.PI));
        rig.Launch(30);
        var hand = new LeadingHand(roads);
        var shift = new Vector3(start.X, lane.HeightAt(begins), start.Y) - rig.Truck.Thing.WorldPosition;
        Drive(2, 0);
        // Moves him 40 metres to the right in the network only. On the track he drives on without
        // a jump, at the speed he had.
        shift += rig.Truck.Thing.Right * aside;
        Drive(12, 0);
        // With the throttle fully down he must stay slow, yet not stop.
        Assert.InRange(rig.Truck.Speed, 2, 5.5f);
        Drive(.2f, 1);
        Drive(8, 0);
        // A short key is enough to give him his speed back, and it must last after he lets go.
        Assert.InRange(rig.Truck.Speed, 7, 20);

        void Drive(float seconds, float wish)
        {
            // Unlike the Drive above it has no goal and runs its full time, on the same rig, hand
            // and shift from call to call.
            for (float t = 0; t < seconds; t += step)
            {
                rig.Truck.Input.State = rig.Truck.Input.State with { Throttle = 1 };
                rig.Truck.Input.Steering = hand.Lead(rig.Truck, rig.Truck.Thing.WorldPosition + shift, wish, step, null);
                track.Step(step);
            }
        }
    }

    [Fact]
    public void Nobody_is_led_where_he_does_not_steer()
    {
        Assert.InRange(Drive(right, walk, Holds(0, 0)).Turned, -5, 5);
        Assert.InRange(Drive(right, walk, Holds(1, .3f)).Turned, -5, 10); // only corrects
        // This route refuses each link, so a key that is held longer than a correction still
        // doesn't turn him.
        Assert.InRange(Drive(right, walk, Holds(1, .6f), route: _ => false).Turned, -5, 25); // his way leads on
        Assert.InRange(Drive(right, road, Holds(1, 1)).Turned, -10, 30); // much too fast for it
    }

    /// Whoever misses it has to turn round with his trailer.
    [Fact]
    public void Who_holds_the_other_key_goes_the_other_way()
    {
        // A left turn whose lane also has a right one, so that either key has somewhere to go.
        // More than 60 metres of lane leave room for the 40 before the mouth.
        int route = Enumerable.Range(0, roads.Count).First(link => roads[link] is { Kind: LinkKind.Turn, Turn: TurnWay.Left } && Other(link) >= 0 && roads[roads.Before(link)] is { Kind: LinkKind.Lane, Length: > 60 });
        Assert.InRange(Drive(Other(route), walk, Holds(1, 60), route.Equals, before: 40, help: DrivingHelp.ButTurns).Turned, 50, 120);
        // Here the indicator points right while route and key say left, and the key has to win.
        Assert.InRange(Drive(route, walk, static t => t > 4 ? -1 : 0, route.Equals, before: 40, lamp: 1, help: DrivingHelp.ButTurns).Turned, -130, -50);

        // Only a right turn that is nearly level will do, as the track is flat. -1 means there is
        // none, and the search above then passes on.
        static int Other(int link)
        {
            foreach (int way in roads.Ways(roads.Before(link))) if (roads[way].Turn == TurnWay.Right && MathF.Abs(roads[way].Heights[0] - roads[way].Heights[^1]) < 2) return way;
            return -1;
        }
    }

    /// Into a yard on each side.
    static readonly (int Link, int Side)[] gates = [.. from way in new[] { TurnWay.Right, TurnWay.Left }
        select (Enumerable.Range(0, roads.Count).First(link => roads[link] is { Kind: LinkKind.Turn } arc && arc.Turn == way && roads[roads.Ways(link)[0]].Kind == LinkKind.Yard
            && roads[roads.Before(link)] is { Kind: LinkKind.Lane, Length: > 60 } && MathF.Abs(arc.Heights[0] - arc.Heights[^1]) < 2), way == TurnWay.Right ? 1 : -1)];

    [Fact]
    public void Where_his_way_leads_he_is_led_unasked_unless_he_steers_away()
    {
        foreach (var (link, side) in gates)
        {
            Assert.InRange(Drive(link, walk, Holds(0, 0), link.Equals, before: 40).Turned * side, 50, 120);
            Assert.InRange(Drive(link, walk, Holds(0, 0), before: 40).Turned * side, -20, 20);
            // The range means that he has not gone in by the end of the 23 seconds.
            Assert.InRange(Drive(link, walk, Holds(0, 0), link.Equals, before: 40, help: DrivingHelp.ButTurns, throttle: 1).Turned * side, -20, 20); // it waits for him,
            Assert.InRange(Drive(link, walk, t => t is > 9 and < 13 ? side : 0, link.Equals, before: 40, help: DrivingHelp.ButTurns, throttle: 1).Turned * side, 50, 130); // and he holds the key until it turns
            Assert.InRange(Drive(link, walk, t => t is > 5 and < 5.2f ? -side : 0, link.Equals, before: 40).Turned * side, 50, 120); // only corrects
            // Half a second against the turn is his will, where a fifth of a second above was only
            // a correction.
            Assert.InRange(Drive(link, walk, t => t is > 5 and < 5.5f ? -side : 0, link.Equals, before: 40).Turned * side, -40, 20);
        }
    }

    /// She stood before a gate for ever, and the other key took her into it.
    [Theory, InlineData(false), InlineData(true)]
    public void Who_wants_past_where_he_is_asked_to_turn_drives_on_along_his_road(bool pressesAnew)
    {
        // Seconds. Either he lifts his foot from 13 to 14 and presses again, or he keeps it down
        // and holds the key away from the gate from 14 to 15.
        const float stands = 13, anew = 14, lets = 15;
        foreach (var (link, side) in gates)
        {
            // After 20 seconds he lets the pedal go in both cases. The goal lies 80 metres inside
            // the gate, which he shouldn't reach, so the run lasts its whole 41 seconds.
            var (turned, beside) = Drive(link, walk, t => !pressesAnew && t is > anew and < lets ? -side : 0, link.Equals, before: 40, help: DrivingHelp.ButTurns, foot: t => t is > 20 || pressesAnew && t is > stands and < anew ? 0 : 1, after: 80);
            Assert.InRange(turned * side, -20, 20);
            // A truck still standing at the gate would be nearer than 22 metres to the yard's
            // lane, so he must really have driven on.
            Assert.InRange(beside, 22, 200);
        }
    }

    [Fact]
    public void The_other_key_is_his_own_will_at_once()
    {
        var (turned, _) = Drive(right, walk, t => t < 2 ? 1 : t < 3.5f ? -1 : 0);
        // A finished turn would be about 80 degrees or more. Below 40 shows that the left key
        // broke off what two seconds of the right one had begun.
        Assert.InRange(turned, -60, 40);
    }
}
