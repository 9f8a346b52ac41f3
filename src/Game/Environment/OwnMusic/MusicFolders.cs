namespace Roadmirth.Game.Environment;

/// Where the player's own songs may lie, and what in a folder is one.
static class MusicFolders
{
    public const string FolderName = "Haulvenna", HomeName = "Home";
    public static readonly IReadOnlyList<string> Extensions = [".mp3", ".ogg", ".wav"];
    static readonly StringComparer byName = StringComparer.OrdinalIgnoreCase;

    /// The player looks no further up than this.
    public static string StorageRoot => System.Environment.GetFolderPath(System.Environment.SpecialFolder.UserProfile, System.Environment.SpecialFolderOption.DoNotVerify);

    /// The system's folder for music, or the one at home that it would be.
    public static string PublicMusic =>
        System.Environment.GetFolderPath(System.Environment.SpecialFolder.MyMusic, System.Environment.SpecialFolderOption.DoNotVerify) is { Length: > 0 } own
        && !IsSame(own, StorageRoot) ? own : Path.Combine(StorageRoot, "Music");

    public static string DefaultFolder => Path.Combine(PublicMusic, FolderName);

    /// As the player reads it.
    public static string ShortPath(string path)
    {
        var (root, own) = (Plain(StorageRoot), Plain(path));
        if (root.Length == 0 || !IsWithin(own)) return own;
        own = own[root.Length..].Trim('/');
        return own.Length == 0 ? HomeName : own;
    }

    static string Plain(string path) => path.Replace('\\', '/') is { Length: > 1 } own ? own.TrimEnd('/') : path;

    public static bool IsSame(string one, string other) => Plain(one) == Plain(other);
    public static bool IsWithin(string path) => IsSame(path, StorageRoot) || Plain(path).StartsWith(Plain(StorageRoot) + "/", StringComparison.Ordinal);

    public static bool IsSong(string file) => Extensions.Contains(Path.GetExtension(file).ToLowerInvariant());

    /// In the folder itself, by name.
    public static List<string> Songs(string folder) => [.. Directory.EnumerateFiles(folder).Where(IsSong).OrderBy(Path.GetFileName, byName)];

    public static int CountSongs(string folder)
    {
        try { return Directory.EnumerateFiles(folder).Count(IsSong); }
        catch (Exception mistake) when (mistake is IOException or UnauthorizedAccessException or ArgumentException) { return 0; }
    }

    /// Folders that a system hides stay hidden.
    public static List<string> Subfolders(string folder) =>
        [.. Directory.EnumerateDirectories(folder).Where(path => Path.GetFileName(path) is not "Android" and var name && !name.StartsWith('.')).OrderBy(Path.GetFileName, byName)];

    /// The player's own files, and every disk that he may have put in or shared. What a system mounts for itself is none.
    public static List<string> Disks() =>
        [StorageRoot, .. DriveInfo.GetDrives().Select(static drive => drive.Name).Where(static name => OperatingSystem.IsWindows() || ((ReadOnlySpan<string>)["/media/", "/run/media/", "/mnt/", "/Volumes/"]).ToArray().Any(name.StartsWith))];
}
