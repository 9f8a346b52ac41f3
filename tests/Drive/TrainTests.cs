/*
 * Calls trains to a region's level crossing and follows them from the closing of the road until
 * the rails are free again. Load builds just the rails and triggers of WorldRegion1, and one
 * TrainManager decides whether a call brings a train. Call and Crossing search the current region
 * by name, so a test that destroys it has to set the field anew before using them again. Times are
 * game time, so hours pass quickly.
 */
using Roadmirth.Game.Props;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// Trains come when somebody drives towards a crossing, one at a time.
public sealed class TrainTests : GameTest
{
    readonly RegionRecord record = RegionRecord.Get("WorldRegion1")!;
    readonly TrainManager manager = new();
    Thing region;

    public TrainTests()
    {
        region = Load();
        Game.Add(new Thing("Trains", manager));
    }

    Thing Load()
    {
        var land = Game.Add(new Thing(record.Id, Railway.Build(new(record))));
        RegionTrains.AddTo(land, record);
        return land;
    }

    TrainSpawnTrigger Call => region.Named("R1_CrossingEast call")!.Get<TrainSpawnTrigger>()!;
    TrainCrossingController Crossing => region.Named("R1_CrossingEast")!.Get<TrainCrossingController>()!;

    /// Comes that way until one runs.
    void CallTrain() { while (!Crossing.IsClosed) Call.TryStartSpawnFlow(); }

    /// Every three minutes he is there, with both ends of his truck.
    [Fact]
    public void Who_drives_to_and_fro_meets_a_train_now_and_then()
    {
        const int minutes = 180, often = 3;
        var met = new List<double>();
        for (int i = 0; i < minutes / often; i++)
        {
            Call.TryStartSpawnFlow();
            Call.TryStartSpawnFlow();
            if (Crossing.IsClosed) met.Add(Game.Clock.Now);
            Game.Run(often * 60, 5);
        }
        // 60 visits in three hours. Chance decides, so the range is wide.
        Assert.InRange(met.Count, 2, 14);
        // Pairs each meeting with the one before it: 0, 720 and 1440 give (720, 0) and (1440,
        // 720). More than ten minutes must lie between them, which also shows that the second call
        // of a visit brings no second train.
        Assert.All(met.Skip(1).Zip(met), static pair => Assert.True(pair.First - pair.Second > 600));
    }

    [Fact]
    public void The_road_is_shut_before_the_train_and_open_after_it()
    {
        CallTrain();
        Assert.True(Crossing.IsClosed);
        // Closed, but the train isn't there yet; it comes within the next 2.5 s.
        Assert.Empty(RailVehicle.All(Game));
        Game.Run(2.5, 50);
        Assert.NotEmpty(RailVehicle.All(Game));
        // Without the throw of chance, a refusal can come only from the state of the route, which
        // the reason then names.
        Assert.False(manager.CanSpawnTrain(new() { trainProfile = TrainProfile.Get("timber") }, evaluateChance: false, out var reason));
        Assert.Equal("route 0 already has an active train", reason);
        Game.Run(60, 50);
        Assert.False(Crossing.IsClosed);
        Game.Run(120, 50);
        Assert.Empty(RailVehicle.All(Game));
        manager.CanSpawnTrain(new() { trainProfile = TrainProfile.Get("timber") }, evaluateChance: false, out reason);
        Assert.Equal("route 0 is on cooldown", reason);
    }

    [Fact]
    public void Whoever_takes_the_train_away_opens_the_road()
    {
        CallTrain();
        Game.Run(8, 50);
        Assert.True(Crossing.IsClosed);
        // The parent is the whole train, so its cars vanish without ever leaving the crossing. It
        // has to notice that by itself and open.
        RailVehicle.All(Game).First().Thing.Parent!.Destroy();
        Game.Run(2);
        Assert.False(Crossing.IsClosed);
    }

    /// From the cab, in the plains, where nothing hides it. Only he who would see it appear waits longer.
    [Fact]
    public void Nobody_waits_for_a_train_that_begins_farther_away_than_it_has_to()
    {
        // The other region's rails have to go first, as route 0 is looked up below. The local
        // record hides the field of that name.
        region.Destroy();
        var record = RegionRecord.Get("WorldRegion3")!;
        Game.Add(new Thing(record.Id, Railway.Build(new(record))));
        var eye = Game.Add(new Thing("Eye", new Camera { FieldOfView = 61 }));
        Game.Run(.1);
        var rails = TrainRoutes.Instance!.Routes[0].Splines;
        foreach (var call in record.Rails.Crossings.SelectMany(static crossing => crossing.TrainTriggers ?? []))
        {
            float planned = (float)call.TrainStartsAt;
            (eye.WorldPosition, eye.WorldRotation) = (new((float)call.X, (float)call.Y + 2.5f, (float)call.Z), Turns.Of(0, (float)call.Heading));
            // Looking along the road he can't see the planned start, so it stays as it is.
            Assert.Equal(planned, HiddenStart.Of(Game, 0, planned, 0), .001f);
            // A start at 0 is already the beginning of the rails and can't move farther back.
            if (planned == 0) continue;
            // The planned start is a share of the whole length: .25 of 4000 m is 1000 m. With the
            // eye turned right at it, the train has to begin earlier.
            eye.WorldRotation = Turns.Looking(HiddenStart.At(rails, planned * rails.Sum(static rail => rail.Length)) - eye.WorldPosition);
            Assert.True(HiddenStart.Of(Game, 0, planned, 0) < planned - .01f);
        }
    }

    /// For whoever looks for a mistake there.
    [Fact]
    public void A_crossing_tells_who_came_and_went()
    {
        var known = Crossing.Thing.Get<TrainCrossingZone>()!;
        // A second zone on the same rails, with no crossings of its own. Its name sets its lines
        // apart from those of the real one.
        Game.Add(new Thing("Watch", new TrainCrossingZone { crossings = new(), rail = known.rail, railAt = known.railAt, debugLogs = true }));
        var lines = Game.Log.Lines = new();
        CallTrain();
        Game.Run(60, 50);
        string[] said = [.. Enumerable.Range(0, (int)lines.Next).Select(i => lines[i].Text).Where(static text => text.StartsWith("[TrainCrossingZone] Watch ", StringComparison.Ordinal))];
        int came = said.Count(static text => text.Contains("train part entered: "));
        // Each part writes one line as it enters and one as it leaves, and the opening adds a last
        // one. Three parts make 7 lines, and 7 / 2 drops the odd one to give 3.
        Assert.Equal((said.Length / 2, true), (came, came > 1));
        Assert.EndsWith(". Count=0", said[^2]);
        Assert.EndsWith(" opened crossings.", said[^1]);
    }

    [Fact]
    public void A_new_region_has_free_rails()
    {
        CallTrain();
        Game.Run(3, 50);
        // Destroyed with the train on its way. Neither that train nor a cooldown may hold up the
        // region loaded next.
        region.Destroy();
        Game.Run(.1);
        region = Load();
        Game.Run(.1);
        Assert.True(manager.CanSpawnTrain(new() { trainProfile = TrainProfile.Get("timber") }, evaluateChance: false, out var reason), reason);
    }

    /// Whose road bends before the rails has them at his side.
    [Fact]
    public void Who_stands_anywhere_before_a_closed_crossing_is_kept_by_it()
    {
        region.Destroy();
        Game.Add(new Region(record, RegionUse.Driven).NewLivingThing());
        var truck = Game.Add(VehicleFactory.BuildTruck(Content.Get<TruckData>("juniper")!, Layers.Player)).Get<VehicleController>()!;
        Game.Run(.1);
        var layout = new Layout(record);
        var arms = Game.Of<Halts>().All.OfType<BarrierArm>().Where(static arm => arm.GuardsRails).ToArray();
        // Without an arm the loop below would check nothing and the test would pass.
        Assert.NotEmpty(arms);
        foreach (var arm in arms)
        {
            var (at, ahead) = ((IHalt)arm).Lane;
            var (record, on, _) = layout.RoadBy(at);
            var road = layout.Roads[record.Id];
            double s = road.Nearest(at.X, at.Z).S;
            // 1 if the road's own direction is that of the lane, -1 if he drives against it.
            int way = Vector3.Dot(Vector3.Transform(Vector3.UnitZ, Turns.Of(0, (float)on.Heading)), ahead) > 0 ? 1 : -1;
            foreach (float back in (ReadOnlySpan<float>)[8, 22, 36])
            {
                // Goes back along the road and not straight, so bends count: from 100, 22 m back
                // is 78, or 122 against the road's direction. The truck is then put in its lane,
                // turned round if needed.
                var place = road.At(s - way * back);
                (truck.Thing.WorldPosition, truck.Thing.WorldRotation) = (place.Beside(way * 1.9), Turns.Of(0, (float)place.Heading + (way > 0 ? 0 : 180)));
                Assert.Equal(arm, Game.Of<Halts>().Before(truck));
            }
        }
    }
}
