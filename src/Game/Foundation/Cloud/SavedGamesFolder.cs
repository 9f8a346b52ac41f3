namespace Roadmirth.Game.Foundation;

/// What testers may let go wrong with the folder.
public enum CloudTrouble { None, NoFolder, Gone, Full, Slow, Silent, Damaged, TwoVersions }

/// One folder that several computers share. All of it runs away from the main thread: a network disk may sleep. Whoever waits
/// no longer says so through `Abandoned`, and then nothing of his is put in place any more.
sealed class SavedGamesFolder(string path, CloudTrouble trouble)
{
    public const string Extension = ".save", Gone = "folder_gone", Denied = "folder_denied", Full = "folder_full", Invalid = "cloud_envelope_invalid", Success = "Success";
    const int longest = 32 << 20;

    readonly DiskFolder folder = new(path);

    volatile bool isAbandoned;
    public void Abandon() => isAbandoned = true;

    public (bool Success, byte[]? Data, string Status) Load(string slot) => Safely(() =>
    {
        Settle(slot);
        if (!folder.Has(slot + Extension)) return (true, null, Success);
        if (new FileInfo(Path.Combine(path, slot + Extension)).Length > longest) return (false, null, Invalid);
        var data = folder.Read(slot + Extension, longest);
        return (true, trouble == CloudTrouble.Damaged ? data?[..(data.Length / 2)] : data, Success);
    });

    /// Written beside the old copy and then put in its place. What was there and is no copy of a save stays under another name.
    public (bool Success, byte[]? Data, string Status) Save(string slot, byte[] data) => Safely(() =>
    {
        var (file, fresh) = (slot + Extension, $"{slot}.{Guid.NewGuid():N}.tmp");
        try
        {
            folder.Write(fresh, data);
            if (isAbandoned) return (false, null, Gone);
            folder.Move(fresh, file, folder.Has(file) && Read(file) == null ? Aside(file) : null);
            if (trouble == CloudTrouble.TwoVersions) folder.Write($"{slot} (copy){Extension}", data);
        }
        finally { if (folder.Has(fresh)) folder.Delete(fresh); }
        return (true, null, Success);
    });

    /// Two computers wrote at once, and the folder kept both: the stronger copy stays, the other gets a name that can't win
    /// later. Files of others are left alone.
    void Settle(string slot)
    {
        foreach (var other in Directory.EnumerateFiles(path, $"{slot}*{Extension}").Select(static file => Path.GetFileName(file)!).Where(file => file != slot + Extension).ToArray())
        {
            if (Read(other) is not { } unmerged) continue;
            bool wins = Read(slot + Extension) is not { } original || unmerged.IsStrongerThan(original);
            if (isAbandoned) return;
            if (!wins) folder.Move(other, Aside(other), null);
            else folder.Move(other, slot + Extension, folder.Has(slot + Extension) ? Aside(slot + Extension) : null);
        }
    }

    static string Aside(string file) => $"Older {Guid.NewGuid().ToString("N")[..8]} {file}";

    CloudSaveEnvelope? Read(string file)
    {
        if (!folder.Has(file) || new FileInfo(Path.Combine(path, file)).Length > longest) return null;
        return folder.Read(file, longest) is { } bytes ? CloudSaveEnvelope.Usable(bytes) : null;
    }

    (bool, byte[]?, string) Safely(Func<(bool, byte[]?, string)> work)
    {
        const int fullOnWindows = unchecked((int)0x80070070), fullElsewhere = 28;
        if (trouble == CloudTrouble.Full) return (false, null, Full);
        // a stick that was pulled out must not become a folder on the disk
        if (trouble == CloudTrouble.Gone || !Directory.Exists(path)) return (false, null, Gone);
        try { return work(); }
        catch (UnauthorizedAccessException) { return (false, null, Denied); }
        catch (IOException mistake) { return (false, null, mistake.HResult is fullOnWindows or fullElsewhere ? Full : Directory.Exists(path) ? Denied : Gone); }
    }
}
