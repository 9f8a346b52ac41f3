using System.Runtime.InteropServices;

namespace Roadmirth.Engine;

/// What scenery is made of; later ones lie over earlier ones.
public enum Ground { Soil, Yard, Road, Repairs, Marks, Solid, Water }

/// A piece of scenery that stands for itself, in levels of detail, each drawn up to its distance.
/// Part of a larger tile: drawn only while the tile is near.
public sealed record Chunk(Ground Ground, Mesh?[] Levels, float[] Until, bool Shadow = false, float From = 0, Chunk? Tile = null);

/// Something that stands around many times. Small things (grass, flowers) leave no depth behind.
public sealed record Prop(string Name, Mesh[] Levels, float[] Until, bool Shadow, bool Small = false, bool Thin = false);

/// One of them: 32 bytes, as the graphics card takes them.
[StructLayout(LayoutKind.Sequential)]
public readonly struct Placed(Vector3 position, float scale, float heading, Vector3 tint, float lamp = 0)
{
    public readonly Vector3 Position = position;
    public readonly float Scale = scale, Sin = MathF.Sin(heading), Cos = MathF.Cos(heading);
    readonly byte r = Half(tint.X), g = Half(tint.Y), b = Half(tint.Z), lamp = (byte)(Math.Clamp(lamp, 0, 1) * 255);
    readonly uint unused = 0;
    static byte Half(float value) => (byte)Math.Clamp(value * 128, 0, 255);
}

/// A soft round patch: mist, smoke, or the halo of a lamp.
public readonly record struct Puff(Vector3 Position, float Width, float Height, Vector3 Colour, float Density, bool Shines);

/// A plate with letters or a picture on it: four corners from the upper left, clockwise as one looks at it.
public readonly record struct Plate(Vector3 UpperLeft, Vector3 UpperRight, Vector3 LowerRight, Vector3 LowerLeft, Picture Picture, float Shines = 0);

/// All that never moves in one region, relative to its object. Built on any thread, then put on an object.
public sealed class Scenery : Component
{
    public List<Chunk> Chunks { get; } = [];
    public Dictionary<Prop, List<Placed>> Props { get; } = [];
    public List<Puff> Mist { get; } = [];
    public List<Puff> Smoke { get; } = [];
    public List<Puff> Halos { get; } = [];
    public List<Plate> Plates { get; } = [];
    /// Colours of the ground from above, MapWide metres across around the middle.
    public Picture? Map { get; set; }
    public float MapWide { get; set; } = 2400;

    public void Put(Prop prop, Vector3 position, float heading, float scale = 1, Vector3? tint = null, float lamp = 0)
    {
        if (!Props.TryGetValue(prop, out var all)) Props[prop] = all = [];
        all.Add(new(position, scale, heading * MathF.PI / 180, tint ?? Vector3.One, lamp));
    }

    protected override void OnEnabled() => Game.Stage.Sceneries.Add(this);
    protected override void OnDisabled() => Game.Stage.Sceneries.Remove(this);
}
