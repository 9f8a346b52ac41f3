using System.Runtime.InteropServices;

namespace Roadmirth.Engine;

/// What scenery is made of; later ones lie over earlier ones. The last two are a hall's own walls and its floor: in it, nothing else is shown.
public enum Ground { Soil, Yard, Road, Repairs, Marks, Solid, Water, Fall, Hall, Polished }

/// A piece of scenery that stands for itself, in levels of detail, each drawn up to its distance.
/// Part of a larger tile: drawn only while the tile is near.
public sealed record Chunk(Ground Ground, Mesh?[] Levels, float[] Until, bool Shadow = false, float From = 0, Chunk? Tile = null)
{
    public Vector3 Min { get; } = Levels.Aggregate(new Vector3(float.MaxValue), (min, mesh) => mesh == null ? min : Vector3.Min(min, mesh.Min));
    public Vector3 Max { get; } = Levels.Aggregate(new Vector3(float.MinValue), (max, mesh) => mesh == null ? max : Vector3.Max(max, mesh.Max));

    /// Some of its faces are too steep for grass.
    public bool IsRocky { get; } = Ground == Ground.Soil && Levels.Any(static mesh => mesh?.Steepest < .92f);

    /// Its levels differ so much that a coarser one would throw scales of shadow on the one that is seen.
    public bool CastsAsSeen { get; set; }

    /// So many of its finest levels only strong computers draw.
    public int LushLevels { get; set; }

    /// So many times as long as what stands around it takes to give way to its next level: a cliff or a house would take another form before one's eyes,
    /// and letters would be there at once.
    public float Slowly { get; set; } = 3;

    /// From where weak computers draw it.
    public float PlainFrom { get; init; } = From;
    public float Begins(bool isFine) => isFine ? From : PlainFrom;

    /// So many of its finest levels show trees, whose crowns are large enough for one to miss their leaves.
    public int LeafyLevels { get; init; }

    /// Stands in for this one and its neighbours where that one begins: there both look the same.
    public Chunk? Together { get; set; }

    Shown shown, thrown, thrownPlainly;
    public ref Shown Shown => ref shown;
    /// Which level throws its shadow, where that isn't the one that is seen.
    public ref Shown Thrown => ref thrown;
    /// The same in shadow maps with wider texels, which make do with coarser levels.
    public ref Shown ThrownPlainly => ref thrownPlainly;

    public bool Equals(Chunk? other) => ReferenceEquals(this, other);
    public override int GetHashCode() => System.Runtime.CompilerServices.RuntimeHelpers.GetHashCode(this);
}

/// Something that stands around many times. Small things (grass, flowers) leave no depth behind.
public sealed record Prop(string Name, Mesh[] Levels, float[] Until, bool Shadow, bool Small = false, bool Thin = false)
{
    /// Only weak computers draw it: short grass, which others draw as part of the ground, and what stands in for something lush.
    public bool IsPlain { get; init; }
    /// Only strong computers draw it.
    public bool IsLush { get; init; }
    /// So many of its finest levels, too.
    public int LushLevels { get; init; }
    /// Which level throws shadows on what is near; the next one, on what is farther away.
    public int ShadowLevel { get; init; } = 1;
    /// No coarser level casts its shadow: that would fall on itself.
    public int CastsUntil { get; init; } = int.MaxValue;
    /// How high the lower edge of its thinnest beam is, or 0. Each picture of a weak computer shows that on whole rows of pixels:
    /// elsewhere it would be thick and thin in turns.
    public float Beam { get; init; }
    /// What throws its shadow on weak computers, if that isn't its coarsest level.
    public Mesh? Shade { get; init; }
    /// So many of its levels lose leaves on the way to the next one, and end up just like it.
    public int Thinning { get; init; }
    /// So many times as long as others it takes to change its level, as letters do on walls.
    public float Slowly { get; init; } = 1;
    /// When it makes way for the player's truck its shadow goes, too. A tree's stays: it plays on many a road.
    public bool TakesShadow { get; init; }
    /// Weak computers draw them as lines from where the first of their levels ends: thinner than a pixel, these stay even and grow fainter.
    public Wire[] Rails { get; init; } = [];
    /// What is written on it, for weak computers: their pixels are wider than its strokes.
    public Lazy<Plate[]>? Words { get; init; }
    /// The colour of its flowers from afar.
    public Vector3? Bloom { get; init; }
    /// Of small things it comes last: grass must not cover it now and then.
    public bool Blooms => Bloom != null;
    public bool IsHewn { get; } = Levels.Any(static mesh => mesh.IsHewn);

    public bool Equals(Prop? other) => ReferenceEquals(this, other);
    public override int GetHashCode() => System.Runtime.CompilerServices.RuntimeHelpers.GetHashCode(this);
}

/// One of them: 32 bytes, as the graphics card takes them.
[StructLayout(LayoutKind.Sequential)]
public readonly struct Placed(Vector3 position, float scale, float heading, Vector3 tint, float lamp = 0)
{
    public Vector3 Position { get; init; } = position;
    public float Scale { get; init; } = scale;
    public readonly float Sin = MathF.Sin(heading), Cos = MathF.Cos(heading);
    readonly byte r = Half(tint.X), g = Half(tint.Y), b = Half(tint.Z), lamp = (byte)(Math.Clamp(lamp, 0, 1) * 255);
    /// How far one sees through it, from 0 to 1, while one level of detail gives way to the next or it makes way.
    public float Missing { get; init; }
    /// How far its leaves have thinned out, from 0 to 1 on the way to the second level, to -1 on the way to the third. What fades has all of its level's.
    public float Thinned { init => Missing = value; }
    /// What street lamps give it.
    public float Lamp => lamp / 255f;
    static byte Half(float value) => (byte)Math.Clamp(value * 128, 0, 255);
}

/// Lamps that go on and off together.
public enum LampGroup : byte { Street, Wall, Window, Sign }

/// A soft round patch: mist, smoke, or the halo of a lamp.
public readonly record struct Puff(Vector3 Position, float Width, float Height, Vector3 Colour, float Density, bool Shines)
{
    public LampGroup Lamp { get; init; }
    /// It swells and fades, as warning lamps do.
    public bool Pulses { get; init; }
}

/// Where no rain falls: a box around its middle, turned by its heading in degrees.
public readonly record struct Roof(Vector3 Middle, Vector3 Half, float Heading);

/// The inside of a house, which hides what lies behind it: a box around its middle, turned by its heading in degrees.
public readonly record struct Bulk(Vector3 Middle, Vector3 Half, float Heading);

/// Words, for weak computers, whose pixels are wider than strokes: four corners from the upper left, clockwise as one looks at them. From 1 on they shine by day, too. Lamp: what street lamps give them.
public readonly record struct Plate(Vector3 UpperLeft, Vector3 UpperRight, Vector3 LowerRight, Vector3 LowerLeft, Picture Picture, float Shines = 0, float Until = 90, float Lamp = 0);

/// A wire that hangs between two points. Far away it grows fainter, never thinner than a pixel.
public readonly record struct Wire(Vector3 From, Vector3 To, float Sag, Vector3 Colour, float Radius = .014f);

/// Pavement that something keeps the sky's light from: where it stands, and half its size.
public readonly record struct ContactPatch(Matrix4x4 Place, Vector2 Half);

/// What has dripped on the ground, in its colour as seen: its middle, and the ways to its soft rim.
public readonly record struct Stain(Vector3 Middle, Vector3 Across, Vector3 Along, Vector3 Colour);

/// All that never moves in one region, relative to its object. Built on any thread, then put on an object.
public sealed class Scenery : Component, ISceneryParts
{
    public List<Chunk> Chunks { get; } = [];
    /// Around each of them, side by side in memory: every view looks at all boxes, but at few of the chunks themselves.
    public ReadOnlySpan<(Vector3 Min, Vector3 Max)> ChunkBoxes => boxes.Length == Chunks.Count ? boxes : boxes = [.. Chunks.Select(static chunk => (chunk.Min, chunk.Max))];
    (Vector3 Min, Vector3 Max)[] boxes = [];
    public Dictionary<Prop, List<Placed>> Props { get; } = [];
    public Dictionary<Chunk, Dictionary<Prop, List<Placed>>> Groves { get; } = [];
    public List<Puff> Mist { get; } = [];
    public List<Puff> Smoke { get; } = [];
    public List<Puff> Halos { get; } = [];
    public List<Puff> Mirrored { get; } = [];
    public List<Plate> Plates { get; } = [];
    public List<Wire> Wires { get; } = [];
    public List<Wire> Rails { get; } = [];
    public List<ContactPatch> Patches { get; } = [];
    public List<Stain> Stains { get; } = [];
    public List<Roof> Roofs { get; } = [];
    public List<Bulk> Bulks { get; } = [];
    public Hills? Hills { get; init; }
    /// The walls of the hall around the player.
    public bool IsHall { get; init; }
    /// Colours of the ground from above, MapWide metres across around the middle.
    public Picture? Map { get; set; }
    public float MapWide { get; set; } = 2400;
    /// How worn its roads are: a picture that repeats along them. Half grey is as good as new.
    public Picture? Wear { get; set; }

    public void Put(Prop prop, Vector3 position, float heading, float scale = 1, Vector3? tint = null, float lamp = 0, Chunk? tile = null) =>
        ISceneryParts.Put(this, prop, new(position, scale, heading * MathF.PI / 180, tint ?? Vector3.One, lamp), tile);

    /// All props sorted by place. Ask for it where the scenery is built, or the first picture has to wait for it.
    public PropGrid Grid { get => field ??= new(this); init; }

    protected override void OnEnabled() => Game.Stage.Sceneries.Add(this);
    protected override void OnDisabled() => Game.Stage.Sceneries.Remove(this);
}
