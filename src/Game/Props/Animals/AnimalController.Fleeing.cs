using Roadmirth.World;

namespace Roadmirth.Game.Props;

/// It runs out of a truck's way, and walks back to its spot when that has gone.
public sealed partial class AnimalController
{
    const float turning = 300, settles = 90; // degrees a second
    const float runs = 3.6f, walks = 1.2f;   // metres a second at which its legs move as they were drawn
    const float looks = .1f;                 // seconds from one look to the next

    Vector3 home;
    Quaternion facing;
    Dodge dodge = null!;
    bool isAway;
    double looksAt;

    protected override void OnUpdate()
    {
        if (!isAway && Clock.Now < looksAt) return;
        looksAt = Clock.Now + looks;
        if (Thing.Parent is not { } region || Clock.Delta is not (> 0 and var seconds)) return;
        var (wanted, before) = (region.ToWorld(home), dodge.Aside);
        dodge.Update(wanted, seconds);
        if (!isAway && dodge.Aside == Vector3.Zero) return;
        if (!isAway) loop.Stop();
        isAway = true;
        var step = dodge.Aside - before;
        Thing.WorldPosition = OnGround(wanted + dodge.Aside);
        if (step != Vector3.Zero) Thing.WorldRotation = Turns.Towards(Thing.WorldRotation, Turns.Looking(step), turning * seconds);
        else if (dodge.Aside == Vector3.Zero) Thing.Rotation = Turns.Towards(Thing.Rotation, facing, settles * seconds);
        Move(step.Length() / seconds);
        if (dodge.Aside != Vector3.Zero || Math.Abs(Quaternion.Dot(Thing.Rotation, facing)) < .9999f) return;
        (Thing.Position, Thing.Rotation, isAway) = (home, facing, false);
        Begin();
    }

    void Move(float pace)
    {
        string state = pace < .05f ? "Idle" : pace > 2 ? "Run_loop" : "Walk_loop";
        if (anim is not { } legs) return;
        if (!legs.Repertoire.Has(state)) state = "Idle"; // a hen only hurries
        if ((legs.Next ?? legs.Current).State != state) legs.CrossFade(state, .15f);
        legs.Speed = state switch { "Run_loop" => Math.Min(2, pace / runs), "Walk_loop" => pace / walks, _ => 1 };
    }

    /// Pastures slope.
    Vector3 OnGround(Vector3 at)
    {
        const float above = 2;
        return Game.Physics.Ray(at + Vector3.UnitY * above, -Vector3.UnitY, 2 * above, out var hit, Layers.Ground) ? at with { Y = at.Y + above - hit.Distance } : at;
    }
}
