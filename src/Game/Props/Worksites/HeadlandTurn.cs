namespace Roadmirth.Game.Props;

/// Back into the next lane, nose first. That is too near for one bend: away from it first, then round in a large bow.
public sealed class HeadlandTurn(float radius)
{
    /// Metres on which it steers from one bend into the next.
    const float steers = 3;
    readonly (float Bend, float Length)[] arcs = new (float, float)[3];

    public float Length { get; private set; }

    /// Aside: metres to the next lane, positive to the right of who comes.
    public void Build(float aside)
    {
        float side = aside < 0 ? -1 : 1, away = MathF.Acos(Math.Clamp((2 * radius + Math.Abs(aside)) / (4 * radius), -1, 1));
        arcs[0] = (-side / radius, away * radius);
        arcs[1] = (side / radius, (MathF.PI + 2 * away) * radius);
        arcs[2] = arcs[0];
        Length = arcs.Sum(static arc => arc.Length) + steers;
    }

    /// To the right and ahead of where it began, and degrees turned to the right.
    public (Vector3 At, float Turned) At(float metres)
    {
        const int steps = 6;
        var (at, turned) = (Vector3.Zero, 0f);
        for (int i = 0; i <= steps; i++)
        {
            var (there, heading) = Sharp(metres - steers + steers * i / steps);
            (at, turned) = (at + there / (steps + 1), turned + heading / (steps + 1));
        }
        return (at, turned);
    }

    /// As if it could steer at once.
    (Vector3 At, float Turned) Sharp(float metres)
    {
        var at = new Vector3(0, 0, steers / 2 + Math.Min(metres, 0));
        float heading = 0;
        metres = Math.Max(metres, 0);
        foreach (var (bend, length) in arcs)
        {
            float way = Math.Clamp(metres, 0, length), to = heading + way * bend;
            at += new Vector3(MathF.Cos(heading) - MathF.Cos(to), 0, MathF.Sin(to) - MathF.Sin(heading)) / bend;
            (heading, metres) = (to, metres - way);
        }
        return (at + new Vector3(MathF.Sin(heading), 0, MathF.Cos(heading)) * metres, heading / Deg);
    }
}
