using Silk.NET.OpenGL;

namespace Roadmirth.Engine.Desktop;

/// Where the world is drawn into, and the steps that turn it into the finished picture.
sealed unsafe class Darkroom(Gpu gpu, Programs programs)
{
    const int Glares = 5;
    readonly GL gl = gpu.Gl;
    readonly uint empty = gpu.Gl.GenVertexArray();
    readonly List<uint> textures = [], targets = [];
    readonly (uint Texture, uint Target, int Width, int Height)[] glare = new (uint, uint, int, int)[Glares];
    readonly (uint Texture, uint Target)[] occlusion = new (uint, uint)[2];
    readonly List<uint> buffers = [];
    uint colour, depth, scene, sampled, composed, composedTarget, smooth, smoothTarget, kept, keptTarget, before, beforeTarget;
    (int, int, bool, bool, bool, int) made;

    public int Width { get; private set; }
    public int Height { get; private set; }
    public uint Colour => colour;
    public uint Depth => depth;
    /// Keeps light as it is until the end; otherwise each pixel is finished at once.
    public bool IsHdr { get; private set; }

    bool hasOcclusion, hasBloom;

    /// Keeps: what the last pictures have in common will be shown. Lively: something moves in it.
    public void Prepare(int width, int height, PictureSettings settings, int samples, bool keeps, bool isLively)
    {
        uint last = IsHdr ? composed : smooth;
        float scale = Math.Clamp(settings.Scale, .25f, 2);
        (Width, Height) = (Math.Max(8, (int)(width * scale)), Math.Max(8, (int)(height * scale)));
        (IsHdr, hasBloom, hasOcclusion) = (settings.Effects, settings.Effects && settings.Bloom, settings.Effects && settings.Occlusion);
        if (!settings.SmoothEdges) samples = 1;
        bool isNew = made != (Width, Height, IsHdr, hasBloom, hasOcclusion, samples);
        if (isNew)
        {
            made = (Width, Height, IsHdr, hasBloom, hasOcclusion, samples);
            if (keeps) textures.Remove(last);
            Make(samples);
        }
        if (!keeps) return;
        // amid a picture the driver would first finish all it was given
        if (kept == 0)
        {
            keptTarget = Target(kept = Texture(Width, Height, Texels.Light), 0);
            Flatten();
            Step("keep", 0, keptTarget, Width, Height, last, default);
        }
        if (isNew) gl.DeleteTexture(last);
        if (isLively && before == 0) beforeTarget = Target(before = Texture(Width, Height, Texels.Light), 0);
    }

    void Make(int samples)
    {
        foreach (uint old in targets) gl.DeleteFramebuffer(old);
        foreach (uint old in textures) gl.DeleteTexture(old);
        foreach (uint old in buffers) gl.DeleteRenderbuffer(old);
        buffers.Clear();
        targets.Clear();
        textures.Clear();
        kept = before = 0;
        colour = Texture(Width, Height, IsHdr ? Texels.Light : Texels.Colour, isSharp: !IsHdr);
        depth = Texture(Width, Height, Texels.Depth);
        scene = Target(colour, depth);
        sampled = samples > 1 ? Sampled(samples) : 0;
        smooth = Texture(Width, Height, Texels.Colour);
        smoothTarget = Target(smooth, 0);
        if (!IsHdr) return;
        composed = Texture(Width, Height, Texels.Colour);
        composedTarget = Target(composed, 0);
        if (hasOcclusion)
            foreach (ref var step in occlusion.AsSpan())
            {
                uint texture = Texture(Width / 2, Height / 2, Texels.Colour);
                step = (texture, Target(texture, 0));
            }
        if (hasBloom)
            for (int i = 0; i < Glares; i++)
            {
                int w = Math.Max(1, Width >> i + 2), h = Math.Max(1, Height >> i + 2);
                uint texture = Texture(w, h, Texels.Light);
                glare[i] = (texture, Target(texture, 0), w, h);
            }
    }

    uint Texture(int width, int height, Texels texels, bool isSharp = false)
    {
        uint texture = gpu.Texture(width, height, texels, isSharp: isSharp);
        textures.Add(texture);
        return texture;
    }

    uint Target(uint colour, uint depth)
    {
        uint target = gpu.Target(colour, depth);
        targets.Add(target);
        return target;
    }

    /// The same size with several samples a pixel, for thin things and smooth edges.
    uint Sampled(int samples)
    {
        uint target = gl.GenFramebuffer();
        targets.Add(target);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, target);
        foreach (var (at, format) in new[] {
            (FramebufferAttachment.ColorAttachment0, IsHdr ? InternalFormat.Rgba16f : InternalFormat.Rgba8), (FramebufferAttachment.DepthAttachment, InternalFormat.DepthComponent24) })
        {
            uint buffer = gl.GenRenderbuffer();
            buffers.Add(buffer);
            gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, buffer);
            gl.RenderbufferStorageMultisample(RenderbufferTarget.Renderbuffer, (uint)samples, format, (uint)Width, (uint)Height);
            gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, at, RenderbufferTarget.Renderbuffer, buffer);
        }
        return gl.CheckFramebufferStatus(FramebufferTarget.Framebuffer) == GLEnum.FramebufferComplete ? target : 0;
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

    public void IntoScene() => gpu.Into(sampled != 0 ? sampled : scene, Width, Height);

    /// Something more on top of the resolved picture.
    public void IntoResolved() => gpu.Into(scene, Width, Height);

    /// Samples become pixels.
    public void Resolve()
    {
        if (sampled == 0) return;
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, sampled);
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, scene);
        gpu.Driver.Begin();
        gl.BlitFramebuffer(0, 0, Width, Height, 0, 0, Width, Height, ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit, BlitFramebufferFilter.Nearest);
        gpu.Driver.End();
    }

    /// Writes the picture into a target of any size, with a flare where the lens looks into the sun. Of several pictures that show the same, the mean.
    /// Where something moves, the newest counts most.
    public void Show(uint target, int width, int height, Vector4 lens, float cabDepths, bool hasFlare, int pictures, Area? lively)
    {
        Flatten();
        uint picture = colour;
        var part = Part;
        Part = null;
        if (IsHdr)
        {
            var look = Look.None;
            if (hasOcclusion) { look |= Look.Occlusion; Occlude(lens, cabDepths); }
            if (hasBloom) { look |= Look.Bloom; Glare(hasFlare); }
            if (hasOcclusion) gpu.Bind(Programs.Unit("Occlusion"), occlusion[1].Texture);
            if (hasBloom) gpu.Bind(Programs.Unit("Bloom"), glare[0].Texture);
            Step("compose", look, composedTarget, Width, Height, colour, default);
            if (hasFlare) Flare();
            picture = composed;
        }
        if (pictures > 0)
        {
            picture = Keep(picture, 1f / pictures, part, lively);
            Part = null;
        }
        Finish(target, width, height, picture, isSmooth: pictures < 4);
    }

    /// What was kept, while nothing moves.
    public void ShowAgain(uint target, int width, int height)
    {
        Flatten();
        Finish(target, width, height, kept, isSmooth: false);
    }

    void Finish(uint target, int width, int height, uint picture, bool isSmooth)
    {
        if (!IsHdr)
        {
            if (isSmooth) Step("edges", 0, smoothTarget, Width, Height, picture, new(1));
            Step("stretch", 0, target, width, height, isSmooth ? smooth : picture, new(Width, Height, isSmooth ? 1 : 0, 0));
            return;
        }
        bool fits = (Width, Height) == (width, height);
        Step("edges", 0, fits ? target : smoothTarget, Width, Height, picture, new(isSmooth ? 1 : 0));
        if (!fits) Step("final", 0, target, width, height, smooth, new(1f / Width, 1f / Height, 0, 0));
    }

    void Flare()
    {
        const int spots = 7;
        gl.Enable(EnableCap.Blend);
        gl.BlendFunc(BlendingFactor.One, BlendingFactor.One);
        programs.Use("flare", "flare");
        gl.BindVertexArray(empty);
        gpu.Driver.Begin();
        gl.DrawArraysInstanced(PrimitiveType.TriangleStrip, 0, 4, spots);
        gpu.Driver.End();
        gl.Disable(EnableCap.Blend);
    }

    uint Keep(uint picture, float share, Area? part, Area? lively)
    {
        const float newest = .14f;
        if (lively is { } moving)
        {
            Part = moving;
            Step("keep", 0, beforeTarget, Width, Height, kept, default);
        }
        Part = part;
        if (lively == null || part != lively)
        {
            gl.Enable(EnableCap.Blend);
            gl.BlendColor(0, 0, 0, share);
            gl.BlendFunc(BlendingFactor.ConstantAlpha, BlendingFactor.OneMinusConstantAlpha);
            Step("keep", 0, keptTarget, Width, Height, picture, default);
            gl.Disable(EnableCap.Blend);
        }
        if (lively == null) return kept;
        Part = lively;
        gpu.Bind(Programs.Unit("Occlusion"), before);
        Step("follow", 0, keptTarget, Width, Height, picture, new(Math.Max(share, newest)));
        return kept;
    }

    void Occlude(Vector4 lens, float cabDepths)
    {
        var program = programs.Use("full", "occlusion");
        gl.Uniform4(program["Lens"], 1, (float*)&lens);
        Step("occlusion", 0, occlusion[0].Target, Width / 2, Height / 2, depth, new(1f / Width, 1f / Height, 1.1f, cabDepths));
        Step("blur", 0, occlusion[1].Target, Width / 2, Height / 2, occlusion[0].Texture, new(2f / Width, 2f / Height, 0, 0));
    }

    void Glare(bool hasShafts)
    {
        var (source, width, height) = (colour, Width, Height);
        for (int i = 0; i < Glares; i++)
        {
            Step("down", 0, glare[i].Target, glare[i].Width, glare[i].Height, source, new(1f / width, 1f / height, i == 0 ? 1.5f : 0, 0));
            (source, width, height) = (glare[i].Texture, glare[i].Width, glare[i].Height);
        }
        gl.Enable(EnableCap.Blend);
        gl.BlendFunc(BlendingFactor.One, BlendingFactor.One);
        if (hasShafts) Step("shafts", 0, glare[1].Target, glare[1].Width, glare[1].Height, colour, default);
        for (int i = Glares - 1; i > 0; i--)
            Step("up", 0, glare[i - 1].Target, glare[i - 1].Width, glare[i - 1].Height, glare[i].Texture, new(1f / glare[i].Width, 1f / glare[i].Height, .9f, 0));
        gl.Disable(EnableCap.Blend);
    }

    /// For steps from picture to picture.
    void Flatten()
    {
        gl.Disable(EnableCap.DepthTest);
        gl.Disable(EnableCap.CullFace);
        gl.Disable(EnableCap.Blend);
    }

    void Step(string shader, Look look, uint target, int width, int height, uint picture, Vector4 size)
    {
        gpu.Into(target, width, height);
        var program = programs.Use("full", shader, look);
        gpu.Bind(Programs.Unit("Picture"), picture);
        gl.Uniform4(program["Size"], 1, (float*)&size);
        Full();
    }

    /// One triangle over the whole target, with the program in use.
    public void Full()
    {
        gl.BindVertexArray(empty);
        gpu.Driver.Begin();
        gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
        gpu.Driver.End();
    }
}
