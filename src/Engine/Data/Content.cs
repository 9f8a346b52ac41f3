using System.Reflection;

namespace Roadmirth.Engine;

/// Where records of a type lie: "trucks" is a folder with a file for each, "cargo.json" one file with all of them by id,
/// or with the only one there is.
[AttributeUsage(AttributeTargets.Class)]
public sealed class ContentAttribute(string place) : Attribute
{
    public string Place => place;
    public bool IsOne { get; init; }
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

    /// The one record of its type.
    public static T Only<T>() where T : class => All<T>()[""];

    static class Table<T> where T : class
    {
        public static readonly Lazy<IReadOnlyDictionary<string, T>> Records = new(() =>
        {
            var errors = new List<ContentError>();
            var records = reader.All<T>(errors);
            return errors.Count == 0 ? records : throw new ContentException(errors);
        });
    }

    /// Reads everything that this assembly and those below it know a type for, and says all that is wrong with it. The game
    /// asks before it starts, and a test asks the same.
    public static List<ContentError> Check(Assembly top)
    {
        var faults = typeof(Content).GetMethod(nameof(Faults), BindingFlags.NonPublic | BindingFlags.Static)!;
        var types = With(top, []).SelectMany(assembly => assembly.GetTypes()).Where(type => type.IsDefined(typeof(ContentAttribute)));
        return [.. types.AsParallel().AsOrdered().SelectMany(type => (IReadOnlyList<ContentError>)faults.MakeGenericMethod(type).Invoke(null, null)!).AsSequential().Distinct()]; // others look things up in a bad file, too
    }

    static IReadOnlyList<ContentError> Faults<T>() where T : class
    {
        try { All<T>(); return []; }
        catch (ContentException mistake) { return mistake.Errors; }
        // a rule that looks something up may miss more than its own file
        catch (Exception mistake) { return [new(typeof(T).GetCustomAttribute<ContentAttribute>()!.Place, 0, mistake.GetBaseException().Message)]; }
    }

    static HashSet<Assembly> With(Assembly assembly, HashSet<Assembly> found)
    {
        if (found.Add(assembly))
            foreach (var name in assembly.GetReferencedAssemblies())
                if (name.Name!.StartsWith("Roadmirth", StringComparison.Ordinal)) With(Assembly.Load(name), found);
        return found;
    }

    static string Find()
    {
        for (var at = AppContext.BaseDirectory; at != null; at = Path.GetDirectoryName(at))
            if (Directory.Exists(Path.Combine(at, "content"))) return Path.Combine(at, "content");
        return Path.Combine(AppContext.BaseDirectory, "content");
    }
}
