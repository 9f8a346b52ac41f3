namespace Roadmirth.Game.Environment;

/// Turns the hour into light: moves sun and moon, mixes the colours of the sky, and paints the air with them. The clock
/// leads it; without a clock it stands still at its hour.
[Single(Second.Replaces), Order(-90)]
public sealed class SkyController : Component
{
    /// Seconds in which another weather comes that somebody has asked for.
    public const float Soon = 30;
    float lastTime = -1;
    SkyBlend currentSkyTimeData;
    /// What gives way to the next one, the oldest first. Hours pass for it, too: who sleeps through a change wakes by day.
    readonly List<Change> changes = [];
    readonly record struct Change(SkyHours From, float Share, float Seconds);

    public float time { get; set; } = 9;
    public required SkyTimeDataController skyTimeDataController { get => field; init; }
    public required SkyLight mainLight_Sun { get => field; init; }
    public required SkyLight mainLight_Moon { get => field; init; }

    /// How hard it rains below this sky at this hour.
    public float Rain => skyTimeDataController.skyTimeDataCollection.IsRaining ? currentSkyTimeData.rainIntensity : 0;
    /// Metres a second.
    public float Wind => skyTimeDataController.skyTimeDataCollection.Wind;

    public static SkyController? Instance => GameHost.Single<SkyController>();

    /// A sky that stands still, where no clock leads one.
    public static Thing Standing(float hour, SkyControllerDataTemplate? kind = null)
    {
        var thing = new Thing("Sky");
        var sky = AddTo(thing, hour);
        if (kind != null) sky.skyTimeDataController.SetSkyProfile(kind);
        return thing;
    }

    /// A sky for the scene. The paths of sun and moon lean to the south, as seen from a temperate land.
    public static SkyController AddTo(Thing thing, float hour)
    {
        const float sunriseFrom = 74, lean = -38;
        var (sun, moon, data) = (new SkyLight(), new SkyLight { Colour = new(.54f, .69f, 1), Shadows = .7f }, new SkyTimeDataController());
        var sky = new SkyController { time = hour, skyTimeDataController = data, mainLight_Sun = sun, mainLight_Moon = moon };
        thing.Angles = new(0, sunriseFrom, lean);
        thing.Add(new Thing("Sun", sun));
        thing.Add(new Thing("Moon", moon));
        thing.Add(data);
        thing.Add(sky);
        thing.Add(new Lamplighter { sky = sky });
        return sky;
    }

    /// For land that was turned.
    public void Turn(Quaternion by)
    {
        Thing.Rotation = by * Thing.Rotation;
        ForceRefresh();
    }

    protected override void OnCreated() => ForceRefresh();

    protected override void OnUpdate()
    {
        time %= 24;
        var air = Game.Stage.Air;
        // out of a hall one sees the mean of many pictures, and each would show them elsewhere
        if (Game.Stage.Hall == null) air.CloudDrift = (air.CloudDrift + currentSkyTimeData.cloudSpeedX * Clock.Delta) % Atmosphere.CloudsRepeat;
        if (changes.Count == 0 && time == lastTime) return; // in steps, the sun would push many shadows on at once
        for (int i = 0; i < changes.Count; i++) changes[i] = changes[i] with { Share = changes[i].Share + Clock.Delta / changes[i].Seconds };
        changes.RemoveRange(0, changes.FindLastIndex(static change => change.Share >= 1) + 1);
        Refresh();
    }

    /// To another kind of weather. Players see it come; behind a loading screen it is there at once.
    public void SetSkyProfile(SkyControllerDataTemplate profile, float seconds = Soon)
    {
        if (Game.Stage.IsLoading) changes.Clear();
        else changes.Add(new(skyTimeDataController.Hours, 0, seconds));
        skyTimeDataController.SetSkyProfile(profile);
        Refresh();
    }

    /// At once, also when the weather is just changing.
    public void ForceRefresh()
    {
        changes.Clear();
        Refresh();
    }

    void Refresh()
    {
        lastTime = time;
        currentSkyTimeData = Of(0);
        for (int i = 0; i < changes.Count; i++) currentSkyTimeData = SkyBlend.Mix(currentSkyTimeData, Of(i + 1), Ease.Smooth(changes[i].Share));
        ControllerSunAndMoonTransform();
        SetProperties();
    }

    SkyBlend Of(int change) => change < changes.Count ? changes[change].From.At(time) : skyTimeDataController.GetSkyTimeData(time);

    /// The sun rises at 6, stands highest at 12 and sets at 18; the moon does so twelve hours later.
    public void ControllerSunAndMoonTransform()
    {
        mainLight_Sun.Thing.Angles = new((time - 6) * 15, 180, 0);
        mainLight_Moon.Thing.Angles = new(time >= 18 ? (time - 18) * 15 : time * 15 + 90, 180, 0);
    }

    void SetProperties()
    {
        var sky = currentSkyTimeData;
        (mainLight_Sun.Colour, mainLight_Sun.Shadows) = (sky.sunColor, sky.shadowIntensity);
        SetLightIntensity(sky.lightIntensity);
        if (skyTimeDataController.skyTimeDataCollection.IsRaining) TimeManager.Instance?.SetReainIntensity(sky.rainIntensity);
        SkyPainter.Paint(Game.Stage.Air, sky, mainLight_Sun, mainLight_Moon);
    }

    /// 1 is the sun's, 0 the moon's.
    public void SetLightIntensity(float intensity)
    {
        intensity = Math.Clamp(intensity, 0, 1);
        mainLight_Sun.Intensity = intensity * currentSkyTimeData.maxSunIntensity;
        mainLight_Moon.Intensity = (1 - intensity) * currentSkyTimeData.maxMoonIntensity;
    }
}
