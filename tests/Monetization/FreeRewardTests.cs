using System.Threading.Tasks;
using Roadmirth.Game.Monetization;

namespace Roadmirth.Tests;

public sealed class FreeRewardTests : JobsTest
{
    static FreeRewardsManager Rewards => FreeRewardsManager.Instance!;

    public FreeRewardTests()
    {
        Game.Add(new Thing("Rewards", new FreeRewardsManager { rewardedAdsBeforeCooldown = 2 }, new AdMobManager()));
        Game.Run(7);
        LocalAds.Instance!.SetLimit(false);
    }

    void Watch()
    {
        Rewards.WatchRewardedAdForMoney();
        Game.Run(17);
    }

    [Fact]
    public void Ads_pay_until_the_pause_and_after_it()
    {
        int money = Money;
        Watch();
        Assert.Equal((money + 300, 0, true), (Money, Rewards.GetRewardedAdCooldownRemaining(), Rewards.IsRewardedAdAvailable()));
        Watch();
        Assert.InRange(Rewards.GetRewardedAdCooldownRemaining(), 580, 600);
        Watch();
        Assert.Equal((money + 600, false), (Money, Rewards.IsRewardedAdAvailable()));
        var now = Game.Clock.Utc;
        Game.Clock.Source = () => now.AddSeconds(601);
        Assert.True(Rewards.IsRewardedAdAvailable());
        Watch();
        Watch();
        Game.Clock.Source = () => now.AddYears(-1); // a clock that was wrong
        Assert.True(Rewards.IsRewardedAdAvailable());
    }

    [Fact]
    public void A_page_pays_once_and_only_where_it_was_seen()
    {
        int money = Money, opened = 0;
        GlobalSettings.Instance.ratingPage = "https://example.org/a b;$(x)";
        Rewards.ClaimRateGameReward();
        Game.Run(1);
        Assert.Equal((money, false), (Money, Rewards.IsOneTimeRewardClaimed(FreeRewardType.RateGame)));
        Game.Machine.Browse = address => { opened++; Assert.Equal("https://example.org/a%20b;$(x)", address); return Task.FromResult(true); };
        for (int i = 0; i < 2; i++) { Rewards.ClaimRateGameReward(); Game.Run(1); }
        Assert.Equal((money + 500, 1), (Money, opened));
        foreach (var address in new[] { "", "file:///etc/passwd", "ftp://example.org", "https:", "--help", "https://me:secret@example.org" }) Assert.False(WebPage.IsSafe(address));
    }
}
