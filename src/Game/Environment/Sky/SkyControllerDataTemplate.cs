namespace Roadmirth.Game.Environment;

/// A day's sky in one kind of weather: a row for each thing that changes, with its values at 0, 2, 4 … 22 o'clock, or the
/// only one that it has all day. Rows at the end may be left out.
[Content("sky")]
public sealed record SkyControllerDataTemplate(
    WeatherType Weather,
    [Within(0, 10)] float MaxSunIntensity, [Within(0, 10)] float MaxMoonIntensity, bool IsRaining,
    Dictionary<float, Color> AmbientLight,
    Gradient[] SkyColor, Gradient[] SunColor, Color[] MoonColor,
    [Within(0, 4)] float[] Sun, [Within(0, 1)] float[] Shadow, [Within(0, 4)] float[] Scattering, [Within(0, 4)] float[] Stars, Course[] Light,
    Course[] Clouds, Color[] CloudColor, [Within(0, 1)] float[] HighClouds,
    Gradient[] FogColor, Course[] Fog, Course[] Mist, Course[] Environment,
    Course[]? Rain = null, Course[]? Reflection = null, [Within(0, 4)] float[]? LensFlare = null, Color[]? HighCloudColor = null, [Within(0, .1)] float[]? CloudSpeed = null,
    [Within(0, 10)] float[]? FogMultiplier = null, [Within(0, 10)] float[]? EnvironmentMultiplier = null, [Within(0, 20)] float Wind = 1.5f) : IChecked
{
    const int keys = 12;
    const float usualCloudSpeed = .0012f;

    public static SkyControllerDataTemplate Clear => Content.Get<SkyControllerDataTemplate>("clear")!;

    sealed class Wishes { public SkyControllerDataTemplate? Sky; }
    /// What developers want to see, with all its weather, whatever the saved game says.
    public static SkyControllerDataTemplate? Wish { get => GameHost.State<Wishes>().Sky; set => GameHost.State<Wishes>().Sky = value; }
    /// Until the weather brings another.
    public static SkyControllerDataTemplate First => Wish ?? Clear;

    /// Lies over everything that is lit; from 0 to 1 over the whole day.
    public Gradient AmbientLightGradient() => new([.. AmbientLight.OrderBy(stop => stop.Key).Select(stop => (stop.Key / 24, stop.Value))]);

    /// At 0, 2, 4 … 22 o'clock.
    public IReadOnlyList<SkyTimeData> Times() => [.. Enumerable.Range(0, keys).Select(At)];

    SkyTimeData At(int i)
    {
        return new()
        {
            skyColorGradient = Of(SkyColor), sunColorGradient = Of(SunColor), moonColor = Gradient.Linear(Of(MoonColor)),
            sunIntensity = Of(Sun), lensFlareIntensity = Or(LensFlare, 0), shadowIntensity = Of(Shadow), scatteringIntensity = Of(Scattering), starIntensity = Of(Stars),
            lightIntensityOverday = Of(Light), cloudIntensity = Of(Clouds), cloudColor = Gradient.Linear(Of(CloudColor)),
            cloud2Intensity = Of(HighClouds), cloud2Color = Gradient.Linear(Of(HighCloudColor ?? CloudColor)), cloudSpeedX = Or(CloudSpeed, usualCloudSpeed),
            fogColorOverDay = Of(FogColor), fogDensityOverDay = Of(Fog), fogDensityMultiplier = Or(FogMultiplier, 1), mistOverDay = Of(Mist),
            environmentIntensityOverDay = Of(Environment), environmentReflectionIntensity = Or(Reflection, new(1f)), environmentIntensityMultiplier = Or(EnvironmentMultiplier, 1),
            rainIntensityOverDay = Or(Rain, new(0f)),
        };
        T Of<T>(T[] row) => row[i % row.Length];
        T Or<T>(T[]? row, T usual) => row == null ? usual : Of(row);
    }

    public IEnumerable<string> Faults()
    {
        (string Name, Array? Row)[] rows =
        [
            (nameof(SkyColor), SkyColor), (nameof(SunColor), SunColor), (nameof(MoonColor), MoonColor), (nameof(Sun), Sun), (nameof(Shadow), Shadow),
            (nameof(Scattering), Scattering), (nameof(Stars), Stars), (nameof(Light), Light), (nameof(Clouds), Clouds), (nameof(CloudColor), CloudColor),
            (nameof(HighClouds), HighClouds), (nameof(FogColor), FogColor), (nameof(Fog), Fog), (nameof(Mist), Mist), (nameof(Environment), Environment),
            (nameof(Rain), Rain), (nameof(Reflection), Reflection), (nameof(LensFlare), LensFlare), (nameof(HighCloudColor), HighCloudColor), (nameof(CloudSpeed), CloudSpeed),
            (nameof(FogMultiplier), FogMultiplier), (nameof(EnvironmentMultiplier), EnvironmentMultiplier),
        ];
        foreach (var (name, row) in rows)
        {
            if (row != null && row.Length is not (1 or keys)) yield return $"{name} needs one value, or {keys} for every second hour, not {row.Length}";
            // otherwise the light would jump every two hours
            bool changes = name != nameof(SkyColor) && (row?.Cast<object>().Any(value => value is Gradient { EndsAsItBegins: false } or Course { EndsAsItBegins: false }) ?? false);
            if (changes) yield return $"{name} has values that don't end as they begin";
        }
        if (AmbientLight.Count == 0) yield return "AmbientLight needs a colour";
    }
}
