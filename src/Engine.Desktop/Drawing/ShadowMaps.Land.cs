using Silk.NET.OpenGL;

namespace Roadmirth.Engine.Desktop;

/// This part looks at the land all around. Only what never moves throws its shadow so far, so that map is drawn anew just now and
/// then. The new one grows beside the one that is seen, a part in each picture: all at once it would make a picture long.
sealed unsafe partial class ShadowMaps
{
    /// It begins after so many pictures, so many metres, or once the sun has moved a little. Late: how far the player may get until it is whole.
    const float Land = 400, Moved = 20, Late = 25, Turned = .006f;
    const int Rest = 40, Parts = 8;
    (Matrix4x4 Map, Vector3 Origin, Vector3 Eye, Vector3 ToSun) land, coming;
    /// So many parts of the new map are drawn, or will be in this picture.
    int parts;
    int age;
    bool isWhole;
    uint growing, growingTarget;

    /// The map that is seen won't do until the next one has grown: the player is elsewhere, or the moon shines in place of the sun.
    bool IsLost(Vector3 at, Vector3 toSun) => made.HasLand && (Vector3.Distance(at, land.Eye) > Moved + Late || Vector3.Distance(toSun, land.ToSun) > Parts * Turned);

    void AimAtLand(Vector3 eye, Vector3 toSun, Vector3 origin, float below)
    {
        var sight = sights[made.Near];
        bool isLost = IsLost(eye + origin, toSun);
        isWhole = parts == Parts && !isLost;
        if (isWhole) (land, parts) = (coming, 0);
        if (parts > 0 && !isLost)
        {
            sight.Clear();
            sight.Eye = coming.Eye - origin;
            sight.Nearer = sight.Nearer.From(sight.Eye);
            sight.View = Matrix4x4.CreateTranslation(origin - coming.Origin) * coming.Map;
            sight.Part = (parts++, Parts);
        }
        else if (isLost || ++age > Rest || Vector3.Distance(eye + origin, land.Eye) > Moved || Vector3.Distance(toSun, land.ToSun) > Turned)
        {
            age = 0;
            sight.Nearer = new(eye, toSun, reaches[made.Near - 1] - Moved - Late - Rim, below);
            coming = (Look(made.Near, eye, eye, eye, Land, toSun, origin), origin, eye + origin, toSun);
            if (isLost) land = coming;
            (parts, sight.Part) = isLost ? (0, (0, 1)) : (1, (0, Parts));
        }
        else return;
        Sights.Add(sight);
    }

    /// Nothing lies in the land's map, and it will be drawn as soon as it is needed.
    void Forget()
    {
        land = (Matrix4x4.CreateScale(0) * Matrix4x4.CreateTranslation(9, 9, 9), default, new(float.PositiveInfinity), default);
        (parts, isWhole, third.IsFresh) = (0, false, false);
    }

    void PrepareLand()
    {
        if (growingTarget != 0) gpu.Gl.DeleteFramebuffer(growingTarget);
        if (growing != 0) gpu.Gl.DeleteTexture(growing);
        (growing, growingTarget) = (0, 0);
        if (made.HasLand) growingTarget = gpu.Target(0, growing = gpu.Texture(made.Size, made.Size, Texels.Shadow));
    }

    /// The new map takes the place of the old one.
    void ShowLand()
    {
        gpu.Gl.BindFramebuffer(FramebufferTarget.Framebuffer, growingTarget);
        gpu.Bind(Programs.Unit("Depths"), texture);
        gpu.Gl.CopyTexSubImage2D(TextureTarget.Texture2D, 0, made.Size * made.Near, 0, 0, 0, (uint)made.Size, (uint)made.Size);
    }

    void IntoLand(bool isFirst)
    {
        gpu.Into(growingTarget, made.Size, made.Size);
        if (isFirst) gpu.Clear(ClearBufferMask.DepthBufferBit);
    }
}
