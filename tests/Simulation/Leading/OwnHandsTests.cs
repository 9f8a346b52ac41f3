using Roadmirth.Simulation;
using Roadmirth.TestDrive;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// Somebody who steers himself round bends, with a long rig on level ground.
public sealed class OwnHandsTests
{
    const float step = .02f; // seconds
    const int practised = 20; // bends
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
