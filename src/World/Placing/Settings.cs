using System.Collections.Concurrent;
using System.Linq.Expressions;
using System.Reflection;
using System.Text.Json;

namespace Roadmirth.World;

/// The settings of a component, as placement files keep them: by name, and only those that differ from a new one's.
static class Settings
{
    /// Part of what is said of a word that can simply be replaced by another.
    public const string NamesNothing = "is nothing that";
    /// Each with what a new component has.
    static readonly ConcurrentDictionary<Type, (PropertyInfo Property, SettingAttribute Limits, object? Usual)[]> known = [];
    static readonly ConcurrentDictionary<Type, Func<Component, int>> hashes = [];

    static (PropertyInfo Property, SettingAttribute Limits, object? Usual)[] Of(Type type) => known.GetOrAdd(type, static type =>
    {
        var settings = Handles.Of(type).Where(static handle => handle.Setting != null).ToArray();
        if (settings.Length == 0) return [];
        var fresh = (Component)Activator.CreateInstance(type)!;
        return [.. settings.Select(handle => (handle.Property!, handle.Setting!, handle.Read(fresh)))];
    });

    /// Brings numbers within their limits. Blank texts that name something become what they were in the beginning.
    public static void Limit(Component component)
    {
        foreach (var (property, limits, usual) in Of(component.GetType()))
            if (property.PropertyType == typeof(float))
            {
                float now = (float)property.GetValue(component)!, limited = (float)Math.Clamp(float.IsNaN(now) ? 0 : now, limits.Least, limits.Most);
                if (now != limited) property.SetValue(component, limited);
            }
            else if (property.PropertyType == typeof(int))
            {
                int now = (int)property.GetValue(component)!, limited = (int)Math.Clamp(now, limits.Least, limits.Most);
                if (now != limited) property.SetValue(component, limited);
            }
            else if (property.PropertyType == typeof(string) && limits.Of == null && string.IsNullOrWhiteSpace((string)property.GetValue(component)!))
                property.SetValue(component, usual);
    }

    /// Those that both have, from the one to the other, within their limits.
    public static void Copy(Component from, Component to)
    {
        Limit(from);
        foreach (var (property, _, _) in Of(from.GetType()))
            if (Of(to.GetType()).FirstOrDefault(one => one.Property.Name == property.Name && one.Property.PropertyType == property.PropertyType).Property is { } own) own.SetValue(to, property.GetValue(from));
    }

    /// Asked in every frame: it is compiled once, and makes no garbage.
    public static int Hash(Component component) => hashes.GetOrAdd(component.GetType(), static type =>
    {
        var (given, sum) = (Expression.Parameter(typeof(Component)), Expression.Variable(typeof(int)));
        var own = Expression.Convert(given, type);
        var steps = Of(type).Select(one => Expression.Property(own, one.Property)).Select(Expression (value) => Expression.Assign(sum, Expression.Add(Expression.Multiply(sum, Expression.Constant(31)),
            value.Type == typeof(string[]) ? Expression.Call(typeof(Settings), nameof(HashOf), null, value) : Expression.Call(value, nameof(GetHashCode), null))));
        return Expression.Lambda<Func<Component, int>>(Expression.Block([sum], [.. steps, sum]), given).Compile();
    })(component);

    static int HashOf(string[] words)
    {
        int sum = words.Length;
        foreach (var word in words) sum = sum * 31 + word.GetHashCode();
        return sum;
    }

    // ---- In files ----

    /// Those that differ, as JSON, in the order of their names.
    public static IEnumerable<(string Name, string Value)> Changed(Component component)
    {
        foreach (var (property, _, usual) in Of(component.GetType()).OrderBy(static one => one.Property.Name, StringComparer.Ordinal))
            if (ContentReader.Write(property.GetValue(component), property.PropertyType) is var now && now != ContentReader.Write(usual, property.PropertyType)) yield return (property.Name, now);
    }

    /// Answers what is wrong with them. Sound ones are set in any case.
    public static IEnumerable<string> Set(Component component, IReadOnlyDictionary<string, JsonElement> settings)
    {
        foreach (var (name, value) in settings)
            if (Of(component.GetType()).FirstOrDefault(one => one.Property.Name == name) is not { Property: { } property }) yield return $"'{name}' is no setting of {component.GetType().Name}";
            else if (ContentReader.TryValue(value, property.PropertyType, out var read, out var reason))
            {
                property.SetValue(component, read);
                if (Handles.Of(component.GetType()).First(handle => handle.Property == property).Unknown(read) is { } word) yield return $"'{word}' {NamesNothing} '{name}' knows";
            }
            else yield return $"'{name}': {reason}";
    }
}
