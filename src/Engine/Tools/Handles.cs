using System.Collections.Concurrent;
using System.Reflection;

namespace Roadmirth.Engine;

/// Finds what developers can get hold of.
public static class Handles
{
    internal const BindingFlags Declared = BindingFlags.Static | BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
    static readonly ConcurrentDictionary<Type, Handle[]> known = [];
    static readonly Lazy<Handle[]> all = new(static () => [.. OwnCode.Types.SelectMany(Own)]);
    static readonly Lazy<SortedDictionary<string, Handle>> commands = new(static () =>
        new(all.Value.Where(handle => handle.Command is { Name: not "" }).ToDictionary(handle => handle.Command!.Name), StringComparer.OrdinalIgnoreCase));

    /// Of one type, with those of the types that it goes back to: first what they have, then what they do, as it was written.
    public static Handle[] Of(Type type) => known.GetOrAdd(type, static type =>
    {
        var line = new List<Handle>();
        for (var at = type; at != null && at != typeof(Component); at = at.BaseType) line.InsertRange(0, Own(at));
        return [.. line];
    });

    /// What any type puts on the developer's panel.
    public static IEnumerable<(OnPanelAttribute Place, Handle Handle)> OnPanel => all.Value.SelectMany(static handle => handle.Places.Select(place => (place, handle)));

    /// What the log console understands, by name.
    public static IReadOnlyDictionary<string, Handle> Commands => commands.Value;

    /// Looks at all types, which takes a moment: in the background, before somebody waits for it.
    public static void LookUp() => _ = Commands;

    static IEnumerable<Handle> Own(Type type) =>
        type.GetMembers(Declared).Where(IsMarked).OrderBy(static member => member is MethodInfo).ThenBy(static member => member.MetadataToken).Select(static member => new Handle(member));

    static bool IsMarked(MemberInfo member) => member switch
    {
        PropertyInfo => member.IsDefined(typeof(SettingAttribute)) || member.IsDefined(typeof(ReadingAttribute)),
        MethodInfo => member.IsDefined(typeof(CommandAttribute)) || member.IsDefined(typeof(OnPanelAttribute)),
        _ => false,
    };
}
