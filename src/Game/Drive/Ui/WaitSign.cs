using Roadmirth.Game.Environment;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Game.Drive;

/// A truck that is led waits by itself. Whoever has his foot on the throttle meanwhile, or cruise control on, reads what for, from when it
/// slows down until it drives on. And whoever turns off himself is told in time with which key, or that he should touch the wheel at all.
[Single(Second.Replaces)]
public sealed class WaitSign : Component
{
    public static WaitSign? Instance => GameHost.Single<WaitSign>();

    const float stands = 1, patience = 40, soon = 6, moment = .6f, rolls = 1.2f; // m/s, seconds
    const string left = "route.left", right = "route.right", holdLeft = "route.left.hold", holdRight = "route.right.hold", hands = "hint.hands", steer = "hint.steer", end = "hint.end", back = "route.back", corner = "hint.corner", queue = "hint.queue", car = "hint.car", gap = "hint.gap", tooShort = "hint.short", behind = "hint.behind";

    static readonly Font limit = new(15, 18, 800, 0, true);

    readonly GuideLine line = new();
    (string? Why, bool Offers, bool IsCall) told;
    float waits, differs;
    /// Why he doesn't get past somebody.
    string? kept;

    /// Also on the map he would read it twice.
    public bool TellsTurn => IsTurn(told.Why) || told.Why == gap && RoadNavigator.Instance is { TurnsInto: >= 0 };

    protected override void OnUpdate()
    {
        var truck = VehicleManager.Instance?.ActiveVehicle is { IsOnFoot: false, vc: { Input.ReadsPlayer: true, Powertrain.Engine.IsRunning: true, Brakes.Handbrake: < .5f } his } ? his : null;
        string? why = Turn(truck);
        if (truck != null && RoadNavigator.Instance is { FallsBack: true } other) why ??= other.IsTooShort ? tooShort : behind;
        bool wantsOn = truck != null && (Game.Input[Controls.Accelerate].IsHeld || truck.Cruise is { IsActive: true }), isHeld = wantsOn && truck!.Speed < stands;
        if (isHeld) why = Why(truck!, truck!.RollGuard.Waits) ?? why ?? (truck.RollGuard.Waits == WaitFor.None ? told.Why : null); // it lets go a moment before it rolls
        else if (wantsOn && truck!.RollGuard.Slows is WaitFor.Gap or WaitFor.Halt) why ??= Why(truck, truck.RollGuard.Slows);
        why ??= kept = truck != null ? WhyBehind() : null;
        waits = why == null || !isHeld ? 0 : waits + Clock.Delta;
        if (why == queue && waits > soon && GapKeeping.IsFaced(truck!)) why = car;
        bool isAcross = why == queue && RoadNavigator.Instance is { IsTurning: true }; // he shouldn't stand there for long
        bool isUpToHim = isAcross || why is gap or "jobs.arrived" or end or back or corner || truck?.RollGuard.Waits == WaitFor.Turn;
        bool mayInsist = isHeld && isUpToHim || waits > patience && GameUiManager.Instance is not { DriverScreen.IsAnswerTaken: true }; // whose papers are wanted needn't break the bar
        var next = (why, mayInsist, truck?.Speed >= stands && why is holdLeft or holdRight or hands or steer); // a moment later it no longer helps
        if (next == told) { differs = 0; return; }
        bool isCall = IsCall(why) && (told.Why == null || IsCall(told.Why));
        if (wantsOn && !isCall && (why != null || !IsCall(told.Why)) && (differs += Clock.Delta) < (isHeld ? moment : rolls)) return; // a queue sets off and halts again, and most bars open in time
        bool isNew = why != told.Why;
        (told, differs) = (next, 0);
        line.Close();
        if (why == null || GameUiManager.Instance is not { } ui) return;
        line.Say(Says(why, told.Offers));
        ui.DriverScreen.Sign.Show(line, (int)(told.IsCall ? Voice.Call : why == queue ? Voice.Guide : Voice.High)); // news and offers can wait, a turn can't
        if (IsTurn(why) && isNew && !isHeld) GameSfxManager.Instance?.PlaySFX(SFXType.Alert);
    }

    /// In a bend his key steers him round, and he still waits.
    string? WhyBehind() => RoadNavigator.Instance switch
    {
        { IsKeptIn: true } road => road.IsTooShort ? tooShort : gap,
        { Bend: < 0, IsPassing: false, IsTurning: false } when Game.Input[Controls.SteerLeft].IsHeld => kept,
        _ => null,
    };

    internal static Node[] Says(string why, bool offers)
    {
        var first = why switch
        {
            holdLeft => KeyHint.Ask(Words.Of(why), Controls.SteerLeft),
            holdRight => KeyHint.Ask(Words.Of(why), Controls.SteerRight),
            hands or steer or end => KeyHint.Ask(Words.Of(why), Controls.SteerLeft, Controls.SteerRight),
            back or corner or car => KeyHint.Ask(Words.Of(why), Controls.Brake),
            _ => KeyHint.For(Words.Of(why)),
        };
        bool isThere = why is holdLeft or holdRight;
        if ((isThere || why is left or right) && Slows) return [first, TurnAhead.Left(), new LimitSign(36, limit, isOfTurn: true)];
        if (isThere) return offers ? [first, KeyHint.For(Words.Of("hint.turn"))] : [first];
        if (why is left or right) return [first, TurnAhead.Left()];
        return offers ? [first, KeyHint.For(Words.Of("hint.halt"), Controls.Accelerate)] : [first];
    }

    /// Who steers himself would leave his lane if he held the key any earlier, unless it counts from there on.
    static bool IsThere(RoadNavigator map) => map.AsksIn < MathF.Max(28, map.HoldsFrom); // metres

    static bool IsTurn(string? why) => why is left or right or holdLeft or holdRight;

    /// Read a second later it would be of no use.
    static bool IsCall(string? why) => why == steer || IsTurn(why);

    /// Who only has to press a key for it reads of it there: the map counts the miles.
    string? Turn(VehicleController? truck) => truck is null or { Powertrain.Transmission.Direction: < 0 } ? null : RoadNavigator.Instance switch
    {
        { IsAtTrailer: true } => null, // backwards, or round the yard
        { IsInYard: true } when GameUiManager.Instance is { IsAsking: true } or { ParkingUI.IsLeading: true } => null, // he steers for his bay
        { Asks: TurnWay.Left } map => IsThere(map) ? holdLeft : Slows ? left : null,
        { Asks: TurnWay.Right } map => IsThere(map) ? holdRight : Slows ? right : null,
        { TurnsInto: >= 0, IsTurning: false } when told.Why is holdLeft && Game.Input[Controls.SteerLeft].IsHeld || told.Why is holdRight && Game.Input[Controls.SteerRight].IsHeld => told.Why, // who lets go as soon as the words do goes straight on
        { MissesHands: true } => Slows ? steer : hands,
        _ => null,
    };

    /// He has to slow down himself.
    static bool Slows => Driver.Instance is not { KeepsLane: true };

    /// Who stands where his street ends is past where he is asked, but his way still leads to one side.
    static string AtEnd => RoadNavigator.Instance is { HasRoute: true, Next: { IsBehind: false, Metres: < 40, Way: var way } } ? way switch { TurnWay.Left => holdLeft, TurnWay.Right => holdRight, _ => end } : end;

    string? Why(VehicleController truck, WaitFor what) => what switch
    {
        WaitFor.None => null,
        WaitFor.Turn => Turn(truck) ?? AtEnd,
        WaitFor.Edge => RoadNavigator.Instance is { IsInYard: true } ? corner : back,
        WaitFor.Gap when RoadNavigator.Instance is { IsTurning: true } => gap,
        WaitFor.Goal => Hints.WhyBack == Hint.None ? "jobs.arrived" : null,
        var wait => Game.Of<Halts>().Before(truck) switch
        {
            BarrierArm { GuardsRails: true } => "hint.train",
            SignalPole => "hint.light",
            null when wait == WaitFor.Queue => queue,
            null when wait == WaitFor.Gap => gap,
            null => null, // its light has just turned green
            _ => "hint.bar",
        },
    };
}
