using System.Threading.Tasks;

namespace Roadmirth.World;

/// One region as it stands: what is seen, what is driven on, and where everything is. Built away from the main thread;
/// put its Scenery on an object of your own, all positions are relative to it.
public sealed class Region
{
    public Layout Layout { get; }
    public RegionRecord Record => Layout.Record;
    public Scenery Scenery { get; } = new();
    public GroundShape Ground { get; }
    public SolidGround Solid { get; }
    public Obstacle[] Obstacles { get; }
    /// Where side roads and yards open into others.
    public IReadOnlyList<Mouth> Mouths { get; }

    /// Builds in the background: `var building = Region.Build(id); await Until(() => building.IsCompleted);`
    public static Task<Region> Build(string id) => Task.Run(() => new Region(RegionRecord.Load(id)));

    public Region(RegionRecord record)
    {
        Layout = new(record);
        var mouths = Mouth.All(Layout);
        Mouths = mouths;
        Ground = new(Layout, new GroundField(Layout), mouths);
        var cover = new GroundCover(Layout, Ground);
        var edges = Edges.All(Layout, mouths);
        var lamps = new LampField(Layout.Reach);

        Action<Pieces>[] builders =
        [
            pieces => GroundMesh.Build(pieces, Layout, Ground, cover),
            pieces => Scenery.Map = GroundMap.Paint(Layout, Ground, cover),
            pieces => HorizonLand.Build(pieces, Layout, Ground),
            pieces => WaterMesh.Build(pieces, Layout),
            pieces => RoadSurface.Build(pieces, Layout, mouths),
            pieces => Roadside.Build(pieces, edges, Ground, cover),
            pieces => YardSlab.Build(pieces, Layout),
        ];
        var pieces = builders.Select(_ => new Pieces(lamps)).ToArray();
        Parallel.For(0, builders.Length, k => builders[k](pieces[k]));

        Scenery.MapWide = (float)record.SizeMetres;
        foreach (var part in pieces) part.AddTo(Scenery);
        Solid = SolidGround.From([.. pieces.SelectMany(part => part.Driven)], Ground);
        Obstacles = [.. pieces.SelectMany(part => part.Obstacles)];
    }
}
