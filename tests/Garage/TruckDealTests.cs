/*
 * Checks TruckGarageManager: trucks bought, moved between garages and given as presents, with the
 * wallet and the saved VehicleStateData as witnesses. Open adds the foundation, the garage
 * database and the manager, lets them run briefly, and only then sets the money and begins to
 * listen, so the list changes holds nothing from the start-up. StateOf reads a truck's fuel,
 * damage and position from the save. The last test needs no game and compares the catalogue with
 * the figures of the simulation.
 */
using Roadmirth.Game.Drive;
using Roadmirth.Game.Garage;
using Roadmirth.Game.Vehicle;

namespace Roadmirth.Tests;

/// Trucks bought, given and moved: truck and money always agree.
public sealed class TruckDealTests : GameTest
{
    const string westgate = "R1_WestgateGarage";
    /// <summary>
    /// The first and the last of the catalogue, which rises in price.
    /// </summary>
    static readonly TruckData cheap = TruckCatalogue.Get("vehicle_truck02")!, dear = TruckCatalogue.Get("vehicle_truck04")!;

    readonly List<TruckData?> changes = [];
    TruckGarageManager trucks = null!;
    static PlayerEconomyManager Wallet => PlayerEconomyManager.Instance!;

    /// With exactly this much money, or as it was saved.
    void Open(int? money = null)
    {
        FoundationObjects.AddTo(Game);
        Game.Add(new Thing("Garages", new GarageDatabase()));
        Game.Add(new Thing("Trucks", trucks = new TruckGarageManager()));
        Game.Run(.2);
        if (money is { } wanted) Wallet.AddMoney(wanted - Wallet.PlayerCurrentMoney, notify: false, playSound: false);
        trucks.OnActiveTruckChanged.Listen(trucks, changes.Add);
    }

    /// <summary>
    /// The result is null for a truck without a saved state, in spite of the mark at the end; the
    /// test with the power cuts compares it with null.
    /// </summary>
    static VehicleStateData StateOf(TruckData truck) => SaveSystem.GetRecord<VehicleStateData>(truck.truckId + TruckLocationSave.VehicleStateKeySuffix)!;

    [Fact]
    public void The_first_truck_is_driven_at_once_and_the_second_waits_in_the_next_slot()
    {
        Open(money: cheap.price + dear.price);
        Assert.True(trucks.ShouldShowFirstTruckPurchaseNotify());
        Assert.Same(cheap, trucks.GetCheapestPurchasableTruck());
        Assert.True(trucks.PurchaseTruckAndAssignToGarage(cheap, westgate));
        Assert.Equal([cheap], changes);
        Assert.Equal("tern", GarageDatabase.Instance!.GetNextTruck()!.vehicle);
        // A new truck starts with the full tank of its simulation and a paint smoothness of .8.
        Assert.Equal((Content.Get<Simulation.TruckData>(cheap.vehicle)!.TankLitres, .8f), (StateOf(cheap).fuel, StateOf(cheap).paintSmoothness));
        // The saved position is that of the first slot, raised by .35.
        Assert.Equal(trucks.GetGarageById(westgate)!.slots[0].position + new Vector3(0, .35f, 0), StateOf(cheap).position);

        Assert.True(trucks.PurchaseTruckAndAssignToGarage(dear, westgate));
        // The second purchase takes the rest of the money but adds no change: the first truck
        // stays the active one.
        Assert.Equal((0, cheap, 1), (Wallet.PlayerCurrentMoney, trucks.ActiveTruck, changes.Count));
        Assert.Equal(1, trucks.GetOwnedTruck(dear.truckId)!.garageSlotIndex);
        Assert.True(StateOf(dear).IsPose);
        Assert.Null(GarageDatabase.Instance!.GetNextTruck()); // of smaller ones nobody dreams
    }

    [Fact]
    public void What_stands_against_a_deal_is_told_in_its_order_and_costs_nothing()
    {
        // The services are in place before Open, so that the reports of failed purchases are
        // gathered from the start.
        var services = new LocalServices(Game);
        OutsideServices.Current = services;
        Open(money: cheap.price - 1);
        // Each call has several things against it, and only the first in the order may be named.
        // Here truck, garage and money are all wrong, and the truck is reported. Next the money is
        // one short and the garage unknown, and the money comes first. With the right sum only the
        // garage is left.
        Assert.False(trucks.PurchaseTruckAndAssignToGarage(null, "nowhere"));
        Assert.False(trucks.PurchaseTruckAndAssignToGarage(cheap, "nowhere"));
        Wallet.AddMoney(1, notify: false, playSound: false);
        Assert.False(trucks.PurchaseTruckAndAssignToGarage(cheap, "nowhere"));
        Assert.Equal(cheap.price, Wallet.PlayerCurrentMoney);
        Assert.True(trucks.PurchaseTruckAndAssignToGarage(cheap, westgate));
        // The wallet is empty and the garage unknown, but that he owns the truck already is told
        // before both.
        Assert.False(trucks.PurchaseTruckAndAssignToGarage(cheap, "nowhere"));
        Assert.Equal(["invalid_truck", "not_enough_money", "no_garage_space", "already_owned"],
            services.Reports.Where(report => report.StartsWith("truck_purchase_failed")).Select(report => report[(report.LastIndexOf('=') + 1)..]));
    }

    [Fact]
    public void After_a_power_cut_at_any_step_of_the_deal_truck_and_money_agree() => CutPowerAtEveryStep(
        () =>
        {
            // Writes the starting money to disk, so that even a cut at the first step finds it
            // there.
            Open(money: cheap.price);
            SaveSystem.SaveToDisk();
        },
        () => trucks.PurchaseTruckAndAssignToGarage(cheap, westgate),
        isWhole =>
        {
            Open();
            bool isOwned = trucks.IsOwned(cheap.truckId);
            Assert.Equal(isOwned ? 0 : cheap.price, Wallet.PlayerCurrentMoney);
            // The saved state has to come and go with the truck: neither a truck without a state
            // nor a state without a truck may be left.
            Assert.Equal(isOwned, StateOf(cheap) != null);
            Assert.True(isOwned || !isWhole);
        });

    [Fact]
    public void A_truck_that_moves_keeps_its_fuel_and_its_scars_also_when_it_only_begins_elsewhere()
    {
        Open(money: cheap.price);
        trucks.PurchaseTruckAndAssignToGarage(cheap, westgate);
        var worn = StateOf(cheap);
        (worn.fuel, worn.engineDamage) = (7, .4f);
        SaveSystem.SetRecord(cheap.truckId + TruckLocationSave.VehicleStateKeySuffix, worn);

        var other = GarageCatalogue.All.First(garage => garage.garageId != westgate);
        // The other garage is not his yet, so both ways of moving are refused, and the journey
        // also leaves a warning.
        Assert.False(trucks.AssignTruckToGarage(cheap.truckId, other.garageId));
        Assert.False(trucks.FastTravelActiveTruckToGarage(other));
        Assert.Contains(Game.Log.Warnings, text => text.Contains("Cannot fast travel to locked garage"));
        GarageDatabase.Instance!.SetGarageOwnedDebug(other.garageId, true);
        Assert.True(trucks.FastTravelActiveTruckToGarage(other));
        // The journey changes only where the truck begins, here its region. It still belongs to
        // the first garage until it is assigned to the other one.
        Assert.Equal((7, .4f, westgate), (StateOf(cheap).fuel, StateOf(cheap).engineDamage, trucks.GetOwnedTruck(cheap.truckId)!.garageId));
        Assert.True(TruckLocationSave.TryGetTruckRegion(cheap.truckId, out var region, out _));
        Assert.Equal(other.worldRegionId, region);

        Assert.True(trucks.AssignTruckToGarage(cheap.truckId, other.garageId));
        Assert.Equal((7, .4f, other.garageId), (StateOf(cheap).fuel, StateOf(cheap).engineDamage, trucks.GetOwnedTruck(cheap.truckId)!.garageId));
    }

    [Fact]
    public void A_present_finds_a_place_even_in_a_full_garage_and_comes_once()
    {
        Open();
        int places = trucks.GetGarageById(westgate)!.Capacity;
        // Fills each slot with a guest, so that no place is free for the present.
        for (int i = 0; i < places; i++) GarageDatabase.Instance!.GetData().ownedTrucks.Add(new() { truckId = $"guest{i}", garageId = westgate, garageSlotIndex = i });
        Assert.False(trucks.GrantTruckReward("nothing", makeActive: true, "quest", assignToStartingGarage: true));
        Assert.True(trucks.GrantTruckReward(dear.truckId, makeActive: false, "", assignToStartingGarage: true));
        var given = trucks.GetOwnedTruck(dear.truckId)!;
        // With no free slot the present still belongs to the garage, but with slot -1. It becomes
        // the active truck although this was not asked for, because he had none.
        Assert.Equal((westgate, -1, dear), (given.garageId, given.garageSlotIndex, trucks.ActiveTruck));
        Assert.True(StateOf(dear).IsPose);

        int writes = SaveSystem.DiskWriteCount;
        // A present he already has counts as given: the answer is true, but nothing is written to
        // disk and no second entry is added.
        Assert.True(trucks.GrantTruckReward(dear.truckId, makeActive: true, "", assignToStartingGarage: true));
        Assert.Equal((writes, places + 1), (SaveSystem.DiskWriteCount, GarageDatabase.Instance!.GetData().ownedTrucks.Count));
    }

    /// <summary>
    /// The comparison at the end drops equal figures and sorts the rest, so it holds only if each
    /// figure rises from truck to truck: 5, 5, 7 fails by its length and 5, 8, 7 by its order.
    /// </summary>
    [Fact]
    public void Screens_say_of_each_truck_what_its_physics_does()
    {
        Assert.Equal(["vehicle_truck02", "vehicle_truck03", "vehicle_truck01", "vehicle_truck06", "vehicle_truck04"], TruckCatalogue.All.Select(truck => truck.truckId));
        foreach (var truck in TruckCatalogue.All)
        {
            // Torque times engine speed times pi over 30,000 gives kilowatts: 2000 Nm at 1800
            // turns a minute make about 377. What is shown has to lie between .3 and 1.02 of the
            // real power.
            var (shown, real) = (truck.engineData!, Content.Get<Simulation.TruckData>(truck.vehicle)!);
            // In spite of its name directPowerHP holds kilowatts. Horsepower is in powerHP: 300
            // kilowatts are shown as about 402.
            Assert.Equal(real.Engine.Kilowatts, shown.directPowerHP);
            Assert.Equal(real.Engine.Kilowatts * 1.341f, shown.powerHP, 3f);
            // power is torque times speed: no engine has more than it would need at its limiter
            Assert.InRange(shown.torqueNm * shown.ratedRpm * MathF.PI / 30_000, real.Engine.Kilowatts * .3f, real.Engine.Kilowatts * 1.02f);
        }
        // each is better than the one before in all that he pays for
        foreach (var figure in new Func<TruckData, float>[] { truck => truck.price, truck => truck.maxTowWeightTons, truck => truck.engineData!.powerKW, truck => truck.engineData!.torqueNm })
            Assert.Equal(TruckCatalogue.All.Select(figure).Distinct().Order(), TruckCatalogue.All.Select(figure));
    }
}
