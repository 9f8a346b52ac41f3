using Silk.NET.OpenGL;

namespace Roadmirth.Engine.Desktop;

/// The sun's views of what lies before the player: up to three maps side by side, each reaching farther than the last.
sealed unsafe class ShadowMaps(Gpu gpu)
{
    const float TowardsSun = 160, Beyond = 60, SoftTexels = 5, TexelWidth = 1.9f;
    readonly Sight[] sights = [new() { IsShadow = true }, new() { IsShadow = true }, new() { IsShadow = true }];
    readonly float[] reaches = new float[3];
    uint texture, target;
    (int Size, int Maps) made;
    bool areSeen;

    public uint Texture => texture;
    public int Maps => made.Maps;
    /// None when nothing throws a shadow that one sees.
    public ReadOnlySpan<Sight> Sights => sights.AsSpan(0, areSeen ? made.Maps : 0);

    /// Sets up the maps, and tells the player's view where they are.
    public void Aim(ref Frame frame, Stage stage, Vector3 eye, Vector3 ahead, float wide, float tall, Vector3 origin, bool areSeen)
    {
        this.areSeen = areSeen;
        var settings = stage.Settings;
        Prepare(settings);
        if (made.Maps == 0) return;
        float distance = settings.ShadowDistance;
        for (int i = 0; i < 3; i++) reaches[i] = i >= made.Maps - 1 ? distance : distance * (i == 0 ? settings.ShadowSplits.X : settings.ShadowSplits.Y);
        frame.Reach = new(reaches[0], reaches[1], reaches[2], distance);
        float blur = (1 + stage.Air.Soft * SoftTexels) / made.Size;
        frame.Texel = new(blur / made.Maps, blur, TexelWidth / made.Size, Math.Clamp(settings.ShadowBorder, .02f, 1));
        var toSun = new Vector3(frame.ToSun.X, frame.ToSun.Y, frame.ToSun.Z);
        var fromSun = Space.View(Vector3.Zero, -toSun, MathF.Abs(toSun.Y) > .98f ? Vector3.UnitZ : Vector3.UnitY);
        var place = Vector3.Transform(origin, fromSun);
        for (int i = 0; i < made.Maps; i++)
        {
            float near = i == 0 ? 1 : reaches[i - 1], far = reaches[i], middle = (near + far) / 2;
            float radius = new Vector3(far * wide, far * tall, far - middle).Length();
            var centre = eye + ahead * middle;
            if (radius > far * .78f) (radius, centre) = (far * .72f, eye + ahead * far * .62f);
            // Steps of whole texels of the world: edges stand still while the eye moves.
            float texel = 2 * radius / made.Size;
            var at = Vector3.Transform(centre, fromSun);
            at = new(OnStep(at.X, place.X, texel), OnStep(at.Y, place.Y, texel), at.Z);
            var m = fromSun * Space.Box(at - new Vector3(radius, radius, radius + TowardsSun), at + new Vector3(radius, radius, radius + Beyond));
            float lift = (texel * 1.6f + .03f) / (2 * radius + TowardsSun + Beyond);
            frame.Shadows[i * 3] = new Vector4(m.M11, m.M21, m.M31, m.M41) * .5f + new Vector4(0, 0, 0, .5f);
            frame.Shadows[i * 3 + 1] = new Vector4(m.M12, m.M22, m.M32, m.M42) * .5f + new Vector4(0, 0, 0, .5f);
            frame.Shadows[i * 3 + 2] = new Vector4(m.M13, m.M23, m.M33, m.M43) * .5f + new Vector4(0, 0, 0, .5f - lift);
            sights[i].Clear();
            (sights[i].Eye, sights[i].View, sights[i].Farther) = (eye, m, settings.Preset == PicturePreset.Low ? 4 : 2.2f);
        }
    }

    static float OnStep(float at, double origin, double step) => (float)(Math.Floor((at + origin) / step) * step - origin);

    void Prepare(PictureSettings settings)
    {
        int maps = settings.ShadowDistance > 0 ? Math.Clamp(settings.ShadowMaps, 0, 3) : 0, size = Math.Clamp(settings.ShadowSize, 128, 4096);
        if (made == (size, maps)) return;
        if (target != 0) gpu.Gl.DeleteFramebuffer(target);
        if (texture != 0) gpu.Gl.DeleteTexture(texture);
        made = (size, maps);
        texture = gpu.Texture(size * Math.Max(1, maps), size, Texels.Shadow);
        target = gpu.Target(0, texture);
    }

    public void Clear()
    {
        gpu.Into(target, made.Size * made.Maps, made.Size);
        gpu.Clear(ClearBufferMask.DepthBufferBit);
    }

    public void Into(int map) => gpu.Gl.Viewport(map * made.Size, 0, (uint)made.Size, (uint)made.Size);
}
