/*
 * Drives a rig on a flat test track while a LeadingHand steers it as if it were on one lane of the
 * road network. Place sets the rig down and works out shift, which turns track positions into plan
 * positions; Shut, Car and Drive rely on it, so Place has to come first. Bars and cars are laid
 * out along the lane and moved back by shift. The results are read as metres to a bar or beside
 * the lane's middle.
 */
using Roadmirth.Simulation;
using Roadmirth.TestDrive;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// Somebody with his foot on the throttle where his lane isn't free, on level ground.
public sealed class HaltKeepingTests : TrackTest
{
    const float step = .02f, start = 20; // s, m
    static readonly RoadNetwork roads = RoadNetwork.Whole;
    /// <summary>
    /// Of the lanes over 330 m long whose heights differ by less than 3 m, this takes the one whose
    /// sharpest bend is the mildest, so that road shape hardly blurs what is measured.
    /// </summary>
    static readonly int lane = Enumerable.Range(0, roads.Count).Where(link => roads[link] is { Kind: LinkKind.Lane, Length: > 330 } road && road.Heights.Max() - road.Heights.Min() < 3)
        .MinBy(link => roads[link].Bend.Max(MathF.Abs));
    readonly LeadingHand hand = new(roads);

    sealed class Bar : IHalt
    {
        public bool IsShut { get; set; } = true;
        public (Vector3, Vector3) Lane { get; init; }
    }

    /// On his lane, so many metres beside it.
    Rig Place(float kmh, float beside = 0)
    {
        var rig = new Rig(track, trailer: "box", tonnes: 20, turn: Turns.Of(0, roads[lane].HeadingAt(start) * 180 / MathF.PI));
        shift = Lane(start, beside) - rig.Truck.Thing.WorldPosition;
        rig.Launch(kmh);
        return rig;
    }

    /// From the track to the plan.
    Vector3 shift;

    /// <summary>
    /// The height is the one at start wherever along is, because the track is level: with the
    /// road's own heights, bars and cars further on would hang above the rig or lie below it.
    /// </summary>
    static Vector3 Lane(float along, float beside)
    {
        var at = roads.PointAt(lane, along) + Bearing.Right(roads[lane].HeadingAt(along)) * beside;
        return new(at.X, roads[lane].HeightAt(start), at.Y);
    }

    /// <summary>
    /// Steering and pace are set anew before each step, so that the step already obeys them. A wish
    /// to one side counts for the pace like insisting does.
    /// </summary>
    void Drive(Rig rig, float seconds, bool insists = false, float wish = 0)
    {
        for (float t = 0; t < seconds; t += step)
        {
            rig.Truck.Input.State = rig.Truck.Input.State with { Throttle = 1 };
            rig.Truck.Input.Steering = hand.Lead(rig.Truck, rig.Truck.Thing.WorldPosition + shift, wish, step, null, insists);
            rig.Truck.RollGuard.Pace = GapKeeping.Pace(rig.Truck, insists || wish != 0);
            track.Step(step);
        }
    }

    /// <summary>
    /// Counts from the truck's front as it stands at start, so call it before driving; Left then
    /// begins at ahead.
    /// </summary>
    Bar Shut(Rig rig, float ahead, float beside = 0)
    {
        var bar = new Bar { Lane = (Lane(start + rig.Truck.Bounds.Max.Z + ahead, beside) - shift, rig.Truck.Thing.Forward) };
        track.Game.Of<Halts>().All.Add(bar);
        return bar;
    }

    /// <summary>
    /// Falls below zero once the truck's front is past the bar.
    /// </summary>
    float Left(Rig rig, Bar bar) => rig.Truck.Thing.ToLocal(bar.Lane.Item1).Z - rig.Truck.Bounds.Max.Z;

    [Theory, InlineData(20, 30), InlineData(50, 90), InlineData(80, 160)]
    public void A_truck_waits_before_a_bar_and_drives_on_once_it_is_open(float kmh, float ahead)
    {
        var rig = Place(kmh);
        var bar = Shut(rig, ahead);
        Drive(rig, 35);
        Assert.InRange(rig.Truck.Speed, 0, .05f);
        Assert.InRange(Left(rig, bar), .8f, 5);
        Assert.Equal(bar, track.Game.Of<Halts>().Before(rig.Truck));
        bar.IsShut = false;
        Assert.Null(track.Game.Of<Halts>().Before(rig.Truck));
        Drive(rig, 6);
        Assert.InRange(Left(rig, bar), -60, -3);
    }

    [Fact]
    public void Who_insists_drives_on()
    {
        // The bar stays shut to the end: 15 s show nothing by themselves, they only let him come
        // up to it before he insists.
        var rig = Place(30);
        var bar = Shut(rig, 40);
        Drive(rig, 15);
        Drive(rig, 8, insists: true);
        Assert.InRange(Left(rig, bar), -70, -3);
    }

    [Theory, InlineData(60, 6), InlineData(12, 0)] // another lane's; much too late
    public void Nobody_waits_for_what_does_not_concern_him(float ahead, float beside)
    {
        // At 50 km/h, or 13.9 m/s, halting within 12 m would take about 8 m/s² of braking, which
        // is why that bar counts as too late.
        var rig = Place(50);
        var bar = Shut(rig, ahead, beside);
        Drive(rig, 8);
        Assert.True(Left(rig, bar) < -20);
    }

    /// Metres to the left of his lane after a while on the other side.
    [Theory, InlineData(false, -.5f, .8f), InlineData(true, 2.4f, 4.5f)]
    public void Who_has_overtaken_is_led_back_once_nobody_is_beside_him(bool isTaken, float least, float most)
    {
        var rig = Place(50, beside: -3.6f);
        // A box 600 m long on his own lane, 3.6 m to his right, leaves him no gap to return to: in
        // 6 s at 50 km/h he covers only some 83 m.
        if (isTaken) track.Game.Add(new Thing("Car", new Body { IsKinematic = true }, new Box(1.8f, 1.5f, 600)) { Layer = Layers.Traffic, Position = rig.Truck.Thing.ToWorld(new(3.6f, 1, 0)), Rotation = rig.Truck.Thing.WorldRotation });
        Drive(rig, isTaken ? 6 : 11);
        Assert.InRange(AsideOf(rig), least, most);
    }

    /// He stayed between both lanes as soon as he saw that one, and ran into it.
    [Fact]
    public void Who_has_overtaken_is_back_in_his_lane_before_he_comes_to_the_next_one()
    {
        // He closes in on the car by 16.7 - 9 = 7.7 m/s, so without slowing down he would be level
        // with it after about 8 of the 9 s.
        var rig = Place(60, beside: -3.6f);
        bool touched = false;
        rig.Truck.Crashed.Listen(track.Game, _ => touched = true);
        Car(rig, 0, 60, 9);
        Drive(rig, 9);
        Assert.False(touched);
        Assert.InRange(AsideOf(rig), -.6f, .8f);
    }

    [Theory, InlineData(40), InlineData(80)]
    public void Who_holds_the_key_stays_on_the_other_side_until_he_is_met(float kmh)
    {
        var rig = Place(kmh);
        Drive(rig, 5.5f, wish: -1);
        Assert.InRange(AsideOf(rig), 2.8f, 4.6f);
        // Placed from his speed at that moment: at 11.1 m/s it is 116 m away and comes at 10 m/s,
        // so they would meet after 5.5 s. The 4 s that follow end before that, and he has to be
        // back by then although the key is still held.
        Car(rig, -3.5f, 5 * rig.Truck.Speed + 60, -10);
        Drive(rig, 4, wish: -1);
        Assert.InRange(AsideOf(rig), -.6f, 1.4f);
    }

    /// Metres to the left of his lane.
    float AsideOf(Rig rig)
    {
        // The second vector points one metre to the right, so the product is the distance itself,
        // and positive on the left: placed at beside -3.6 he gets 3.6.
        var (at, near) = (rig.Truck.Thing.WorldPosition + shift, AlongOf(rig));
        return Vector3.Dot(Lane(near, 0) - at, Lane(near, 1) - Lane(near, 0));
    }

    /// <summary>
    /// Tries each whole metre of the lane, so the answer is exact to about half a metre.
    /// </summary>
    float AlongOf(Rig rig) => Enumerable.Range(0, (int)roads[lane].Length).MinBy(along => Vector3.Distance(Lane(along, 0), rig.Truck.Thing.WorldPosition + shift));

    /// By somebody so far away.
    [Theory, InlineData(0), InlineData(130), InlineData(260)]
    public void A_tap_to_the_left_takes_him_past_who_drives_slowly_unless_he_is_met(float away)
    {
        var rig = Place(35);
        bool touched = false, isMet = away > 0;
        var car = Car(rig, 0, 32, 4);
        // The speed grows with the distance: 130 m gives 8.1 m/s and 260 m gives 16.3 m/s towards
        // him, 16 s to where he is now in both cases.
        if (isMet) Car(rig, -3.5f, away, -away / 16);
        rig.Truck.Crashed.Listen(track.Game, _ => touched = true);
        Drive(rig, 3);
        Assert.Equal(!isMet, hand.CanPass(rig.Truck));
        // A tap of about ten steps; after it no key is held, so what carries him past is the
        // hand's own doing.
        Drive(rig, .2f, wish: -1);
        float most = 0;
        for (int i = 0; i < (isMet ? 4 : 20); i++)
        {
            Drive(rig, 1);
            most = Math.Max(most, AsideOf(rig));
        }
        Assert.False(touched);
        Assert.InRange(most, isMet ? -.5f : 2.8f, isMet ? 1.2f : 4.2f);
        if (isMet) return;
        Assert.InRange(AsideOf(rig), -.6f, .8f);
        Assert.True(rig.Truck.Thing.ToLocal(car.WorldPosition).Z < -15);
    }

    /// So many metres to the right of his lane, and ahead of him.
    Thing Car(Rig rig, float beside, float ahead, float speed)
    {
        var body = new Body { IsKinematic = true };
        float there = AlongOf(rig) + ahead;
        var car = track.Game.Add(new Thing("Car", body, new Box(1.8f, 1.5f, 4.4f)) { Layer = Layers.Traffic, Position = Lane(there, beside) - shift + Vector3.UnitY, Rotation = Turns.Of(0, roads[lane].HeadingAt(there) * 180 / MathF.PI) });
        // Taken from Forward once the car is turned along the lane; a negative speed makes it come
        // towards him while it still faces his way.
        body.Velocity = car.Forward * speed;
        return car;
    }
}
