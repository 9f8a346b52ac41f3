/*
 * Pins down the sums that a price manager charges and the moments when a recovery watch offers
 * help. The price tests share one table of areas, built by With, while the watch is fed its half
 * seconds by hand and needs no running game.
 */
using Roadmirth.Game.Drive;

namespace Roadmirth.Tests;

/// What help costs, and when it is offered.
public sealed class UpkeepTests : GameTest
{
    /// <summary>
    /// "Dear" is there twice and the first one counts; a null or unknown area gets a factor of 1,
    /// not the 9 of the entry without a name.
    /// </summary>
    WorldPriceManager With(int baseCost, int perKm, int most) => Game.Add(new WorldPriceManager
    {
        priceConfig = new(baseCost, perKm, most, 100, 4000, 0, 0, 0, [new("", 9, 9, 9), new("Dear", 2, 30, 1.5f), new("Dear", 1, 1, 1)]),
    });

    /// <summary>
    /// Base plus distance, times the area's factor, and only then the cap: (200 + 50 × 12.4) × 1.5
    /// = 1230, which a cap of 1000 still cuts. Halves go to the even number, so 7.5 costs 8 and 2.5
    /// costs 2.
    /// </summary>
    [Theory]
    [InlineData(200, 50, 1000, 12.4, null, 820)]
    [InlineData(200, 50, 1000, 40, null, 1000)]
    [InlineData(200, 50, 100, 0, "Nowhere", 100)]
    [InlineData(0, 3, 1000, 2.5, null, 8)]
    [InlineData(0, 1, 1000, 2.5, null, 2)]
    [InlineData(200, 50, 1000, 12.4, "Dear", 1000)]
    [InlineData(200, 50, 2000, 12.4, "Dear", 1230)]
    public void A_tow(int baseCost, int perKm, int most, float km, string? area, int cost) =>
        Assert.Equal(cost, With(baseCost, perKm, most).GetRecoveryCost(km, area));

    /// <summary>
    /// Damage is held between 0 and 1 first, so 1.3 costs 100 + 4000; the area's factor covers the
    /// fixed part too, (100 + 2000) × 1.5 = 3150.
    /// </summary>
    [Theory]
    [InlineData(1.3f, null, 4100), InlineData(-.2f, null, 100), InlineData(.5f, "Dear", 3150)]
    public void A_repair(float damage, string? area, int cost) => Assert.Equal(cost, With(0, 0, 0).GetRepairCost(damage, area));

    [Fact]
    public void Fuel_and_tolls()
    {
        var prices = With(0, 0, 0);
        Assert.Equal((2, 30, 1, 1), (prices.GetFuelPrice("Dear"), prices.GetTollPrice("Dear"), prices.GetFuelPrice("Nowhere"), prices.GetTollPrice(null)));
    }

    /// Each sign is half a second: . drives, - stands, f lies on its side, s is stuck, v has no ground.
    [Theory]
    [InlineData("fffffff", RecoveryPopupReason.None)]
    [InlineData("ffffffff", RecoveryPopupReason.Flipped)]
    [InlineData("ffffffff.", RecoveryPopupReason.None)]
    [InlineData("fffff.ffffff", RecoveryPopupReason.None)]
    [InlineData("sssssssssssssss", RecoveryPopupReason.None)]
    [InlineData("ssssssssssssssss", RecoveryPopupReason.Stuck)]
    [InlineData("ssssss--ssssss..ssss", RecoveryPopupReason.Stuck)]
    [InlineData("ssssssssssssss....ss", RecoveryPopupReason.None)]
    [InlineData("ssssssssssssssss...", RecoveryPopupReason.Stuck)]
    [InlineData("ssssssssssssssss...s...", RecoveryPopupReason.Stuck)]
    [InlineData("ssssssssssssssss....", RecoveryPopupReason.None)]
    [InlineData("ssssssssssssssss-----------..", RecoveryPopupReason.Stuck)]
    [InlineData("vvvvv", RecoveryPopupReason.None)]
    [InlineData("vvvvvv", RecoveryPopupReason.NoGround)]
    [InlineData("vvvvvv.", RecoveryPopupReason.None)]
    public void Help_is_offered(string happens, RecoveryPopupReason reason)
    {
        var watch = new RecoveryWatch();
        // It takes 4 s on its side, 8 s stuck or 3 s without ground. One sign of driving ends the
        // first and the last, but being stuck ends only after 2 s of driving in a row, which
        // another stuck sign starts afresh; standing doesn't clear it.
        foreach (char now in happens) watch.Look(.5f, now != 'v', now == 'f', now == 's', now == '.');
        Assert.Equal(reason, watch.Reason);
    }
}
