namespace Roadmirth.Game.Foundation;

/// The part of a truck or trailer that keeps its place and its wear in the store.
public interface ISavedState
{
    void SaveState();
    void LoadState();
}

/// Saves and loads the rig that is being driven. Whoever binds a truck or a trailer puts its state here.
public sealed class SaveManager : Component
{
    public ISavedState? vehicleState { get => Living(field); set; }
    public ISavedState? trailerState { get => Living(field); set; }

    static ISavedState? Living(ISavedState? state) => state is Living { Gone: true } ? null : state;

    public void SaveAll()
    {
        vehicleState?.SaveState();
        trailerState?.SaveState();
        SaveSystem.SaveToDisk();
        Game.Preferences.Flush();
    }

    public void LoadAll()
    {
        vehicleState?.LoadState();
        trailerState?.LoadState();
    }
}
