using Silk.NET.OpenGL;

namespace Roadmirth.Engine.Desktop;

/// This part draws one kind of things at a time: models, bodies, plants, decals, plates, the land's pieces.
sealed partial class WorldPass
{
    /// Solid things, or only those that are glass, fade or make way.
    void DrawParts(Buckets<Part> parts, Stage stage, Look kind)
    {
        var look = (Look)(-1);
        uint picture = 0;
        foreach (var bucket in parts.Used)
        {
            if ((bucket.Look & (Look.Glass | Look.Fading | Look.Thin | Look.Going)) != kind) continue;
            if (bucket.Look != look) programs.Use("part", "part", common | (look = bucket.Look));
            uint wanted = bucket.Picture is { } painted ? pictures.Get(painted, stage.Settings.MipLimit) : white;
            if (wanted != picture) gpu.Bind(Programs.Unit("Picture"), picture = wanted);
            brush.Draw(bucket);
        }
    }

    void DrawBodies(Buckets<int> bodies)
    {
        var look = (Look)(-1);
        foreach (var bucket in bodies.Used)
        {
            if (bucket.Look != look) programs.Use("body", "body", common | (look = bucket.Look));
            brush.Draw(bucket);
        }
    }

    void DrawProps(Buckets<Placed> buckets, int scenery, Look kind = Look.None)
    {
        var look = (Look)(-1);
        foreach (var bucket in buckets.Used)
        {
            if ((bucket.Look & (Look.Fading | Look.Thin | Look.Going)) != kind) continue;
            if (bucket.Look != look) brush.Place(programs.Use("scenery", "scenery", common | (look = bucket.Look)), scenery);
            brush.Draw(bucket);
        }
    }

    /// What gives way to another level of detail keeps its place among the rest: over all of them, flowers would come out of those that hide them.
    void DrawSmall(Buckets<Placed> buckets, int scenery)
    {
        var look = (Look)(-1);
        foreach (var bucket in buckets.Used)
        {
            if (bucket.Look != look)
            {
                brush.Place(programs.Use("scenery", "scenery", common | (look = bucket.Look)), scenery);
                if (look.HasFlag(Look.Fading)) gl.Enable(EnableCap.Blend);
                else gl.Disable(EnableCap.Blend);
            }
            brush.Draw(bucket);
        }
    }

    void DrawDecals(Layer<Lying> decals)
    {
        if (decals.Count == 0) return;
        gl.Enable(EnableCap.Blend);
        gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        gl.Enable(EnableCap.PolygonOffsetFill);
        gl.PolygonOffset(-2, -120);
        brush.Draw(decals, programs.Use("decal", "decal", common));
        gl.Disable(EnableCap.PolygonOffsetFill);
        gl.Disable(EnableCap.Blend);
    }

    void DrawPlates(List<PlateLayer> layers, Look look = Look.None, bool isFilm = false)
    {
        if (layers.Count == 0) return;
        gl.Enable(EnableCap.Blend);
        gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        gl.Enable(EnableCap.CullFace);
        gl.Enable(EnableCap.PolygonOffsetFill);
        gl.PolygonOffset(-1, -20);
        gl.DepthMask(!isFilm); // water runs over it
        var program = programs.Use("plate", "plate", common | look);
        foreach (var plates in layers)
        {
            if (plates.Count == 0) continue;
            gpu.Bind(Programs.Unit("Picture"), plates.Sheet);
            brush.Draw(plates, program);
        }
        gl.Disable(EnableCap.PolygonOffsetFill);
        gl.Disable(EnableCap.Blend);
    }

    void DrawChunks(Sight sight, Stage stage, Ground layer, Look changes = Look.None)
    {
        // far ground is coarse; what lies on it must win
        float pull = layer switch { Ground.Yard => -30, Ground.Road => -60, Ground.Repairs => -75, Ground.Marks => -90, _ => 0 };
        if (pull != 0)
        {
            if (changes != Look.None) pull += changes == Look.Fading ? -7 : 7; // of two levels with the same faces one lies above, but below the next layer
            gl.Enable(EnableCap.PolygonOffsetFill);
            gl.PolygonOffset(pull / 60, pull);
        }
        var kind = layer switch
        {
            Ground.Soil => Look.Ground | Look.Soil,
            Ground.Road or Ground.Repairs or Ground.Marks or Ground.Yard => Look.Ground | Look.Road,
            Ground.Hall => Look.Own,
            Ground.Polished => Look.Ground | Look.Road | Look.Wet | Look.Own | Look.Polished,
            Ground.Water => Look.Ground,
            _ => Look.None,
        };
        if (IsWet(stage) && kind.HasFlag(Look.Road)) kind |= Look.Wet;
        var (look, scenery) = ((Look)(-1), -1);
        foreach (var call in sight.Chunks)
        {
            if (call.Ground != layer || (call.Look & (Look.Fading | Look.Going)) != changes) continue;
            var wanted = common | kind | call.Look;
            if (wanted != look || call.Scenery != scenery || call.Missing != 0)
            {
                (look, scenery) = (wanted, call.Scenery);
                string shader = layer switch { Ground.Water => "water", Ground.Fall => "fall", _ => "scenery" };
                var program = programs.Use(shader, shader, look);
                brush.Place(program, scenery);
                if (call.Missing != 0) gl.Uniform1(program["Missing"], call.Missing);
                if (layer == Ground.Water) shore.Tell(program, gl);
                if (wanted.HasFlag(Look.Wet | Look.Road))
                {
                    gl.Uniform1(program["IsYard"], layer == Ground.Yard ? 1 : 0); // a shader of its own would take three megabytes of a weak computer, and there would be five
                    street.Tell(program, gl);
                }
                if (layer == Ground.Soil) Map(program, stage.Sceneries[scenery], stage.Settings.MipLimit);
                if (kind.HasFlag(Look.Road)) gpu.Bind(Programs.Unit("Wear"), stage.Sceneries[scenery].Wear is { } wear ? pictures.Get(wear, stage.Settings.MipLimit, repeats: true) : good);
            }
            brush.Draw(call);
        }
        if (pull != 0) gl.Disable(EnableCap.PolygonOffsetFill);
    }

    public static bool IsWet(Stage stage) => Math.Max(stage.Air.Sheen, stage.Air.Puddles) > .02f;

    void Map(Program program, Scenery scenery, int halvings)
    {
        gpu.Bind(Programs.Unit("Map"), scenery.Map is { } map ? pictures.Get(map, halvings) : plain);
        gl.Uniform1(program["MapWide"], scenery.MapWide);
    }
}
