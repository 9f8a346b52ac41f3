using Roadmirth.Game.Drive;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// Somebody whose way lies behind him.
public sealed class TurningRoundTests
{
    static readonly RoadNetwork roads = RoadNetwork.Whole;

    /// Alone he is told to turn, and with a trailer he is led on to where there is room.
    [Theory, InlineData(Guidance.Alone), InlineData(Guidance.Never)]
    public void Turning_round_saves_him_a_long_way_until_he_has_done_it(float turning)
    {
        const float at = 1500, missed = 500; // metres
        var layout = Layout.Whole[0];
        Vector3 Place(float metres) => layout.Record.Placement.WorldPosition.At + RoadPilot.Place(layout, metres).At;
        var (truck, ahead) = (Place(at), Vector2.Normalize((Place(at + 5) - Place(at)).Plan()));
        var guidance = new Guidance(roads) { Turning = turning };
        Assert.True(guidance.Start(Place(at - missed).Plan()));
        guidance.Update(truck.Plan(), ahead, truck.Y, .2f);
        Assert.True(guidance.TurningSaves > missed, $"saves {guidance.TurningSaves:0} m");
        guidance.Update(truck.Plan(), -ahead, truck.Y, 2);
        Assert.InRange(guidance.TurningSaves, -10, 10);
        Assert.InRange(guidance.Metres, missed - 20, missed + 20);
    }

    /// Both end at the same place: who faces the wrong way on an empty road is told to turn, not to drive on for miles; who
    /// stands in a field is led to the road.
    [Fact]
    public void The_line_leads_one_way_also_for_who_faces_the_wrong_way_or_left_the_road()
    {
        var link = Enumerable.Range(0, roads.Count).First(one => roads[one] is { Kind: LinkKind.Lane, Length: > 500 });
        var guidance = new Guidance(roads);
        Vector2 goal = roads.PointAt(link, 450), truck = roads.PointAt(link, 100), ahead = Bearing.Forward(roads[link].HeadingAt(100));
        float height = roads[link].HeightAt(100);
        Assert.True(guidance.Start(goal));
        foreach (var (place, forward) in new[] { (truck, ahead), (truck, -ahead), (truck - Bearing.Right(Bearing.Of(ahead)) * 150, ahead), (truck + Bearing.Right(Bearing.Of(ahead)) * 60, -ahead) })
        {
            guidance.Start(goal);
            guidance.Update(place, forward, height, .2f);
            Assert.Equal(place, guidance.Line[0]);
            if (guidance.WayBack is { } road) Assert.InRange(Vector2.Distance(road, place), 12, Vector2.Distance(truck, place) + 1);
            else Assert.True(place == truck || roads.Nearest(place, Vector2.Zero, out _, height, 12), $"no way back from {place - truck}");
            Assert.InRange(guidance.Metres, 200, 900);
            Assert.InRange(guidance.Line.Zip(guidance.Line.Skip(1), Vector2.Distance).Sum(), 300, 1000);
        }
    }

    /// Unless roads make a loop nearby: then he is led on.
    [Fact]
    public void Who_has_to_turn_round_is_told_so()
    {
        int turns = 0;
        foreach (int link in Enumerable.Range(0, roads.Count).Where(one => roads[one] is { Kind: LinkKind.Lane, Length: > 300 }))
        {
            var guidance = new Guidance(roads);
            Vector2 truck = roads.PointAt(link, 100), back = -Bearing.Forward(roads[link].HeadingAt(100));
            Assert.True(guidance.Start(roads.PointAt(link, 250)));
            guidance.Update(truck, back, roads[link].HeightAt(100), .2f);
            bool isBehind = Vector2.Dot(guidance.Line[1] - truck, back) < 0;
            Assert.Equal(isBehind, guidance.Next.IsBehind);
            if (isBehind) turns++;
        }
        Assert.True(turns > 10);
    }

    /// Also across his road there is a way, and who is set down again stands on the side that leads to his goal.
    [Fact]
    public void The_shortest_way_is_known_whichever_way_he_looks()
    {
        var (faults, guidance) = (new List<string>(), new Guidance(roads) { Turning = 0 });
        var yard = roads.PointAt(Enumerable.Range(0, roads.Count).First(one => roads.RegionOf(one) == 2 && roads[one].Kind == LinkKind.Yard), 5);
        foreach (int link in Enumerable.Range(0, roads.Count).Where(one => roads[one] is { Kind: LinkKind.Lane, Length: > 60 }))
            for (float along = 10; along < roads[link].Length - 10; along += 80)
            {
                float From(Vector2 ahead) => roads.PointAt(link, along) is var at && guidance.Find(new(yard.X, float.NaN, yard.Y), new(at.X, roads[link].HeightAt(along), at.Y), ahead) ? guidance.Metres : float.MaxValue;
                float[] ways = [.. Enumerable.Range(0, 12).Select(turn => From(Bearing.Forward(roads[link].HeadingAt(along) + turn * MathF.PI / 6)))];
                if (ways.Max() == float.MaxValue || From(default) > ways.Min() + 20) faults.Add($"{roads[link].Road} {along:0}: {From(default):0}, not {string.Join(" ", ways.Select(static way => $"{way:0}"))}");
            }
        Assert.Empty(faults);
    }
}
