namespace Roadmirth.Engine.Desktop;

/// One camera's picture in one frame: what it sees, and what the shaders need to know about it.
sealed class Take
{
    /// The cab has its own slice of the depths and begins close to the eye.
    public const float CabDepths = .1f, CabNear = .04f, CabFar = 14;
    const float LandRepeats = 600; // metres
    public Sight Sight { get; } = new();
    Frame frame;
    public ref Frame Frame => ref frame;
    public Matrix4x4 CabView { get; private set; }
    /// What is read comes later, on a larger picture.
    public bool IsEnlarged { get; set; }
    /// Half the picture's size one metre ahead.
    public Vector2 Lens { get; private set; }

    /// Upside down: pictures on things keep their upper row first. With a floor: as the camera is mirrored in it.
    public void Aim(Camera camera, float wide, float tall, int pixelsHigh, Vector3 origin, bool isUpsideDown, float? floor = null)
    {
        var (at, turn) = (camera.Thing.WorldPosition, camera.Thing.WorldRotation);
        if (floor is { } height) (at.Y, turn) = (2 * height - at.Y, new(-turn.X, turn.Y, -turn.Z, turn.W));
        Vector3 ahead = Vector3.Transform(Vector3.UnitZ, turn), up = Vector3.Transform(Vector3.UnitY, turn), right = Vector3.Transform(Vector3.UnitX, turn);
        Lens = new(wide, tall);
        Sight.Clear();
        Sight.Eye = at - origin;
        (Sight.Sees, Sight.Until) = (camera.Sees, camera.ThingsUntil);
        (Sight.Watched, Sight.Watches, Sight.IsStill) = (floor == null ? camera.Watched - origin : null, camera.Watches, camera.IsStill);
        Sight.Room = camera.Room;
        var view = Space.View(Sight.Eye, ahead, up);
        if (isUpsideDown)
        {
            view *= Matrix4x4.CreateScale(1, -1, 1);
            tall = -tall;
        }
        Sight.View = view * Space.Perspective(wide, Lens.Y, camera.Near, camera.Far);
        CabView = view * Space.Perspective(wide, Lens.Y, CabNear, CabFar);
        frame.View = Sight.View;
        (frame.Right, frame.Up, frame.Ahead) = (new(right * wide, 0), new(up * tall, isUpsideDown ? 1 : 0), new(ahead, 2 * Lens.Y / pixelsHigh));
    }

    /// Moves the whole picture, in its own pixels: how many it has may be known only after aiming.
    public void Shift(Vector2 pixels, int width, int height)
    {
        frame.Ahead.W = 2 * Lens.Y / height;
        var aside = Matrix4x4.Identity;
        (aside.M41, aside.M42) = (pixels.X * 2 / width, pixels.Y * 2 / height);
        (Sight.View, CabView) = (Sight.View * aside, CabView * aside);
        frame.View = Sight.View;
    }

    /// Below a closed sky weak computers see no pools of sun wander over the land: all of it gets what those give on average.
    public void Light(Atmosphere air, double seconds, Vector3 origin, bool hasPools)
    {
        const float thin = .003f, thick = .012f; // fog, as the share of the view that it takes per metre
        // in deep shade one sees what the sunlit land around throws back; lightning lights the whole land for a moment
        var sky = air.Sky * (Vector3.One + new Vector3(.8f, .46f, .05f) * air.Widened) + new Vector3(.5f, .6f, .8f) * air.Flash * .15f;
        // at dusk the sky still helps to see, and lamps do less
        float dusk = float.Lerp(.45f, 1, air.Dark);
        frame.Eye = new(Sight.Eye, (float)(seconds % 100000));
        frame.Place = new(origin.X % LandRepeats, origin.Z % LandRepeats, 0, 0);
        frame.ToSun = new(air.ToSun, air.Dark);
        frame.SunAt = new(air.SunAt ?? air.ToSun, air.Mirrored);
        float even = hasPools ? 0 : air.Soft * (1 - air.Dark);
        var brighter = Vector3.Lerp(Vector3.One, new(2.3f, 2.05f, 1.7f), even);
        frame.Sun = new(air.Sun * air.Filter * brighter, air.Exposure * (1 + air.Widened));
        float haze = air.Haze + air.Dust * (1 - .8f * air.Dark), thickness = Ease.Smooth(Math.Clamp((air.Haze - thin) / (thick - thin), 0, 1));
        // dust alone is none
        float low = Math.Clamp(haze * 900 - .5f, 0, 1) * Math.Clamp((air.Mist - .0013f) / .0004f, 0, 1) * (1 - thickness);
        frame.SunAloft = new((air.SunAloft ?? air.Sun) * air.Filter, low);
        frame.Sky = new(sky * air.Filter, haze);
        float mistHeight = Math.Max(1, air.MistHeight), aboveEye = air.MistLevel - origin.Y - Sight.Eye.Y;
        frame.Earth = new(air.Ground * air.Filter, air.Mist * MathF.Exp(Math.Clamp(aboveEye / mistHeight, -9, 1.5f)));
        frame.Zenith = new(air.Zenith * air.Filter, 1 / mistHeight);
        // who sits indoors in rain or fog lights a lamp in the evening, not at noon
        float dull = .8f * air.Murk * Math.Clamp(1 - 3 * (air.SunAt?.Y ?? 0), 0, 1);
        frame.Middle = new(air.Middle * air.Filter, float.Lerp(.1f, 2.1f, Math.Max(air.Windows, dull) * dusk));
        frame.Horizon = new(air.Horizon * air.Filter, thickness);
        frame.Low = new(air.Low * air.Filter, air.Flare);
        frame.Glow = new(air.Glow * air.Filter, air.StreetLamps * dusk * .78f);
        frame.Weather = new(air.Clouds, air.Wet, air.Rain, air.HighClouds);
        frame.Water = new(air.Sheen, air.Puddles, air.Ripples, air.Damp);
        frame.NearLight.W = float.Lerp(.1f, 2.8f, air.Signs * dusk);
        frame.Moon = new(air.ToMoon ?? air.ToSun, air.Stars * Math.Clamp(air.Dark * 2.5f - 1.5f, 0, 1));
        frame.MoonLight = new(air.Moon * air.Filter * air.Dark, 1 - Math.Clamp(air.Shade, 0, 1) * (1 - .5f * even)); // nothing casts a clear shadow in rain
        frame.Right.W = air.Disc;
        frame.Clouds = new(air.CloudColour, air.CloudDrift);
        frame.CabLight.W = .7f * Math.Clamp(air.Clouds * 6 - 1.2f, 0, 1) * (1 - air.Soft) * (1 - air.Dark);
        // as long as the sky glows one sees colours, and fewer below clouds
        float night = air.Dark * air.Dark * (air.SunAt is { } sun ? Math.Clamp((-.15f - sun.Y) / .17f, 0, 1) : 1);
        frame.High = new(air.HighCloudColour, Math.Max(night, .10f * air.Soft * (1 - air.Dark)));
        var strike = air.FlashAt - origin - Sight.Eye;
        frame.Flash = new(strike.LengthSquared() > 1 ? Vector3.Normalize(strike) : Vector3.UnitY, air.Flash);
    }
}
