namespace Roadmirth.Engine;

/// Where the game's data lie: the nearest folder "content" upwards from the program, so that a checkout runs on its own
/// files and changes show at once.
public static class Content
{
    public static string Folder { get; } = Find();

    /// `Content.File("regions/WorldRegion1.json")`
    public static string File(string path) => Path.Combine(Folder, path);

    static string Find()
    {
        for (var at = AppContext.BaseDirectory; at != null; at = Path.GetDirectoryName(at))
            if (Directory.Exists(Path.Combine(at, "content"))) return Path.Combine(at, "content");
        return Path.Combine(AppContext.BaseDirectory, "content");
    }
}
