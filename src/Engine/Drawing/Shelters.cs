using System.Runtime.InteropServices;

namespace Roadmirth.Engine;

/// A roof near the eye, ready to be asked about many places.
public readonly record struct Shelter(Matrix4x4 Inward, Vector3 Half);

/// Where rain doesn't reach.
public static class Shelters
{
    const float near = 45;

    /// Those around a place. It and the sceneries' places share any origin.
    public static void Near(Vector3 eye, List<Scenery> sceneries, IReadOnlyList<Matrix4x4> places, List<Shelter> into)
    {
        into.Clear();
        for (int i = 0; i < places.Count; i++) Add(eye, sceneries[i], places[i], into);
    }

    public static void Near(Vector3 eye, List<Scenery> sceneries, List<Shelter> into)
    {
        into.Clear();
        foreach (var scenery in sceneries) Add(eye, scenery, scenery.Thing.World, into);
    }

    static void Add(Vector3 eye, Scenery scenery, in Matrix4x4 place, List<Shelter> into)
    {
        foreach (ref readonly var roof in CollectionsMarshal.AsSpan(scenery.Roofs))
        {
            if (Vector3.DistanceSquared(Vector3.Transform(roof.Middle, place), eye) > near * near) continue;
            if (Of(roof, place) is { } shelter) into.Add(shelter);
        }
    }

    public static Shelter? Of(in Roof roof, in Matrix4x4 place) =>
        Matrix4x4.Invert(Matrix4x4.CreateRotationY(roof.Heading * MathF.PI / 180) * Matrix4x4.CreateTranslation(roof.Middle) * place, out var inward)
            ? new(inward, roof.Half) : null;

    public static bool Cover(List<Shelter> roofs, Vector3 at)
    {
        foreach (ref readonly var roof in CollectionsMarshal.AsSpan(roofs))
        {
            var p = Vector3.Abs(Vector3.Transform(at, roof.Inward));
            if (p.X < roof.Half.X && p.Y < roof.Half.Y && p.Z < roof.Half.Z) return true;
        }
        return false;
    }
}
