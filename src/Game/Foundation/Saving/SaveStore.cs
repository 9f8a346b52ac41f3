namespace Roadmirth.Game.Foundation;

/// What the running game holds in memory behind SaveSystem.
sealed class SaveStore
{
    public string File = "";
    public bool IsLoaded, IsDirty, IsWriting, IsBatchPending, HasFailed;
    /// These files couldn't be read and are still in their places.
    public bool IsMainDamaged, IsBackupDamaged;
    public DataState? Data;
    public int BatchDepth, Writes;

    public Signal Writing { get; } = new();
    public Signal Closing { get; } = new();
    public Signal Replaced { get; } = new();
}
