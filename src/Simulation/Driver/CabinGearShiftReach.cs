namespace Roadmirth.Simulation;

/// Takes the right hand from the wheel to the gear lever and back. The wheel comes first: when it needs both hands, he returns at
/// once.
public sealed class CabinGearShiftReach(CabinGearShiftReach.Settings settings)
{
    /// Seconds.
    public sealed record Settings
    {
        public bool enabled { get; init; }
        public float reachTime { get; init; } = .25f;
        public float holdTime { get; init; } = .12f;
        public float returnTime { get; init; } = .3f;
    }

    public enum Phase { Idle, Reach, Hold, Return }

    const float requestLifetime = .75f, shortest = .05f;
    const float clear = .05f, off = .45f; // metres, and how near to the knob the hand turns no more: it would go through it
    static readonly Vector3 aroundWheel = new(.08f, -.04f, -.11f);
    float pending, elapsed, returnWeight;
    (Vector3 At, Quaternion Turn) knob;

    /// The hand on the knob, wherever the lever is now. Without one nobody reaches for it.
    public (Vector3 At, Quaternion Turn)? target { get; set; }
    public Phase phase { get; private set; }
    public bool Active => phase != Phase.Idle;
    /// Until the hand lies on the knob.
    public bool IsComing => pending > 0 || phase == Phase.Reach;
    /// How far the hand is on its way from the wheel, from 0 to 1.
    public float Weight { get; private set; }
    public Vector3 Position { get; private set; }
    public Quaternion Rotation { get; private set; }

    bool CanReach => settings.enabled && target != null;

    public void Request()
    {
        if (phase == Phase.Hold) elapsed = 0; // he stays for the next one
        else if (!Active && CanReach) pending = requestLifetime;
    }

    public void Reset() => (phase, Weight, returnWeight, pending, elapsed) = (Phase.Idle, 0, 0, 0, 0);

    public void Tick(float seconds, bool canStart, bool steeringNeedsHand, Vector3 gripPosition, Quaternion gripRotation)
    {
        (Position, Rotation) = (gripPosition, gripRotation);
        seconds = Math.Max(0, seconds);
        if (!CanReach) pending = 0;
        if (phase == Phase.Idle)
        {
            pending = Math.Max(0, pending - seconds);
            if (seconds == 0 || pending <= 0 || !canStart) return;
            (phase, elapsed, Weight, pending) = (Phase.Reach, 0, 0, 0);
        }
        elapsed += seconds;
        if (phase != Phase.Return && (steeringNeedsHand || !CanReach)) Return(Weight, seconds);
        else if (phase == Phase.Reach)
        {
            float share = Math.Clamp(elapsed / Math.Max(shortest, settings.reachTime), 0, 1);
            Weight = Ease.Smoothest(share);
            if (share >= 1) (phase, elapsed) = (Phase.Hold, 0);
        }
        else if (phase == Phase.Hold)
        {
            Weight = 1;
            if (elapsed >= settings.holdTime) Return(1, 0);
        }
        if (phase == Phase.Return)
        {
            float share = Math.Clamp(elapsed / Math.Max(shortest, settings.returnTime), 0, 1);
            Weight = returnWeight * (1 - Ease.Smoothest(share));
            if (share >= 1) Reset();
        }
        knob = target ?? knob;
        Rotation = Quaternion.Slerp(gripRotation, knob.Turn, Math.Min(1, Weight / off));
        // off the rim first, around the wheel, and down onto the knob
        Position = Vector3.Lerp(gripPosition, knob.At, Weight) + aroundWheel * MathF.Sin(MathF.PI * Weight * (1.5f - Weight / 2)) + Vector3.Transform(Vector3.UnitY, Rotation) * (clear * MathF.Sin(MathF.PI * Weight * Weight));
    }

    void Return(float from, float since) => (phase, returnWeight, elapsed) = (Phase.Return, from, since);
}
