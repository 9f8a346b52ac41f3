/*
 * Runs trucks and trains against the arms of a level crossing and of a checkpost, in a valley that
 * is shared by the tests of its collection. Each test steps the track itself and notes on the way
 * what happened, since a closed crossing or a knocked arm can't be seen any more at the end. Two
 * ways of driving are used: a RoadDriver that is stepped before the track, and KeyHands that steps
 * the track through a callback. Because the valley is shared, tests shut down traffic that would
 * interfere, and remove their trains and rigs or give the arms back when they have measured.
 */
using Roadmirth.Game.Props;
using Roadmirth.Simulation;
using Roadmirth.TestDrive;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// Arms over the road: at tolls, checkposts and level crossings.
[Collection(nameof(Valley))]
public sealed class BarrierTests(Valley valley)
{
    readonly Track track = valley.Track;

    [Fact]
    public void A_crossing_closes_before_the_train_and_opens_behind_it()
    {
        var region = RegionRecord.Get("WorldRegion1")!;
        var trains = valley.BringTrains();
        var crossing = track.Game.Find<LevelCrossing>()!;
        var record = region.Rails.Crossings.First(one => one.Id == crossing.Thing.Name);
        BarrierArm[] arms = [.. crossing.Barriers.Select(barrier => barrier.Thing.Get<BarrierArm>()!)];
        Assert.Equal(2, arms.Length);
        // Gives the arms time to come to rest: Lift is 1 when an arm is fully up and 0 when it is
        // down.
        track.Run(3);
        Assert.False(crossing.IsClosed);
        Assert.All(arms, arm => Assert.Equal(1, arm.Lift));
        Assert.False(IsRed());

        Assert.True(trains.TrySpawnTrain(new() { trainProfile = TrainProfile.Get("goods") }, out var handle));
        var train = handle!.TrainRoot;
        // Clock times, where 0 means not seen yet. That works because the clock has already run
        // for three seconds.
        double closed = 0, down = 0, first = 0, last = 0, open = 0;
        bool wasRed = false;
        // At most 90 seconds at 50 steps each, and it ends as soon as the crossing has opened
        // again.
        for (int i = 0; i < 90 * 50 && open == 0; i++)
        {
            track.Step();
            double now = track.Game.Clock.Now;
            if (closed == 0 && crossing.IsClosed) closed = now;
            // Down counts only when every arm has reached the bottom, which is later than the
            // moment the crossing calls itself closed.
            if (down == 0 && closed > 0 && arms.All(arm => arm.Lift == 0)) down = now;
            bool isOver = train.All<RailVehicle>().Any(wagon => Vector3.Distance(wagon.Thing.WorldPosition, crossing.Thing.WorldPosition) < 9);
            // The first time is kept and the last one moves on with each step, so together they
            // span the whole train, from its first wagon within 9 m to its last.
            if (isOver) (first, last) = (first == 0 ? now : first, now);
            // Overwritten, not collected: what remains is the state of the lights at the last step
            // with a wagon near.
            if (isOver) wasRed = IsRed();
            // Needs an earlier closing, or the open road before the train would count as opened
            // again.
            if (closed > 0 && !crossing.IsClosed) open = now;
        }
        train.Destroy();
        Assert.True(wasRed && !IsRed());
        Assert.True(record.At > 0 && first > 0, "no train came");
        // The arms must lie for at least 6 s before the first wagon is near, yet nobody should
        // wait longer than 23 s for it.
        Assert.InRange(first - down, 6, 23);
        Assert.InRange(open - last, 0, 3);

        bool IsRed() => crossing.Barriers.Any(static barrier => barrier[Engine.Slot.Tail].Glow > 0);
    }

    /// A truck that stands on the rails is thrown aside, not into the sky, and the road opens again.
    [Theory, InlineData("juniper", null, 0), InlineData("dumpling", null, 2), InlineData("heron", "box", 2)]
    public void A_train_pushes_a_truck_off_the_rails(string model, string? trailer, float ahead)
    {
        var region = RegionRecord.Get("WorldRegion1")!;
        var trains = valley.BringTrains();
        valley.Traffic.ShutDown();
        var record = region.Rails.Crossings.First(one => one.Id == "R1_CrossingEast");
        // The crossing's distance along its road gives the place and heading; the rig is set
        // there, moved ahead by the given metres and .3 m above the ground.
        var at = new Layout(region).Roads[record.Road].At(record.At);
        var rig = new Rig(track, model, trailer, 26, at: at.Position + at.Ahead * ahead + Vector3.UnitY * .3f, turn: Turns.Of(0, (float)at.Heading), parked: true);
        var truck = rig.Truck;
        track.Run(2);
        // Taken after two seconds, so that settling on the wheels doesn't count as being pushed.
        var stood = truck.Body.Position;
        Assert.True(trains.TrySpawnTrain(new() { trainProfile = TrainProfile.Get("timber"), spawnPositionAlongRoute = .372f }, out var handle));
        var crossing = valley.Land.Named(record.Id)!.Get<LevelCrossing>()!;
        // Both keep the greatest value of the whole minute, because a truck thrown high would be
        // down again by the end.
        float highest = 0, fastest = 0;
        bool wasClosed = false;
        for (int i = 0; i < 60 * 50; i++)
        {
            track.Step();
            (highest, fastest, wasClosed) = (Math.Max(highest, truck.Body.Position.Y - stood.Y), Math.Max(fastest, truck.Body.Velocity.Length()), wasClosed | crossing.IsClosed);
        }
        float aside = Vector3.Distance(truck.Body.Position, stood);
        handle!.TrainRoot.Destroy();
        truck.Thing.Destroy();
        rig.Trailer?.Thing.Destroy();
        // With the train gone the crossing gets three seconds to open. All is removed before the
        // checks, so a failure leaves nothing on the rails.
        track.Run(3);
        // 25 m/s is 90 km/h.
        Assert.True(aside > 4 && highest < 1.5f && fastest < 25, $"{aside:0.0} m away, {highest:0.0} m high, {fastest:0} m/s");
        Assert.True(wasClosed && !crossing.IsClosed);
    }

    /// By keys, at the bars, while a train passes: he rolls up to them, waits, and goes on.
    [Fact]
    public void Who_waits_at_the_bars_goes_on_unhurt()
    {
        const int before = 140, beyond = 60; // metres
        var region = RegionRecord.Get("WorldRegion1")!;
        var record = region.Rails.Crossings.First(one => one.Id == "R1_CrossingEast");
        var road = new Layout(region).Roads[record.Road];
        // One point per metre, from 140 m before the rails to 59 m beyond, set 1.9 m to the side
        // of the road's middle.
        List<Vector3> line = [.. Enumerable.Range(-before, before + beyond).Select(i => road.At(record.At + i).Beside(1.9))];
        valley.Traffic.ShutDown();
        valley.BringTrains();
        var rig = new Rig(track, "heron", "flatbed", 26, line[0] + Vector3.UnitY * .3f, Turns.Looking(line[3] - line[0]));
        var held = new HashSet<Scan>();
        var input = rig.Truck.Input;
        bool wasShut = false, wasKnocked = false;
        var crossing = valley.Land.Named(record.Id)!.Get<LevelCrossing>()!;
        // The hands see the truck, press keys and let time pass only through these three
        // functions. The last turns held keys into pedals and steering, full or nothing, then
        // steps the track by a sixtieth of a second and looks at the bars.
        var hands = new KeyHands(() => rig.Truck, (key, down) => _ = down ? held.Add(key) : held.Remove(key), () =>
        {
            (input.Throttle, input.Brakes) = (held.Contains(Scan.W) ? 1 : 0, held.Contains(Scan.S) ? 1 : 0);
            input.Steering = held.Contains(Scan.A) ? -1 : held.Contains(Scan.D) ? 1 : 0;
            track.Step(1 / 60d);
            wasShut |= crossing.IsClosed;
            wasKnocked |= crossing.Barriers.Any(static bar => bar.Thing.Get<BarrierArm>()!.IsKnockedAside);
        });
        while (!crossing.IsClosed) valley.Land.Named($"{record.Id} call")!.Get<TrainSpawnTrigger>()!.TryStartSpawnFlow();
        Assert.True(hands.Forward(line, fastest: 9));
        // Read before the vehicles are destroyed, and compared after it, so that the valley is
        // cleared whatever comes out.
        var after = (rig.Hitch.IsAttached, Truck: rig.Truck.Damage.Amount, Trailer: rig.Trailer!.Damage.Amount, WasShut: wasShut, WasKnocked: wasKnocked);
        foreach (var vehicle in rig.All.ToArray()) vehicle.Thing.Destroy();
        Assert.Equal((true, 0, 0, true, false), after);
    }

    /// Whoever drives through a shut one knocks it aside, and his truck hardly notices.
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void An_arm_rises_for_a_truck_or_is_knocked_aside(bool isShut)
    {
        var post = valley.Land.Named("R1_TimberCheck_Forward")!;
        // Of all lanes through truck posts, the one with a point closest to this post.
        var lane = valley.Lanes.Links.Where(link => link.Kind == LinkKind.TruckPost).MinBy(link => link.Points.Min(point => Vector2.Distance(point, post.WorldPosition.Plan())))!;
        var before = valley.Lanes.Links[lane.Previous[0]];
        // The approach is 59 points of the lane before, without its final one, followed by the
        // lane through the post.
        Vector3[] line = [.. Valley.Line(before).TakeLast(60).SkipLast(1), .. Valley.Line(lane)];
        var driver = new RoadDriver(valley.Rig, line, 0) { Limit = 6 };
        valley.Traffic.ShutDown();
        // The rig stands at the start first, so the arms can be seen lying down before anybody
        // comes.
        driver.Begin(5, rolls: false);
        track.Run(3);
        var arms = post.All<BarrierArm>();
        Assert.NotEmpty(arms);
        Assert.All(arms, arm => Assert.Equal(0, arm.Lift));
        // The rig belongs to the valley, and knocks from earlier tests would otherwise count here.
        valley.Rig.Truck.Damage.Repair();
        // True holds an arm shut; null leaves it to open by itself.
        foreach (var arm in arms) arm.IsShut = isShut ? true : null;
        driver.Begin(5);
        bool wasKnocked = false, wasUp = false;
        for (int i = 0; i < 60 * 50 && !driver.IsThere; i++)
        {
            driver.Step();
            track.Step();
            wasKnocked |= arms.Any(arm => arm.IsKnockedAside);
            wasUp |= arms.Any(arm => arm.Lift == 1);
        }
        Assert.True(driver.IsThere);
        // A shut arm must be knocked and never reach the top; a free one must reach the top and
        // never be knocked.
        Assert.Equal(isShut, wasKnocked);
        Assert.Equal(!isShut, wasUp);
        Assert.Equal(0, valley.Rig.Truck.Damage.Amount, .01f);
        foreach (var arm in arms) arm.IsShut = null;
    }

    /// Who is late for the trucks' lane touches the island's point, slides along it, and is through.
    [Theory, InlineData(-.9f), InlineData(-1.4f)]
    public void An_island_lets_a_long_rig_slide_past(float aside)
    {
        var post = valley.Land.Named("R1_TimberCheck_Forward")!;
        var lane = valley.Lanes.Links.Where(link => link.Kind == LinkKind.TruckPost).MinBy(link => link.Points.Min(point => Vector2.Distance(point, post.WorldPosition.Plan())))!;
        valley.Traffic.ShutDown();
        var rig = new Rig(track, "heron", "flatbed", 16, Vector3.Zero, Quaternion.Identity);
        // The whole line is shifted sideways by the given metres, so the rig doesn't meet the
        // post's lane in its middle. Begin then moves the rig from the origin to the line.
        var driver = new RoadDriver(rig, Valley.Line(lane, aside), 0) { Limit = 7 };
        driver.Begin(5);
        for (int i = 0; i < 40 * 50 && !driver.IsThere; i++)
        {
            driver.Step();
            track.Step();
        }
        var (isThere, damage) = (driver.IsThere, rig.Truck.Damage.Amount);
        foreach (var vehicle in rig.All.ToArray()) vehicle.Thing.Destroy();
        // Getting through is not enough: sliding along may cost less than a tenth of damage.
        Assert.True(isThere && damage < .1f, $"stands at {driver.At} of {driver.Line.Length}, {damage:0.00} damaged");
    }
}
