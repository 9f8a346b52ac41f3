using Roadmirth.Game.Jobs;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Drive;

/// Who steers: the truck, until he takes the wheel himself. On his second delivery he is asked, and once more when he knows the roads.
public sealed partial class Hints
{
    static bool IsOnFirstDelivery => PlayerDataManager.Instance is { PlayerData.missionsCompleted: 0 };

    /// His first delivery has shown him how the truck drives by itself; asked later, he would long be used to it. With his trailer behind him he
    /// stands, and has time to read.
    void AskWhoSteers(VehicleController vehicle)
    {
        if (!mayAsk || vehicle is not { Speed: < rolls, Hitch.IsCoupling: false }) return;
        mayAsk = false;
        SaveSystem.SetBool(HelpSteps.WheelKey, false);
        if (KnowsRoads) SaveSystem.SetBool(HelpSteps.LaterKey, false);
        Learn(Hint.Help); // one offer is enough: the pause keeps it
        GameUiManager.Instance?.OpenModalUI(WheelQuestion.Key, WheelQuestion.Key);
    }

    /// After some evenings holding one key grows dull, and hardly anybody would look among the settings for what to do about it.
    static bool MayAskAgain => KnowsRoads && Help is (DrivingHelp.Full or DrivingHelp.ButTurns) && SaveSystem.GetBool(HelpSteps.LaterKey, otherwise: true);
    static bool KnowsRoads => JobTrip.TotalMinutes > 75 * 60; // on the game's clock: three hours at the wheel

    /// Who closes the question without an answer has chosen, too.
    internal static void TellWhoSteers()
    {
        if (Help == DrivingHelp.ButTurns) Tell(Hint.Turns, replaces: true, reads: changes);
    }

    /// He has just taken a trailer, and it isn't his first.
    bool mayAsk;

    /// On an open road with his load. Who has steered round a bend, or made his first delivery, may want to steer all the way, and would hardly look
    /// for that among the settings. Before his trailer he reads how to couple it.
    void TellOfHelp()
    {
        if (calm < quiet || truck.vc is not { Hitch.IsAttached: true } || RoadNavigator.Instance is not { Bend: 0, Asks: null } || IsKeyTaken) return;
        if ((!knowsBends && IsOnFirstDelivery) || Driver.Instance is not { IsReadyForMore: true } || Knows(Offered) || !Tell(Hint.Help, reads: decides)) return;
        Learn(Offered); // once for each step: the pause offers it, too
        calm = rests;
    }

    /// To have bends all to himself he is offered once he has steered for a while.
    static Hint Offered => Help == DrivingHelp.Light ? Hint.Steadies : Hint.Help;

    /// Where he leaves the road nothing asks him any more how he wants to drive on it.
    void EndOffers()
    {
        bool wasInYard = isInYard;
        isInYard = RoadNavigator.Instance is { IsInYard: true };
        if (wasInYard || !isInYard) return;
        Close(Hint.Help);
    }

    bool isInYard;

    /// What is only so as long as the truck helps.
    static readonly Hint[] led = [Hint.DriveOn, Hint.BackUp, Hint.Cornered, Hint.Lane, Hint.Turns, Hint.Steers, Hint.Own];

    DrivingHelp? had;

    /// However he has chosen to steer himself, he reads that bends are his now. Who is still choosing may only pass by.
    void TellOfWheel()
    {
        if (Help == had) return;
        if (Help is DrivingHelp.None or DrivingHelp.Steady) foreach (var hint in led) Close(hint);
        if (Clock.Delta == 0 || GameUiManager.Instance?.IsAlertShown(HelpChoice.Key) != false) return;
        bool isNew = Help is (DrivingHelp.Light or DrivingHelp.Steady) && had != null;
        had = Help;
        if (!MayTakeWheel) Close(Hint.Help);
        if (isNew) Tell(Help == DrivingHelp.Light ? Hint.Steers : Hint.Steadies, replaces: true, reads: changes);
    }

    bool wasCarried;

    /// At first his truck carries him through bends. Once in his life he reads that it no longer does.
    void TellOfOwnBends(VehicleController vehicle)
    {
        const float reads = 6; // seconds
        if (Help != DrivingHelp.Light || vehicle.Speed < rolls || RoadNavigator.Instance is not { Practice: var practice }) return;
        wasCarried |= practice.Carries > 0;
        if (practice.Carries > 0 || !wasCarried || Knows(Hint.Own) || !Tell(Hint.Own, reads: reads)) return;
        Learn(Hint.Own);
    }

    static AlertScreen AskToBackUp() => new AlertScreen("trailer", BackUp) { Stays = stays, Does = Controls.Brake }.Poll(static () => BackUp, static (alert, says) => alert.Title.Words = says);

    static AlertScreen AskToDriveOn() => new AlertScreen("truck", DriveOn) { Stays = stays, Does = Controls.Accelerate }.Poll(static () => DriveOn, static (alert, says) => alert.Title.Words = says);

    /// At the gate everybody else is asked which way he turns.
    static Words DriveOn => Words.Of(Driver.Instance is { Help: not DrivingHelp.Full } ? "hint.on.road" : "hint.on");

    /// Who really steers does so backwards, too: into his bay, or to his trailer.
    internal static Words BackUp => Help != DrivingHelp.Steady ? Words.Of("hint.back")
        : VehicleManager.Instance?.ActiveVehicle?.vc is { Hitch.IsAttached: true } ? J.Line : Words.Of("hint.back.line");

    static AlertScreen OwnBends() => new("truck", Words.Of("hint.own")) { Stays = stays, Holds = wheel };

    static readonly Control[] wheel = [Controls.SteerLeft, Controls.SteerRight];

    static AlertScreen OfferWheel() => new AlertScreen("truck", Words.Of("hint.help"), Words.Of("hint.steady.why"), AlertPriority.Normal, new Button(Words.Of("hint.help.yes"), TakeWheel)) { Stays = decides }
        .Poll(static () => IsKeyTaken, static (alert, waits) => alert.Visible = !waits)
        .Poll(static () => Help, static (alert, _) => alert.Title.Words = Offer);

    /// In the pause, too. Who steers already is offered something else.
    public static Words Offer => Words.Of(Help == DrivingHelp.Light ? "hint.steady" : "hint.help");

    /// Light help would go on steering for who has just asked to do it himself.
    public static void TakeWheel()
    {
        Learn(Hint.Help);
        Close(Hint.Help);
        Choose(DrivingHelp.Steady);
    }

    const float changes = 8; // seconds: he reads where he can take it back
    const float decides = 15; // seconds

    static void Choose(DrivingHelp help) => SettingsUIManager.Instance?.SetDrivingHelp(help);

    static DrivingHelp? Help => (DrivingHelp?)SettingsUIManager.Instance?.Data?.laneKeeping;

    /// Also for who has let the offer pass.
    public static bool MayTakeWheel => Help is DrivingHelp.Full or DrivingHelp.ButTurns || Driver.Instance is { Help: DrivingHelp.Light, IsReadyForMore: true };
}
