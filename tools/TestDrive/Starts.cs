using System.Globalization;

namespace Roadmirth.TestDrive;

/// Where a job begins, each truck that may be lent for it has room around it, and an open way ahead.
public static class Starts
{
    const float around = .5f, ahead = 30; // metres

    public static IEnumerable<string> Blocked(Track track, Region region) =>
        from site in region.Record.Yards
        from truck in Content.All<TruckData>()
        from thing in InTheWay(track.Game, truck.Value.Chassis, site.TruckSpot!.At, Turns.Of(0, (float)site.TruckSpot.Heading))
        select $"{site.Id}, {truck.Key}: {thing}";

    static IEnumerable<string> InTheWay(GameHost game, ChassisData chassis, Vector3 at, Quaternion turn)
    {
        var found = new List<Hit>();
        foreach (var box in chassis.Boxes)
            foreach (var (size, centre) in ((Vector3, Vector3)[])
                [(box.Size + new Vector3(2 * around, 0, 2 * around), box.At), (box.Size with { Z = ahead }, box.At + new Vector3(0, around / 2, ahead / 2))])
            {
                game.Physics.Overlaps(at + Vector3.Transform(centre, turn), size, turn, found, Layers.Seen);
                foreach (var hit in found)
                    if (hit.Tag == Tags.Wall) yield return string.Create(CultureInfo.InvariantCulture, $"{hit.Thing.Name} at {Vector3.Transform(hit.Thing.WorldPosition - at, Quaternion.Conjugate(turn)):0.0}");
            }
    }
}
