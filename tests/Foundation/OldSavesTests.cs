using Roadmirth.Game.Companions;
using Roadmirth.Game.Garage;

namespace Roadmirth.Tests;

/// Games that earlier versions saved, each by its own hand. Nothing that was in them may be missing.
public sealed class OldSavesTests : DriveTest
{
    /// The day and hour of a version; its player's money, how many trucks he had, whether a dog was his.
    [Theory]
    [InlineData("23-08", 855_000, 1, false)]
    [InlineData("23-12", 855_000, 1, false)]
    [InlineData("23-19", 855_000, 1, false)]
    [InlineData("24-00", 855_000, 1, false)]
    [InlineData("24-06", 855_000, 1, false)]
    [InlineData("24-08", 558_800, 4, false)]
    [InlineData("24-09", 860_000, 1, false)]
    [InlineData("24-15", 558_800, 4, true)]
    public void An_old_save_opens_with_everything_in_it(string version, int money, int trucks, bool hasDog)
    {
        using var file = GetType().Assembly.GetManifestResourceStream($"Roadmirth.Tests.Foundation.Saves.2026-12-{version}.bin")!;
        var (bytes, disk) = (new byte[file.Length], new MemoryFolder());
        file.ReadExactly(bytes);
        disk.Files["Profile.bin"] = bytes;
        Game.Dispose();
        Game = new() { Folder = disk };
        Menu();
        Game.Run(1);
        Assert.True(Notices.IsEmpty);
        var own = GarageDatabase.Instance!.GetData();
        Assert.Equal((money, 700, trucks), (PlayerEconomyManager.Instance!.PlayerCurrentMoney, PlayerDataManager.Instance!.PlayerData.profile.currentXP, own.ownedTrucks.Count));
        Assert.Equal(["R1_WestgateGarage", "R2_Garage"], own.ownedGarages.Select(static garage => garage.garageId));
        Assert.Equal(hasDog, CompanionManager.IsEquipped("dog_shepherd") && CompanionManager.GetName("dog_shepherd") == "Bo");
        Go();
        Assert.True(IsDriving);
    }
}
