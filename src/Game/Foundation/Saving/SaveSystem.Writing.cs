namespace Roadmirth.Game.Foundation;

/// When the store goes to the disk.
public static partial class SaveSystem
{
    public static bool IsDirty => Now.IsDirty;
    /// Whole files written since the start.
    public static int DiskWriteCount => Now.Writes;

    /// The store is about to be written: put in what you only hold in memory.
    public static Signal Writing => Now.Writing;
    /// Then come the records that others have just put something into.
    public static Signal Closing => Now.Closing;

    /// When this returns, the save outlives a power cut. A failure is logged, and the next call tries again.
    public static void SaveToDisk()
    {
        var now = Now;
        if (now.IsWriting) return;
        if (now.BatchDepth > 0) { now.IsBatchPending |= now.Data is { items.Count: > 0 }; return; }
        if (!now.IsLoaded) { Warn("Cannot write before SaveSystem is initialized."); return; }
        bool begins = !now.HasFailed;
        (now.IsWriting, now.HasFailed) = (true, false);
        try
        {
            now.Writing.Send();
            now.Closing.Send();
            if (now.Data is { items.Count: > 0 } data && (now.IsDirty || !HasSaveFile())) Write(now, data);
        }
        catch (Exception mistake)
        {
            now.HasFailed = true;
            Warn($"The game wasn't saved: {mistake.Message}");
            if (begins) Notices.Tell("save.failed", isNew: true);
        }
        finally { now.IsWriting = false; }
    }

    static void Write(SaveStore now, DataState data)
    {
        SerializatorBinary.SaveBinary(data, now.File, now.IsMainDamaged ? SaveFiles.GetCorruptPath(now.File) : null);
        if (now.IsBackupDamaged) SaveFiles.SetAside(SerializatorBinary.GetBackupPath(now.File));
        now.IsDirty = now.IsMainDamaged = now.IsBackupDamaged = false;
        now.Writes++;
    }

    internal static bool HasFailed => Now.HasFailed;
    internal static bool IsBatchOpen => Now.BatchDepth > 0;

    /// Until the last EndBatch, nothing is written; then at most once, everything together.
    public static void BeginBatch() => Now.BatchDepth++;

    public static void EndBatch()
    {
        var now = Now;
        if (now.BatchDepth > 0) now.BatchDepth--;
        if (now.BatchDepth > 0 || !now.IsBatchPending) return;
        now.IsBatchPending = false;
        SaveToDisk();
    }

    /// `using (SaveSystem.Batch()) { … }`: money and what it paid for reach the disk together or not at all.
    public static BatchScope Batch()
    {
        BeginBatch();
        return default;
    }

    public readonly ref struct BatchScope
    {
        public void Dispose() => EndBatch();
    }
}
