using Roadmirth.Game.Monetization;
using static Roadmirth.Game.Foundation.PlayerSegmentDefinition;
using static Roadmirth.Game.Monetization.BehaviorCondition;

namespace Roadmirth.Tests;

/// Which sales there are, for whom, and how long.
public sealed class SaleTests : GameTest
{
    readonly MemoryFolder folder = new();
    TimeSpan later;

    public SaleTests() => Begin();

    void Begin()
    {
        Restart(folder);
        Game.Clock.Source = () => Roadmirth.Engine.Clock.FirstDay + later;
        FoundationObjects.AddTo(Game);
        Game.Add(new Thing("Sales", new SaleManager()));
    }

    static SaleManager Sales => SaleManager.Instance!;
    static PlayerData Player => PlayerDataManager.Instance!.PlayerData;
    static SaleDefinition Sale(string name) => Content.Only<SaleDatabase>().Get(name)!;

    [Theory]
    [InlineData(PlayerMetric.FailedMissions, ComparisonType.EqualTo, 3, true)]
    [InlineData(PlayerMetric.FailedMissions, ComparisonType.NotEqualTo, 3, false)]
    [InlineData(PlayerMetric.FailedMissions, ComparisonType.LessThan, 3, false)]
    [InlineData(PlayerMetric.HoursSinceLastLogin, ComparisonType.GreaterOrEqual, 48, true)]
    [InlineData(PlayerMetric.HoursSinceLastLogin, ComparisonType.GreaterOrEqual, 48.01f, false)]
    [InlineData(PlayerMetric.PlayerLevel, ComparisonType.LessOrEqual, 7, true)]
    [InlineData(PlayerMetric.PlayerLevel, ComparisonType.GreaterThan, 7, false)]
    public void A_condition_compares_what_the_record_says(PlayerMetric metric, ComparisonType comparison, float value, bool holds) =>
        Assert.Equal(holds, new BehaviorCondition(metric, comparison, value).Evaluate(new() { failedMissions = 3, hoursSinceLastLogin = 48, profile = { currentLevel = 7 } }));

    [Fact]
    public void Of_the_rules_that_hold_the_one_that_counts_most_wins_and_of_equals_the_first()
    {
        var never = new BehaviorCondition(PlayerMetric.PlayerLevel, ComparisonType.GreaterOrEqual, 99);
        BehaviorSaleRule[] rules = [new("low"), new("first", 5), new("second", 5), new("highest", 9) { conditions = [never] }];
        Assert.Equal("first", new BehaviorRuleDatabase(rules).EvaluateRules(new())!.saleToTrigger);
        Assert.Null(new BehaviorRuleDatabase([rules[3]]).EvaluateRules(new()));
    }

    [Fact]
    public void Each_kind_of_player_has_weights_of_its_own()
    {
        var sale = new SaleDefinition("Some", DailySaleInfo.Type.IN_APP_BONUS) { segmentWeights = [new(SegmentType.Lapsed, 2.5f), new(SegmentType.Whale, -1)] };
        Assert.Equal([25f, 0f, 10f], new[] { SegmentType.Lapsed, SegmentType.Whale, SegmentType.Newbie }.Select(sale.GetWeightForSegment));
        Assert.False((sale with { restrictToSegments = true }).IsAllowedForSegment(SegmentType.Newbie));
    }

    [Fact]
    public void Nothing_is_on_sale_before_level_25_and_then_the_starter_pack_for_a_day()
    {
        for (int level = 1; level < 25; level++)
        {
            Player.profile.currentLevel = level;
            Sales.ScheduleSale(Player);
        }
        Assert.Empty(Sales.ActiveSales);
        Player.profile.currentLevel = 25;
        Sales.ScheduleSale(Player);
        Sales.ScheduleSale(Player);
        Assert.Equal("starter_pack", Assert.Single(Sales.ActiveSales).targetProductId);
        Assert.NotNull(Sales.GetActiveSpecialItemSale("STARTER_PACK"));
        later = TimeSpan.FromHours(23.9);
        Begin();
        Assert.True(Sales.HasAnyActiveSale());
        later = TimeSpan.FromHours(24.1);
        Game.Run(6);
        Assert.Empty(Sales.ActiveSales);
    }

    [Theory, InlineData(47, false), InlineData(49, true), InlineData(-9000, true)]
    public void After_a_sale_its_type_rests_but_not_because_of_a_clock_that_was_wrong(int hours, bool isBack)
    {
        (Player.profile.currentLevel, Player.hoursSinceLastLogin) = (30, 50);
        Sales.ActivateSale(Sale("Starter pack"), "test");
        Sales.EndSpecialItemSaleForProduct("saver_pack");
        Assert.True(Sales.IsSaleActive(DailySaleInfo.Type.SPECIAL_ITEM));
        Sales.EndSpecialItemSaleForProduct("starter_pack");
        later = TimeSpan.FromHours(hours);
        Begin();
        Player.profile.currentLevel = 25; // the rule wants the starter pack
        Sales.ScheduleSale(Player);
        Assert.Equal(isBack, Sales.IsSaleActive(DailySaleInfo.Type.SPECIAL_ITEM));
    }

    [Theory, InlineData("1", 150), InlineData("5", 250), InlineData("0.01", 105)]
    public void Operators_can_make_the_bonus_larger_or_smaller(string share, int amount)
    {
        Game.Folder.Write("remote.json", System.Text.Encoding.UTF8.GetBytes($$"""{"iap_bonus_percent_multiplier":{{share}}}"""));
        Game.Run(1);
        Assert.Equal(100, Sales.GetSaleFinalAmount(100));
        Sales.ActivateSale(Sale("Money bonus"), "test");
        Assert.Equal(amount, Sales.GetSaleFinalAmount(100));
    }

    [Fact]
    public void A_damaged_record_is_set_aside()
    {
        SaveSystem.SetString(SaleManager.PP_SALE_KEY, "{\"sales\":[{");
        SaveSystem.SaveToDisk();
        Begin();
        Assert.Empty(Sales.ActiveSales);
        Game.Log.Warnings.Clear();
    }
}
