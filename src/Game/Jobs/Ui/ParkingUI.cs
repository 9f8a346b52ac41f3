using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Jobs;

/// The choice on arrival: park by hand for a bonus, or skip it. The truck drives on meanwhile, and the bay judges.
public sealed class ParkingUI(Stand here) : IParkingUI
{
    const float reads = 1.5f, past = 12, heldNear = 26; // seconds; metres beyond a bay from which a trailer can be backed in, and in any case be led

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
        offer.Message.Poll(static () => Drive.Hints.WhyBack != Drive.Hint.None, static (text, isPast) => text.Words = isPast ? J.BackIn : J.PastIt);
        // who backs up has chosen, and wants to see where
        return offer.Poll(() => offer.Visible && IsBacking && GameHost.Current.Clock.RealNow - since > reads, (_, backs) => { if (backs) manual(); });
    }

    static string Bonus(JobRuntimeData? job) => string.Create(GameHost.Current.Texts.Culture, $"+ ${JobCompletionRewardData.ParkingBonus(job?.payout ?? 0):N0}");

    static bool IsBacking => VehicleManager.Instance?.ActiveVehicle?.vc is { SignedSpeed: < -.3f, Powertrain.Transmission.Gear: < 0 };

    /// While the player backs in: with which pedal, how the trailer stands, and the way out for who has had enough.
    static Offer Bay(JobRuntimeData? job, Action skip)
    {
        var dial = new Dial(34) { Ink = Look.Good };
        var (sign, on, back, rear, steady) = (new Sign("parking", 28), Pedal(Controls.Accelerate), Pedal(Controls.Brake), new RearView(), new Steady<(ParkingStage, ParkingFault, Words, bool)>());
        var offer = new Offer(new Layer(sign.Pin(), dial.Pin(), on.Pin(), back.Pin()), J.BackIn, J.UpTo.With(Bonus(job)), second: new Button(J.SkipShort, skip), above: rear);
        offer.OnceClosed(() => rear.Show(false));
        offer.Title.Poll(() => steady.Of(Standing), (text, now) =>
        {
            var (stage, fault, wayIn, steers) = now;
            text.Words = stage switch
            {
                ParkingStage.WrongWay => J.Turn, ParkingStage.Aligned or ParkingStage.Parked => J.Hold, ParkingStage.Inside => Says(fault), _ => wayIn,
            };
            offer.Message.Words = stage == ParkingStage.WrongWay ? J.BackIn : fault is ParkingFault.Left or ParkingFault.Right ? J.Again : steers && stage == ParkingStage.Idle ? ParksHimself ? J.Line : J.Steers : J.UpTo.With(Bonus(job));
            dial.Visible = stage == ParkingStage.Aligned;
            back.Visible = text.Words == J.BackIn || text.Words == J.NotYet;
            on.Visible = !back.Visible && stage is ParkingStage.Idle or ParkingStage.Inside;
            sign.Visible = !dial.Visible && !back.Visible && !on.Visible;
        });
        dial.Poll(static () => Zone?.Held ?? 0, (shown, held) => shown.Value = held);
        return offer;
    }

    static KeyCap Pedal(Control control) => Drive.KeyHint.Cap(control, Look.RoadKey);

    /// As long as the truck leads him, how his trailer stands says nothing.
    static (ParkingStage, ParkingFault, Words, bool) Standing =>
        Zone is not { } zone || IsLedOn || IsLed && zone.Stage.Now is ParkingStage.Inside or ParkingStage.Aligned ? (ParkingStage.Idle, ParkingFault.None, WayIn, Steers) : (zone.Stage.Now, zone.Fault, WayIn, Steers);

    static bool Steers => IsLedOn || IsLed || CanBeLed || RoadNavigator.Instance is { IsPastSpot: true };

    /// To where he only has to back up. Who stopped before that would stand crooked in his bay.
    static bool IsLedOn => RoadNavigator.Instance is { LeadsPast: true };

    /// The truck steers, and isn't there yet: how the trailer stands on its way in says nothing.
    static bool IsLed
    {
        get
        {
            const float there = .5f; // metres
            return RoadNavigator.Instance is { IsBacking: true } && Zone is { } bay && (bay.currentTrailer is not { } trailer || bay.Thing.ToLocal(trailer.parkingPivot.WorldPosition).Z > there);
        }
    }

    /// Also who steers now reads that he needn't.
    static bool CanBeLed => RoadNavigator.Instance is { CanBackIn: true };

    /// For somebody whose trailer isn't in it yet.
    static Words WayIn => IsLedOn ? J.PastIt : IsLed && RoadNavigator.Instance is { HasToDriveOn: true } ? J.Again : IsLed || CanBeLed ? J.BackIn : VehicleManager.Instance?.ActiveVehicle?.vc is not { } truck || Zone is not { } bay ? J.BackIn
        : Vector3.Dot(bay.Thing.WorldPosition - truck.Thing.WorldPosition, truck.Thing.Forward) > -(IsHeldNear(truck) ? heldNear : past) ? J.PastIt
        : truck is { Speed: < .3f, RollGuard.IsActive: true, Powertrain.Transmission.Gear: < 0 } ? J.Again // he is led no farther, and stands beside it
        : J.BackIn;

    /// Who backs up so soon is held, and sent forward; or he wouldn't get in.
    static bool IsHeldNear(VehicleController truck) =>
        truck.Powertrain is { Transmission.Gear: >= 0 } && RoadNavigator.Instance is { IsPastSpot: false, IsBlocked: false } && Drive.Driver.Instance is { Help: not DrivingHelp.None };

    static bool ParksHimself => Drive.Driver.Instance is { Help: DrivingHelp.Steady };

    static TrailerParkingZone? Zone => TrailerParkingZone.Instance;

    /// To somebody whose trailer is nearly there.
    static Words Says(ParkingFault fault) => fault switch
    {
        ParkingFault.Askew => J.Straighten, ParkingFault.Left => J.TooLeft, ParkingFault.Right => J.TooRight, ParkingFault.Behind => J.TooDeep, _ => J.NotYet,
    };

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
