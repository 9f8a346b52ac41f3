namespace Roadmirth.Game.Vehicle;

/// The orange lamps on the roof, if the truck has any. So far they flash without lighting the road.
[Order(20)]
public sealed class BeaconFlasher : Component
{
    const float turnsPerSecond = 1.6f, sharpness = 6, baseGlow = .12f;

    public required ModelView view { get; init; }
    public bool switchedOn { get; set; }
    public bool Fitted { get; private set; }
    public bool IsOn => Fitted && switchedOn;

    protected override void OnCreated() => Fitted = view.Model.Levels[0].Pieces.Any(static piece => piece.Slot == Slot.Beacon);

    protected override void OnLateUpdate()
    {
        if (!Fitted) return;
        float facing = Math.Max(0, MathF.Cos((float)(Clock.Now * turnsPerSecond % 1) * MathF.Tau));
        view[Slot.Beacon].Glow = switchedOn ? baseGlow + (1 - baseGlow) * MathF.Pow(facing, sharpness) : 0;
    }
}
