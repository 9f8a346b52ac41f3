namespace Roadmirth.Simulation;

/// One template of a group. MaxPool: how many of it may drive at once; 0 or less for any number.
public sealed record SpawnOption(string Template, int MaxPool = 0);

/// Vehicles of one sort. MaxActive: how many of them may drive at once, and their share of the mix; 0 or less for none.
public sealed record SpawnGroup(string Name, int MaxActive, SpawnOption[] Options);

/// Which vehicles drive here, and how many of each.
public sealed record SpawnProfile(string Name, SpawnGroup[] Groups);

/// Picks the next vehicle so that the profile's mix comes about.
sealed class SpawnMix(SpawnProfile profile, VehicleKind[] kinds)
{
    readonly VehicleKind[][] options = [.. profile.Groups.Select(group => group.Options.Select(option => Find(kinds, option.Template)).ToArray())];
    readonly int[][] driving = [.. profile.Groups.Select(group => new int[group.Options.Length])];

    static VehicleKind Find(VehicleKind[] kinds, string template) =>
        Array.Find(kinds, kind => kind.Name == template) ?? throw new ArgumentException($"Traffic has no vehicle '{template}'");

    /// Null when every group is full.
    public VehicleKind? Pick(TrafficVehicle[] vehicles, Chance chance)
    {
        Count(vehicles);
        float total = 0;
        for (int i = 0; i < options.Length; i++) total += Room(i);
        float left = chance.Between(0, total);
        for (int i = 0; i < options.Length; i++)
        {
            if (Room(i) == 0 || (left -= Room(i)) > 0) continue;
            int first = chance.Index(options[i].Length);
            for (int k = 0; k < options[i].Length; k++)
            {
                int option = (first + k) % options[i].Length;
                if (HasRoom(i, option)) return options[i][option];
            }
        }
        return null;
    }

    void Count(TrafficVehicle[] vehicles)
    {
        foreach (var group in driving) Array.Clear(group);
        foreach (var car in vehicles)
        {
            if (!car.Active) continue;
            for (int i = 0; i < options.Length; i++)
            {
                int option = Array.IndexOf(options[i], car.Kind);
                if (option >= 0) driving[i][option]++;
            }
        }
    }

    /// Its share of the mix while it isn't full.
    int Room(int group) => Sum(driving[group]) < profile.Groups[group].MaxActive ? profile.Groups[group].MaxActive : 0;

    bool HasRoom(int group, int option)
    {
        int most = profile.Groups[group].Options[option].MaxPool;
        return most <= 0 || driving[group][option] < most;
    }

    static int Sum(int[] counts)
    {
        int sum = 0;
        foreach (int count in counts) sum += count;
        return sum;
    }
}
