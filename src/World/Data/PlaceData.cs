namespace Roadmirth.World;

// The shape of content/regions/*.json: what lies along the roads.

public sealed record Pose(double X, double Z, double Y, double Heading, double Length = 0, double Width = 0, string Kind = "", double Height = 0)
{
    public Vector3 At => new((float)X, (float)Y, (float)Z);

    /// So many metres to the right and ahead.
    public Pose Beside(double right, double ahead)
    {
        var (sin, cos) = Math.SinCos(Heading * Math.PI / 180);
        return this with { X = X + right * cos + ahead * sin, Z = Z - right * sin + ahead * cos };
    }
}

/// X, z is the middle of a parked trailer of 12.4 m, heading where its nose looks. WayOut is the path of the truck's front
/// axle onto the yard lane; backwards it is the way in.
public sealed record TrailerSpot(string Id, string Difficulty, double X, double Z, double Y, double Heading, string BacksOver = "", Point[]? WayOut = null)
{
    public Vector3 Middle => new((float)X, (float)Y, (float)Z);

    /// Whether the tail of the longest trailer comes so near to a thing behind the spot.
    internal bool HasBehind(Vector3 thing)
    {
        const float half = 2, tail = 8.4f; // metres, with some play
        var from = Vector3.Transform(thing - Middle, Turns.Of(0, -(float)Heading));
        return from.Z is < 0 and > -tail && MathF.Abs(from.X) < half;
    }
}

public sealed record ParkedTrailer(double X, double Z, double Y, double Heading, string What);
public sealed record Building(string Id, double Height, Point[] Area);
public sealed record MapIcon(string Id, string Kind)
{
    /// Those that maps have icons and names for.
    internal static readonly string[] Kinds = ["FuelStation", "RestArea", "RepairGarage", "OwnedGarage", "TruckWash"];
}

/// A job site or a stop. A site has a type, products and trailer spots, a stop a kind and services.
public sealed record Place(string Id, string Name, string Town, double X, double Z, double Y, double Heading, string Road, Point[] Yard,
    Building[] Buildings, string Kind = "", string Type = "", bool IsFront = false, string[]? Produces = null, Pose? ArrivalVolume = null,
    Pose? TruckSpot = null, Pose? JobBoard = null, TrailerSpot[]? TrailerSpots = null, ParkedTrailer[]? AlwaysParked = null,
    MapIcon? MapIcon = null, Pose[]? Services = null, Pose[]? Slots = null)
{
    /// What a building looks at: the yard, or the lane if it stands in a corner of that.
    internal Vector3 Before(Building building) => building.Id == "Warehouse" ? new((float)X, (float)Y, (float)Z) : Middle;
    public Vector3 Middle => new((float)Yard.Average(p => p.X), (float)Y, (float)Yard.Average(p => p.Z));

    /// Where its notice board stands: beyond the office, ahead of who halts before it, turned towards him. `JobBoard` is the
    /// room for his truck, beside the yard's lane.
    public Pose? JobBoardAt => JobBoard is { } halt ? halt.Beside(-LaneSide * 2.9, 11.5) with { Heading = halt.Heading + LaneSide * 130 } : null;

    /// Where a driver may sleep in his truck: on a rest area's lane, or past a station's pumps.
    public Pose? Bed => Kind switch
    {
        "RestArea" => Services![0],
        "FuelStation" => Services![0].Beside(0, 24) with { Length = 16 },
        _ => null,
    };

    /// 1 when the lane lies to the right of who halts at the board, else -1.
    public int LaneSide => JobBoard is { } halt && Vector3.Dot(Vector3.Transform(Vector3.UnitX, Turns.Of(0, (float)halt.Heading)), new((float)(X - halt.X), 0, (float)(Z - halt.Z))) < 0 ? -1 : 1;
}

/// A business or a garage that can be bought.
public sealed record Property(string Id, string Kind, string Name, string At, Pose DiscoverAt, double DiscoverRadius, int RequiredLevel, int Price, int IncomeMin, int IncomeMax)
{
    /// What one sees of it.
    public Building? Building(Place at) => at.Buildings.FirstOrDefault(building => building.Id is var id && (Kind == "FuelStation" ? id == "Canopy" : id is "Warehouse" or "ColdStore"));
}

public sealed record Pavement(string Road, double From, double To, string Sides, double Width);
public sealed record House(double Height, string Roof, double Y, Point[] Area);
public sealed record WalkerRoute(string Id, string Kind, Point[] Points);
public sealed record Town(string Id, string Name, double X, double Z, double Y, double Radius, Pavement[] Pavements, House[] Houses,
    Pose[] IdleSpots, WalkerRoute[] WalkerRoutes);

/// A border post. A closed one is where the road ends. The front side is the one that is entered from the west.
public sealed record Border(string Id, string Side, string Road, double X, double Z, double Y, double Heading, Pose StopBox,
    string? NextWorldID = null, bool IsFrontSide = false, string? NextWorldSpawnPointId = null, string? Closed = null);
public sealed record SpawnPoint(string Id, bool IsFront, double X, double Z, double Y, double Heading);

/// A farmhouse where a view needs one; others stand wherever there is room.
public sealed record Farm(double X, double Z, double Heading);

public sealed record Landmark(string Id, string Name, string Kind, double X, double Z, double Y, double Height, double Clear = 0, double Heading = 0);

public enum ControlKind { OneLane, Toll, Checkpost }

/// Tolls and checkposts have four lanes, trucks outside and cars inside. A gated one shuts the trucks' lanes with a gate that slides. One-lane stretches have an entry at each end.
public sealed record Control(string Id, ControlKind Kind, string Road, double X, double Z, double Y, double Heading, string Name = "", double Length = 0,
    Pose? EntryA = null, Pose? EntryB = null, double GreenSeconds = 0, PostLane[]? Lanes = null, bool WaitsForDocuments = false, string? PriceArea = null, bool IsGated = false);
public sealed record PostLane(string Way, string For, double X, double Z, double Y, double Heading, double ZoneLength, double ZoneWidth);

/// Animals, machines at work, ships. What machines work on is levelled and bare: around the middle, or as long and wide as is said.
public sealed record SetPiece(string Id, string Kind, double X, double Z, double Y, double Heading, double KeepClearRadius, string What,
    double Length = 0, double Width = 0, SiteThing[]? Things = null)
{
    public bool IsWorked => Kind is "forestry" or "worksite" or "roadworks" or "ploughing";

    /// Its ground, seen from above.
    internal Area Ground => Length > 0
        ? new([.. new[] { (-1, -1), (1, -1), (1, 1), (-1, 1) }.Select(corner => At(corner.Item1 * Width / 2, corner.Item2 * Length / 2))])
        : Around(0, 0, KeepClearRadius);

    internal Area Around(double right, double ahead, double radius) =>
        new([.. Enumerable.Range(0, 14).Select(i => Math.SinCos(i * Math.Tau / 14)).Select(way => At(right + radius * way.Sin, ahead + radius * way.Cos))]);

    Point At(double right, double ahead)
    {
        var at = new Pose(X, Z, Y, Heading).Beside(right, ahead);
        return new(at.X, at.Z);
    }
}

/// What lies or stands at a site, so many metres to the right and ahead of its middle.
public sealed record SiteThing(string What, double Right, double Ahead, double Turn = 0, double Size = 1)
{
    /// No thing but a hole: its size is the radius.
    public const string Pit = "pit";
    public const double Deep = 1.7;
}
public sealed record PetSpot(string Id, double X, double Z, double Y, double Heading, string Near, string[] PetIds, string Where);
public sealed record SceneSpot(string Id, string Road, double X, double Z, double Y, double Heading, double Length, double Width, string Ideas);
public sealed record MusicZone(string Id, string Mood, double X, double Z, double Y, double Radius);
public sealed record SoundZone(string Id, string Kind, double X, double Z, double Y, double Radius, string[] Loops, string[] OneShots);

/// The drive that shows the region at its best, cut into scenes by distance from its start. View: open, half or closed.
public sealed record MainLoop(string Name, double LengthMetres, Leg[] Legs, double BestHour, string AtNight, Postcards Postcards, LoopScene[] Scenes);
public sealed record Leg(string Road, double From, double To);
public sealed record Postcards(string Day, string Night);
public sealed record LoopScene(double From, double To, string Title, string View, string Sees, double Picture = .35);
