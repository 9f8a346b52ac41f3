using System.Text.Json;

namespace Roadmirth.Game.Foundation;

/// Finds the best store among the save's files after a start. What can't be read is kept aside, and the player hears of it.
static class SaveFiles
{
    static GameHost Game => GameHost.Current;

    public static void Load(SaveStore store)
    {
        string file = store.File, backup = SerializatorBinary.GetBackupPath(file);
        store.IsDirty = store.IsMainDamaged = store.IsBackupDamaged = false;
        if (!Game.Folder.Has(file) && !Game.Folder.Has(backup)) { store.Data = new(); return; }
        store.Data = Read(file);
        if (store.Data != null) return;

        store.Data = Read(backup);
        bool hasBackup = store.Data != null;
        store.Data ??= Join(Salvage(file), Salvage(backup));
        Report(backup, hasBackup, store.Data != null);
        if (store.Data == null)
        {
            SetAside(file);
            SetAside(backup);
        }
        store.Data ??= new();
        // What is still in its place gives way to the next write, which keeps it under another name.
        (store.IsDirty, store.IsMainDamaged, store.IsBackupDamaged) = (true, Game.Folder.Has(file), !hasBackup && Game.Folder.Has(backup));
    }

    static void Report(string backup, bool hasBackup, bool hasAnything)
    {
        if (hasBackup) Game.Log.Warn($"[SaveGame] Main save file was unreadable. Recovered from backup: {backup}");
        else if (hasAnything) Game.Log.Warn("[SaveGame] Save file and backup are damaged. What could be read was kept.");
        else Game.Log.Error("[SaveGame] Save file and backup are unreadable. Starting with empty save data.");
        Notices.Tell(hasBackup ? "save.restored" : hasAnything ? "save.damaged" : "save.lost");
    }

    static DataState? Read(string file)
    {
        if (!Game.Folder.Has(file)) return null;
        try { return SerializatorBinary.LoadBinary(file); }
        catch (Exception mistake)
        {
            Game.Log.Warn($"[SaveGame] Failed to read save file {file}: {mistake.Message}");
            return null;
        }
    }

    /// Its entries still read, though some letters in them changed.
    static DataState? Salvage(string file)
    {
        try { return Game.Folder.Read(file, SaveGraph.Longest) is { } bytes ? SaveGraph.Read(bytes) : null; }
        catch (Exception) { return null; }
    }

    /// Each entry from the file that has it whole; where both have, from the newer one.
    static DataState? Join(DataState? newer, DataState? older)
    {
        if (newer == null || older == null) return newer ?? older;
        foreach (var old in older.items)
            if (newer.Find(old.Key) is not { } item) newer.items.Add(old);
            else if (!IsRecord(item) && IsRecord(old)) item.Value = old.Value;
        return newer;
    }

    /// Records and numbers are JSON: what no longer reads as such was damaged.
    static bool IsRecord(SaveData item)
    {
        try { using var read = JsonDocument.Parse(Scramble.Turn(item.Value)); return true; }
        catch (JsonException) { return false; }
    }

    /// Moved, not copied: that works for any length, and on a full disk.
    public static void SetAside(string file)
    {
        if (!Game.Folder.Has(file)) return;
        try { Game.Folder.Move(file, GetCorruptPath(file)); }
        catch (Exception mistake) { Game.Log.Warn($"[SaveGame] Could not preserve corrupt save file: {mistake.Message}"); }
    }

    public static string GetCorruptPath(string file) => file + ".corrupt";
}
