using SkiaSharp;

namespace Roadmirth.Engine.Desktop;

/// One of everything that can be drawn, so that the card has built each shader before the player drives:
/// the first use of one would otherwise cost a frame up to a tenth of a second.
sealed class Rehearsal
{
    /// No lamp shines yet.
    const float Dusk = .04f;
    /// Roads are wet, and the night isn't so gloomy that shadows are left out.
    const float Drizzle = .1f;
    /// How dark it is, rain, and how far away: going from one level of detail to the next shows both, far things need no shadows (any farther,
    /// and a road so small would be left out), and grass right before the eye fades.
    static readonly (float Dark, float Rain, float Away)[] outdoors =
    [
        (0, 0, 28), (0, 0, 2), (0, 0, 330), (1, 0, 28), (1, 0, 4.5f),
        (0, 1, 4.5f), (0, 1, 330), (1, 1, 4.5f), (1, Drizzle, 4.5f), (1, 0, 330), (1, 1, 330),
        (Dusk, 0, 330), (Dusk, 0, 4.5f),
    ];
    /// The driver also builds for pictures whose sides are powers of two, as those of worn roads, and for others, as maps and liveries.
    const int Even = 8, Uneven = 12;
    readonly (float Dark, float Rain, float Away)[] acts = outdoors;
    /// Seconds from act to act: every change of detail is over by the next one.
    const float Long = 9;
    readonly Stage stage = new() { IsLoading = true };
    readonly Camera eye = new() { Sees = 3 };
    /// Each puts one thing on the stage, and all of them away.
    readonly List<Action> alone = [], away = [];
    int next;

    int Steps => acts.Length * Math.Max(1, alone.Count);
    public bool IsOver => next >= Steps;
    public float Done => next / (float)Steps;

    public Rehearsal()
    {
        var board = Board(Uneven);
        var scenery = new Scenery { Map = board, Wear = Board(Even) };
        foreach (var ground in Enum.GetValues<Ground>().Where(ground => ground < Ground.Hall))
            scenery.Chunks.Add(new(ground, [New(), New()], [12, 900], Shadow: true) { CastsAsSeen = ground == Ground.Solid }); // as cliffs, on which no shadow falls
        scenery.Chunks.Add(new(Ground.Soil, [Box(Vector3.UnitY), Box(Vector3.UnitY)], [12, 900]));
        foreach (bool isSmall in new[] { false, true })
            scenery.Put(new("one", [New(), New(), New()], [12, 30, 900], Shadow: true, Small: isSmall) { Rails = isSmall ? [] : [new(-Vector3.UnitX, Vector3.UnitX, 0, Vector3.One)] }, Vector3.Zero, 0);
        scenery.Chunks.Add(new(Ground.Solid, [Rock()], [900]));
        scenery.Chunks.Add(new(Ground.Solid, [New(), New()], [12, 900]) { LeafyLevels = 2 });
        scenery.Put(new("rock", [Rock()], [900], Shadow: true), Vector3.Zero, 0);
        scenery.Put(new("slow", [New(), New()], [12, 900], Shadow: true) { Slowly = 100 }, Vector3.Zero, 0); // still changes in the next act: half of it is there
        scenery.Smoke.Add(new(Vector3.Zero, 1, 1, Vector3.One, 1, false));
        scenery.Plates.Add(new(new(-1, 1, 0), new(1, 1, 0), new(1, -1, 0), new(-1, -1, 0), board));
        scenery.Wires.Add(new(-Vector3.UnitX, Vector3.UnitX, .1f, Vector3.Zero));
        On(scenery);
        stage.Sceneries.Add(scenery);

        stage.Models.AddRange([On(new ModelView(Model()) { Picture = board }), On(new ModelView(Model()) { IsInside = true }), On(new ModelView(Model()) { IsOwn = true })]);
        foreach (bool isSmooth in new[] { false, true })
            foreach (bool isInside in new[] { false, true })
                stage.Bodies.Add(On(new BodyView([new(New(), new Hold[3]) { IsSmooth = isSmooth }], [900], bones: 1) { IsInside = isInside }));
        stage.Panes.AddRange([On(new Pane(1, 1) { Picture = board }), On(new Pane(1, 1) { Picture = board, IsInside = true }), On(new Pane(1, 1) { Picture = board, Film = .5f })]);
        stage.Decals.Add(On(new Decal(1, 1)));
        var glass = On(new WetGlass(1, 1));
        glass.Splash(3);
        stage.WetGlasses.Add(glass);
        stage.Beams.Add(On(new Beam { Angle = 180 }));
        On(eye);
        stage.Cameras.Add(eye);
        stage.Cameras.Add(On(new Camera { Into = new(32, 32) }));
        stage.Cameras[1].Thing.Position = new(0, 0, -8);
    }

    /// The menu needs less: a hall, and the land before its door.
    public static Rehearsal InHall() => new(new Hall(20, 6, 20) { DoorOpen = 4 });

    Rehearsal(Hall hall)
    {
        acts = [(0, 0, 2), (0, 0, 15), (0, 0, 28)]; // for films, in which grass, things and land give way, too
        stage.Hall = On(hall);
        var board = Board(Uneven);
        var (inside, outside) = (new Scenery { IsHall = true, Map = board }, new Scenery { Map = board });
        foreach (var ground in Enum.GetValues<Ground>()) (ground < Ground.Hall ? outside : inside).Chunks.Add(new(ground, [New(), New()], [12, 900], Shadow: true) { CastsAsSeen = true });
        foreach (var scenery in new[] { inside, outside })
        {
            foreach (bool isSmall in new[] { false, true }) scenery.Put(new("one", [New(), New()], [12, 900], Shadow: true, Small: isSmall), Vector3.Zero, 0);
            stage.Sceneries.Add(On(scenery));
        }
        outside.Smoke.Add(new(Vector3.Zero, 1, 1, Vector3.One, 1, false));
        outside.Wires.Add(new(-Vector3.UnitX, Vector3.UnitX, .1f, Vector3.Zero));
        stage.Models.Add(On(new ModelView(Model())));
        stage.Decals.Add(On(new Decal(1, 1)));
        stage.Cameras.Add(On(eye));
    }

    /// From now on one thing plays all acts, then the next: no step takes long.
    public void OneByOne()
    {
        Scenery[] whole = [.. stage.Sceneries];
        stage.Sceneries.Clear();
        foreach (var scenery in whole)
        {
            foreach (var chunk in scenery.Chunks) Like(scenery).Chunks.Add(chunk);
            foreach (var prop in scenery.Props.Keys) Like(scenery).Put(prop, Vector3.Zero, 0);
            var rest = Like(scenery);
            rest.Smoke.AddRange(scenery.Smoke);
            rest.Plates.AddRange(scenery.Plates);
            rest.Wires.AddRange(scenery.Wires);
        }
        Part(stage.Sceneries);
        Part(stage.Models);
        Part(stage.Bodies);
        Part(stage.Panes);
        Part(stage.Decals);
        Part(stage.WetGlasses);

        void Part<T>(List<T> things)
        {
            foreach (var thing in things) alone.Add(() => things.Add(thing));
            away.Add(things.Clear);
        }

        Scenery Like(Scenery other)
        {
            var part = On(new Scenery { IsHall = other.IsHall, Map = other.Map, Wear = other.Wear });
            stage.Sceneries.Add(part);
            return part;
        }
    }

    static T On<T>(T component) where T : Component
    {
        _ = new Thing("rehearsal", component);
        return component;
    }

    /// Draws the next act; what follows paints over it.
    public void Play(Painter painter, PictureSettings settings, Log? log, int width, int height, uint target)
    {
        if (alone.Count > 0)
        {
            foreach (var clear in away) clear();
            alone[next / acts.Length]();
        }
        var (dark, rain, distance) = acts[next++ % acts.Length];
        (stage.Settings, stage.Log) = (settings, log);
        (stage.Air.Dark, stage.Air.Lamps, stage.Air.Rain, stage.Air.Mist, stage.Air.Flare) = (dark, dark, rain, .002f, dark > 0 ? 0 : 1);
        (stage.Air.Wet, stage.Air.Sheen, stage.Air.Puddles, stage.Air.Clouds) = rain > 0 ? (1, 1, 1, 1) : (0, 0, 0, 0);
        eye.Thing.Position = new(0, 0, -distance);
        stage.Time = (next, next, Long);
        painter.Draw(stage, width, height, target);
    }

    static Model Model()
    {
        var painted = New();
        Piece[] pieces = [new(0, Slot.Paint, New()), new(0, Slot.Paint2, new(painted.Vertices, painted.Indices) { Spots = new Vector2[painted.Vertices.Length] }), new(0, Slot.Glass, New())];
        return new() { Name = "one", Joints = [new("body", default, Vector3.UnitX)], Levels = [new(5, pieces), new(8, pieces), new(900, pieces)], Min = -Vector3.One, Max = Vector3.One };
    }

    /// No two things share one: the driver builds for how it is read.
    static Mesh New() => Box(-Vector3.UnitZ);

    static Mesh Rock() => Box(-Vector3.UnitZ, -(int)Fabric.Rock / 127f, 1 - (int)Fabric.Rock / 255f);

    static Picture Board(int side) => new(SKImage.FromBitmap(new SKBitmap(side, side)));

    static Mesh Box(Vector3 normal, float light = 1, float share = 1)
    {
        Vector3[] corners = [new(-1, -1, 0), new(1, -1, 0), new(0, 1, 0)];
        return new([.. corners.Select(corner => new Vertex(corner, normal, light, Vector3.One, share))], [0, 1, 2, 0, 2, 1]);
    }
}
