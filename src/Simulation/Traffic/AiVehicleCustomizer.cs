namespace Roadmirth.Simulation;

/// The paints that one model wears on the road. Common ones stand in the list more often.
[Content("traffic/paints.json")]
public sealed record ModelPaints(Color[] Paints) : IChecked
{
    public static Color[] Of(string model) => Content.Get<ModelPaints>(model)?.Paints ?? [];

    IEnumerable<string> IChecked.Faults()
    {
        if (Paints.Length == 0) yield return "it has no paints";
    }
}

/// Gives a vehicle of the traffic another paint each time that it is used, so that those who share a model don't look alike.
public sealed class AiVehicleCustomizer : Component
{
    public Group<ModelView> targetRenderers { get; init; } = new();
    public Slot materialIndex { get; init; } = Slot.Paint;
    public required IReadOnlyList<Color> vehicleMaterials { get; init; }
    public bool PaintsWhenEnabled { get; init; } = true;

    protected override void OnEnabled()
    {
        if (PaintsWhenEnabled) ApplyRandomMaterial();
    }

    /// The same for all its parts.
    public void ApplyRandomMaterial()
    {
        if (vehicleMaterials.Count == 0) { Game.Log.Warn("No vehicle materials assigned."); return; }
        var paint = Game.Random.Pick(vehicleMaterials).AsVector();
        foreach (var view in targetRenderers) view[materialIndex].Colour = paint;
    }
}
