namespace Roadmirth.World;

/// Yards are flat, but the roads beside them climb: at its gates a yard slopes as its lane does.
sealed class YardLevel
{
    const double ramp = 34, ends = 16, beside = 2, fade = 9;
    /// Away from the gates.
    public readonly float Level;
    readonly Mouth[] gates;

    public YardLevel(Place place, IEnumerable<Mouth> mouths) =>
        (Level, gates) = ((float)place.Y, [.. mouths.Where(mouth => mouth.IsGate && mouth.Side.Place == place.Id)]);

    public float At(double x, double z)
    {
        float y = Level;
        foreach (var gate in gates)
        {
            var (t, offset) = gate.Place(x, z);
            if (t < 0 || t > ramp) continue;
            float share = Smooth(fade, 0, Math.Abs(offset) - gate.HalfWidth(t) - beside) * Smooth(ramp, ends, t); // a lane may climb on behind the gate
            if (share > 0) y = float.Lerp(y, gate.Height(t, offset), share);
        }
        return y;
    }

    public Vector3 On(double x, double z, double lift = 0) => new((float)x, At(x, z) + (float)lift, (float)z);
}
