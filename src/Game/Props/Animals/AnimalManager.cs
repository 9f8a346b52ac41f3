/*
 * Fills a region's pastures with animals. AddTo hangs a thing in the region whose manager holds a
 * template for each kind and a spawn point for each herd. When the manager starts, it files the
 * templates by type, then puts a chance number of animals on shuffled spots and has each one's
 * AnimalController begin its routine. An animal that belongs to no herd is built by its name
 * alone, and gets its interval there.
 */
using Roadmirth.Models.Creatures;
using Roadmirth.World;

namespace Roadmirth.Game.Props;

public enum AnimalType { Cow, Chicken, Goat, Sheep, Horse }

/// Puts animals on a region's pastures when it opens: each time as many as chance wills, and elsewhere.
public sealed class AnimalManager : Component
{
    /// How an animal of a kind is made, and where some of one kind may stand.
    public readonly record struct AnimalTemplateEntry(AnimalType type, Func<Thing> animalTemplate);
    public sealed record AnimalSpawnPoint(AnimalType animalType, IReadOnlyList<Spot> spawnPositions);

    const float shuffles = 25; // degrees from where it is meant to look

    readonly Dictionary<AnimalType, Func<Thing>> templateByType = [];

    public IReadOnlyList<AnimalTemplateEntry> animalTemplates { get; init; } = [];
    /// Positions are relative to it.
    public required Thing spawnParent { get => field; init; }
    public IReadOnlyList<AnimalSpawnPoint> animalSpawnPoints { get; init; } = [];
    public float minActionInterval { get; init; } = 3;
    public float maxActionInterval { get; init; } = 8;
    public Group<AnimalController> allAnimals { get; } = new();

    protected override void OnStart()
    {
        foreach (var entry in animalTemplates) templateByType[entry.type] = entry.animalTemplate;
        SpawnAnimals();
    }

    void SpawnAnimals()
    {
        foreach (var point in animalSpawnPoints)
        {
            if (point.spawnPositions.Count == 0 || !templateByType.TryGetValue(point.animalType, out var template)) continue;
            // A copy, because Shuffle works in place and the list belongs to the spawn point.
            Spot[] spots = [.. point.spawnPositions];
            Shuffle(spots, Game.Random);
            // With 4 spots Index gives 0 to 3, so 1 to 4 animals come. Counting down through the
            // shuffled spots gives each of them a spot of its own.
            for (int count = 1 + Game.Random.Index(spots.Length); count > 0; count--)
            {
                var (animal, spot) = (template(), spots[count - 1]);
                (animal.Position, animal.Rotation) = (spot.At, spot.Stand(spot.Heading is { } way ? way + Game.Random.Between(-shuffles, shuffles) : Game.Random.Between(0, 360)));
                animal.Get<BodyView>()?.Ground = spot.Up;
                spawnParent.Add(animal);
                if (animal.Get<AnimalController>() is not { } mind) continue;
                allAnimals.Add(mind);
                // An animal from AddTo's templates has had a zero interval until now, and with
                // that Begin starts no routine.
                mind.Initialize(minActionInterval, maxActionInterval);
            }
        }
    }

    internal static void Shuffle<T>(IList<T> all, Chance dice)
    {
        // Each place is swapped with one from itself to the end, so what has been placed stays. Of
        // three, the first draws from 3, the second from 2, and the last meets itself.
        for (int i = 0; i < all.Count; i++)
        {
            int other = i + dice.Index(all.Count - i);
            (all[i], all[other]) = (all[other], all[i]);
        }
    }

    // ---- A region's own ----

    static readonly (AnimalType Type, string Kind, string[] Sounds, int Coats)[] kinds =
        [(AnimalType.Cow, "cow", ["cow-1", "cow-2"], 1), (AnimalType.Chicken, "hen", ["hen-1", "hen-2", "hen-3"], 1), (AnimalType.Goat, "goat", ["goat"], 9), (AnimalType.Sheep, "sheep", ["sheep-1", "sheep-2"], 1), (AnimalType.Horse, "horse", [], 9)];

    public static void AddTo(Thing region, Region built)
    {
        // The templates share it, and it goes up with each animal made, whatever its kind. The
        // fifth has number 4: as a goat it gets coat 4, as a cow 4 % 1 = 0.
        int number = 0;
        var herds = new Thing("Animals");
        herds.Add(new AnimalManager
        {
            spawnParent = herds, animalTemplates = [.. kinds.Select(kind => new AnimalTemplateEntry(kind.Type, () => New(kind.Kind, kind.Type, kind.Sounds, number++ % kind.Coats, built.LampLight)))],
            animalSpawnPoints = [.. built.Herds.Select(herd => new AnimalSpawnPoint(kinds.First(kind => kind.Kind == herd.Animal).Type, herd.Spots))],
        });
        region.Add(herds);
    }

    /// One that belongs to no herd.
    internal static Thing New(string kind)
    {
        var (type, _, sounds, coats) = kinds.First(one => one.Kind == kind);
        var animal = New(kind, type, sounds, kind.Length % coats);
        // Setting the interval starts nothing by itself; OnEnabled does, through Begin.
        animal.Get<AnimalController>()!.Interval = (3, 8);
        return animal;
    }

    internal static Thing New(string kind, AnimalType type, string[] sounds, int coat = 0, Func<Vector3, float>? light = null)
    {
        var (body, animator) = Figures.Alive(kind, coat);
        var thing = new Thing(kind, body, animator, new AnimalController { animalType = type, LampLight = light });
        // Horses have no sounds. Leaving here also keeps the remainder below from dividing by
        // zero.
        if (sounds.Length == 0) return thing;
        var voice = new SfxEvents { sfx = new() { Spatial = 1, Near = 4, Far = 90 }, clip = SoundClip.Get($"sounds/{sounds[coat % sounds.Length]}") };
        thing.Add(voice.sfx);
        thing.Add(voice);
        return thing;
    }
}
