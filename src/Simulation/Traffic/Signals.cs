namespace Roadmirth.Simulation;

public enum Light { Green, Yellow, Red }

/// The lights of all junctions and one-lane stretches. Whoever draws signal poles asks here.
public sealed class Signals(ConflictArea[] areas)
{
    /// Seconds of yellow before a one-lane stretch shuts: who can't stop any more is in by then.
    public const float Warns = 3;

    readonly (int Open, float Time)[] turns = new (int, float)[areas.Length];
    /// What somebody else shows there, instead of the clock here.
    readonly (int Group, Light Light)?[] told = new (int, Light)?[areas.Length];
    readonly double[] toldAt = new double[areas.Length];
    double clock;

    /// Where groups take turns, the next one comes when nobody is inside any more.
    internal void Advance(float seconds, Func<int, bool> isEmpty)
    {
        clock += seconds;
        for (int i = 0; i < areas.Length; i++)
        {
            if (!areas[i].Lights.TakesTurns) continue;
            var (open, time) = turns[i];
            time += seconds;
            turns[i] = time > areas[i].Lights.Green && isEmpty(i) ? (1 - open, 0) : (open, time);
        }
    }

    /// From now on these lights change only when told: one group shows this light, all others red.
    public void Tell(ConflictArea area, int group, Light light)
    {
        if (told[area.Id] != (group, light)) toldAt[area.Id] = clock;
        told[area.Id] = (group, light);
    }

    /// Somebody else opens and shuts the ways there.
    internal void TurnOff(ConflictArea area) => told[area.Id] = (-1, Light.Green);

    public Light this[ConflictArea area, int group]
    {
        get
        {
            var lights = area.Lights;
            if (told[area.Id] is { } said) return said.Group == group || said.Group < 0 ? said.Light : Light.Red;
            if (lights.Groups == 0) return Light.Green;
            if (lights.TakesTurns) return turns[area.Id].Open != group || turns[area.Id].Time >= lights.Green ? Light.Red : turns[area.Id].Time < lights.Green - Warns ? Light.Green : Light.Yellow;
            float time = Time(area, group);
            return time < 0 || time >= lights.Green + lights.Yellow ? Light.Red : time < lights.Green ? Light.Green : Light.Yellow;
        }
    }

    /// Seconds of yellow before the red; none when it isn't yellow.
    internal float LeftOfYellow(ConflictArea area, int group)
    {
        if (this[area, group] != Light.Yellow) return 0;
        if (told[area.Id] != null) return Warns - (float)(clock - toldAt[area.Id]);
        return area.Lights.TakesTurns ? area.Lights.Green - turns[area.Id].Time : area.Lights.Green + area.Lights.Yellow - Time(area, group);
    }

    /// Whether a group has just had its green, and the next one hasn't yet.
    internal bool IsClearing(ConflictArea area, int group)
    {
        if (told[area.Id] != null || area.Lights.Groups == 0 || area.Lights.TakesTurns) return this[area, group] == Light.Yellow;
        float late = Time(area, group) - area.Lights.Green;
        return late >= 0 && late < area.Lights.Yellow + area.Lights.Clear;
    }

    /// Seconds since a group's green began; less than none before.
    float Time(ConflictArea area, int group)
    {
        float one = area.Lights.Green + area.Lights.Yellow + area.Lights.Clear;
        return (float)((clock + Offset(area.Id)) % (one * area.Lights.Groups)) - one * group;
    }

    /// Neighbouring junctions don't change together.
    static float Offset(int area) => area * 7.3f;
}
