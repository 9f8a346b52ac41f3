using Silk.NET.OpenGL;

namespace Roadmirth.Engine.Desktop;

/// Draws what one view has gathered: solid things, ground by layer, sky, then all that one sees through.
sealed class WorldPass(Gpu gpu, Programs programs, Brush brush, Finish finish, Pictures pictures, Store store)
{
    static readonly Ground[] layers = [Ground.Solid, Ground.Soil, Ground.Yard, Ground.Road, Ground.Repairs, Ground.Marks, Ground.Water];
    readonly GL gl = gpu.Gl;
    readonly uint plain = gpu.Plain();
    Look common;

    /// The target is bound and the frame's constants are sent.
    public void Draw(Sight sight, Stage stage, bool isFine, bool isHdr)
    {
        common = (isFine ? Look.Fine : 0) | (isHdr ? Look.Hdr : 0);
        gpu.Bind(Programs.Unit("Bones"), store.Texels, TextureTarget.TextureBuffer);
        gl.Enable(EnableCap.DepthTest);
        gl.Enable(EnableCap.CullFace);
        gl.DepthMask(true);
        gl.Clear(ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit);
        DrawParts(sight, isGlass: false);
        DrawBodies(sight);
        for (int i = 0; i < brush.Places.Count; i++) DrawProps(sight.Props[i].Standing, i);
        foreach (var layer in layers) DrawChunks(sight, stage, layer);

        gl.DepthMask(false);
        gl.Disable(EnableCap.CullFace);
        programs.Use("full", "sky", common);
        finish.Full();
        gl.Enable(EnableCap.Blend);
        gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        DrawPlates(sight);
        // blades of grass are single triangles, and would smear contact shadows if they left depth behind
        gl.Disable(EnableCap.Blend);
        for (int i = 0; i < brush.Places.Count; i++) DrawProps(sight.Props[i].Small, i);
        gl.Enable(EnableCap.Blend);
        if (sight.Wires.Count > 0) programs.Use("wire", "wire", common);
        brush.Draw(sight.Wires, 18);
        DrawParts(sight, isGlass: true);
        if (sight.Specks.Count > 0) programs.Use("speck", "speck", common);
        brush.Draw(sight.Specks, 4);
        gl.Disable(EnableCap.Blend);
        gl.DepthMask(true);
    }

    void DrawParts(Sight sight, bool isGlass)
    {
        var look = (Look)(-1);
        foreach (var bucket in sight.Parts.Used)
        {
            if (bucket.Look.HasFlag(Look.Glass) != isGlass) continue;
            if (bucket.Look != look) programs.Use("part", "part", common | (look = bucket.Look));
            brush.Draw(bucket);
        }
    }

    void DrawBodies(Sight sight)
    {
        var look = (Look)(-1);
        foreach (var bucket in sight.Bodies.Used)
        {
            if (bucket.Look != look) programs.Use("body", "body", common | (look = bucket.Look));
            brush.Draw(bucket);
        }
    }

    void DrawProps(Buckets<Placed> buckets, int scenery)
    {
        var look = (Look)(-1);
        foreach (var bucket in buckets.Used)
        {
            if (bucket.Look != look) brush.Place(programs.Use("scenery", "scenery", common | (look = bucket.Look)), scenery);
            brush.Draw(bucket);
        }
    }

    void DrawPlates(Sight sight)
    {
        if (sight.Plates.Count == 0) return;
        gl.Enable(EnableCap.CullFace);
        gl.Enable(EnableCap.PolygonOffsetFill);
        gl.PolygonOffset(-1, -20);
        programs.Use("plate", "plate", common);
        foreach (var plates in sight.Plates)
        {
            if (plates.Count == 0) continue;
            gpu.Bind(Programs.Unit("Picture"), plates.Sheet);
            brush.Draw(plates, 4);
        }
        gl.Disable(EnableCap.PolygonOffsetFill);
        gl.Disable(EnableCap.CullFace);
    }

    void DrawChunks(Sight sight, Stage stage, Ground layer)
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
            Ground.Water => Look.Ground,
            _ => Look.None,
        };
        var (look, scenery) = ((Look)(-1), -1);
        foreach (var call in sight.Chunks)
        {
            if (call.Ground != layer) continue;
            var wanted = common | kind | (call.IsLamped ? Look.Lamped : 0) | (call.Missing != 0 ? Look.Fading : 0);
            if (wanted != look || call.Scenery != scenery || call.Missing != 0)
            {
                (look, scenery) = (wanted, call.Scenery);
                var program = programs.Use("scenery", layer == Ground.Water ? "water" : "scenery", look);
                brush.Place(program, scenery);
                if (call.Missing != 0) gl.Uniform1(program["Missing"], call.Missing);
                if (layer == Ground.Soil) Map(program, stage.Sceneries[scenery], stage.Settings.MipLimit);
            }
            brush.Draw(call.Mesh);
        }
        gl.Disable(EnableCap.PolygonOffsetFill);
    }

    void Map(Program program, Scenery scenery, int halvings)
    {
        gpu.Bind(Programs.Unit("Map"), scenery.Map is { } map ? pictures.Get(map, halvings) : plain);
        gl.Uniform1(program["MapWide"], scenery.MapWide);
    }
}
