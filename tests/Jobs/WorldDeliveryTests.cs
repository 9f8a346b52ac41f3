using Roadmirth.Game.Drive;
using Roadmirth.Game.Garage;
using Roadmirth.Game.Jobs;
using Roadmirth.Game.Navigation;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;

namespace Roadmirth.Tests;

/// Jobs that join two ends of the world. Somebody carries the rig from post to post.
public sealed class WorldDeliveryTests : WorldTest
{
    JobRuntimeHandler Jobs => JobRuntimeHandler.Instance!;
    RouteDistanceTracker Distance => Game.Find<RouteDistanceTracker>()!;
    TrailerSpawner Trailers => Game.Find<TrailerSpawner>()!;
    TrailerLoadAndDelivery Destination => JobSpawnPointDatabase.Instance!.GetHandlerForArea(Jobs.ActiveJobData!.destinationLocationID)!;

    void Begin(string from, string to)
    {
        Menu();
        Jobs.StartQuickJob(new()
        {
            quickJobID = "far", cargoDetailID = "planks", cargoType = CargoType.Planks, cargoDisplayName = "Planks", cargoWeightTons = 12, payout = 5000, useManualXP = true,
            originLocationID = from, destinationLocationID = to, totalDistanceKm = DistanceEstimator.Estimate(from, to), truckID = "heron",
        });
        RunUntil(() => IsDriving && !LoadingManager.Instance!.LoaderUI.IsShown);
        Game.Run(1);
    }

    /// The power fails, and the player takes his job up again.
    void Restart()
    {
        SaveSystem.SaveToDisk();
        var folder = Disk.With(((MemoryFolder)Game.Folder).Files);
        Game.Dispose();
        Assert.Empty(Game.Log.Errors);
        Game = new() { Folder = folder };
        Drive();
        Game.Run(1);
    }

    [Fact]
    public void A_delivery_through_the_whole_world_with_a_restart_in_each_region_is_paid()
    {
        Begin("Area_Northfield_Sawmill", "Area_Kettlerock_Refinery");
        Couple(Trailers.CurrentTrailer!);
        float before = float.MaxValue;
        foreach (string border in (ReadOnlySpan<string>)["R1_East", "R2_East", "R3_East"])
        {
            Restart();
            Assert.True(Truck.Hitch!.IsAttached, border);
            Assert.Null(Destination.currentDeliveryMarker);
            const float skips = .95f; // borders take him over a part of the way
            // what is left to drive, in the kilometres of the offer
            float left = Distance.currentDistance / 1000, line = Vector3.Distance(Truck.Body.Position, Destination.Thing.WorldPosition) / 1000 * WorldScale.Factor;
            Assert.InRange(left, line * skips, Math.Min(before, Jobs.ActiveJobData!.totalDistanceKm * 1.1f));
            before = left;
            Cross(border);
        }
        var bay = Destination.currentDeliveryMarker!.Down<TrailerParkingZone>()!.Thing;
        var beacon = Destination.currentDeliveryMarker!.Down<DeliveryParkingBeaconFade>()!;
        beacon.SetDistanceTarget(Game.Add(new Thing("Cab") { Position = bay.ToWorld(new(0, 0, 20)) }));
        Assert.True(beacon.Sign.Active);
        int money = PlayerEconomyManager.Instance!.PlayerCurrentMoney;
        Carry(Trailers.CurrentTrailer!, bay.WorldPosition, bay.WorldRotation);
        Game.Run(1);
        Assert.False(beacon.Sign.Active); // it would stick out of the load
        RunUntil(() => !Jobs.HasActiveJob);
        Assert.Equal(money + 5000 + 750 + QuestPay, PlayerEconomyManager.Instance.PlayerCurrentMoney);
    }

    [Fact]
    public void Whoever_leaves_his_way_reads_at_once_how_far_the_new_one_is()
    {
        Begin("Area_Northfield_Sawmill", "Area_Kettlerock_Refinery");
        Couple(Trailers.CurrentTrailer!);
        Game.Run(2);
        var map = Simulation.RoadNavigator.Instance!;
        foreach (int turn in (ReadOnlySpan<int>)[180, 0])
        {
            Vector3[] lane = [.. map.LaneBeside(Truck.Body.Position, Truck.Thing.Forward, 0, 500)];
            Game.Find<VehicleRecoveryManager>()!.ResetPositionToPose(lane[^1], Turns.Looking(lane[^1] - lane[^5]) * Turns.Of(0, turn));
            Game.Run(2);
            Assert.Equal(map.Metres.Now, Distance.currentDistance / WorldScale.Factor, 1f);
        }
    }

    [Fact]
    public void A_trailer_waits_in_its_region_until_somebody_comes_and_its_bay_is_only_there_with_its_ground()
    {
        Drive();
        Assert.True(Jobs.StartWorldJob(new()
        {
            jobID = "world", cargoDetailID = "planks", cargoType = CargoType.Planks, cargoWeightTons = 12, payout = 5000, totalDistanceKm = 100,
            originLocationID = "Area_Saltmere_Port", destinationLocationID = "Area_Northfield_Market",
        }));
        Game.Run(2);
        Assert.Null(Trailers.CurrentTrailer);
        Assert.True(GamePlayManager.Instance!.TryGetWaitingTrailerPosition(out var waits));
        var place = WorldFrame.root!.ToLocal(waits);
        Assert.NotNull(Destination.currentDeliveryMarker);
        Cross("R1_East");
        Assert.Null(Destination.currentDeliveryMarker);
        Couple(Trailers.CurrentTrailer!);
        Assert.InRange(Vector3.Distance(place, WorldFrame.root.ToLocal(Trailers.CurrentTrailer!.WorldPosition)), 0, 100);
        Cross("R2_West");
        Assert.NotNull(Destination.currentDeliveryMarker);
        Assert.True(Truck.Hitch!.IsAttached);
    }

    /// Its trailer isn't there yet when he goes on across the border, or home.
    [Theory, InlineData(true, .2), InlineData(false, .7), InlineData(false, .2)]
    public void Who_takes_a_job_and_leaves_at_once_keeps_it(bool crosses, double after)
    {
        Drive();
        Assert.True(Jobs.StartWorldJob(new()
        {
            jobID = "world", cargoDetailID = "planks", cargoType = CargoType.Planks, cargoWeightTons = 12, payout = 5000, totalDistanceKm = 100,
            originLocationID = "Area_Northfield_Sawmill", destinationLocationID = "Area_Saltmere_Port",
        }));
        Game.Run(after);
        if (crosses) Cross("R1_East");
        else BackToMenu();
        Assert.True(Jobs.HasActiveJob);
        if (crosses) Cross("R2_West");
        else Go();
        Couple(Trailers.CurrentTrailer!);
        Assert.True(GamePlayManager.Instance!.IsJobActive);
    }

    [Fact]
    public void Nobody_gets_a_trailer_where_he_stands_himself()
    {
        Drive();
        var yard = JobSpawnPointDatabase.Instance!.GetHandlerForArea("Area_Northfield_Sawmill")!;
        var taken = yard.trailerSpawnPoints[0].point;
        Game.Find<VehicleRecoveryManager>()!.ResetPositionToPose(taken.WorldPosition - taken.Forward * 5, taken.WorldRotation);
        Game.Run(1);
        var drawn = Enumerable.Range(0, 40).Select(_ => yard.GetTrailerSpawnPoint(yard.trailerSpawnPoints[0].difficulty)).Distinct().ToList();
        Assert.NotEmpty(drawn);
        Assert.DoesNotContain(taken, drawn);
    }

    /// He has let it go, or it had made room for a job that ended in its place.
    [Theory, InlineData(true), InlineData(false)]
    public void Who_stood_without_a_trailer_comes_back_without_one(bool isThere)
    {
        DriveWithTrailer();
        var trailer = Truck.Hitch!.Trailer!.Thing;
        Press(Scan.T);
        Game.Run(2);
        Assert.False(Truck.Hitch.IsAttached);
        SaveSystem.SaveToDisk();
        if (!isThere) trailer.Destroy();
        BackToMenu();
        Go();
        Game.Run(2);
        Assert.False(Truck.Hitch!.IsAttached);
        var others = new List<Trailer>();
        Game.All(others);
        Assert.Equal(8, others.Count);
    }

    [Fact]
    public void Who_takes_a_job_with_a_trailer_on_his_hook_finds_it_there_again()
    {
        DriveWithTrailer();
        string towed = Truck.Hitch!.Trailer!.Thing.Name;
        Assert.True(Jobs.StartWorldJob(new()
        {
            jobID = "world", cargoDetailID = "planks", cargoType = CargoType.Planks, cargoWeightTons = 12, payout = 5000, totalDistanceKm = 100,
            originLocationID = "Area_Saltmere_Port", destinationLocationID = "Area_Northfield_Market",
        }));
        Game.Run(2);
        BackToMenu();
        Go();
        Game.Run(2);
        Assert.Equal(towed, Truck.Hitch!.Trailer?.Thing.Name);
        var all = new List<Trailer>();
        Game.All(all);
        Assert.Single(all); // the others make room for the job's
    }

    [Fact]
    public void A_truck_keeps_its_trailer_while_he_drives_another()
    {
        DriveWithTrailer();
        string first = Handle.vehicleID;
        foreach (string truck in (ReadOnlySpan<string>)["vehicle_truck02", first])
        {
            BackToMenu();
            var garage = GarageDatabase.Instance!.GetData();
            if (truck != first) garage.ownedTrucks.Add(new() { truckId = truck, garageId = garage.ownedGarages[0].garageId, garageSlotIndex = garage.ownedTrucks[0].garageSlotIndex + 1 });
            garage.activeTruckId = truck;
            SaveSystem.SetRecord(GarageDatabase.SAVE_KEY, garage);
            SaveSystem.SaveToDisk();
            NextDay();
            Game.Run(2);
            Assert.Equal((truck, truck == first), (Handle.vehicleID, Truck.Hitch!.IsAttached));
        }
    }
}
