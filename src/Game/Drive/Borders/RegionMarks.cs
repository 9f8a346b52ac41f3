using Roadmirth.Models;
using Roadmirth.World;

namespace Roadmirth.Game.Drive;

/// What the player meets in a region besides its scenery, from the region's record: border posts that let him through, the
/// places where he arrives, pumps and beds, the workshop that repairs and where
/// tows end.
public static class RegionMarks
{
    const float wide = 26, high = 5, thick = .6f;
    /// Behind a border's bar the land ends: metres from the middle of the place where one stops.
    const float end = 11;

    /// For the region's object.
    public static Thing Of(RegionRecord region)
    {
        var all = new Thing("Marks", LandsEnd.New((float)region.SizeMetres / 2));
        foreach (var border in region.Borders) if (border.NextWorldID is { } next) all.Add(Post(region.Id, next, border));
        foreach (var point in region.SpawnPoints)
            all.Add(new Thing(point.Id, new WorldSpawnPoint { spawnPointId = point.Id }) { Position = new((float)point.X, (float)point.Y, (float)point.Z), Angles = new(0, (float)point.Heading, 0) });
        foreach (var stop in region.Stops.Where(stop => stop.Kind == "ServiceGarage")) all.Add(Workshop(region.Id, stop));
        foreach (var garage in Garage.WorldGarages.Of(region)) all.Add(garage);
        foreach (var property in Garage.WorldProperties.Of(region)) all.Add(property);
        foreach (var stop in region.Stops.Where(stop => stop.Kind == "FuelStation")) all.Add(Pumps(region.Id, stop));
        foreach (var stop in region.Stops.Where(stop => stop.Kind == "TruckWash")) all.Add(Lane(stop.Id, stop.Services![0], new TruckWash { title = stop.Name, machine = $"{stop.Id}_Wash" }));
        foreach (var stop in region.Stops) if (stop.Bed is { } bed) all.Add(Lane($"{stop.Id} bed", bed, new RestArea { title = stop.Name, isForTired = stop.Kind != "RestArea" }));
        return all;
    }

    /// Its place lies along the yard, long enough for a rig.
    static Thing Workshop(string region, Place stop)
    {
        const float noseAhead = 7;
        var zone = stop.Services![0];
        float width = (float)zone.Width, length = (float)zone.Length;
        Thing truck = new("Truck") { Position = new(0, 0, noseAhead) }, trailer = new("Trailer"), mark = WorkshopMark.New();
        return new(stop.Id,
            new ServiceGarage { areaID = region, garageID = stop.Id, truckSpawnPoint = truck, trailerSpawnPoint = trailer, markers = mark },
            new Box(width, high, length) { Centre = new(0, high / 2, 0), IsTrigger = true }, truck, trailer, mark)
        { Position = zone.At, Angles = new(0, (float)zone.Heading, 0) };
    }

    static Thing Lane(string name, Pose lane, ServicePlace serves) =>
        new(name, serves, new Box((float)lane.Width, high, (float)lane.Length) { Centre = new(0, high / 2, 0), IsTrigger = true }) { Position = lane.At, Angles = new(0, (float)lane.Heading, 0) };

    const float besides = 3; // metres: a hose reaches who halts beside the marks

    /// One place for both lanes.
    static Thing Pumps(string region, Place stop)
    {
        var (lane, other) = (stop.Services![0], stop.Services[1]);
        float apart = Vector3.Distance(lane.At, other.At) + 2 * besides;
        return new(stop.Id,
            new Thing("Lanes", new FuelStation { areaID = region, title = stop.Name }, new Box((float)lane.Width + apart, high, (float)lane.Length + 2 * besides) { Centre = new(0, high / 2, 0), IsTrigger = true }, PumpMark.New())
                { Position = (lane.At + other.At) / 2, Angles = new(0, (float)lane.Heading, 0) },
            FuelPriceSetter.Of(stop, region));
    }

    /// Any lane will do.
    static Thing Post(string region, string next, Border border)
    {
        var stop = border.StopBox;
        var right = Vector3.Transform(Vector3.UnitX, Turns.Of(0, (float)stop.Heading));
        float middle = Vector3.Dot(new Vector3((float)border.X, 0, (float)border.Z) - stop.At with { Y = 0 }, right);
        return new(border.Id,
            new WorldLoaderCheckpoint { currentWorldID = region, nextWorldID = next, isFrontSide = border.IsFrontSide, nextWorldSpawnPointId = border.NextWorldSpawnPointId ?? "" },
            new BorderBrake { bar = Stops.BorderBars, end = end - thick, middle = middle, half = wide / 2 },
            new Box(wide, high, (float)stop.Length) { Centre = new(middle, high / 2, 0), IsTrigger = true },
            new Thing("End", new Box(wide, high, thick)) { Position = new(middle, high / 2, end), Layer = Layers.BoundaryStopper })
        { Position = stop.At, Angles = new(0, (float)stop.Heading, 0) };
    }
}
