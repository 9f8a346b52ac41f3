using Roadmirth.Models.Creatures;
using Roadmirth.World;

namespace Roadmirth.Game.Props;

/// Who stays in one place gets up and out of a truck's way, and comes back to what he was at when it is gone.
public sealed class Bystander : Component
{
    const float turning = 420; // degrees a second

    Vector3 home;
    Quaternion facing;
    Dodge dodge = null!;
    bool isAway;

    public required Animator animator { get => field; init; }
    public required NPCBehaviorController behavior { get => field; init; }

    protected override void OnCreated() => (home, facing, dodge) = (Thing.Position, Thing.Rotation, new(Game));

    protected override void OnUpdate()
    {
        if (Thing.Parent is not { } region || Clock.Delta is not (> 0 and var seconds)) return;
        var (wanted, before) = (region.ToWorld(home), dodge.Aside);
        dodge.Update(wanted, seconds);
        bool isHome = dodge.Aside == Vector3.Zero;
        if (isHome && !isAway) { Turn(facing, seconds); return; }
        var step = dodge.Aside - before;
        bool moves = step.LengthSquared() > 1e-6f;
        if (!isAway) behavior.Enabled = false; // his hands are free, too
        animator.Enabled = true;
        Thing.WorldPosition = wanted + dodge.Aside;
        if (moves) Thing.WorldRotation = Turns.Towards(Thing.WorldRotation, Turns.Looking(step), turning * seconds);
        if (!isAway && !moves) animator.CrossFade("Idle", .25f);
        animator.Set("IsWalking", moves);
        animator.Speed = moves ? Math.Min(2.5f, step.Length() / seconds / Figures.WalkingSpeed) : 1;
        isAway = !isHome;
        if (isHome) behavior.Enabled = true;
    }

    void Turn(Quaternion to, float seconds)
    {
        if (Thing.Rotation != to) Thing.Rotation = Turns.Towards(Thing.Rotation, to, turning * seconds);
    }
}
