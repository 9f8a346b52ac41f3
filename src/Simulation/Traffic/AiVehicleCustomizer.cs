namespace Roadmirth.Simulation;

/// The paints that one model wears on the road, and the liveries of the companies that use it. Common ones stand in the list more often.
[Content("traffic/paints.json")]
public sealed record ModelPaints(Color[] Paints, string[]? Liveries = null) : IChecked
{
    public static Color[] Of(string model) => Content.Get<ModelPaints>(model)?.Paints ?? [];
    public static string[] LiveriesOf(string model) => Content.Get<ModelPaints>(model)?.Liveries ?? [];

    IEnumerable<string> IChecked.Faults()
    {
        if (Paints.Length == 0) yield return "it has no paints";
        foreach (var livery in Liveries ?? []) if (!Models.Liveries.Names.Contains(livery)) yield return $"there is no livery {livery}";
    }
}

/// Gives a vehicle of the traffic another paint each time that it is used, so that those who share a model don't look alike.
public sealed class AiVehicleCustomizer : Component
{
    public Group<ModelView> targetRenderers { get; init; } = new();
    public Slot materialIndex { get; init; } = Slot.Paint;
    public required IReadOnlyList<Color> vehicleMaterials { get; init; }
    public IReadOnlyList<string> Liveries { get; init; } = [];
    public bool PaintsWhenEnabled { get; init; } = true;

    protected override void OnEnabled()
    {
        if (PaintsWhenEnabled) ApplyRandomMaterial();
    }

    /// The same for all its parts.
    public void ApplyRandomMaterial()
    {
        if (vehicleMaterials.Count == 0) { Game.Log.Warn("No vehicle materials assigned."); return; }
        if (Liveries.Count > 0) { Wear(Game.Random.Pick(Liveries)); return; }
        var paint = Game.Random.Pick(vehicleMaterials).AsVector();
        foreach (var view in targetRenderers) view[materialIndex].Colour = paint;
    }

    void Wear(string livery)
    {
        foreach (var view in targetRenderers) view[materialIndex].Colour = Models.Liveries.Colour(livery);
        Game.Assets.Background(() => { foreach (var view in targetRenderers) view.Picture = Models.Liveries.Get(livery, view.Model.Name); });
    }
}
