using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Jobs;

/// The choice on arrival: park by hand for a bonus, or skip it. The truck drives on meanwhile, and the bay judges.
public sealed class ParkingUI(Stand here) : IParkingUI
{
    const float reads = 1.5f; // seconds

    Offer? choice, bay;

    public bool IsAsking => !IsAway && choice is { IsOpen: true };
    public bool IsLeading => !IsAway && bay is { IsOpen: true };
    public bool IsAway { private get; set; }

    public void ShowParkingDialog(Action onSkip, Action onManual)
    {
        HideAll();
        here.Show(choice = AtWheel(Choice(JobRuntimeHandler.Instance?.ActiveJobData, () => { choice!.Close(); onSkip(); }, () => { choice!.Close(); onManual(); })));
    }

    public void ShowSmallSkipPanel(Action onSkip)
    {
        HideAll();
        here.Show(bay = AtWheel(Bay(JobRuntimeHandler.Instance?.ActiveJobData, () => { bay!.Close(); onSkip(); })));
    }

    public void HideAll()
    {
        choice?.Close();
        bay?.Close();
    }

    /// Who has got out for a walk or left the yard can't park, also when something else that was offered there goes.
    Offer AtWheel(Offer offer) => offer.Poll(() => (CanPark: !IsAway && VehicleManager.Instance is not { ActiveVehicle.IsOnFoot: true }, offer.Visible), (shown, now) => shown.Visible = now.CanPark && here.Top == shown);

    static Offer Choice(JobRuntimeData? job, Action skip, Action manual)
    {
        var park = new Button(J.Park, manual, "parking").Ends(new Text(Bonus(job), Font.Strong.Figures).In(Look.Good).Whole());
        var leave = new Button(J.Skip, skip, "skip").Ends(new Spacer());
        double since = GameHost.Current.Clock.RealNow;
        var offer = new Offer("flag", J.Arrived, J.PastIt, park, leave, new Column(8, park, leave).Pad(10).Looks(Look.Hud));
        offer.Message.Poll(static () => Drive.Hints.WhyBack != Drive.Hint.None ? J.BackIn : BayAdvice.Onward, static (text, says) => text.Words = says);
        // who backs up has chosen, and wants to see where
        return offer.Poll(() => offer.Visible && IsBacking && GameHost.Current.Clock.RealNow - since > reads, (_, backs) => { if (backs) manual(); });
    }

    static string Bonus(JobRuntimeData? job) => string.Create(GameHost.Current.Texts.Culture, $"+ ${JobCompletionRewardData.ParkingBonus(job?.payout ?? 0):N0}");

    static bool IsBacking => VehicleManager.Instance?.ActiveVehicle?.vc is { SignedSpeed: < -.3f, Powertrain.Transmission.Gear: < 0 };

    /// While the player backs in: with which pedal, how the trailer stands, and the way out for who has had enough.
    static Offer Bay(JobRuntimeData? job, Action skip)
    {
        var dial = new Dial(34) { Ink = Look.Good };
        var (sign, on, back, rear, steady) = (new Sign("parking", 28), Pedal(Controls.Accelerate), Pedal(Controls.Brake), new RearView(), new Steady<BayAdvice>());
        var offer = new Offer(new Layer(sign.Pin(), dial.Pin(), on.Pin(), back.Pin()), J.BackIn, J.UpTo.With(Bonus(job)), second: new Button(J.SkipShort, skip), above: rear);
        offer.OnceClosed(() => rear.Show(false));
        offer.Title.Poll(() => steady.Of(BayAdvice.Now), (text, now) =>
        {
            var (stage, does, steers) = now;
            text.Words = does;
            offer.Message.Words = steers.Text == "" ? J.UpTo.With(Bonus(job)) : steers;
            dial.Visible = stage == ParkingStage.Aligned;
            back.Visible = does == J.BackIn || does == J.NotYet || does == J.Stop;
            on.Visible = !back.Visible && stage is ParkingStage.Idle or ParkingStage.Inside;
            sign.Visible = !dial.Visible && !back.Visible && !on.Visible;
        });
        dial.Poll(static () => TrailerParkingZone.Instance?.Held ?? 0, (shown, held) => shown.Value = held);
        return offer;
    }

    static KeyCap Pedal(Control control) => Drive.KeyHint.Cap(control, Look.RoadKey);

    [Showcase("parking-choice")]
    static void ShowChoice(GameHost game) => Show(game, Choice(JobSamples.Active, () => { }, () => { }));

    [Showcase("parking-help")]
    static void ShowBay(GameHost game) => Show(game, Bay(JobSamples.Active, () => { }));

    static void Show(GameHost game, Offer offer)
    {
        MenuScene.Stage(game.Scenes.Active);
        game.Add(new GameUiManager()).DriverScreen.Here.Show(offer);
    }
}
