namespace Roadmirth.Simulation;

/// On what the vehicle stands, and how that holds.
public sealed class GroundDetection
{
    readonly List<(Tag Tag, int Wheels)> counts = [];

    /// The tag of the ground under most of the wheels; none in the air.
    public Tag Surface { get; private set; }
    /// Dry or wet: the weather changes it.
    public SurfacePreset Preset { get; set; } = SurfacePreset.Dry;

    internal void Advance(IReadOnlyList<Wheel> wheels)
    {
        counts.Clear();
        for (int i = 0; i < wheels.Count; i++)
        {
            if (!wheels[i].IsGrounded) continue;
            var tag = wheels[i].Ground;
            int at = counts.FindIndex(one => one.Tag == tag);
            if (at < 0) counts.Add((tag, 1));
            else counts[at] = (tag, counts[at].Wheels + 1);
        }
        int most = 0;
        Surface = default;
        foreach (var (tag, number) in counts) if (number > most) (Surface, most) = (tag, number);
    }
}
