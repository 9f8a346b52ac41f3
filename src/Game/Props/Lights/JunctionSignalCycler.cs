using Roadmirth.Simulation;

namespace Roadmirth.Game.Props;

/// Leads the lights of one junction: each group in turn has its green, then yellow, then nobody for a moment. It feels the player
/// come: his green waits for him, that of others gets short.
public sealed class JunctionSignalCycler : Component
{
    /// Those who drive at the same time. The name is for people.
    public sealed record Group(string name, Group<SignalPole> poles);

    int phase, state; // 0 green, 1 yellow, 2 clearance
    float t, told, kept;

    public required string junction { get; init; }
    public required Group[] groups { get; init; }
    public float greenTime { get; init; } = 10;
    public float yellowTime { get; init; } = 2;
    public float clearTime { get; init; } = 1;
    /// Seconds into the cycle at the start, so that neighbours don't change together.
    public float offset { get; init; }

    /// Which group is on, and what it shows. In the clearance that is red, as for all others.
    public (int Group, Light Light) Now => (phase, state switch { 0 => Light.Green, 1 => Light.Yellow, _ => Light.Red });

    protected override void OnCreated()
    {
        float cycle = MathF.Max(.1f, (greenTime + yellowTime + clearTime) * Math.Max(1, groups.Length));
        Advance(Math.Clamp(offset - MathF.Floor(offset / cycle) * cycle, 0, cycle));
        Apply();
    }

    protected override void OnUpdate()
    {
        const float often = .5f; // traffic that begins anew has to be told
        if (groups.Length == 0) return;
        if (TrafficSimulation.Instance?.PlayersGroup(junction) is { } his) Expect(his, Clock.Delta);
        else kept = 0;
        if (!Advance(Clock.Delta) && (told += Clock.Delta) < often) return;
        Apply();
    }

    internal void Expect(int group, float seconds)
    {
        const float least = 4, longest = 45; // seconds: nobody has his green for nothing, or waits for ever
        if (state != 0) return;
        if (phase != group) t = t < least ? t : greenTime;
        else if ((kept += seconds) < longest) t = MathF.Min(t, greenTime - least);
    }

    internal bool Advance(float seconds)
    {
        bool changed = false;
        t += seconds;
        for (float lasts = Lasts(); t >= lasts && greenTime + yellowTime + clearTime > 0; lasts = Lasts())
        {
            t -= lasts;
            changed = true;
            if (++state <= 2) continue;
            (state, phase) = (0, (phase + 1) % Math.Max(1, groups.Length));
        }
        return changed;
    }

    float Lasts() => state switch { 0 => greenTime, 1 => yellowTime, _ => clearTime };

    void Apply()
    {
        told = 0;
        var (on, light) = Now;
        for (int i = 0; i < groups.Length; i++) foreach (var pole in groups[i].poles) pole.Told = i == on ? light : Light.Red;
        TrafficSimulation.Instance?.TellLights(junction, on, light);
    }
}
