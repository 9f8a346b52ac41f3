namespace Roadmirth.Simulation;

/// How a kind of ground holds and slows a tyre.
public readonly record struct SurfaceGrip(float Grip, float Rolling);

/// What each kind of ground is like in some weather. Grounds are known by their tag; what nobody describes is a road.
public sealed class SurfacePreset(string name, SurfaceGrip road, params (string Tag, SurfaceGrip Grip)[] others)
{
    readonly Dictionary<Tag, SurfaceGrip> known = others.ToDictionary(one => new Tag(one.Tag), one => one.Grip);

    public string Name => name;
    public SurfaceGrip this[Tag tag] => known.GetValueOrDefault(tag, road);

    public static SurfacePreset Dry { get; } = new("dry", new(.80f, .0055f),
        ("DirtRoad", new(.72f, .016f)), ("Terrain", new(.75f, .035f)), ("Water", new(.45f, .07f)), ("DeepWater", new(.35f, .25f)));

    public static SurfacePreset Wet { get; } = new("wet", new(.55f, .0065f),
        ("DirtRoad", new(.5f, .024f)), ("Terrain", new(.5f, .045f)), ("Water", new(.42f, .07f)), ("DeepWater", new(.35f, .25f)));
}
