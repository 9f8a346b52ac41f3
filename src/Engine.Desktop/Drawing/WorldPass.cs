using Silk.NET.OpenGL;

namespace Roadmirth.Engine.Desktop;

/// Draws what one view has gathered: solid things, ground by layer, sky, then all that one sees through.
sealed partial class WorldPass(Gpu gpu, Programs programs, Brush brush, Projector projector, Darkroom darkroom, Pictures pictures, Constants constants)
{
    /// What lies above comes first: whatever it hides costs nothing.
    static readonly Ground[] layers = [Ground.Hall, Ground.Polished, Ground.Solid, Ground.Marks, Ground.Repairs, Ground.Road, Ground.Yard, Ground.Soil, Ground.Water];
    /// What lies flat on the land, from below.
    static readonly Ground[] lying = [Ground.Yard, Ground.Road, Ground.Repairs, Ground.Marks];
    readonly GL gl = gpu.Gl;
    readonly uint plain = gpu.Plain(), good = gpu.Plain(0xFF808080), white = gpu.Plain(0xFFFFFFFF);
    readonly MirroredLamps shore = new(static scenery => scenery.Mirrored, reach: 1500, strength: 1100, near: 400), street = new(static scenery => scenery.Halos, reach: 170, strength: 2600, near: 2600);
    Look common;
    /// Mirrors are plain, but show the sky that one sees.
    public bool HasFineSky { get; set; }
    /// So many clouds begin to close the sky.
    const float Closing = .62f;

    /// Into the target that is bound.
    public void Draw(Take take, Stage stage, bool isFine, bool isHdr)
    {
        var sight = take.Sight;
        common = (isFine ? Look.Fine : 0) | (isHdr ? Look.Hdr : 0) | (stage.Hall != null ? Look.Hall : 0) | (stage.Air.Dark > 0 ? Look.Night : 0);
        gl.Enable(EnableCap.DepthTest);
        gl.Enable(EnableCap.CullFace);
        gl.DepthMask(true);
        gpu.Clear(ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit);
        shore.Choose(stage, brush.Places, sight, sight.Chunks.Exists(static chunk => chunk.Ground == Ground.Water));
        street.Choose(stage, brush.Places, sight, IsWet(stage));
        HasCab = sight.Inside.Used.Count > 0 || sight.InsidePlates.Exists(static plates => plates.Count > 0);
        if (HasCab) DrawCab(take, stage, isGlass: false);
        constants.Send(take.Frame);
        bool isLandFirst = gpu.IsSoftware && !isFine;
        if (isLandFirst)
        {
            DrawLand(sight, stage);
            brush.HandOver();
        }
        DrawParts(sight.Parts, stage, Look.None);
        DrawBodies(sight.Bodies);
        for (int i = 0; i < brush.Places.Count; i++) DrawProps(sight.Props[i].Standing, i);
        if (!isLandFirst) DrawLand(sight, stage);
        DrawRails(sight.Rails);
        DrawFading(sight, stage);
        DrawPlates(sight.Plates);
        if (!take.IsEnlarged) DrawPlates(sight.Words);
        gl.DepthMask(false);
        gl.Disable(EnableCap.CullFace);
        DrawDecals(sight.Decals);
        // blades of grass are single triangles, and would smear contact shadows if they left depth behind
        gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        for (int i = 0; i < brush.Places.Count; i++) DrawSmall(sight.Props[i].Small, i);
        gl.Enable(EnableCap.Blend);
        DrawChunks(sight, stage, Ground.Fall);
        if (sight.Wires.Count > 0) brush.Draw(sight.Wires, programs.Use("wire", "wire", common), corners: 18);
        DrawParts(sight.Parts, stage, Look.Glass);
        if (sight.Specks.Count > 0) brush.Draw(sight.Specks, programs.Use("speck", "speck", common));
        DrawThin(take, stage);
        if (HasCab) DrawCab(take, stage, isGlass: true);
        gl.Disable(EnableCap.Blend);
        gl.DepthMask(true);
    }

    /// What fills the picture. On weak computers without a graphics card it comes first: other cores colour it while ours still looks for the
    /// corners of all that stands on it. Finer ground is so dear that none of it is coloured where something hides it.
    void DrawLand(Sight sight, Stage stage)
    {
        foreach (var layer in layers) DrawChunks(sight, stage, layer);
        Shift(Look.Going);
        DrawChunks(sight, stage, Ground.Solid, Look.Going);
        gl.Disable(EnableCap.PolygonOffsetFill);
        gl.DepthMask(false);
        gl.Disable(EnableCap.CullFace);
        programs.Use("full", "sky", common | (HasFineSky ? Look.Fine : 0) | (HasFineSky && (stage.Hall != null || stage.Air.Clouds > Closing) ? Look.Closed : 0));
        projector.Full();
        gl.Enable(EnableCap.CullFace);
        gl.DepthMask(true);
    }

    /// Over the finished world, and behind what stands before them.
    public void DrawSigns(Take take, Stage stage)
    {
        if (take.Sight.Signs.Used.Count == 0) return;
        constants.Send(take.Frame);
        gl.Enable(EnableCap.DepthTest);
        gl.Enable(EnableCap.CullFace);
        DrawParts(take.Sight.Signs, stage, Look.None);
    }

    /// Rain on the windows, over the finished world.
    public void DrawDrops(Take take, uint last)
    {
        if (take.Sight.Drops.Count == 0) return;
        LookFromCab(take);
        gl.Enable(EnableCap.DepthTest);
        gl.Disable(EnableCap.CullFace);
        gl.DepthMask(false);
        gl.Enable(EnableCap.Blend);
        gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        gpu.Bind(Programs.Unit("Last"), last);
        brush.Draw(take.Sight.Drops, programs.Use("drop", "drop", common));
        gl.Disable(EnableCap.Blend);
        gl.DepthMask(true);
    }

    /// What is read, on the picture that was enlarged, and as fine as that is: signs, and once more what is in the cab.
    public void DrawReadings(Take take, Vector2 enlarged)
    {
        gpu.Bind(Programs.Unit("Occlusion"), darkroom.DepthBehind);
        var program = programs.Use("plate", "plate", common | Look.Inside);
        gl.Uniform2(program["Enlarged"], enlarged.X, enlarged.Y);
        constants.Send(take.Frame);
        gl.DepthRange(HasCab ? Take.CabDepths : 0, 1);
        DrawPlates(take.Sight.Words, Look.Inside);
        if (HasCab && take.Sight.Readings.Exists(static plates => plates.Count > 0))
        {
            LookFromCab(take);
            DrawPlates(take.Sight.Readings, Look.Inside);
        }
        gl.Disable(EnableCap.CullFace);
        gl.DepthRange(0, 1);
    }

    /// The last picture had a cab in front, in its own slice of the depths.
    public bool HasCab { get; private set; }

    void DrawCab(Take take, Stage stage, bool isGlass)
    {
        LookFromCab(take);
        gl.Enable(EnableCap.CullFace);
        DrawParts(take.Sight.Inside, stage, isGlass ? Look.Glass : Look.None);
        if (!isGlass)
        {
            gl.DepthMask(false);
            gl.Disable(EnableCap.CullFace);
            DrawDecals(take.Sight.InsideDecals);
            gl.Enable(EnableCap.CullFace);
            gl.DepthMask(true);
            DrawBodies(take.Sight.InsideBodies);
            DrawPlates(take.Sight.InsidePlates);
        }
        else DrawPlates(take.Sight.Films, isFilm: true);
        gl.DepthRange(Take.CabDepths, 1);
    }

    /// What hangs on the cab has its own view, and its own slice of the depths.
    void LookFromCab(Take take)
    {
        var seen = take.Frame.View;
        take.Frame.View = take.CabView;
        constants.Send(take.Frame);
        take.Frame.View = seen;
        gl.DepthRange(0, Take.CabDepths);
    }

    /// Before the mesh that comes in their place: that hides them while one still sees through it. They leave depth, or the grass behind would cover them.
    void DrawRails(Layer<Hanging> rails)
    {
        if (rails.Count == 0) return;
        gl.Disable(EnableCap.CullFace);
        gl.Enable(EnableCap.Blend);
        gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        brush.Draw(rails, programs.Use("rail", "wire", common));
        gl.Disable(EnableCap.Blend);
        gl.Enable(EnableCap.CullFace);
    }

    /// What gives way to another level of detail, or comes over it: one of both is always whole.
    void DrawFading(Sight sight, Stage stage)
    {
        gl.Enable(EnableCap.Blend);
        gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        foreach (var kind in (ReadOnlySpan<Look>)[Look.Fading, Look.Fading | Look.Going])
        {
            gl.DepthMask(false);
            Shift(kind);
            DrawChunks(sight, stage, Ground.Soil, kind); // any nearer than it is, it would hide the feet of grass
            foreach (var layer in lying) DrawChunks(sight, stage, layer, kind);
            Shift(kind);
            foreach (bool isSeen in depthFirst)
            {
                Write(isSeen);
                if (kind == Look.Fading) gl.Disable(EnableCap.PolygonOffsetFill); // of walls the old level is shifted back: any nearer, the new one would hide what is written on it
                DrawChunks(sight, stage, Ground.Solid, kind);
                Shift(kind);
                DrawParts(sight.Parts, stage, kind);
                for (int i = 0; i < brush.Places.Count; i++) DrawProps(sight.Props[i].Standing, i, kind);
            }
        }
        gl.Disable(EnableCap.PolygonOffsetFill);
        gl.Disable(EnableCap.Blend);
        gl.DepthMask(true);
    }

    /// Where both levels have the same faces the new one covers the old. Both are shifted by as much: so what was covered stays hidden,
    /// and what stands out of the new one fades. Any more, and hidden faces that are seen edge-on would come through as dashes, and letters on
    /// far walls would sink into them.
    void Shift(Look kind)
    {
        gl.Enable(EnableCap.PolygonOffsetFill);
        int back = kind == Look.Fading ? -1 : 1;
        gl.PolygonOffset(back * .05f, back * 4);
    }

    void Write(bool isSeen)
    {
        gl.ColorMask(isSeen, isSeen, isSeen, isSeen);
        gl.DepthMask(!isSeen);
    }

    /// What makes way. It comes last: wires, glass and smoke are seen through it.
    void DrawThin(Take take, Stage stage)
    {
        var sight = take.Sight;
        if (!sight.Parts.Used.Exists(isThin) && !sight.Props.Exists(static props => props.Standing.Used.Exists(isThinProp))) return;
        darkroom.KeepDepth(hasWords: take.IsEnlarged && sight.Words.Exists(static plates => plates.Count > 0));
        gl.Enable(EnableCap.CullFace);
        foreach (bool isSeen in depthFirst)
        {
            Write(isSeen);
            DrawParts(sight.Parts, stage, Look.Fading | Look.Thin);
            for (int i = 0; i < brush.Places.Count; i++) DrawProps(sight.Props[i].Standing, i, Look.Fading | Look.Thin);
        }
        gl.Disable(EnableCap.CullFace);
    }

    /// Whether it is seen. Of what one sees through, the depth comes first: so its far side isn't seen through its near one.
    static readonly bool[] depthFirst = [false, true];
    static readonly Predicate<Bucket<Part>> isThin = static bucket => bucket.Look.HasFlag(Look.Thin);
    static readonly Predicate<Bucket<Placed>> isThinProp = static bucket => bucket.Look.HasFlag(Look.Thin);
}
