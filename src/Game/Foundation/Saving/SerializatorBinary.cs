namespace Roadmirth.Game.Foundation;

/// The save's files in the running game's folder, and the way in which a new one takes the old one's place.
public static class SerializatorBinary
{
    sealed class State { public bool loggedReplaceFallback; }
    static State Now => GameHost.State<State>();
    static DataFolder Folder => GameHost.Current.Folder;

    public static string GetBackupPath(string dataPath) => dataPath + ".bak";
    public static string GetTempPath(string dataPath) => dataPath + ".tmp";

    public static void SaveBinary(DataState state, string dataPath, string? oldPath = null) => WriteBytesSafe(SaveGraph.Write(state), dataPath, oldPath);

    public static void WriteBytesSafe(ReadOnlySpan<byte> bytes, string dataPath, string? oldPath = null)
    {
        Folder.Write(GetTempPath(dataPath), bytes);
        CommitTempFile(GetTempPath(dataPath), dataPath, oldPath);
    }

    /// The old file becomes the backup, unless another name is given: a damaged one must never take a good one's place.
    public static void CommitTempFile(string tempPath, string dataPath, string? oldPath = null)
    {
        oldPath ??= GetBackupPath(dataPath);
        try { Folder.Move(tempPath, dataPath, oldPath); }
        catch (Exception mistake) when (mistake is IOException or UnauthorizedAccessException)
        {
            if (!Now.loggedReplaceFallback) GameHost.Current.Log.Warn($"[SaveGame] File.Replace failed, using copy/move fallback: {mistake.Message}");
            Now.loggedReplaceFallback = true;
            if (!Folder.Has(tempPath)) { if (Folder.Has(dataPath)) return; throw; }
            if (Folder.Read(dataPath, SaveGraph.Longest) is { } old) Folder.Write(oldPath, old);
            Folder.Move(tempPath, dataPath);
        }
    }

    /// Throws when the file is missing, damaged or no save.
    public static DataState LoadBinary(string dataPath) =>
        LoadBinaryFromBytes(Folder.Read(dataPath, SaveGraph.Longest) ?? throw new FileNotFoundException($"There is no {dataPath}"));

    public static DataState LoadBinaryFromBytes(byte[] bytes) =>
        SaveGraph.IsWhole(bytes) ? SaveGraph.Read(bytes) : throw new InvalidDataException("Its contents were changed");
}
