using Roadmirth.Models.Creatures;
using Roadmirth.World;

namespace Roadmirth.Game.Props;

/// His body: it glides after the place that he has got to, and its legs keep step with the ground.
public sealed partial class PedestrianController
{
    const float eases = .2f, turning = 5; // seconds; radians a second
    const float stands = .02f; // metres a second

    Dodge dodge = null!;
    Vector3 shown;
    float heading;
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

    protected override void OnUpdate()
    {
        if (!active || Clock.Delta is not (> 0 and var seconds) || Thing.Parent is not { } region) return;
        var left = Place - shown;
        float far = left.Length(), pace = walkSpeed * Math.Min(1, far / (walkSpeed * eases));
        var step = far > 1e-4f ? left * Math.Min(1, pace * seconds / far) : Vector3.Zero;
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
        legs.Speed = moves > stands ? Math.Clamp(moves / Figures.WalkingSpeed, .3f, 3.5f) : 1;
        if (body is { Shown: >= 0 } view && LampLight != null && Game.Stage.Air.Lamps > 0) view.LampLight = LampLight(Thing.Position + Vector3.UnitY);
    }
}
