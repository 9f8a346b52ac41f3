/*
 * Opens the level-up popup with hand-made results and with previews from PlayerLevelManager, then
 * reads its canvas as a player would, through Hands. The hand-made results check how rewards are
 * summed, which are told, and that the accept and back keys close it. The previews need
 * FoundationObjects in the game first, as the level manager is reached through its Instance.
 */
using Roadmirth.Game.Garage;

namespace Roadmirth.Tests;

public sealed class LevelUpPopupTests : GameTest
{
    [Fact]
    public void Shows_what_a_level_brought_until_it_is_closed()
    {
        var popup = Game.Add(new LevelUpPopup());
        var hands = new Hands(popup.Canvas);
        popup.Open(null);
        Assert.False(popup.IsOpen);
        // Both sums are told as one, 1500 + 500 = $2,000. Two garages are unlocked as well, but
        // the name of the second must not show.
        popup.Open(new(2, " ", "") { rewards = { Money(1500), new(LevelRewardType.GarageUnlock, 0, "", ""), new(LevelRewardType.GarageUnlock, 0, "", "Second"), Money(500) } });
        hands.Wait(2);
        var shown = hands.Read(popup.Canvas.Top!);
        foreach (var text in (string[])["2", "New Level", "+ $2,000", "Garage Unlocked"]) Assert.Contains(text, shown);
        Assert.DoesNotContain("Second", shown);
        Assert.Empty(Inspector.Faults(popup.Canvas));
        hands.Press(Key.Accept);
        Assert.False(popup.IsOpen);
        // Without rewards no sum is told, not even $0.
        popup.Open(new(3, "Rookie Trucker", "truck"));
        hands.Wait(2);
        Assert.DoesNotContain("$", hands.Read(popup.Canvas.Top!));
        hands.Press(Key.Back);
        hands.Wait(1);
        Assert.Equal((false, null), (popup.IsOpen, popup.Canvas.Top));

        static LevelRewardGrant Money(int amount) => new(LevelRewardType.Money, amount, "", "Level Bonus");
    }

    /// A place for sale, a pet, a special job, and a title that is told only where it is new.
    [Theory]
    [InlineData(5, "For sale: Valley Fuel", "Rookie Trucker")]
    [InlineData(6, "Skilled Driver", "Valley Fuel")]
    [InlineData(10, "Domino waits by the road", "Skilled Driver")]
    [InlineData(26, "Special job: A hub off the night ship", "Road Veteran")]
    public void Names_what_a_level_opens(int level, string opens, string isOld)
    {
        FoundationObjects.AddTo(Game);
        var popup = Game.Add(new LevelUpPopup());
        popup.Open(PlayerLevelManager.Instance!.GetLevelUpRewardPreview(level));
        var shown = new Hands(popup.Canvas).Read(popup.Canvas.Top!);
        Assert.Contains(opens, shown);
        // At level 5 he is still the Rookie Trucker he was at level 1, so the title is no news.
        Assert.DoesNotContain(isOld, shown);
    }

    /// Else he looks for it among the loads for lent trucks, or buys one that is too small.
    [Theory, InlineData(null, true), InlineData("vehicle_truck01", true), InlineData("vehicle_truck06", false)]
    public void Who_has_no_truck_for_a_special_job_reads_which_one_it_takes(string? truck, bool needs)
    {
        FoundationObjects.AddTo(Game);
        // Saved before the GarageDatabase is added, so the truck is his by the time the preview is
        // made. With null he owns none.
        if (truck != null) GivenTruck.Save(truck);
        Game.Add(new GarageDatabase());
        var popup = Game.Add(new LevelUpPopup());
        popup.Open(PlayerLevelManager.Instance!.GetLevelUpRewardPreview(26));
        Assert.Equal(needs, new Hands(popup.Canvas).Read(popup.Canvas.Top!).Contains("Needs: Heron"));
    }
}
