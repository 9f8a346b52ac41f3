namespace Roadmirth.Game.Vehicle;

/// One slot of a truck's model that shows dirt and water.
public sealed record VehicleEffectMaterialTarget(ModelView renderer, Slot materialIndex)
{
    /// The most dirt that it shows.
    public float maxDirt { get; init; } = 1;
    public bool useCustomSmoothnessRange { get; init; }
    public float minSmoothness { get; init; }
    public float maxSmoothness { get; init; } = 1;

    public float ResolveDirt(float dirt) => Math.Clamp(dirt, 0, Math.Max(maxDirt, 0));
    public float ResolveSmoothness(float smoothness) => !useCustomSmoothnessRange ? smoothness
        : float.Lerp(Math.Min(minSmoothness, maxSmoothness), Math.Max(minSmoothness, maxSmoothness), Math.Clamp(smoothness, 0, 1));
}
