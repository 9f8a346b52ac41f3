using Silk.NET.OpenGL;

namespace Roadmirth.Engine.Desktop;

/// The sun's views of what lies before the player: maps side by side, each reaching farther than the last. Strong computers add
/// one of the land all around.
sealed unsafe partial class ShadowMaps(Gpu gpu)
{
    const float TowardsSun = 320, Beyond = 60, SoftTexels = 2, TexelWidth = 1.9f, Lift = 1.6f;
    /// By moon and below clouds edges are wide, and need no fine texels: the first map reaches so much of the way to the end of the second.
    const float Widened = .8f;
    /// Where one map gives way to the next, both are asked: metres.
    const float Rim = 4;
    /// Where a single map shows all, it does so up to so many metres above what the player looks at, and below.
    const float High = 20, Deep = 12;
    /// So many metres before the eye one sees shadows best.
    const float Watched = 18;
    /// Weak computers are spared the shadows of bushes farther away than this: the ground at their feet is dark anyway.
    const float Low = 34;
    /// On strong ones, too, the shadow of a bush is but a line from here on.
    const float Bushes = 70;
    /// Of the near maps, that with texels as wide as a hand is long.
    const int Third = 2;
    /// Nobody sees the shadows of poles and fences from farther away, and weak computers do without most of them. Those of single
    /// posts beside the road are few, and would be seen to come: they are there for as long as any.
    const float Thin = 120, ThinLow = 30;
    /// From outside a cab nobody sees anything so near the eye, and on a clear day the first of several maps reaches no farther.
    const float Close = 2;
    readonly Sight[] sights = [new() { IsShadow = true }, new() { IsShadow = true }, new() { IsShadow = true }, new() { IsShadow = true }];
    readonly float[] reaches = new float[4];
    /// Of a texel before the eye, in the world.
    readonly Vector3[] corners = new Vector3[4];
    uint texture, target;
    (int Size, int Near, bool HasLand) made;
    /// Without a graphics card the third map serves two pictures, unless the player moves so many metres between them, or turns by
    /// more than a degree: its texels are wide, and nobody sees what moves so far away throw its shadow a moment late.
    const float Passed = 3, Glanced = .02f;
    (Matrix4x4 Map, Vector3 Origin, Vector3 Eye, Vector3 Ahead, float Radius, bool IsFresh) third;
    /// What the player may see by then: a little more than now, on all sides.
    static readonly Matrix4x4 widened = Matrix4x4.CreateScale(.85f, .85f, 1);

    public uint Texture => texture;
    public int Maps => made.HasLand ? made.Near + 1 : made.Near;
    bool HasRig => made is { Near: 1, HasLand: false };
    /// How wide one is, as a share of a map.
    public float Texel(Sight sight) => 1 / (sight == rig ? made.Size * Slim : made.Size);
    /// Metres.
    public float Reach => reaches[^1];
    /// Those to be drawn: none when nothing throws a shadow that one sees.
    public List<Sight> Sights { get; } = [];

    /// Sets up the maps, and tells the player's view where they are.
    public void Aim(ref Frame frame, Stage stage, Sight player, Vector3 ahead, float wide, float tall, Vector3 origin, bool areSeen, bool isInCab)
    {
        var eye = player.Eye;
        var settings = stage.Settings;
        Prepare(settings);
        Sights.Clear();
        if (made.Near == 0) return;
        float soft = made.HasLand ? Math.Max(stage.Air.Soft, stage.Air.Dark) : stage.Air.Soft;
        for (int i = 0; i < reaches.Length; i++)
            reaches[i] = i >= made.Near && made.HasLand ? Land : i >= made.Near - 1 ? settings.ShadowDistance : settings.ShadowDistance * float.Lerp(settings.ShadowSplits.X, settings.ShadowSplits.Y, i == 0 ? Widened * soft : 1);
        int first = !isInCab && made.Near > 1 && reaches[0] < Close ? 1 : 0;
        if (first > 0) reaches[0] = .01f;         // shaders divide by it
        frame.Reach = new(reaches[0], reaches[1], reaches[2], Reach);
        float blur = (1 + soft * SoftTexels) / made.Size;
        frame.Texel = new(blur / Maps, blur, (TexelWidth + 1.1f * soft * SoftTexels) / made.Size, Math.Clamp(settings.ShadowBorder, .02f, 1));
        var toSun = new Vector3(frame.ToSun.X, frame.ToSun.Y, frame.ToSun.Z);
        bool isThirdKept = third.IsFresh && areSeen && !IsLost(eye + origin, toSun) && Vector3.Distance(eye + origin, third.Eye) < Passed && Vector3.Distance(ahead, third.Ahead) < Glanced;
        float below = NearerMaps.Under(eye + origin, stage.Sceneries);
        for (int i = first; i < made.Near; i++)
        {
            if (i == Third && isThirdKept)
            {
                third.IsFresh = false;
                Tell(ref frame, i, Matrix4x4.CreateTranslation(origin - third.Origin) * third.Map, third.Radius);
                break;
            }
            float near = i == 0 ? 1 : reaches[i - 1], far = reaches[i], middle = (near + far) / 2;
            float radius = new Vector3(far * wide, far * tall, far - middle).Length();
            var centre = eye + ahead * middle;
            if (radius > far * .78f) (radius, centre) = (far * .72f, eye + ahead * far * .62f);
            bool isShared = i == Third && gpu.IsSoftware;
            var seen = stage.Hall != null ? default : isShared ? player.View * widened : player.View;      // a hall's floor mirrors what he doesn't see
            sights[i].Nearer = new(eye, toSun, i == 0 ? 0 : Math.Max(0, near - Rim - (isShared ? Passed : 0)), below, seen);
            if (areSeen) Sights.Add(sights[i]);
            var map = Look(i, eye, eye + ahead * Watched, centre, radius, toSun, origin);
            if (isShared) third = (map, origin, eye + origin, ahead, radius, areSeen);
            Tell(ref frame, i, map, radius);
        }
        if (!made.HasLand)
        {
            AimAtRig(ref frame, stage, player, toSun, origin, areSeen);
            return;
        }
        if (stage.Hall != null) Forget();         // from a hall one hardly sees it
        else if (areSeen) AimAtLand(eye, toSun, origin, below);
        Tell(ref frame, made.Near, Matrix4x4.CreateTranslation(origin - land.Origin) * land.Map, Land);
    }

    static Matrix4x4 FromSun(Vector3 toSun) => Space.View(Vector3.Zero, -toSun, MathF.Abs(toSun.Y) > .98f ? Vector3.UnitZ : Vector3.UnitY);

    /// Steps of whole texels, counted from a corner at what is watched: edges stand still while the eye moves. The farther away they are from there,
    /// the more often the sun's own motion takes them on to the next texel.
    Matrix4x4 Look(int map, Vector3 eye, Vector3 watched, Vector3 centre, float radius, Vector3 toSun, Vector3 origin)
    {
        var fromSun = FromSun(toSun);
        var corner = Vector3.Transform(corners[map] - origin, fromSun);
        var (half, middle) = HasRig ? Strip(radius, toSun.Y) : (radius, 0);
        var texel = new Vector2(radius, half) * 2 / made.Size;
        var at = OnGrid(Vector3.Transform(centre, fromSun) + new Vector3(0, middle, 0), corner, texel);
        corners[map] = origin + Vector3.Transform(OnGrid(Vector3.Transform(watched, fromSun), corner, texel), Matrix4x4.Transpose(fromSun));
        var sight = sights[map];
        sight.Clear();
        sight.Eye = eye;
        return sight.View = fromSun * Space.Box(at - new Vector3(radius, half, radius + TowardsSun), at + new Vector3(radius, half, radius + Beyond));
    }

    /// A low sun sees the land as a strip. A square map would be half empty, and each of its texels a long tooth on the ground.
    static (float Half, float Middle) Strip(float radius, float toSun)
    {
        float level = radius * MathF.Abs(toSun), upright = MathF.Sqrt(Math.Max(0, 1 - toSun * toSun));
        float top = Math.Min(radius, level + High * upright), bottom = Math.Min(radius, level + Deep * upright);
        return ((top + bottom) / 2, (top - bottom) / 2);
    }

    void Tell(ref Frame frame, int map, in Matrix4x4 m, float radius)
    {
        float lift = (2 * radius / made.Size * Lift + .03f) / (2 * radius + TowardsSun + Beyond);
        frame.Shadows[map * 3] = new Vector4(m.M11, m.M21, m.M31, m.M41) * .5f + new Vector4(0, 0, 0, .5f);
        frame.Shadows[map * 3 + 1] = new Vector4(m.M12, m.M22, m.M32, m.M42) * .5f + new Vector4(0, 0, 0, .5f);
        frame.Shadows[map * 3 + 2] = new Vector4(m.M13, m.M23, m.M33, m.M43) * .5f + new Vector4(0, 0, 0, .5f - lift);
    }

    static Vector3 OnGrid(Vector3 at, Vector3 corner, Vector2 texel) =>
        new(corner.X + MathF.Round((at.X - corner.X) / texel.X) * texel.X, corner.Y + MathF.Round((at.Y - corner.Y) / texel.Y) * texel.Y, at.Z);

    void Prepare(PictureSettings settings)
    {
        int maps = settings.ShadowDistance > 0 ? Math.Clamp(settings.ShadowMaps, 0, 3) : 0, size = Math.Clamp(settings.ShadowSize, 128, 4096);
        bool hasLand = maps > 0 && settings.Preset != PicturePreset.Low;
        if (made == (size, maps, hasLand)) return;
        if (target != 0) gpu.Gl.DeleteFramebuffer(target);
        if (texture != 0) gpu.Gl.DeleteTexture(texture);
        made = (size, maps, hasLand);
        for (int i = 0; i < sights.Length; i++)
        {
            (sights[i].IsFar, sights[i].IsCoarse, sights[i].Farther) = (hasLand && i == maps, !hasLand, !hasLand || i == Third && i < maps ? 4 : i < maps ? 2.2f : 1);
            (sights[i].Standing, sights[i].BushesUntil) = (!hasLand || i >= Math.Min(maps, Third) ? 2 : 1, hasLand && i < maps ? Bushes : 0);
            (sights[i].Apart, sights[i].Part) = (default, (0, 1));
            (sights[i].LowUntil, sights[i].ThinUntil) = hasLand ? (float.MaxValue, i < maps ? Thin : 0) : (Low, ThinLow);
            sights[i].PostsUntil = hasLand ? sights[i].ThinUntil : float.MaxValue;
        }
        Forget();
        PrepareLand();
        rig.Farther = sights[0].Farther;
        texture = gpu.Texture(size * Math.Max(1, Maps) + (HasRig ? (int)(size * Slim) : 0), size, Texels.Shadow);
        target = gpu.Target(0, texture);
    }

    public void Clear()
    {
        if (isWhole) ShowLand();
        int first = Array.IndexOf(sights, Sights[0]), maps = Sights[^1].Part.Of == 1 ? Sights.Count : Sights.Count - 1;
        gpu.Into(target, made.Size * (first + maps), made.Size);
        if (maps < Maps)
        {
            gpu.Gl.Enable(EnableCap.ScissorTest);
            gpu.Gl.Scissor(made.Size * first, 0, (uint)(made.Size * maps), (uint)made.Size);
        }
        gpu.Clear(ClearBufferMask.DepthBufferBit);
        gpu.Gl.Disable(EnableCap.ScissorTest);
    }

    public void Into(Sight sight)
    {
        if (sight.Part.Of > 1) IntoLand(isFirst: sight.Part.Number == 0);
        else if (sight == rig) gpu.Gl.Viewport(made.Size, 0, (uint)(made.Size * Slim), (uint)made.Size);
        else gpu.Gl.Viewport(Array.IndexOf(sights, sight) * made.Size, 0, (uint)made.Size, (uint)made.Size);
    }
}
