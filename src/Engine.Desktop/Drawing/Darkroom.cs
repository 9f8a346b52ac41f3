using Silk.NET.OpenGL;

namespace Roadmirth.Engine.Desktop;

/// Where the world is drawn into, and the steps that turn it into the finished picture.
sealed unsafe class Darkroom(Gpu gpu, Programs programs, Projector projector)
{
    readonly GL gl = gpu.Gl;
    readonly Prints prints = new(gpu);
    readonly Glare glare = new(gpu, programs, projector);
    readonly Print[] occlusion = new Print[2];
    Print scene, composed, smooth, kept, before;
    uint sampled, behind;
    /// Of the samples.
    ClearBufferMask unresolved;
    (int, int, bool, bool, bool, int) made;

    public int Width { get; private set; }
    public int Height { get; private set; }
    public uint Colour => scene.Texture;
    public uint Depth { get; private set; }
    /// Of what lies behind all that makes way: words there are seen through that.
    public uint DepthBehind => isVeiled ? behind : Depth;
    bool isVeiled;
    /// Keeps light as it is until the end; otherwise each pixel is finished at once.
    public bool IsHdr { get; private set; }
    /// Each pixel is the mean of several points.
    public bool IsSampled => sampled != 0;

    /// Than they were, for edges that enlarging will blur.
    const float Steeper = .3f;
    bool hasOcclusion, hasBloom;

    /// Keeps: what the last pictures have in common will be shown. Lively: something moves in it.
    public void Prepare(int width, int height, PictureSettings settings, int samples, bool keeps, bool isLively)
    {
        uint last = (IsHdr ? composed : smooth).Texture;
        float scale = Math.Clamp(settings.Scale, .25f, 2);
        (Width, Height) = (Math.Max(8, (int)(width * scale)), Math.Max(8, (int)(height * scale)));
        (IsHdr, hasBloom, hasOcclusion) = (settings.Effects, settings.Effects && settings.Bloom, settings.Effects && settings.Occlusion);
        if (!settings.SmoothEdges) samples = 1;
        bool isNew = made != (Width, Height, IsHdr, hasBloom, hasOcclusion, samples);
        if (isNew)
        {
            made = (Width, Height, IsHdr, hasBloom, hasOcclusion, samples);
            if (keeps) prints.Spare(last);
            Make(samples);
        }
        if (!keeps) return;
        // amid a picture the driver would first finish all it was given
        if (kept == default)
        {
            kept = prints.New(Width, Height, Texels.Light);
            projector.Begin();
            projector.Put("keep", kept, last);
        }
        if (isNew) gl.DeleteTexture(last);
        if (isLively && before == default) before = prints.New(Width, Height, Texels.Light);
    }

    void Make(int samples)
    {
        prints.Clear();
        kept = before = default;
        behind = 0;
        Depth = prints.Texture(Width, Height, Texels.Depth);
        scene = prints.New(Width, Height, IsHdr ? Texels.Light : Texels.Colour, isSharp: !IsHdr, Depth);
        sampled = samples > 1 ? prints.Sampled(Width, Height, samples, IsHdr) : 0;
        smooth = prints.New(Width, Height, Texels.Colour);
        if (!IsHdr) return;
        composed = prints.New(Width, Height, Texels.Colour);
        if (hasOcclusion) foreach (ref var step in occlusion.AsSpan()) step = prints.New(Width / 2, Height / 2, Texels.Colour);
        if (hasBloom) glare.Make(prints, Width, Height);
    }

    /// Only this part of the picture is drawn; the rest stays as it is.
    public Area? Part
    {
        get;
        set
        {
            field = value;
            if (value is not { } part) { gl.Disable(EnableCap.ScissorTest); return; }
            int left = (int)(part.Left * Width), low = (int)(part.Low * Height), right = (int)MathF.Ceiling(part.Right * Width), high = (int)MathF.Ceiling(part.High * Height);
            gl.Enable(EnableCap.ScissorTest);
            gl.Scissor(left, low, (uint)(right - left), (uint)(high - low));
        }
    }

    public void IntoScene()
    {
        gpu.Into(sampled != 0 ? sampled : scene.Target, Width, Height);
        isVeiled = false;
        unresolved = sampled == 0 ? 0 : ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit;
    }

    /// As the card keeps them, row by row from below.
    public float[] Depths()
    {
        var all = new float[Width * Height];
        gl.BindTexture(TextureTarget.Texture2D, Depth);
        gl.PixelStore(PixelStoreParameter.PackAlignment, 1);
        fixed (float* first = all) gl.GetTexImage(TextureTarget.Texture2D, 0, PixelFormat.DepthComponent, PixelType.Float, first);
        return all;
    }

    /// Something more on top of the resolved picture.
    public void IntoResolved() => gpu.Into(scene.Target, Width, Height);

    /// What is drawn into the scene from now on leaves no contact shadows and, if there are any, hides no words that come over the enlarged picture.
    public void KeepDepth(bool hasWords)
    {
        if (unresolved != 0)
        {
            Resolve(ClearBufferMask.DepthBufferBit);
            gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, sampled);
            return;
        }
        if (!hasWords) return;
        isVeiled = true;
        if (behind == 0) behind = prints.Texture(Width, Height, Texels.Depth);
        gpu.Bind(Programs.Unit("Occlusion"), behind);
        gl.CopyTexSubImage2D(TextureTarget.Texture2D, 0, 0, 0, 0, 0, (uint)Width, (uint)Height);
    }

    /// Samples become pixels.
    public void Resolve()
    {
        if (unresolved != 0) Resolve(unresolved);
    }

    void Resolve(ClearBufferMask what)
    {
        unresolved &= ~what;
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, sampled);
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, scene.Target);
        gpu.Driver.Begin();
        gl.BlitFramebuffer(0, 0, Width, Height, 0, 0, Width, Height, what, BlitFramebufferFilter.Nearest);
        gpu.Driver.End();
    }

    /// Writes the picture into a target of any size, with a flare where the lens looks into the sun. Of several pictures that show the same, the mean.
    /// Where something moves, the newest counts most. Seconds: since the last one.
    public void Show(uint target, int width, int height, Vector4 lens, float cabDepths, bool hasFlare, bool hasSunbeams, float seconds, int pictures, Area? lively)
    {
        projector.Begin();
        var picture = scene;
        var part = Part;
        Part = null;
        if (IsHdr)
        {
            var look = Look.None;
            if (hasOcclusion) { look |= Look.Occlusion; Occlude(lens, cabDepths); }
            if (hasFlare) glare.Dazzle(scene, seconds);
            if (hasBloom) { look |= Look.Bloom; glare.Spread(scene, hasShafts: hasFlare, hasSunbeams ? Depth : 0, new(lens.X, lens.Y, cabDepths, 0)); }
            if (hasOcclusion) gpu.Bind(Programs.Unit("Occlusion"), occlusion[1].Texture);
            if (hasBloom) gpu.Bind(Programs.Unit("Bloom"), glare.Texture);
            projector.Put("compose", composed, scene.Texture, look: look);
            if (hasFlare) glare.Flare();
            picture = composed;
        }
        if (pictures > 0)
        {
            picture = Keep(picture, 1f / pictures, part, lively);
            Part = null;
        }
        Finish(new(0, target, width, height), picture.Texture, isSmooth: pictures < 4);
    }

    /// What was kept, while nothing moves.
    public void ShowAgain(uint target, int width, int height)
    {
        projector.Begin();
        Finish(new(0, target, width, height), kept.Texture, isSmooth: false);
    }

    void Finish(Print shown, uint picture, bool isSmooth)
    {
        if (!IsHdr)
        {
            if (isSmooth) projector.Put("edges", smooth, picture, new(1));
            projector.Put("stretch", shown, isSmooth ? smooth.Texture : picture, new(Width, Height, isSmooth ? 1 : 0, 0));
            return;
        }
        bool fits = (Width, Height) == (shown.Width, shown.Height);
        projector.Put("edges", fits ? shown : smooth, picture, new(isSmooth ? 1 : 0, fits ? 0 : Steeper, 0, 0), Look.Hdr);
        if (!fits) projector.Put("final", shown, smooth.Texture, new(1f / Width, 1f / Height, 0, 0));
    }

    Print Keep(Print picture, float share, Area? part, Area? lively)
    {
        const float newest = .14f;
        if (lively is { } moving)
        {
            Part = moving;
            projector.Put("keep", before, kept.Texture);
        }
        Part = part;
        if (lively == null || part != lively)
        {
            gl.Enable(EnableCap.Blend);
            gl.BlendColor(0, 0, 0, share);
            gl.BlendFunc(BlendingFactor.ConstantAlpha, BlendingFactor.OneMinusConstantAlpha);
            projector.Put("keep", kept, picture.Texture);
            gl.Disable(EnableCap.Blend);
        }
        if (lively == null) return kept;
        Part = lively;
        gpu.Bind(Programs.Unit("Occlusion"), before.Texture);
        projector.Put("follow", kept, picture.Texture, new(Math.Max(share, newest)));
        return kept;
    }

    void Occlude(Vector4 lens, float cabDepths)
    {
        var program = programs.Use("full", "occlusion");
        gl.Uniform4(program["Lens"], 1, (float*)&lens);
        projector.Put("occlusion", occlusion[0], Depth, new(1f / Width, 1f / Height, 1.1f, cabDepths));
        projector.Put("blur", occlusion[1], occlusion[0].Texture, new(2f / Width, 2f / Height, 0, 0));
    }
}
