/*
 * Tests the way to a goal in two layers: RouteSearch, which finds a list of links between two lane
 * places, and Guidance, which follows a truck and tells it the distance, the next turn and the
 * line on the map. A Guidance first gets its goal from Start, which says whether a road is near
 * enough, and then a position, direction and height from each Update; what it tells is read after
 * that. Most trucks here are only points moved along lanes, without physics. The tests share the
 * road network and one lane place for each road that has a yard.
 */
using System.Diagnostics;
using Roadmirth.Simulation;
using Roadmirth.World;
using Xunit.Abstractions;

namespace Roadmirth.Tests;

public sealed class GuidanceTests(ITestOutputHelper output)
{
    /// <summary>
    /// Has to stand before places, whose initialiser reads it: static fields are filled in the
    /// order in which they are written.
    /// </summary>
    static readonly RoadNetwork roads = RoadNetwork.Whole;

    /// The lanes of all places where jobs begin and end.
    static readonly LanePlace[] places = [.. Enumerable.Range(0, roads.Count).Where(link => roads[link].Kind == LinkKind.Yard)
        .DistinctBy(link => roads[link].Road).Select(link => new LanePlace(link, 5))];

    /// <summary>
    /// Tries all pairs in both directions, as lanes are one-way and a way there doesn't prove one
    /// back. The range for the longest route would also notice a world that has shrunk or a way
    /// that goes far astray.
    /// </summary>
    [Fact]
    public void Every_yard_of_the_world_reaches_every_other()
    {
        var search = new RouteSearch(roads);
        var route = new List<int>();
        var missing = new List<string>();
        float longest = 0;
        long clock = Stopwatch.GetTimestamp();
        foreach (var from in places)
            foreach (var to in places)
                if (!search.Find(from, to, route, out float metres)) missing.Add($"{roads[from.Link].Road} to {roads[to.Link].Road}");
                else longest = MathF.Max(longest, metres);
        output.WriteLine($"{places.Length} places, {Stopwatch.GetElapsedTime(clock).TotalMicroseconds / places.Length / places.Length:0} µs a route, longest {longest:0} m");
        Assert.Empty(missing);
        Assert.InRange(longest, 9000, 20000);
    }

    /// It avoided the finest road: round the inlet it is a little shorter, and slow.
    [Fact]
    public void It_leads_the_quick_way_where_that_is_hardly_longer()
    {
        // The second search gives fast roads no extra worth and so serves as the measure of the
        // shortest way. All searches write into the one route list.
        var (usual, shortest, route) = (new RouteSearch(roads), new RouteSearch(roads, worth: 0), new List<int>());
        Assert.Contains("R2_MarketStreet", Way(usual, Yard("Area_Northfield_Market"), Yard("Area_Saltmere_Port")).Roads);
        foreach (var from in places)
            foreach (var to in places)
            {
                var (way, least) = (Way(usual, from, to), Way(shortest, from, to));
                // The usual way may never take longer than the shortest one, and may be at most a
                // tenth longer in metres: where the shortest has 2000 m, up to 2200.1 m pass. The
                // .1 is for rounding.
                Assert.InRange(way.Seconds, 0, least.Seconds + .1f);
                Assert.InRange(way.Metres, least.Metres - .1f, least.Metres * 1.1f + .1f);
            }

        (float Metres, float Seconds, string[] Roads) Way(RouteSearch search, LanePlace from, LanePlace to)
        {
            // The next search overwrites route, so the seconds and the names are taken out of it
            // at once.
            Assert.True(search.Find(from, to, route, out float metres));
            return (metres, route.Sum(link => roads[link].Seconds), [.. route.Select(link => roads[link].Road)]);
        }
    }

    /// Beyond the fence another road is near: it isn't his way.
    [Fact]
    public void In_a_yard_the_distance_hangs_on_the_place_alone()
    {
        var region = RegionRecord.Get("WorldRegion1")!;
        var yard = new Roadmirth.World.Area(region.Sites[0].Yard);
        var goal = roads.PointAt(Yard("Area_Northfield_Market").Link, 30);
        // Walks along the yard's far edge, 2 m inside it, where the road beyond the fence is
        // close.
        for (double x = yard.MinX + 60; x < yard.MaxX - 4; x += 4)
        {
            var at = region.Placement.WorldPosition.At.Plan() + new Vector2((float)x, (float)yard.MaxZ - 2);
            var metres = new List<float>();
            for (int turn = 0; turn < 360; turn += 45)
            {
                // A new Guidance for each of the eight directions, so that no earlier answer can
                // steady the distance.
                var guidance = new Guidance(roads);
                Assert.True(guidance.Start(goal));
                guidance.Update(at, Bearing.Forward(turn * MathF.PI / 180), (float)region.Sites[0].Y, .2f);
                metres.Add(guidance.Metres);
            }
            // The way out of the yard is long, so less than 500 m would mean that he was placed on
            // the road beyond the fence. Turning on the spot may change it by less than 1 m.
            Assert.True(metres[0] > 500 && metres.Max() - metres.Min() < 1, $"{x:0}: {string.Join(", ", metres.Select(m => $"{m:0}"))}");
        }
    }

    /// <summary>
    /// Moves a point 4 m at a time along the planned way, sends it straight on once where it should
    /// turn, and checks at each step that the distance shrinks smoothly. Just two searches are
    /// allowed: one at the start and one after the wrong turn.
    /// </summary>
    [Fact]
    public void It_leads_over_a_border_and_finds_a_new_way_after_a_wrong_turn()
    {
        const float betweenPosts = 210; // metres, over which he is taken
        var guidance = new Guidance(roads);
        var (start, goal) = (Yard("Area_Northfield_Sawmill"), Yard("Area_Saltmere_Port"));
        Assert.True(guidance.Start(roads.PointAt(goal.Link, 30)));
        var search = new RouteSearch(roads);
        var plan = new List<int>();
        var truck = start;
        bool strayed = false;
        float before = float.MaxValue, driven = 0;
        // Ends within 8 m of the goal, or after 15 km if he never gets there. The first 100 m are
        // driven whatever the distance says.
        for (; driven < 15000 && (driven < 100 || guidance.Metres > 8); driven += 4)
        {
            int searches = guidance.Searches;
            guidance.Update(roads.PointAt(truck.Link, truck.Along), Bearing.Forward(roads[truck.Link].HeadingAt(truck.Along)), roads[truck.Link].HeightAt(truck.Along), .2f);
            // Without a new search the distance should fall by about the 4 m driven. A new search
            // may make it leap, so that step isn't compared.
            if (searches == guidance.Searches && driven > 0) Assert.InRange(before - guidance.Metres, -12, 20);
            before = guidance.Metres;
            // He has left the way, but the second search hasn't come yet: until then the line
            // needn't match the distance.
            bool isLost = strayed && guidance.Searches == 1;
            if (driven % 400 == 0 && !isLost) // the line begins at the truck, not behind it, and runs on between two border posts
            {
                // Before the border the line also covers the 210 m between the posts, which the
                // distance leaves out as he doesn't drive them. With 5000 m left after the border,
                // a line of 4845 to 5005 m passes.
                float left = guidance.Metres + (roads.RegionOf(truck.Link) == roads.RegionOf(start.Link) ? betweenPosts : 0);
                Assert.InRange(guidance.Line.Zip(guidance.Line.Skip(1), Vector2.Distance).Sum(), left * .97f - 5, left + 5);
            }
            truck = truck with { Along = truck.Along + 4 };
            if (truck.Along <= roads[truck.Link].Length) continue;
            // Searches from the end of the link he has just left; the first link of the plan is
            // that one, so the second is where he goes on.
            search.Find(truck with { Along = roads[truck.Link].Length }, goal with { Along = 30 }, plan, out _);
            int next = plan[1];
            // Another way that leads straight on, or -1 if there is none here. It is taken once,
            // after 1500 m, when guidance is well under way.
            int wrong = roads.Ways(truck.Link).ToArray().FirstOrDefault(way => way != next && roads[way] is { Kind: LinkKind.Turn, Turn: TurnWay.Straight }, -1);
            if (!strayed && driven > 1500 && wrong >= 0) (strayed, next) = (true, wrong);
            // What he drove beyond the link's end counts on the next one: 2 m too far puts him 2 m
            // along it.
            truck = new(next, truck.Along - roads[truck.Link].Length);
        }
        Assert.True(strayed);
        Assert.InRange(guidance.Metres, 0, 8);
        Assert.Equal(2, guidance.Searches);
        Assert.True(guidance.Next.IsTarget);
    }

    /// Some yards have an exit before their entrance, and some lie behind a crossroads.
    [Theory, InlineData("Area_Northfield_Sawmill", "Area_Northfield_Market"), InlineData("Area_Saltmere_Port", "R4_PumpBasin")]
    public void A_turn_is_told_early_enough_for_a_long_rig(string from, string to)
    {
        const float enough = 140; // metres
        var (start, goal) = (Yard(from), Yard(to));
        var (guidance, route) = (new Guidance(roads), new List<int>());
        Assert.True(guidance.Start(roads.PointAt(goal.Link, goal.Along)) && new RouteSearch(roads).Find(start, goal, route, out _));
        float told = 0;
        // Leaves out the lane on which he starts, and the last turn with the yard's lane behind
        // it, so the drive ends where he has to turn in.
        foreach (int link in route.Skip(1).SkipLast(2))
            for (float along = 0; along < roads[link].Length; along += 4)
            {
                guidance.Update(roads.PointAt(link, along), Bearing.Forward(roads[link].HeadingAt(along)), roads[link].HeightAt(along), .2f);
                bool isTold = guidance.Next is { Way: not TurnWay.Straight, Onto: var road } && road == roads[goal.Link].Road;
                // Starts again at 0 whenever the turn isn't told, so only the last unbroken spell
                // counts. If he reads of it at 150 m, then not, and again from 90 m on, the result
                // is 90 and the test fails.
                told = isTold ? MathF.Max(told, guidance.Next.Metres) : 0;
            }
        Assert.True(told > enough, $"{told} m before");
        // The link before the last is the turn into the yard. A third of the way round it he still
        // has to read of this turn, not of what comes after.
        var corner = roads[route[^2]];
        guidance.Update(roads.PointAt(corner.Id, corner.Length / 3), Bearing.Forward(corner.HeadingAt(corner.Length / 3)), corner.HeightAt(corner.Length / 3), .2f);
        Assert.Equal(roads[goal.Link].Road, guidance.Next.Onto); // a long rig isn't round it yet
        Assert.False(guidance.Next.IsBeyond);
    }

    /// <summary>
    /// The first yard lane whose road's name contains the text; it throws if there is none.
    /// </summary>
    static LanePlace Yard(string place) => places.First(lane => roads[lane.Link].Road.Contains(place));

    /// <summary>
    /// The second Start fails, and that has to drop the first goal too: the Update after it must
    /// give no distance and no route, although he stands on a road.
    /// </summary>
    [Fact]
    public void A_target_beside_the_road_counts_as_the_nearest_road_and_the_wilderness_as_none()
    {
        var guidance = new Guidance(roads);
        var road = roads.PointAt(places[0].Link, 5);
        Assert.True(guidance.Start(road + new Vector2(30, 0)));
        Assert.False(guidance.Start(new(0, 9000)));
        guidance.Update(road, Vector2.UnitY, 0, 1);
        Assert.Equal((0, false, false), (guidance.Metres, guidance.IsActive, guidance.HasRoute));
    }

    /// A highway's bridge crosses the road to the port: on either, and in the grass below, what counts is his own level.
    [Fact]
    public void Below_a_bridge_nobody_is_led_as_if_he_were_on_it()
    {
        const int before = 30; // metres
        // Places every metre along a road's lanes. They begin 30 m in, so that a truck can be put
        // that far before any of them on the same link.
        LanePlace[] On(string road) => [.. Enumerable.Range(0, roads.Count).Where(link => roads[link].Road == road && roads[link].Kind == LinkKind.Lane)
            .SelectMany(link => Enumerable.Range(0, (int)roads[link].Length).Where(along => along >= before).Select(along => new LanePlace(link, along)))];
        Vector2 At(LanePlace place) => roads.PointAt(place.Link, place.Along);
        float High(LanePlace place) => roads[place.Link].HeightAt(place.Along);
        var below = On("R2_InletRoad");
        // Finds the crossing: for each place on the highway the nearest one on the road below, and
        // of these pairs the closest seen from above.
        var (bridge, road) = On("R2_CoastHighway").Select(one => (one, below.MinBy(other => Vector2.Distance(At(other), At(one))))).MinBy(pair => Vector2.Distance(At(pair.one), At(pair.Item2)));
        Assert.True(High(bridge) - High(road) > 15);
        // The goal on the bridge, the goal below it, and the same goal with the truck 16 m to the
        // right in the grass.
        foreach (var (goal, aside) in new[] { (bridge, 0), (road, 0), (road, 16) })
        {
            var guidance = new Guidance(roads);
            Assert.True(guidance.Start(At(goal), High(goal)));
            float heading = roads[goal.Link].HeadingAt(goal.Along - before);
            // The height given is the goal's, so his level is what tells the two roads apart where
            // they lie over each other.
            guidance.Update(At(goal with { Along = goal.Along - before }) + Bearing.Right(heading) * aside, Bearing.Forward(heading), High(goal), .2f);
            Assert.InRange(guidance.Metres, before - 5, before + 20);
        }
    }

    /// What waits beside a road is reached along both of its lanes.
    [Fact]
    public void Nobody_is_led_past_a_pet_to_come_back_along_its_own_lane()
    {
        const float before = 100;
        foreach (var region in RegionRecord.All)
            foreach (var spot in region.PetSpots)
            {
                var pet = region.Placement.WorldPosition.At + new Vector3((float)spot.X, (float)spot.Y, (float)spot.Z);
                // No direction is given here, so the lane only tells how the road runs beside the
                // pet. The truck's own lane is found below, with the direction in which he drives.
                Assert.True(roads.Nearest(pet.Plan(), default, out var lane, pet.Y));
                foreach (int way in new[] { 1, -1 })
                {
                    var ahead = Bearing.Forward(roads[lane.Link].HeadingAt(lane.Along)) * way;
                    Assert.True(roads.Nearest(pet.Plan() - ahead * before, ahead, out var truck, pet.Y));
                    var guidance = new Guidance(roads);
                    Assert.True(guidance.Start(pet.Plan(), pet.Y));
                    guidance.Update(roads.PointAt(truck.Link, truck.Along), ahead, roads[truck.Link].HeightAt(truck.Along), .2f);
                    // He starts 100 m away, so up to 130 m pass; driving past and coming back
                    // would be longer.
                    Assert.True(guidance.Metres < before * 1.3f, $"{spot.Id}, {way}: {guidance.Metres:0} m");
                }
            }
    }

    /// No street is wide enough for his rig: he drives on, however long the way round is.
    [Fact]
    public void Who_pulls_a_trailer_turns_round_only_where_no_way_leads_on()
    {
        // The local places counts the lanes tried and hides the field of the same name, which is
        // therefore written with its class below.
        var (search, route, places) = (new RouteSearch(roads), new List<int>(), 0);
        foreach (int link in Enumerable.Range(0, roads.Count).Where(one => roads[one] is { Kind: LinkKind.Lane, Length: > 300 }))
        {
            var guidance = new Guidance(roads) { Turning = Guidance.Never };
            // He looks against the lane's direction, so the lane found for him is usually the one
            // opposite.
            var (truck, back, goal, height) = (roads.PointAt(link, 100), -Bearing.Forward(roads[link].HeadingAt(100)), GuidanceTests.places[0], roads[link].HeightAt(100));
            Assert.True(guidance.Start(roads.PointAt(goal.Link, goal.Along)));
            Assert.True(roads.Nearest(truck, back, out var lane, height));
            guidance.Update(truck, back, height, .2f);
            // He may be sent back exactly where the search finds no way on from his lane, and
            // nowhere else.
            Assert.Equal(!search.Find(lane, goal, route, out _), guidance.Next.IsBehind);
            places++;
        }
        Assert.True(places > 50);
    }

    /// Straight out into the fields, until he comes to another road.
    [Fact]
    public void Who_leaves_the_road_has_as_far_to_go_as_before_and_the_way_back()
    {
        // The hairpin's 350 m are allowed either way, as a place in the field can be nearer to
        // another stretch of the same road.
        const int step = 4, field = 120, hairpin = 350; // metres: another end of his own road may be nearer now
        var goal = places[0];
        var leaps = new List<string>();
        int tried = 0;
        foreach (int link in Enumerable.Range(0, roads.Count).Where(one => roads[one] is { Kind: LinkKind.Lane, Length: > 300 }))
        {
            var (at, heading, height) = (roads.PointAt(link, 150), roads[link].HeadingAt(150), roads[link].HeightAt(150));
            var guidance = new Guidance(roads);
            Assert.True(guidance.Start(roads.PointAt(goal.Link, goal.Along)));
            guidance.Update(at, Bearing.Forward(heading), height, .2f);
            float before = guidance.Metres;
            for (int i = 0; i < field; i += step)
            {
                at += Bearing.Right(heading) * step;
                // From the fifth step on he is at least 20 m from where he left, so a road within
                // 14 m is taken for another one. There, or in a yard, a different distance is
                // right and the walk ends.
                if (i > 12 && roads.Nearest(at, Vector2.Zero, out _, float.NaN, 14) || roads.IsInYard(at)) break;
                guidance.Update(at, Bearing.Forward(heading), height, .4f);
                if (guidance.WayBack is { } road) Assert.Equal(road, guidance.Line[1]); // his arrow points where the map's line leads
                tried++;
                // The distance may grow by the metres he has walked: with 2000 m before, 1650 to
                // 2390 m pass at 40 m. One leap is noted for each lane, then the next is tried.
                if (guidance.Metres < before - hairpin || guidance.Metres > before + i + hairpin) { leaps.Add($"{roads[link].Road}, {i} m beside it: {before:0} m, then {guidance.Metres:0}"); break; }
            }
        }
        // Walks that broke off at once would find no leaps, so enough steps must really have been
        // checked.
        Assert.True(tried > 1000);
        Assert.Empty(leaps);
    }
}
