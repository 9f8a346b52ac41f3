using System.Reflection;

namespace Roadmirth.World;

/// Everything that designers can place, by name: components such as a paved area, and single things such as a spruce.
public static class Templates
{
    static readonly Lazy<SortedDictionary<string, Type>> components = new(static () => new(
        typeof(Templates).Assembly.GetTypes().Where(static type => type.IsDefined(typeof(TemplateAttribute))).ToDictionary(static type => type.Name), StringComparer.Ordinal));

    public static IEnumerable<(string Name, TemplateAttribute About)> Components => components.Value.Select(static one => (one.Key, one.Value.GetCustomAttribute<TemplateAttribute>()!));
    public static IEnumerable<string> Names => Components.Select(static one => one.Name).Concat(SingleThings.Names);

    /// What a designer chooses from: points and parts are added to what they belong to.
    public static IEnumerable<(string Template, string Says)> ToAdd => Components.Where(static one => one.About.Below == null).Select(static one => (one.Name, one.About.Does)).Order()
        .Concat(SingleThings.Names.Order(StringComparer.Ordinal).Select(static name => (name, name)));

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

    static TemplateAttribute? About(string? template) => template != null && components.Value.TryGetValue(template, out var type) ? type.GetCustomAttribute<TemplateAttribute>() : null;

    public static bool IsPoint(Thing thing) => About(Of(thing)) is { IsPoint: true };
    /// The kind of point that an object has below it, and of other parts.
    public static string? PointOf(Thing thing) => Below(thing, isPoint: true);
    public static string? PartOf(Thing thing) => Below(thing, isPoint: false);

    static string? Below(Thing thing, bool isPoint) => Subject(thing) is not { } subject ? null : Components.FirstOrDefault(one => one.About.IsPoint == isPoint && one.About.Below?.IsInstanceOfType(subject) == true).Name;
    /// Whether a new one of a kind belongs below an object, and not beside it.
    public static bool BelongsBelow(string template, Thing thing) => Subject(thing) is { } subject && (About(template)?.Below?.IsInstanceOfType(subject) == true || subject is Folder or TerrainGrassPatch);
}
