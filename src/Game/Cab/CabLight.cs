namespace Roadmirth.Game.Cab;

/// The lamp in the driver's own cab: a glow at night in the colour that he chose.
public sealed class CabLight : Component
{
    const float glows = .026f, tried = .30f;

    public Color Colour { get; set; } = new(0xFFD9A0);
    /// Brighter, and by day too, while he chooses a colour.
    public bool IsTried { get; set; }

    protected override void OnUpdate()
    {
        var colour = Colour.AsVector();
        Game.Stage.CabLight = colour * colour * (IsTried ? tried : glows * Game.Stage.Air.Dark);
    }

    protected override void OnDisabled() => Game.Stage.CabLight = default;
}
