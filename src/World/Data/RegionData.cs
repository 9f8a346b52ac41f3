namespace Roadmirth.World;

// The shape of content/regions/*.json: ground, roads, rails. Positions are metres from the region's middle: x east, z north,
// y up; without y they lie on the ground. Headings are compass degrees. Traffic keeps right.

public sealed record Point(double X, double Z, double Y = 0, double Radius = 0)
{
    public Vector3 At => new((float)X, (float)Y, (float)Z);
}

public enum SectionKind { Speed, Bridge, Tunnel, OneLane, BorderPost, Toll, Checkpost }

/// A stretch of a road by distance from its first point. A width of its own eases in and out over the taper. Whatever it is, it may have a limit of its own.
public sealed record Section(SectionKind Kind, double From, double To, double? Width = null, double Taper = 0, double Limit = 0, string Over = "", string Name = "");

public enum RoadKind { Fast, Winding, Link, Street, Yard }

/// Points are the corners of the centre line, rounded by arcs of their radius; heights between them are joined by
/// parabolas of at most CrestMetres. Rails are built the same way.
public sealed record Road(string Id, string Name, RoadKind Kind, int Lanes, double LaneWidth, double Width, double SpeedLimit,
    string Surface, double CrestMetres, Section[] Sections, Point[] Points, bool OneWay = false, string? Place = null)
{
    public bool IsYard => Kind == RoadKind.Yard;
    public bool IsCountryRoad => Kind is RoadKind.Fast or RoadKind.Winding;
    public bool IsDirt => Surface == "DirtRoad";
}

public sealed record RoadEnd(string Road, double At);

public enum JunctionKind { Cross, Tee, Gate }

/// The first road runs through. A gate joins a yard's one-way lane to a public road.
public sealed record Junction(string Id, JunctionKind Kind, double X, double Z, double Y, double CornerRadius, RoadEnd[] Roads, Signals? Signals = null);
public sealed record Signals(int Groups, double GreenSeconds = 10, double YellowSeconds = 2, double ClearSeconds = 1);

public sealed record Rail(string Id, double Gauge, double CrestMetres, Section[] Sections, Point[] Points);
public sealed record RailRoute(string Id, string Name, string[] Splines, double TrainSpeedKmh);

/// Whoever passes it on the road starts the train; TrainStartsAt is a share of the route.
public sealed record TrainTrigger(double X, double Z, double Y, double Heading, double TrainStartsAt, double MetresBefore = 0, double WaitSeconds = 0);
public sealed record Crossing(string Id, string Road, double At, string Rail, double RailAt, double X, double Z, double Y,
    double ZoneAlongRail = 60, TrainTrigger[]? TrainTriggers = null, string Name = "")
{
    /// Metres from the rails. Who stops late, with his nose under the arm, isn't in the train's way.
    public const double Bars = 8;
}
public sealed record Rails(Rail[] Splines, Crossing[] Crossings, RailRoute[] Routes);

/// Ridges, hollows, floors and shores have fixed heights. What has an edge (rocks, mesas) rises from the settled ground,
/// over as many metres.
public sealed record Feature(string Id, string Kind, Point[]? Line = null, Point[]? Area = null, double Y = 0, double Width = 0, double? Edge = null);
public enum WaterKind { River, Lake, Sea }
public sealed record Water(string Id, WaterKind Kind, double Depth, double Y = 0, double Width = 0, Point[]? Line = null, Point[]? Area = null);
public enum Density { Open, Loose, Closed, Row }
public sealed record Wood(string Id, string Trees, double TreeHeight, Density Density, Point[] Area);
public sealed record Field(string Id, string Crop, double CropHeight, Point[] Area);
/// A river bed that is dry all summer, as wide as its pebbles.
public sealed record DryRiver(string Id, double Width, Point[] Line);
/// Flats are round, and bare before a view: nothing grows or stands on them.
public sealed record Terrain(double Roughness, Feature[] Features, Water[] Water, Wood[] Woods, Field[] Fields, DryRiver[]? DryRivers = null, Point[]? Flats = null);

public enum Skyline { Plains, Hills, Mountains, Mesas, Sea }

/// What one sees beyond the region on each side. Peaks stand alone, as high as their y
/// and as wide as their radius.
public sealed record Horizon(Skyline North, Skyline East, Skyline South, Skyline West, double SeaLevel, Point[]? Peaks = null);

/// The region's own earth and stone, as #RRGGBB. Strata: how much rock is banded by height. Farmed: open valley floors are
/// cut into plots. Stone: granite, limestone or sandstone, which says how it breaks. Zero for SnowFrom: no snow. SingleTree grows in the open, on a share of all places.
public sealed record GroundLook(string Lush, string Dry, string Deep, string High, double HighFrom, string Stone, string Rock, string PaleRock, float Strata,
    string Shore, double ShoreWidth, double SnowFrom, bool Farmed, string SingleTree, double SingleTrees)
{
    /// Red sand, level beds of rock and table mountains.
    public bool IsDesert => Stone == "sandstone";
}
