/*
 * Switches an animator off when it is created and on again after a random wait that begins when
 * the component is enabled.
 */
namespace Roadmirth.Game.Props;

/// Two who move alike don't begin together.
public sealed class RandomAnimatorStartDelay : Component
{
    public Animator? targetAnimator { get => field.IfAlive; set; }
    public float minDelay { get; init; }
    public float maxDelay { get; init; } = 1;

    protected override void OnCreated()
    {
        targetAnimator ??= Thing.Down<Animator>();
        targetAnimator?.Enabled = false;
    }

    protected override void OnEnabled() => StartAnimation();

    async Routine StartAnimation()
    {
        // A maximum below the minimum is raised to it: 2 and 1 give exactly 2 seconds.
        float least = Math.Max(minDelay, 0), delay = Game.Random.Between(least, Math.Max(maxDelay, least));
        if (delay > 0) await Seconds(delay);
        targetAnimator?.Enabled = true;
    }
}
