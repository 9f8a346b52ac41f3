namespace Roadmirth.Game.Vehicle;

/// One slot of a truck's model that shows dirt and water.
public sealed record VehicleEffectMaterialTarget(ModelView renderer, Slot materialIndex)
{
    /// The most dirt that it shows.
    public float maxDirt { get; init; } = 1;
    public bool useCustomSmoothnessRange { get; init; }
    public float minSmoothness { get; set; }
    public float maxSmoothness { get; set; } = 1;

    /// Its own gloss is what a slot has when it is as polished as a clean truck, or dry.
    public static VehicleEffectMaterialTarget AsPolished(ModelView renderer, Slot slot)
    {
        var target = new VehicleEffectMaterialTarget(renderer, slot) { useCustomSmoothnessRange = true };
        target.TakeGloss();
        return target;
    }

    /// The slot was painted: from now on its present gloss is its own.
    public void TakeGloss()
    {
        const float clean = .8f, metal = .85f; // from there on shaders take it for one: a dull bumper would be white paint
        if (!useCustomSmoothnessRange) return;
        float own = renderer[materialIndex].Gloss;
        float least = own < metal ? 0 : metal;
        (minSmoothness, maxSmoothness) = materialIndex is Slot.Rubber or Slot.Rim ? (own, Math.Max(own, .5f)) : (least, least + (own - least) / clean);
    }

    public float ResolveDirt(float dirt) => Math.Clamp(dirt, 0, Math.Max(maxDirt, 0));
    public float ResolveSmoothness(float smoothness) => !useCustomSmoothnessRange ? smoothness
        : float.Lerp(Math.Min(minSmoothness, maxSmoothness), Math.Max(minSmoothness, maxSmoothness), Math.Clamp(smoothness, 0, 1));
}
