using Roadmirth.Game.Garage;

namespace Roadmirth.Game.Vehicle;

/// Marker lights in the colour that their owner picked, kept for each truck and each of its rows of lamps.
public sealed class MarkerLightColor : Component
{
    public required string categoryId { get; init; }
    public Color defaultColor { get; init; } = new(0xFF730D);
    public float glow { get; init; } = 1.4f;
    /// How much of it the dark lens shows.
    public float lensTint { get; init; } = .85f;
    public Color Current { get; private set; }

    bool loaded;

    public AccessoryLightEmission? Emission => Thing.Get<AccessoryLightEmission>();
    public static string SaveKey(string vehicleId, string categoryId) => $"MarkerLightColor_{vehicleId}_{categoryId}";
    /// None for a truck that nobody owns.
    public string? Key => Thing.Up<VehicleCustomizer>() is { vehicleID: { Length: > 0 } id } && TruckCatalogue.Get(id) != null ? SaveKey(id, categoryId) : null;

    protected override void OnEnabled()
    {
        if (!loaded) Load();
        // another form of the truck has the factory's colours again, and another truck other ones
        Thing.Up<VehicleCustomizer>()?.Refitted.Listen(this, Load);
    }

    public void Load()
    {
        loaded = true;
        Apply(Key is { } key && Color.Read(SaveSystem.GetString(key)) is { } saved ? saved : defaultColor);
    }

    public void Apply(Color colour)
    {
        Current = new(colour.Bytes switch { var b => (b & 255) << 16 | b & 0xFF00 | b >> 16 & 255 });
        if (Emission is not { } lamp) return;
        // the first shape is the factory's, and keeps its colour
        bool isOwn = Thing.Up<VehicleCustomizer>()?.GetCurrentIndex(categoryId) == 0;
        lamp.renderer[lamp.materialIndex].Colour = isOwn ? lamp.renderer.Model.Finishes[lamp.materialIndex].Colour : Vector3.Lerp(Vector3.One, Current.AsVector(), Math.Clamp(lensTint, 0, 1));
        lamp.glow = isOwn ? 1 : glow;
        lamp.Apply(lamp.forceOn || lamp.IsOn);
    }

    /// Whoever picks it writes the save to the disk.
    public void Save(Color colour)
    {
        Apply(colour);
        if (Key is { } key) SaveSystem.SetString(key, Current.ToText());
    }
}
