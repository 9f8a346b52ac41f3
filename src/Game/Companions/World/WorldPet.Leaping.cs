using Roadmirth.World;

namespace Roadmirth.Game.Companions;

/// It leaps out of a truck's way and comes back when it is gone, and turns to who comes to it.
public sealed partial class WorldPet
{
    const float turning = 9, runs = 2.25f; // radians a second; metres a second at the size of life

    Vector3 home;
    Quaternion facing;
    Dodge dodge = null!;
    bool isAway, isTurning;

    /// Then everything else waits.
    bool Leaps()
    {
        if (Thing.Parent is not { } region || Clock.Delta is not (> 0 and var seconds)) return isAway;
        var (wanted, before) = (region.ToWorld(home), dodge.Aside);
        dodge.Update(wanted, seconds);
        var step = dodge.Aside - before;
        if (!isAway && step == Vector3.Zero) return false;
        float pace = step.Length() / seconds;
        if (!isAway)
        {
            busy.Stop();
            isAway = true;
        }
        if (pace > .05f)
        {
            if (Current != CompanionStates.Run) Play(CompanionStates.Run, Phase.Sitting);
            animator.Speed = Math.Clamp(pace / (runs * Thing.Scale.Z), .5f, 2);
            Thing.WorldPosition = wanted + dodge.Aside;
            Thing.WorldRotation = Quaternion.Slerp(Thing.WorldRotation, Turns.Looking(step with { Y = 0 }), Math.Min(1, turning * seconds));
            return true;
        }
        animator.Speed = 1;
        if (dodge.Aside != Vector3.Zero)
        {
            if (Current == CompanionStates.Run) Play(CompanionStates.Stand, Phase.Sitting); // it waits until the way is free
            return true;
        }
        Thing.Rotation = Quaternion.Slerp(Thing.Rotation, facing, Math.Min(1, turning * seconds));
        if (Math.Abs(Quaternion.Dot(Thing.Rotation, facing)) < .999f) return true;
        (Thing.Position, Thing.Rotation, isAway) = (home, facing, false);
        Play(CompanionStates.SitDown, Phase.Sitting);
        return true;
    }

    /// Who comes to it on foot sees its face.
    void TurnTo(Vector3 player, float away)
    {
        const float greets = 7, askew = .6f, straight = .05f, shuffles = 3; // metres, radians, radians a second
        if (!CompanionWorldSpawner.OnFoot || away > greets) return;
        var wanted = Turns.Looking((player - Thing.WorldPosition) with { Y = 0 });
        float apart = 2 * MathF.Acos(Math.Min(1, MathF.Abs(Quaternion.Dot(Thing.WorldRotation, wanted))));
        if (!(isTurning = apart > (isTurning ? straight : askew))) return;
        Thing.WorldRotation = Quaternion.Slerp(Thing.WorldRotation, wanted, Math.Min(1, shuffles * Clock.Delta / apart));
        facing = Thing.Rotation;
    }
}
