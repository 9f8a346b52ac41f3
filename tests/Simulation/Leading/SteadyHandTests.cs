using Roadmirth.Simulation;
using Roadmirth.TestDrive;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// Somebody who really steers, in a truck that only steadies.
public sealed class SteadyHandTests : TrackTest
{
    const float step = .02f; // seconds
    const float shown = 2.7f; // kilometres an hour on his dial for each m/s
    static readonly RoadNetwork roads = RoadNetwork.Whole;

    [Theory, InlineData("dumpling", null, 0, 30), InlineData("juniper", "box", 40, 60), InlineData("anvil", "lowbed", 50, 90)]
    public void A_tap_moves_him_a_little_across_his_lane_and_there_he_stays(string truck, string? trailer, float tonnes, int kmh)
    {
        const float least = .08f, most = .5f, sways = .12f, soon = 2.5f; // metres, seconds
        Begin(truck, trailer, tonnes, kmh, FindStraight(400), 2);
        Drive(1, 0);
        float began = Right;
        Drive(.15f, 1);
        Drive(soon, 0);
        float moved = Right - began;
        Assert.InRange(moved, least, most);
        for (int i = 0; i < 12; i++)
        {
            Drive(.5f, 0);
            Assert.InRange(Right - began, moved - sways, moved + sways);
        }
    }

    /// Out of a bend to the left there is a verge, and behind it a meadow.
    [Theory, InlineData(60, 34), InlineData(120, 50)]
    public void Who_lets_a_bend_pass_runs_wide_onto_the_verge_and_no_farther(float radius, int kmh)
    {
        const float least = .6f, most = 2; // metres
        var (link, along) = FindBend(-1 / radius);
        Begin("juniper", "box", 30, kmh, link, along - 80);
        float widest = 0;
        while (At < along + 40)
        {
            Drive(step, 0);
            widest = MathF.Max(widest, Right);
        }
        Assert.InRange(widest, least, most);
    }

    /// Held for a second too long, a key doesn't take him off the road. Held on, it does: he wants to go there.
    [Theory, InlineData(1, true), InlineData(5, false)]
    public void On_the_verge_his_wheel_grows_heavy_until_he_insists(float holds, bool isKept)
    {
        const float verge = 2.2f; // metres
        Begin("juniper", "box", 25, 40, FindStraight(250), 2);
        Drive(1, 0);
        Drive(holds, 1);
        Assert.Equal(isKept, Right < verge);
        if (!isKept) return;
        Drive(3, 0);
        Assert.InRange(Right, 0, 1);
    }

    /// He has steered over there himself, and sees him too late. Alone he stays there.
    [Theory, InlineData(150), InlineData(null)]
    public void Where_somebody_comes_on_the_other_lane_he_is_pushed_back_to_his_own(int? ahead)
    {
        const float crosses = 2.5f, other = -2, own = -1.1f; // seconds, metres
        int straight = FindStraight(300);
        Begin("juniper", "box", 25, 40, straight, 2);
        if (ahead is { } metres)
        {
            float heading = roads[straight].HeadingAt(metres);
            var there = roads.PointAt(straight, metres) - Bearing.Right(heading) * 3.5f;
            track.Game.Add(new Thing("Car", new Body { IsKinematic = true }, new Box(1.8f, 1.5f, 4.4f)) { Layer = Layers.Traffic, Position = new Vector3(there.X - shift.X, rig.Truck.Thing.WorldPosition.Y + 1, there.Y - shift.Z), Rotation = Turns.Of(0, heading * 180 / MathF.PI) });
        }
        Drive(crosses, -1);
        while (At < (ahead ?? 150) - 12 && track.Game.Clock.Now < 40) Drive(.5f, 0);
        if (ahead == null) Assert.InRange(Right, -4.5f, other);
        else Assert.InRange(Right, own, 1);
        Assert.Equal(0, rig.Truck.Damage.Amount);
    }

    [Fact]
    public void Who_steers_for_the_first_time_leaves_the_road_now_and_then()
    {
        const int seldom = 10; // bends
        var drive = Novice.Drive(RegionRecord.All.First(), DrivingHelp.Steady, metres: 4000, seeds: 1).First();
        Assert.InRange(drive.Off, 0, drive.Bends / seldom + 1);
    }

    Rig rig = null!;
    LeadingHand hand = null!;
    Vector3 shift;
    int link;

    int At { get; set; }
    /// Metres from his lane's middle.
    float Right { get; set; }

    static int FindStraight(int metres) => Enumerable.Range(0, roads.Count).First(link =>
        roads[link] is { Kind: LinkKind.Lane, Twin: >= 0 } lane && lane.Length > metres + 10 && Enumerable.Range(2, metres).All(at => MathF.Abs(lane.BendAt(at)) < 1 / 1500f) && !roads.TurnsOff(new(link, 0), metres).Any());

    /// One that goes on for some metres.
    static (int Link, int Along) FindBend(float bend) =>
        (from link in Enumerable.Range(0, roads.Count) where roads[link] is { Kind: LinkKind.Lane, Twin: >= 0 }
         from at in Enumerable.Range(90, Math.Max(0, (int)roads[link].Length - 150)) select (link, at)).MinBy(one => Enumerable.Range(0, 4).Sum(i => MathF.Abs(bend - roads[one.link].BendAt(one.at + 12 * i))));

    void Begin(string truck, string? trailer, float tonnes, int kmh, int link, int at)
    {
        (this.link, At, hand) = (link, at, new(roads) { Help = DrivingHelp.Steady });
        rig = new(track, truck, trailer, tonnes, turn: Turns.Of(0, roads[link].HeadingAt(at) * 180 / MathF.PI));
        rig.Launch(kmh / shown * 3.6f);
        var start = roads.PointAt(link, at);
        shift = new Vector3(start.X, roads[link].HeightAt(at), start.Y) - rig.Truck.Thing.WorldPosition;
    }

    void Drive(float seconds, int key)
    {
        for (float t = 0; t < seconds - step / 2; t += step)
        {
            rig.Truck.Input.Steering = hand.Lead(rig.Truck, rig.Truck.Thing.WorldPosition + shift, key, step, null);
            track.Step(step);
        }
        var here = (rig.Truck.Thing.WorldPosition + shift).Plan();
        At = Enumerable.Range(0, (int)roads[link].Length).MinBy(metres => Vector2.DistanceSquared(roads.PointAt(link, metres), here));
        Right = Vector2.Dot(here - roads.PointAt(link, At), Bearing.Right(roads[link].HeadingAt(At)));
    }
}
