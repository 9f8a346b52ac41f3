using Roadmirth.Game.Garage;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Vehicle;

/// Gives the truck the voice of the horn that is fitted.
public sealed class HornClipSwitch : Component
{
    public required TruckSound sound { get => field; init; }
    public required VehicleCustomizer customizer { get => field; init; }
    /// Null: the trumpets that it was built with.
    public HornTone? hornClip => customizer.GetItemData("Horn", customizer.GetCurrentIndex("Horn")) is { isDefault: false } horn ? Content.Get<HornTone>(horn.itemId) : null;

    protected override void OnStart()
    {
        customizer.Refitted.Listen(this, Apply);
        Apply();
    }

    public void Apply() => sound.HornTone = hornClip;
}
