using Roadmirth.Game.Props;
using Roadmirth.Models;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// Machines at work: they do what they are there for, hold still for whoever comes close, and are in nobody's way.
public sealed class WorksiteTests : GameTest
{
    public static TheoryData<string> Sites => [.. RegionRecord.All.SelectMany(WorksiteRecord.In).Select(site => site.Piece.Id)];

    static (RegionRecord Region, SetPiece Piece, WorksiteRecord Plan) Find(string id) =>
        RegionRecord.All.SelectMany(region => WorksiteRecord.In(region).Select(one => (region, one.Piece, one.Site))).First(one => one.Piece.Id == id);

    /// The machines of one site, on a plain.
    (Thing Site, List<WorkMachine> Machines) Open(string id)
    {
        var (region, piece, _) = Find(id);
        Game.Add(new Thing("Plain", new Box(400, 2, 400)) { Position = new((float)piece.X, (float)piece.Y - 1, (float)piece.Z) });
        var all = Game.Add(new Thing("Region"));
        Worksites.AddTo(all, region with { SetPieces = [piece] });
        return (all.Children.First(), all.All<WorkMachine>());
    }

    Thing Truck(Vector3 at, double heading = 0)
    {
        Game.Layers.Ignore(Layers.Traffic, Layers.Traffic);
        return Game.Add(new Thing("Truck", new Body { HasGravity = false, Mass = 9000 }, new Box(2.5f, 3, 8) { Centre = new(0, 1.7f, 0) }) { Position = at, Angles = new(0, (float)heading, 0), Layer = Layers.Traffic });
    }

    [Theory, MemberData(nameof(Sites))]
    public void Nobody_who_passes_parks_or_watches_holds_a_machine_up(string id)
    {
        var (_, machines) = Open(id);
        var (record, piece, plan) = Find(id);
        var (layout, middle) = (new Layout(record), new Vector2((float)piece.X, (float)piece.Z));
        foreach (var road in record.Roads)
            for (double s = 0; s < layout.Roads[road.Id].Length; s += 9)
                foreach (int side in road.Lanes > 1 && !layout.Has(road, SectionKind.OneLane, s) ? (int[])[-1, 1] : [0])
                    if (layout.Roads[road.Id].At(s) is var at && Vector2.Distance(new(at.Position.X, at.Position.Z), middle) < 90)
                        Truck(at.Beside(side * road.LaneWidth / 2) with { Y = (float)piece.Y }, at.Heading);
        foreach (var spot in record.Sites.SelectMany(site => site.TrailerSpots ?? [])) Truck(new((float)spot.X, (float)piece.Y, (float)spot.Z), spot.Heading);
        Truck(new Pose(piece.X, piece.Z, piece.Y, piece.Heading).Beside(plan.Stand.X, plan.Stand.Y).At, piece.Heading + plan.Stand.Z);
        for (int i = 0; i < 3000; i++)
        {
            Game.Frame(.1);
            Assert.DoesNotContain(machines, static machine => machine.blocked);
        }
    }

    public static TheoryData<string> Regions => [.. RegionRecord.All.Select(static region => region.Id)];

    /// On the region's main loop, at the speed limit, and not only as a dot.
    [Theory, MemberData(nameof(Regions))]
    public void A_machine_at_work_stands_in_the_windscreen_for_five_seconds(string id)
    {
        const float far = 120, left = -30, right = 40; // metres; degrees between door and pillar
        var layout = new Layout(RegionRecord.Get(id)!);
        double longest = 0;
        foreach (var (piece, plan) in WorksiteRecord.In(layout.Record))
            foreach (var at in (plan.Excavators ?? []).Select(one => one.At).Concat((plan.Foresters ?? []).Select(one => one.At)).Concat((plan.Rollers ?? []).Select(one => (one.From + one.To) / 2)).Concat((plan.Ploughs ?? []).Select(one => one.From with { Y = 0 })))
                longest = Math.Max(longest, layout.Record.MainLoop.Legs.Max(leg => Seconds(leg, new Pose(piece.X, piece.Z, piece.Y, piece.Heading).Beside(at.X, at.Y).At)));
        Assert.True(longest >= 5, $"only {longest:0.0} s");

        double Seconds(Leg leg, Vector3 machine)
        {
            const double step = 2;
            int way = Math.Sign(leg.To - leg.From), seen = 0;
            for (double s = 0; s < Math.Abs(leg.To - leg.From); s += step)
            {
                var (eye, ahead) = DriversEye.On(layout, leg.Road, leg.From + way * s, way);
                double turn = Curve.TurnBetween(Bearing(ahead), Bearing(machine - eye));
                if (Vector3.Distance(eye, machine) < far && turn is > left and < right) seen++;
            }
            return seen * step / (layout.RoadRecords[leg.Road].SpeedLimit / 3.6);
        }

        static double Bearing(Vector3 way) => Math.Atan2(way.X, way.Z) * 180 / Math.PI;
    }

    [Theory, MemberData(nameof(Sites))]
    public void Machines_never_touch_each_other(string id)
    {
        var (site, machines) = Open(id);
        var boxes = site.All<Box>().Where(static box => box.Size.Y > 2 && box.Thing.Get<Heap>() == null).ToArray();
        for (int i = 0; i < 2400; i++)
        {
            Game.Frame(.125);
            for (int a = 0; a < boxes.Length; a++)
                for (int b = a + 1; b < boxes.Length; b++)
                {
                    var (low, high) = boxes[a].Bounds;
                    var (least, most) = boxes[b].Bounds;
                    Assert.False(low.X < most.X && least.X < high.X && low.Z < most.Z && least.Z < high.Z, $"{boxes[a].Thing.Name} meets {boxes[b].Thing.Name} after {i / 8} s");
                }
        }
        Assert.All(machines, static machine => Assert.True(machine.Enabled));
    }

    /// Whatever the frame rate, buckets fill at a heap and empty where their load belongs.
    [Theory, InlineData("R2_SeaWall", 60), InlineData("R2_SeaWall", 2), InlineData("R4_DamWorks", 15)]
    public void Every_load_goes_where_it_belongs(string id, int framesPerSecond)
    {
        var (site, _) = Open(id);
        var crushers = Find(id).Piece.Things!.Where(static thing => thing.What == "crusher").Select(static thing => new Vector3((float)thing.Right, 0, (float)thing.Ahead)).ToArray();
        var heaps = site.All<Heap>();
        var loads = site.All<MachineRig>().Select(rig => (rig, full: false)).ToArray();
        int carried = 0;
        for (int i = 0; i < 180 * framesPerSecond; i++)
        {
            Game.Frame(1d / framesPerSecond);
            for (int k = 0; k < loads.Length; k++)
            {
                bool isFull = !loads[k].rig.Skeleton["Load"].IsHidden;
                if (isFull == loads[k].full) continue;
                loads[k].full = isFull;
                carried++;
                var bucket = site.ToLocal(loads[k].rig.Thing.ToWorld(loads[k].rig.Skeleton["Bucket"].World));
                float near = heaps.Select(static heap => heap.Thing.Position).Concat(isFull ? [] : crushers).Min(place => Vector2.Distance(new(place.X, place.Z), new(bucket.X, bucket.Z)));
                Assert.True(near < 6, $"{loads[k].rig.Thing.Name} {(isFull ? "fills" : "empties")} {near:0.0} m from anything");
            }
        }
        Assert.True(carried >= 2 * 4 * loads.Length, $"only {carried / 2} loads in three minutes");
    }

    [Fact]
    public void A_truck_that_comes_close_stops_the_arm_and_the_stream_until_it_leaves()
    {
        var (site, machines) = Open("R2_SeaWall");
        var digger = machines.OfType<ExcavatorWorkCycle>().Single();
        var pours = digger.load.gravelFall!;
        RunUntil(() => pours.Rate > 0);
        var truck = Truck(digger.Thing.WorldPosition + digger.Thing.Right * 6);
        Game.Run(.4);
        var (swing, boom, time) = (digger.rig.swingAngle, digger.rig.boomAngle, digger.stepTime);
        Game.Run(5);
        Assert.True(digger.blocked);
        Assert.Equal((swing, boom, time, 0), (digger.rig.swingAngle, digger.rig.boomAngle, digger.stepTime, pours.Rate));
        truck.Destroy();
        Game.Run(.3);
        Assert.InRange(digger.rig.boomAngle, boom - 5, boom + 5); // no leap
        Game.Run(10);
        Assert.NotEqual(swing, digger.rig.swingAngle);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void The_loader_doesnt_begin_where_somebody_was_left(bool comesLater)
    {
        var (_, piece, plan) = Find("R2_SeaWall");
        var end = plan.Markers!["away"];
        var place = new Pose(piece.X, piece.Z, piece.Y, piece.Heading).Beside(end.X, end.Y).At;
        if (!comesLater) Truck(place);
        var (_, machines) = Open("R2_SeaWall");
        Game.Run(.1);
        if (comesLater) Arrivals.MakeRoom(Game, place, Quaternion.Identity);
        Game.Run(1);
        Assert.True(Vector3.Distance(machines.OfType<WheelLoaderWorkCycle>().Single().Thing.WorldPosition, place) > 7);
    }

    /// At 50 km/h, against one that stands and one that drives.
    [Theory, InlineData("Excavator"), InlineData("Wheel loader")]
    public void Whoever_rams_a_machine_meets_a_wall_and_can_back_away(string name)
    {
        var (site, _) = Open("R2_SeaWall");
        Game.Run(.5);
        var machine = site.Children.First(one => one.Name == name);
        var truck = Truck(machine.WorldPosition - Vector3.UnitX * 9, 90);
        var (body, ground, stood) = (truck.Get<Body>()!, truck.WorldPosition.Y, machine.WorldPosition);
        (body.HasGravity, body.Velocity) = (true, new(14, 0, 0));
        Game.Run(2);
        Assert.InRange(truck.WorldPosition.Y - ground, -.3f, .6f);
        Assert.True(truck.WorldPosition.X < machine.WorldPosition.X - 2, "it went through");
        Assert.InRange(Vector3.Distance(stood, machine.WorldPosition), 0, 1.5f);
        body.Velocity = new(-3, 0, 0);
        float before = truck.WorldPosition.X;
        Game.Run(.3);
        Assert.True(truck.WorldPosition.X < before - .3f, "it hangs on");
    }

    [Fact]
    public void A_processor_makes_logs_and_keeps_its_pile()
    {
        var (site, _) = Open("R1_Forestry");
        var head = site.All<ProcessorHeadCycle>().First(one => one.Thing.Get<ProcessorMachineCycle>() == null);
        Game.Run(.1);
        var logs = head.Thing.Children.First(child => child.Name == "Logs").Children;
        int n = Forester.Pieces.Length;
        Assert.Equal(head.stemsOnPile * n, logs.Count());
        RunUntil(() => head.cuts == n - 1);
        Assert.True(RunUntil(() => head.state == ProcessorHeadCycle.State.WaitReset) < 30);
        foreach (var log in logs) Assert.InRange(log.Position.Y, .05f, .9f); // they lie
        Game.Run(60);
        Assert.Equal(head.stemsOnPile * n, logs.Count(static log => log.Active));
    }

    [Fact]
    public void A_field_grows_dark_behind_the_plough_and_is_whole_again_after_a_restart()
    {
        var (site, machines) = Open("R3_Plough");
        var field = (FieldFarmingAnimator)machines.Single();
        var patches = field.ploughLanes[0].patches;
        Game.Run(5);
        var first = patches[0].visual!;
        Assert.True(first.Active);
        Assert.InRange(first.Scale.Z, .1f, 2.7f);
        float edge = first.Position.Z + 5 * first.Scale.Z; // the furrows end behind the tractor
        Assert.True(edge < field.tractor!.Position.Z - 2, $"{edge} {field.tractor.Position.Z}");
        field.StartFarming();
        Game.Run(20);
        Assert.Equal(2.8f, first.Scale.Z, .01);
        field.SkipHalf();
        RunUntil(() => field.IsTurning);
        Game.Run(2);
        var before = field.tractor.Position;
        Game.Frame(1 / 60d);
        Assert.True(Vector3.Dot(field.tractor.Position - before, Vector3.Transform(Vector3.UnitZ, field.tractor.Rotation)) > .01f); // nose first
    }

    [Fact]
    public void The_roller_turns_its_drum_by_its_way_and_changes_lanes()
    {
        var (_, machines) = Open("R3_Roller");
        var roller = (RoadRollerShuttle)machines.Single();
        RunUntil(() => roller.leg == RoadRollerShuttle.Leg.Forward && roller.s > 1);
        var (s, angle) = (roller.s, roller.drumAngle);
        Game.Run(1);
        Assert.Equal((roller.s - s) / Roller.DrumRadius * 180 / MathF.PI, Cycle.Wrap(roller.drumAngle - angle, 360), 1.5);
        RunUntil(() => roller.leg == RoadRollerShuttle.Leg.PauseB);
        Assert.Equal(1, roller.lane);
        Assert.Equal(roller.pointB.X + roller.lanes[1], roller.Thing.Position.X, .05);
    }

    [Fact]
    public void A_marker_that_isnt_there_is_told_by_its_name()
    {
        var plan = Find("R2_SeaWall").Plan;
        IChecked bad = plan with { Markers = plan.Markers!.Where(one => one.Key != "turn").ToDictionary() };
        Assert.Contains("'turn'", Assert.Single(bad.Faults()));
    }
}
