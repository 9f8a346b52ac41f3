using Roadmirth.Game.Monetization;
using Roadmirth.Game.Shell;

namespace Roadmirth.Tests;

/// Ads that nobody asked for: rarely, and never in anybody's way.
public sealed class InterstitialTests : JobsTest
{
    static AdMobManager Ads => AdMobManager.Instance!;
    int drives;

    public InterstitialTests()
    {
        Game.Add(new Thing("Services", new FirebaseManager()));
        Game.Add(new Thing("Adverts", new AdMobManager()));
        Game.Run(7);
        Player.profile.currentLevel = 10;
    }

    void Drive() => MenuPlayInterstitial.Run(() => drives++);

    [Fact]
    public void One_evening_has_one_before_its_second_drive()
    {
        Drive();
        Assert.Equal(1, drives);
        Player.profile.currentLevel = 9;
        Assert.Equal("level", MenuPlayInterstitial.SkipReason());
        Player.profile.currentLevel = 10;
        Drive();
        Drive(); // a second press
        Assert.Equal(1, drives);
        Game.Run(7.5);
        Assert.Equal((2, "already_shown"), (drives, MenuPlayInterstitial.SkipReason()));
    }

    public static TheoryData<AdFault> Faults => [.. Enum.GetValues<AdFault>()];

    [Theory, MemberData(nameof(Faults))]
    public void The_drive_begins_once_whatever_becomes_of_the_ad(AdFault fault)
    {
        LocalAds.Instance!.SetFault(fault);
        for (int i = 0; i < 2; i++) { Drive(); Game.Run(45); }
        Assert.Equal(2, drives);
        LocalAds.Instance.SetFault(AdFault.None);
        Game.Run(25);
        Drive();
        Game.Run(8);
        Assert.Equal(3, drives);
    }

    /// After deliveries and at borders none comes, unless remote values want it.
    [Fact]
    public void Deliveries_and_borders_are_spared()
    {
        int closes = 0;
        Assert.False(Ads.ShowJobCompleteInterstitial(() => closes++));
        Assert.False(Ads.ShowInGameInterstitial("WorldTransitionInterstitial", () => closes++));
        Assert.Equal(2, closes);
    }

    [Fact]
    public void A_visit_that_was_skipped_is_made_up_for()
    {
        Game.Folder.Write("remote.json", """{"menu_visit_interstitial_enabled": true, "menu_visit_interstitial_interval": 2}"""u8.ToArray());
        OutsideServices.Current.Activate();
        var menu = Game.Add(new JobsMenuStandIn());
        Ads.RegisterMenuVisit(menu);
        Game.Run(7);
        Assert.False(Ads.IsFullScreenAdShowing);
        Ads.RegisterMenuVisit(menu);
        menu.Thing.Active = false;
        Game.Run(7);
        Assert.Equal((false, 1), (Ads.IsFullScreenAdShowing, Ads.MenuVisitCount));
        menu.Thing.Active = true;
        Ads.RegisterMenuVisit(menu);
        Game.Run(6.5);
        Assert.Equal((true, 0), (Ads.IsFullScreenAdShowing, Ads.MenuVisitCount));
    }

    [Theory, MemberData(nameof(Faults))]
    public void Who_is_in_the_garage_gets_it_back_whatever_becomes_of_the_ad(AdFault fault)
    {
        Game.Folder.Write("remote.json", """{"menu_visit_interstitial_enabled": true, "menu_visit_interstitial_interval": 1}"""u8.ToArray());
        OutsideServices.Current.Activate();
        var menu = Game.Add(new JobsMenuStandIn());
        LocalAds.Instance!.SetFault(fault);
        Ads.RegisterMenuVisit(menu);
        Game.Run(45, 10);
        Assert.False(Ads.IsFullScreenAdShowing || GameplayModalPauseManager.Instance.IsPaused || LocalAds.Instance.Canvas.Top is { IsOpen: true });
        LocalAds.Instance.SetFault(AdFault.None);
        Ads.LoadInterstitial(); // as every visit does that finds none
        Game.Run(120, 10);
        Ads.RegisterMenuVisit(menu);
        Game.Run(6.5);
        Assert.True(Ads.IsFullScreenAdShowing);
    }

    sealed class JobsMenuStandIn : Component;
}
