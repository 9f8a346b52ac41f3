namespace Roadmirth.Simulation;

/// Picks the next vehicle so that the profile's mix comes about.
sealed class SpawnMix(SpawnProfile profile, Chance chance)
{
    readonly VehicleKind[][] kinds = [.. profile.Groups.Select(group => group.Options.Select(option => VehicleKind.All[option.Template]).ToArray())];
    readonly int[][] driving = [.. profile.Groups.Select(group => new int[group.Options.Length])];

    /// Null when every group is full.
    public VehicleKind? Pick(TrafficVehicle[] vehicles)
    {
        Count(vehicles);
        float total = 0;
        for (int i = 0; i < kinds.Length; i++) total += Share(i);
        float left = chance.Between(0, total);
        for (int i = 0; i < kinds.Length; i++)
            if (Share(i) > 0 && (left -= Share(i)) <= 0) return Pick(i);
        return null;
    }

    VehicleKind? Pick(int group)
    {
        int first = chance.Index(kinds[group].Length);
        for (int i = 0; i < kinds[group].Length; i++)
        {
            int option = (first + i) % kinds[group].Length, most = profile.Groups[group].Options[option].MaxPool;
            if (most <= 0 || driving[group][option] < most) return kinds[group][option];
        }
        return null;
    }

    void Count(TrafficVehicle[] vehicles)
    {
        foreach (var group in driving) Array.Clear(group);
        foreach (var car in vehicles)
        {
            if (!car.Active) continue;
            for (int i = 0; i < kinds.Length; i++)
                if (Array.IndexOf(kinds[i], car.Kind) is >= 0 and int option) driving[i][option]++;
        }
    }

    /// None while the group is full.
    int Share(int group)
    {
        int sum = 0;
        foreach (int count in driving[group]) sum += count;
        return sum < profile.Groups[group].MaxActive ? profile.Groups[group].MaxActive : 0;
    }
}
