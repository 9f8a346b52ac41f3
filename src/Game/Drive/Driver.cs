using Roadmirth.Game.Shell;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Drive;

/// The player's hands and feet: what the controls say becomes what the vehicle is told. Hidden or disabled, it lets go.
[Order(-20), Single(Second.Replaces)]
public sealed class Driver : Component
{
    public static Driver? Instance => GameHost.Single<Driver>();

    const string turnsKey = "TurnsTaken", bendsKey = "BendsSteered";
    const int learnt = 3; // turns that he has taken himself
    const float says = .35f, lets = .2f; // how far a stick means what a key does, and no more once it is back there

    readonly Pedals pedals = new();
    int turns = SaveSystem.GetInt(turnsKey), bends = SaveSystem.GetInt(bendsKey);
    bool pulls; // the parking brake, if only for a moment
    bool steers;
    double pressed = double.NegativeInfinity, insisted = double.NegativeInfinity;
    (int Side, double At) tapped = (0, double.NegativeInfinity);
    Control? waking;

    /// The player reads something, and the world goes on: the truck stays where it is.
    public bool Holds { get; set; }

    public DrivingHelp Help
    {
        get;
        set
        {
            if (field != value) RoadNavigator.Instance?.LetGo(Vehicle);
            field = value;
        }
    } = DrivingHelp.Full;

    /// Who lets go of the wheel is led along his lane.
    public bool KeepsLane => Help is DrivingHelp.Full or DrivingHelp.ButTurns;

    /// He has turned off himself often enough for the rest of the road, or could begin with it; or he knows bends well enough to have them all to himself.
    public bool IsReadyForMore => Help switch { DrivingHelp.Full => true, DrivingHelp.ButTurns => turns >= learnt, DrivingHelp.Light => RoadNavigator.Instance is { Practice.IsSure: true }, _ => false };

    /// As long as this screen is open.
    public static void HoldWhile(Screen screen)
    {
        if (Instance is not { } driver) return;
        driver.Holds = true;
        screen.OnceClosed(() => driver.IfAlive?.Holds = false);
    }

    /// He holds a pedal of his parked truck, which starts its engine and then releases its brake.
    public bool IsWaking => waking != null;

    /// Whom it drives.
    public VehicleController? Vehicle
    {
        get => field.IfAlive;
        set
        {
            field = value;
            pedals.Reset(1);
        }
    }

    protected override void OnEnabled()
    {
        Game.Input[Controls.ParkingBrake].Pressed.Listen(this, () => pulls |= Vehicle is { Input.ReadsPlayer: true }); // not from his bed
        Game.Input[Controls.Accelerate].Pressed.Listen(this, Insist);
        foreach (var pedal in (ReadOnlySpan<Control>)[Controls.Accelerate, Controls.Brake]) Game.Input[pedal].Pressed.Listen(this, () => Wake(pedal));
        Game.Input[Controls.SteerLeft].Pressed.Listen(this, () => tapped = (-1, Clock.Now));
        Game.Input[Controls.SteerRight].Pressed.Listen(this, () => tapped = (1, Clock.Now));
        Press(Controls.Engine, state => state with { Engine = true });
        Press(Controls.GearUp, state => state with { ShiftUp = true });
        Press(Controls.GearDown, state => state with { ShiftDown = true });
        Press(Controls.Couple, state => state with { Couple = true });
        Press(Controls.Lights, state => state with { LowBeam = true });
        Press(Controls.HighBeam, state => state with { HighBeam = true });
        Press(Controls.ExtraLights, state => state with { ExtraLights = true });
        Press(Controls.IndicatorLeft, state => state with { LeftBlinker = true });
        Press(Controls.IndicatorRight, state => state with { RightBlinker = true });
        Press(Controls.Hazards, state => state with { Hazards = true });
    }

    /// Whoever is held before a bar, a light or a car and presses twice drives on all the same: nobody is trapped there. Who steers isn't slowed down
    /// either for a turn that he doesn't want, or for whoever he means to get past.
    void Insist()
    {
        const float twice = .6f; // seconds
        bool isHeld = Vehicle is { RollGuard.IsActive: true, Speed: < 1 } || Help == DrivingHelp.Steady && Vehicle is { RollGuard.Slows: WaitFor.Turn or WaitFor.Queue };
        if (Clock.Now - pressed < twice && isHeld) insisted = Clock.Now;
        pressed = Clock.Now;
    }

    /// Whoever has driven off once need only hold a pedal in a truck that is parked: the engine starts, and then the brake is
    /// released. Who parks with his foot on a pedal stays.
    async Routine Wake(Control pedal)
    {
        const float means = .4f; // seconds: a tap doesn't
        if (waking != null || !IsParked || !FirstMinutes.HasDriven) return;
        waking = pedal;
        try
        {
            await Seconds(means);
            if (!Wants) return;
            if (Vehicle!.Powertrain!.Engine is { IsRunning: false, IsCranking: false }) Vehicle.Input.State = Vehicle.Input.State with { Engine = true };
            await Until(() => !Wants || Vehicle is { Powertrain.Engine.IsRunning: true });
            pulls |= Wants && Vehicle is { Brakes.Handbrake: > .5f };
        }
        finally { waking = null; }
    }

    bool IsParked => Vehicle is { Input.ReadsPlayer: true, Speed: < 1, Powertrain.Engine.IsRunning: var runs, Brakes.Handbrake: var brake } && (!runs || brake > .5f);
    bool Wants => waking != null && Game.Input[waking].IsHeld && !Holds && IsParked;

    void Press(Control control, Func<InputState, InputState> change) => Game.Input[control].Pressed.Listen(this, () =>
    {
        if (Vehicle is { Input.ReadsPlayer: true } vehicle) vehicle.Input.State = change(vehicle.Input.State);
    });

    protected override void OnPhysics()
    {
        if (Vehicle is not { Input.ReadsPlayer: true, Powertrain.Transmission: { } gears } vehicle) return;
        var input = Game.Input;
        var (throttle, brakes) = pedals.Advance(input[Controls.Accelerate].Value, input[Controls.Brake].Value,
            vehicle.SignedSpeed, gears.IsAutomatic, Clock.PhysicsDelta);
        if (gears.IsAutomatic) gears.Direction = pedals.Direction;
        const float passes = 8; // seconds
        bool insists = Clock.Now - insisted < passes;
        float wish = RoadNavigator.Instance is { } navigator ? BeLed(navigator, vehicle, insists) : Wish;
        if (Help != DrivingHelp.None) KeepApart(vehicle, wish, insists);
        if (vehicle.Cruise is { IsActive: true } && input[Controls.Brake].Value == 0) brakes = 0; // feet off the pedals don't mean that he halts
        vehicle.Input.State = vehicle.Input.State with
        {
            Throttle = vehicle.Brakes.Handbrake > .5f ? 0 : throttle, // nobody drives off against a brake that holds
            Brakes = Holds ? 1 : brakes,
            Steering = wish != 0 ? wish : pedals.Direction < 0 && RoadNavigator.Instance is not ({ IsBacking: true } or { HoldsTail: true }) ? Straighten(vehicle) : 0,
            Handbrake = pulls || input[Controls.ParkingBrake].IsHeld ? 1 : 0,
            EngineBrake = throttle == 0 && gears.IsAutomatic && pedals.Direction > 0 && vehicle.Cruise is not { IsActive: true } ? vehicle.RigMass / heavy : 0,
            Horn = input[Controls.Horn].IsHeld,
        };
        pulls = false;
    }

    const float shortest = .1f; // seconds: a tap between two pictures counts, too
    /// Where he steers, from −1 to 1.
    float Wish => Game.Input[Controls.SteerRight].Value - Game.Input[Controls.SteerLeft].Value is not 0 and var held ? held : Clock.Now - tapped.At < shortest ? tapped.Side : 0;

    /// Gives what is left of his wish. What he learns meanwhile is saved. Where he is helped, a stick says the same as a key, and then how hard.
    float BeLed(RoadNavigator navigator, VehicleController vehicle, bool insists)
    {
        navigator.Practice.Bends = bends;
        float own = Wish, hard = Math.Abs(own), key = hard > (steers ? lets : says) ? Math.Sign(own) : 0;
        steers = key != 0;
        float wish = navigator.Lead(vehicle, key, insists, Help);
        if (steers) wish *= hard;
        else if (wish == 0 && !KeepsLane) wish = own;
        if (navigator.Practice.Bends != bends) SaveSystem.SetInt(bendsKey, bends = navigator.Practice.Bends);
        if (Help != DrivingHelp.None && turns < learnt && navigator.HasTurned) SaveSystem.SetInt(turnsKey, ++turns);
        return wish;
    }

    /// Behind whoever drives ahead, and out of the way of others.
    void KeepApart(VehicleController vehicle, float wish, bool insists)
    {
        const float means = .7f; // seconds; shorter, his keys only keep him on his way
        bool isCarried = KeepsLane || Help == DrivingHelp.Light && RoadNavigator.Instance is { Practice.IsNew: true }; // a beginner has enough to do with the wheel
        bool steers = wish != 0 && (isCarried || Clock.Now - tapped.At > means);
        vehicle.RollGuard.Allow(GapKeeping.Pace(vehicle, passes: insists || RoadNavigator.Instance is { IsTurning: true }, steers, isLate: !isCarried), WaitFor.Queue);
        if (!insists && isCarried) vehicle.RollGuard.Allow(JoinKeeping.Pace(vehicle), WaitFor.Gap);
    }

    const float heavy = 45_000; // kilograms that take all of the engine's brake: without it a truck rolls on for half a minute

    /// Backwards a trailer folds more and more by itself. Who lets go of the keys backs straight on, as he would without one.
    public static float Straighten(VehicleController truck)
    {
        const float length = 7.6f; // from a kingpin to the wheels
        if (truck.Hitch is not { IsAttached: true, Joint: { } joint }) return 0;
        float folded = -joint.Yaw, keeps = MathF.Atan(truck.Wheels.Wheelbase * MathF.Sin(folded * MathF.PI / 180) / length) * 180 / MathF.PI;
        return Math.Clamp((keeps + .7f * folded) / truck.Steering.Range(truck.Speed), -1, 1);
    }

    protected override void OnDisabled()
    {
        if (Vehicle is { Input.ReadsPlayer: true } vehicle) vehicle.Input.State = default;
    }
}
