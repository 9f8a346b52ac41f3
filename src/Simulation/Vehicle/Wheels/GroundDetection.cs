namespace Roadmirth.Simulation;

/// On what the vehicle stands, and how that holds.
public sealed class GroundDetection
{
    /// The tag of the ground under most of the wheels; none in the air.
    public Tag Surface { get; private set; }
    /// Dry or wet: the weather changes it.
    public SurfacePreset Preset { get; set; } = SurfacePreset.Dry;

    internal void Advance(Wheels wheels)
    {
        int most = 0;
        Tag found = default;
        foreach (var wheel in wheels)
        {
            if (!wheel.IsGrounded) continue;
            int same = 0;
            foreach (var other in wheels) if (other.IsGrounded && other.Ground == wheel.Ground) same++;
            if (same > most) (found, most) = (wheel.Ground, same);
        }
        Surface = found;
    }
}
