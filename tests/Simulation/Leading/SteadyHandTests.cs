/*
 * Drives a rig on a level track with LeadingHand set to Steady, and measures how far it gets from
 * the middle of a real lane. Begin must come first: it sets the rig, the hand, the lane and the
 * shift from track to network. Drive then runs the simulation with one key held, and only when it
 * ends does it work out At and Right against `link`. A test that has gone round a corner therefore
 * has to set `link` to the new lane and call Drive once more before it reads Right.
 */
using Roadmirth.Simulation;
using Roadmirth.TestDrive;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// Somebody who really steers, in a truck that only steadies.
public sealed partial class SteadyHandTests : TrackTest
{
    const float step = .02f; // seconds
    const float shown = 2.7f; // kilometres an hour on his dial for each m/s
    static readonly RoadNetwork roads = RoadNetwork.Whole;

    [Theory, InlineData("dumpling", null, 0, 30), InlineData("juniper", "box", 40, 60), InlineData("anvil", "lowbed", 50, 90)]
    public void A_tap_moves_him_a_little_across_his_lane_and_there_he_stays(string truck, string? trailer, float tonnes, int kmh)
    {
        // He must move by 8 to 50 centimetres, and may then sway by 12 around the place where he
        // came to rest.
        const float least = .08f, most = .5f, sways = .12f, soon = 2.5f; // metres, seconds
        Begin(truck, trailer, tonnes, kmh, FindStraight(400), 2);
        Drive(1, 0);
        float began = Right;
        Drive(.15f, 1);
        Drive(soon, 0);
        float moved = Right - began;
        Assert.InRange(moved, least, most);
        // Six seconds in all, looked at each half second, so that a slow drift back to the middle
        // shows as well as one farther out.
        for (int i = 0; i < 12; i++)
        {
            Drive(.5f, 0);
            Assert.InRange(Right - began, moved - sways, moved + sways);
        }
    }

    /// Out of a bend to the left there is a verge, and behind it a meadow. His next key brings him back.
    [Theory, InlineData(60, 34), InlineData(100, 50), InlineData(160, 80)]
    public void Who_does_nothing_in_a_bend_soon_leaves_the_road(float radius, int kmh)
    {
        const float verge = .6f, grass = 2, bent = 1 / 300f; // metres, 1/m
        // Bends to the left are negative. FindBend looks from metre 90 on, so starting 80 metres
        // earlier still leaves ten metres of lane behind him.
        var (link, along) = FindBend(-1 / radius);
        Begin("juniper", "box", 30, kmh, link, along - 80);
        float began = 0, onVerge = 0, onGrass = 0, t = 0;
        bool wasTold = false;
        for (; onGrass == 0 && t < 20; t += step)
        {
            Drive(step, 0);
            // Zero means "not yet" for all three times. The clock for verge and grass runs from
            // the first metre that bends more than 1/300, not from the start.
            if (began == 0 && MathF.Abs(roads[link].BendAt(At)) > bent) began = t;
            // Whether he was told is noted at the moment he reaches the verge, as the warning must
            // come by then and not only on the grass.
            if (onVerge == 0 && Right > verge) (onVerge, wasTold) = (t - began, hand.MissesHands);
            if (Right > grass) onGrass = t - began;
        }
        Assert.InRange(onVerge, 1, 3);
        Assert.InRange(onGrass, 2.5f, 4.5f);
        Assert.True(wasTold);
        // Steers left until he has crossed his lane's middle, for eight seconds at most.
        for (t = 0; Right > 0 && t < 8; t += step) Drive(step, -1);
        Assert.False(hand.MissesHands);
        Drive(1, 0);
        Assert.InRange(Right, -verge - 1, verge);
    }

    /// Held for a second too long, a key doesn't take him off the road. Held on, it does: he wants to go there.
    [Theory, InlineData(1, true), InlineData(5, false)]
    public void On_the_verge_his_wheel_grows_heavy_until_he_insists(float holds, bool isKept)
    {
        const float verge = 2.2f; // metres
        Begin("juniper", "box", 25, 40, FindStraight(250), 2);
        Drive(1, 0);
        Drive(holds, 1);
        // One check for both cases: after one second he must be short of 2.2 metres, after five he
        // must be past it.
        Assert.Equal(isKept, Right < verge);
        if (!isKept) return;
        Drive(3, 0);
        Assert.InRange(Right, 0, 1);
    }

    /// He has steered over there himself, and holds his key on.
    [Fact]
    public void Where_somebody_comes_on_the_other_lane_he_is_pushed_back_to_his_own()
    {
        const float crosses = 2.5f, own = -1.1f; // seconds, metres
        const int ahead = 150; // metres
        int straight = FindStraight(300);
        Begin("juniper", "box", 25, 40, straight, 2);
        float heading = roads[straight].HeadingAt(ahead);
        // In the network's coordinates, 3.5 metres to the left of his lane's middle. Taking the
        // shift away again below gives the place on the track.
        var there = roads.PointAt(straight, ahead) - Bearing.Right(heading) * 3.5f;
        // Kinematic and in the traffic layer, so it stands as a car on the other lane that a
        // collision wouldn't push away.
        track.Game.Add(new Thing("Car", new Body { IsKinematic = true }, new Box(1.8f, 1.5f, 4.4f)) { Layer = Layers.Traffic, Position = new Vector3(there.X - shift.X, rig.Truck.Thing.WorldPosition.Y + 1, there.Y - shift.Z), Rotation = Turns.Of(0, heading * 180 / MathF.PI) });
        Drive(crosses, -1);
        while (At < ahead - 12 && track.Game.Clock.Now < 40) Drive(.5f, 0);
        Assert.InRange(Right, own, 1);
        Assert.Equal(0, rig.Truck.Damage.Amount);
    }

    /// The engine has slowed down a little meanwhile.
    [Theory, InlineData(40), InlineData(60), InlineData(80)]
    public void A_held_key_takes_him_over_to_the_other_lane_and_let_go_he_comes_back(int kmh)
    {
        const float other = -2.9f, own = .8f, soon = 3; // metres, seconds
        Begin("juniper", "box", 25, kmh, FindStraight(400), 2);
        Drive(1, 0);
        Drive(soon, -1);
        Assert.InRange(Right, -4.2f, other);
        // One second longer than he held the key, to let him settle before the eight checks, half
        // a second apart.
        Drive(soon + 1, 0);
        for (int i = 0; i < 8; i++)
        {
            Assert.InRange(Right, -own, own);
            Drive(.5f, 0);
        }
    }

    [Theory, InlineData(0), InlineData(1)]
    public void Who_steers_for_the_first_time_seldom_leaves_the_road_and_who_never_does_in_most_bends(int rests)
    {
        const int seldom = 10; // bends
        var drive = Novice.Drive(RegionRecord.All.First(), DrivingHelp.Steady, metres: 4000, seeds: 1, rests).First();
        // Whole numbers: with 25 bends a novice may leave the road three times, and who never
        // steers has to leave it 12 to 75 times. That can be more than once a bend.
        if (rests == 0) Assert.InRange(drive.Off, 0, drive.Bends / seldom + 1);
        else Assert.InRange(drive.Off, drive.Bends / 2, 3 * drive.Bends);
    }

    /// With two wheels on the verge, as far as his own are. In his lane's middle he would get past it.
    [Theory, InlineData(.6f, true), InlineData(0, false)]
    public void He_is_slowed_down_for_a_parked_car_that_he_would_hit(float right, bool brakes)
    {
        const int ahead = 120; // metres
        const float edge = 1.5f, wide = 1.8f, length = 4.4f, walks = 2, soon = 4; // metres, m/s
        int straight = FindStraight(300);
        Begin("juniper", "box", 25, 40, straight, 2);
        var (across, heading) = (Bearing.Right(roads[straight].HeadingAt(ahead)), roads[straight].HeadingAt(ahead));
        // The car's near side is 1.5 metres right of the lane's middle and its own middle 2.4,
        // half its width farther.
        var there = roads.PointAt(straight, ahead) + across * (edge + wide / 2);
        track.Game.Add(new Thing("Car", new Box(wide, 1.5f, length)) { Tag = Tags.Wall, Position = new Vector3(there.X - shift.X, rig.Truck.Thing.WorldPosition.Y + 1, there.Y - shift.Z), Rotation = Turns.Of(0, heading * 180 / MathF.PI) });
        // The shift stays as it is, so the hand, too, sees him this far to the right.
        rig.Truck.Thing.WorldPosition += new Vector3(across.X, 0, across.Y) * right;
        track.Game.Physics.Sync();
        float slowest = float.MaxValue;
        // His bonnet stops counting half a metre before the car's rear, at 117.3 metres. If he is
        // braked to a stand, the 30 seconds end the loop.
        for (float t = 0; t < 30 && At + rig.Truck.Bounds.Max.Z < ahead - length / 2 - .5f; t += step)
        {
            rig.Truck.Input.State = rig.Truck.Input.State with { Throttle = 1 };
            Drive(step, 0);
            slowest = MathF.Min(slowest, rig.Truck.Speed);
        }
        // Who would hit it must come down to 2 m/s or less, and who gets past must never drop
        // below 4, so braking for nothing fails too.
        Assert.InRange(slowest, brakes ? 0 : soon, brakes ? walks : 30);
    }

    float Heading => Bearing.Of(rig.Truck.Thing.Forward.Plan());

    Rig rig = null!;
    LeadingHand hand = null!;
    /// <summary>
    /// Added to a place on the track it gives the place in the network, and taken away it leads
    /// back.
    /// </summary>
    Vector3 shift;
    /// <summary>
    /// The lane that At and Right are measured against. It doesn't follow the truck.
    /// </summary>
    int link;

    /// <summary>
    /// The nearest whole metre along `link`, as the last Drive left it. Beyond the lane's end it
    /// stays at the last metre.
    /// </summary>
    int At { get; set; }
    /// Metres from his lane's middle.
    float Right { get; set; }

    /// <summary>
    /// The search begins at metre 2, where the tests start. Nothing may turn off on the way, or a
    /// held key could mean a turn there.
    /// </summary>
    static int FindStraight(int metres) => Enumerable.Range(0, roads.Count).First(link =>
        roads[link] is { Kind: LinkKind.Lane, Twin: >= 0 } lane && lane.Length > metres + 10 && Enumerable.Range(2, metres).All(at => MathF.Abs(lane.BendAt(at)) < 1 / 1500f) && !roads.TurnsOff(new(link, 0), metres).Any());

    /// Off a road that runs straight for so many metres before it.
    static int TurnAfter(int key, int metres) => Enumerable.Range(0, roads.Count).First(one => roads[one].Turn == (key > 0 ? TurnWay.Right : TurnWay.Left) && roads[one].Kind == LinkKind.Turn
        && roads[roads.Before(one)] is { Kind: LinkKind.Lane } lane && lane.Length > metres + 5 && Enumerable.Range((int)lane.Length - metres, metres).All(at => MathF.Abs(lane.BendAt(at)) < 1 / 500f));

    /// One that goes on for some metres.
    static (int Link, int Along) FindBend(float bend) =>
        (from link in Enumerable.Range(0, roads.Count) where roads[link] is { Kind: LinkKind.Lane, Twin: >= 0 }
         from at in Enumerable.Range(90, Math.Max(0, (int)roads[link].Length - 150)) select (link, at)).MinBy(one => Enumerable.Range(0, 4).Sum(i => MathF.Abs(bend - roads[one.link].BendAt(one.at + 12 * i))));

    void Begin(string truck, string? trailer, float tonnes, int kmh, int link, int at)
    {
        (this.link, At, hand) = (link, at, new(roads) { Help = DrivingHelp.Steady });
        rig = new(track, truck, trailer, tonnes, turn: Turns.Of(0, roads[link].HeadingAt(at) * 180 / MathF.PI));
        // Tests give the speed on the dial: 30 there is 11.1 m/s, which Launch gets as 40 km/h.
        rig.Launch(kmh / shown * 3.6f);
        var start = roads.PointAt(link, at);
        shift = new Vector3(start.X, roads[link].HeightAt(at), start.Y) - rig.Truck.Thing.WorldPosition;
    }

    void Drive(float seconds, int key, Func<int, bool>? route = null, bool insists = false)
    {
        // Half a step less, so that rounding adds no extra step: Drive(step, 0) runs exactly once.
        for (float t = 0; t < seconds - step / 2; t += step)
        {
            rig.Truck.Input.Steering = hand.Lead(rig.Truck, rig.Truck.Thing.WorldPosition + shift, key, step, route, insists);
            track.Step(step);
        }
        var here = (rig.Truck.Thing.WorldPosition + shift).Plan();
        At = Enumerable.Range(0, (int)roads[link].Length).MinBy(metres => Vector2.DistanceSquared(roads.PointAt(link, metres), here));
        // Positive to the right of the lane's middle, negative to the left.
        Right = Vector2.Dot(here - roads.PointAt(link, At), Bearing.Right(roads[link].HeadingAt(At)));
    }
}
