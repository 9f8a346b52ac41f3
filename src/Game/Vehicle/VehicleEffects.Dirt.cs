namespace Roadmirth.Game.Vehicle;

/// Dirt, water and polish on the truck's own slots; the model that it shares with others stays as it is.
public sealed partial class VehicleEffects
{
    public IReadOnlyList<VehicleEffectMaterialTarget> bodyMaterialTargets { get; init; } = [];
    public IReadOnlyList<VehicleEffectMaterialTarget> bumperMaterialTargets { get; init; } = [];
    public IReadOnlyList<VehicleEffectMaterialTarget> frameMaterialTargets { get; init; } = [];
    public IReadOnlyList<VehicleEffectMaterialTarget> tireMaterialTargets { get; init; } = [];
    public IReadOnlyList<VehicleEffectMaterialTarget> rimMaterialTargets { get; init; } = [];
    public IReadOnlyList<VehicleEffectMaterialTarget> glassMaterialTargets { get; init; } = [];
    /// The most that a slot shows counts as a share, not as an end.
    public bool scaleDirtByMax { get; init; }

    float currentWetness;

    /// After it was painted.
    public void TakeGloss()
    {
        foreach (var targets in (ReadOnlySpan<IReadOnlyList<VehicleEffectMaterialTarget>>)[bodyMaterialTargets, bumperMaterialTargets, rimMaterialTargets]) foreach (var target in targets) target.TakeGloss();
    }

    /// All from 0 to 1.
    public void SetVehicleDirt(float dirt, float bodyDirt, float tireDirt, float rimDirt, float windshieldDirt, float wetness, float smoothness, float windshieldWipedDirt)
    {
        currentWetness = wetness;
        Write(tireMaterialTargets, tireDirt, wetness);
        Write(rimMaterialTargets, rimDirt, wetness);
        Write(bodyMaterialTargets, bodyDirt, smoothness);
        Write(bumperMaterialTargets, dirt, smoothness);
        Write(frameMaterialTargets, dirt, smoothness);
        trailerCablesComponent?.SetDirt(bodyDirt, wetness);
        vehicleRainController.SetDirt(windshieldDirt, windshieldWipedDirt < 0 ? windshieldDirt : windshieldWipedDirt);
        for (int i = 0; i < glassMaterialTargets.Count; i++)
        {
            var glass = glassMaterialTargets[i];
            glass.renderer[glass.materialIndex].Dirt = glass.ResolveDirt(windshieldDirt);
        }
    }

    void Write(IReadOnlyList<VehicleEffectMaterialTarget> targets, float dirt, float gloss)
    {
        for (int i = 0; i < targets.Count; i++) // in every frame: an enumerator would be garbage
        {
            var target = targets[i];
            ref var finish = ref target.renderer[target.materialIndex];
            finish.Dirt = scaleDirtByMax ? Math.Clamp(dirt, 0, 1) * Math.Clamp(target.maxDirt, 0, 1) : target.ResolveDirt(dirt);
            (finish.Gloss, finish.Wet) = (target.ResolveSmoothness(gloss), currentWetness);
        }
    }
}
