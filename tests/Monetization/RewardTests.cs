using Roadmirth.Game.Monetization;

namespace Roadmirth.Tests;

/// Until there are films, a press brings the reward; but not without end.
public sealed class RewardTests : GameTest
{
    readonly MemoryFolder folder = new();
    readonly RewardedOffer offer = new("FreeFuelFullTank", "FuelManager", "free fuel");
    int rewards, closes;

    public RewardTests() => Begin();

    void Begin()
    {
        Restart(folder);
        Game.Add(new Thing("Adverts", new AdMobManager()));
    }

    [Fact]
    public void Two_are_at_hand_and_each_comes_back_after_twenty_minutes()
    {
        Assert.True(offer.Show(() => rewards++));
        Game.Run(600, 1);
        Assert.True(offer.Show(() => rewards++));
        Assert.False(offer.Show(() => rewards++));
        Begin();
        Game.Clock.Source = () => Roadmirth.Engine.Clock.FirstDay.AddMinutes(19);
        Assert.False(RewardedOffer.IsReady);
        Game.Clock.Source = () => Roadmirth.Engine.Clock.FirstDay.AddMinutes(21);
        Assert.True(offer.Show(() => rewards++));
        Assert.False(RewardedOffer.IsReady);
        Assert.Equal(3, rewards);
    }

    [Fact]
    public void A_refusal_closes_at_once_and_grants_nothing()
    {
        var ads = AdMobManager.Instance!;
        for (int i = 0; i < 3; i++) Assert.Equal(i < 2, ads.ShowRewarded("Video", () => rewards++, () => closes++));
        Assert.Equal((2, 3), (rewards, closes));
    }
}
