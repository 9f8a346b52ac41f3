using Roadmirth.World;

namespace Roadmirth.Game.Companions;

/// A place where a pet may wait. Places with the same key share one chance for each visit to the road.
public sealed class CompanionSpawnPoint : Component
{
    sealed class State { public Group<CompanionSpawnPoint> All { get; } = new(); }

    const string area = "WorldArea", clone = "(Clone)";

    /// Those that are there now.
    public static Group<CompanionSpawnPoint> All => GameHost.State<State>().All;

    /// Empty: the area or region that it lies in.
    public string worldKey { get; init; } = "";
    /// Empty: any.
    public IReadOnlyList<string> petIds { get; init; } = [];
    /// For trying pets out: no chance decides there.
    public bool testSpot { get; init; }
    /// How brightly the region's lamps light one of its places.
    public Func<Vector3, float>? LampLight { get; init; }

    public string WorldKey => testSpot ? $"test:{GetHashCode()}" : worldKey != "" ? worldKey : AreaName;
    public bool Allows(string petId) => petIds.Count == 0 || petIds.Contains(petId);

    /// The nearest area above it, or what lies highest below the world's root.
    string AreaName
    {
        get
        {
            var highest = Thing;
            for (var at = Thing; at != null; at = at.Parent)
            {
                if (at.Name.StartsWith(area, StringComparison.Ordinal)) return at.Name.Replace(clone, "").Trim();
                if (at.Parent != null) highest = at;
            }
            return highest.Name.Replace(clone, "").Trim();
        }
    }

    protected override void OnEnabled()
    {
        All.Add(this);
        CompanionWorldSpawner.Ensure();
    }

    protected override void OnDisabled() => All.Remove(this);

    /// All of a region. Each has its own chance: so drivers meet a pet often enough to become friends.
    public static void AddTo(Thing thing, Region region)
    {
        var all = new Thing("Pets");
        foreach (var spot in region.Record.PetSpots)
            all.Add(new Thing(spot.Id, new CompanionSpawnPoint { worldKey = spot.Id, petIds = spot.PetIds, LampLight = region.LampLight }) { Position = new((float)spot.X, (float)spot.Y, (float)spot.Z), Angles = new(0, (float)spot.Heading, 0) });
        thing.Add(all);
    }
}
