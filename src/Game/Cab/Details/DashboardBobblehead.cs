/*
 * Feeds the motion measured at the figure's place into two springs, lean in degrees and bounce in
 * metres, and poses the joint "head" from them. Swaying calls Sway after a good measurement, and
 * Rest when the world is hidden or the truck was put elsewhere. Kick only adds speed to the lean,
 * which Sway then plays out.
 */
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Cab;

/// A figure on the dashboard whose head sits on a spring: it nods when he brakes, leans out of bends, bounces over kerbs, buzzes
/// with the engine, and gets a kick when that starts. Once all is calm it sleeps.
public sealed class DashboardBobblehead : Swaying
{
    /// <summary>
    /// Waking takes more than falling asleep, so an acceleration between the two, say .12 m/s²,
    /// doesn't switch it back and forth.
    /// </summary>
    const float wakes = .15f, rests = .1f;

    /// On its object, where it stands.
    public required ModelView Figure { get => field; init; }
    public required VehicleController vehicle { get => field; init; }
    public EngineVibration? engineVibration { get => field.IfAlive; init; }

    public float wobbleFrequency { get; init; } = 2;
    public float wobbleDamping { get; init; } = .07f;
    /// Degrees for each m/s².
    public float leanPerAcceleration { get; init; } = 2.5f;
    public float maxLean { get; init; } = 25;
    public float bounceFrequency { get; init; } = 4;
    public float bounceDamping { get; init; } = .1f;
    /// Metres for each m/s².
    public float bouncePerAcceleration { get; init; } = .0005f;
    public float maxBounce { get; init; } = .003f;
    /// m/s², and how quickly it changes.
    public float engineBuzz { get; init; } = .35f;
    public float engineBuzzFrequency { get; init; } = 9;
    /// Degrees a second.
    public float engineStartKick { get; init; } = 30;
    public float engineStartRumble { get; init; } = 1.5f;

    Hinged head = null!;
    Spring lean, bounce;
    float buzzSeed;
    bool asleep;

    /// Degrees: to the right, and forward.
    public Vector2 Lean => lean.At;
    public float Bounce => bounce.At.X;

    protected override void OnCreated()
    {
        head = new("head", Figure);
        buzzSeed = Game.Random.Between(0, 100);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        engineVibration?.StartShakeBegan.Listen(this, _ => Kick());
    }

    protected override void OnDisabled() => Rest();

    /// <summary>
    /// Measured where the figure stands. Gaining over 5 m/s between two measurements counts as
    /// being put elsewhere, and leads to Rest.
    /// </summary>
    protected override PointMotion Watch(Body? body) => new(Thing, body, Figure.Thing.Position) { Jump = 5 };
    protected override bool IsSeen => head.IsSeen;

    protected override void Rest()
    {
        (lean, bounce, asleep) = (default, default, false);
        head.Rest();
    }

    void Kick()
    {
        // While asleep, Sway may return before it uses the speed added below.
        asleep = false;
        float side = Game.Random.Share() < .5f ? -engineStartKick : engineStartKick;
        if (engineStartKick > 0) lean.Speed += new Vector2(side, Game.Random.Between(-.35f, .35f) * engineStartKick);
    }

    bool IsBuzzing => engineBuzz > 0 && vehicle.Powertrain is { Engine.IsRunning: true };
    float Shake => engineVibration?.StartShakeStrength ?? 0;

    protected override void Sway(float seconds)
    {
        if (!head.Exists) return;
        bool isStirred = IsBuzzing || Shake > 0;
        if (asleep && !isStirred && Motion.Acceleration.Length() <= wakes) return;
        // Gravity less the place's own acceleration, turned into the object's axes. Braking gives
        // a positive Z, so it nods forward; on a slope gravity alone makes it lean.
        var pull = Vector3.Transform(Game.Physics.Gravity - Motion.Acceleration, Quaternion.Conjugate(Thing.WorldRotation));
        var goal = (new Vector2(pull.X, pull.Z) + Trembles()) * leanPerAcceleration;
        // Shortens the goal but keeps its direction: 4 m/s² asks for 10 degrees, 12 m/s² for 30
        // and gets 25.
        if (goal.Length() > maxLean) goal *= maxLean / goal.Length();
        // Zero when it stands level, as gravity cancels out. An upward acceleration of 2 m/s²
        // gives −.001 m: the head sinks.
        var up = new Vector2(Math.Clamp((pull.Y + Game.Physics.Gravity.Length()) * bouncePerAcceleration, -maxBounce, maxBounce), 0);
        bounce.Ring(up, bounceFrequency, bounceDamping, seconds);
        lean.Ring(goal, wobbleFrequency, wobbleDamping, seconds);
        lean.Limit(1.3f * maxLean);
        bounce.Limit(new Vector2(1.5f * maxBounce, 0));
        head.Pose(Turns.About(Vector3.UnitX, lean.At.Y) * Turns.About(Vector3.UnitZ, -lean.At.X), new(0, bounce.At.X, 0));
        // Measured against the goal, not zero, so it can sleep while leaning on a slope. The joint
        // keeps its last pose meanwhile.
        asleep = !isStirred && Motion.Acceleration.Length() < rests && Vector2.Distance(lean.At, goal) < .05f && lean.Speed.Length() < .2f
            && Vector2.Distance(bounce.At, up) < 1e-4f && bounce.Speed.Length() < .001f;
    }

    /// The engine buzzes, and rumbles while it starts.
    Vector2 Trembles()
    {
        var all = Vector2.Zero;
        float time = (float)(Clock.Now % 1000) * engineBuzzFrequency;
        // In m/s², as it joins the pull: up to .21 at an RpmFraction of 0 and .49 at 1, about 1.2
        // degrees on either axis.
        if (IsBuzzing) all += Noise(time, buzzSeed) * (engineBuzz * (.6f + .8f * vehicle.Powertrain!.Engine.RpmFraction));
        if (Shake > 0) all += Noise(time * .7f, buzzSeed + 37) * (engineStartRumble * Shake);
        return all;

        static Vector2 Noise(float time, float seed) => new(2 * Perlin.At(time, seed) - 1, 2 * Perlin.At(seed, time) - 1);
    }
}
