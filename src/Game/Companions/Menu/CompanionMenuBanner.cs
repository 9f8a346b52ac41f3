using Roadmirth.Game.Garage;
using Roadmirth.Game.Monetization;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Companions;

/// The garage's banner about pets, as long as there are some to win.
public sealed class CompanionMenuBanner : Layer, ICarouselPageVisibility
{
    readonly bool hideWhenAllUnlocked;
    bool loggedShown;

    public CompanionMenuBanner(bool hideWhenAllUnlocked = true)
    {
        this.hideWhenAllUnlocked = hideWhenAllUnlocked;
        Add(GarageBanners.Page("paw", new Text(CompanionText.Banner, GarageBanners.Title).Lines(2), GarageBanners.Why(CompanionText.BannerWhy)));
        Clicked = OnClick;
        this.Looks(Look.Row);
    }

    public bool ShouldShowInCarousel => CompanionManager.All.Count > 0 && (!hideWhenAllUnlocked || !SaveSystem.loaded || !CompanionManager.AreAllUnlocked);

    protected override void OnAttached()
    {
        base.OnAttached();
        if (loggedShown || !ShouldShowInCarousel) return;
        loggedShown = true;
        Log("pets_banner_shown");
    }

    static void Log(string eventName) => CompanionAnalytics.LogMenu(eventName, "menu_banner");

    static void OnClick()
    {
        Log("pets_banner_clicked");
        if (!PetsOfferPanel.Show(OfferTrigger.MenuBanner)) CompanionMenuUI.Open();
    }
}
