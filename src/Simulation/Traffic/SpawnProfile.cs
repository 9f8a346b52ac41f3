namespace Roadmirth.Simulation;

/// One kind of vehicle in a group. MaxPool: how many of it there are at most; 0 or less for any number.
public sealed record SpawnOption(string Template, int MaxPool = 0);

/// Vehicles of one sort. MaxActive: how many of them drive at most in usual traffic, and their share of the mix.
public sealed record SpawnGroup(string Name, int MaxActive, SpawnOption[] Options);

/// Which vehicles drive here, and how many of each.
[Content("traffic/profiles.json")]
public sealed record SpawnProfile(SpawnGroup[] Groups) : IChecked
{
    public string Name { get; init; } = "";
    /// One of these sets out before the player now and then, for him to overtake.
    public string? Slow { get; init; }

    public static SpawnProfile Of(string name) => Content.All<SpawnProfile>()[name] with { Name = name };

    IEnumerable<string> IChecked.Faults()
    {
        if (Slow != null && !VehicleKind.All.ContainsKey(Slow)) yield return $"there is no vehicle '{Slow}'";
        foreach (var group in Groups)
        {
            if (group.Options.Length == 0) yield return $"{group.Name} has no vehicles";
            foreach (var option in group.Options)
                if (!VehicleKind.All.ContainsKey(option.Template)) yield return $"there is no vehicle '{option.Template}'";
        }
    }
}
