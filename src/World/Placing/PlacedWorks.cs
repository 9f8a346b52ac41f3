using System.Threading.Tasks;

namespace Roadmirth.World;

/// Everything that designers placed in a region, as a part of it. First the ground learns what makes room, then generators build
/// on that ground.
sealed class PlacedWorks
{
    readonly Thing root;
    readonly BuiltLand land;

    public PlacedWorks(Layout region, Mouth[] mouths, Roadsides? placed)
    {
        land = new(region, mouths);
        root = new("Roadsides", new OnLand(land));
        var faults = new List<string>();
        foreach (var (id, thing) in placed ?? []) root.Add(thing.Grow(id, faults));
        _ = root.World; // settled before many look at it at once
        Groundworks = [.. Crew.Each(root.All<IMakesRoom>(), static one => one.Groundwork).OfType<IGroundwork>()];
        Forecourts = [.. root.All<PavementArea>().Select(area => land.PlaceAt(area.Thing.WorldPosition.X, area.Thing.WorldPosition.Z)).OfType<Place>()];
    }

    public IGroundwork[] Groundworks { get; }
    /// Yards that are paved by hand.
    public HashSet<Place> Forecourts { get; }

    public void Build(Pieces pieces, GroundShape ground, GroundCover cover)
    {
        land.Ground = ground;
        Thing[] things = [.. root.Children];
        var built = new Pieces[things.Length];
        Parallel.For(0, things.Length, Crew.OfRegion, k => Build(built[k] = pieces.Like(), things[k], cover));
        foreach (var more in built) pieces.Add(more);
    }

    void Build(Pieces pieces, Thing thing, GroundCover cover)
    {
        foreach (var generator in thing.All<Generator>(hiddenToo: true)) generator.Generate();
        Show(pieces, thing, land, cover);
    }

    /// As the region shows it.
    public static void Show(Pieces pieces, Thing thing, ILand land, GroundCover? cover)
    {
        var surfacing = new Surfacing(pieces, land, cover);
        var rocks = new RockPile(pieces);
        Show(thing);
        rocks.Finish();

        void Show(Thing thing)
        {
            if (!thing.Active) return;
            foreach (var component in thing.Components)
                if (component is GeneratedMesh mesh) surfacing.Add(mesh);
                else if (component is SingleThing single) single.Build(pieces, rocks, cover);
                else if (component is MergedPlants merged) merged.Build(pieces);
            foreach (var child in thing.Children) Show(child);
        }
    }
}
