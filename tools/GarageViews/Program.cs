using Roadmirth.GarageViews;
using Roadmirth.Game.Monetization;
using Roadmirth.World;

// Writes what the garage menu shows behind its open door, after the land around a garage has changed. With "films", what the
// films of the ads show: all, or those that are named.
if (args is ["films", .. var names]) Films(names);
else Garages();

static void Garages()
{
    Directory.CreateDirectory(Content.File("views"));
    foreach (var garages in GarageCatalogue.All.GroupBy(garage => garage.worldRegionId))
    {
        var land = new Region(RegionRecord.Get(garages.Key)!, RegionUse.Seen).NewScenery();
        foreach (var garage in garages) Write(garage.garageId, new DoorView(GarageSite.Of(garage)).Of(land), GarageView.FileOf(garage));
    }
}

static void Films(string[] names)
{
    foreach (var films in Film.All.Where(film => names is [] || names.Contains(film.Id)).GroupBy(film => film.Region))
    {
        var land = new Region(Layout.Whole[films.Key - 1].Record, RegionUse.Seen).NewScenery();
        foreach (var film in films) Write(film.Id, new FilmLand(film).Of(land), film.Land);
    }
}

static void Write(string name, Scenery view, string file)
{
    Directory.CreateDirectory(Path.GetDirectoryName(file)!);
    SceneryFile.Write(view, file);
    int levels = view.Chunks.Max(static chunk => chunk.Levels.Length);
    Console.WriteLine($"{name}: {string.Join(" or ", Enumerable.Range(0, levels).Select(level => $"{view.Chunks.Sum(chunk => chunk.Levels[level]!.Triangles):n0}"))} triangles, {view.Props.Sum(props => props.Value.Count):n0} things, {new FileInfo(file).Length >> 10} KB");
}
