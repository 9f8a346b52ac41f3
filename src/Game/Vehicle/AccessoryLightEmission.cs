using Roadmirth.Simulation;

namespace Roadmirth.Game.Vehicle;

/// Lamps that were bought: they shine with the truck's own.
[Order(30)]
public sealed class AccessoryLightEmission : Component
{
    /// The same numbers as the truck's groups of lamps have.
    [Flags]
    public enum TruckLights { None = 0, LowBeam = 1, HighBeam = 2, TailLights = 4, BrakeLights = 8, ReverseLights = 16, LeftBlinker = 32, RightBlinker = 64, ExtraLights = 128 }

    VehicleController? controller { get => field.IfAlive; set; }
    int state = -1;

    public required ModelView renderer { get; init; }
    /// The slots of its lenses.
    public required Slot materialIndex { get; init; }
    /// Above 1 it blooms.
    public float glow { get; set; } = 1;
    public TruckLights followLights { get; init; } = TruckLights.LowBeam | TruckLights.HighBeam;
    /// Lit whatever the truck's lamps do.
    public bool forceOn { get; set; }
    /// On show, where no truck has a say.
    public Func<bool>? Otherwise { get; init; }

    public bool IsOn => state == 1;
    public bool Has(TruckLights lights) => (followLights & lights) != 0;

    protected override void OnEnabled()
    {
        controller ??= Thing.Up<VehicleController>();
        state = -1;
        OnLateUpdate();
    }

    /// Whoever shows the truck's own lamps writes the same slots, so it says so in every frame.
    protected override void OnLateUpdate()
    {
        bool on = forceOn || followLights != 0 && (controller?.Lights.IsLit((Lamps)(int)followLights) ?? Otherwise?.Invoke() ?? false);
        state = on ? 1 : 0;
        Apply(on);
    }

    protected override void OnDisabled() => Apply(false);

    public void Apply(bool on) => renderer[materialIndex].Glow = on ? glow : 0;
}
