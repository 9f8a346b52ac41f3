namespace Roadmirth.Engine.Desktop;

/// A small copy of the world with its distances. Drops on glass bend it at once; wet roads and water mirror it one frame later.
sealed unsafe class LastPicture(Gpu gpu, Programs programs, Projector projector, Darkroom darkroom)
{
    /// Without a graphics card each pixel of it counts.
    int Width => !isHdr ? 400 : gpu.IsSoftware ? 640 : 960;
    int Height => Width * 9 / 16;
    uint texture, target;
    bool isHdr;
    Matrix4x4 view;
    Vector3 origin;

    public uint Texture => texture;

    /// From places relative to the present origin to the last picture.
    public Matrix4x4 View(Vector3 now) => Matrix4x4.CreateTranslation(now - origin) * view;

    public void Take(Take take, Vector3 origin, Vector2 range, float cabDepths)
    {
        if (texture == 0 || isHdr != darkroom.IsHdr)
        {
            if (texture != 0)
            {
                gpu.Gl.DeleteFramebuffer(target);
                gpu.Gl.DeleteTexture(texture);
            }
            isHdr = darkroom.IsHdr;
            target = gpu.Target(texture = gpu.Texture(Width, Height, Texels.Light), 0); // in 256 steps, distances would cut what puddles mirror into stairs
        }
        (view, this.origin) = (take.Sight.View, origin);
        gpu.Into(target, Width, Height);
        gpu.Gl.Disable(Silk.NET.OpenGL.EnableCap.CullFace);
        gpu.Gl.Disable(Silk.NET.OpenGL.EnableCap.DepthTest);
        var program = programs.Use("full", "copy");
        var lens = new Vector4(range.X, range.Y, cabDepths, 0);
        gpu.Gl.Uniform4(program["Lens"], 1, (float*)&lens);
        gpu.Bind(Programs.Unit("Picture"), darkroom.Colour);
        gpu.Bind(Programs.Unit("Occlusion"), darkroom.Depth);
        projector.Full();
    }
}
