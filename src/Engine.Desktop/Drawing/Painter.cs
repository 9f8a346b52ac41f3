using System.Diagnostics;
using Silk.NET.OpenGL;

namespace Roadmirth.Engine.Desktop;

/// Draws a stage as its eye sees it, and what its other cameras and screens show. Everything is gathered first, view by
/// view, then uploaded at once, then drawn.
public sealed partial class Painter
{
    readonly GL gl;
    readonly Gpu gpu;
    readonly Card? card;
    readonly Programs programs;
    readonly Meshes meshes;
    readonly Pictures pictures;
    readonly Store store;
    readonly Brush brush;
    readonly Constants constants;
    readonly Sheets sheets;
    readonly LivePictures live;
    readonly ShadowMaps shadows;
    readonly RoomMap room;
    readonly ShadowPass depths;
    readonly Darkroom darkroom;
    readonly WorldPass world;
    readonly LastPicture last;
    readonly FloorMirror floor = new();
    readonly StillView still = new();
    readonly SceneryGatherer sceneries;
    readonly ModelGatherer models;
    readonly PaneGatherer panes;
    readonly BodyGatherer bodies;
    readonly SpeckGatherer specks = new();
    readonly BeamChooser beams = new();
    readonly WayClearer way = new();
    readonly Take main = new();
    /// Takes for cameras that draw into pictures, used again and again.
    readonly List<Take> spare = [];
    readonly List<(Take Take, Picture Into)> others = [];
    readonly Preparations preparations;
    readonly ComingFilm coming;
    readonly Patterns patterns;
    /// The last picture was kept for what mirrors it.
    bool isWet, isKept;
    const float turning = .82f;
    /// By so much on strong settings without a graphics card: nobody tells it from the whole size, and each pixel is dear.
    const float Smaller = .75f;
    /// Of its lines the world gets so many. Details that they don't show are left out, as in a smaller window.
    float share = 1;
    /// Times the share of the view that haze takes per metre: how far away it leaves a sixteenth.
    const float Hazy = 2.8f;
    /// In a dark and rainy night weak computers may do without so much of all detail, and without things from where haze
    /// leaves a quarter of them.
    const float Unseen = .4f, Gloomy = 1.4f;
    /// The moon's shadows leave this share of its light: they are softer than the sun's, most of all on weak settings, where nothing around lights what lies in them.
    const float Moonlit = .2f, MoonSoftened = .3f;
    PictureSettings? plain, usual, sharp, coarse;

    /// The card draws what is on screens in the world.
    public Painter(GL gl, Card? card = null, bool isCard = false) : this(new Gpu(gl) { IsSoftware = !isCard && Gpu.IsDrawnByProcessor(gl) }, new(gl), null, card) { }

    /// Builds shaders for both.
    public Painter(Painter other) : this(other.gpu, other.programs, other.patterns, null) { }

    Painter(Gpu gpu, Programs programs, Patterns? patterns, Card? card)
    {
        (gl, this.gpu, this.programs, this.card) = (gpu.Gl, gpu, programs, card);
        this.patterns = patterns ?? new(gpu);
        meshes = new(gl);
        store = new(gl);
        brush = new(gpu, meshes, store);
        constants = new(gl);
        sheets = new(gpu);
        live = new(gpu);
        shadows = new(gpu);
        room = new(gpu);
        depths = new(gpu, programs, brush, constants);
        var projector = new Projector(gpu, programs);
        darkroom = new(gpu, programs, projector);
        pictures = new(gpu);
        programs.IsSoftware = gpu.IsSoftware;
        world = new(gpu, programs, brush, projector, darkroom, pictures, constants);
        last = new(gpu, programs, projector, darkroom);
        (sceneries, models) = (new(sheets), new(sheets));
        panes = new(sheets);
        bodies = new(store, meshes);
        preparations = new(gpu, this, meshes, programs);
        coming = new(meshes, pictures);
    }

    /// Without a graphics card no trial is needed.
    public PicturePreset? Suggested => gpu.IsSoftware ? PicturePreset.Low : null;

    public bool IsSoftware => gpu.IsSoftware;

    /// A step of what makes later pictures cheaper. Call it before drawing.
    public void Prepare(Stage stage, int width, int height, uint target) => preparations.GoOn(stage, width, height, target);

    /// A step towards the film that comes next, or away from the last one.
    public void Expect(Stage stage) => coming.GoOn(stage);

    /// All that was drawn. The driver's threads would leave up to half of a picture until somebody asks for it, and do it then
    /// while the game waits.
    public void HandOver() => brush.HandOver();

    /// Something broken costs this picture, never the game. Before: see View.
    public void Draw(Stage stage, int width, int height, uint target, Action? before = null)
    {
        if (stage.Eye is not { } eye || width <= 0 || height <= 0) return;
        int known = programs.Count;
        try { Draw(stage, eye, width, height, target, before); }
        catch (Exception mistake) { stage.Log?.Error(eye, "the picture", mistake); }
        if (programs.Count > known && !stage.IsLoading) stage.Log?.Info($"A shader that wasn't rehearsed held up the picture: {programs.Newest}");
    }

    void Draw(Stage stage, Camera eye, int width, int height, uint target, Action? before)
    {
        long start = Stopwatch.GetTimestamp();
        var (quality, origin) = (Quality.Of(stage.Settings.Preset), eye.Thing.WorldPosition);
        meshes.Tidy();
        live.Tidy();
        gpu.Tidy();
        sheets.Tidy();
        Aim(stage, eye, width, height, origin, quality);
        if (still.IsResting)
        {
            before?.Invoke();
            darkroom.ShowAgain(target, width, height);
            return;
        }
        Gather(stage, origin, quality, stage.Hall == null ? (int)(height * share) : height);
        double collected = Stopwatch.GetElapsedTime(start).TotalMilliseconds;

        gpu.Driver.Clear();
        gpu.Driver.Begin();
        before?.Invoke();
        gpu.Driver.End();
        store.Upload();
        bodies.Send();
        Send(main.Sight);
        foreach (var sight in shadows.Sights) Send(sight);
        foreach (var (take, _) in others) Send(take.Sight);
        brush.Begin();
        gl.DepthFunc(DepthFunction.Lequal);
        gl.Disable(EnableCap.Blend);
        DrawScreens(stage);
        gpu.Bind(Programs.Unit("Bones"), store.Texels, TextureTarget.TextureBuffer);
        patterns.Bind(quality.IsFine);
        world.HasFineSky = quality.IsFine;
        DrawOthers(stage);
        if (still.IsMirrorAlone)
        {
            darkroom.ShowAgain(target, width, height);
            return;
        }
        gpu.Bind(Programs.Unit("Floor"), floor.Texture);
        programs.Maps = shadows.Maps;
        gl.FrontFace(FrontFaceDirection.CW);        // the game's space is left-handed: see Space
        depths.Draw(shadows, room, main.Frame, stage.Hall != null, quality.IsFine);
        gpu.Bind(Programs.Unit("Depths"), shadows.Texture);
        gpu.Bind(Programs.Unit("Patches"), room.Texture);
        gpu.Bind(Programs.Unit("Last"), last.Texture);
        darkroom.IntoScene();
        darkroom.Part = still.Part;
        world.Draw(main, stage, quality.IsFine, darkroom.IsHdr);
        float cabDepths = world.HasCab ? Take.CabDepths : 0;
        isKept = isWet || main.Sight.IsPolished && world.HasCab || quality.IsFine && main.Sight.Chunks.Exists(static chunk => chunk.Ground == Ground.Water);
        if (!isKept) world.DrawSigns(main, stage);
        darkroom.Resolve();
        if (isKept)
        {
            last.Take(main, origin, new(eye.Near, eye.Far), cabDepths);
            darkroom.IntoResolved();
            world.DrawSigns(main, stage);
        }
        if (isWet)
        {
            darkroom.IntoResolved();
            world.DrawDrops(main, last.Texture);
        }
        gl.DepthRange(0, 1);
        darkroom.Show(target, width, height, new(eye.Near, eye.Far, main.Lens.X, main.Lens.Y), cabDepths, stage.Air.Flare > 0, stage.Hall == null && stage.Air.Dark < 1, stage.Time.Seconds, still.Kept, still.Lively);
        if (main.IsEnlarged) world.DrawReadings(main, new((float)width / darkroom.Width, (float)height / darkroom.Height));
        stage.Costs = new(brush.Triangles, brush.Draws, brush.Instances, collected,
            Stopwatch.GetElapsedTime(start).TotalMilliseconds - collected - gpu.Driver.Milliseconds, gpu.Driver.Milliseconds);
    }

    /// What is new or has changed goes to the card before anything is drawn: amid that, the driver would first finish all it was given.
    void Send(Sight sight)
    {
        foreach (var chunk in sight.Chunks) meshes.Get(chunk.Mesh);
        Send(sight.Parts);
        Send(sight.Inside);
        Send(sight.Signs);
        foreach (var props in sight.Props)
        {
            Send(props.Standing);
            Send(props.Small);
        }
    }

    void Send<T>(Buckets<T> buckets) where T : unmanaged
    {
        foreach (var bucket in buckets.Used)
        {
            meshes.Get(bucket.Mesh);
            if (bucket.Picture is { } painted) pictures.Get(painted, sheets.Halvings);
        }
    }
}
