using Silk.NET.OpenGL;

namespace Roadmirth.Engine.Desktop;

/// The sun's view of the driver's cab alone: fine enough for patches of light on a dashboard.
sealed unsafe class RoomMap(Gpu gpu)
{
    const int Size = 1024;
    readonly Sight sight = new() { IsShadow = true, ShowsInside = true, Sees = uint.MaxValue };
    uint texture, target;

    public uint Texture => texture;
    /// Null while nobody looks out of a cab.
    public Sight? Sight { get; private set; }

    public void Aim(ref Frame frame, Stage stage, Sight eye, Vector3 origin)
    {
        Sight = null;
        foreach (var view in stage.Models)
        {
            if (!view.IsInside || (view.Views & eye.Sees) == 0) continue;
            if (target == 0) target = gpu.Target(0, texture = gpu.Texture(Size, Size, Texels.Shadow));
            var world = view.Thing.World;
            world.Translation -= origin;
            var middle = Vector3.Transform((view.Model.Min + view.Model.Max) / 2, world);
            float radius = Math.Clamp(Vector3.Distance(view.Model.Min, view.Model.Max) / 2, .5f, 4);
            var toSun = new Vector3(frame.ToSun.X, frame.ToSun.Y, frame.ToSun.Z);
            var m = Space.View(middle, -toSun, MathF.Abs(toSun.Y) > .98f ? Vector3.UnitZ : Vector3.UnitY)
                * Space.Box(new(-radius, -radius, -radius - 2), new(radius, radius, radius));
            sight.Clear();
            (sight.Eye, sight.View) = (middle, m);
            frame.Room[0] = new Vector4(m.M11, m.M21, m.M31, m.M41) * .5f + new Vector4(0, 0, 0, .5f);
            frame.Room[1] = new Vector4(m.M12, m.M22, m.M32, m.M42) * .5f + new Vector4(0, 0, 0, .5f);
            frame.Room[2] = new Vector4(m.M13, m.M23, m.M33, m.M43) * .5f + new Vector4(0, 0, 0, .5f - .0022f);
            frame.Cab = new(Vector3.Normalize(Vector3.TransformNormal(Vector3.UnitZ, world)), 1f / Size);
            Sight = sight;
            return;
        }
    }

    public void Into()
    {
        gpu.Into(target, Size, Size);
        gpu.Gl.Clear(ClearBufferMask.DepthBufferBit);
    }
}
