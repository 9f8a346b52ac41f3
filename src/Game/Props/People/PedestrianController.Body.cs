using Roadmirth.Models.Creatures;
using Roadmirth.World;

namespace Roadmirth.Game.Props;

/// His body: it turns to where he wishes to go and walks there, and its legs keep step with the ground.
public sealed partial class PedestrianController
{
    const float stands = .02f, ends = .7f, starts = 2.2f, slows = 4, settles = .35f; // m/s, m/s, m/s², m/s², s

    Dodge dodge = null!;
    /// Metres a second.
    Vector3 wish;
    float heading, pace;
    bool isWalking;
    double stood;
    BodyView? body { get => field.IfAlive; set; }

    /// How light the lamps around make a place of the region, from 0 to 1.
    public Func<Vector3, float>? LampLight { get; init; }

    void StandAt(Vector3 place)
    {
        Thing.Position = Place = place;
        heading = MathF.Atan2(leg.X, leg.Z);
        Thing.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, heading);
        (body, wish, isWalking) = (Thing.Get<BodyView>(), default, false);
    }

    /// He turns, sets off softly, and comes to rest when one foot passes the other: so none slides.
    Vector3 Walk(float seconds)
    {
        float wanted = wish.Length();
        if (wanted > 0) TurnTo(wish, seconds);
        var ahead = new Vector3(MathF.Sin(heading), wanted > 0 ? wish.Y / wanted : 0, MathF.Cos(heading));
        if (Bumps(ahead)) Rest();
        if (!isWalking)
        {
            if (wanted == 0 || Clock.Now < stood) return default;
            (isWalking, pace) = (true, 0);
        }
        float goal = wanted > 0 ? wanted : ends;
        pace = pace < goal ? Math.Min(goal, pace + starts * seconds) : Math.Max(goal, pace - slows * seconds);
        if (wanted == 0 && pace <= ends && (animator is not { Enabled: true } legs || Figures.Passes(legs))) Rest();
        return isWalking ? ahead * (pace * seconds) : default;
    }

    /// Both feet come down before one is lifted again.
    void Rest() => (isWalking, stood) = (false, Clock.Now + settles);

    void TurnTo(Vector3 way, float seconds)
    {
        const float haste = 8, fastest = 5; // a second; radians a second
        heading += Math.Clamp(MathF.IEEERemainder(MathF.Atan2(way.X, way.Z) - heading, MathF.Tau) * haste, -fastest, fastest) * seconds;
        Thing.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, heading);
    }

    protected override void OnUpdate()
    {
        if (!active || Clock.Delta is not (> 0 and var seconds) || Thing.Parent is not { } region) return;
        var step = Walk(seconds);
        var before = dodge.Aside;
        Place += step;
        dodge.Update(region.ToWorld(Place), seconds);
        step += Vector3.Transform(dodge.Aside - before, Quaternion.Conjugate(region.WorldRotation));
        Thing.Position = Place + Vector3.Transform(dodge.Aside, Quaternion.Conjugate(region.WorldRotation));
        float moves = (step with { Y = 0 }).Length() / seconds;
        if (dodge.Aside != before) TurnTo(step, seconds);
        if (animator is not { Enabled: true } legs) return;
        legs.Set("IsWalking", moves > stands);
        legs.Set("Speed", moves);
        legs.Speed = moves > stands ? Math.Min(moves / Figures.WalkingSpeed, 3.5f) : 1;
        if (body is { Shown: >= 0 } view && LampLight != null && Game.Stage.Air.Lamps > 0) view.LampLight = LampLight(Thing.Position + Vector3.UnitY);
    }
}
