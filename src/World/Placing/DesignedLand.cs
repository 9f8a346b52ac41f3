using System.Threading.Tasks;

namespace Roadmirth.World;

/// The region around a designer's work. Ground and plants follow it in the background, seconds after each step.
public sealed class DesignedLand(Workbench bench) : Component, ILand
{
    readonly BuiltLand plan = Plan(bench.Region);
    readonly List<Hit> hits = [];
    Thing? Shown { get => field.IfAlive; set; }
    Task<Region>? building;
    int built = -1;

    internal Region? Region { get; private set; }
    public bool IsReady => Region != null;
    /// The ground is still the one from before the last steps.
    public bool IsBehind => building != null || built != bench.Edition;

    /// A region with all that was placed there, ready to work on.
    public static (Workbench Bench, DesignedLand Land) Open(GameHost game, string region, DataFolder folder)
    {
        var bench = new Workbench(region, folder);
        var land = new DesignedLand(bench);
        var placed = new Thing("Roadsides", bench, new OnLand(land));
        bench.Open();
        game.Add(placed);
        game.Add(new Thing("Land", land, new PlacedViews(bench, land)));
        land.BuildNow();
        return (bench, land);
    }

    static BuiltLand Plan(string region)
    {
        var layout = new Layout(RegionRecord.Get(region)!);
        return new(layout, Mouth.All(layout));
    }

    protected override void OnUpdate()
    {
        if (building is { IsCompleted: true } done)
        {
            building = null;
            if (done.IsCompletedSuccessfully) Show(done.Result);
            else Game.Log.Error($"The region can't be built: {done.Exception?.InnerException?.Message}");
        }
        if (building != null || built == bench.Edition) return;
        built = bench.Edition;
        var roadsides = bench.Now();
        building = Task.Run(() => new Region(RegionRecord.Get(bench.Region)!, RegionUse.Designed, roadsides));
    }

    public Vector3 Above(double x, double z, double lift) => Region!.Ground.Surface(x, z) + Vector3.UnitY * (float)lift;

    /// For whoever can't wait.
    public void BuildNow()
    {
        built = bench.Edition;
        Show(new(RegionRecord.Get(bench.Region)!, RegionUse.Designed, bench.Now()));
    }

    void Show(Region region)
    {
        Shown?.Destroy();
        (Region, plan.Ground) = (region, region.Ground);
        Thing.Add(Shown = region.NewThing());
        foreach (var generator in bench.Thing.All<Generator>()) generator.RequestRegenerate(); // they lean on the ground
    }

    // ---- What generators ask ----

    /// Also on what others have built: plants grow above a cliff.
    bool ILand.Find(Vector3 from, float length, string[] surfaces, Thing besides, out Vector3 point, out Vector3 normal)
    {
        (point, normal) = (from, Vector3.UnitY);
        float nearest = length;
        if (surfaces.Length == 0 || surfaces.Contains(Surfaces.Terrain.Name))
            foreach (var mesh in bench.Thing.All<GeneratedMesh>(hiddenToo: false))
                if (mesh.Lies == Ground.Soil && !besides.Holds(mesh.Thing) && mesh.Meets(from, -Vector3.UnitY) is { } away && away < nearest) nearest = away;
        bool isFound = nearest < length;
        if (isFound) point = from - Vector3.UnitY * nearest;
        Game.Physics.Ray(from, -Vector3.UnitY, length, hits, Layers.Ground);
        foreach (var hit in hits)
            if ((surfaces.Length == 0 || surfaces.Contains(hit.Tag.Name)) && !besides.Holds(hit.Thing))
            {
                if (hit.Distance < nearest) (point, normal) = (hit.Point, hit.Normal);
                return true;
            }
        return isFound;
    }

    bool ILand.IsNear(Vector3 at, float radius, string[] surfaces)
    {
        Game.Physics.Overlaps(at, radius, hits, Layers.Ground);
        return hits.Exists(hit => surfaces.Contains(hit.Tag.Name));
    }

    float? ILand.Hill(double x, double z) => ((ILand)plan).Hill(x, z);
    YardLevel? ILand.YardAt(double x, double z) => plan.YardAt(x, z);
    bool ILand.IsMouth(double x, double z) => plan.IsMouth(x, z);
    Vector3? ILand.PaintAt(double x, double z) => plan.PaintAt(x, z);
}

/// Shows what designers placed as the region would, each by itself, again after each change.
public sealed class PlacedViews(Workbench bench, DesignedLand land) : Component
{
    readonly Dictionary<string, (int Stamp, Thing View)> views = [];

    /// Late, after the generators.
    protected override void OnLateUpdate()
    {
        if (land.Region is not { } region) return;
        foreach (var thing in bench.Thing.Children)
        {
            int stamp = HashCode.Combine(bench.Edition == 0 ? 0 : 1, Stamp(thing), region.GetHashCode());
            if (views.TryGetValue(thing.Name, out var known) && known.Stamp == stamp) continue;
            known.View?.Destroy();
            views[thing.Name] = (stamp, Thing.Add(New(region, thing)));
        }
        foreach (var (id, (_, view)) in views.Where(one => bench.Find(one.Key) == null).ToArray())
        {
            view.Destroy();
            views.Remove(id);
        }
    }

    /// Changes with what is seen of it.
    internal static int Stamp(Thing thing)
    {
        int stamp = HashCode.Combine(thing.World, thing.Active);
        foreach (var part in thing.All<Component>())
            stamp = part switch
            {
                GeneratedMesh mesh => HashCode.Combine(stamp, mesh.Edition),
                SingleThing single => HashCode.Combine(stamp, single.Thing.World, single.IsMerged),
                MergedPlants merged => HashCode.Combine(stamp, merged),
                _ => stamp,
            };
        return stamp;
    }

    Thing New(Region region, Thing thing)
    {
        var pieces = region.MorePieces;
        PlacedWorks.Show(pieces, thing, land, region.Cover);
        return new(thing.Name, new Scenery { Map = null, MapWide = (float)region.Record.SizeMetres }.With(pieces));
    }
}
