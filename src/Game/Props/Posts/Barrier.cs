/*
 * Turns the words open and shut into movements of a boom's arm, with a motor's sound. Opening
 * waits in a routine, shutting acts at once, and both first stop an opening that still waits.
 */
using Roadmirth.Simulation;

namespace Roadmirth.Game.Props;

/// A boom that rises and sinks when told. The last word counts.
public sealed class Barrier : Component
{
    const float dent = .015f;
    static readonly SoundClip motor = SoundClip.Get("sounds/boom");
    readonly SoundSource sound = new() { Spatial = 1, Near = 6, Far = 90, Group = SoundGroup.World };
    Routine opening;

    public required BarrierArm barrierArm { get => field.IfAlive!; init; }
    /// Seconds from the word to the first movement.
    public float delayAfterScan { get; init; } = .5f;
    /// <summary>
    /// Tells the last word, not where the arm is. CheckpostSystem shuts only bars that are open by
    /// this, so it must be true during the delay already.
    /// </summary>
    public bool isOpen { get; private set; }

    protected override void OnCreated()
    {
        Thing.Add(sound);
        (barrierArm.IsShut, barrierArm.Dents) = (true, dent);
    }

    public void OpenBarrier()
    {
        isOpen = true;
        opening.Stop();
        opening = Open();
    }

    async Routine Open()
    {
        await Seconds(delayAfterScan);
        Move(isShut: false);
    }

    public void CloseBarrier()
    {
        isOpen = false;
        opening.Stop();
        Move(isShut: true);
    }

    void Move(bool isShut)
    {
        // Shut again within the delay, the arm never moved: nothing to do, and no sound.
        if (barrierArm is not { } arm || arm.IsShut == isShut) return;
        arm.IsShut = isShut;
        sound.PlayOnce(motor, pitch: isShut ? .92f : 1);
    }
}
