using Roadmirth.Models;

namespace Roadmirth.Game.Jobs;

/// Paints a trailer in the colours of whoever owns it.
public sealed class TrailerSkinApplier : Component
{
    /// Without any: all below its object.
    public Group<ModelView> targetRenderers { get; } = new();

    public void ApplySkin(string? skinId) => ApplySkin(TrailerSkinDatabase.Instance?.GetById(skinId));

    public void ApplySkin(TrailerSkinDefinitionSO? skin)
    {
        if (skin?.trailerMaterial is not { } paint) return;
        if (targetRenderers.Count == 0) foreach (var view in Thing.All<ModelView>()) targetRenderers.Add(view);
        foreach (var view in targetRenderers)
        {
            view[Slot.Paint] = view[Slot.Paint] with { Colour = paint.Sides.AsVector(), Gloss = paint.Gloss };
            view[Slot.Paint2] = view[Slot.Paint2] with { Colour = paint.Marks.AsVector() };
            if (paint.Livery != "") Game.Assets.Background(() => view.Picture = Liveries.Get(paint.Livery, view.Model.Name));
        }
    }
}
