using System.Threading;
using System.Threading.Tasks;
using Roadmirth.Models.Creatures;

namespace Roadmirth.World;

/// What a region is built for: to be played in, only to be looked at, only to be driven on, where nobody looks, or to be designed: seen
/// and solid, but without what designers placed, which stands there by itself.
public enum RegionUse { Whole, Seen, Driven, Designed }

/// One region as it stands: what is seen, what is driven on, and where everything is. All positions are relative to its own
/// middle. Building it takes seconds: do it away from the main thread.
public sealed class Region
{
    readonly Pieces all;
    readonly Picture? map, wear;
    readonly PropGrid? grid;
    readonly Hills? hills;
    readonly List<Fixture> fixtures;
    readonly Actor[] actors = [];
    /// What one drives on.
    readonly Group<Triangles> solids = new();
    readonly Obstacle[] walls = [], stoppers = [];

    /// What a truck knocks over, where the region has it.
    public IReadOnlyList<Breakable> Breakables => all.Breakables;

    public RegionRecord Record => Layout.Record;
    public Layout Layout { get; }
    /// Not kept for a region that is played in.
    public GroundShape Ground => ground ?? throw new InvalidOperationException("The ground's shape was given up");
    GroundShape? ground;
    /// Kept for a region that is designed.
    readonly GroundCover? cover;
    readonly RoofField? roofs;
    /// For what a designer adds to it: lit and coloured as everything here.
    internal Pieces MorePieces => new(all.Lamps, roofs!);
    internal GroundCover Cover => cover!;
    /// Where side roads and yards open into others.
    public IReadOnlyList<Mouth> Mouths { get; }
    /// The id of a neon tube with a loose wire.
    public const string LooseNeon = "LooseNeon";
    /// Lamps on posts, which light whoever passes.
    public IReadOnlyList<Vector3> Lamps { get; }
    public IReadOnlyList<Vector3> WorkLamps => all.WorkLamps;
    /// Who stands and sits around, and where others walk. In a region that is played in, the game brings them to life.
    public IReadOnlyList<Person> People => all.People;
    public IReadOnlyList<Herd> Herds => all.Herds;
    public IReadOnlyList<Vector3> Fountains => all.Fountains;
    public IReadOnlyList<Pitches> Pitches => all.Pitches;
    public IReadOnlyList<Touchable> Touchables { get; } = [];
    public IReadOnlyList<Footpath> Footpaths { get; } = [];
    /// How light the lamps make a place at night, from 0 to 1. Who keeps it doesn't keep the region.
    public Func<Vector3, float> LampLight => all.Lamps.At;
    /// Where traffic drives.
    public LaneGraph Lanes { get; }

    /// How much of the work is done once its ground lies there, once it has its shape, and once everything stands on it.
    const float settled = .28f, shaped = .34f, built = .93f;

    /// Roadsides: what designers placed there, if not what its file says. Report: how far it is, from 0 to 1, on any thread.
    public Region(RegionRecord record, RegionUse use = RegionUse.Whole, Roadsides? roadsides = null, Action<float>? report = null)
    {
        bool isSeen = use != RegionUse.Driven, isSolid = use != RegionUse.Seen;
        var file = use == RegionUse.Whole ? MeshFile.Open() : null;
        Layout = new(record);
        var mouths = Mouth.All(Layout);
        Mouths = mouths;
        var works = new PlacedWorks(Layout, mouths, roadsides ?? Roadsides.Of(record.Id));
        var field = new GroundField(Layout);
        report?.Invoke(settled);
        var ground = new GroundShape(Layout, field, mouths, works.Groundworks);
        var cover = new GroundCover(Layout, ground);
        report?.Invoke(shaped);
        var tracing = Crew.Start(() => LaneGraphBuilder.Build(Layout, withYards: false));
        var painting = isSeen ? Crew.Start(() => GroundMap.Paint(Layout, ground, cover)) : null;
        var hiding = use == RegionUse.Whole ? Crew.Start(() => HillSides.Of(Layout, ground)) : null;
        var wearing = isSeen ? Crew.Start(() => RoadWear.Paint(record, file)) : null;
        fixtures = Fixtures.All(Layout, mouths);
        var casting = isSeen ? Crew.Start(() => fixtures.Select(fixture => fixture.Model).ToArray()) : null;
        var streetBeds = new StreetBeds(Layout, mouths);
        var edges = Edges.All(Layout, mouths, streetBeds);
        var lamps = new LampField(Layout.Reach);
        Roof[] roofs = [.. Roofs.All(Layout)];
        var posts = new StreetLamps(Layout, mouths, lamps);
        Lamps = posts.Posts;
        var rehearsing = use == RegionUse.Whole ? Crew.Start(static () => Figures.Prepare([.. Figures.People, .. Figures.Children, .. Figures.Workers, .. Figures.Hosts, Figures.TownDog])) : null;
        var hiring = isSeen ? Crew.Start(() => Birds.All(Layout, ground).Concat(Balloons.All(Layout, ground)).ToArray()) : null;
        Houses.Light(Layout, lamps);
        var clearings = new Clearings(Layout, works.Groundworks);
        var lines = new PowerLines(Layout, ground, clearings);
        var inns = new Inns(Layout, mouths, ground, cover, clearings, lamps);
        var beds = new GateBeds(Layout, ground, cover, clearings, lamps);
        var trees = new RoadTrees(Layout, mouths, ground, cover, clearings, lines);
        var tracks = new FarmTracks(Layout, mouths, ground, cover, clearings);
        var pullovers = new Pullovers(Layout, mouths, ground, cover, clearings);
        var farms = new Farmhouses(Layout, ground, cover, clearings, lamps);

        Action<Pieces>[] driven =
        [
            pieces => GroundMesh.Build(pieces, Layout, ground, isSeen ? cover : null),
            pieces => Forest.Build(pieces, Layout, ground, cover, clearings, lines),
            trees.Build,
            farms.Build,
            inns.Build,
            pieces => Houses.Build(pieces, Layout, ground, clearings),
            pieces => Sites.Build(pieces, Layout, mouths, works.Forecourts),
            pieces => WorkSites.Build(pieces, Layout, ground, cover),
            pieces => RoadSurface.Build(pieces, Layout, mouths),
            pieces => Roadside.Build(pieces, HouseStyle.Of(record), edges, ground, cover),
            pieces => GuardRails.Build(pieces, edges, ground),
            pieces => Bridges.Build(pieces, Layout, ground),
            pieces => Tunnels.Build(pieces, Layout, ground),
            pieces => YardSlab.Build(pieces, Layout, mouths, works.Forecourts, cover),
            pieces => { if (use != RegionUse.Designed) works.Build(pieces, ground, cover); },
            pieces => Quays.Build(pieces, Layout),
            pieces => YardMarks.Build(pieces, Layout, mouths, works.Forecourts),
            pieces => YardClutter.Build(pieces, Layout),
            pieces => posts.Build(pieces),
            pieces => Fixtures.Block(pieces, fixtures),
            pieces => new Streets(Layout, mouths, clearings, ground).Build(pieces),
            pieces => Crossroads.Build(pieces, Layout, mouths, ground, clearings),
            pieces => Quayside.Build(pieces, Layout, mouths, ground, clearings),
            pieces => new Wayside(Layout, mouths, ground, cover, clearings).Build(pieces),
            pieces => CheckGardens.Build(pieces, Layout, ground, cover, clearings),
            beds.Build,
            pieces => new Farmland(Layout, ground, cover, clearings).Build(pieces),
            pieces => Landmarks.Build(pieces, Layout, ground),
        ];
        Action<Pieces>[] seen =
        [
            pieces => new Crags(Layout, ground, cover).Build(pieces),
            pieces => new Meadow(Layout, ground, cover, clearings).Build(pieces, edges),
            pieces => new Drifts(Layout, mouths, ground, cover, clearings).Build(pieces),
            pieces => DryRivers.Build(pieces, Layout, ground, cover),
            pieces => new Outcrops(Layout, ground, cover, clearings).Build(pieces),
            pieces => { if (!record.Ground.IsDesert) new Windbreaks(Layout, ground, cover, clearings).Build(pieces); },
            pieces => new Fences(Layout, mouths, ground, cover, clearings).Build(pieces),
            pieces => HorizonLand.Build(pieces, Layout, ground),
            pieces => WaterMesh.Build(pieces, Layout),
            pieces => Markings.Build(pieces, Layout, mouths, edges, cover, streetBeds),
            streetBeds.Build,
            pieces => TyreMarks.Build(pieces, Layout, mouths),
            pieces => LanePaint.Build(pieces, Layout, mouths),
            pieces => Tracks.Build(pieces, Layout),
            tracks.Build,
            pullovers.Build,
            pieces => new SignPosts(pieces, Layout, mouths).Build(),
            lines.Build,
            pieces => Waters.Build(pieces, Layout, ground),
            pieces => new Folk(Layout, mouths, ground).Build(pieces),
            pieces => new Herds(Layout, ground, cover, clearings).Build(pieces),
            pieces => Washing.Build(pieces, Layout, ground, clearings),
        ];
        all = Together(isSeen ? [.. driven, .. seen] : driven, lamps, new(roofs), file, share => report?.Invoke(float.Lerp(shaped, built, share)));
        var hardening = isSolid ? Crew.Start(() => Solid.Ground(all.Driven, ground, Layout.Half)) : null;
        all.Roofs.AddRange(roofs);
        Folk.Water(all);
        Looks.Spread(all.People, Record);
        Folk.Lean(all);
        foreach (var row in all.Pitches) row.Put(all, isPlayed: use == RegionUse.Whole);
        if (use is RegionUse.Seen or RegionUse.Designed)
        {
            foreach (var person in all.People) all.Put(person.Still(), person.At, person.Heading);
            foreach (var herd in all.Herds) herd.PutStill(all);
        }
        else Footpaths = [.. Footpath.All(Layout, mouths, ground, all.Obstacles)];
        if (use == RegionUse.Whole)
        {
            Touchables = [.. Touchable.All(Layout, ground)];
            Figures.Prepare(all.Herds.Select(static herd => herd.Animal).Distinct());
        }
        if (use == RegionUse.Whole) FarLand.Join(all, file);
        all.Mirrored.AddRange(WaterMesh.Mirrored(Layout, all.Halos));

        var shading = painting == null ? null : Crew.Start(() => GroundMap.Finish(painting.Result, Layout.Half, all, file));
        var sorting = isSeen ? Crew.Start(() => new Scenery().With(all).Grid) : null;
        if (isSolid) (walls, stoppers) = ([.. all.Obstacles, .. all.Lids], [.. all.Stoppers]);
        foreach (var solid in hardening?.Result ?? []) solids.Add(solid);
        (map, wear, grid, Lanes) = (shading?.Result, wearing?.Result, sorting?.Result, tracing.Result);
        hills = hiding?.Result;
        casting?.Wait();
        rehearsing?.Wait();
        actors = hiring?.Result ?? [];
        all.Driven.Clear();
        MeshBuilder.TidyUp();
        if (use == RegionUse.Designed) (this.cover, this.roofs) = (cover, new(roofs));
        if (use != RegionUse.Whole) { this.ground = ground; return; }
        // from here on the drawing's copies and the grid will do
        foreach (var chunk in all.Chunks) foreach (var mesh in chunk.Levels) mesh?.Forget();
        foreach (var (prop, placed) in all.Groves.Values.Append(all.Props).SelectMany(props => props))
        {
            foreach (var mesh in prop.Levels) mesh.Forget();
            placed.Clear();
            placed.TrimExcess();
        }
    }

    /// Side by side, each into pieces of its own.
    static Pieces Together(Action<Pieces>[] builders, LampField lamps, RoofField roofs, MeshFile? file, Action<float> report)
    {
        int done = 0;
        var pieces = builders.Select(_ => new Pieces(lamps, roofs, file)).ToArray();
        Parallel.For(0, builders.Length, Crew.OfRegion, k =>
        {
            builders[k](pieces[k]);
            report(Interlocked.Increment(ref done) / (float)builders.Length);
        });
        foreach (var more in pieces.Skip(1)) pieces[0].Add(more);
        return pieces[0];
    }

    /// The whole region as an object; below it, by their ids, everything that moves or lights up. A solid one can be made once.
    public Thing NewThing()
    {
        var thing = new Thing(Record.Id);
        if (grid != null)
        {
            var scenery = NewScenery();
            thing.Add(scenery);
        }
        foreach (var solid in solids) thing.Add(solid);
        if (walls.Length > 0) thing.Add(Solid.Walls(walls));
        if (stoppers.Length > 0) thing.Add(Solid.Walls(stoppers, Layers.BoundaryStopper));
        foreach (var fixture in fixtures)
            thing.Add(new Thing(fixture.Id, new ModelView(fixture.Model) { IsFrame = fixture.IsFrame, IsSlim = fixture.IsSlim }) { Position = fixture.At, Angles = new(0, fixture.Heading, 0) });
        foreach (var actor in actors) thing.Add(actor.NewThing());
        const float dry = 45; // without a lake it is thin
        var lakes = Record.Terrain.Water.Where(water => water.Area != null);
        thing.Add(new LocalAir(lakes.Any() ? (float)lakes.Max(lake => lake.Y) : Layout.Roads.Values.Min(road => road.At(road.Length / 2).Position.Y) - dry, Record.Ground));
        return thing;
    }

    /// Only what is seen, for an object of your own.
    public Scenery NewScenery() => new Scenery { Map = map, MapWide = (float)Record.SizeMetres, Wear = wear, Grid = grid!, Hills = hills }.With(all);
}
