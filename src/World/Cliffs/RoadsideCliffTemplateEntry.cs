namespace Roadmirth.World;

/// Something that a cliff may be dressed with, how often, and how it may lie.
[Template("Something to choose from", Below = typeof(RoadsideCliffChoice))]
public sealed class RoadsideCliffTemplateEntry : Component
{
    [Setting(Of = typeof(SingleThings))] public string template { get; set; } = "";
    [Setting(0)] public float weight { get; set; } = 1;
    [Setting] public Vector2 uniformScaleRange { get; set; } = new(.9f, 1.2f);
    [Setting] public Vector2 yawRange { get; set; } = new(0, 360);
    [Setting] public Vector2 pitchRange { get; set; } = new(-5, 5);
    [Setting] public Vector2 rollRange { get; set; } = new(-5, 5);
    [Setting] public Vector2 lateralOffsetRange { get; set; } = new(-.15f, .15f);
    [Setting] public Vector2 heightOffsetRange { get; set; } = new(-.05f, .05f);

    public string Template => template;
    public float Weight => Math.Max(0, weight);

    public Vector3 PickUniformScale(SeededDice dice) => new(Math.Max(.01f, dice.PickRange(uniformScaleRange)));

    public Quaternion PickRotation(SeededDice dice, Quaternion baseRotation)
    {
        float pitch = dice.PickRange(pitchRange), yaw = dice.PickRange(yawRange), roll = dice.PickRange(rollRange);
        return baseRotation * Turns.Of(pitch, yaw, roll);
    }

    public Vector3 PickWorldOffset(SeededDice dice, Vector3 sideDirection)
    {
        var side = sideDirection.LengthSquared() > .0001f ? Vector3.Normalize(sideDirection) : Vector3.UnitX;
        float lateral = dice.PickRange(lateralOffsetRange), height = dice.PickRange(heightOffsetRange);
        return side * lateral + Vector3.UnitY * height;
    }

    public static bool HasValidEntries(IEnumerable<RoadsideCliffTemplateEntry> entries) => entries.Any(static entry => entry.Template != "" && entry.Weight > 0);

    /// One with twice the weight comes twice as often.
    public static bool TryPickWeighted(IReadOnlyList<RoadsideCliffTemplateEntry> entries, SeededDice dice, out RoadsideCliffTemplateEntry? entry)
    {
        entry = null;
        float total = entries.Sum(static one => one.Template == "" ? 0 : one.Weight), sum = 0;
        if (total <= .0001f) return false;
        float value = dice.PickRange(new(0, total));
        foreach (var one in entries)
            if (one.Template != "" && value <= (sum += one.Weight))
            {
                entry = one;
                return true;
            }
        return false;
    }
}

/// Something whose entries lie below it.
public abstract class RoadsideCliffChoice : Component;

/// The rocks that stand out of a cliff's face.
[Template("Rocks for a cliff's face")]
public sealed class CliffModuleSet : RoadsideCliffChoice
{
    public List<RoadsideCliffTemplateEntry> Modules => Thing.All<RoadsideCliffTemplateEntry>();
    public bool TryPick(SeededDice dice, out RoadsideCliffTemplateEntry? entry) => RoadsideCliffTemplateEntry.TryPickWeighted(Modules, dice, out entry);
}

/// What lies at a cliff's foot, and how much of it.
[Template("Stones and plants for a cliff's foot")]
public sealed class RoadsideCliffScatterProfile : RoadsideCliffChoice
{
    [Setting(0)] public int detailCountPerTenMeters { get; set; } = 4;
    [Setting] public Vector2 normalizedWidthRange { get; set; } = new(.15f, .95f);
    [Setting] public bool snapToSurface { get; set; } = true;

    public List<RoadsideCliffTemplateEntry> DetailTemplates => Thing.All<RoadsideCliffTemplateEntry>();
    public int DetailCountPerTenMeters => Math.Max(0, detailCountPerTenMeters);
    public bool SnapToSurface => snapToSurface;
    public float PickNormalizedWidth(SeededDice dice) => Math.Clamp(dice.PickRange(normalizedWidthRange), 0, 1);
    public bool TryPick(SeededDice dice, out RoadsideCliffTemplateEntry? entry) => RoadsideCliffTemplateEntry.TryPickWeighted(DetailTemplates, dice, out entry);
}
