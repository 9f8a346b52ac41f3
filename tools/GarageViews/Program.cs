using Roadmirth.GarageViews;
using Roadmirth.World;

// Writes what the garage menu shows behind its open door, after the land around a garage has changed.
Directory.CreateDirectory(Content.File("views"));
foreach (var garages in GarageCatalogue.All.GroupBy(garage => garage.worldRegionId))
{
    var land = new Region(RegionRecord.Get(garages.Key)!, RegionUse.Seen).NewScenery();
    foreach (var garage in garages)
    {
        var view = new DoorView(GarageSite.Of(garage)).Of(land);
        var file = GarageView.FileOf(garage);
        SceneryFile.Write(view, file);
        Console.WriteLine($"{garage.garageId}: {string.Join(" or ", new[] { 0, 1 }.Select(level => $"{view.Chunks.Sum(chunk => chunk.Levels[level]!.Triangles):n0}"))} triangles, {view.Props.Sum(props => props.Value.Count):n0} things, {new FileInfo(file).Length >> 10} KB");
    }
}
