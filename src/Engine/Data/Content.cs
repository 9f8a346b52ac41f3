using System.Reflection;

namespace Roadmirth.Engine;

/// Where records of a type lie: "trucks" is a folder with a file for each, "cargo.json" one file with all of them by id.
[AttributeUsage(AttributeTargets.Class)]
public sealed class ContentAttribute(string place) : Attribute
{
    public string Place => place;
}

/// The game's own data: the nearest folder "content" upwards from the program, so that a checkout runs on its own files
/// and changes show at the next start. Records are read once for all games, and never change.
public static class Content
{
    public static string Folder { get; } = Find();
    static readonly ContentReader reader = new(Folder);

    /// `Content.File("icons.svg")`
    public static string File(string path) => Path.Combine(Folder, path);

    /// `[Content("trucks")] record TruckRecord(…)` gives `Content.Get&lt;TruckRecord>("truck01")`; null for an unknown id.
    public static T? Get<T>(string id) where T : class => All<T>().GetValueOrDefault(id);

    /// All records of this type by their ids, in the order of their names. What can't be read throws, with every fault.
    public static IReadOnlyDictionary<string, T> All<T>() where T : class => Table<T>.Records.Value;

    static class Table<T> where T : class
    {
        public static readonly Lazy<IReadOnlyDictionary<string, T>> Records = new(() =>
        {
            var errors = new List<ContentError>();
            var records = reader.All<T>(errors);
            return errors.Count == 0 ? records : throw new ContentException(errors);
        });
    }

    /// Reads everything that these assemblies know a type for, and says all that is wrong with it. The game asks before
    /// it starts, and a test asks the same.
    public static List<ContentError> Check(params Assembly[] assemblies) => Check(reader, assemblies);

    internal static List<ContentError> Check(ContentReader reader, params Assembly[] assemblies)
    {
        var types = assemblies.SelectMany(assembly => assembly.GetTypes()).Where(type => type.IsDefined(typeof(ContentAttribute))).ToArray();
        return [.. types.AsParallel().AsOrdered().SelectMany(reader.Check)];
    }

    static string Find()
    {
        for (var at = AppContext.BaseDirectory; at != null; at = Path.GetDirectoryName(at))
            if (Directory.Exists(Path.Combine(at, "content"))) return Path.Combine(at, "content");
        return Path.Combine(AppContext.BaseDirectory, "content");
    }
}
