using Roadmirth.Models.Creatures;

namespace Roadmirth.World;

/// Who somebody is, and what he is at.
public sealed record Figure(string Kind, int Dress, string Motion, float Moment);

/// Somebody who stands or sits around as a prop. Without a figure of his own he can't move his legs.
public readonly record struct Person(Prop Prop, Vector3 At, float Heading, Figure? Alive);

/// People who stand around cost nothing until a truck comes their way: then they come to life and step aside.
public sealed class Bystanders(Person[] people, Scenery scenery) : Component
{
    readonly List<Person> calm = [.. people];

    protected override void OnUpdate()
    {
        var feared = Game.Of<AllFeared>();
        for (int i = calm.Count - 1; i >= 0; i--)
        {
            var one = calm[i];
            if (feared.WayOut(Thing.ToWorld(one.At), out _) == null) continue;
            calm.RemoveAt(i);
            scenery.Grid.Remove(one.Prop, one.At);
            scenery.Patches.RemoveAll(patch => patch.Place.Translation == one.At);
            Thing.Add(new Thing("Bystander", Parts(one)) { Position = one.At, Angles = new(0, one.Heading, 0) });
        }
    }

    static Living[] Parts(Person one)
    {
        if (one.Alive is not { } who) return [new ModelView(Model.Of(one.Prop)), new Bystander(null, "")];
        var (body, animator) = Figures.Alive(who.Kind, who.Dress);
        animator.Play(who.Motion, who.Moment);
        return [body, animator, new Bystander(animator, who.Motion)];
    }
}

/// Steps aside, and comes back to what he was at when the truck is gone. Who has no legs to move hops.
public sealed class Bystander(Animator? animator, string motion) : Component
{
    const float turning = 8, hops = 3.5f, high = .12f; // radians a second; a second; metres
    Vector3 home;
    Quaternion facing;
    Dodge dodge = null!;
    float moved;
    bool isAway;

    protected override void OnStart() => (home, facing, dodge) = (Thing.Position, Thing.Rotation, new(Game));

    protected override void OnUpdate()
    {
        var (wanted, before) = (Thing.Parent!.ToWorld(home), dodge.Aside);
        dodge.Update(wanted, Clock.Delta);
        var step = dodge.Aside - before;
        bool moves = step.LengthSquared() > 1e-6f;
        moved = moves ? moved + Clock.Delta : 0;
        float hop = animator == null ? high * MathF.Abs(MathF.Sin(moved * hops * MathF.PI)) : 0;
        Thing.WorldPosition = wanted + dodge.Aside + new Vector3(0, hop, 0);
        if (moves) Thing.WorldRotation = Quaternion.Slerp(Thing.WorldRotation, Turns.Looking(step), Math.Min(1, turning * Clock.Delta));
        else if (dodge.Aside == Vector3.Zero) Thing.Rotation = Quaternion.Slerp(Thing.Rotation, facing, Math.Min(1, turning * Clock.Delta));
        animator?.Set("IsWalking", moves);
        animator?.Speed = moves ? Math.Min(2.5f, step.Length() / Clock.Delta / Figures.WalkingSpeed) : 1;
        if (isAway && dodge.Aside == Vector3.Zero) animator?.CrossFade(motion, .4f);
        isAway = dodge.Aside != Vector3.Zero;
    }
}
