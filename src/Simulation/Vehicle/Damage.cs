namespace Roadmirth.Simulation;

/// How broken a vehicle is, from 0 to 1. A crash counts once, by how much it changed the vehicle's speed: a bump in a yard
/// leaves scratches, only full speed against a wall makes a wreck.
public sealed class Damage
{
    const float harmless = .8f, wrecks = 33, grows = 2.6f; // metres per second; how much worse twice as fast is
    const float fall = .06f;
    const float lasts = .5f;                               // seconds that belong to one crash

    public bool IsEnabled { get; set; } = true;
    public float Amount
    {
        get;
        set
        {
            float next = float.IsFinite(value) ? Math.Clamp(value, 0, 1) : field;
            if (next == field) return;
            field = next;
            Changed.Send(next);
        }
    }
    public Signal<float> Changed { get; } = new();

    public void Repair() => Amount = 0;

    Vector3 before;
    double began = double.MinValue;
    float counted, fastest;

    /// How fast it was before this step and is now, and how fast the two met. Rough ones count in full, scraping over a kerb
    /// less. Two that stand harm each other in no way, however hard one presses the other aside. A car hardly slows forty tonnes,
    /// yet bends their bumper: by how much its own speed was changed.
    internal void Hit(Vector3 was, Vector3 now, float met, float roughness, float thrown, double time)
    {
        const float bends = .45f, rolls = 2;
        if (time - began > lasts) (before, began, counted, fastest) = (was, time, 0, 0);
        fastest = Math.Max(fastest, met);
        thrown = Math.Min(thrown, met);
        float harm = Of(Math.Max(roughness * Math.Min(Vector3.Distance(before, now), fastest), bends * thrown));
        if (was.Length() > rolls) harm = Math.Max(harm, Bent(thrown));
        if (!IsEnabled || harm <= counted) return;
        Amount += harm - counted;
        counted = harm;
    }

    Vector3 pace;

    /// A trailer's load suffers when its truck runs into something, by how hard that stops it. The brakes do it no harm.
    internal void Stop(Vector3 now, float seconds, double time)
    {
        const float gives = .15f, rough = 3; // seconds; m/s
        pace = Vector3.Lerp(pace, now, Approach.Share(1 / gives, seconds));
        float harm = Of(Vector3.Distance(pace, now));
        if (!IsEnabled || Vector3.Distance(pace, now) < rough) return;
        if (time - began > lasts) (before, began, counted, fastest) = (pace, time, 0, 0);
        if (harm <= counted) return;
        Amount += harm - counted;
        counted = harm;
    }

    /// It was put somewhere, or set going.
    internal void Rest(Vector3 now) => pace = now;

    double scraped = double.MinValue;

    /// So many metres along a wall, which costs paint and lamps however softly he touches it. Of all that it touches in one step one counts.
    internal void Scrape(float metres, double time)
    {
        const float each = .0004f;
        if (!IsEnabled || time == scraped) return;
        scraped = time;
        Amount += each * metres;
    }

    /// It fell on its side: bent panels and mirrors, however softly it came down.
    internal void Fall() { if (IsEnabled) Amount += fall; }

    /// Something thin was in the way.
    internal void Dent(float amount) { if (IsEnabled) Amount += amount; }

    /// Who drives into a car and throws it aside so fast sees it on his own truck, already in town.
    static float Bent(float speed) => speed < harmless ? 0 : .11f * MathF.Pow(Math.Min(speed / wrecks, 1), 1.5f);

    /// What a sudden change of speed does.
    public static float Of(float speed) => MathF.Pow(Math.Clamp((speed - harmless) / (wrecks - harmless), 0, 1), grows);
}
