/*
 * Decides which folder the songs come from and reads its list. The choice is a preference that
 * ChosenFolder looks up each time. SetFolder and CreateDefaultFolder change it and end in Refresh,
 * which fills songs, Index and Status and then sends Changed.
 */
namespace Roadmirth.Game.Environment;

/// Which folder the songs come from. The choice belongs to the machine, not to the saved game.
public sealed partial class MusicPlayer
{
    public static string DefaultFolder => MusicFolders.DefaultFolder;
    public static string StorageRoot => MusicFolders.StorageRoot;
    public static string ShortPath(string path) => MusicFolders.ShortPath(path);
    public static int CountSongs(string folder) => MusicFolders.CountSongs(folder);

    /// <summary>
    /// An empty preference means the default folder, and SetFolder stores it so; the default can
    /// then follow the system's music folder.
    /// </summary>
    public static string ChosenFolder => GameHost.Current.Preferences.GetText(FolderPref) is { Length: > 0 } chosen ? chosen : DefaultFolder;

    /// Looks for songs again. One that plays goes on.
    public void Refresh()
    {
        FolderPath = ChosenFolder;
        // Must be taken before the list is emptied, since CurrentName looks into it.
        string name = CurrentName;
        songs = [];
        try
        {
            if (!Directory.Exists(FolderPath))
            {
                // Only the default folder is made when missing. A chosen one may lie on a disk
                // that was taken out, so its absence is reported through the catch below.
                if (FolderPath != DefaultFolder) throw new DirectoryNotFoundException("the folder is gone (choose another in Settings > Sounds)");
                Directory.CreateDirectory(FolderPath);
            }
            songs = MusicFolders.Songs(FolderPath);
            Status = songs.Count > 0 ? "" : $"No songs found. Put mp3 / ogg / wav files in {ShortPath(FolderPath)}";
        }
        catch (Exception mistake) when (mistake is IOException or UnauthorizedAccessException or ArgumentException)
        {
            Status = $"Can't read {ShortPath(FolderPath)}: {mistake.Message}";
        }
        // With 5 songs, an Index of -1 becomes 0 and 7 becomes 4; without songs it is -1.
        Index = songs.Count == 0 ? -1 : Math.Clamp(Index, 0, songs.Count - 1);
        // The current song may have moved: if a new file sorts before it, 2 becomes 3, and Next
        // still goes on from the right place.
        if (name.Length > 0 && songs.FindIndex(song => System.IO.Path.GetFileNameWithoutExtension(song) == name) is >= 0 and var same) Index = same;
        Changed.Send();
    }

    public void SetFolder(string path)
    {
        if (IsPlaying || IsPaused) Stop();
        // Makes CurrentName empty, so that Refresh doesn't look for the old song in the new
        // folder.
        Index = -1;
        Game.Preferences.SetText(FolderPref, path == DefaultFolder ? "" : path);
        Game.Preferences.Flush();
        Refresh();
    }

    /// <summary>
    /// On failure the chosen folder stays as it was, and Status holds the reason. On success the
    /// default folder also becomes the chosen one, which stops a song that plays.
    /// </summary>
    public bool CreateDefaultFolder()
    {
        try { Directory.CreateDirectory(DefaultFolder); }
        catch (Exception mistake) when (mistake is IOException or UnauthorizedAccessException)
        {
            Status = $"Can't make Music/{FolderName}: {mistake.Message}";
            Changed.Send();
            return false;
        }
        SetFolder(DefaultFolder);
        return true;
    }
}
