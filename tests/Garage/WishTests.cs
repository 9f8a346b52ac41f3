using Roadmirth.Game.Garage;
using Roadmirth.Game.Monetization;

namespace Roadmirth.Tests;

/// After each delivery somebody reads what he drives for, from his first load to long after his last truck.
public sealed class WishTests : GameTest
{
    const string dumpling = "vehicle_truck02", tern = "vehicle_truck03", anvil = "vehicle_truck04";

    [Theory]
    [InlineData(1, 9_000, 1_400, dumpling)]
    [InlineData(4, 20_000, 5_000, tern, dumpling)] // no property at his level
    [InlineData(5, 12_000, 5_000, "R1_PropertyPump", dumpling)]
    [InlineData(5, 20_000, 5_000, "R1_PropertyPump", dumpling)] // just now it was enough
    [InlineData(5, 30_000, 5_000, tern, dumpling)] // he has read of the other one
    [InlineData(9, 30_000, 5_000, "R2_Garage", dumpling, tern)] // full up
    [InlineData(50, 9_000_000, 5_000, "first-load", anvil)]
    public void Whoever_has_delivered_reads_what_he_drives_for(int level, int money, int earned, string wish, params string[] trucks)
    {
        FoundationObjects.AddTo(Game);
        Game.Add(new Thing("Garages", new GarageDatabase(), new PropertySystemBootstrap(), new QuestManager()));
        Game.Run(.2);
        PlayerDataManager.Instance!.PlayerData.profile.currentLevel = level;
        PlayerEconomyManager.Instance!.AddMoney(money - PlayerEconomyManager.Instance.PlayerCurrentMoney, notify: false, playSound: false);
        var (halls, slot) = (GarageDatabase.Instance!, 0);
        foreach (string truck in trucks) halls.GetData().ownedTrucks.Add(new() { truckId = truck, garageId = GarageCatalogue.StartingGarageId, garageSlotIndex = slot++ });
        Assert.Equal(wish, Wish.After(earned)!.Value.Id);
    }
}
