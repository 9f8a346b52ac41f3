using System.Text.Json;

namespace Roadmirth.World;

/// The part of regions.json that the world is built from, named as in the file.
public sealed record Point(double X, double Z, double Y = 0, double Radius = 0);

public sealed record Section(string Kind, double From, double To, double? Width = null, double Taper = 0, double Limit = 0);

public sealed record Road(string Id, string Name, string Kind, int Lanes, double LaneWidth, double Width, double SpeedLimit,
    string Surface, double CrestMetres, Section[] Sections, Point[] Points, bool OneWay = false, string? Place = null)
{
    public bool IsYard => Kind == "yard";
}

public sealed record RoadEnd(string Road, double At);
public sealed record Junction(string Id, string Kind, double X, double Z, double Y, double CornerRadius, RoadEnd[] Roads, Signals? Signals = null);
public sealed record Signals(int Groups);

public sealed record Rail(string Id, double CrestMetres, Section[] Sections, Point[] Points);
public sealed record Crossing(string Id, string Road, double At, string Rail, double RailAt, double X, double Z, double Y);
public sealed record Rails(Rail[] Splines, Crossing[] Crossings);

public sealed record Feature(string Id, string Kind, Point[]? Line = null, Point[]? Area = null, double Y = 0, double Width = 0, double? Edge = null);
public sealed record Water(string Id, string Kind, double Depth, double Y = 0, double Width = 0, Point[]? Line = null, Point[]? Area = null);
public sealed record Wood(string Id, string Trees, double TreeHeight, string Density, Point[] Area);
public sealed record Field(string Id, string Crop, double CropHeight, Point[] Area);
public sealed record Terrain(double Roughness, Feature[] Features, Water[] Water, Wood[] Woods, Field[] Fields);

public sealed record Pose(double X, double Z, double Y, double Heading, double Length = 0, double Width = 0, string Kind = "");
public sealed record TrailerSpot(string Id, string Difficulty, double X, double Z, double Y, double Heading);
public sealed record Building(string Id, double Height, Point[] Area, double Y = 0, string? Roof = null);
public sealed record Place(string Id, string Name, double X, double Z, double Y, double Heading, string Road, Point[] Yard, Building[] Buildings,
    string Kind = "", string Type = "", TrailerSpot[]? TrailerSpots = null, Pose[]? AlwaysParked = null, Pose[]? Services = null,
        Pose[]? Slots = null);

public sealed record Pavement(string Road, double From, double To, string Sides, double Width);
public sealed record Town(string Id, string Name, double X, double Z, double Y, double Radius, Pavement[] Pavements, Building[] Houses,
    Pose[]? IdleSpots = null, WalkerRoute[]? WalkerRoutes = null);
public sealed record WalkerRoute(string Id, Point[] Points);
public sealed record Landmark(string Id, double X, double Z, double Y, double Height);
public sealed record Control(string Id, string Kind, string Road, double X, double Z, double Y, double Heading, double Length = 0,
    Pose? EntryA = null, Pose? EntryB = null);
public sealed record Border(string Id, string Side, string Road, Pose StopBox, string? Closed = null);
public sealed record SetPiece(string Id, string Kind, double X, double Z, double Y, double Heading);
public sealed record Leg(string Road, double From, double To);
public sealed record LoopScene(double From, double To, string Title, double Picture = 0.35);
public sealed record MainLoop(string Name, Leg[] Legs, LoopScene[] Scenes);

public sealed record RegionRecord(string Id, string Name, double SizeMetres, Terrain Terrain, Road[] Roads, Junction[] Junctions, Rails Rails,
    Place[] Sites, Place[] Stops, Town[] Towns, Landmark[] Landmarks, Control[] Controls, Border[] Borders, SetPiece[] SetPieces, MainLoop MainLoop)
{
    sealed record World(RegionRecord[] Regions);

    public static RegionRecord Load(string path, string id)
    {
        using var file = File.OpenRead(path);
        var world = JsonSerializer.Deserialize<World>(file, new JsonSerializerOptions(JsonSerializerDefaults.Web))!;
        return world.Regions.First(region => region.Id == id);
    }
}
