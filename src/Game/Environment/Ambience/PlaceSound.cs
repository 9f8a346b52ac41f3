using Roadmirth.World;

namespace Roadmirth.Game.Environment;

/// How something that the regions name is heard: "church bell", "frogs at night". One with seconds in `every` comes now and
/// then, by chance; any other goes on. `hours` are those of the game's clock. `at`: the landmark, the town or the animals that it
/// comes from, where a region has them; else it is heard around the middle of its place. `reach` in metres.
[Content("ambience.json")]
public sealed record PlaceSound(EnvironmentSoundCategory Category, string[] Sounds, [Within(0, 1)] float Volume = 1, float[]? Every = null, float[]? Hours = null,
    string[]? At = null, [Within(0, 2000)] float Reach = 0, EnvironmentWeatherRule Weather = EnvironmentWeatherRule.Any, [Within(.25, 4)] float Pitch = 1) : IChecked
{
    static readonly Vector2 slightly = new(.95f, 1.05f);

    IEnumerable<string> IChecked.Faults()
    {
        foreach (var sound in Sounds) if (!File.Exists(Content.File($"sounds/{sound}.ogg"))) yield return $"there is no sound '{sound}'";
        if (Every is { } every && (every is not [> 0, var most] || most < every[0])) yield return "'every' takes two numbers of seconds, the smaller one first";
        if (Hours is { Length: not 2 }) yield return "'hours' takes two numbers";
    }

    /// Its own place in the world: each fades, begins and rests for itself.
    public Thing Zone(string name, Vector3 middle, float radius)
    {
        bool comes = Every != null, isPoint = At != null;
        if (Reach > 0) radius = Reach;
        var clips = Sounds.Select(sound => new EnvironmentWeightedAudioClip(SoundClip.Get($"sounds/{sound}"), pitchRange: Pitch * (comes ? slightly : Vector2.One))).ToArray();
        return new Thing(name, new EnvironmentAmbienceZone
        {
            category = Category, baseVolume = Volume, weatherRule = Weather,
            timeRule = Hours == null ? EnvironmentTimeRule.Always : EnvironmentTimeRule.CustomWindow, customStartHour = Hours?[0] ?? 0, customEndHour = Hours?[1] ?? 24,
            radius = radius, fadeDistance = radius * .5f, spatialBlend = isPoint ? .9f : .7f, minDistance = radius * (isPoint ? .15f : .35f), maxDistance = radius * 1.5f,
            loopClips = comes ? [] : clips, oneShotClips = comes ? clips : [], oneShotIntervalRange = comes ? new(Every![0], Every[1]) : default,
        }) { Position = middle };
    }

    public Vector3? Source(RegionRecord region)
    {
        foreach (var id in At ?? [])
        {
            if (region.Landmarks.FirstOrDefault(one => one.Id == id) is { } mark) return new((float)mark.X, (float)(mark.Y + mark.Height * .7), (float)mark.Z);
            if (region.SetPieces.FirstOrDefault(one => one.Id == id) is { } piece) return new((float)piece.X, (float)piece.Y, (float)piece.Z);
            if (region.Towns.FirstOrDefault(one => one.Id == id) is { } town) return new((float)town.X, (float)town.Y, (float)town.Z);
        }
        return null;
    }
}
