/*
 * Shows the locked pet with the highest bond above zero and how far that bond has come, or a
 * general invitation if there is none. A poll reads the pet and its bond and rewrites title, line
 * and bar, while the carousel asks ShouldShowInCarousel whether the page belongs there. A click
 * tries the offer first and opens the pets screen only if no offer came up.
 */
using Roadmirth.Game.Garage;
using Roadmirth.Game.Monetization;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Companions;

/// The garage's banner about pets, as long as there are some to win: whom he has met already, and how much is missing.
public sealed class CompanionMenuBanner : Layer, ICarouselPageVisibility
{
    readonly bool hideWhenAllUnlocked;
    bool loggedShown;

    public CompanionMenuBanner(bool hideWhenAllUnlocked = true)
    {
        this.hideWhenAllUnlocked = hideWhenAllUnlocked;
        var (title, why, bond) = (new Text("", GarageBanners.Title).Lines(2), GarageBanners.Why(""), new Bar(Look.Road));
        var bar = new Layer(bond).Pad(0, 6, 0, 2);
        Add(GarageBanners.Page("paw", title, why, bar));
        // Without a nearest pet the pair is its default, so id is null: the general words appear
        // and the bar is hidden.
        this.Poll(static () => Nearest is { } pet ? (pet.id, CompanionManager.GetBond(pet.id)) : default, (_, now) =>
        {
            var (id, percent) = now;
            (title.Words, why.Words) = id == null ? (CompanionText.Banner, CompanionText.BannerWhy) : (CompanionManager.GetName(id), CompanionText.Bond.With(percent));
            (bar.Visible, bond.Value) = (id != null, percent / (float)CompanionManager.WholeBond);
        });
        Clicked = OnClick;
        this.Looks(Look.Row);
    }

    /// The one that trusts him most, and isn't his yet.
    static CompanionDefinition? Nearest => CompanionManager.All.Where(static pet => CompanionManager.GetBond(pet.id) > 0 && !CompanionManager.IsUnlocked(pet.id)).MaxBy(static pet => CompanionManager.GetBond(pet.id));

    /// <summary>
    /// Until the save is loaded nobody knows what is unlocked, so the banner counts as wanted.
    /// </summary>
    public bool ShouldShowInCarousel => CompanionManager.All.Count > 0 && (!hideWhenAllUnlocked || !SaveSystem.loaded || !CompanionManager.AreAllUnlocked);

    protected override void OnAttached()
    {
        base.OnAttached();
        // Being attached again doesn't log again; one that wasn't to be shown yet can still log at
        // a later attachment.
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
