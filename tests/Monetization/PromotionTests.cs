using System.Text;
using System.Threading.Tasks;
using Roadmirth.Game.Monetization;

namespace Roadmirth.Tests;

/// The other game, and the question for a rating.
public sealed class PromotionTests : GameTest
{
    readonly MemoryFolder folder = new();

    void Begin(int level = 1, string? campaign = null)
    {
        if (campaign != null) folder.Write("remote.json", Encoding.UTF8.GetBytes($$"""{"cross_promo_config":{{System.Text.Json.JsonSerializer.Serialize(campaign)}}}"""));
        Restart(folder);
        FoundationObjects.AddTo(Game);
        Game.Run(.5);
        (PlayerDataManager.Instance!.PlayerData.profile.currentLevel, PlayerDataManager.Instance.PlayerData.missionsCompleted) = (level, 9);
    }

    [Fact]
    public void Each_level_of_the_campaign_counts_once_and_the_highest_for_all_below()
    {
        Begin(campaign: """{"levels":[25,5,15,10]}""");
        Assert.Equal([0, 5, 10, 25], new[] { 4, 9, 14, 99 }.Select(CrossPromo.PendingLevel));
        CrossPromo.MarkShown(14);
        Assert.Equal([0, 15], new[] { 14, 16 }.Select(CrossPromo.PendingLevel));
        Assert.False(CrossPromo.Record.IsCooldownOver());
        Game.Clock.Source = static () => Roadmirth.Engine.Clock.FirstDay.AddHours(25);
        Assert.True(CrossPromo.Record.IsCooldownOver());
    }

    [Fact]
    public void A_damaged_campaign_counts_as_the_usual_one_and_without_an_address_there_is_none()
    {
        Begin(level: 9, campaign: "{");
        Assert.Equal(5, CrossPromo.PendingLevel(9));
        Game.Log.Warnings.Clear();
        Assert.Equal("no address", CrossPromo.Obstacle);
        GlobalSettings.Instance.siblingPage = "https://example.org/game?id=7";
        Assert.Null(CrossPromo.Obstacle);
        Assert.Equal("https://example.org/game?id=7&referrer=utm_source%3Dhaulvenna%26utm_medium%3Dcross_promo%26utm_campaign%3Dlevel_5", CrossPromo.AddressFor(5));
    }

    [Theory, InlineData(4, false), InlineData(5, true), InlineData(6, false), InlineData(40, true)]
    public void He_is_asked_for_a_rating_at_a_few_starts_until_he_has_seen_the_page(int starts, bool asks)
    {
        Begin();
        GlobalSettings.Instance.ratingPage = "https://example.org/rate";
        SaveSystem.SetInt(Social.SessionCountKey, starts);
        Assert.Equal(asks, Social.Obstacle == null);
        Social.PromptRating();
        Game.Run(.1);
        Assert.Equal(asks, Social.ShouldPromptForRating()); // there was no browser
        Game.Machine.Browse = static _ => Task.FromResult(true);
        Social.PromptRating();
        Game.Run(.1);
        Assert.False(Social.ShouldPromptForRating());
    }
}
