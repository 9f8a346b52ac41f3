using System.Diagnostics;
using Silk.NET.OpenGL;

namespace Roadmirth.Engine.Desktop;

/// What the last picture cost.
public record struct PictureCosts(int Triangles, int Draws, int Instances, double CollectMs, double SubmitMs);

/// Draws a stage as its eye sees it. Everything is gathered first, by view, then uploaded at once, then drawn:
/// shadows, solid things, ground by layer, sky, and what one sees through.
public sealed unsafe class Painter
{
    static readonly Ground[] layers = [Ground.Solid, Ground.Soil, Ground.Yard, Ground.Road, Ground.Repairs, Ground.Marks, Ground.Water];
    readonly GL gl;
    readonly Gpu gpu;
    readonly Programs programs;
    readonly Meshes meshes;
    readonly Pictures pictures;
    readonly Store store;
    readonly ShadowMaps shadows;
    readonly Finish finish;
    readonly SceneryGatherer sceneries = new();
    readonly ModelGatherer models = new();
    readonly Sight main = new();
    readonly uint constants, grain, plain;
    readonly List<Matrix4x4> places = [];
    readonly List<(Vector3 At, float Reach)> lamps = [];
    Frame frame;
    int triangles, draws, instances;

    public PictureCosts Costs { get; private set; }

    public Painter(GL gl)
    {
        this.gl = gl;
        gpu = new(gl);
        programs = new(gl);
        meshes = new(gl);
        pictures = new(gpu);
        store = new(gl);
        shadows = new(gpu);
        finish = new(gpu, programs);
        constants = gl.GenBuffer();
        gl.BindBuffer(BufferTargetARB.UniformBuffer, constants);
        gl.BufferData(BufferTargetARB.UniformBuffer, (nuint)sizeof(Frame), null, BufferUsageARB.DynamicDraw);
        fixed (byte* noise = Grain.Picture()) grain = gpu.Texture(Grain.Size, Grain.Size, Texels.Pair, noise, repeats: true, hasMips: true);
        uint nothing = 0;
        plain = gpu.Texture(1, 1, Texels.Colour, &nothing);
    }

    public void Draw(Stage stage, int width, int height, uint target)
    {
        if (stage.Eye is not { } eye) return;
        long start = Stopwatch.GetTimestamp();
        (triangles, draws, instances) = (0, 0, 0);
        var settings = stage.Settings;
        var quality = Quality.Of(settings.Preset);
        var origin = eye.Thing.WorldPosition;
        finish.Prepare(width, height, settings);
        float tall = MathF.Tan(Math.Clamp(eye.FieldOfView, 1, 170) * MathF.PI / 360), wide = tall * width / height;
        Aim(eye, wide, tall, origin);
        Light(stage.Air, (float)(eye.Clock.Now % 100000), origin);
        shadows.Aim(ref frame, settings, main.Eye, eye.Thing.Forward, wide, tall);
        Gather(stage, origin, quality, tall);
        double collected = Stopwatch.GetElapsedTime(start).TotalMilliseconds;

        meshes.Tidy();
        store.Upload();
        programs.Maps = shadows.Sights.Length;
        gl.FrontFace(FrontFaceDirection.CW);        // the game's space is left-handed: see Space
        gl.DepthFunc(DepthFunction.Lequal);
        gl.Disable(EnableCap.Blend);
        gl.Enable(EnableCap.DepthTest);
        gl.DepthMask(true);
        DrawShadows();
        DrawWorld(stage, quality);
        finish.Show(target, width, height, settings, new(eye.Near, eye.Far, wide, tall));
        Costs = new(triangles, draws, instances, collected, Stopwatch.GetElapsedTime(start).TotalMilliseconds - collected);
    }

    void Aim(Camera eye, float wide, float tall, Vector3 origin)
    {
        var turn = eye.Thing.WorldRotation;
        Vector3 ahead = Vector3.Transform(Vector3.UnitZ, turn), up = Vector3.Transform(Vector3.UnitY, turn), right = Vector3.Transform(Vector3.UnitX, turn);
        main.Clear();
        main.Eye = eye.Thing.WorldPosition - origin;
        main.View = Space.View(main.Eye, ahead, up) * Space.Perspective(wide, tall, eye.Near, eye.Far);
        (main.Sees, main.Until) = (eye.Sees, eye.ThingsUntil);
        frame.View = main.View;
        (frame.Right, frame.Up, frame.Ahead) = (new(right * wide, 0), new(up * tall, 0), new(ahead, 2 * tall / finish.Height));
    }

    void Light(Atmosphere air, float seconds, Vector3 origin)
    {
        frame.Eye = new(main.Eye, seconds);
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
        places.Clear();
        foreach (var scenery in stage.Sceneries)
        {
            var place = scenery.Thing.World;
            place.Translation -= origin;
            places.Add(place);
        }
        foreach (var view in stage.Models) view.IsSeen = false;
        store.Clear();
        // a telescope sees finer levels of detail; models count theirs for 60 degrees
        float narrow = Math.Max(1, .36f / tall);
        Gather(stage, main, origin, quality with { Detail = quality.Detail * narrow, Props = quality.Props * narrow, Vehicles = quality.Vehicles * .577f / tall });
        foreach (var sight in shadows.Sights) Gather(stage, sight, origin, quality);
    }

    void Gather(Stage stage, Sight sight, Vector3 origin, Quality quality)
    {
        for (int i = 0; i < stage.Sceneries.Count; i++) sceneries.Gather(sight, stage.Sceneries[i], i, places[i], quality.Detail, quality.Props, lamps);
        models.Gather(sight, stage.Models, origin, quality.Vehicles, lamps);
        store.Add(sight.Parts);
        foreach (var props in sight.Props)
        {
            store.Add(props.Standing);
            store.Add(props.Small);
        }
    }

    void Send()
    {
        gl.BindBuffer(BufferTargetARB.UniformBuffer, constants);
        fixed (Frame* all = &frame) gl.BufferSubData(BufferTargetARB.UniformBuffer, 0, (nuint)sizeof(Frame), all);
        gl.BindBufferBase(BufferTargetARB.UniformBuffer, 0, constants);
    }

    void DrawShadows()
    {
        var sights = shadows.Sights;
        if (sights.Length == 0) return;
        var seen = frame.View;
        gl.Disable(EnableCap.CullFace);
        shadows.Clear();
        for (int i = 0; i < sights.Length; i++)
        {
            var sight = sights[i];
            frame.View = sight.View;
            Send();
            shadows.Into(i);
            var program = programs.Use("depth", "depth");
            int scenery = -1;
            foreach (var call in sight.Chunks)
            {
                if (call.Scenery != scenery) Place(program, scenery = call.Scenery);
                Draw(call.Mesh);
            }
            program = programs.Use("depth", "depth", Look.Prop);
            for (int k = 0; k < sight.Props.Count && k < places.Count; k++)
            {
                Place(program, k);
                foreach (var bucket in sight.Props[k].Standing.Used) Draw(bucket);
            }
            programs.Use("depth", "depth", Look.Part);
            foreach (var bucket in sight.Parts.Used) Draw(bucket);
        }
        frame.View = seen;
    }

    void DrawWorld(Stage stage, Quality quality)
    {
        Send();
        gpu.Bind(Programs.Unit("Depths"), shadows.Texture);
        gpu.Bind(Programs.Unit("Grain"), grain);
        finish.IntoScene();
        gl.Enable(EnableCap.CullFace);
        gl.Clear(ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit);
        var common = (quality.IsFine ? Look.Fine : 0) | (finish.IsHdr ? Look.Hdr : 0);

        DrawParts(common, isGlass: false);
        for (int i = 0; i < places.Count; i++) DrawProps(main.Props[i].Standing, i, common);
        DrawChunks(stage, common);

        gl.DepthMask(false);
        gl.Disable(EnableCap.CullFace);
        programs.Use("full", "sky", common);
        finish.Full();
        // blades of grass are single triangles, and would smear contact shadows if they left depth behind
        for (int i = 0; i < places.Count; i++) DrawProps(main.Props[i].Small, i, common);
        gl.Enable(EnableCap.Blend);
        gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        DrawParts(common, isGlass: true);
        gl.Disable(EnableCap.Blend);
        gl.DepthMask(true);
    }

    void DrawParts(Look common, bool isGlass)
    {
        var look = (Look)(-1);
        foreach (var bucket in main.Parts.Used)
        {
            if (bucket.Look.HasFlag(Look.Glass) != isGlass) continue;
            if (bucket.Look != look) programs.Use("part", "part", common | (look = bucket.Look));
            Draw(bucket);
        }
    }

    void DrawProps(Buckets<Placed> buckets, int scenery, Look common)
    {
        var look = (Look)(-1);
        foreach (var bucket in buckets.Used)
        {
            if (bucket.Look != look) Place(programs.Use("scenery", "scenery", common | (look = bucket.Look)), scenery);
            Draw(bucket);
        }
    }

    void DrawChunks(Stage stage, Look common)
    {
        foreach (var layer in layers)
        {
            // far ground is coarse; what lies on it must win
            float pull = layer switch { Ground.Yard => -30, Ground.Road => -60, Ground.Repairs => -75, Ground.Marks => -90, _ => 0 };
            if (pull != 0) gl.Enable(EnableCap.PolygonOffsetFill);
            gl.PolygonOffset(pull / 60, pull);
            var kind = layer switch
            {
                Ground.Soil => Look.Ground | Look.Soil,
                Ground.Yard or Ground.Road or Ground.Repairs => Look.Ground | Look.Road,
                Ground.Marks => Look.Ground | Look.Marks,
                _ => Look.None,
            };
            Program? program = null;
            var (look, scenery) = (Look.None, -1);
            foreach (var call in main.Chunks)
            {
                if (call.Ground != layer) continue;
                var wanted = common | kind | (call.IsLamped ? Look.Lamped : 0);
                if (program == null || wanted != look || call.Scenery != scenery)
                {
                    (look, scenery) = (wanted, call.Scenery);
                    program = programs.Use("scenery", "scenery", look);
                    Place(program, scenery);
                    if (layer == Ground.Soil)
                    {
                        var from = stage.Sceneries[scenery];
                        gpu.Bind(Programs.Unit("Map"), from.Map is { } map ? pictures.Get(map, stage.Settings.MipLimit) : plain);
                        gl.Uniform1(program["MapWide"], from.MapWide);
                    }
                }
                Draw(call.Mesh);
            }
            gl.Disable(EnableCap.PolygonOffsetFill);
        }
    }

    void Place(Program program, int scenery)
    {
        var m = places[scenery];
        var rows = stackalloc Vector4[] { new(m.M11, m.M21, m.M31, m.M41), new(m.M12, m.M22, m.M32, m.M42), new(m.M13, m.M23, m.M33, m.M43) };
        gl.Uniform4(program["Rows"], 3, (float*)rows);
    }

    void Draw(Mesh mesh)
    {
        if (meshes.Get(mesh) is not { } copy) return;
        gl.BindVertexArray(copy.Array);
        gl.DrawElements(PrimitiveType.Triangles, (uint)copy.Corners, DrawElementsType.UnsignedInt, null);
        draws++;
        triangles += copy.Corners / 3;
    }

    void Draw<T>(Bucket<T> bucket) where T : unmanaged
    {
        if (bucket.Count == 0 || meshes.Get(bucket.Mesh) is not { } copy) return;
        store.Feed<T>(copy, bucket.At);
        gl.DrawElementsInstanced(PrimitiveType.Triangles, (uint)copy.Corners, DrawElementsType.UnsignedInt, null, (uint)bucket.Count);
        draws++;
        instances += bucket.Count;
        triangles += copy.Corners / 3 * bucket.Count;
    }
}
