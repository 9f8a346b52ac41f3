using Silk.NET.OpenGL;

namespace Roadmirth.Engine.Desktop;

/// This part aims what looks: the eye, the sun, mirrors and monitors.
public sealed partial class Painter
{
    /// In a hall there is time for every pixel as long as nothing moves, on weak computers, too. So they may be coarser while
    /// the player turns around.
    PictureSettings Sharpened(Stage stage)
    {
        if (!ReferenceEquals(plain, stage.Settings))
        {
            plain = stage.Settings;
            (sharp, coarse) = (plain with { Scale = Math.Max(1, plain.Scale) }, plain.Preset == PicturePreset.Low ? plain with { Scale = plain.Scale * turning } : plain);
            share = gpu.IsSoftware && plain.Preset == PicturePreset.High ? Smaller : 1;
            usual = plain with { Scale = plain.Scale * share };
        }
        return still.Kept > 0 ? sharp! : stage.Hall != null && !stage.ShowsSettings ? coarse! : usual!;
    }

    void Aim(Stage stage, Camera eye, int width, int height, Vector3 origin, Quality quality)
    {
        double now = stage.Time.Now;
        bool hasPools = quality.IsFine && !gpu.IsSoftware;
        float tall = Lens(eye);
        main.Aim(eye, tall * width / height, tall, height, origin, isUpsideDown: false);
        var aside = still.Watch(stage, main.Sight.View, origin);
        int samples = gpu.IsSoftware ? 1 : quality.Samples;     // without a graphics card four samples take twice the time of one
        darkroom.Prepare(width, height, Sharpened(stage), samples, keeps: still.Kept > 0, isLively: stage.Bodies.Count > 0);
        main.Shift(aside, darkroom.Width, darkroom.Height);
        main.IsEnlarged = !darkroom.IsHdr && darkroom.Height < height;
        main.Sight.Points = darkroom.IsSampled || stage.Hall != null || aside != default ? default : new(darkroom.Width, darkroom.Height);
        main.Light(stage.Air, now, origin, hasPools);
        (main.Sight.Frame, main.Sight.ShowsInside, main.Sight.CabView) = ((stage.Time.Frame + 1, stage.Time.Seconds), true, main.CabView);
        beams.Choose(ref main.Frame, stage, origin, Math.Min(quality.Beams, programs.Beams));
        float gloom = Gloom(stage.Air, quality);
        main.Frame.MoonLight.W = float.Lerp(main.Frame.MoonLight.W, 1, gloom);
        main.Frame.MoonLight.W = float.Lerp(main.Frame.MoonLight.W, 1, (quality.IsFine ? Moonlit : MoonSoftened) * stage.Air.Dark);
        room.Aim(ref main.Frame, stage, main.Sight, origin);
        shadows.Aim(ref main.Frame, stage, main.Sight, eye.Thing.Forward, main.Lens.X, main.Lens.Y, origin, areSeen: gloom < 1, isInCab: room.IsSeen);
        main.Sight.SeenUntil = float.Lerp(Hazy, Gloomy, gloom) / Math.Max(stage.Air.Haze, 1e-6f);
        main.Sight.IsSunless = gloom >= 1;
        main.Sight.IsPolished = quality.IsFine && !gpu.IsSoftware && stage.Hall == null;
        main.Sight.ShadowsUntil = shadows.Sights.Count > 0 ? shadows.Reach : float.MinValue;
        isWet = WorldPass.IsWet(stage) || stage.Air.Rain > .01f || stage.WetGlasses.Exists(static glass => glass.Drops.Length > 0);
        (main.Frame.Behind, main.Frame.Many.W) = (last.View(origin), isKept ? AboveRoad(main.Sight, origin) : 0);
        if (stage.Hall is { } hall)
        {
            Light(ref main.Frame, hall, origin);
            main.Sight.Land = Doorway.Through(hall, main.Sight, origin);
        }
        specks.Begin(origin, now);

        others.Clear();
        foreach (var camera in stage.Cameras)
        {
            if (camera.Into is not { } picture || !camera.IsDue(stage.Time.Frame)) continue;
            if (spare.Count == others.Count) spare.Add(new());
            var take = spare[others.Count];
            take.Frame = main.Frame;
            take.Frame.Many.W = 0;      // its roads mirror the sky alone
            take.Aim(camera, Lens(camera) * picture.Width / picture.Height, Lens(camera), picture.Height, origin, isUpsideDown: true);
            take.Light(stage.Air, now, origin, hasPools);
            take.Frame.Sun.W *= 1 - .35f * stage.Air.Dark;     // a bright mirror would look like day
            take.Sight.SeenUntil = main.Sight.SeenUntil / 2;
            take.Sight.LandUntil = gloom < 1 ? float.MaxValue : main.Sight.SeenUntil;
            others.Add((take, picture));
        }
        if (stage.Hall is { } around && still.IsMirrored && Doorway.IsInside(around, main.Sight.Eye, origin))
        {
            var mirrored = floor.Aim(main.Frame, eye, around, tall * width / height, tall, darkroom.Width, darkroom.Height, origin, aside);
            mirrored.Take.Light(stage.Air, now, origin, hasPools);
            mirrored.Take.Sight.ShadowsUntil = main.Sight.ShadowsUntil;
            others.Add(mirrored);
        }
    }

    /// How much of the land a dark and rainy night hides from weak computers, from 0 to 1.
    static float Gloom(Atmosphere air, Quality quality) => quality.IsFine ? 0 : Math.Max(0, 2 * air.Dark - 1) * air.Murk;

    static void Light(ref Frame frame, Hall hall, Vector3 origin)
    {
        var place = hall.Thing.World;
        place.Translation -= origin;
        if (!Matrix4x4.Invert(place, out var m)) return;
        (frame.Hall[0], frame.Hall[1], frame.Hall[2]) = (new(m.M11, m.M21, m.M31, m.M41), new(m.M12, m.M22, m.M32, m.M42), new(m.M13, m.M23, m.M33, m.M43));
        frame.HallSize = new(hall.Width / 2, hall.Height, hall.Depth / 2, hall.Windows.X);
        frame.HallLight = new(hall.Light, hall.Windows.Y);
        frame.Door = new(hall.DoorWidth / 2, hall.DoorOpen, hall.LampsApart.X / 2, hall.LampsApart.Y);
    }

    /// Metres that the eye is above the road on which the player's truck stands, as if that went on evenly.
    static float AboveRoad(Sight sight, Vector3 origin)
    {
        const float least = .5f, usual = 3;
        foreach (var truck in sight.Watches!)
            return Math.Max(least, Vector3.Dot(sight.Eye + origin - truck.WorldPosition, truck.Upward));
        return usual;
    }

    /// See View.
    public float[] Distances(Camera eye, int width, int height)
    {
        var (depths, all, first) = (darkroom.Depths(), new float[width * height], world.HasCab ? Take.CabDepths : 0);
        for (int i = 0; i < all.Length; i++)
        {
            int x = (i % width * 2 + 1) * darkroom.Width / (width * 2), y = darkroom.Height - 1 - (i / width * 2 + 1) * darkroom.Height / (height * 2);
            float depth = (depths[y * darkroom.Width + x] - first) / (1 - first);
            all[i] = depth < 0 ? 0 : eye.Near * eye.Far / (eye.Far - depth * (eye.Far - eye.Near));
        }
        return all;
    }

    static float Lens(Camera camera) => MathF.Tan(Math.Clamp(camera.FieldOfView, 1, 170) * MathF.PI / 360);

    /// Screens in the world whose contents changed.
    void DrawScreens(Stage stage)
    {
        if (card == null) return;
        foreach (var pane in stage.Panes)
        {
            if (pane.Canvas is not { } canvas || pane.Picture is not { } picture || !pane.HasNews()) continue;
            live.Into(picture, !pane.IsLively);
            gl.ClearColor(0, 0, 0, 1);
            gl.Clear(ClearBufferMask.ColorBufferBit);
            card.Draw(canvas, Matrix4x4.CreateScale(2 / canvas.Pixels.X, 2 / canvas.Pixels.Y, 1) * Matrix4x4.CreateTranslation(-1, -1, 0));
            if (!pane.IsLively) live.Done(picture);
        }
    }

    /// Mirrors and monitors: small, without shadows, finished pixel by pixel. A hall's floor takes the shadows of the picture
    /// before: so the menu needs half as many shaders.
    void DrawOthers(Stage stage)
    {
        programs.Maps = stage.Hall != null ? shadows.Maps : 0;
        gpu.Bind(Programs.Unit("Depths"), shadows.Texture);
        gl.FrontFace(FrontFaceDirection.Ccw);       // they are drawn upside down
        foreach (var (take, picture) in others)
        {
            bool hasCopies = !gpu.IsSoftware || floor.Is(take);      // mirrors are seen at half their size: that looks as good without
            live.Into(picture, hasCopies);
            world.Draw(take, stage, isFine: false, isHdr: false);
            if (hasCopies) live.Done(picture);
        }
    }
}
