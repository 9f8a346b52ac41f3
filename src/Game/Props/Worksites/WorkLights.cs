using Roadmirth.Game.Environment;

namespace Roadmirth.Game.Props;

/// A machine's own lamps at night, and its beacon, which turns whenever it works.
public sealed class WorkLights(ModelView view) : Component
{
    const float turnsPerSecond = 1.1f, sharpness = 6, dim = .12f;
    /// What towers and other machines throw on it.
    const float lit = .035f;
    readonly float phase = view.Model.Max.X * 7 % 1;

    protected override void OnLateUpdate()
    {
        if (!view.IsSeen) return;
        float night = FakeLightGroup.Night, facing = Math.Max(0, MathF.Cos((float)((Clock.Now * turnsPerSecond + phase) % 1) * MathF.Tau));
        view[Slot.Head].Glow = view[Slot.Work].Glow = night;
        view[Slot.Tail].Glow = night * .5f;
        view[Slot.Paint].Glow = view[Slot.Paint2].Glow = view[Slot.Paint3].Glow = night * lit;
        view[Slot.Beacon].Glow = dim + (1 - dim) * MathF.Pow(facing, sharpness);
    }
}
