using Roadmirth.Game.Environment;
using Roadmirth.Game.Monetization;
using Roadmirth.Game.Shell;

namespace Roadmirth.Tests;

/// Whatever adverts do, whoever asks for one has exactly one answer, and a reward is paid once.
public sealed class RewardTests : GameTest
{
    readonly MemoryFolder folder = new();
    readonly RewardedOffer offer = new("FreeFuelFullTank", "FuelManager", "free fuel");
    int rewards, closes;

    static AdMobManager Ads => AdMobManager.Instance!;
    static LocalAds Local => LocalAds.Instance!;

    public RewardTests() => Begin();

    void Begin()
    {
        Restart(folder);
        Game.Add(new Thing("Adverts", new AdMobManager()));
        Game.Run(7);
    }

    bool Watch() => Ads.ShowRewarded("Video", () => rewards++, () => closes++);

    [Fact]
    public void Two_are_at_hand_and_each_comes_back_after_twenty_minutes()
    {
        Assert.True(offer.Show(() => rewards++));
        Assert.False(offer.Show(() => rewards++));
        Game.Run(600, 10);
        Assert.True(offer.Show(() => rewards++));
        Game.Run(20);
        Assert.False(offer.Show(() => rewards++));
        Assert.InRange(Ads.UntilRewarded.TotalMinutes, 9, 10);
        Begin();
        Game.Clock.Source = () => Clock.FirstDay.AddMinutes(19);
        Assert.False(RewardedOffer.IsReady);
        Game.Clock.Source = () => Clock.FirstDay.AddMinutes(21);
        Assert.True(offer.Show(() => rewards++));
        Game.Run(20);
        Assert.False(RewardedOffer.IsReady);
        Assert.Equal(3, rewards);
    }

    /// What was paid, and whether he can try again afterwards.
    [Theory]
    [InlineData(AdFault.None, 1), InlineData(AdFault.FailsToOpen, 0), InlineData(AdFault.ClosesEarly, 0), InlineData(AdFault.RewardAfterClose, 1), InlineData(AdFault.NeverCloses, 1)]
    public void A_show_ends_once_whatever_goes_wrong(AdFault fault, int paid)
    {
        Local.SetFault(fault);
        Assert.True(Watch());
        Assert.Equal((0, 0), (rewards, closes));
        Game.Run(50);
        Assert.Equal((paid, 1), (rewards, closes));
        Assert.False(Ads.IsFullScreenAdShowing || GameplayModalPauseManager.Instance.IsPaused || Local.Canvas.Top is { IsOpen: true });
        Local.SetFault(AdFault.None);
        Assert.True(Watch());
        Game.Run(17);
        Assert.Equal((paid + 1, 2), (rewards, closes));
    }

    [Theory]
    [InlineData(AdFault.NoFilm), InlineData(AdFault.Slow), InlineData(AdFault.ConsentRefused)]
    public void Without_a_film_the_answer_comes_at_once_and_the_next_film_by_itself(AdFault fault)
    {
        Watch();
        Local.SetFault(fault);
        Game.Run(17);
        (rewards, closes) = (0, 0);
        Assert.False(Watch());
        Assert.Equal((0, 1), (rewards, closes));
        Local.SetFault(AdFault.None);
        Game.Run(25);
        Assert.True(RewardedOffer.IsReady);
    }

    [Fact]
    public void He_leaves_when_he_likes_and_keeps_the_film()
    {
        Watch();
        Game.Run(5);
        Game.Minimised.Send(true);
        Game.Run(60);
        Game.Minimised.Send(false);
        Game.Run(5);
        Assert.Equal((0, 0), (rewards, closes));
        Game.Input.Press(Scan.Escape);
        Game.Run(1);
        Assert.Equal((0, 1), (rewards, closes));
        Assert.True(Watch());
    }

    [Fact]
    public void Where_it_is_quiet_a_film_brings_its_music_and_takes_it_away()
    {
        var music = Game.Add(new BackgroundMusicManager());
        Watch();
        Game.Run(1);
        Assert.False(music.IsSilent);
        Game.Run(17);
        Assert.True(music.IsSilent);
    }

    [Fact]
    public void A_caller_that_throws_locks_nobody_out()
    {
        Ads.ShowRewarded("Video", () => throw new InvalidOperationException("paying"), () => throw new InvalidOperationException("closing"));
        Game.Run(17);
        Assert.Equal(2, Game.Log.Errors.Count);
        Game.Log.Errors.Clear();
        Assert.True(Watch());
    }
}
