using Roadmirth.World;

namespace Roadmirth.Game.Environment;

/// Gives a region its places with sounds, and those that bring music.
static class RegionSounds
{
    public static Thing AddTo(Thing region, RegionRecord record)
    {
        var all = region.Add(new Thing("Sounds"));
        foreach (var zone in record.SoundZones)
            foreach (var word in zone.Loops.Concat(zone.OneShots))
                if (Content.Get<PlaceSound>(word) is { } sound)
                    all.Add(sound.Zone($"{zone.Id}: {word}", sound.Source(record) ?? new((float)zone.X, (float)zone.Y, (float)zone.Z), (float)zone.Radius));
        foreach (var zone in record.MusicZones)
        {
            var trigger = new BackgroundMusicTrigger { playChance = .7f, triggerOnce = false, cooldownSeconds = 600 };
            all.Add(new Thing(zone.Id, trigger, new MusicZoneWatch { Trigger = trigger, Radius = (float)zone.Radius, Region = record.Id }) { Position = new((float)zone.X, (float)zone.Y, (float)zone.Z) });
        }
        return region;
    }
}

/// Notices when the player's truck comes into a wide place. A trigger half a mile across would bother the physics with
/// every car.
sealed class MusicZoneWatch : Component
{
    const float looksEvery = 1; // seconds
    float sinceLook;
    bool? isInside;

    public required BackgroundMusicTrigger Trigger { get => field; init; }
    public required string Region { get; init; }
    public float Radius { get; init; }

    protected override void OnUpdate()
    {
        if ((sinceLook += Clock.Delta) < looksEvery) return;
        sinceLook = 0;
        if (Vehicle.VehicleManager.Instance?.ActiveVehicle?.vc?.Thing is not { } truck) return;
        bool isNow = Vector3.Distance(truck.WorldPosition, Thing.WorldPosition) < Radius;
        if (isNow && isInside == false)
        {
            BackgroundMusicManager.Instance?.EnterRegion(Region);
            Trigger.TryPlayFrom(truck);
        }
        isInside = isNow;
    }
}
