/*
 * Runs trains on the railway of one region, built by the constructor and placed off the origin, so
 * that a mix-up of local and world places shows. Building it must come first, because Start takes
 * the route and the spawner from static instances. Start puts a train on the first route and has
 * it stop at the end; the tests then let time pass and read speed, gaps and place. Counter is a
 * trigger's component that tells how much of a train is in a zone.
 */
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

public sealed class RailwayTests : GameTest
{
    sealed class Counter : Component
    {
        public int Inside { get; private set; }
        public int Most { get; private set; }
        /// <summary>
        /// Counts colliders, not vehicles, and ignores what has no rail vehicle above it. Two
        /// entering and one leaving gives Inside 1 and Most 2.
        /// </summary>
        protected override void OnEnter(Collider other) { if (other.Thing.Up<RailVehicle>() != null) Most = Math.Max(Most, ++Inside); }
        protected override void OnExit(Collider other) { if (other.Thing.Up<RailVehicle>() != null) Inside--; }
    }

    readonly RegionRecord record = RegionRecord.Get("WorldRegion1")!;
    readonly Thing region;

    public RailwayTests() => region = Game.Add(new Thing("Region", Railway.Build(new(record))) { Position = new(300, -20, 70) });

    (Thing Root, SplineLocomotive Locomotive) Start(string profile = "goods", float position = 0)
    {
        var splines = TrainRoutes.Instance!.Routes[0].Splines;
        var root = TrainSpawner.Instance!.Spawn(TrainProfile.Get(profile)!, splines, position, "Runtime Train")!;
        var locomotive = root.Down<SplineLocomotive>()!;
        locomotive.Follow = RailFollow.StopAtEnd;
        return (root, locomotive);
    }

    [Fact]
    public void A_train_passes_the_crossing_and_stands_at_the_end_by_itself()
    {
        var crossing = record.Rails.Crossings[0];
        var zone = new Counter();
        // Raised by 3 m, half the box's height, so that it stands on the rails.
        region.Add(new Thing("Zone", new Box(8, 6, 8) { IsTrigger = true }, zone) { Position = new((float)crossing.X, (float)crossing.Y + 3, (float)crossing.Z) });
        var (root, train) = Start();
        float hardest = 0, before = train.Speed;
        double seconds = 0;
        // A train that never starts ends the loop at once, and the lower bound of 60 s below
        // catches it.
        while (train.Speed > .1f && seconds < 180)
        {
            Game.Run(.1, 50);
            seconds += .1;
            // Slowing in m/s² over a tenth of a second: from 15 to 14.92 m/s is .8. The bounds
            // below ask for a stop that really brakes but throws nobody over.
            hardest = MathF.Max(hardest, (before - train.Speed) / .1f);
            before = train.Speed;
        }
        Assert.InRange(zone.Most, 1, 3);
        Assert.Equal(0, zone.Inside);
        Assert.InRange(seconds, 60, 170);
        Assert.InRange(hardest, .3f, 1.2f);
        // What the game's train service reads.
        Assert.Equal(train.Splines.Count - 1, train.SplineIndex);
        Assert.True(train.PointIndex >= train.SampledPoints[^1].Length - 2 && train.SegmentProgress >= .98f && MathF.Abs(train.Speed) <= .1f);
        root.Destroy();
        Game.Run(.1);
        // The wagons hang under the root, so destroying it must take them all along.
        Assert.Null(Game.Find<RailVehicle>());
    }

    /// The curves bend; couplings must neither stretch nor close, also while the world is moved.
    [Fact]
    public void Wagons_follow_each_other_on_the_rails()
    {
        var (root, train) = Start("timber", .1f);
        var vehicles = root.All<RailVehicle>();
        // The gaps at the start are the measure for all later ones, each with 12 cm to spare.
        var gaps = Gaps();
        for (int i = 0; i < 400; i++)
        {
            Game.Run(.1, 50);
            // After 20 of 40 seconds the whole region jumps, and the gaps are measured at once,
            // before the next step could mend them.
            if (i == 200) region.Position += new Vector3(-900, 15, 40);
            Assert.All(Gaps().Zip(gaps), gap => Assert.InRange(gap.First - gap.Second, -.12f, .12f));
        }
        Assert.All(vehicles, vehicle => Assert.True(Distance(vehicle.Thing.WorldPosition) < .4f));
        Assert.True(train.Speed > 15);

        float[] Gaps() => [.. vehicles.Zip(vehicles.Skip(1), (a, b) => Vector3.Distance(a.Thing.WorldPosition, b.Thing.WorldPosition))];
        // The curves are in the region's own coordinates, so its position is taken off first.
        // Height is left out.
        float Distance(Vector3 place) => (float)new Layout(record).Rails.Values.Min(curve => curve.Nearest(place.X - region.Position.X, place.Z - region.Position.Z).Distance);
    }

    [Fact]
    public void The_driver_is_obeyed()
    {
        var (_, train) = Start(position: .2f);
        (train.IsEngineOn, train.Brake) = (false, 1);
        // Long enough for a full brake without engine to bring the train to exactly zero, from
        // where it is then driven backwards.
        Game.Run(30);
        Assert.Equal(0, train.Speed);
        (train.IsEngineOn, train.Brake, train.Throttle) = (true, 0, -1);
        Game.Run(6);
        Assert.InRange(train.Speed, -4, -2);
        Assert.False(train.IsGoingForward);
        train.EmergencyBrakes = true;
        Game.Run(3);
        Assert.Equal(0, train.Speed);
    }

    [Fact]
    public void Rails_without_length_are_refused_aloud()
    {
        // A single point gives a curve without length, on which no place can be worked out; the
        // error has to name the spline.
        var spline = new RailSpline("Stump", new([new(5, 5)], 240));
        region.Add(new Thing("Stump", spline));
        Assert.Contains("Stump", Assert.Throws<InvalidOperationException>(() => spline.PointAt(.5f)).Message);
        // Without any splines the spawner answers null and doesn't throw.
        Assert.Null(TrainSpawner.Instance!.Spawn(TrainProfile.Get("goods")!, new(), 0, "None"));
    }
}
