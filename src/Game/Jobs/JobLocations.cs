using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Game.Jobs;

/// The job locations of all regions as light objects: a job may join two regions of which only one is loaded.
public static class JobLocations
{
    /// Spots tell where a parked trailer's pivot stands; its object is at its kingpin.
    const float kingpinAhead = 6.2f;

    /// For the world root.
    public static IEnumerable<Thing> All() =>
        RegionRecord.All.SelectMany(region => region.Yards.Select(site => Build(site, region.Placement.WorldPosition.At)));

    static Thing Build(Place site, Vector3 region)
    {
        var location = new Thing(site.Id) { Position = region + At(site.X, site.Y, site.Z), Angles = new(0, (float)site.Heading, 0) };
        Thing Spot(string name, Vector3 at, double heading)
        {
            var spot = new Thing(name);
            location.Add(spot);
            (spot.WorldPosition, spot.WorldRotation) = (region + at, Turns.Of(0, (float)heading));
            return spot;
        }
        var spots = new TrailerLoadAndDelivery(site.Id) { JobLoader = BoardMark.AddTo(location, site, region), truckSpawnPoint = site.TruckSpot is { } truck ? Spot("Truck", truck.At, truck.Heading) : null };
        foreach (var trailer in site.TrailerSpots ?? [])
        {
            var (point, difficulty) = (Spot(trailer.Id, PinOf(trailer), trailer.Heading), DifficultyOf(trailer));
            spots.trailerSpawnPoints.Add(new(point, difficulty));
            var bay = Spot($"{trailer.Id} bay", At(trailer.X, trailer.Y, trailer.Z), trailer.Heading);
            spots.deliveryPoints.Add(new(bay, difficulty, [.. WayIn.Of(trailer).Select(at => bay.ToLocal(region + at))]));
        }
        location.Add(spots);
        if (site.ArrivalVolume is not { } arrival) return location;
        var area = Spot("Arrival", arrival.At, arrival.Heading);
        area.Add(new ArrivalArea(spots, (float)arrival.Width, (float)arrival.Length));
        area.Add(new Box((float)arrival.Width, (float)arrival.Height, (float)arrival.Length) { Centre = new(0, (float)arrival.Height / 2, 0), IsTrigger = true });
        return location;
    }

    /// Where a trailer that waits there is taken, in its region.
    internal static Vector3 PinOf(TrailerSpot spot) => spot.Middle + Vector3.Transform(Vector3.UnitZ, Turns.Of(0, (float)spot.Heading)) * kingpinAhead;

    internal static JobDifficulty DifficultyOf(TrailerSpot spot) => Enum.TryParse<JobDifficulty>(spot.Difficulty, ignoreCase: true, out var said) ? said : JobDifficulty.Easy;

    static Vector3 At(double x, double y, double z) => new((float)x, (float)y, (float)z);
}
