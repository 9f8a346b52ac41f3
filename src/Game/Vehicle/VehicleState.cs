using Roadmirth.Game.Drive;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Vehicle;

/// Keeps the truck's place and condition in the store, so that the next drive begins where this one ended.
public sealed class VehicleState : Component, ISavedState
{
    Routine autoSave;

    public required VehicleController vehicle { get; init; }
    /// How dirty it is. Without it the truck stays clean.
    public VehicleGroundDetection? dirtSystem { get => field.IfAlive; init; }
    public string vehicleID { get; private set; } = "";
    public float saveInterval { get; init; } = 15;
    public VehicleStateData? currentState { get; private set; }

    string Key => vehicleID + TruckLocationSave.VehicleStateKeySuffix;

    /// Whatever is written, the truck's place goes with it: it never belongs to another moment than the rest.
    protected override void OnEnabled() => SaveSystem.Writing.Listen(this, SaveState);

    /// Takes back what was saved under the id, and from then on saves itself.
    public void Initialize(string id)
    {
        if (string.IsNullOrWhiteSpace(id)) { Game.Log.Warn($"[VehicleState] Cannot initialize {Thing.Name}. Vehicle ID is empty."); return; }
        vehicleID = id;
        LoadState();
        autoSave.Stop();
        autoSave = SaveNowAndThen();
    }

    async Routine SaveNowAndThen()
    {
        while (true)
        {
            await Seconds(saveInterval);
            SaveState();
            SaveSystem.SaveToDisk();
        }
    }

    public void LoadState()
    {
        if (SaveSystem.GetRecord<VehicleStateData>(Key) is { } state) ApplyState(state);
        else currentState = GetCurrentState();
    }

    public void ApplyState(VehicleStateData? state)
    {
        if (state == null) return;
        currentState = state;
        if (state.IsPose)
        {
            var turn = Quaternion.Normalize(state.rotation);
            (Thing.WorldPosition, Thing.WorldRotation) = (Room.OutOfWalls(WorldFrame.FromFixedFrame(state.position), turn, [vehicle.Body]), turn);
            Game.Physics.Sync();
        }
        if (vehicle.Tank is { } tank) tank.Amount = Math.Min(state.fuel, tank.Capacity);
        VehicleDamageManager.Instance?.SuppressNextDamageAlert();
        vehicle.Damage.Amount = state.engineDamage;
        (vehicle.Lights.LowBeam, vehicle.Lights.HighBeam) = (state.lowBeam, state.highBeam);
        dirtSystem?.Apply(state);
    }

    public VehicleStateData GetCurrentState()
    {
        var state = new VehicleStateData
        {
            position = VoidGuard.TruckSavePosition(vehicle.Body.Position), rotation = VoidGuard.TruckSaveRotation(vehicle.Body.Rotation),
            fuel = Math.Max(0, (vehicle.Tank?.Amount ?? 0) - (FuelManager.Instance?.UnpaidLitres(vehicle) ?? 0)), engineDamage = vehicle.Damage.Amount,
            lowBeam = vehicle.Lights.LowBeam, highBeam = vehicle.Lights.HighBeam,
        };
        dirtSystem?.Write(state);
        return currentState = state;
    }

    /// Into the store; the disk is up to the caller. While the world shifts there is no place to save.
    public void SaveState()
    {
        if (vehicleID == "" || WorldFrame.shifting) return;
        SaveSystem.SetRecord(Key, GetCurrentState());
    }

    /// A truck that is given back leaves nothing in the save, and saves itself no more.
    public void Forget()
    {
        autoSave.Stop();
        SaveSystem.DeleteKey(Key);
        vehicleID = "";
    }
}
