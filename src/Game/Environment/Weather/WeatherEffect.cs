namespace Roadmirth.Game.Environment;

/// Fills puddles while drops fall, whatever the weather is called, and lets them dry up long after the road.
public sealed class WeatherEffect : WeatherWetness
{
    /// Shown only while there is water. Those in roads need no objects.
    public Group<Thing> wetPuddles { get; } = new();
    public WetMaterial? wetPuddleMaterial { get; init; } = WetMaterial.Puddles;

    protected override bool ShouldBeWet => (WeatherManager.Instance?.RainIntensity ?? 0) > rainIntensityThreshold;
    protected override RoadWater? Now => wetPuddleMaterial is { } material
        ? new(material[WetMaterial.Metallic] ?? 0, material[WetMaterial.RoadSmoothness] ?? 0, material[WetMaterial.PuddleSmoothness] ?? 0, material[WetMaterial.RippleStrength] ?? 0) : null;

    protected override void Write(in RoadWater water) => wetPuddleMaterial?.Set(water);

    protected override void Begin()
    {
        Write(Dry);
        Show(false);
    }

    protected override void Changes(bool toWet)
    {
        if (toWet) Show(true);
    }

    protected override void Dried() => Show(false);

    void Show(bool isShown)
    {
        foreach (var puddle in wetPuddles) puddle.Active = isShown;
    }

    /// The air outlives the drive.
    protected override void OnDisabled() => Write(Dry);
}
