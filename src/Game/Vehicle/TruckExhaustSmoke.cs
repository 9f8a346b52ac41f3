using Roadmirth.Game.Garage;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Vehicle;

/// Smoke that tells how a truck is kept. A stock engine breathes out the same thin grey all the time. A bigger one sends up a short
/// puff when it pulls a rig from rest, through which its driver still sees the road; a broken one smokes darkly as long as it works.
[Order(100)]
public sealed class TruckExhaustSmoke : Component
{
    const float toKmh = 3.6f, usual = 2;

    public required VehicleController vehicle { get => field; init; }
    public required VehicleCustomizer customizer { get => field; init; }
    /// Of the bigger engines, and of the stock one.
    public required ExhaustStacks stacks { get => field; init; }
    public required ExhaustStacks defaultStacks { get => field; init; }
    public int heavySmokeFromEngine { get; init; } = 1;

    // ---- How much, and how dark ----

    /// Puffs a second without load and at full smoke, and on each metre then.
    public float idleRate { get; init; } = 3;
    public float fullLoadRate { get; init; } = 20;
    public float fullLoadRatePerMetre { get; init; } = .8f;
    /// Per second.
    public float response { get; init; } = 4;
    public float fallResponse { get; init; } = 1.2f;
    /// With their density.
    public Vector4 cleanColor { get; init; } = new(.6f, .6f, .6f, .1f);
    public Vector4 puffColor { get; init; } = new(.31f, .3f, .29f, .13f);
    public Vector4 sootColor { get; init; } = new(.17f, .16f, .155f, .3f);
    public float amountVariation { get; init; } = .12f;

    // ---- Its puffs: m/s, metres, km/h, seconds ----

    public float idleExitSpeed { get; init; } = 1.5f;
    public float maxExitSpeed { get; init; } = 5;
    public float lightSize { get; init; } = .25f;
    public float loadSize { get; init; } = .45f;
    public float speedSizeGain { get; init; } = .8f;
    public float sizeSpeed { get; init; } = 70;
    public float maxTrailLength { get; init; } = 15;
    public float minLifetime { get; init; } = .9f;
    public Between baseLifetime { get; init; } = (.9f, 1.4f);
    public Between brokenLifetime { get; init; } = (1.8f, 2.8f);
    /// Metres a second.
    public float growth { get; init; } = .45f;
    public float brokenGrowth { get; init; } = .9f;

    // ---- From which damage it smokes all the time, and from which at its worst ----

    public float smokesFrom { get; init; } = .4f;
    public float smokesMost { get; init; } = .9f;

    // ---- What makes one puff darker ----

    /// How fast the pedal goes down, per second.
    public float throttleStab { get; init; } = 2;
    public float stabBoost { get; init; } = .7f;
    public float shiftBoost { get; init; } = .1f;
    public float puffDarkTime { get; init; } = .7f;
    public float burstCooldown { get; init; } = 5;

    // ---- Over the trailer's roof ----

    public float trailerClearance { get; init; } = 1.2f;
    public float maxLift { get; init; } = 4.5f;
    public float outwardShare { get; init; } = .35f;
    /// Full at first, gone after a fifth of a life.
    public static readonly KeyCurve LiftShape = new(new(0, 1), new(.12f, 1), new(.22f, 0), new(1, 0));

    // ---- Less where it is seen less ----

    public float cabViewScale { get; init; } = .6f;
    public float farDistance { get; init; } = 90;
    public float farScale { get; init; } = .35f;

    float lastThrottle, noiseSeed, trailerRoof, trailerFront;
    int lastGear;
    long lastStep;
    double nextBurstTime;
    bool shiftPuffPending, modeSet, running;
    Kingpin? measured { get => field.IfAlive; set; }

    /// From 0 to 1.
    public float Smoke { get; private set; }
    /// What is left of the last dark puff.
    public float Burst { get; private set; }
    public bool UsesHeavySmoke { get; private set; } = true;

    protected override void OnCreated() => noiseSeed = Game.Random.Between(0, 100);

    protected override void OnEnabled() => customizer.EngineChanged.Listen(this, ApplyEngine);
    protected override void OnStart() => ApplyEngine(customizer.EngineIndex);

    [Command("truck.smoke", "Lets the truck smoke as with one of its engines, whichever is fitted", Example = "2")]
    public void ApplyEngine(int engineIndex)
    {
        bool isHeavy = engineIndex >= heavySmokeFromEngine;
        if (modeSet && UsesHeavySmoke == isHeavy) return;
        (UsesHeavySmoke, modeSet, running) = (isHeavy, true, false);
        defaultStacks.Thing.Active = !isHeavy;
        stacks.Play(false);
        if (!isHeavy) foreach (var pipe in stacks.Pipes) pipe.Clear();
    }

    protected override void OnLateUpdate()
    {
        if (!UsesHeavySmoke || vehicle.Powertrain is not { } drive) return;
        if (drive.Engine.IsRunning != running) stacks.Play(running = drive.Engine.IsRunning);
        if (!running || Clock.Delta <= 0) return;
        Notice(vehicle.Input.Throttle, drive.Transmission.Gear);
        Burst = Math.Max(0, Burst - Clock.Delta / Math.Max(puffDarkTime, .05f));
        float goal = Math.Max(Math.Clamp(drive.Engine.Load, 0, 1), Burst);
        Smoke += (goal - Smoke) * Approach.Share(goal > Smoke ? response : fallResponse, Clock.Delta);
        Shape(drive.Engine.RpmFraction);
    }

    /// Of the pedal once per physics step: between two pictures it would seem to stand or to leap.
    void Notice(float throttle, int gear)
    {
        float seconds = (Clock.PhysicsSteps - lastStep) * Clock.PhysicsDelta;
        if (seconds > 0)
        {
            if ((throttle - lastThrottle) / seconds > throttleStab) Puff(stabBoost);
            (lastThrottle, lastStep) = (throttle, Clock.PhysicsSteps);
        }
        shiftPuffPending |= lastGear >= 1 && gear >= 1 && gear != lastGear;
        lastGear = gear;
        if (throttle <= .5f || !shiftPuffPending) return;
        shiftPuffPending = false;
        Puff(shiftBoost);
    }

    void Puff(float strength)
    {
        if (Clock.Now < nextBurstTime) return;
        Burst = Math.Max(Burst, strength);
        nextBurstTime = Clock.Now + burstCooldown;
    }

    void Shape(float rpm)
    {
        const float rolls = 9; // m/s: there a sound engine has got over the hardest
        float noise = Perlin.At(noiseSeed, (float)(Clock.Now * 6 % 4096)), speed = vehicle.Speed;
        float broken = Math.Clamp((vehicle.Damage.Amount - smokesFrom) / (smokesMost - smokesFrom), 0, 1);
        float heavy = float.Lerp(Burst * Math.Clamp(1 - speed / rolls, 0, 1), Math.Max(Smoke, Burst), broken), amount = Cost() * (1 + amountVariation * (2 * noise - 1));
        var colour = Vector4.Lerp(cleanColor, Vector4.Lerp(puffColor, sootColor, broken), Math.Min(1, 1.4f * heavy));
        float fast = Math.Clamp(speed * toKmh / Math.Max(sizeSpeed, 1), 0, 1);
        Between lasts = (float.Lerp(baseLifetime.Least, brokenLifetime.Least, broken), float.Lerp(baseLifetime.Most, brokenLifetime.Most, broken));
        float exit = float.Lerp(idleExitSpeed, maxExitSpeed, rpm), size = float.Lerp(lightSize, loadSize, heavy) * (1 + speedSizeGain * fast);
        float trail = speed > .5f && maxTrailLength > 0 ? maxTrailLength / speed : float.MaxValue;
        amount *= Math.Min(1, usual / stacks.Pipes.Count); // twin pipes share it
        bool isPulling = MeasureTrailer();
        int at = 0;
        foreach (var pipe in stacks.Pipes)
        {
            pipe.Colour = colour.AsVector3() * .92f;
            pipe.OtherColour = colour.AsVector3() * 1.05f;
            pipe.Density = colour.W;
            pipe.Speed = (exit * .8f, exit * 1.15f);
            pipe.Size = (size * .8f, size * 1.25f);
            pipe.Life = (Math.Max(minLifetime, Math.Min(lasts.Least, trail)), Math.Max(minLifetime, Math.Min(lasts.Most, trail)));
            pipe.Growth = float.Lerp(growth, brokenGrowth, broken);
            pipe.Rate = amount * float.Lerp(idleRate, fullLoadRate, heavy);
            pipe.RatePerMetre = amount * heavy * fullLoadRatePerMetre;
            stacks.Push(at++, isPulling ? Lift(pipe, speed) : default);
        }
    }

    /// Of a new trailer, once: how high it is, and where it begins on the truck.
    bool MeasureTrailer()
    {
        if (vehicle.Hitch?.Trailer is not { } trailer) { measured = null; return false; }
        if (measured == trailer) return true;
        (measured, trailerRoof, trailerFront) = (trailer, float.MinValue, float.MinValue);
        foreach (var view in trailer.Thing.All<ModelView>(hiddenToo: false))
        {
            if (view.Thing != trailer.Thing && !view.IsCarried) continue; // a mark for couplings floats above
            var at = trailer.Thing.ToLocal(view.Thing.WorldPosition);
            trailerRoof = Math.Max(trailerRoof, at.Y + view.Model.Max.Y);
            trailerFront = Math.Max(trailerFront, at.Z + view.Model.Max.Z + vehicle.Hitch.At.Z - trailer.At.Z);
        }
        return true;
    }

    /// A pipe that points up and ends too low sends its smoke over the trailer, and a little outward. m/s², in the world.
    Vector3 Lift(Particles pipe, float speed)
    {
        const float up = .5f;
        var at = pipe.Thing.Position;
        float gap = trailerRoof + trailerClearance - at.Y;
        if (gap <= 0 || Vector3.Transform(Vector3.UnitZ, pipe.Thing.Rotation).Y < up) return default;
        float time = Math.Max(at.Z - trailerFront, .3f) / Math.Max(speed, 3), rise = gap / Math.Max(time, .15f);
        float strength = Math.Min(maxLift, rise) / Math.Max(.17f * pipe.Life.Most, .05f);
        return (Thing.Upward + Thing.Right * (at.X < 0 ? -outwardShare : outwardShare)) * strength;
    }

    float Cost()
    {
        float share = vehicle.HasCameraInside.Now ? cabViewScale : 1;
        if (farDistance <= 0 || Game.Stage.Eye is not { } eye) return share;
        float beyond = Math.Clamp((Vector3.Distance(eye.Thing.WorldPosition, Thing.WorldPosition) - farDistance) / farDistance, 0, 1);
        return share * float.Lerp(1, farScale, beyond);
    }

    /// Puffs as bigger engines make them; how many, how dark and how large is told in every picture.
    public static Particles Heavy() => new() { IsPlaying = false, Opening = 10, Radius = .06f, Rise = .4f, Carried = .35f, Drag = 1.6f, Most = 110 };
    /// A thin grey breath.
    public static Particles Stock() => new()
    {
        Rate = 8, Life = (.9f, 1.7f), Size = (.09f, .16f), Growth = .42f, Speed = (1.1f, 2), Opening = 12, Colour = new(.50f, .50f, .51f), Density = .11f, Rise = .6f, Carried = .6f,
    };
    /// What an engine spits out that has stood.
    public static Particles Cough() => new()
    {
        IsPlaying = false, Life = (1.2f, 2.4f), Size = (.12f, .30f), Growth = .85f, Speed = (.7f, 3.8f), Opening = 15, Radius = .05f, Colour = new(.22f, .21f, .20f), OtherColour = new(.38f, .37f, .36f), Density = .3f, Rise = .5f, Carried = .6f,
    };
}
