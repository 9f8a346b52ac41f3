/*
 * Runs a truck at full throttle over flat boxes on a test track while LeadingHand steers it as if
 * it were out in the road network. Start picks a place beside a straight lane, and Drive builds
 * the ground round the track's origin, turned to that lane's heading. The constant shift added to
 * the truck's place on the track gives the place that the hand is told. So ground and roads never
 * meet in one scene, and both must use the same heading and start.
 */
using Roadmirth.Simulation;
using Roadmirth.TestDrive;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// Somebody far out in a meadow who only keeps his foot on the throttle.
public sealed class ShoreKeepingTests
{
    const float step = .02f, edge = 70, bank = 25; // seconds; metres ahead of him, and to his left
    static readonly RoadNetwork roads = RoadNetwork.Whole;

    [Theory, InlineData(true, false), InlineData(false, false), InlineData(true, true), InlineData(true, false, DrivingHelp.Light), InlineData(true, true, DrivingHelp.Light)]
    public void Before_deep_water_and_before_a_drop_he_turns_back_to_his_road(bool isLake, bool hasSteeredAway, DrivingHelp help = DrivingHelp.ButTurns)
    {
        const float right = 55, most = 40; // metres, seconds
        var (farthest, place) = Drive(right, under: 0, most, isLake, hasSteeredAway ? 1 : 0, help);
        Assert.InRange(farthest, 10, edge);
        Assert.True(IsOnRoad(place));
    }

    /// He'd be led through the river below it.
    [Fact]
    public void Nobody_is_led_up_to_a_bridge_above_him()
    {
        const float right = 20, high = 18; // metres
        var start = Start(right);
        var (_, place) = Drive(right, high, most: 8, isLake: false, key: 0);
        // Only movement across his first heading counts. The lane lies 20 metres to his left, so
        // being led there would soon break the one metre.
        Assert.InRange(MathF.Abs(Vector2.Dot(place - start.At, Bearing.Right(start.Heading))), 0, 1);
    }

    static (int Link, Vector2 At, float Heading) Start(float right)
    {
        const int from = 60, straight = 250; // metres
        // The lane itself is `right` metres away, so the reach must stay shorter or it would find
        // that lane: 55 gives 43, 20 gives 8. First throws if no lane fits.
        int link = Enumerable.Range(0, roads.Count).First(one => roads[one] is { Kind: LinkKind.Lane, Twin: >= 0, Length: > from + straight } lane
            && Enumerable.Range(0, from + straight).All(at => MathF.Abs(lane.BendAt(at)) < 1 / 300f)
            && Enumerable.Range(0, 8).All(tens => !roads.IsInYard(Beside(one, from + 10 * tens)) && !roads.Nearest(Beside(one, from + 10 * tens), default, out _, reach: right - 12)));
        return (link, Beside(link, from), roads[link].HeadingAt(from));

        Vector2 Beside(int lane, float along) => roads.PointAt(lane, along) + Bearing.Right(roads[lane].HeadingAt(along)) * right;
    }

    static bool IsOnRoad(Vector2 place) => roads.Nearest(place, default, out _, reach: 3);

    /// How far his bonnet got towards the edge, and where he is in the end.
    static (float Farthest, Vector2 Place) Drive(float right, float under, float most, bool isLake, int key, DrivingHelp help = DrivingHelp.ButTurns)
    {
        const float away = 1, waits = 1; // seconds
        using var track = new Track(cells: 0);
        var (link, at, heading) = Start(right);
        var turn = Turns.Of(0, heading * 180 / MathF.PI);
        // Each box is 500 metres wide and long, so this one ends at 70 metres ahead: its middle is
        // at -180, plus 250.
        Lay(Surfaces.Terrain, 0, edge - 250);
        Lay(Surfaces.Terrain, -bank - 250, edge + 250); // there his road goes on
        if (isLake) Lay(Surfaces.DeepWater, 250 - bank, edge + 250);
        var rig = new Rig(track, trailer: "box", tonnes: 25, turn: turn);
        rig.Launch(25);
        rig.Truck.Cruise!.IsActive = false;
        var hand = new LeadingHand(roads) { Help = help };
        // The 60 is Start's `from`. With `under` above zero the hand is told a place that far
        // below the road.
        var shift = new Vector3(at.X, roads[link].HeightAt(60) - under, at.Y) - rig.Truck.Thing.WorldPosition;
        float farthest = 0;
        for (float t = 0; t < most && !IsOnRoad((rig.Truck.Thing.WorldPosition + shift).Plan()); t += step)
        {
            rig.Truck.Input.State = rig.Truck.Input.State with { Throttle = 1 };
            rig.Truck.Input.Steering = hand.Lead(rig.Truck, rig.Truck.Thing.WorldPosition + shift, t > waits && t < waits + away ? key : 0, step, null);
            track.Step(step);
            var bonnet = Vector3.Transform(rig.Truck.Thing.ToWorld(new(0, 0, rig.Truck.Bounds.Max.Z)), Quaternion.Conjugate(turn));
            // Left of the bank the land goes on beyond the edge, so getting farther there doesn't
            // count.
            if (bonnet.X > -bank) farthest = MathF.Max(farthest, bonnet.Z);
        }
        return (farthest, (rig.Truck.Thing.WorldPosition + shift).Plan());

        void Lay(Tag surface, float right, float ahead) => track.Game.Add(new Thing("Ground", new Box(500, 2, 500)) { Tag = surface, Position = Vector3.Transform(new(right, -1, ahead), turn), Rotation = turn });
    }
}
