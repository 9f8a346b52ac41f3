using System.Reflection;

namespace Roadmirth.World;

/// Everything that designers can place, by name: components such as a paved area, and single things such as a spruce.
public static class Templates
{
    static readonly Lazy<SortedDictionary<string, Type>> components = new(static () => new(
        typeof(Templates).Assembly.GetTypes().Where(static type => type.IsDefined(typeof(TemplateAttribute))).ToDictionary(static type => type.Name), StringComparer.Ordinal));

    public static IEnumerable<(string Name, TemplateAttribute About)> Components => components.Value.Select(static one => (one.Key, one.Value.GetCustomAttribute<TemplateAttribute>()!));
    public static IEnumerable<string> Names => Components.Select(static one => one.Name).Concat(SingleThings.Names);

    public static bool Knows(string template) => components.Value.ContainsKey(template) || SingleThings.Names.Contains(template);

    /// A new object with this on it.
    public static Thing New(string template, string? name = null)
    {
        var component = components.Value.TryGetValue(template, out var type) ? (Component)Activator.CreateInstance(type)! : new SingleThing(template);
        return new(name ?? template, component);
    }

    /// What an object was placed as; nothing for what something else made.
    public static string? Of(Thing thing) => Subject(thing) switch { null => null, SingleThing single => single.Template, var one => one.GetType().Name };

    /// The component that its settings belong to.
    public static Component? Subject(Thing thing)
    {
        foreach (var component in thing.Components) if (component is SingleThing || components.Value.ContainsKey(component.GetType().Name)) return component;
        return null;
    }
}
