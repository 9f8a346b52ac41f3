using Roadmirth.Game.Shell;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Drive;

/// Who steers: the truck on his first delivery, he from the second on, and whoever has chosen for himself is only offered more.
public sealed partial class Hints
{
    static bool IsOnFirstDelivery => PlayerDataManager.Instance is { PlayerData.missionsCompleted: 0 };

    /// On an open road with his load. Who has steered round a bend, or made his first delivery, may want to steer all the way, and would hardly look
    /// for that among the settings. Before his trailer he reads how to couple it.
    void TellOfHelp()
    {
        if (calm < quiet || truck.vc is not { Hitch.IsAttached: true } vehicle || RoadNavigator.Instance is not { Bend: 0, Asks: null } map || IsKeyTaken) return;
        if (!IsOnFirstDelivery && SaveSystem.GetBool(HelpSteps.WheelKey))
        {
            if (map.IsOpenRoad(vehicle.Thing.WorldPosition)) HandOver();
        }
        else if ((knowsBends || !IsOnFirstDelivery) && Game.Find<Driver>() is { IsReadyForMore: true } && !Knows(Hint.Help) && Tell(Hint.Help, reads: decides))
        {
            Learn(Hint.Help); // once for each step: the pause offers it, too
            calm = rests;
        }
    }

    void HandOver()
    {
        if (!Tell(Hint.Wheel, reads: decides)) return;
        Choose(DrivingHelp.Light);
        calm = rests;
    }

    DrivingHelp? had;

    /// However he has chosen to steer himself, he reads that bends are his now. Who is still choosing may only pass by.
    void TellOfWheel()
    {
        if (Help == had || Clock.Delta == 0 || GameUiManager.Instance?.IsAlertShown(HelpChoice.Key) != false) return;
        bool isNew = Help == DrivingHelp.Light && had != null;
        had = Help;
        if (!MayTakeWheel) Close(Hint.Help);
        if (Help != DrivingHelp.Light) Close(Hint.Wheel);
        if (isNew && !IsShown(Hint.Wheel)) Tell(Hint.Steers, replaces: true, reads: changes);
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

    static AlertScreen OwnBends() => new("truck", Words.Of("hint.own")) { Stays = stays, Holds = wheel };

    static readonly Control[] wheel = [Controls.SteerLeft, Controls.SteerRight];

    static AlertScreen GiveWheel() => AsLongAsFree(new("truck", Words.Of("hint.wheel"), Words.Of("hint.wheel.why"), AlertPriority.Normal,
        new Button(Words.Of("hint.wheel.back"), GiveBack)) { Stays = decides, Holds = wheel });

    static void GiveBack()
    {
        Close(Hint.Wheel);
        Choose(DrivingHelp.ButTurns);
        Learn(Hint.Help); // he has just said no
        Tell(Hint.Turns, replaces: true, reads: changes);
    }

    static AlertScreen OfferWheel() => AsLongAsFree(new("truck", Words.Of("hint.help"), Words.Of("hint.help.why"), AlertPriority.Normal, new Button(Words.Of("hint.help.yes"), TakeWheel)) { Stays = decides })
        .Poll(static () => IsLed, static (alert, isLed) => alert.Message.Words = Words.Of(isLed ? "hint.turns.why" : "hint.help.why"));

    static AlertScreen AsLongAsFree(AlertScreen offer) => offer.Poll(static () => IsKeyTaken, static (alert, waits) => alert.Visible = !waits);

    /// One step at a time: first the turns, then the rest of the road.
    public static void TakeWheel()
    {
        bool wasLed = IsLed;
        SaveSystem.SetInt(keys[(int)Hint.Help], wasLed ? 0 : taught);
        Close(Hint.Help);
        Choose(wasLed ? DrivingHelp.ButTurns : DrivingHelp.Light);
        if (wasLed) Tell(Hint.Turns, replaces: true, reads: changes);
    }

    const float changes = 8; // seconds: he reads where he can take it back
    const float decides = 15; // seconds

    static void Choose(DrivingHelp help) => GameHost.Current.Find<SettingsUIManager>()?.SetDrivingHelp(help);

    static DrivingHelp? Help => (DrivingHelp?)GameHost.Current.Find<SettingsUIManager>()?.Data?.laneKeeping;
    /// Everywhere, and unasked.
    static bool IsLed => Help == DrivingHelp.Full;

    /// Also for who has let the offer pass.
    public static bool MayTakeWheel => Help is DrivingHelp.Full or DrivingHelp.ButTurns;
}
