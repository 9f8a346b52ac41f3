using Roadmirth.Models.Creatures;
using Roadmirth.World;

namespace Roadmirth.Game.Props;

/// Who stays in one place gets up and out of a truck's way, and comes back to what he was at when it is gone. He greets who
/// comes to him on foot, and some look up at a truck that comes, or wave.
public sealed class Bystander : Component
{
    const float turning = 420, settles = 130, looks = .35f; // degrees a second; seconds from one look to the next

    Vector3 home;
    Quaternion facing;
    Dodge dodge = null!;
    bool isAway, lostSeat;
    double looksAt;
    /// Looks that the player has spent before him.
    int met;
    bool hasSeenTruck;

    public required Animator animator { get => field; init; }
    public required NPCBehaviorController behavior { get => field; init; }
    public required Greeting greeting { get => field; init; }

    protected override void OnCreated() => (home, facing, dodge) = (Thing.Position, Thing.Rotation, new(Game, person: Thing));

    /// Somebody has knocked something over: who sat on it, or at it, stands from now on.
    public void Miss(Vector3 thing)
    {
        const float reach = 1; // metres
        if (lostSeat || behavior.activeConfig?.animationName.StartsWith("Sit", StringComparison.Ordinal) != true && behavior.activeConfig?.animationName != "Lean" || Vector3.Distance(home, thing) > reach) return;
        lostSeat = true;
        if (isAway) return;
        behavior.Enabled = false;
        animator.CrossFade("Idle", .25f);
    }

    protected override void OnUpdate()
    {
        if (Thing.Parent is not { } region || Clock.Delta is not (> 0 and var seconds)) return;
        if (Clock.Now >= looksAt) LookUp();
        var (wanted, before) = (region.ToWorld(home), dodge.Aside);
        dodge.Update(wanted, seconds);
        bool isHome = dodge.Aside == Vector3.Zero;
        if (isHome && !isAway)
        {
            if (Thing.Rotation != facing) Thing.Rotation = Turns.Towards(Thing.Rotation, facing, settles * seconds);
            return;
        }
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
        if (isHome) behavior.Enabled = !lostSeat;
    }

    /// Whoever passes is looked at. Who stays, and looks at him, is greeted.
    void LookUp()
    {
        const float near = 3.6f, forgets = 8, beside = 2.6f, seen = .9f; // metres; cosine
        const int stays = 3;
        looksAt = Clock.Now + looks;
        if (PedestrianManager.OnFoot is not { } him)
        {
            met = 0;
            Hail();
            return;
        }
        var way = Thing.WorldPosition - him.WorldPosition;
        float far = way.Length();
        if (far > forgets) met = 0;
        else if (far < near && met == 0) { greeting.LookAt(him); met = 1; }
        else if (far < beside && met is > 0 and <= stays && Vector3.Dot(Turns.Unit(way with { Y = 0 }), him.Forward) > seen && ++met > stays) greeting.Wave(him);
    }
    /// Every fourth waves, so early that its driver sees it, and every fourth has other things on his mind.
    void Hail()
    {
        const float forgets = 90, before = .8f, early = 3.6f, near = 8, cab = 2.4f; // metres, cosine, seconds, metres twice
        if (Vehicle.VehicleManager.Instance?.ActiveVehicle is not { vehicle: { } truck } driver) return;
        var way = Thing.WorldPosition - truck.WorldPosition;
        float far = way.Length();
        if (far > forgets) hasSeenTruck = false;
        if (hasSeenTruck || far > near + early * driver.GetVehicleSpeed() || Vector3.Dot(way, truck.Forward) < before * far) return;
        hasSeenTruck = true;
        int mood = Math.Abs((int)(home.X * 7 + home.Z * 3)) % 4;
        if (mood == 0) greeting.Wave(truck, cab);
        else if (mood < 3) greeting.LookAt(truck, cab);
    }
}
