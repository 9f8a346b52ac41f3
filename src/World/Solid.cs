namespace Roadmirth.World;

/// What wheels can roll on: the tags that the physics reports.
public static class Surfaces
{
    public static readonly Tag Road = new("Road"), DirtRoad = new("DirtRoad"), Terrain = new("Terrain"), Water = new("Water");
    /// Here an engine breathes water, in lakes as in rivers.
    public static readonly Tag DeepWater = new("DeepWater");
}

/// A box that stops a truck: the middle of its foot, its size before it was turned, its heading in degrees.
readonly record struct Obstacle(Vector3 Foot, Vector3 Size, float Heading)
{
    /// Degrees to its left.
    public float Lean { get; init; }
}

/// A sign, a post, a piece of fence, a young tree: a prop that gives way to a truck. Its heading is in degrees. Of a tree only
/// the trunk is in his way: so thick. What has a mass, in kilograms, is felt.
public readonly record struct Breakable(Prop Prop, Vector3 At, float Heading, float Scale, float Trunk = 0, float Mass = 0)
{
    /// It is a sign or a heap: several pieces are left of it.
    public bool Bursts => Statues.Bursts(Prop);
    public Fragment[] Fragments => Statues.Fragments(Prop);
}

/// A piece of something broken, and where its middle was.
public readonly record struct Fragment(Prop Prop, Vector3 At);

/// Turns what was built into what can be touched: the ground exactly as it is seen, and simple boxes for all that stands on it.
static class Solid
{
    /// Trucks get a little beyond a border post, never farther.
    const double outside = 70;

    /// In squares, which are sorted side by side.
    public static Triangles[] Ground(IReadOnlyList<(Mesh Mesh, Tag Surface)> driven, GroundShape ground, double half)
    {
        const float square = 700;
        var squares = driven.GroupBy(one => ((int)MathF.Floor((one.Mesh.Min.X + one.Mesh.Max.X) / 2 / square), (int)MathF.Floor((one.Mesh.Min.Z + one.Mesh.Max.Z) / 2 / square)));
        return Crew.Each(squares, here => Square(here, ground, half));
    }

    static Triangles Square(IEnumerable<(Mesh Mesh, Tag Surface)> driven, GroundShape ground, double half)
    {
        int most = driven.Sum(one => one.Mesh.Triangles);
        using var room = new Scratch<Vector3>(driven.Sum(one => one.Mesh.Corners));
        using var numbers = new Scratch<uint>(3 * most);
        Span<Vector3> corners = room.All;
        Span<uint> triangles = numbers.All;
        var surfaces = new Tag[most];
        int known = 0, count = 0;
        var reader = new MeshReader();
        foreach (var (mesh, surface) in driven)
        {
            reader.Read(mesh);
            uint first = (uint)known;
            foreach (ref readonly var corner in reader.Vertices) corners[known++] = corner.Position;
            for (int i = 0; i < reader.Indices.Length; i += 3)
            {
                uint a = first + reader.Indices[i], b = first + reader.Indices[i + 1], c = first + reader.Indices[i + 2];
                Vector3 p = corners[(int)a], q = corners[(int)b], r = corners[(int)c];
                if (Vector3.Cross(q - p, r - p).Y < 1e-4f) continue; // upright: it only hides a slit
                if (surface == Surfaces.Terrain && IsBuried((p + q + r) / 3)) continue;
                (triangles[3 * count], triangles[3 * count + 1], triangles[3 * count + 2]) = (a, b, c);
                surfaces[count++] = surface == Surfaces.Terrain ? Under(p, q, r) : surface;
            }
        }
        return new(corners, triangles[..(3 * count)], surfaces.AsSpan(0, count));

        // under pavement, or where nobody comes any more
        bool IsBuried(Vector3 p) => Math.Max(Math.Abs(p.X), Math.Abs(p.Z)) > half + outside || ground.FromPavement(p.X, p.Z) < -2.5f;
        // banks are steep: where one corner lies under water, wheels soon do
        Tag Under(Vector3 p, Vector3 q, Vector3 r)
        {
            const float deep = 1.4f, knee = .3f;
            float water = Water((p + q + r) / 3);
            return water > deep ? Surfaces.DeepWater : water > 0 || Water(p) > knee || Water(q) > knee || Water(r) > knee ? Surfaces.Water : Surfaces.Terrain;
        }
        float Water(Vector3 p) => ground.FromWater(p.X, p.Z) < 0 ? ground.WaterLevel(p.X, p.Z) - p.Y : 0;
    }

    /// Each is solid through and through: whoever got into one is pushed out again, and none has an edge to hang on.
    public static Thing Walls(ReadOnlySpan<Obstacle> obstacles, PhysicsLayer layer = default)
    {
        const float slippery = .1f; // who grazes one goes on
        var walls = new Thing("Walls");
        foreach (var wall in obstacles)
            walls.Add(new Thing("Wall", new Box(wall.Size.X, wall.Size.Y, wall.Size.Z) { Centre = new(0, wall.Size.Y / 2, 0), Friction = slippery }) { Tag = Tags.Wall, Layer = layer, Position = wall.Foot, Angles = new(0, wall.Heading, wall.Lean) });
        return walls;
    }
}
