namespace Roadmirth.Game.Props;

/// Bobs up and down around its place: boats, signs.
public sealed class HoverObject : Component
{
    public float hoverHeight { get; init; } = .25f;
    /// Radians a second.
    public float hoverSpeed { get; init; } = 2;
    /// Relative to its parent.
    public Vector3 startPosition { get; init; }

    protected override void OnUpdate() => Thing.Position = startPosition + new Vector3(0, hoverHeight * (float)Math.Sin(Clock.Now * hoverSpeed), 0);
}
