/*
 * Carries water values to and from the stage's air. A WetMaterial holds no values itself: two
 * tables map property names to getters and setters on Atmosphere. Set offers a whole RoadWater,
 * and the material takes from it what it has a setter for. RoadWater is also what fades mix step
 * by step.
 */
namespace Roadmirth.Game.Environment;

/// Something that water changes, as shaders know it. A property may be missing.
public sealed class WetMaterial(string name, string shader)
{
    public const string Metallic = "_MetalicStrength", RoadSmoothness = "_RoadSmoothness", PuddleSmoothness = "_PuddleSmoothness", RippleStrength = "_RippleStrength";
    /// <summary>
    /// Set uses the position in this list as the index into RoadWater, so a change of order must be
    /// made in both.
    /// </summary>
    public static readonly string[] Properties = [Metallic, RoadSmoothness, PuddleSmoothness, RippleStrength];

    /// All roads of all regions share the air's water; so do all puddles.
    public static WetMaterial Road { get; } = new("Road", "scenery")
    {
        Reads = { [Metallic] = air => air.Wet, [RoadSmoothness] = air => air.Sheen },
        Writes = { [Metallic] = (air, value) => air.Wet = value, [RoadSmoothness] = (air, value) => air.Sheen = value },
    };
    /// <summary>
    /// Shares no property with Road, so writing to one leaves the other's values alone.
    /// </summary>
    public static WetMaterial Puddles { get; } = new("Puddles", "wet")
    {
        Reads = { [PuddleSmoothness] = air => air.Puddles, [RippleStrength] = air => air.Ripples },
        Writes = { [PuddleSmoothness] = (air, value) => air.Puddles = value, [RippleStrength] = (air, value) => air.Ripples = value },
    };

    Dictionary<string, Func<Atmosphere, float>> Reads { get; } = [];
    Dictionary<string, Action<Atmosphere, float>> Writes { get; } = [];

    /// <summary>
    /// Null tells a missing property from one that is 0, so that a caller can put its own dry value
    /// there.
    /// </summary>
    public float? this[string property] => Reads.TryGetValue(property, out var read) ? read(GameHost.Current.Stage.Air) : null;

    public void Set(in RoadWater water)
    {
        var air = GameHost.Current.Stage.Air;
        for (int i = 0; i < Properties.Length; i++) if (Writes.TryGetValue(Properties[i], out var write)) write(air, water[i]);
    }

    public override string ToString() => FormattableString.Invariant($"{name} ({shader}) | ")
        + string.Join(" | ", Properties.Select(property => this[property] is { } value ? FormattableString.Invariant($"{property}={value:0.###}") : property + "=missing"));
}

/// The four values, in the order of WetMaterial.Properties.
public readonly record struct RoadWater(float Metallic, float RoadSmoothness, float PuddleSmoothness, float RippleStrength)
{
    /// <summary>
    /// An index other than 0 to 2 gives the ripples, without an error.
    /// </summary>
    public float this[int i] => i switch { 0 => Metallic, 1 => RoadSmoothness, 2 => PuddleSmoothness, _ => RippleStrength };

    /// <summary>
    /// The share isn't limited here; Fade keeps it between 0 and 1. Of the results, ripples alone
    /// are clamped.
    /// </summary>
    public static RoadWater Mix(in RoadWater a, in RoadWater b, float share) => new(
        float.Lerp(a.Metallic, b.Metallic, share), float.Lerp(a.RoadSmoothness, b.RoadSmoothness, share),
        float.Lerp(a.PuddleSmoothness, b.PuddleSmoothness, share), Math.Clamp(float.Lerp(a.RippleStrength, b.RippleStrength, share), 0, 1));
}
