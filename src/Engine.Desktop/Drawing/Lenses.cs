using System.Runtime.CompilerServices;

namespace Roadmirth.Engine.Desktop;

/// One lamp on a mesh that may hold several, left and right.
readonly record struct Lens(Vector3 At, Vector3 Facing, float Radius);

/// Finds the lamps on a mesh, so that each can have its glow at night.
static class Lenses
{
    const float Apart = .32f;
    static readonly ConditionalWeakTable<Mesh, Lens[]> known = [];

    public static Lens[] Of(Mesh mesh) => known.TryGetValue(mesh, out var lenses) ? lenses : Find(mesh);

    static Lens[] Find(Mesh mesh)
    {
        var found = new List<(Vector3 Sum, Vector3 Facing, float Area)>();
        var (vertices, indices) = mesh.Load();
        for (int i = 0; i + 2 < indices.Length; i += 3)
        {
            Vector3 a = vertices[indices[i]].Position, b = vertices[indices[i + 1]].Position, c = vertices[indices[i + 2]].Position;
            var face = Vector3.Cross(b - a, c - a);
            var middle = (a + b + c) / 3;
            float area = face.Length();
            if (area < 1e-8f) continue;
            int near = 0;
            while (near < found.Count && Vector3.Distance(found[near].Sum / found[near].Area, middle) >= Apart) near++;
            if (near == found.Count) found.Add(default);
            var lens = found[near];
            found[near] = (lens.Sum + middle * area, lens.Facing + face, lens.Area + area);
        }
        var lenses = found.Select(one => new Lens(one.Sum / one.Area,
            one.Facing.LengthSquared() > one.Area * one.Area * .01f ? Vector3.Normalize(one.Facing) : default, MathF.Sqrt(one.Area) * .4f)).ToArray();
        known.AddOrUpdate(mesh, lenses);
        return lenses;
    }
}
