namespace Roadmirth.Simulation;

/// The vehicles of a profile, made once and used again and again. Each keeps its kind.
sealed class VehiclePool
{
    readonly SpawnGroup[] groups;
    readonly int[] driving;
    readonly Chance chance;
    readonly int places;

    public TrafficVehicle[] Cars { get; }
    /// Nobody picks it by chance: it sets out where the player can pass it.
    public TrafficVehicle? Slow { get; }

    public VehiclePool(SpawnProfile profile, int size, Chance chance)
    {
        (groups, driving, this.chance) = (profile.Groups, new int[profile.Groups.Length + 1], chance);
        places = Math.Max(1, groups.Sum(group => group.MaxActive));
        var cars = new List<TrafficVehicle>();
        var made = groups.Select(group => new int[group.Options.Length]).ToArray();
        while (cars.Count < size && Neediest(made) is >= 0 and int group)
        {
            int option = Rarest(group, made[group]);
            made[group][option]++;
            cars.Add(new(cars.Count, groups[group].Options[option].Template, group));
        }
        if (profile.Slow is { } slow) cars.Add(Slow = new(cars.Count, slow, groups.Length));
        Cars = [.. cars];
    }

    /// The group that is furthest behind its share; −1 when none may have more.
    int Neediest(int[][] made)
    {
        int best = -1;
        float least = float.MaxValue;
        for (int i = 0; i < groups.Length; i++)
        {
            float full = (made[i].Sum() + .5f) / MathF.Max(groups[i].MaxActive, .01f);
            if (groups[i].MaxActive > 0 && full < least && Rarest(i, made[i]) >= 0) (least, best) = (full, i);
        }
        return best;
    }

    int Rarest(int group, int[] made)
    {
        int best = -1;
        for (int i = 0; i < made.Length; i++)
        {
            int most = groups[group].Options[i].MaxPool;
            if ((most <= 0 || made[i] < most) && (best < 0 || made[i] < made[best])) best = i;
        }
        return best;
    }

    /// One that doesn't drive, of a group that isn't full. Null when there is none. Whoever wants more vehicles than the groups
    /// have places for gets as many more of each.
    public TrafficVehicle? Pick(int wanted)
    {
        float grown = MathF.Max(1, wanted / (float)places);
        Array.Clear(driving);
        foreach (var car in Cars) if (car.Active) driving[car.Group]++;
        int count = 0;
        foreach (var car in Cars) if (IsReady(car, grown)) count++;
        int left = count > 0 ? chance.Index(count) : -1;
        foreach (var car in Cars) if (IsReady(car, grown) && left-- == 0) return car;
        return null;
    }

    bool IsReady(TrafficVehicle car, float grown) => !car.Active && car != Slow && driving[car.Group] < groups[car.Group].MaxActive * grown;
}
