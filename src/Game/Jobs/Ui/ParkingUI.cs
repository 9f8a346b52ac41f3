using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;

namespace Roadmirth.Game.Jobs;

/// The choice on arrival: park by hand for a bonus, or skip it. The truck drives on meanwhile, and the bay judges.
public sealed class ParkingUI(Canvas hud) : IParkingUI
{
    ParkingDialog? dialog;
    SkipPanel? small;

    public bool IsAsking => dialog is { IsOpen: true };

    public void ShowParkingDialog(Action onSkip, Action onManual)
    {
        HideAll();
        dialog = hud.Open(new ParkingDialog(
            JobRuntimeHandler.Instance?.ActiveJobData,
            skip: () => { dialog!.Close(); onSkip(); },
            manual: () => { dialog!.Close(); onManual(); }));
    }

    public void ShowSmallSkipPanel(Action onSkip)
    {
        HideAll();
        small = hud.Open(new SkipPanel(() => { small!.Close(); onSkip(); }));
    }

    public void HideAll()
    {
        dialog?.Close();
        small?.Close();
    }

    [Showcase("parking-choice")]
    static void ShowDialog(GameHost game)
    {
        MenuScene.Stage(game.Scenes.Active);
        game.Add(new CanvasView()).Canvas.Open(new ParkingDialog(JobSamples.Active, () => { }, () => { }));
    }

    [Showcase("parking-help")]
    static void ShowPanel(GameHost game)
    {
        MenuScene.Stage(game.Scenes.Active);
        game.Add(new CanvasView()).Canvas.Open(new SkipPanel(() => { }));
    }
}

/// Two cards at the edge of the road's picture, each with its key.
sealed class ParkingDialog : Screen
{
    const float reads = 1.5f; // seconds
    static readonly Font title = new(28, 36, 800, -.02f), place = new(18, 26, 500), choice = new(20, 26, 700);
    readonly Node manualButton, skipButton;
    readonly double since = GameHost.Current.Clock.RealNow;

    public ParkingDialog(JobRuntimeData? job, Action skip, Action manual)
    {
        Modal = false;
        int bonus = JobCompletionRewardData.ParkingBonus(job?.payout ?? 0);
        Content = new Layer(new Column(8,
            new Text(J.Arrived, title).Lines(2),
            new Text(job?.destinationLocationName ?? "", place).Dim(),
            new Row(12,
                manualButton = Card("parking", J.Park, J.UpTo.With(string.Create(GameHost.Current.Texts.Culture, $"+ ${bonus:N0}")), Key.Accept, manual, isChosen: true),
                skipButton = Card("skip", J.Skip, J.PayOnly, Key.Extra, skip, isChosen: false)).Aligned(Align.Stretch).Pad(0, 16, 0, 0))
            .Pad(24).Width(468).Looks(Look.Panel).Pin(end: 24, top: 96));
        // who backs up has chosen, and wants to see where
        this.Poll(() => IsBacking && GameHost.Current.Clock.RealNow - since > reads, (_, backs) => { if (backs) manual(); });
    }

    static bool IsBacking => VehicleManager.Instance?.ActiveVehicle?.vc is { SignedSpeed: < -.3f, Powertrain.Transmission.Gear: < 0 };

    static Node Card(string icon, Words says, Words brings, Key key, Action act, bool isChosen) => new Column(4,
        new Row(new Sign(icon, 28), new Spacer(), new KeyCap(key)).Pad(0, 0, 0, 14),
        new Text(says, choice).Fits(), new Text(brings, Font.Small).Dim().Lines(2)) { Clicked = act, Chosen = isChosen }.Pad(18, 18).Looks(Look.Card).Grow();

    /// Only the keys on the cards; everything else belongs to driving.
    public override bool Press(Key key)
    {
        var chosen = key switch { Key.Accept => manualButton, Key.Extra => skipButton, _ => null };
        chosen?.Clicked?.Invoke();
        return chosen != null;
    }
}

/// While the player backs in: how the trailer stands, and the way out for who has had enough.
sealed class SkipPanel : Screen
{
    static readonly Font says = new(18, 24, 700);
    readonly Button smallSkipButton;

    public SkipPanel(Action skip)
    {
        Modal = false;
        var dial = new Dial(26) { Ink = Look.Good };
        var sign = new Sign("parking");
        var rear = new RearView();
        OnceClosed(() => rear.Show(false));
        Content = new Layer(new Column(10, new Row(14,
            new Layer(sign, dial.Pin()).Size(28, 28),
            new Text(J.BackIn, says).Fits().AtLeast(210).Poll(Stage, (text, stage) =>
            {
                text.Words = stage switch
                {
                    ParkingStage.WrongWay => J.Turn, ParkingStage.Inside => J.Straighten, ParkingStage.Aligned or ParkingStage.Parked => J.Hold, _ => J.BackIn,
                };
                (dial.Visible, sign.Visible) = (stage == ParkingStage.Aligned, stage != ParkingStage.Aligned);
            }),
            smallSkipButton = new Button(J.SkipShort, skip, "skip").Small().Height(44).Hint(Key.Extra))
            .Pad(20, 10, 10, 10).Height(64).Looks(Look.Hud), rear).Aligned(Align.Center).Pin(top: 24));
        dial.Poll(() => Bay?.Held ?? 0, (shown, held) => shown.Value = held);
    }

    static TrailerParkingZone? Bay => GameHost.Current.Find<TrailerParkingZone>();
    static ParkingStage Stage() => Bay?.Stage.Now ?? ParkingStage.Idle;

    public override bool Press(Key key)
    {
        if (key == Key.Extra) smallSkipButton.Clicked?.Invoke();
        return key == Key.Extra;
    }
}
