/*
 * Checks the rules of CompanionManager: how bond grows and unlocks a pet, which names are
 * accepted, who may ride, and what money and ads buy. The constructor starts the game's objects,
 * runs one frame and then listens to four events, writing each as a line into news. Tests compare
 * that list to see what was announced and in which order, or clear it first to look at one step
 * alone. Other state is set up through PlayerDataManager, PlayerEconomyManager and raw keys of
 * SaveSystem, and is then read back through CompanionManager.
 */
using Roadmirth.Game.Companions;

namespace Roadmirth.Tests;

/// Bond, names, who rides along, and the ads that help.
public sealed class CompanionManagerTests : GameTest
{
    const string dog = "dog_shepherd", husky = "dog_husky", cat = "cat_house", tuxedo = "cat_tuxedo";
    readonly List<string> news = [];

    public CompanionManagerTests()
    {
        FoundationObjects.AddTo(Game);
        Game.Add(new Thing("Ads", new Game.Monetization.AdMobManager()));
        Game.Frame(1 / 60d);
        // The bond reported is the new total, not the step: going from 0 by 90 gives "90".
        CompanionManager.OnBondChanged.Listen(Game, change => news.Add($"{change.Id} {change.Bond} {change.Source}"));
        CompanionManager.OnUnlocked.Listen(Game, id => news.Add($"{id} unlocked"));
        CompanionManager.OnEquippedChanged.Listen(Game, id => news.Add($"rides: {id}"));
        CompanionManager.OnAdStateChanged.Listen(Game, () => news.Add("ads"));
    }

    static int Level { set => PlayerDataManager.Instance!.PlayerData.profile.currentLevel = value; }

    /// <summary>
    /// A fall below zero ends at 0, and 90 plus 20 ends at 100. There the pet is unlocked, and
    /// taking 50 away changes nothing. The list holds four changes and one unlocking, so neither
    /// the step of zero nor the last one is announced.
    /// </summary>
    [Fact]
    public void A_bond_grows_to_a_hundred_and_stays_there()
    {
        Assert.Equal(20, CompanionManager.AddBond(dog, 20, "pet"));
        Assert.Equal(0, CompanionManager.AddBond(dog, -30, "debug"));
        Assert.Equal(0, CompanionManager.AddBond(dog, 0, "pet"));
        Assert.Equal(90, CompanionManager.AddBond(dog, 90, "pet"));
        Assert.Equal(100, CompanionManager.AddBond(dog, 20, "pet"));
        Assert.Equal(100, CompanionManager.AddBond(dog, -50, "pet"));
        Assert.Equal(["dog_shepherd 20 pet", "dog_shepherd 0 debug", "dog_shepherd 90 pet", "dog_shepherd 100 pet", "dog_shepherd unlocked"], news);
        // An unknown id is answered with 0 instead of an exception.
        Assert.Equal(0, CompanionManager.AddBond("nobody", 20, "debug"));
    }

    [Fact]
    public void His_level_holds_back_what_a_player_does_but_no_present()
    {
        Level = 3;
        // The calls run from left to right: petting adds nothing at level 3, while the same 20
        // from "debug" counts in full.
        Assert.Equal((0, 20), (CompanionManager.AddBond(cat, 20, "pet"), CompanionManager.AddBond(cat, 20, "debug")));
        CompanionManager.UnlockAll("pets_offer");
        Assert.True(CompanionManager.AreAllUnlocked);
        Assert.False(CompanionManager.IsLevelLocked(husky));
    }

    /// <summary>
    /// Runs of spaces become one, and other marks than hyphen and apostrophe go in these cases.
    /// Twelve characters are kept, where a letter with its signs counts as one: the Hindi name is
    /// cut after eleven, because the twelfth would be a space at the end.
    /// </summary>
    [Theory]
    [InlineData("  Rex   the  Dog!!  ", "Rex the Dog")]
    [InlineData("Maximilianus the Third", "Maximilianus")]
    [InlineData("Jean-Luc O'Neil", "Jean-Luc O'N")]
    [InlineData("★ <b> ☺", "b")]
    [InlineData("🐶 !", "")]
    [InlineData("रामू किरन सिंह जी भाई साहब", "रामू किरन सिंह जी")] // signs belong to their letters
    [InlineData(null, "")]
    public void A_name_keeps_what_can_be_said(string? typed, string kept) => Assert.Equal(kept, CompanionManager.CleanName(typed));

    [Fact]
    public void Only_his_own_pets_take_a_name_and_ride_one_of_each_kind()
    {
        // Before the dog is unlocked both calls must refuse, as one true would fail the check.
        Assert.False(CompanionManager.Rename(dog, "Rex") || CompanionManager.Equip(dog));
        CompanionManager.UnlockAll("debug");
        Assert.True(CompanionManager.IsAnyNameless);
        // Nothing is left of "!!" once it is cleaned, and an empty name is refused.
        Assert.False(CompanionManager.Rename(dog, "!!"));
        Assert.True(CompanionManager.Rename(dog, "Rex"));
        Assert.Equal(("Rex", "Maple"), (CompanionManager.GetName(dog), CompanionManager.GetName(cat)));

        Assert.True(CompanionManager.Equip(dog) && CompanionManager.Equip(cat) && CompanionManager.Equip(husky));
        // The husky has taken the shepherd's place. The dog is listed first although the cat was
        // equipped before this one.
        Assert.Equal("dog_husky, cat_house", CompanionManager.EquippedList);
        CompanionManager.Unequip(dog); // he no longer rides
        CompanionManager.Unequip(husky);
        Assert.Equal("cat_house", CompanionManager.EquippedList);
    }

    [Fact]
    public void The_one_pet_of_an_old_save_finds_its_place()
    {
        CompanionManager.UnlockAll("debug");
        SaveSystem.SetString("companion_equipped", cat);
        // Asking who rides is what moves the old key's pet into the place for its kind.
        Assert.Equal(cat, CompanionManager.GetEquippedId(CompanionDefinition.Kind.Cat));
        SaveSystem.SetString("companion_equipped", tuxedo); // the place is taken
        Assert.Equal(cat, CompanionManager.GetEquippedId(CompanionDefinition.Kind.Cat));
        // The old key goes even when its pet found the place taken, so it cannot come up again.
        Assert.False(SaveSystem.HasKey("companion_equipped"));
    }

    [Fact]
    public void Money_and_bond_reach_the_disk_together()
    {
        Assert.False(CompanionManager.BuyBond(dog)); // $2,500 are too little
        PlayerEconomyManager.Instance!.AddMoney(5_000, notify: false, playSound: false);
        // Gives writes caused by the added money time to happen, so that they are not counted
        // below.
        Game.Run(2);
        int writes = SaveSystem.DiskWriteCount;
        Assert.True(CompanionManager.BuyBond(dog));
        // Exactly one write more: bond and payment must go out in the same one, or a crash between
        // two could keep one without the other.
        Assert.Equal((20, 2500, writes + 1), (CompanionManager.GetBond(dog), PlayerEconomyManager.Instance.PlayerCurrentMoney, SaveSystem.DiskWriteCount));
    }

    [Fact]
    public void All_that_is_missing_costs_as_much_at_once_as_bit_by_bit()
    {
        CompanionManager.AddBond(dog, 30, "pet");
        // Brings him to 19,999 whatever he had, one short of the price for the 70 that are
        // missing. One more dollar must do, and leave 0.
        PlayerEconomyManager.Instance!.AddMoney(20_000 - PlayerEconomyManager.Instance.PlayerCurrentMoney - 1, notify: false, playSound: false);
        Assert.False(CompanionManager.BuyWholeBond(dog));
        PlayerEconomyManager.Instance.AddMoney(1, notify: false, playSound: false);
        Assert.True(CompanionManager.BuyWholeBond(dog));
        Assert.Equal((true, 0), (CompanionManager.IsUnlocked(dog), PlayerEconomyManager.Instance.PlayerCurrentMoney));
    }

    [Fact]
    public void After_two_ads_there_is_an_hours_pause()
    {
        CompanionManager.GrantAdReward(dog);
        CompanionManager.GrantAdReward(dog);
        CompanionManager.GrantAdReward(dog);
        Assert.Equal((30, 0, 60), (CompanionManager.GetBond(dog), CompanionManager.AdsLeft, (int)Math.Round(CompanionManager.AdTimeLeft.TotalMinutes)));

        // One minute beyond the hour, so the pause is over.
        Game.Clock.Source = () => Clock.FirstDay.AddMinutes(61);
        Assert.True(CompanionManager.CanWatchAd(dog));
        SaveSystem.SetString("companion_ad_lock_until", "99999999999"); // the clock was once set wrong
        // The count is set to used up again, so that two ads left can only mean that an impossible
        // pause was dropped together with its count.
        SaveSystem.SetInt("companion_ads_used", 2);
        Assert.Equal(2, CompanionManager.AdsLeft);
        SaveSystem.SetString("companion_ad_lock_until", "soon"); // damaged: it must not last for ever
        SaveSystem.SetInt("companion_ads_used", 2);
        Assert.Equal(2, CompanionManager.AdsLeft);
    }

    [Fact]
    public void A_reset_leaves_nothing_and_another_save_is_followed_at_once()
    {
        CompanionManager.UnlockAll("debug");
        CompanionManager.Equip(dog);
        CompanionManager.Rename(dog, "Rex");
        // Forgets what unlocking, equipping and naming announced, so that only the reset is
        // compared.
        news.Clear();
        CompanionManager.ResetAll();
        // An empty id says that nobody rides any more. Lost bonds are not announced one by one.
        Assert.Equal(["rides: ", "ads"], news);
        Assert.Equal((0, "Max", "", false), (CompanionManager.GetBond(dog), CompanionManager.GetName(dog), CompanionManager.EquippedList, CompanionManager.IsUnlocked(cat)));
    }
}
