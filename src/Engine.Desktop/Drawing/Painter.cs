using System.Diagnostics;
using Silk.NET.OpenGL;

namespace Roadmirth.Engine.Desktop;

/// Draws a stage as its eye sees it, and what its other cameras and screens show. Everything is gathered first, view by
/// view, then uploaded at once, then drawn.
public sealed unsafe class Painter
{
    readonly GL gl;
    readonly Gpu gpu;
    readonly Card? card;
    readonly Programs programs;
    readonly Meshes meshes;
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
    readonly ModelGatherer models = new();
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
    readonly uint grain, heaps, leaves;
    bool isWet;
    const float turning = .82f;
    /// Times the share of the view that haze takes per metre: how far away it leaves a sixteenth.
    const float Hazy = 2.8f;
    /// In a dark and rainy night weak computers may do without so much of the land's detail, and without things from where haze
    /// leaves a quarter of them.
    const float Unseen = .3f, Gloomy = 1.4f;
    PictureSettings? plain, sharp, coarse;

    /// The card draws what is on screens in the world.
    public Painter(GL gl, Card? card = null)
    {
        (this.gl, this.card) = (gl, card);
        gpu = new(gl);
        programs = new(gl);
        meshes = new(gl);
        store = new(gl);
        brush = new(gpu, meshes, store);
        constants = new(gl);
        sheets = new(gpu);
        live = new(gpu);
        shadows = new(gpu);
        room = new(gpu);
        depths = new(gpu, programs, brush, constants);
        darkroom = new(gpu, programs);
        var pictures = new Pictures(gpu);
        world = new(gpu, programs, brush, darkroom, pictures, constants);
        last = new(gpu, programs, darkroom);
        sceneries = new(sheets);
        panes = new(sheets);
        bodies = new(store, meshes);
        preparations = new(gpu, this, meshes, programs);
        coming = new(meshes, pictures);
        fixed (byte* noise = Grain.Picture()) grain = gpu.Texture(Grain.Size, Grain.Size, Texels.Pair, noise, repeats: true, hasMips: true);
        fixed (byte* clouds = CloudHeaps.Picture()) heaps = gpu.Texture(CloudHeaps.Size, CloudHeaps.Size, Texels.Pair, clouds);
        fixed (byte* leafage = Leafage.Picture()) leaves = gpu.Texture(Leafage.Size, Leafage.Size, Texels.Colour, leafage, repeats: true, hasMips: true);
    }

    /// Without a graphics card no trial is needed.
    public PicturePreset? Suggested => gpu.IsSoftware ? PicturePreset.Low : null;

    public bool IsSoftware => gpu.IsSoftware;

    /// A step of what makes later pictures cheaper. Call it before drawing.
    public void Prepare(Stage stage, int width, int height, uint target) => preparations.GoOn(stage, width, height, target);

    /// A step towards the film that comes next, or away from the last one.
    public void Expect(Stage stage) => coming.GoOn(stage);

    /// Something broken costs this picture, never the game. Before: see View.
    public void Draw(Stage stage, int width, int height, uint target, Action? before = null)
    {
        if (stage.Eye is not { } eye || width <= 0 || height <= 0) return;
        try { Draw(stage, eye, width, height, target, before); }
        catch (Exception mistake) { stage.Log?.Error(eye, "the picture", mistake); }
    }

    void Draw(Stage stage, Camera eye, int width, int height, uint target, Action? before)
    {
        long start = Stopwatch.GetTimestamp();
        var (settings, quality, origin) = (Sharpened(stage), Quality.Of(stage.Settings.Preset), eye.Thing.WorldPosition);
        meshes.Tidy();
        live.Tidy();
        gpu.Tidy();
        sheets.Tidy();
        darkroom.Prepare(width, height, settings, gpu.IsSoftware ? 1 : quality.Samples);      // without a graphics card four samples take twice the time of one
        Aim(stage, eye, width, height, origin, quality);
        if (still.IsResting)
        {
            before?.Invoke();
            darkroom.ShowAgain(target, width, height);
            return;
        }
        Gather(stage, origin, quality);
        double collected = Stopwatch.GetElapsedTime(start).TotalMilliseconds;

        gpu.Driver.Clear();
        gpu.Driver.Begin();
        before?.Invoke();
        gpu.Driver.End();
        store.Upload();
        Send(main.Sight);
        foreach (var sight in shadows.Sights) Send(sight);
        foreach (var (take, _) in others) Send(take.Sight);
        brush.Begin();
        gl.DepthFunc(DepthFunction.Lequal);
        gl.Disable(EnableCap.Blend);
        DrawScreens(stage);
        gpu.Bind(Programs.Unit("Bones"), store.Texels, TextureTarget.TextureBuffer);
        gpu.Bind(Programs.Unit("Grain"), grain);
        gpu.Bind(Programs.Unit("Heaps"), heaps);
        gpu.Bind(Programs.Unit("Leaves"), leaves);
        DrawOthers(stage);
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
        darkroom.Resolve();
        float cabDepths = world.HasCab ? Take.CabDepths : 0;
        if (isWet)
        {
            last.Take(main, origin, new(eye.Near, eye.Far), cabDepths);
            darkroom.IntoResolved();
            world.DrawDrops(main, last.Texture);
        }
        gl.DepthRange(0, 1);
        darkroom.Show(target, width, height, new(eye.Near, eye.Far, main.Lens.X, main.Lens.Y), cabDepths, stage.Air.Flare > 0, still.Kept, still.Lively);
        if (world.HasCab && !darkroom.IsHdr && darkroom.Height < height) world.DrawReadings(main, new((float)width / darkroom.Width, (float)height / darkroom.Height));
        stage.Costs = new(brush.Triangles, brush.Draws, brush.Instances, collected,
            Stopwatch.GetElapsedTime(start).TotalMilliseconds - collected - gpu.Driver.Milliseconds, gpu.Driver.Milliseconds);
    }

    /// In a hall there is time for every pixel as long as nothing moves, on weak computers, too. So they may be coarser while
    /// the player turns around.
    PictureSettings Sharpened(Stage stage)
    {
        if (!ReferenceEquals(plain, stage.Settings))
        {
            plain = stage.Settings;
            (sharp, coarse) = (plain with { Scale = Math.Max(1, plain.Scale) }, plain.Preset == PicturePreset.Low ? plain with { Scale = plain.Scale * turning } : plain);
        }
        return still.Pictures > 0 ? sharp! : stage.Hall != null && !stage.ShowsSettings ? coarse! : plain;
    }

    void Aim(Stage stage, Camera eye, int width, int height, Vector3 origin, Quality quality)
    {
        double now = stage.Time.Now;
        float tall = Lens(eye);
        main.Aim(eye, tall * width / height, tall, darkroom.Height, origin, isUpsideDown: false);
        var aside = still.Watch(stage, main.Sight.View, origin);
        main.Shift(aside, darkroom.Width, darkroom.Height);
        main.Light(stage.Air, now, origin);
        (main.Sight.Frame, main.Sight.ShowsInside, main.Sight.CabView) = ((stage.Time.Frame + 1, stage.Time.Seconds), true, main.CabView);
        beams.Choose(ref main.Frame, stage, origin, quality.Beams);
        float gloom = Gloom(stage.Air, quality);
        main.Frame.MoonLight.W = float.Lerp(main.Frame.MoonLight.W, 1, gloom);
        shadows.Aim(ref main.Frame, stage, main.Sight.Eye, eye.Thing.Forward, main.Lens.X, main.Lens.Y, origin, areSeen: gloom < 1);
        main.Sight.SeenUntil = float.Lerp(Hazy, Gloomy, gloom) / Math.Max(stage.Air.Haze, 1e-6f);
        main.Sight.ShadowsUntil = shadows.Sights.Length > 0 ? stage.Settings.ShadowDistance : 0;
        room.Aim(ref main.Frame, stage, main.Sight, origin);
        isWet = WorldPass.IsWet(stage) || stage.Air.Rain > .01f || stage.WetGlasses.Exists(static glass => glass.Drops.Length > 0);
        (main.Frame.Behind, main.Frame.Many.W) = (last.View(origin), isWet && last.Texture != 0 ? 1 : 0);
        if (stage.Hall is { } hall)
        {
            Light(ref main.Frame, hall, origin);
            main.Sight.Land = Doorway.Through(hall, main.Sight, origin);
        }
        specks.Begin(origin, now);

        others.Clear();
        foreach (var camera in stage.Cameras)
        {
            if (camera.Into is not { } picture || !camera.IsDue(stage.Time.Frame)) continue;
            if (spare.Count == others.Count) spare.Add(new());
            var take = spare[others.Count];
            take.Frame = main.Frame;
            take.Frame.Many.W = 0;      // its roads mirror the sky alone
            take.Aim(camera, Lens(camera) * picture.Width / picture.Height, Lens(camera), picture.Height, origin, isUpsideDown: true);
            take.Light(stage.Air, now, origin);
            take.Frame.Sun.W *= 1 - .35f * stage.Air.Dark;     // a bright mirror would look like day
            take.Sight.SeenUntil = main.Sight.SeenUntil / 2;
            take.Sight.LandUntil = gloom < 1 ? float.MaxValue : main.Sight.SeenUntil;
            others.Add((take, picture));
        }
        if (stage.Hall is { } around && still.IsMirrored && Doorway.IsInside(around, main.Sight.Eye, origin))
        {
            var mirrored = floor.Aim(main.Frame, eye, around, tall * width / height, tall, darkroom.Width, darkroom.Height, origin, aside);
            mirrored.Take.Light(stage.Air, now, origin);
            mirrored.Take.Sight.ShadowsUntil = main.Sight.ShadowsUntil;
            others.Add(mirrored);
        }
    }

    /// How much of the land a dark and rainy night hides from weak computers, from 0 to 1.
    static float Gloom(Atmosphere air, Quality quality) => quality.IsFine ? 0 : Math.Max(0, 2 * air.Dark - 1) * air.Murk;

    static void Light(ref Frame frame, Hall hall, Vector3 origin)
    {
        var place = hall.Thing.World;
        place.Translation -= origin;
        if (!Matrix4x4.Invert(place, out var m)) return;
        (frame.Hall[0], frame.Hall[1], frame.Hall[2]) = (new(m.M11, m.M21, m.M31, m.M41), new(m.M12, m.M22, m.M32, m.M42), new(m.M13, m.M23, m.M33, m.M43));
        frame.HallSize = new(hall.Width / 2, hall.Height, hall.Depth / 2, hall.Windows.X);
        frame.HallLight = new(hall.Light, hall.Windows.Y);
        frame.Door = new(hall.DoorWidth / 2, hall.DoorOpen, hall.LampsApart.X / 2, hall.LampsApart.Y);
    }

    static float Lens(Camera camera) => MathF.Tan(Math.Clamp(camera.FieldOfView, 1, 170) * MathF.PI / 360);

    void Gather(Stage stage, Vector3 origin, Quality quality)
    {
        brush.Places.Clear();
        foreach (var scenery in stage.Sceneries)
        {
            var place = scenery.Thing.World;
            place.Translation -= origin;
            brush.Places.Add(place);
        }
        way.Clear(main.Sight, stage.Models, origin, stage.Time.Seconds);
        foreach (var view in stage.Models) view.IsSeen = false;
        bodies.Begin(stage.Bodies);
        sheets.Halvings = stage.Settings.MipLimit;
        store.Clear();
        // a telescope sees finer levels of detail; models count theirs for 60 degrees
        float narrow = Math.Max(1, .36f / main.Lens.Y), clear = 1 - Unseen * Gloom(stage.Air, quality);
        Gather(stage, main.Sight, origin, quality with { Detail = quality.Detail * narrow * clear, Props = quality.Props * narrow, Vehicles = quality.Vehicles * .577f / main.Lens.Y });
        foreach (var sight in shadows.Sights) Gather(stage, sight, origin, quality);
        if (room.Sight is { } inside)
        {
            models.Gather(inside, stage.Models, origin, quality, beams.Chosen);
            bodies.Gather(inside, stage.Bodies, origin, quality.Vehicles, beams.Chosen);
            inside.Put(store);
        }
        if (!quality.IsFine) beams.Chosen.Clear();      // then mirrors do without passing lights
        foreach (var (take, _) in others) Gather(stage, take.Sight, origin, floor.Is(take) ? quality.ForMirrors with { Vehicles = quality.Vehicles * .4f } : quality.ForMirrors);
    }

    void Gather(Stage stage, Sight sight, Vector3 origin, Quality quality)
    {
        var lamps = beams.Chosen;
        for (int i = 0; i < stage.Sceneries.Count; i++) sceneries.Gather(sight, stage.Sceneries[i], i, brush.Places[i], quality.Detail, quality.Props, lamps);
        models.Gather(sight, stage.Models, origin, stage.Hall == null ? quality : quality with { Finest = 0, Traffic = 1 }, lamps);
        bodies.Gather(sight, stage.Bodies, origin, quality.Vehicles, lamps);
        if (!sight.IsShadow)
        {
            if (sight.ShowsInside) PaneGatherer.Gather(sight, stage.WetGlasses, origin);
            panes.Gather(sight, stage.Panes, origin);
            specks.Gather(sight, stage, brush.Places, origin, quality.Detail);
        }
        sight.Put(store);
    }

    /// What is new or has changed goes to the card before anything is drawn: amid that, the driver would first finish all it was given.
    void Send(Sight sight)
    {
        foreach (var chunk in sight.Chunks) meshes.Get(chunk.Mesh);
        Send(sight.Parts);
        Send(sight.Inside);
        foreach (var props in sight.Props)
        {
            Send(props.Standing);
            Send(props.Small);
        }
    }

    void Send<T>(Buckets<T> buckets) where T : unmanaged
    {
        foreach (var bucket in buckets.Used) meshes.Get(bucket.Mesh);
    }

    /// Screens in the world whose contents changed.
    void DrawScreens(Stage stage)
    {
        if (card == null) return;
        foreach (var pane in stage.Panes)
        {
            if (pane.Canvas is not { } canvas || pane.Picture is not { } picture || !pane.HasNews()) continue;
            live.Into(picture, !pane.IsLively);
            gl.ClearColor(0, 0, 0, 1);
            gl.Clear(ClearBufferMask.ColorBufferBit);
            card.Draw(canvas, Matrix4x4.CreateScale(2 / canvas.Pixels.X, 2 / canvas.Pixels.Y, 1) * Matrix4x4.CreateTranslation(-1, -1, 0));
            if (!pane.IsLively) live.Done(picture);
        }
    }

    /// Mirrors and monitors: small, without shadows, finished pixel by pixel. A hall's floor takes the shadows of the picture
    /// before: so the menu needs half as many shaders.
    void DrawOthers(Stage stage)
    {
        programs.Maps = stage.Hall != null ? shadows.Maps : 0;
        gpu.Bind(Programs.Unit("Depths"), shadows.Texture);
        gl.FrontFace(FrontFaceDirection.Ccw);       // they are drawn upside down
        foreach (var (take, picture) in others)
        {
            bool hasCopies = !gpu.IsSoftware || floor.Is(take);      // mirrors are seen at half their size: that looks as good without
            live.Into(picture, hasCopies);
            world.Draw(take, stage, isFine: false, isHdr: false);
            if (hasCopies) live.Done(picture);
        }
    }
}
