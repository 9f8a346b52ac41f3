namespace Roadmirth.Game.Vehicle;

/// Dirt, water and polish on the truck's own slots; the model that it shares with others stays as it is.
public sealed partial class VehicleEffects
{
    public IReadOnlyList<VehicleEffectMaterialTarget> bodyMaterialTargets { get; init; } = [];
    public IReadOnlyList<VehicleEffectMaterialTarget> bumperMaterialTargets { get; init; } = [];
    public IReadOnlyList<VehicleEffectMaterialTarget> frameMaterialTargets { get; init; } = [];
    public IReadOnlyList<VehicleEffectMaterialTarget> tireMaterialTargets { get; init; } = [];
    public IReadOnlyList<VehicleEffectMaterialTarget> rimMaterialTargets { get; init; } = [];
    /// The most that a slot shows counts as a share, not as an end.
    public bool scaleDirtByMax { get; init; }

    float currentWetness;

    /// All from 0 to 1.
    public void SetVehicleDirt(float bodyDirt, float tireDirt, float rimDirt, float wetness, float smoothness)
    {
        currentWetness = wetness;
        Write(tireMaterialTargets, tireDirt, wetness);
        Write(rimMaterialTargets, rimDirt, wetness);
        foreach (var targets in (ReadOnlySpan<IReadOnlyList<VehicleEffectMaterialTarget>>)[bodyMaterialTargets, bumperMaterialTargets, frameMaterialTargets]) Write(targets, bodyDirt, smoothness);
    }

    void Write(IReadOnlyList<VehicleEffectMaterialTarget> targets, float dirt, float gloss)
    {
        foreach (var target in targets)
        {
            ref var finish = ref target.renderer[target.materialIndex];
            finish.Dirt = scaleDirtByMax ? Math.Clamp(dirt, 0, 1) * Math.Clamp(target.maxDirt, 0, 1) : target.ResolveDirt(dirt);
            (finish.Gloss, finish.Wet) = (target.ResolveSmoothness(gloss), currentWetness);
        }
    }
}
