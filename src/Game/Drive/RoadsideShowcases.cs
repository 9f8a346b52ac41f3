using Roadmirth.World;

namespace Roadmirth.Game.Drive;

/// What designers placed, as drivers see it.
public static class RoadsideShowcases
{
    /// From beside the pumps, at night.
    [Showcase("forecourt")]
    static void Forecourt(GameHost game)
    {
        if (StopShowcases.Halt(game, "R2_PumpBay", 22) is not { } truck) return;
        Look(game, truck.Thing.WorldPosition + Vector3.Transform(new(-7.6f, 1.9f, 9.5f), truck.Thing.WorldRotation), truck.Thing.WorldPosition + Vector3.Transform(new(-1, 1.1f, 0), truck.Thing.WorldRotation));
    }

    /// Where Ridge Road was blasted through the rock, from the driver's seat.
    [Showcase("cliff")]
    static void Cliff(GameHost game) => DriveShowcases.Roll(game, 4905, "log-carrier", 16.5f, inCab: true);

    static void Look(GameHost game, Vector3 from, Vector3 to) =>
        game.Add(new Thing("Eye", new Camera { FieldOfView = 48, Rank = 1000 }) { Position = from, Rotation = Turns.Looking(to - from) });

    /// The number of the region where a designer placed something of this name.
    public static int? RegionOf(string id) =>
        RegionRecord.All.FirstOrDefault(region => Roadsides.Of(region.Id)?.ContainsKey(id) == true) is { } found ? found.Id[^1] - '0' : null;

    /// As if the player had stopped on the lane beside it.
    public static void LeaveAt(Layout layout, string id)
    {
        var placed = Roadsides.Of(layout.Record.Id)![id];
        var middle = placed.At + (placed.Parts is { Length: > 0 } parts ? parts[parts.Length / 2].At : default);
        if (placed.Template == nameof(PavementArea)) middle = placed.At;
        var (road, near) = layout.Record.Roads.Select(road => (road, layout.Roads[road.Id].Nearest(middle.X, middle.Z))).MinBy(one => one.Item2.Distance);
        var at = layout.Roads[road.Id].At(near.S);
        DriveShowcases.LeaveRig(layout, at.Beside(road.IsYard ? 0 : road.LaneWidth / 2, .3), Turns.Of(0, (float)at.Heading), "box");
    }
}
