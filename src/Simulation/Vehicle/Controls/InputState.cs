namespace Roadmirth.Simulation;

/// Everything a driver does at one moment, as one value: a trailer takes over its truck's.
/// The switches say that something was pressed just now; the vehicle does it once.
public record struct InputState
{
    /// −1 left to 1 right.
    public float Steering;
    public float Throttle, Brakes, Clutch, Handbrake;
    /// How hard the engine slows the truck down that gets no throttle.
    public float EngineBrake;
    public bool Horn;

    public bool LeftBlinker, RightBlinker, Hazards, LowBeam, HighBeam, ExtraLights;
    public bool Engine, Couple, ShiftUp, ShiftDown;

    /// Forward drive and braking on one axis.
    public readonly float Vertical => Throttle - Brakes;

    internal readonly InputState Checked() => this with
    {
        Steering = Finite(Steering, -1),
        Throttle = Finite(Throttle, 0),
        Brakes = Finite(Brakes, 0),
        Clutch = Finite(Clutch, 0),
        Handbrake = Finite(Handbrake, 0),
        EngineBrake = Finite(EngineBrake, 0),
    };

    static float Finite(float value, float least) => float.IsFinite(value) ? Math.Clamp(value, least, 1) : 0;

    /// What is held goes on, what was pressed is done.
    internal readonly InputState Held() => new()
    {
        Steering = Steering, Throttle = Throttle, Brakes = Brakes, Clutch = Clutch, Handbrake = Handbrake, EngineBrake = EngineBrake, Horn = Horn,
    };
}
