using Roadmirth.Models.Creatures;
using Roadmirth.World;

namespace Roadmirth.Game.Props;

/// His body: it glides after the place that he has got to, and its legs keep step with the ground.
public sealed partial class PedestrianController
{
    const float eases = .2f, settles = .35f, turning = 5; // seconds; radians a second
    const float stands = .02f, ends = .7f, starts = 2.2f, ahead = .05f; // m/s, m/s, m/s², m

    Dodge dodge = null!;
    Vector3 shown;
    float heading, pace;
    bool isWalking;
    double stood;
    BodyView? body { get => field.IfAlive; set; }

    /// How light the lamps around make a place of the region, from 0 to 1.
    public Func<Vector3, float>? LampLight { get; init; }

    void StandAt(Vector3 place)
    {
        Thing.Position = shown = place;
        var way = targetWithOffset - place;
        heading = MathF.Atan2(way.X, way.Z);
        Thing.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, heading);
        body = Thing.Get<BodyView>();
    }

    /// After his place. He sets off softly, comes to rest when one foot passes the other, a little beyond it, and goes on once
    /// it is ahead of him again: so no foot slides.
    Vector3 Glide(Vector3 left, float seconds)
    {
        float far = left.Length(), wanted = Math.Min(walkSpeed, far / eases);
        if (!isWalking)
        {
            if (Clock.Now < stood || Vector3.Dot(left, Turns.Unit(targetWithOffset - Place)) < ahead) return Vector3.Zero;
            (isWalking, pace) = (true, 0);
        }
        bool isEnding = wanted < ends && pace >= ends;
        pace = Math.Min(pace + starts * seconds, Math.Max(wanted, ends));
        if (!isEnding) return left * Math.Min(1, pace * seconds / Math.Max(far, 1e-4f));
        isWalking = animator is { Enabled: true } legs && !Figures.Passes(legs);
        if (isWalking) return Vector3.Transform(Vector3.UnitZ, Thing.Rotation) * (ends * seconds);
        stood = Clock.Now + settles; // both feet are down before one is lifted again
        return Vector3.Zero;
    }

    protected override void OnUpdate()
    {
        if (!active || Clock.Delta is not (> 0 and var seconds) || Thing.Parent is not { } region) return;
        var step = Glide(Place - shown, seconds);
        var before = dodge.Aside;
        shown += step;
        dodge.Update(region.ToWorld(shown), seconds);
        step += Vector3.Transform(dodge.Aside - before, Quaternion.Conjugate(region.WorldRotation));
        Thing.Position = shown + Vector3.Transform(dodge.Aside, Quaternion.Conjugate(region.WorldRotation));
        float moves = (step with { Y = 0 }).Length() / seconds;
        if (moves > stands)
        {
            heading += Math.Clamp(MathF.IEEERemainder(MathF.Atan2(step.X, step.Z) - heading, MathF.Tau), -turning * seconds, turning * seconds);
            Thing.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, heading);
        }
        if (animator is not { Enabled: true } legs) return;
        legs.Set("IsWalking", moves > stands);
        legs.Set("Speed", moves);
        legs.Speed = moves > stands ? Math.Min(moves / Figures.WalkingSpeed, 3.5f) : 1;
        if (body is { Shown: >= 0 } view && LampLight != null && Game.Stage.Air.Lamps > 0) view.LampLight = LampLight(Thing.Position + Vector3.UnitY);
    }
}
