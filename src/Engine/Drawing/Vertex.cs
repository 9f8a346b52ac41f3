using System.Runtime.InteropServices;
using static Roadmirth.Engine.Shares;

namespace Roadmirth.Engine;

/// One corner of a mesh, 20 bytes, the same for everything that is drawn.
/// Light: on scenery how much it shines at night (on roads, how worn it is; below 0, how far wind bends it), on models how open it is to the sky, below 0 where wheels throw dirt.
/// Share: on scenery the lamp light that reaches it at night, on models how much of its slot's colour it takes.
[StructLayout(LayoutKind.Sequential)]
public readonly struct Vertex(Vector3 position, Vector3 normal, float light, Vector3 colour, float share)
{
    public readonly Vector3 Position = position;
    readonly sbyte nx = (sbyte)(normal.X * 127), ny = (sbyte)(normal.Y * 127), nz = (sbyte)(normal.Z * 127),
        light = (sbyte)(Math.Clamp(light, -1, 1) * 127);
    readonly byte r = Byte(colour.X), g = Byte(colour.Y), b = Byte(colour.Z), share = Byte(share);

    public Vector3 Normal => new Vector3(nx, ny, nz) / 127;
    /// How far up it looks.
    public float Up => ny / 127f;
    public float Light => light / 127f;
    public Vector3 Colour => new Vector3(r, g, b) / 255;
    public float Share => share / 255f;

    /// What it is made of: scenery tells that in place of its light, what stands around in place of its share.
    public Fabric InScenery => (Fabric)(-light);
    public Fabric AsProp => (Fabric)(255 - share);

    /// Everything but its place: corners look alike if this is the same.
    public ulong Looks => (uint)((byte)nx | (byte)ny << 8 | (byte)nz << 16 | (byte)light << 24) | (ulong)(uint)(r | g << 8 | b << 16 | share << 24) << 32;

    /// The same corner elsewhere: colour and light go with it.
    public Vertex At(Vector3 position, Vector3 normal) => new(position, normal, this);
    public Vertex At(Vector3 position) => new(position, this);

    Vertex(Vector3 position, Vertex like) : this(position, Vector3.Zero, 0, Vector3.Zero, 0) =>
        (nx, ny, nz, light, r, g, b, share) = (like.nx, like.ny, like.nz, like.light, like.r, like.g, like.b, like.share);

    Vertex(Vector3 position, Vector3 normal, Vertex like) : this(position, like) =>
        (nx, ny, nz) = ((sbyte)(normal.X * 127), (sbyte)(normal.Y * 127), (sbyte)(normal.Z * 127));
}
