using System.Collections.Concurrent;

namespace Roadmirth.World;

/// Pickets before a garden. A truck breaks them piece by piece, as any fence.
static class GardenFence
{
    const float panel = 2.1f, apart = .42f; // metres
    const float near = 55, far = 100;
    /// Panels come in as many slopes as it takes to hide the step from one to the next.
    const float steep = .05f;

    static readonly ConcurrentDictionary<(Vector3 Colour, int Rise), Lazy<Prop>> panels = new();

    /// On the ground, from one end to the other.
    public static void Build(Pieces pieces, ReadOnlySpan<Vector3> feet, Vector3 colour)
    {
        for (int i = 1; i < feet.Length; i++)
        {
            var way = feet[i] - feet[i - 1];
            float length = way.Plan().Length();
            var prop = panels.GetOrAdd((colour, (int)MathF.Round(way.Y / length / steep)), static key => new(() => Panel(key.Colour, key.Rise * steep))).Value;
            pieces.PutLoose(prop, (feet[i] + feet[i - 1]) / 2, Math.Atan2(way.X, way.Z) * 180 / Math.PI, length / panel, mass: Fences.Mass);
        }
    }

    /// How many panels it takes.
    public static int Count(float length) => Math.Max(1, (int)MathF.Round(length / panel));

    static Prop Panel(Vector3 colour, float slope)
    {
        return new("garden fence", [Level(isFine: true), Level(isFine: false)], [near, far], Shadow: true, Thin: true);

        Mesh Level(bool isFine)
        {
            var mesh = new MeshBuilder();
            Vector3 On(float z, float up, float aside = 0) => new(aside, up + z * slope, z);
            if (isFine)
                for (float z = (apart - panel) / 2; z < panel / 2; z += apart) mesh.Box(On(z, .42f), new(.05f, 1, .13f), colour);
            foreach (float y in isFine ? (ReadOnlySpan<float>)[.25f, .68f] : [.2f])
                foreach (int side in (ReadOnlySpan<int>)[-1, 1])
                {
                    float high = isFine ? .12f : .6f, away = isFine ? side * .04f : 0;
                    mesh.Face(new(side, 0, 0), colour * .93f, On(-panel / 2, y, away), On(panel / 2, y, away), On(panel / 2, y + high, away), On(-panel / 2, y + high, away));
                }
            return mesh.ToMesh();
        }
    }
}
