using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Drive;

/// A lane where a driver may sleep in his truck.
public sealed class RestArea : ServicePlace
{
    public const string offerKey = "RestOffer", aheadKey = "RestAhead";
    const float far = 400; // metres
    public const float stays = 6; // seconds

    public required string title { get; init; }
    /// Who only fills up there isn't asked whether he wants to sleep.
    public bool isForTired { get; init; }

    protected override string OfferKey => offerKey;
    protected override bool IsWanted => !isForTired || PlayerStatusManager.Instance is { IsSoonTired: true };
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

    bool isTold;

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (PlayerStatusManager.Instance is not { IsSoonTired: true }) isTold = false;
        else if (!isTold && Truck is { vehicle: { } truck } && Truck.ComesTo(Thing.WorldPosition)) isTold = Announce(Vector3.Distance(truck.WorldPosition, Thing.WorldPosition));
    }

    /// Whoever needs a bed hears of it while a long rig can still stop there.
    bool Announce(float metres)
    {
        if (metres > far || GameUiManager.Instance is not { } ui) return false;
        if (ui.Alerts.Find(static one => one.Key == aheadKey)?.Panel is AlertScreen alert) (alert.Title.Words, alert.Message.Words) = (title, WorldScale.Distance(metres));
        return ui.ShowAlert(aheadKey, stays);
    }
}
