using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Drive;

/// A lane where a driver may sleep in his truck.
public sealed class RestArea : ServicePlace
{
    public const string offerKey = "RestOffer";

    public required string title { get; init; }

    protected override string OfferKey => offerKey;
    protected override bool IsBusy => PlayerStatusManager.Instance is { IsResting: true };

    protected override bool Open()
    {
        if (PlayerStatusManager.Instance is not { } driver || GameUiManager.Instance is not { } ui || ui.DriverScreen.Panel.Top != null) return false;
        driver.Panel.Name(title);
        ui.OpenUI(PlayerStatusManager.RestAreaPanelUIKey);
        return true;
    }

    protected override void Close() => GameUiManager.Instance?.CloseUI(PlayerStatusManager.RestAreaPanelUIKey);
    protected override void Describe(Offer offer) => offer.Title.Words = title;
}
