using Roadmirth.Game.Jobs;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Drive;

/// Knows how broken truck and trailer are. Alerts and repairs are still to come.
[Single(Second.RemovesItself)]
public sealed class VehicleDamageManager : Component
{
    public static VehicleDamageManager? Instance => GameHost.Single<VehicleDamageManager>();

    VehicleController? truck { get => field.IfAlive; set; }
    VehicleController? trailer { get => field.IfAlive; set; }

    public void Initialize(VehicleController? controller)
    {
        if (controller == null) { Game.Log.Error("[VehicleDamageManager] Cannot initialize truck damage. There is no vehicle."); return; }
        if (truck == controller) return;
        truck = controller;
        controller.Damage.Changed.Listen(this, damage => JobRuntimeHandler.Instance?.RecordActiveJobTruckDamage(damage, false));
    }

    public void InitializeTrailer(VehicleController? controller)
    {
        if (controller == null) Game.Log.Error("[VehicleDamageManager] Cannot initialize trailer damage. There is no trailer.");
        else trailer = controller;
    }

    public bool HasTruckDamageHandler() => truck != null;
    public bool HasTrailerDamageHandler() => trailer != null;
    public float GetTruckDamage() => truck?.Damage.Amount ?? 0;
    public float GetTrailerDamage() => trailer?.Damage.Amount ?? 0;
    /// What a save brings back is no accident.
    public void SuppressNextTruckDamageAlert() { }
}
