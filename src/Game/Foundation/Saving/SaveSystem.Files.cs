namespace Roadmirth.Game.Foundation;

/// The store as a whole: from the disk, and to and from the cloud.
public static partial class SaveSystem
{
    public static bool loaded => Now.IsLoaded;
    public static bool IsInitialized => Now.IsLoaded;
    public static string SaveFileName => Now.File;
    public static string SaveFilePath => Now.File == "" ? "" : $"{GameHost.Current.Folder.Path}/{Now.File}";
    public static bool HasSaveFile() => Now is { IsLoaded: true, File: not "" } now && GameHost.Current.Folder.Has(now.File);

    /// All entries are others now. Whoever keeps a record from the store reads it again.
    public static Signal Replaced => Now.Replaced;

    public static void Initialize(string fileName)
    {
        if (Now.IsLoaded) return;
        Now.File = fileName;
        Load();
    }

    public static void ReloadFromDisk()
    {
        if (Now.File == "") Warn("Cannot reload save file because file name is empty.");
        else Load();
    }

    static void Load()
    {
        bool isFirst = !Now.IsLoaded;
        SaveFiles.Load(Now);
        Now.IsLoaded = true;
        GameHost.Current.Log.Info($"[SaveGame] --> Loading the save file: {SaveFilePath}");
        if (!isFirst) Now.Replaced.Send();
        if (Now.IsDirty) SaveToDisk(); // after a recovery there are two good files again, at once
    }

    /// Null when there is nothing to export.
    public static byte[]? ExportSaveFileBytes()
    {
        if (!CanDo("export save file")) return null;
        SaveToDisk();
        return GameHost.Current.Folder.Read(Now.File, SaveGraph.Longest);
    }

    public static byte[]? ExportSaveFileBytesExcludingKeys(IReadOnlyCollection<string>? excludedKeys)
    {
        if (!CanDo("export save file")) return null;
        if (Now.Data is not { items.Count: > 0 } data) return ExportSaveFileBytes();
        var copy = new DataState();
        copy.items.AddRange(data.items.Where(item => item.Key == "" || excludedKeys?.Contains(item.Key) != true));
        return SaveGraph.Write(copy);
    }

    /// The bytes become the save, and the old one its backup. False when they are no save; then nothing changed.
    public static bool ImportSaveFileBytes(byte[]? bytes, bool backupExisting)
    {
        if (!CanDo("import save file")) return false;
        if (bytes is not { Length: > 0 }) { Warn("Cannot import empty save file bytes."); return false; }
        try { SerializatorBinary.LoadBinaryFromBytes(bytes); }
        catch (Exception mistake) { Warn($"Cannot import unreadable save file bytes: {mistake.Message}"); return false; }

        var folder = GameHost.Current.Folder;
        SaveToDisk(); // the copy holds the last minute, too
        if (backupExisting && folder.Read(Now.File, SaveGraph.Longest) is { } old)
        {
            var copy = $"{Path.GetFileNameWithoutExtension(Now.File)}_backup_before_cloud_restore{Path.GetExtension(Now.File)}";
            // the first one may be his own game, and this one a wrong copy
            if (folder.Has(copy)) copy = $"{Path.GetFileNameWithoutExtension(copy)}_{GameHost.Current.Clock.Utc.Ticks}{Path.GetExtension(copy)}";
            folder.Replace(copy, old);
            GameHost.Current.Log.Info($"[SaveGame] Backed up local save before cloud restore: {folder.Path}/{copy}");
        }
        SerializatorBinary.WriteBytesSafe(bytes, Now.File, Now.IsMainDamaged ? SaveFiles.GetCorruptPath(Now.File) : null);
        ReloadFromDisk();
        return true;
    }

    static bool CanDo(string what)
    {
        if (Now is { IsLoaded: true, File: not "" }) return true;
        Warn($"Cannot {what} before SaveSystem is initialized.");
        return false;
    }

    static void Warn(string text) => GameHost.Current.Log.Warn($"[SaveGame] {text}");
}
