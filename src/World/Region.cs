using System.Threading.Tasks;

namespace Roadmirth.World;

/// One region as it stands: what is seen, what is driven on, and where everything is. All positions are relative to its own
/// middle. Building it takes seconds: do it away from the main thread.
public sealed class Region
{
    readonly Pieces all;
    readonly Picture map;
    readonly PropGrid grid;
    readonly List<Fixture> fixtures;

    public RegionRecord Record => Layout.Record;
    public Layout Layout { get; }
    public GroundShape Ground { get; }
    /// Where side roads and yards open into others.
    public IReadOnlyList<Mouth> Mouths { get; }

    Triangles? Floor { get => field.IfAlive; }
    Triangles? Walls { get => field.IfAlive; }

    /// In the background: `var building = Region.Build(record); await Until(() => building.IsCompleted);`
    public static Task<Region> Build(RegionRecord record) => Task.Run(() => new Region(record));

    /// One that isn't solid is only to be looked at.
    public Region(RegionRecord record, bool isSolid = true)
    {
        Layout = new(record);
        var mouths = Mouth.All(Layout);
        Mouths = mouths;
        Ground = new(Layout, new GroundField(Layout), mouths);
        var cover = new GroundCover(Layout, Ground);
        var edges = Edges.All(Layout, mouths);
        var lamps = new LampField(Layout.Reach);
        var posts = new StreetLamps(Layout, mouths, lamps);
        var clearings = new Clearings(Layout);
        var painting = Task.Run(() => GroundMap.Paint(Layout, Ground, cover));
        var fitting = Task.Run(() => Fixtures.All(Layout, mouths));

        Action<Pieces>[] builders =
        [
            pieces => GroundMesh.Build(pieces, Layout, Ground, cover),
            pieces => Forest.Build(pieces, Layout, Ground, cover, clearings),
            pieces => new Meadow(Layout, Ground, cover, clearings).Build(pieces, edges),
            pieces => new Farmland(Layout, Ground, cover, clearings).Build(pieces),
            pieces => Houses.Build(pieces, Layout, Ground),
            pieces => Sites.Build(pieces, Layout, Ground),
            pieces => HorizonLand.Build(pieces, Layout, Ground),
            pieces => WaterMesh.Build(pieces, Layout),
            pieces => RoadSurface.Build(pieces, Layout, mouths),
            pieces => Roadside.Build(pieces, edges, Ground, cover),
            pieces => Markings.Build(pieces, Layout, mouths, edges),
            pieces => GuardRails.Build(pieces, edges, Ground),
            pieces => Bridges.Build(pieces, Layout, Ground),
            pieces => Tunnels.Build(pieces, Layout),
            pieces => Tracks.Build(pieces, Layout),
            pieces => YardSlab.Build(pieces, Layout, mouths),
            pieces => YardMarks.Build(pieces, Layout, mouths),
            pieces => YardClutter.Build(pieces, Layout),
            pieces => posts.Build(pieces),
            pieces => new SignPosts(pieces, Layout, mouths).Build(),
            pieces => new Streets(Layout, mouths, clearings).Build(pieces),
            pieces => PowerLines.Build(pieces, Layout, Ground, clearings),
            pieces => Landmarks.Build(pieces, Layout, Ground),
            pieces => Waters.Build(pieces, Layout, Ground),
        ];
        var pieces = builders.Select(_ => new Pieces(lamps)).ToArray();
        Parallel.For(0, builders.Length, k => builders[k](pieces[k]));
        all = pieces[0];
        foreach (var more in pieces.Skip(1)) all.Add(more);

        var floor = isSolid ? Task.Run(() => Solid.Ground(all.Driven, Ground, Layout.Half)) : null;
        var walls = isSolid ? Task.Run(() => Solid.Walls(all.Obstacles)) : null;
        grid = new Scenery().With(all).Grid;
        (map, Floor, Walls) = (painting.Result, floor?.Result, walls?.Result);
        all.Driven.Clear();
        fixtures = fitting.Result;
    }

    /// The whole region as an object; below it, by their ids, everything that moves or lights up. A solid one can be made once.
    public Thing NewThing()
    {
        var thing = new Thing(Record.Id, NewScenery());
        if (Floor is { } floor) thing.Add(floor);
        if (Walls is { } walls) thing.Add(walls);
        foreach (var (id, model, at, heading) in fixtures)
            thing.Add(new Thing(id, new ModelView(model)) { Position = at, Angles = new(0, heading, 0) });
        return thing;
    }

    /// Only what is seen, for an object of your own.
    public Scenery NewScenery() => new Scenery { Map = map, MapWide = (float)Record.SizeMetres, Grid = grid }.With(all);
}
