using System.Collections.Concurrent;

namespace Roadmirth.World;

/// What is painted on the flanks of parked tanks: whose they are, and two lines.
static class TankNames
{
    /// Of the tank, from its kingpin: see Tanker.
    const float middle = 2.34f, flank = 1.27f, rear = -10.7f, front = .4f, band = -5.7f;
    static readonly Vector3 ink = Hex(0x3A2E3C), line = Hex(0x2F6F74);
    static readonly ConcurrentDictionary<string, Lazy<Prop>> all = new();

    public static Prop Get(string name) =>
        all.GetOrAdd(name, static name => new(() => new("tank of " + name, [Paint(name)], [140], Shadow: false, Thin: true) { IsLush = true })).Value;

    static Mesh Paint(string name)
    {
        var mesh = new MeshBuilder();
        foreach (int s in (ReadOnlySpan<int>)[-1, 1])
        {
            var out1 = new Vector3(s, 0, 0);
            foreach (float y in (ReadOnlySpan<float>)[-.52f, .52f]) mesh.Box(new(s * (flank - .06f), middle + y, (rear + front) / 2), new(.1f, .09f, front - rear), line);
            Letters.Write(mesh, name, new(s * flank, middle, (band + front) / 2 + .3f), out1, .62f, ink, 5, 0);
            Letters.Write(mesh, "Fuel", new(s * flank, middle, (band + rear) / 2 - .3f), out1, .62f, ink, 4, 0);
        }
        return mesh.ToMesh();
    }
}
