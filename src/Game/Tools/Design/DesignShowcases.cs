using Roadmirth.World;

namespace Roadmirth.Game.Tools;

/// Opens the mode: on a region's own file, or around any showcase.
public static class DesignShowcases
{
    /// "region-2" is the id of a region; other names are none.
    public static string? Region(string name) => RegionRecord.All.FirstOrDefault(region => name == $"region-{region.Id[^1]}")?.Id;

    public static void Open(GameHost game, string region) => Open(game, region, new DiskFolder(Content.File("roadsides")));

    static DesignMode Open(GameHost game, string region, DataFolder folder)
    {
        var (bench, land) = DesignedLand.Open(game, region, folder);
        var record = RegionRecord.Get(region)!;
        var at = land.Above(record.SpawnPoints[0].X, record.SpawnPoints[0].Z, 14);
        game.Add(new Thing("Eye", new Camera { FieldOfView = 55 }) { Position = at, Angles = new(16, (float)record.SpawnPoints[0].Heading, 0) });
        return game.Add(new DesignMode(bench, land));
    }

    /// He has a corner of Bay Fuel in hand.
    [Showcase("design-mode")]
    static void AtBayFuel(GameHost game)
    {
        var folder = new MemoryFolder(); // whatever is tried on a picture stays there
        folder.Write("WorldRegion2.json", File.ReadAllBytes(Content.File("roadsides/WorldRegion2.json")));
        var mode = Open(game, "WorldRegion2", folder);
        game.Frame(0);
        mode.Choose(mode.Bench!.Find("BayFuel")!.Children.ToArray()[5]);
        game.Add(new Thing("Eye", new Camera { FieldOfView = 50, Rank = 1 }) { Position = new(470, 36, -62), Angles = new(20, 58, 0) });
    }

    /// Things can be tried there, and nothing is saved.
    public static void Try(GameHost game) => game.Add(new DesignMode(null, null));
}
