namespace Roadmirth.Engine;

/// An eye at its object's place, looking along its z axis. The enabled one with the highest rank fills the window.
public sealed class Camera : Component
{
    /// Degrees from top to bottom.
    public float FieldOfView { get; set; } = 50;
    public float Near { get; set; } = .3f;
    public float Far { get; set; } = 9000;
    /// Things, not terrain and sky, end here.
    public float ThingsUntil { get; set; } = 1200;
    public int Rank { get; set; }
    public uint Sees { get; set; } = 1;

    protected override void OnEnabled() => Game.Stage.Cameras.Add(this);
    protected override void OnDisabled() => Game.Stage.Cameras.Remove(this);
}
