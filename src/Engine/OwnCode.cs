using System.Reflection;

namespace Roadmirth.Engine;

/// Everything that this program consists of, for finding what is marked with an attribute.
static class OwnCode
{
    public static Type[] Types { get; } =
    [
        .. Directory.GetFiles(AppContext.BaseDirectory, "Roadmirth.*.dll").Order(StringComparer.Ordinal)
            .SelectMany(file => Assembly.Load(Path.GetFileNameWithoutExtension(file)).GetTypes()),
    ];
}
