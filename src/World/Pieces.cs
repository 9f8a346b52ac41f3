namespace Roadmirth.World;

/// What one builder adds to a region. Builders work side by side, each into its own; they are joined in a fixed order, so
/// that a region always comes out the same.
sealed class Pieces(LampField lamps, RoofField roofs, MeshFile? file = null) : ISceneryParts
{
    public LampField Lamps => lamps;
    public List<Chunk> Chunks { get; } = [];
    public Dictionary<Prop, List<Placed>> Props { get; } = [];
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
    /// Lamps on masts at worksites, which only a game lights.
    public List<Vector3> WorkLamps { get; } = [];
    public Dictionary<Chunk, Dictionary<Prop, List<Placed>>> Groves { get; } = [];
    /// What one drives on, and what one drives against.
    public List<(Mesh Mesh, Tag Surface)> Driven { get; } = [];
    public List<Obstacle> Obstacles { get; } = [];
    /// What one drives under: flat roofs too high to shade the ground's edge like a wall.
    public List<Obstacle> Lids { get; } = [];
    /// Nobody sees them, and cameras look past them.
    public List<Obstacle> Stoppers { get; } = [];
    /// What falls over when a truck drives into it.
    public List<Breakable> Breakables { get; } = [];
    public List<Person> People { get; } = [];
    public List<Herd> Herds { get; } = [];
    public List<Vector3> Fountains { get; } = [];
    public List<Pitches> Pitches { get; } = [];

    /// Empty ones of the same kind, to be built on another thread.
    public Pieces Like() => new(lamps, roofs, file);

    /// A builder whose corners know the lamps around them.
    public MeshBuilder Mesh(float unevenness = 0, bool isLush = false, float hair = 0) => new() { LampLight = lamps.At, IsCovered = roofs.Covers, Unevenness = unevenness, File = file, IsLush = isLush, Hair = hair };
    /// One for a house, with the lamps that hang on it.
    public MeshBuilder House(LampField own, float unevenness = 0, bool isLush = false) => new() { LampLight = at => lamps.OnHouses(at, own), Unevenness = unevenness, File = file, IsLush = isLush };
    public MeshBuilder Rock(float unevenness) => new() { LampLight = lamps.At, Unevenness = unevenness, File = file, Fabric = Fabric.Rock };
    /// One for a room whose lamps burn all night.
    public MeshBuilder LitMesh(float light) => LitMesh(_ => light);
    /// One for what has lamps of its own.
    public MeshBuilder LitMesh(Func<Vector3, float> light) => new() { LampLight = light, File = file };
    /// One for what no lamp reaches.
    public MeshBuilder DarkMesh() => new() { File = file };

    /// Something that stands for itself, from fine to coarse. Wheels feel the finest level if a surface is given.
    public Chunk? Add(Engine.Ground kind, Mesh?[] levels, float[] until, bool shadow = false, float from = 0, Chunk? tile = null, Tag? driven = null)
    {
        if (Array.TrueForAll(levels, level => level == null)) return null;
        var chunk = new Chunk(kind, levels, until, shadow, from, tile);
        Chunks.Add(chunk);
        if (driven is { } surface && levels[0] is { } finest) Driven.Add((finest, surface));
        return chunk;
    }

    public Chunk? Add(Engine.Ground kind, MeshBuilder[] levels, float[] until, bool shadow = false, float from = 0, Chunk? tile = null, Tag? driven = null) =>
        Add(kind, Array.ConvertAll(levels, level => level.IsEmpty ? null : level.ToMesh()), until, shadow, from, tile, driven);

    public void Add(Engine.Ground kind, MeshBuilder mesh, float until, bool shadow = false, Tag? driven = null) =>
        Add(kind, [mesh], [until], shadow, driven: driven);

    public void Put(Prop prop, Vector3 position, double heading, float scale = 1, Vector3? tint = null, float? lamp = null, Chunk? tile = null) =>
        ISceneryParts.Put(this, prop, new(position, scale, (float)(heading * Math.PI / 180), tint ?? Vector3.One, lamp ?? lamps.At(position + Vector3.UnitY)), tile);

    /// The same, for what a truck knocks over.
    public void PutLoose(Prop prop, Vector3 position, double heading, float scale = 1, float trunk = 0, float mass = 0, Vector3? tint = null, float? lamp = null)
    {
        Put(prop, position, heading, scale, tint, lamp);
        Breakables.Add(new(prop, position, (float)heading, scale, trunk, mass));
    }

    /// Nobody stands in somebody else: who is alone makes room for two who talk.
    public void PutPerson(Vector3 position, double heading, Figure who, int pair = 0)
    {
        const float room = .55f;
        int inWay = People.FindIndex(one => (pair == 0 || one.Pair != pair) && Vector3.Distance(one.At, position) < room);
        if (inWay >= 0 && pair == 0) return;
        if (inWay >= 0 && People[inWay].Pair == 0) People.RemoveAt(inWay);
        People.Add(new(position, (float)heading, who, pair));
    }

    /// A box that nobody drives through. Even a garden wall reaches up to a cab, or its bumper would pass above that.
    public void Block(Vector3 foot, Vector3 size, double heading)
    {
        const float chest = 1.2f;
        Obstacles.Add(new(foot, size with { Y = MathF.Max(size.Y, chest) }, (float)heading));
    }

    /// The same for what stands on pavement, which it darkens.
    public void Stand(Vector3 foot, Vector3 size, double heading)
    {
        Block(foot, size, heading);
        Darken(foot, size, heading);
    }

    public void Darken(Vector3 foot, Vector3 size, double heading) =>
        Patches.Add(new(Matrix4x4.CreateRotationY((float)(heading * Math.PI / 180)) * Matrix4x4.CreateTranslation(foot), new(size.X / 2, size.Z / 2)));

    public void Add(Pieces other)
    {
        ISceneryParts.Join(this, other);
        WorkLamps.AddRange(other.WorkLamps);
        Driven.AddRange(other.Driven);
        Obstacles.AddRange(other.Obstacles);
        Lids.AddRange(other.Lids);
        Stoppers.AddRange(other.Stoppers);
        Breakables.AddRange(other.Breakables);
        foreach (var one in other.People) PutPerson(one.At, one.Heading, one.Who, one.Pair);
        Herds.AddRange(other.Herds);
        Fountains.AddRange(other.Fountains);
        Pitches.AddRange(other.Pitches);
    }
}

static class SceneryPieces
{
    /// Many sceneries may show the same pieces.
    public static Scenery With(this Scenery scenery, Pieces pieces)
    {
        ISceneryParts.Join(scenery, pieces);
        return scenery;
    }
}
