using Roadmirth.World;

namespace Roadmirth.Game.Environment;

/// What a kind of place sounds like: names of sounds that go on, and of those that come now and then.
[Content("ambience.json")]
public sealed record PlaceSounds(EnvironmentSoundCategory Category, string[] Loops, string[] OneShots, [Within(0, 1)] float Volume = 1,
    EnvironmentTimeRule Time = EnvironmentTimeRule.Always) : IChecked
{
    IEnumerable<string> IChecked.Faults() =>
        Loops.Concat(OneShots).Where(sound => !File.Exists(Content.File($"sounds/{sound}.ogg"))).Select(sound => $"there is no sound '{sound}'");
}

/// Gives a region its places with sounds, and those that bring music.
static class RegionSounds
{
    static readonly Vector2 slightly = new(.94f, 1.06f);

    public static Thing AddTo(Thing region, RegionRecord record)
    {
        var all = region.Add(new Thing("Sounds"));
        foreach (var zone in record.SoundZones)
            if (Content.Get<PlaceSounds>(zone.Kind) is { } sounds) all.Add(new Thing(zone.Id, Zone(zone, sounds)) { Position = new((float)zone.X, (float)zone.Y, (float)zone.Z) });
        foreach (var zone in record.MusicZones)
        {
            var trigger = new BackgroundMusicTrigger { playChance = .7f, triggerOnce = false, cooldownSeconds = 600 };
            all.Add(new Thing(zone.Id, trigger, new MusicZoneWatch { Trigger = trigger, Radius = (float)zone.Radius }) { Position = new((float)zone.X, (float)zone.Y, (float)zone.Z) });
        }
        return region;
    }

    static EnvironmentAmbienceZone Zone(SoundZone zone, PlaceSounds sounds) => new()
    {
        category = sounds.Category, timeRule = sounds.Time, baseVolume = sounds.Volume,
        radius = (float)zone.Radius, fadeDistance = (float)zone.Radius * .5f,
        spatialBlend = .7f, minDistance = (float)zone.Radius * .35f, maxDistance = (float)zone.Radius * 1.5f,
        loopClips = [.. sounds.Loops.Select(sound => new EnvironmentWeightedAudioClip(SoundClip.Get($"sounds/{sound}")))],
        oneShotClips = [.. sounds.OneShots.Select(sound => new EnvironmentWeightedAudioClip(SoundClip.Get($"sounds/{sound}"), volume: .6f, pitchRange: slightly))],
    };
}

/// Notices when the player's truck comes into a wide place. A trigger half a mile across would bother the physics with
/// every car.
sealed class MusicZoneWatch : Component
{
    const float looksEvery = 1; // seconds
    float sinceLook;
    bool? isInside;

    public required BackgroundMusicTrigger Trigger { get => field; init; }
    public float Radius { get; init; }

    protected override void OnUpdate()
    {
        if ((sinceLook += Clock.Delta) < looksEvery) return;
        sinceLook = 0;
        if (Vehicle.VehicleManager.Instance?.ActiveVehicle?.vc?.Thing is not { } truck) return;
        bool isNow = Vector3.Distance(truck.WorldPosition, Thing.WorldPosition) < Radius;
        if (isNow && isInside == false) Trigger.TryPlayFrom(truck);
        isInside = isNow;
    }
}
