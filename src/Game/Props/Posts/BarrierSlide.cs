/*
 * Slides a gate between 0 and openPos with a tween, and is listed among the game's Halts while
 * enabled. What it reports there follows the gate's real place, whereas isOpen follows the last
 * order.
 */
using Roadmirth.Simulation;

namespace Roadmirth.Game.Props;

/// A gate that slides aside.
public sealed class BarrierSlide : Component, IHalt
{
    static readonly SoundClip motor = SoundClip.Get("sounds/boom");
    readonly SoundSource sound = new() { Spatial = 1, Near = 8, Far = 120, Group = SoundGroup.World };
    Tween motion;

    public required Thing gate { get => field.IfAlive!; init; }
    /// Sideways, from its object; closed it stands at 0.
    public float openPos { get; init; }
    public float duration { get; init; } = 1.5f;
    public bool isOpen { get; private set; }

    /// <summary>
    /// With openPos 5 a gate at 4.6 is still shut, at 4.8 no longer. A gate that is gone counts as
    /// open.
    /// </summary>
    bool IHalt.IsShut => MathF.Abs((gate?.Position.X ?? openPos) - openPos) > .3f;
    (Vector3, Vector3) IHalt.Lane => (Thing.WorldPosition, Thing.Forward);

    protected override void OnCreated() => Thing.Add(sound);
    protected override void OnEnabled() => Game.Of<Halts>().All.Add(this);
    protected override void OnDisabled() => Game.Of<Halts>().All.Remove(this);

    public void OpenBarrier() => Move(true, openPos, Ease.OutBack);
    public void CloseBarrier() => Move(false, 0, Ease.OutQuad);

    void Move(bool opens, float to, Func<float, float> ease)
    {
        if (isOpen != opens) sound.PlayOnce(motor, pitch: .7f);
        isOpen = opens;
        // Otherwise two tweens would write the same position. The new one starts from wherever the
        // gate is now.
        motion.Stop();
        float from = gate?.Position.X ?? 0;
        // Y and Z become 0, so any offset belongs on the gate's parent.
        motion = Animate(duration, t => gate?.Position = new(float.Lerp(from, to, t), 0, 0), ease);
    }
}
