using Roadmirth.Game.Drive;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Vehicle;

/// Keeps a trailer's place and damage in the store, under the id of this one trailer.
public sealed class TrailerState : Component, ISavedState
{
    public const string Prefix = "TrailerStateData_";
    Routine autoSave;

    public required VehicleController vehicle { get; init; }
    public required TrailerEvents trailerEvents { get; init; }
    /// The player's own: never forgotten.
    public bool isOwned { get; init; }
    public bool isLoadAndSave { get; init; } = true;
    public float saveInterval { get; init; } = 15;
    public string trailerID { get; private set; } = "";
    bool isClosed;

    protected override void OnCreated() => TrailerGroundPlacement.LiftStandAboveGround(Thing);

    protected override void OnEnabled()
    {
        SaveSystem.Writing.Listen(this, () => SaveState());
        Game.Quitting.Listen(this, Close);
    }

    protected override void OnStart()
    {
        trailerEvents.OnTrailerAttached.Listen(this, () => { autoSave.Stop(); autoSave = SaveNowAndThen(); });
        trailerEvents.OnTrailerDetached.Listen(this, () => { autoSave.Stop(); SaveState(saveToDisk: true); });
    }

    async Routine SaveNowAndThen()
    {
        while (true)
        {
            await Seconds(saveInterval);
            SaveState();
        }
    }

    public void SetTrailerInstanceID(string instanceID)
    {
        trailerID = instanceID;
        if (isLoadAndSave) LoadState();
    }

    public void LoadState()
    {
        if (trailerID == "" || SaveSystem.GetRecord<TrailerStateData>(Prefix + trailerID) is not { } state) return;
        if (state.IsPose)
        {
            (Thing.WorldPosition, Thing.WorldRotation) = (WorldFrame.FromFixedFrame(state.position, state.region, state.isFront), Quaternion.Normalize(state.rotation));
            Game.Physics.Sync();
            TrailerGroundPlacement.LiftStandAboveGround(Thing);
        }
        VehicleDamageManager.Instance?.SuppressNextDamageAlert();
        vehicle.Damage.Amount = state.trailerDamage;
        vehicle.Kingpin?.IsExpected = state.isCoupled == true;
        if (state.isCoupled == false) vehicle.Kingpin?.Hitch?.Detach(); // he had let it go, and his truck still stands under it
    }

    void ISavedState.SaveState() => SaveState();

    /// It stays in the store as it is now: when a drive is cleared away, its truck goes first.
    public void Close()
    {
        SaveState();
        isClosed = true;
    }

    public void SaveState(bool saveToDisk = false)
    {
        if (trailerID == "" || WorldFrame.shifting || isClosed) return;
        SaveSystem.SetRecord(Prefix + trailerID, new TrailerStateData
        {
            position = VoidGuard.TrailerSavePosition(Thing, vehicle.Body.Position), rotation = VoidGuard.TrailerSaveRotation(Thing, vehicle.Body.Rotation),
            trailerDamage = vehicle.Damage.Amount, region = WorldFrame.regionId ?? "", isFront = WorldFrame.isFront,
            isCoupled = vehicle.Kingpin is { IsAttached: true },
        });
        if (saveToDisk) SaveSystem.SaveToDisk();
    }

    public void ResetTrailerState()
    {
        if (isOwned) return;
        autoSave.Stop();
        SaveSystem.DeleteKey(Prefix + trailerID);
        trailerID = ""; // it must not save itself again on its way out
        SaveSystem.SaveToDisk();
    }
}
