namespace Roadmirth.Game.Environment;

/// The sun or the moon. It shines along its object's forward direction.
public sealed class SkyLight : Component
{
    public Vector3 Colour { get; set; } = Vector3.One;
    public float Intensity { get; set; } = 1;
    /// How much of its light shadows take.
    public float Shadows { get; set; } = 1;

    public Vector3 Towards => -Thing.Forward;
}
