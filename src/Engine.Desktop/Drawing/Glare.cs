using Silk.NET.OpenGL;

namespace Roadmirth.Engine.Desktop;

/// What bright light does in a lens: it spills over its surroundings, and the sun leaves shafts and spots.
sealed unsafe class Glare(Gpu gpu, Programs programs, Projector projector)
{
    /// By how much more than the sky or a lamp in a hall the land has to shine by day, as a share: whole towns in the sun stood behind milk.
    const float sunlit = 1.6f;
    readonly GL gl = gpu.Gl;
    /// Seconds in which eyes get used to the sun: its glare would come and go at once with each tree that one passes.
    const float blinks = .12f;
    /// Each half as wide as the one before.
    readonly Print[] steps = new Print[5];
    /// Single pixels: how much of the sun dazzles, and all of it.
    readonly uint dazzling = gpu.Texture(1, 1, Texels.Light), all = gpu.Plain(0xFFFFFFFF);
    uint target;

    public uint Texture => steps[0].Texture;

    public void Make(Prints prints, int width, int height)
    {
        for (int i = 0; i < steps.Length; i++) steps[i] = prints.New(Math.Max(1, width >> i + 2), Math.Max(1, height >> i + 2), Texels.Light);
    }

    /// Seconds since the last picture.
    public void Dazzle(Print scene, float seconds)
    {
        if (target != 0)
        {
            gl.Enable(EnableCap.Blend);
            gl.BlendColor(0, 0, 0, 1 - MathF.Exp(-seconds / blinks));
            gl.BlendFunc(BlendingFactor.ConstantAlpha, BlendingFactor.OneMinusConstantAlpha);
        }
        else target = gpu.Target(dazzling, 0);
        projector.Put("dazzle", new(dazzling, target, 1, 1), scene.Texture);
        gl.Disable(EnableCap.Blend);
    }

    /// Depths: of the scene, and where they begin and end, for beams of sun; none indoors.
    public void Spread(Print scene, bool hasShafts, uint depths, Vector4 range)
    {
        var source = scene;
        gpu.Bind(Programs.Unit("Occlusion"), hasShafts ? dazzling : all);
        for (int i = 0; i < steps.Length; i++)
        {
            projector.Put("down", steps[i], source.Texture, new(1f / source.Width, 1f / source.Height, i == 0 ? 1.5f : 0, depths != 0 ? sunlit : 0));
            source = steps[i];
        }
        AddLight();
        if (depths != 0 && programs.Maps > 0) projector.Put("sunbeams", steps[1], depths, range);
        if (hasShafts) projector.Put("shafts", steps[1], scene.Texture);
        for (int i = steps.Length - 1; i > 0; i--) projector.Put("up", steps[i - 1], steps[i].Texture, new(1f / steps[i].Width, 1f / steps[i].Height, .9f, 0));
        gl.Disable(EnableCap.Blend);
    }

    /// Onto the picture that was drawn last.
    public void Flare()
    {
        AddLight();
        programs.Use("flare", "flare");
        gpu.Bind(Programs.Unit("Occlusion"), dazzling);
        projector.Squares(7);
        gl.Disable(EnableCap.Blend);
    }

    void AddLight()
    {
        gl.Enable(EnableCap.Blend);
        gl.BlendFunc(BlendingFactor.One, BlendingFactor.One);
    }
}
