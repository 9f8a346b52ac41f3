/*
 * Checks on level ground that a truck at full throttle keeps to speed limits and stop signs taken
 * from the real road network. Each test searches the network for fitting links, turns the rig to
 * the road's heading and adds a fixed shift to its place on the track, so that LeadingHand
 * believes it is on that road. In each step throttle and steering are set before the track moves
 * on.
 */
using Roadmirth.Simulation;
using Roadmirth.TestDrive;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// With his foot on the throttle all the time.
public sealed class SignKeepingTests : TrackTest
{
    [Theory, InlineData(DrivingHelp.Full, true), InlineData(DrivingHelp.Light, false)]
    public void Whom_the_truck_leads_drives_as_slowly_as_signs_ask(DrivingHelp help, bool keeps)
    {
        const float step = .02f, runs = 16, reads = 2; // seconds, kilometres an hour
        const int limit = 40, length = 130;
        var roads = RoadNetwork.Whole;
        // The limit must hold at each of the 130 metres, or a slower or faster stretch would
        // decide the result.
        int link = Enumerable.Range(0, roads.Count).First(one => roads[one] is { Kind: LinkKind.Lane, Length: > length } lane && Enumerable.Range(0, length).All(at => roads.LimitAt(new(one, at)) == limit && MathF.Abs(lane.BendAt(at)) < 1 / 100f));
        var rig = new Rig(track, trailer: "box", tonnes: 20, turn: Turns.Of(0, roads[link].HeadingAt(5) * 180 / MathF.PI));
        rig.Launch(65);
        rig.Truck.Cruise!.IsActive = false;
        var (hand, start) = (new LeadingHand(roads) { Help = help }, roads.PointAt(link, 5));
        var shift = new Vector3(start.X, roads[link].HeightAt(5), start.Y) - rig.Truck.Thing.WorldPosition;
        for (float t = 0; t < runs; t += step)
        {
            rig.Truck.Input.State = rig.Truck.Input.State with { Throttle = 1 };
            rig.Truck.Input.Steering = hand.Lead(rig.Truck, rig.Truck.Thing.WorldPosition + shift, 0, step, null);
            track.Step(step);
            // Stops ten metres before the end of the checked stretch, at 120, so that the speed
            // judged below still belongs to this limit.
            if (!roads.Nearest((rig.Truck.Thing.WorldPosition + shift).Plan(), rig.Truck.Thing.Forward.Plan(), out var lane) || lane.Along > length - 10) break;
        }
        // Both ways count: with Full he must be below 42, with Light he must not be.
        Assert.Equal(keeps, rig.Truck.Speed * Dashboard.Shown < limit + reads);
        // Above 32 in both cases, so that a truck which just stops doesn't pass.
        Assert.True(rig.Truck.Speed * Dashboard.Shown > limit * .8f);
    }

    /// Straight over another road, which goes first, or into it. Who steers himself may have forgotten it.
    [Theory, InlineData(DrivingHelp.Full, TurnWay.Straight), InlineData(DrivingHelp.Full, TurnWay.Right), InlineData(DrivingHelp.Light, TurnWay.Straight)]
    public void Past_a_stop_sign_he_only_rolls_and_then_drives_on(DrivingHelp help, TurnWay goes)
    {
        const float step = .02f, most = RollGuard.Walk + .5f, least = 5; // seconds, m/s
        const int before = 90, after = 30; // metres
        var roads = RoadNetwork.Whole;
        var stops = Enumerable.Range(0, roads.Count).Where(link => roads[link].Kind == LinkKind.Turn && roads[link].Turn == goes && roads.RankOf(link) > 2 && roads[roads.Before(link)] is { Kind: LinkKind.Lane, Length: > before }).Take(6).ToArray();
        Assert.NotEmpty(stops);
        foreach (int stop in stops)
        {
            var way = roads.Round(stop, before, after).ToArray();
            var rig = new Rig(track, trailer: "box", tonnes: 20, turn: Turns.Of(0, Bearing.Of((way[1] - way[0]).Plan()) * 180 / MathF.PI));
            rig.Launch(45);
            rig.Truck.Cruise!.IsActive = false;
            // The huge first value stays if his nose never gets within two metres of the sign, and
            // the check below then fails.
            var (hand, shift, atSign) = (new LeadingHand(roads) { Help = help }, way[0] - rig.Truck.Thing.WorldPosition, float.MaxValue);
            for (float t = 0; t < 60 && Vector2.Distance((rig.Truck.Thing.WorldPosition + shift).Plan(), way[^1].Plan()) > 4; t += step)
            {
                rig.Truck.Input.State = rig.Truck.Input.State with { Throttle = 1 };
                rig.Truck.Input.Steering = hand.Lead(rig.Truck, rig.Truck.Thing.WorldPosition + shift, 0, step, stop.Equals);
                track.Step(step);
                // Measured at the bonnet, since the truck's own point reaches the line only later.
                var nose = (rig.Truck.Thing.ToWorld(new(0, 0, rig.Truck.Bounds.Max.Z)) + shift).Plan();
                if (Vector2.Distance(nose, roads.PointAt(stop, 0)) < 2) atSign = MathF.Min(atSign, rig.Truck.Speed);
            }
            Assert.True(atSign < most, $"{roads[stop].Road}: {atSign:0.0} m/s");
            Assert.True(rig.Truck.Speed > least, $"{roads[stop].Road}: {rig.Truck.Speed:0.0} m/s behind it");
            // The next sign's rig starts on the same track, so truck and trailer have to be gone
            // by then. ToArray loops over a copy.
            foreach (var vehicle in rig.All.ToArray()) vehicle.Thing.Destroy();
        }
    }
}
