/*
 * Checks GarageDatabase, which keeps the owned garages and trucks: what a new player gets, how
 * damaged or incomplete records are read, and how garages are bought, filled and given up. Start
 * adds a database to the game. NextDay restarts on the same folder and starts again, so what it
 * returns has been read from the saved record. The earlier database belongs to the game before the
 * restart, so the tests go on with the returned one.
 */
using Roadmirth.Game.Garage;

namespace Roadmirth.Tests;

/// What the player owns, and that it is never lost.
public sealed class OwnershipTests : GameTest
{
    const string westgate = "R1_WestgateGarage";

    /// <summary>
    /// Slot 5 stands before slot 2 on purpose: filling in the order of the list can then be told
    /// from filling by number.
    /// </summary>
    static readonly GarageDefinitionSO shed = new("shed")
    {
        worldRegionId = "WorldRegion2", purchaseCost = 500, slots = [new(5, new(10, 1, 0), new(0, 90, 0)), new(2, new(20, 1, 0), default)],
    };

    GarageDatabase Start(string startingGarage = westgate)
    {
        FoundationObjects.AddTo(Game);
        var database = new GarageDatabase { startingOwnedGarageId = startingGarage };
        Game.Add(new Thing("Garage", database));
        Game.Frame(1 / 60d);
        return database;
    }

    GarageDatabase NextDay()
    {
        Restart(Game.Folder);
        return Start();
    }

    [Fact]
    public void A_new_player_has_a_garage_and_no_truck()
    {
        Start();
        // The starting garage is already in the record after one frame, without any purchase or
        // call to save.
        Assert.Equal("""{"activeTruckId":"","ownedTrucks":[],"ownedGarages":[{"garageId":"R1_WestgateGarage"}]}""",
            SaveSystem.GetString(GarageDatabase.SAVE_KEY));
    }

    [Fact]
    public void A_starting_garage_that_does_not_exist_is_told_and_not_given()
    {
        Assert.Empty(Start("nowhere").GetData().ownedGarages);
        Assert.Contains(Game.Log.Warnings, text => text.Contains("Starting garage 'nowhere' is not registered"));
    }

    /// <summary>
    /// Three kinds of damage: a number where a list belongs, text that is no JSON, and good JSON of
    /// the wrong shape.
    /// </summary>
    [Theory, InlineData("{\"ownedTrucks\":7}"), InlineData("Ƞ#{"), InlineData("[]")]
    public void A_damaged_record_can_still_be_recovered_after_the_next_purchase(string damaged)
    {
        Start();
        SaveSystem.SetString(GarageDatabase.SAVE_KEY, damaged);
        SaveSystem.SaveToDisk();

        var database = NextDay();
        // The unreadable record counts as none, so he gets the starting garage again. The purchase
        // below then writes a new record under the same key, which would destroy the old text if
        // it were not kept elsewhere.
        Assert.True(database.IsGarageOwned(westgate));
        database.RegisterGarages([shed]);
        Assert.True(database.BuyGarage("shed"));

        database = NextDay();
        Assert.True(database.IsGarageOwned("shed"));
        Assert.Equal(damaged, SaveSystem.GetString(GarageDatabase.SAVE_KEY + "_unreadable"));
    }

    [Fact]
    public void Holes_in_a_record_do_no_harm()
    {
        Start();
        // The empty entry is dropped, the missing slot becomes -1 and the missing list becomes an
        // empty one. The record counts as read, so no starting garage is given.
        SaveSystem.SetString(GarageDatabase.SAVE_KEY, """{"ownedTrucks":[null,{"truckId":"a"}],"ownedGarages":null}""");
        var data = NextDay().GetData();
        Assert.Equal("a", Assert.Single(data.ownedTrucks).truckId);
        Assert.Equal(-1, data.ownedTrucks[0].garageSlotIndex);
        Assert.Empty(data.ownedGarages);
    }

    [Fact]
    public void A_garage_costs_its_price_and_gives_its_slots_in_their_order()
    {
        var (database, wallet) = (Start(), PlayerEconomyManager.Instance!);
        int changes = 0;
        database.OnGarageOwnershipChanged.Listen(database, () => changes++);
        // Registering the same garage twice adds it once.
        database.RegisterGarages([shed, shed]);
        Assert.Equal(GarageCatalogue.All.Count + 1, database.GetAllGarages().Count);

        // This leaves 499, one less than the price of 500. The next coin makes the purchase
        // possible and leaves nothing.
        wallet.SpendMoney(wallet.PlayerCurrentMoney - 499, notify: false);
        Assert.False(database.BuyGarage("shed"));
        wallet.AddMoney(1, notify: false, playSound: false);
        Assert.True(database.BuyGarage("shed"));
        Assert.Equal((0, 1), (wallet.PlayerCurrentMoney, changes));
        Assert.False(database.BuyGarage("shed"));

        var trucks = database.GetData().ownedTrucks;
        trucks.Add(new() { truckId = "guest", garageId = "shed" }); // in no slot
        // A truck without a slot index takes no place: slot 5 is still free, and the guest is
        // missing from the used count of 2 below.
        Assert.Equal((true, 5), (database.TryGetFirstFreeSlot("shed", out int slot), slot));
        trucks.Add(new() { truckId = "b", garageId = "shed", garageSlotIndex = 5 });
        Assert.Equal((true, 2), (database.TryGetFirstFreeSlot("shed", out slot), slot));
        trucks.Add(new() { truckId = "c", garageId = "shed", garageSlotIndex = 2 });
        Assert.Equal((false, -1), (database.TryGetFirstFreeSlot("shed", out slot), slot));
        Assert.Equal(2, database.GetUsedSlotCount("shed"));

        Assert.True(database.DisownGarage("shed"));
        database = NextDay();
        // The first truck is the guest, which had no slot. The two that stood in slots come back
        // with neither garage nor slot, but they are still his.
        Assert.All(database.GetData().ownedTrucks.Skip(1), truck => Assert.Equal(("", -1), (truck.garageId, truck.garageSlotIndex)));
        Assert.False(database.IsGarageOwned("shed"));
    }

    [Fact]
    public void Another_database_hands_its_garages_over_and_goes()
    {
        var first = Start();
        // The later database brings a garage that the first does not know. After one frame the
        // first has that same object, and the second is gone.
        var second = Game.Add(new Thing("Later", new GarageDatabase { allGarages = [shed] }));
        Game.Frame(1 / 60d);
        Assert.Same(first, GarageDatabase.Instance);
        Assert.Same(shed, first.GetGarageById("shed"));
        Assert.Null(second.IfAlive);
    }
}
