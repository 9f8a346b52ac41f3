using Silk.NET.OpenGL;

namespace Roadmirth.Engine.Desktop;

/// Draws depths alone, as the sun sees them.
sealed class ShadowPass(Gpu gpu, Programs programs, Brush brush, Constants constants)
{
    /// In steps of the map's depth, about half a metre: coarse soil fills shallow cuttings, and railways lay there in the dark.
    const float Sinks = 60;
    /// Metres that are more than that: what has sunk so far below the ground throws no shadow, not even down a bank.
    const float Below = .8f;
    /// In texels: a cliff along which the sun shines had a stripe of its own shadow for each of them.
    const float Grazed = 1.5f;
    readonly GL gl = gpu.Gl;

    /// What begins to throw a shadow comes out of the ground. Share: how much of it is still in there.
    public static Placed Sunk(in Placed thing, Prop prop, float share) => thing with { Position = thing.Position - new Vector3(0, share * (prop.Levels[0].Max.Y * thing.Scale + share * Below), 0) };

    /// Around a hall the land throws no shadows.
    public void Draw(ShadowMaps maps, RoomMap room, Frame frame, bool isIndoors, bool isFine)
    {
        gl.Enable(EnableCap.DepthTest);
        gl.DepthMask(true);
        gl.Disable(EnableCap.CullFace);
        if (maps.Sights.Count > 0) maps.Clear();
        foreach (var sight in maps.Sights)
        {
            maps.Into(sight);
            frame.Ahead.W = maps.Texel(sight);
            Draw(sight, ref frame, isIndoors ? Look.Hall : Look.None, isFine ? Look.Fine : Look.None);
        }
        if (room.Sight is not { } inside) return;
        room.Into();
        Draw(inside, ref frame, Look.None, Look.None);
    }

    void Draw(Sight sight, ref Frame frame, Look land, Look fine)
    {
        frame.View = sight.View;
        constants.Send(frame);
        var (look, scenery) = ((Look)(-1), -1);
        bool sinks = false;
        gl.Enable(EnableCap.PolygonOffsetFill);
        gl.PolygonOffset(Grazed, 0);
        foreach (var call in sight.Chunks)
        {
            if (sinks != (sight.IsCoarse && call.Ground == Ground.Soil)) gl.PolygonOffset(Grazed, (sinks = !sinks) ? Sinks : 0);
            var wanted = land | call.Look & Look.Fading;
            if (wanted != land) wanted |= fine;
            if (wanted != look || call.Scenery != scenery || call.Missing != 0)
            {
                var fading = programs.Use("depth", "depth", look = wanted);
                brush.Place(fading, scenery = call.Scenery);
                if (call.Missing != 0) gl.Uniform1(fading["Missing"], fine != Look.None ? call.Missing : call.Missing * call.Missing * (call.Mesh.Max.Y - call.Mesh.Min.Y + Below));
            }
            brush.Draw(call);
        }
        gl.Disable(EnableCap.PolygonOffsetFill);
        var program = sight.Props.Count > 0 ? programs.Use("depth", "depth", land | fine | Look.Prop) : null;
        for (int i = 0; i < sight.Props.Count && i < brush.Places.Count; i++)
        {
            brush.Place(program!, i);
            foreach (var bucket in sight.Props[i].Standing.Used) brush.Draw(bucket);
        }
        if (sight.Parts.Used.Count > 0) programs.Use("depth", "depth", Look.Part);
        foreach (var bucket in sight.Parts.Used) brush.Draw(bucket);
        if (sight.Bodies.Used.Count > 0) programs.Use("shade", "depth");
        foreach (var bucket in sight.Bodies.Used) brush.Draw(bucket);
    }
}
