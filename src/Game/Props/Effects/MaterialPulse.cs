namespace Roadmirth.Game.Props;

/// One slot of a model swings between two colours, on this object alone. A lamp's glow swings with it.
public sealed class MaterialPulse : Component
{
    public Color colorA { get; init; } = new(0xFFFFFF);
    public Color colorB { get; init; } = new(0xFFEB04);
    /// Times a second.
    public float pulseSpeed { get; init; } = 1;
    public Slot slot { get; init; } = Slot.Paint;
    /// How bright it is with its second colour.
    public float glow { get; init; }
    ModelView? rend { get => field.IfAlive; set; }
    float t;

    protected override void OnCreated() => rend = Thing.Get<ModelView>();

    protected override void OnUpdate()
    {
        if (rend is not { } view) return;
        t += Clock.Delta * pulseSpeed;
        float share = Math.Clamp((MathF.Sin(t * MathF.Tau) + 1) / 2, 0, 1);
        view[slot].Colour = Vector3.Lerp(colorA.AsVector(), colorB.AsVector(), share);
        if (glow > 0) view[slot].Glow = glow * share;
    }
}
