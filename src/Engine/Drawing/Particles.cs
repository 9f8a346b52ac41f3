namespace Roadmirth.Engine;

/// From least to most; each particle gets its own. A plain number stands for itself.
public readonly record struct Between(float Least, float Most)
{
    public static implicit operator Between(float value) => new(value, value);
    public static implicit operator Between((float Least, float Most) both) => new(both.Least, both.Most);
    public float Pick(Chance chance) => chance.Between(Least, Most);
}

/// Puffs are round and soft, streaks are drawn out along their way, sparks glow.
public enum ParticleShape { Puff, Streak, Spark }

/// One of them, in the world.
public struct Particle
{
    public Vector3 Position, Velocity, Colour;
    public float Age, Life, Size, Turn, Density;
}

/// Smoke, dust, spray, sparks: born at its object, then on their own. Every value can be changed while it plays.
public sealed class Particles : Component
{
    /// An object that moves farther within one frame was put elsewhere, and its particles go with it.
    const float Leap = 30;
    readonly Chance chance = new(7);
    Particle[] live = new Particle[16];
    int count;
    float owed;
    Vector3 before;

    public ParticleShape Shape { get; set; }
    /// How many are born each second, and on each metre that the object moves.
    public float Rate { get; set; }
    public float RatePerMetre { get; set; }
    public int Most { get; set; } = 300;
    /// Seconds.
    public Between Life { get; set; } = (1, 2);
    /// Radius at birth, and how much it grows each second.
    public Between Size { get; set; } = (.2f, .3f);
    public float Growth { get; set; }
    /// They leave along the object's z axis, at most Opening degrees beside it, from up to Radius around its place.
    public Between Speed { get; set; } = (.5f, 1);
    public float Opening { get; set; } = 25;
    public float Radius { get; set; }
    /// Share of the object's own speed that they take along.
    public float Carried { get; set; }
    /// As seen, not linear. Colours above 1 shine. Each particle gets one between the two.
    public Vector3 Colour { get; set; } = Vector3.One;
    public Vector3? OtherColour { get; set; }
    /// Each keeps the one that it was born with.
    public float Density { get; set; } = .3f;
    /// Metres per second, each second; below 0 they fall.
    public float Rise { get; set; }
    /// How fast the air takes them along, per second.
    public float Drag { get; set; } = 1;
    /// Another push along the world's axes, for each part of a life from 0 to 1.
    public Func<float, Vector3>? Force { get; set; }
    /// Not simulated beyond this distance from the eye.
    public float Reach { get; set; } = 160;

    /// Bears particles. Those that are there live on without it.
    public bool IsPlaying { get; set; } = true;
    public bool IsAlive => IsPlaying || count > 0;
    public ReadOnlySpan<Particle> Live => live.AsSpan(0, count);

    public void Play() => IsPlaying = true;
    public void Stop() => IsPlaying = false;
    public void Clear() => count = 0;

    /// Some at once.
    public void Burst(int many)
    {
        for (; many > 0; many--) Bear(Thing.WorldPosition, Vector3.Zero);
    }

    /// One of them, from anywhere; where a life is given, it ends after that many seconds.
    public void Emit(Vector3 position, Vector3 velocity, float? life = null)
    {
        if (!Bear(position, Vector3.Zero)) return;
        ref var one = ref live[count - 1];
        (one.Velocity, one.Life) = (velocity, life ?? one.Life);
    }

    protected override void OnEnabled()
    {
        Game.Stage.Particles.Add(this);
        (before, owed) = (Thing.WorldPosition, 0);
    }

    protected override void OnDisabled()
    {
        Game.Stage.Particles.Remove(this);
        Clear();
    }

    protected override void OnLateUpdate()
    {
        var (now, seconds) = (Thing.WorldPosition, Clock.Delta);
        var way = now - before;
        before = now;
        if (way.LengthSquared() > Leap * Leap)
        {
            for (int i = 0; i < count; i++) live[i].Position += way;
            way = Vector3.Zero;
        }
        if (seconds <= 0) return;
        Move(seconds);
        if (!IsPlaying || Game.Stage.Eye is { } eye && Vector3.DistanceSquared(eye.Thing.WorldPosition, now) > Reach * Reach) return;
        owed = Math.Min(owed + Rate * seconds + RatePerMetre * way.Length(), Most);
        int many = (int)owed;
        owed -= many;
        // spread along the way, or a fast truck would leave separate clouds
        for (int i = 0; i < many; i++) Bear(now - way * ((i + .5f) / many), way / seconds);
    }

    void Move(float seconds)
    {
        var wind = new Vector3(Game.Stage.Air.Wind.X, 0, Game.Stage.Air.Wind.Y);
        int kept = 0;
        for (int i = 0; i < count; i++)
        {
            ref var one = ref live[i];
            one.Age += seconds;
            if (one.Age >= one.Life) continue;
            one.Velocity.Y += Rise * seconds;
            if (Force != null) one.Velocity += Force(one.Age / one.Life) * seconds;
            one.Velocity += (wind - one.Velocity) * Math.Min(1, Drag * seconds);
            one.Position += one.Velocity * seconds;
            one.Size += Growth * seconds;
            live[kept++] = one;
        }
        count = kept;
    }

    bool Bear(Vector3 at, Vector3 speed)
    {
        if (count >= Most) return false;
        if (count == live.Length) Array.Resize(ref live, Math.Min(Most, live.Length * 2));
        float around = chance.Between(0, MathF.Tau), aside = MathF.Sqrt(chance.Between(0, 1)) * Opening * MathF.PI / 180;
        var way = new Vector3(MathF.Cos(around) * MathF.Sin(aside), MathF.Sin(around) * MathF.Sin(aside), MathF.Cos(aside));
        live[count++] = new()
        {
            Position = at + new Vector3(chance.Between(-Radius, Radius), chance.Between(-Radius, Radius), chance.Between(-Radius, Radius)),
            Velocity = Vector3.Transform(way, Thing.WorldRotation) * Speed.Pick(chance) + speed * Carried,
            Colour = OtherColour is { } other ? Vector3.Lerp(Colour, other, chance.Between(0, 1)) : Colour,
            Life = Life.Pick(chance),
            Size = Size.Pick(chance),
            Turn = chance.Between(0, MathF.Tau),
            Density = Density,
        };
        return true;
    }
}
