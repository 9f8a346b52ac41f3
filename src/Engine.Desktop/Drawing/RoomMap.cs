using Silk.NET.OpenGL;

namespace Roadmirth.Engine.Desktop;

/// The sun's view of the driver's cab alone: fine enough for patches of light on a dashboard.
sealed unsafe class RoomMap(Gpu gpu)
{
    const int Size = 1024;
    /// The patches follow the sun in steps of so many pictures, and each step fades into the next: in bends they jumped.
    const int Rest = 8, ShortRest = 2;
    /// The moon's do so once it has moved about a degree.
    const float Step = .02f;
    /// Until it has moved so far, what doesn't move throws exactly the same patches: a thin line of light would come and go.
    const float Still = .003f;
    readonly Sight sight = new() { IsShadow = true, ShowsInside = true, Sees = uint.MaxValue };
    uint texture, target;
    /// In pictures, of the newest view. It lies beside the one before.
    int age;
    int newest;
    /// Where the sun stood in the cab's own space.
    Vector3 lit;
    /// From the cab's own space to each of the two.
    readonly Matrix4x4[] fromCab = new Matrix4x4[2];

    public uint Texture => texture;
    public bool IsSeen => target != 0;
    /// Null when its view needn't be drawn anew.
    public Sight? Sight { get; private set; }

    public void Aim(ref Frame frame, Stage stage, Sight eye, Vector3 origin)
    {
        Sight = null;
        if (Cab(stage, eye) is not { } cab)
        {
            fromCab[newest] = default;
            Leave();
            return;
        }
        if (target == 0) target = gpu.Target(0, texture = gpu.Texture(Size * fromCab.Length, Size, Texels.Shadow));
        var world = cab.Thing.World;
        world.Translation -= origin;
        if (!Matrix4x4.Invert(world, out var toCab)) return;
        Vector3 toSun = new(frame.ToSun.X, frame.ToSun.Y, frame.ToSun.Z), sun = Vector3.TransformNormal(toSun, toCab);
        // by night nobody sees a trinket's shadow swing: only the moon's own patches must follow
        bool isOld = frame.ToSun.W < .5f || Vector3.DistanceSquared(sun, lit) > Step * Step;
        int rest = stage.Settings.Preset == PicturePreset.High ? ShortRest : Rest;
        bool isFirst = fromCab[newest] == default;
        age++;
        if (isFirst || age >= rest && isOld)
        {
            if (isFirst || Vector3.DistanceSquared(sun, lit) > Still * Still) lit = sun;
            age = isFirst ? rest : 0;
            newest = 1 - newest;
            Look(cab, world, toCab);
        }
        Tell(ref frame, 0, newest, toCab);
        Tell(ref frame, 3, 1 - newest, toCab);
        frame.Cab = new(Vector3.Normalize(Vector3.TransformNormal(Vector3.UnitZ, world)), Math.Min((age + 1f) / rest, 1));
    }

    /// Four megabytes that only a cab needs.
    void Leave()
    {
        if (target == 0) return;
        gpu.Gl.DeleteFramebuffer(target);
        gpu.Gl.DeleteTexture(texture);
        (target, texture) = (0, 0);
    }

    void Tell(ref Frame frame, int row, int side, in Matrix4x4 toCab)
    {
        var m = toCab * fromCab[side];
        frame.Room[row] = new Vector4(m.M11, m.M21, m.M31, m.M41) * .25f + new Vector4(0, 0, 0, .25f + .5f * side);
        frame.Room[row + 1] = new Vector4(m.M12, m.M22, m.M32, m.M42) * .5f + new Vector4(0, 0, 0, .5f);
        frame.Room[row + 2] = new Vector4(m.M13, m.M23, m.M33, m.M43) * .5f + new Vector4(0, 0, 0, .5f - .0022f);
    }

    /// The room itself, not the driver in it.
    static ModelView? Cab(Stage stage, Sight eye)
    {
        ModelView? largest = null;
        foreach (var view in stage.Models)
            if (view.IsInside && (view.Views & eye.Sees) != 0 && (largest == null || Span(view) > Span(largest))) largest = view;
        return largest;

        static float Span(ModelView view) => Vector3.DistanceSquared(view.Model.Min, view.Model.Max);
    }

    void Look(ModelView view, in Matrix4x4 world, in Matrix4x4 toCab)
    {
        var middle = (view.Model.Min + view.Model.Max) / 2;
        float radius = Math.Clamp(Vector3.Distance(view.Model.Min, view.Model.Max) / 2, .5f, 4);
        fromCab[newest] = Space.View(middle, -lit, MathF.Abs(lit.Y) > .98f ? Vector3.UnitZ : Vector3.UnitY) * Space.Box(new(-radius, -radius, -radius - 2), new(radius, radius, radius));
        sight.Clear();
        (sight.Eye, sight.View) = (Vector3.Transform(middle, world), toCab * fromCab[newest]);
        Sight = sight;
    }

    public void Into()
    {
        gpu.Into(target, Size, Size);
        gpu.Gl.Viewport(newest * Size, 0, Size, Size);
        gpu.Gl.Enable(EnableCap.ScissorTest);
        gpu.Gl.Scissor(newest * Size, 0, Size, Size);
        gpu.Clear(ClearBufferMask.DepthBufferBit);
        gpu.Gl.Disable(EnableCap.ScissorTest);
    }
}
