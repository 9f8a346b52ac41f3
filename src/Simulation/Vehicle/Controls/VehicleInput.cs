namespace Roadmirth.Simulation;

/// What a vehicle is told to do, and by whom.
public sealed class VehicleInput
{
    /// All of it as one value.
    public InputState State { get; set; }
    /// The player's controls write here. Off: somebody else does.
    public bool ReadsPlayer { get; set; } = true;
    /// In reverse the two pedals change their meaning.
    public bool SwapsInReverse { get; set; }
    internal bool IsReversing { get; set; }

    bool Swaps => SwapsInReverse && IsReversing;
    public float Throttle { get => Swaps ? State.Brakes : State.Throttle; set => State = State with { Throttle = value }; }
    public float Brakes { get => Swaps ? State.Throttle : State.Brakes; set => State = State with { Brakes = value }; }
    public float Steering { get => State.Steering; set => State = State with { Steering = value }; }
    public float Clutch { get => State.Clutch; set => State = State with { Clutch = value }; }
    public float Handbrake { get => State.Handbrake; set => State = State with { Handbrake = value }; }
    public float Vertical => State.Vertical;
}
