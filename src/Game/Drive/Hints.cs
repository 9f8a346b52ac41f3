using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Drive;

public enum Hint { None, TooFar, Askew, AlmostThere, TooFast, Engine, Blocked, Car, NoGrip, Wipers, Coupled, Uncoupled, Couple, Cab, Lane, BackUp, Cornered, DriveOn, Overtake, BendLeft, BendRight, Bent, Help, Steers, GetOut, Cruise, Load, Round, Horn, Turns, Mirrors, Hangs, Own, Steady, Steadies }

/// Says in a word what became of a trailer, why the truck doesn't do what its driver asks for, and what he forgot.
public sealed partial class Hints : Component
{
    const float patience = 1.5f, stays = 3, rolls = 3, nags = 60, backs = 6, asksAgain = 3.5f; // seconds; m/s
    const float near = 12, beside = .8f, askew = 50;                   // metres; degrees

    const string cabKey = "HasSeenCab", laneKey = "HasHeardOfLane", bendKey = "HasHeardOfBends";

    static readonly Dictionary<Hint, (string Icon, string Says, Control? Key)> all = new()
    {
        [Hint.TooFar] = ("trailer", "hint.far", null),
        [Hint.Askew] = ("trailer", "hint.askew", null),
        [Hint.AlmostThere] = ("trailer", "hint.almost", Controls.Brake),
        [Hint.TooFast] = ("trailer", "hint.fast", null),
        [Hint.Engine] = ("engine", "hint.engine", Controls.Engine),
        [Hint.Blocked] = ("warning", "hint.blocked", null),
        [Hint.Car] = ("warning", "hint.car", Controls.Brake),
        [Hint.NoGrip] = ("warning", "hint.slips", Controls.Brake),
        [Hint.Wipers] = ("wiper", "hint.wipers", Controls.Wipers),
        [Hint.Coupled] = ("trailer", "hint.coupled", null),
        [Hint.Hangs] = ("trailer", "hint.coupled", Controls.Accelerate),
        [Hint.Uncoupled] = ("trailer", "hint.uncoupled", null),
        [Hint.Couple] = ("trailer", "hint.uncoupled", Controls.Couple),
        [Hint.Cab] = ("truck", "hint.cab", Controls.Camera),
        [Hint.Lane] = ("truck", "hint.lane", null),
        [Hint.BackUp] = ("trailer", "hint.back", Controls.Brake),
        [Hint.Cornered] = ("truck", "hint.corner", Controls.Brake),
        [Hint.DriveOn] = ("truck", "hint.on", Controls.Accelerate),
        [Hint.GetOut] = ("hand", "hint.out", Controls.Cab),
        [Hint.Load] = ("cargo", "hint.load", null),
        [Hint.Overtake] = ("truck", "hint.overtake", Controls.SteerLeft),
        [Hint.BendLeft] = ("truck", "hint.bend", Controls.SteerLeft),
        [Hint.BendRight] = ("truck", "hint.bend", Controls.SteerRight),
        [Hint.Bent] = ("truck", "hint.bent", null),
        [Hint.Horn] = ("horn", "hint.horn", Controls.Horn),
        [Hint.Steady] = ("cruise", "hint.cruise.key", Controls.Cruise),
        [Hint.Turns] = ("truck", "hint.turns.why", Controls.Help),
        [Hint.Steers] = ("truck", "hint.help.why", Controls.Help),
        [Hint.Steadies] = ("truck", "hint.steady.why", Controls.Help),
    };

    /// What is still missing until he has his trailer.
    static readonly Hint[] toCouple = [Hint.TooFar, Hint.Askew, Hint.AlmostThere, Hint.Couple];

    static readonly string[] keys = [.. Enum.GetNames<Hint>().Select(static name => "Hint" + name)];

    const int enough = 2, givesUp = 8; // times
    const float jammed = 30; // seconds among others who don't get on either

    Standstill standstill => field ??= new(truck.recoveryManager);
    int toldOfWall; // since he last got on
    bool toldBack; // the same
    bool wasBack, wasOnFoot;
    bool mayDriveOn; // he read so when he got out
    float kept; // the same: seconds for which he has wanted to
    float asks, calm, steers, carried; // the last two in degrees of a bend, by him and by his truck
    double toldOfBends = double.NegativeInfinity, offered, waited = double.NegativeInfinity, straight = double.NegativeInfinity;
    bool knowsCab = SaveSystem.GetBool(cabKey), knowsLane = SaveSystem.GetBool(laneKey), knowsBends = SaveSystem.GetBool(bendKey), knowsLoads = Knows(Hint.Load), knowsHorn = Knows(Hint.Horn), knowsCruise = Knows(Hint.Steady);

    public required VehicleHandler truck { get; init; }
    public required TruckCruiseControlController cruise { get; init; }

    public static IEnumerable<UIPanelReference> Alerts() =>
        all.Where(static one => one.Key is not (Hint.BackUp or Hint.DriveOn)).Select(static one => new UIPanelReference(keys[(int)one.Key], new AlertScreen(one.Value.Icon, Words.Of(one.Value.Says), one.Key is Hint.Turns or Hint.Steers or Hint.Steadies ? Words.Of("hint.help.change") : default) { Stays = stays, Does = one.Value.Key }))
            .Concat([new(keys[(int)Hint.BackUp], AskToBackUp()), new(keys[(int)Hint.DriveOn], AskToDriveOn()), new(keys[(int)Hint.Help], OfferWheel()), new(keys[(int)Hint.Own], OwnBends()), new(keys[(int)Hint.Round], OfferTurn()), new(keys[(int)Hint.Cruise], CruiseFrom()), new(keys[(int)Hint.Mirrors], MirrorsOn())]);

    static AlertScreen CruiseFrom() => new AlertScreen("cruise", Words.Of("hint.cruise")) { Stays = stays, Does = Controls.Accelerate }
        .Poll(static () => SpeedGauage.IsInMiles, static (alert, _) => alert.Title.Words = Words.Of("hint.cruise").With(TruckCruiseControlController.Shown((int)TruckCruiseControlController.minimumActivationSpeedKph)));

    /// The key knows three states, and one of them leaves a dull mirror.
    static AlertScreen MirrorsOn() => new AlertScreen("display", Words.Of("mirrors.both")) { Stays = stays, Does = Controls.Mirrors }
        .Poll(static () => VehicleManager.Instance?.ActiveVehicle?.ve?.GetMirrorState(), static (alert, state) => alert.Title.Words = Words.Of(state switch { 0 => "mirrors.left", 2 => "mirrors.off", _ => "mirrors.both" }));

    public void SwitchMirrors()
    {
        truck.ToggleMirror();
        if (truck.ve is { IsPlayerInside: true }) Tell(Hint.Mirrors, every: 0, replaces: true);
    }

    protected override void OnCreated()
    {
        SaveSystem.SetBool(HelpSteps.WheelKey, SaveSystem.GetBool(HelpSteps.WheelKey, otherwise: IsOnFirstDelivery));
        Game.Input[Controls.Couple].Pressed.Listen(this, () =>
        {
            if (truck is { IsOnFoot: false, vc: { Hitch: { IsCoupling: false } hitch } vehicle }) Tell(ForCoupling(hitch.IsAttached, vehicle.Speed, hitch.Nearest), every: 0, replaces: true);
        });
        Game.Input[Controls.Accelerate].Pressed.Listen(this, () => { if (!FirstMinutes.HasDriven) AskForEngine(); });
        // who does what it says needn't read on
        foreach (var (hint, (_, _, key)) in all) if (key != null) Game.Input[key].Pressed.Listen(this, () => Close(hint));
        truck.Bound.Listen(this, vehicle =>
        {
            vehicle.Powertrain?.Engine.Switched.Listen(this, static runs => { if (runs) Close(Hint.Engine); }); // a pedal starts it, too
            vehicle.Hitch?.Attached.Listen(this, _ =>
            {
                foreach (var hint in toCouple) Close(hint);
                // a rig that is found as it was left has its engine off, and the guide says it himself
                if (truck.IsEngineRunning() && FirstMissionManager.Instance is not { IsGuiding: true }) Tell(Hint.Coupled, every: 0, replaces: true);
                mayAsk = !IsOnFirstDelivery && SaveSystem.GetBool(HelpSteps.WheelKey) || MayAskAgain;
            });
        });
    }

    /// Hints are for who sits there. The offer of the wheel stays: he reads it only once.
    void LeaveWheel()
    {
        Learn(Hint.GetOut);
        mayDriveOn = IsShown(Hint.DriveOn);
        for (Hint hint = 0; (int)hint < keys.Length; hint++) if (hint != Hint.Help) Close(hint);
        told = 0;
    }

    protected override void OnUpdate()
    {
        if (truck.IsOnFoot != wasOnFoot && (wasOnFoot = truck.IsOnFoot)) LeaveWheel();
        if (truck is not { IsOnFoot: false, vc: { Powertrain: { } drive, Input.ReadsPlayer: true } vehicle }) return;
        if (mayDriveOn) mayDriveOn = vehicle.Speed < 1 && !Tell(Hint.DriveOn);
        const float drops = .1f; // a shower begins before one sees any
        if (vehicle is { IsRainedOn: true, Rain: > drops } && vehicle.Speed > rolls && truck.vu is { WiperState: 0 })
        {
            if (vehicle.HasCameraInside.Now) Tell(Hint.Wipers, every: nags);
            else Teach(Hint.Wipers); // from outside he needs none, but learns the key
        }
        if (cruise.IsRefused) Tell(Hint.Cruise, replaces: true); // whatever else he reads, he has asked
        OfferWalk(vehicle);
        bool isAsked = GameUiManager.Instance is { IsAsking: true }; // whether he parks at all
        if (isAsked || WhyBack != Hint.BackUp) Close(Hint.BackUp); // farther on nothing would lead him
        if (isAsked) Close(Hint.Cab);
        if (vehicle.Speed > 1) { toldBack = false; Close(Hint.NoGrip); Close(Hint.Blocked); }
        if (vehicle.Speed < 1 && drive.Transmission.Direction > 0 && !isAsked && FirstMissionManager.Instance is not { IsSpeaking: true }) TellOfBack(); // the guide says the same
        else if (drive.Transmission.Direction < 0) { Close(Hint.BackUp); Close(Hint.Cornered); } // he does
        if (vehicle.Speed > 1 && drive.Transmission.Direction < 0) Close(Hint.DriveOn); // he backs up after all
        else if (drive.Transmission.Direction < 0)
            Tell(RoadNavigator.Instance switch { { HasTrailer: true } when FirstMissionManager.Instance is { IsGuiding: true } => Hint.None, { HasToDriveOn: true } => IsParking ? Hint.None : Hint.DriveOn, { HasTrailer: true } => Hint.Hangs, _ => StopsShort(vehicle) ? Hint.AlmostThere : Hint.None }, every: backs, reads: backs);
        if (!knowsLane) TellOfLane(vehicle);
        else TellOfBends(vehicle);
        calm = IsCalm(vehicle) ? calm + Clock.Delta : Math.Min(calm, 0);
        EndOffers();
        TellOfWheel();
        AskWhoSteers(vehicle);
        TellOfOwnBends(vehicle);
        TellOfHelp();
        TellOfTurning(vehicle);
        if (!knowsLoads) TellOfLoads();
        if (!knowsHorn) TellOfHorn(vehicle);
        if (!knowsCruise) TellOfCruise(vehicle);
        if (!knowsCab) OfferCab(vehicle);
        if (vehicle.Speed > 1) (toldOfWall, kept) = (0, 0);
        else if (Game.Input[Controls.Accelerate].IsHeld) kept += Clock.Delta;
        bool isBack = drive.Transmission.Direction < 0;
        if (isBack != wasBack) asks = 0; // he only now tries the other way
        wasBack = isBack;
        bool pushes = Game.Input[isBack ? Controls.Brake : Controls.Accelerate].IsHeld && vehicle.Speed < truck.recoveryManager.stuckMaxVehicleSpeed;
        asks = pushes && WorldStreamManager.Instance is not { Post.IsChecking: true } && Driver.Instance is not { IsWaking: true } ? asks + Clock.Delta : 0;
        bool isBlocked = RoadNavigator.Instance is { IsBlocked: true };
        bool readsIt = isBack && RoadNavigator.Instance is { HasToDriveOn: true };
        if (readsIt) truck.recoveryManager.LeaveToHimself();
        if (vehicle.RollGuard.IsActive && !isBlocked || readsIt) waited = Clock.Now;
        if (asks < patience) return;
        if (!drive.Engine.IsRunning) AskForEngine();
        else if (truck.IsHandbrakeApplied()) { if (!IsGuided && truck.TryShowReleaseHandbrakeAlert()) asks = patience - asksAgain; }
        else if (Clock.Now - waited > patience) // else he reads what it waits for
        {
            var why = standstill.Why(vehicle, isBack, isBlocked);
            if (why == Hint.Blocked && toldOfWall >= givesUp || why == Hint.Car && kept > jammed) truck.recoveryManager.OfferHelp();
            else
            {
                if (why is Hint.Blocked or Hint.Car or Hint.Askew or Hint.Couple) truck.recoveryManager.LeaveToHimself();
                bool isWall = why == Hint.Blocked, isStubborn = isWall && toldOfWall >= enough && drive.Transmission.Direction > 0; // reading it once more frees nobody
                if (Tell(isStubborn ? Hint.Cornered : why, replaces: isWall && toldOfWall == 0) && isWall) toldOfWall++; // the bill for what he hit can wait, an offer to help can't
            }
        }
    }

    /// Who rests there needn't read it again and again, but who still wants on does.
    void TellOfBack()
    {
        var why = WhyBack;
        bool rests = !Game.Input[Controls.Accelerate].IsHeld;
        if (why == Hint.BackUp && IsParking) return;
        if (!(toldBack && rests && why == Hint.BackUp) && Tell(why, every: backs, reads: backs)) toldBack = why == Hint.BackUp;
    }

    /// The guide says it.
    static bool IsGuided => FirstMissionManager.Instance is { IsSpeaking: true };

    /// The bay says itself what is to be done.
    static bool IsParking => GameUiManager.Instance is { ParkingUI.IsLeading: true };

    void AskForEngine()
    {
        if (IsGuided) return;
        if (truck is { IsOnFoot: false, vc: { Powertrain: { Engine: { IsRunning: false, IsCranking: false }, Tank.Amount: > 0 }, Input.ReadsPlayer: true }, recoveryManager.IsDrowned: false }) Tell(Hint.Engine, replaces: true);
    }

    /// Only backwards he gets on.
    public static Hint WhyBack => RoadNavigator.Instance switch { { IsCornered: true } => Hint.Cornered, { IsPastSpot: true, HasSpot: true } => Hint.BackUp, { CanBackIn: true } when !GameHost.Current.Input[Controls.Accelerate].IsHeld => Hint.BackUp, _ => Hint.None };

    /// He has let go of the key a moment early: from above it looks as if the trailer hung on his truck, and he would drive off without it.
    bool StopsShort(VehicleController truck) =>
        truck is { Speed: < .1f, Powertrain.Engine.IsRunning: true, Hitch: { IsAttached: false } hitch } && !Game.Input[Controls.Brake].IsHeld && hitch.Nearest is { } pin && pin.Way.Length() < Standstill.Touches && ForCoupling(isAttached: false, truck.Speed, pin) == Hint.AlmostThere;

    /// What comes of pressing the key that couples, or what is missing. The kingpin is told from the fifth wheel, with the degrees between
    /// the two.
    public static Hint ForCoupling(bool isAttached, float speed, (Vector3 Way, float Yaw)? pin) =>
        isAttached ? speed < Hitch.Crawl ? Hint.Uncoupled : Hint.TooFast
        : pin is not { } found || found.Way.Length() > near ? Hint.TooFar
        : Hitch.Reaches(found.Way, found.Yaw) ? Hint.None
        : Math.Abs(found.Way.X) > beside || found.Way.Z > beside || Math.Abs(found.Yaw) > askew ? Hint.Askew : Hint.AlmostThere;

    /// What he need not read more than twice in his life.
    internal static bool Teach(Hint hint, float every = nags, float reads = 5)
    {
        if (Knows(hint) || !Tell(hint, every, reads: reads)) return false;
        SaveSystem.SetInt(keys[(int)hint], SaveSystem.GetInt(keys[(int)hint]) + 1);
        return true;
    }

    /// By himself.
    static void Learn(Hint hint) { if (!Knows(hint)) SaveSystem.SetInt(keys[(int)hint], taught); }

    const int taught = 2;
    static bool Knows(Hint hint) => SaveSystem.GetInt(keys[(int)hint]) >= taught;

    internal static bool IsShown(Hint hint) => GameUiManager.Instance?.IsAlertShown(keys[(int)hint]) == true;

    internal static void Close(Hint hint) => GameUiManager.Instance?.CloseAlert(keys[(int)hint]);

    static bool Tell(Hint hint, float every = asksAgain, bool replaces = false, float reads = stays, AlertPriority priority = AlertPriority.Normal) =>
        hint != Hint.None && GameUiManager.Instance?.ShowAlert(keys[(int)hint], reads, every, priority, replaces) == true;
}
