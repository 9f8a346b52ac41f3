using System.Reflection;

namespace Roadmirth.Engine;

/// Marks a static method that fills an empty game with one thing to look at: a model, a screen, a state.
/// `./play --showcase NAME` opens it, `./play --picture NAME FILE.png` takes its picture; one test opens them all.
/// On a static property it names a family, each member by its key: `[Showcase("truck")] static Dictionary<string, Action<GameHost>> …`.
[AttributeUsage(AttributeTargets.Method | AttributeTargets.Property)]
public sealed class ShowcaseAttribute(string name) : Attribute
{
    public string Name => name;
}

/// All showcases that the program knows.
public static class Showcases
{
    public static SortedDictionary<string, Action<GameHost>> All { get; } = Find();

    static SortedDictionary<string, Action<GameHost>> Find()
    {
        const BindingFlags wherever = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;
        var all = new SortedDictionary<string, Action<GameHost>>(StringComparer.OrdinalIgnoreCase);
        foreach (var type in OwnCode.Types)
        {
            foreach (var method in type.GetMethods(wherever))
                if (method.GetCustomAttribute<ShowcaseAttribute>() is { } mark) all.Add(mark.Name, method.CreateDelegate<Action<GameHost>>());
            foreach (var property in type.GetProperties(wherever))
                if (property.GetCustomAttribute<ShowcaseAttribute>() is { } mark)
                    foreach (var (name, show) in (IEnumerable<KeyValuePair<string, Action<GameHost>>>)property.GetValue(null)!)
                        all.Add($"{mark.Name}-{name.Replace(' ', '-')}", show);
        }
        return all;
    }
}
