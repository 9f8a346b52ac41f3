using System.Runtime.CompilerServices;

namespace Roadmirth.Engine;

/// A stiff piece of a model that can be posed. Moving ones turn around an axis through the pivot, or slide along it.
/// What starts hidden (a load, a lit lens) waits until somebody shows it.
public sealed record Joint(string Name, Vector3 Pivot, Vector3 Axis, float Least = 0, float Most = 0, bool Slides = false, int Parent = -1, bool StartsHidden = false)
{
    /// Its place on the model for an angle in radians, or a way in metres.
    public Matrix4x4 Pose(float by) => Slides
        ? Matrix4x4.CreateTranslation(Pivot + Axis * by)
        : Matrix4x4.CreateFromAxisAngle(Axis, by) * Matrix4x4.CreateTranslation(Pivot);
}

/// One mesh that hangs on a joint, made of one slot.
public readonly record struct Piece(int Joint, Slot Slot, Mesh Mesh);

/// The pieces shown up to a distance, nearest level first. Distances count for a field of view of 60 degrees.
public sealed record Level(float Until, Piece[] Pieces);

/// A place where something can be attached, on the model at rest; it moves with its joint. Span tells how wide and high the thing may be.
public readonly record struct Socket(string Name, Vector3 At, Vector3 Forward, Vector2 Span = default, int Joint = 0);

/// Something to look at, shared by all who look like it. Origin on the ground, x right, y up, z ahead.
public sealed class Model
{
    public required string Name { get; init; }
    /// Joint 0 is the body itself.
    public required Joint[] Joints { get; init; }
    public required Level[] Levels { get; init; }
    public Socket[] Sockets { get; init; } = [];
    /// The look of each slot while nobody has chosen another.
    public IReadOnlyDictionary<Slot, Finish> Finishes { get; init; } = new Dictionary<Slot, Finish>();
    /// What it is painted with, until somebody chooses another. Its upper left corner is white.
    public Picture? Picture { get; init; }
    /// What is written on its joints. Levels after the first go without it.
    public Lazy<(int Joint, Plate Plate)[]>? Words { get; init; }
    public Vector3 Min { get; init; }
    public Vector3 Max { get; init; }
    /// The ground that it covers, x and z, and darkens; nothing for what doesn't stand on the ground.
    public (Vector2 Min, Vector2 Max) Foot { get; init; }

    static readonly ConditionalWeakTable<Prop, Model> moving = [];

    /// A prop as something that can move: always the same one.
    public static Model Of(Prop prop) => moving.GetValue(prop, static prop => new()
    {
        Name = prop.Name, Joints = [new("body", Vector3.Zero, Vector3.UnitY)],
        Levels = [.. prop.Levels.Select((mesh, i) => new Level(prop.Until[i], [new(0, Slot.Trim, InTheOpen(mesh))]))],
        Min = prop.Levels[0].Min, Max = prop.Levels[0].Max,
    });

    /// Corners of props don't say how much of the sky they see, which models need to know. Those of far posts look at whoever sees them: here, away from the middle.
    static Mesh InTheOpen(Mesh mesh)
    {
        var (corners, triangles) = mesh.Load();
        return new([.. corners.Select(static corner => new Vertex(corner.Position, corner.Normal == Vector3.Zero ? Vector3.Normalize(corner.Position with { Y = .01f }) : corner.Normal, 1, corner.Colour, 0))], triangles);
    }

    /// One part by itself, its hinge in the middle. It shares the meshes.
    public Model Only(string joint)
    {
        int at = Joint(joint);
        var levels = Array.ConvertAll(Levels, level => level with { Pieces = [.. level.Pieces.Where(piece => piece.Joint == at).Select(piece => piece with { Joint = 0 })] });
        var (min, max) = SizeOf(joint);
        return new() { Name = joint, Joints = [new(joint, Vector3.Zero, Vector3.UnitY)], Levels = levels, Finishes = Finishes, Min = min, Max = max };
    }

    /// The room that one part takes, seen from its hinge; nothing for a part without metal.
    public (Vector3 Min, Vector3 Max) SizeOf(string joint)
    {
        int at = Joint(joint);
        var pieces = Levels[0].Pieces.Where(piece => piece.Joint == at).ToArray();
        return pieces.Length == 0 ? default : (pieces.Select(piece => piece.Mesh.Min).Aggregate(Vector3.Min), pieces.Select(piece => piece.Mesh.Max).Aggregate(Vector3.Max));
    }

    /// The part that lies over a road; −1 without one.
    public int Roof => Joint("Roof");
    public (Vector3 Min, Vector3 Max) RoofSize => roofSize ??= SizeOf("Roof");
    (Vector3 Min, Vector3 Max)? roofSize;

    /// −1 without such a joint.
    public int Joint(string name)
    {
        for (int i = 0; i < Joints.Length; i++) if (Joints[i].Name == name) return i;
        return -1;
    }

    public Socket? Socket(string name)
    {
        foreach (var socket in Sockets) if (socket.Name == name) return socket;
        return null;
    }
}
