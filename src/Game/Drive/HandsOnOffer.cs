/*
 * Offers the driver, once per save, to do more himself. OnUpdate adds up calm seconds after the
 * first delivery, opens the popup by its key and calls Finish, which stores that he was asked; the
 * buttons in Popup lead to Answer, which sets the help. Who no longer drives with full help is
 * marked as asked without seeing it.
 */
using Roadmirth.Game.Foundation;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Drive;

/// The truck does nearly everything for a beginner. Once he knows his trade he is asked, on a calm road, whether he wants more to do.
public sealed class HandsOnOffer : Component
{
    const string popupKey = "HandsOn", askedKey = "HasHeardOfHandsOn";
    const int deliveries = 1;
    const float cruises = 8, calm = 8, reads = 25; // m/s; seconds

    bool isDone = SaveSystem.GetBool(askedKey);
    float since;

    public required VehicleHandler truck { get; init; }

    public UIPanelReference Popup
    {
        get
        {
            Button yes = new(D.HandsOnYes, () => Answer(DrivingHelp.Lane), "seat"), no = new(D.HandsOnNo, () => Answer(DrivingHelp.Full), "road");
            return new(popupKey, new Offer("truck", D.HandsOn, D.HandsOnWhy, yes.Ends(new Spacer()), no.Ends(new Spacer()), new Column(8, yes, no).Pad(10).Looks(Look.Hud))
                .Poll(static () => IsHelped, static (offer, isHelped) => { if (!isHelped) offer.Close(); }));
        }
    }

    /// Else he has found the setting himself.
    static bool IsHelped => GameHost.Current.Find<Driver>() is { Help: DrivingHelp.Full };

    protected override void OnUpdate()
    {
        if (isDone || PlayerDataManager.Instance is not { PlayerData.missionsCompleted: >= deliveries }) return;
        if (!IsHelped) { Finish(); return; }
        bool isCalm = truck is { IsOnFoot: false, vc.Speed: > cruises } && GameUiManager.Instance is { DriverScreen.Here.Top: null } && RoadNavigator.Instance is { IsOnLane: true, IsInYard: false, IsTurning: false };
        // Calm must hold without a break: after five good seconds a single frame in a turn starts
        // the count at zero again.
        since = isCalm ? since + Clock.Delta : 0;
        if (since < calm) return;
        // since reaches calm only in a frame where isCalm holds, and that has just found the
        // manager not to be null.
        GameUiManager.Instance!.ShowPopup(popupKey, reads);
        Finish();
    }

    void Answer(DrivingHelp help)
    {
        Game.Find<SettingsUIManager>()?.SetDrivingHelp(help);
        GameUiManager.Instance?.ClosePopup(popupKey);
    }

    [Showcase("hands-on")]
    static void Show(GameHost game)
    {
        DriveShowcases.Roll(game, 2200, "log-carrier", 10);
        GameUiManager.Instance!.ShowPopup(popupKey);
    }

    /// <summary>
    /// Field and save change together, since the save is read only when the component is made.
    /// </summary>
    void Finish() => SaveSystem.SetBool(askedKey, isDone = true);
}
