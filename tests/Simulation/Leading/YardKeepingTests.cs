/*
 * Drives rigs through yards of the road network and checks what LeadingHand does for the driver:
 * the steering it returns, the pedal it asks for, and where it halts him. Some tests leave the
 * drive to a helper such as YardVisits, PoorStarts or Bays and only look at the faults it reports.
 * Those with a loop of their own set the pedal, let Lead work out the steering, and then step the
 * track, in that order. A rig's place on the test track isn't its place in the world, so these
 * loops shift its position before they pass it to Lead.
 */
using Roadmirth.Simulation;
using Roadmirth.TestDrive;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// Somebody who turns in at a gate and steers no more.
public sealed class YardKeepingTests : TrackTest
{
    /// Also who steers himself on roads.
    [Theory, InlineData("Market", DrivingHelp.Full), InlineData("PumpValley", DrivingHelp.Full), InlineData("Market", DrivingHelp.Light), InlineData("PumpValley", DrivingHelp.Light)]
    public void W_and_S_alone_lead_to_what_he_wants_there_and_out_again(string place, DrivingHelp help)
    {
        // Both asserts read the visits, so they are kept in a list.
        var visits = YardVisits.Drive(RegionRecord.All.First(), "box", place, help: help).ToList();
        // A drive that visited nothing would have no faults either, so more than one visit has to
        // be counted first.
        Assert.True(visits.Sum(static visit => visit.All) > 1);
        Assert.Empty(visits.SelectMany(static visit => visit.Faults));
    }

    /// He is told of the way out once he has his trailer, and not before.
    [Theory, InlineData(true), InlineData(false)]
    public void Who_wants_a_trailer_there_does_not_read_of_the_way_out(bool wants)
    {
        const float before = 30; // metres
        var roads = RoadNetwork.Whole;
        // The first yard lane that ends in a turn and has a spot. It has to be longer than 30 m,
        // because the truck is placed that far before its end. A lane without a yard or a spot
        // gives null and is passed over.
        var (lane, spot) = Enumerable.Range(0, roads.Count).Where(link => roads[link] is { Kind: LinkKind.Yard, Length: > before } && roads[roads.Ways(link)[0]].Turn != TurnWay.Straight)
            .Select(link => (link, roads.YardOf(link)?.Spots.FirstOrDefault())).First(static one => one.Item2 != null);
        var place = roads.PointAt(lane, roads[lane].Length - before);
        var rig = new Rig(track, turn: Turns.Of(0, roads[lane].HeadingAt(roads[lane].Length - before) * 180 / MathF.PI));
        // A spot's middle is given in its yard's own coordinates, and Shift brings it into the
        // world's. Without a goal he has nothing to fetch, so he should be asked something.
        var hand = new LeadingHand(roads) { Help = DrivingHelp.ButTurns, Goal = wants ? spot!.Middle.Plan() + roads.YardOf(lane)!.Shift : null };
        // The track isn't stepped: Lead gets the same place twice, and what it asks after that
        // counts.
        for (int step = 0; step < 2; step++) hand.Lead(rig.Truck, new(place.X, roads[lane].Heights[0], place.Y), 0, .02f, _ => true);
        Assert.Equal(wants, hand.Asks == null);
    }

    /// Also where it would only break.
    [Theory, InlineData(false), InlineData(true)]
    public void Who_only_backs_up_there_halts_before_a_fence(bool breaks)
    {
        const float step = .02f, away = 12, thick = .2f; // seconds, metres
        var (roads, site) = (RoadNetwork.Whole, RegionRecord.All.First());
        var place = new Vector2((float)site.Sites[0].X, (float)site.Sites[0].Z) + site.Placement.WorldPosition.At.Plan();
        var rig = new Rig(track);
        float tail = rig.Truck.Bounds.Min.Z;
        // The same fence once as a solid wall and once as a trigger that is tagged as breaking, 12
        // m behind the truck's tail. He has to halt before either.
        track.Game.Add(new Thing("Fence", new Box(9, 1.4f, thick) { Centre = new(0, .7f, 0), IsTrigger = breaks })
            { Position = rig.Truck.Thing.ToWorld(new(0, 0, tail - away)), Tag = breaks ? Tags.Breaks : Tags.Wall, Layer = breaks ? Layers.Triggers : Layers.Default });
        var (hand, from) = (new LeadingHand(roads), rig.Truck.Thing.WorldPosition);
        // The pedal is held down in reverse for all 15 s, so the halt can't come from a driver who
        // lets go.
        for (float t = 0; t < 15; t += step)
        {
            rig.Truck.Powertrain!.Transmission.Direction = -1;
            rig.Truck.Input.State = rig.Truck.Input.State with { Throttle = 1 };
            rig.Truck.Input.Steering = hand.Lead(rig.Truck, rig.Truck.Thing.WorldPosition - from + new Vector3(place.X, from.Y, place.Y), 0, step, null);
            track.Step(step);
        }
        // He must come at least 9 m back and at most 11.8 m. The fence's near face is half its
        // thickness closer than its middle, at 11.9 m, so .1 m has to be left.
        Assert.InRange(Vector3.Distance(from, rig.Truck.Thing.WorldPosition), away - 3, away - thick);
    }

    [Fact]
    public void Along_a_yard_he_is_led_as_briskly_as_its_sign_allows()
    {
        // The sign's 25 is in the dashboard's unit, and dividing by Dashboard.Shown gives m/s; .3
        // m/s more is tolerated.
        const float step = .02f, walk = 4.5f, least = 6, most = 25 / Dashboard.Shown + .3f, swings = 5; // seconds, m/s; seconds until he is round
        var roads = RoadNetwork.Whole;
        // Right turns into a yard lane of more than 150 m, so that a heavy rig has room to
        // straighten and gather speed. Three of them are enough.
        foreach (int gate in Enumerable.Range(0, roads.Count).Where(link => roads[link] is { Kind: LinkKind.Turn, Turn: TurnWay.Right } && roads[roads.Ways(link)[0]] is { Kind: LinkKind.Yard, Length: > 150 }).Take(3))
        {
            var start = roads.PointAt(gate, 0);
            var rig = new Rig(track, trailer: "box", tonnes: 25, turn: Turns.Of(0, roads[gate].Headings[0] * 180 / MathF.PI));
            rig.Launch(walk * 3.6f);
            rig.Truck.Thing.Add(new Thing("Driver", Roadmirth.Models.Creatures.Figures.Alive("slim").Body) { Position = new(0, 1.5f, 1) }); // nobody whom he'd have to mind
            var (hand, fastest, inside) = (new LeadingHand(roads), 0f, 0f);
            // Puts the axle of the truck's first wheel, not the truck's origin, on the beginning
            // of the turn. The shift is taken once, so later positions keep the way driven.
            var shift = new Vector3(start.X, roads[gate].Heights[0], start.Y) - rig.Truck.Thing.ToWorld(new(0, 0, rig.Truck.Wheels[0].Axle.Z));
            for (float t = 0; t < 25; t += step)
            {
                rig.Truck.Input.State = rig.Truck.Input.State with { Throttle = 1 };
                var place = rig.Truck.Thing.WorldPosition + shift;
                // The last argument is true for this gate's link alone, which tells Lead that he
                // wants to turn in here.
                rig.Truck.Input.Steering = hand.Lead(rig.Truck, place, 0, step, gate.Equals);
                track.Step(step);
                // Only time inside the yard is added up, and speed counts after 5 s of it, when he
                // is round the turn. A rig that never gets that far leaves fastest at 0 and fails
                // the lower limit.
                if (roads.IsInYard(place.Plan()) && (inside += step) > swings) fastest = MathF.Max(fastest, rig.Truck.Speed);
            }
            Assert.InRange(fastest, least, most);
            // The next gate's rig starts on the same track, so this one has to go first. The copy
            // keeps the loop independent of changes to the rig's own list.
            foreach (var vehicle in rig.All.ToArray()) vehicle.Thing.Destroy();
        }
    }

    [Fact]
    public void With_a_load_he_sees_in_time_how_far_past_his_bay_he_has_to_drive_and_halts_there()
    {
        const float step = .02f, early = 15, exact = 3; // seconds, metres
        var roads = RoadNetwork.Whole;
        int gate = Enumerable.Range(0, roads.Count).First(link => roads[link] is { Kind: LinkKind.Turn, Turn: TurnWay.Right } && roads.YardOf(roads.Ways(link)[0])?.Spots.Count > 0);
        var (yard, start) = (roads.YardOf(roads.Ways(gate)[0])!, roads.PointAt(gate, 0));
        var rig = new Rig(track, trailer: "box", tonnes: 25, turn: Turns.Of(0, roads[gate].Headings[0] * 180 / MathF.PI));
        var hand = new LeadingHand(roads) { Goal = yard.Spots[0].Middle.Plan() + yard.Shift };
        var shift = new Vector3(start.X, roads[gate].Heights[0], start.Y) - rig.Truck.Thing.ToWorld(new(0, 0, rig.Truck.Wheels[0].Axle.Z));
        float? seen = null;
        // He holds the pedal down until he is past the spot and almost stands, or 60 s are over.
        // Lead itself has to bring him to a halt.
        for (float t = 0; t < 60 && !(hand.IsPastSpot && rig.Truck.Speed < .1f); t += step) Hold(1);
        // The first distance he was told has to be at least 15 m, so that he learns of the halt in
        // time; if he was never told one, reading the value throws.
        Assert.InRange(seen!.Value, early, 100);
        Assert.InRange(hand.HaltsIn!.Value, -exact, exact);
        // One more tick with the pedal released, before he is asked whether he can back in.
        Hold(0);
        Assert.True(hand.CanBackIn);

        // One tick with the given pedal. The first HaltsIn that isn't null stays in seen, however
        // it changes later.
        void Hold(float pedal)
        {
            rig.Truck.Input.State = rig.Truck.Input.State with { Throttle = pedal };
            rig.Truck.Input.Steering = hand.Lead(rig.Truck, rig.Truck.Thing.WorldPosition + shift, 0, step, gate.Equals);
            track.Step(step);
            seen ??= hand.HaltsIn;
        }
    }

    /// Beside the lane's middle, askew, or hardly past it: where his load can't be straightened any more he is told to drive on, and then it stands well.
    [Theory, InlineData(1, "Northfield_Sawmill_Spot2"), InlineData(2, "Saltmere_Port_Spot3")]
    public void However_he_has_driven_past_his_bay_his_load_stands_there_neatly(int region, string bay) => Assert.Empty(PoorStarts.Past(RegionRecord.All.ElementAt(region - 1), "box", bay).Faults);

    /// Wherever he brakes on his way past it, also after a key: he only presses the pedal that he reads, and is never sent forward again.
    [Theory, InlineData(DrivingHelp.Full), InlineData(DrivingHelp.ButTurns), InlineData(DrivingHelp.Light)]
    public void Whoever_stops_near_his_bay_gets_in_at_the_first_try(DrivingHelp help) =>
        Assert.DoesNotContain(Bays.Drive(RegionRecord.All.First(), "box", help, "Northfield_Market_Spot1", every: 9), static one => one.Fault != null);

    /// Behind him is only the yard's fence. Who goes on holding the pedal means it, and who is still far away, behind somebody's house, or has his nose against
    /// something, wants to get out of there.
    [Theory, InlineData(20, true), InlineData(-8, true), InlineData(400, false), InlineData(20, false, .3f), InlineData(20, false, 0f)]
    public void Who_backs_up_before_he_is_well_past_his_trailer_is_held_for_a_while(float before, bool isHeld, float? room = null)
    {
        const float step = .02f; // seconds
        var rig = new Rig(track);
        var region = RegionRecord.All.First();
        var trailer = region.Sites.First(static site => site.TrailerSpots != null).TrailerSpots![0].Middle.Plan() + region.Placement.WorldPosition.At.Plan();
        var hand = new LeadingHand(RoadNetwork.Whole) { Goal = trailer };
        // He starts south of the trailer and looks towards it: 20 puts it 20 m ahead, -8 puts him
        // 8 m beyond it.
        var start = new Vector3(trailer.X, 0, trailer.Y - before); // he looks north
        // The wall's middle is half its depth further on, so its near face is exactly this many
        // metres before his nose, and 0 means that he touches it.
        if (room is { } metres) track.Game.Add(new Thing("Side", new Box(12, 3, 1) { Centre = new(0, 1.5f, .5f) }) { Position = rig.Truck.Thing.ToWorld(new(0, 0, rig.Truck.Bounds.Max.Z + metres)), Tag = Tags.Wall });
        BackUp(3);
        // Who is held has to read that he must drive on and may roll back less than .5 m in 3 s.
        // Who isn't held must read nothing of it and be further back by then.
        Assert.Equal((isHeld, isHeld), (hand.HasToDriveOn, rig.Position.Z > -.5f));
        // After 8 s more on the same pedal everybody has to get away, also who was held at first.
        BackUp(8);
        Assert.True(rig.Position.Z < -2 && !hand.HasToDriveOn);

        void BackUp(float seconds)
        {
            for (float t = 0; t < seconds; t += step)
            {
                rig.Truck.Powertrain!.Transmission.Direction = -1;
                rig.Truck.Input.State = new() { Throttle = .5f, Steering = hand.Lead(rig.Truck, rig.Position + start, 0, step, null) };
                track.Step(step);
            }
        }
    }
}
