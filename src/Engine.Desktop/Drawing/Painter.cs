using System.Diagnostics;
using Silk.NET.OpenGL;

namespace Roadmirth.Engine.Desktop;

/// What the last picture cost. Collecting is our own work, the rest mostly the driver's.
public readonly record struct PictureCosts(int Triangles, int Draws, int Instances, double CollectMs, double SubmitMs);

/// Draws a stage as its eye sees it. Everything is gathered first, view by view, then uploaded at once, then drawn.
public sealed unsafe class Painter
{
    readonly GL gl;
    readonly Gpu gpu;
    readonly Programs programs;
    readonly Meshes meshes;
    readonly Store store;
    readonly Brush brush;
    readonly Sheets sheets;
    readonly ShadowMaps shadows;
    readonly Finish finish;
    readonly WorldPass world;
    readonly SceneryGatherer sceneries;
    readonly ModelGatherer models = new();
    readonly BodyGatherer bodies;
    readonly SpeckGatherer specks = new();
    readonly BeamChooser beams = new();
    readonly Sight main = new();
    readonly uint constants, grain;
    Frame frame;

    public PictureCosts Costs { get; private set; }

    public Painter(GL gl)
    {
        this.gl = gl;
        gpu = new(gl);
        programs = new(gl);
        meshes = new(gl);
        store = new(gl);
        brush = new(gl, meshes, store);
        sheets = new(gpu);
        shadows = new(gpu);
        finish = new(gpu, programs);
        world = new(gpu, programs, brush, finish, new(gpu), store);
        sceneries = new(sheets);
        bodies = new(store, meshes);
        constants = gl.GenBuffer();
        gl.BindBuffer(BufferTargetARB.UniformBuffer, constants);
        gl.BufferData(BufferTargetARB.UniformBuffer, (nuint)sizeof(Frame), null, BufferUsageARB.DynamicDraw);
        fixed (byte* noise = Grain.Picture()) grain = gpu.Texture(Grain.Size, Grain.Size, Texels.Pair, noise, repeats: true, hasMips: true);
    }

    public void Draw(Stage stage, int width, int height, uint target)
    {
        if (stage.Eye is not { } eye) return;
        long start = Stopwatch.GetTimestamp();
        var (settings, quality) = (stage.Settings, Quality.Of(stage.Settings.Preset));
        var origin = eye.Thing.WorldPosition;
        float tall = MathF.Tan(Math.Clamp(eye.FieldOfView, 1, 170) * MathF.PI / 360), wide = tall * width / height;
        meshes.Tidy();
        finish.Prepare(width, height, settings, quality.Samples);
        Aim(eye, wide, tall, origin);
        Light(stage.Air, eye.Clock.Now, origin);
        beams.Choose(ref frame, stage, origin, quality.Beams);
        shadows.Aim(ref frame, settings, main.Eye, eye.Thing.Forward, wide, tall);
        specks.Begin(origin, eye.Clock.Now);
        Gather(stage, origin, quality, tall);
        double collected = Stopwatch.GetElapsedTime(start).TotalMilliseconds;

        store.Upload();
        sheets.Settle();
        brush.Begin();
        programs.Maps = shadows.Sights.Length;
        gl.FrontFace(FrontFaceDirection.CW);        // the game's space is left-handed: see Space
        gl.DepthFunc(DepthFunction.Lequal);
        gl.Disable(EnableCap.Blend);
        DrawShadows();
        Send();
        gpu.Bind(Programs.Unit("Depths"), shadows.Texture);
        gpu.Bind(Programs.Unit("Grain"), grain);
        finish.IntoScene();
        world.Draw(main, stage, quality.IsFine, finish.IsHdr);
        finish.Resolve();
        finish.Show(target, width, height, settings, new(eye.Near, eye.Far, wide, tall));
        Costs = new(brush.Triangles, brush.Draws, brush.Instances, collected, Stopwatch.GetElapsedTime(start).TotalMilliseconds - collected);
    }

    void Aim(Camera eye, float wide, float tall, Vector3 origin)
    {
        var turn = eye.Thing.WorldRotation;
        Vector3 ahead = Vector3.Transform(Vector3.UnitZ, turn), up = Vector3.Transform(Vector3.UnitY, turn), right = Vector3.Transform(Vector3.UnitX, turn);
        main.Clear();
        main.Eye = eye.Thing.WorldPosition - origin;
        main.View = Space.View(main.Eye, ahead, up) * Space.Perspective(wide, tall, eye.Near, eye.Far);
        (main.Sees, main.Until, main.Frame) = (eye.Sees, eye.ThingsUntil, (eye.Clock.Frame, eye.Clock.RealDelta));
        frame.View = main.View;
        (frame.Right, frame.Up, frame.Ahead) = (new(right * wide, 0), new(up * tall, 0), new(ahead, 2 * tall / finish.Height));
    }

    void Light(Atmosphere air, double seconds, Vector3 origin)
    {
        frame.Eye = new(main.Eye, (float)(seconds % 100000));
        frame.ToSun = new(air.ToSun, air.Dark);
        frame.Sun = new(air.Sun, air.Exposure);
        frame.Sky = new(air.Sky, air.Haze);
        frame.Earth = new(air.Ground, air.Mist);
        frame.Zenith = new(air.Zenith, Math.Max(1, air.MistHeight));
        frame.Middle = new(air.Middle, float.Lerp(.1f, 3.4f, air.Dark));
        frame.Horizon = new(air.Horizon, air.MistLevel - origin.Y - main.Eye.Y);
        frame.Glow = new(air.Glow, air.Dark * 1.5f);
        frame.Weather = new(air.Clouds, air.Wet, air.Rain, 0);
    }

    void Gather(Stage stage, Vector3 origin, Quality quality, float tall)
    {
        brush.Places.Clear();
        foreach (var scenery in stage.Sceneries)
        {
            var place = scenery.Thing.World;
            place.Translation -= origin;
            brush.Places.Add(place);
        }
        foreach (var view in stage.Models) view.IsSeen = false;
        bodies.Begin(stage.Bodies);
        sceneries.Halvings = stage.Settings.MipLimit;
        store.Clear();
        // a telescope sees finer levels of detail; models count theirs for 60 degrees
        float narrow = Math.Max(1, .36f / tall);
        Gather(stage, main, origin, quality with { Detail = quality.Detail * narrow, Props = quality.Props * narrow, Vehicles = quality.Vehicles * .577f / tall });
        foreach (var sight in shadows.Sights) Gather(stage, sight, origin, quality);
    }

    void Gather(Stage stage, Sight sight, Vector3 origin, Quality quality)
    {
        var lamps = beams.Chosen;
        for (int i = 0; i < stage.Sceneries.Count; i++) sceneries.Gather(sight, stage.Sceneries[i], i, brush.Places[i], quality.Detail, quality.Props, lamps);
        models.Gather(sight, stage.Models, origin, quality.Vehicles, lamps);
        bodies.Gather(sight, stage.Bodies, origin, quality.Vehicles, lamps);
        if (!sight.IsShadow) specks.Gather(sight, stage, brush.Places, origin, quality.Detail);
        sight.Put(store);
    }

    void Send()
    {
        gl.BindBuffer(BufferTargetARB.UniformBuffer, constants);
        fixed (Frame* all = &frame) gl.BufferSubData(BufferTargetARB.UniformBuffer, 0, (nuint)sizeof(Frame), all);
        gl.BindBufferBase(BufferTargetARB.UniformBuffer, 0, constants);
    }

    void DrawShadows()
    {
        if (shadows.Sights.Length == 0) return;
        var seen = frame.View;
        gl.Enable(EnableCap.DepthTest);
        gl.DepthMask(true);
        gl.Disable(EnableCap.CullFace);
        gpu.Bind(Programs.Unit("Bones"), store.Texels, TextureTarget.TextureBuffer);
        shadows.Clear();
        for (int i = 0; i < shadows.Sights.Length; i++)
        {
            var sight = shadows.Sights[i];
            frame.View = sight.View;
            Send();
            shadows.Into(i);
            var program = programs.Use("depth", "depth");
            int scenery = -1;
            foreach (var call in sight.Chunks)
            {
                if (call.Scenery != scenery) brush.Place(program, scenery = call.Scenery);
                brush.Draw(call.Mesh);
            }
            program = programs.Use("depth", "depth", Look.Prop);
            for (int k = 0; k < brush.Places.Count; k++)
            {
                brush.Place(program, k);
                foreach (var bucket in sight.Props[k].Standing.Used) brush.Draw(bucket);
            }
            programs.Use("depth", "depth", Look.Part);
            foreach (var bucket in sight.Parts.Used) brush.Draw(bucket);
            if (sight.Bodies.Used.Count > 0) programs.Use("shade", "depth");
            foreach (var bucket in sight.Bodies.Used) brush.Draw(bucket);
        }
        frame.View = seen;
    }
}
