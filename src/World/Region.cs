using System.Threading.Tasks;

namespace Roadmirth.World;

/// One region as it stands: what is seen, what is driven on, and where everything is. All positions are relative to its own
/// middle. Building it takes seconds: do it away from the main thread.
public sealed class Region
{
    readonly Pieces all;
    readonly Picture map;
    readonly PropGrid grid;

    public RegionRecord Record => Layout.Record;
    public Layout Layout { get; }
    public GroundShape Ground { get; }
    /// Where side roads and yards open into others.
    public IReadOnlyList<Mouth> Mouths { get; }
    public SolidGround Solid { get; }
    public Obstacle[] Obstacles { get; }

    /// In the background: `var building = Region.Build(record); await Until(() => building.IsCompleted);`
    public static Task<Region> Build(RegionRecord record) => Task.Run(() => new Region(record));

    public Region(RegionRecord record)
    {
        Layout = new(record);
        var mouths = Mouth.All(Layout);
        Mouths = mouths;
        Ground = new(Layout, new GroundField(Layout), mouths);
        var cover = new GroundCover(Layout, Ground);
        var edges = Edges.All(Layout, mouths);
        var lamps = new LampField(Layout.Reach);
        var painting = Task.Run(() => GroundMap.Paint(Layout, Ground, cover));

        Action<Pieces>[] builders =
        [
            pieces => GroundMesh.Build(pieces, Layout, Ground, cover),
            pieces => HorizonLand.Build(pieces, Layout, Ground),
            pieces => WaterMesh.Build(pieces, Layout),
            pieces => RoadSurface.Build(pieces, Layout, mouths),
            pieces => Roadside.Build(pieces, edges, Ground, cover),
            pieces => YardSlab.Build(pieces, Layout, mouths),
        ];
        var pieces = builders.Select(_ => new Pieces(lamps)).ToArray();
        Parallel.For(0, builders.Length, k => builders[k](pieces[k]));
        map = painting.Result;

        all = pieces[0];
        foreach (var more in pieces.Skip(1)) all.Add(more);

        Solid = SolidGround.From(all.Driven, Ground);
        Obstacles = [.. all.Obstacles];
        grid = NewScenery().Grid;
    }

    /// What is seen of the region, for an object of your own.
    public Scenery NewScenery()
    {
        var scenery = new Scenery { Map = map, MapWide = (float)Record.SizeMetres, Grid = grid };
        all.Show(scenery);
        return scenery;
    }
}
