/*
 * Starts a traffic trial in a scene that already has its spawner and spawn point. OnStart runs
 * Begin, which sets hour and weather, sizes the simulation, spawns the truck, puts it on its mark,
 * fuels it and at the end raises IsReady. The static methods size the simulation without a drive:
 * Crowd also restarts it, while ConfigureTrafficPool only sets pool and profile. Both rely on
 * Stretch for a profile with enough cars in it.
 */
using Roadmirth.Game.Drive;
using Roadmirth.Game.Environment;
using Roadmirth.Game.Jobs;
using Roadmirth.Game.Shell;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Tools;

/// There is no fifth model: the last one stands in for it.
public enum TestTruck { Truck1 = 1, Truck2, Truck3, Truck4, Truck5 }

/// Starts a drive that tries out the traffic: hour and weather, as many cars as wanted, a truck among them.
public sealed class TrafficTestBootstrap : Component
{
    /// Cars that the simulation keeps back from those that drive at first.
    const int reserve = 3;
    const float fills = 10_000, fadesIn = .5f;

    public TestTruck truck { get; init; } = TestTruck.Truck1;
    public string truckAddressOverride { get; init; } = "";
    public Thing? spawnPoint { get => field.IfAlive; init; }
    public JobRuntimeSpawner? runtimeSpawner { get => field.IfAlive; init; }
    public FuelManager? fuelManager { get => field.IfAlive; init; }
    /// Room for so many cars; 0 for the game's own.
    public int trafficPoolOverride { get; init; }
    /// So many drive; -1 for the game's own.
    public int trafficDensity { get; init; } = -1;
    public bool setStartHour { get; init; } = true;
    public float startHour { get; init; } = 12;
    public bool setWeather { get; init; } = true;
    public WeatherType weather { get; init; }
    public bool fillFuel { get; init; } = true;

    /// The truck stands there.
    public Live<bool> IsReady { get; } = new(false);

    /// <summary>
    /// An override wins, without the spaces around it. Otherwise the number comes from the enum, so
    /// Truck3 gives "vehicle_truck03"; only Truck5 breaks the pattern and gives "vehicle_truck06".
    /// </summary>
    public string TruckAddress => !string.IsNullOrWhiteSpace(truckAddressOverride) ? truckAddressOverride.Trim() : truck == TestTruck.Truck5 ? "vehicle_truck06" : $"vehicle_truck{(int)truck:00}";

    protected override void OnStart() => Begin();

    /// <summary>
    /// Each early return leaves IsReady false, and TrafficTest then keeps its loading screen up,
    /// because it hides it only when IsReady turns true.
    /// </summary>
    async Routine Begin()
    {
        await NextFrame;
        if (runtimeSpawner is not { } spawner || spawnPoint is not { } place)
        {
            Game.Log.Error("[TrafficTest] Spawner or spawn point missing. Rebuild the scene from Tools > Test Scene.");
            return;
        }
        if (setStartHour) TimeManager.Instance?.SetDebugHour(startHour);
        if (setWeather) WeatherManager.Instance?.ApplyScriptedWeather(weather);
        if (TrafficSimulation.Instance is { } traffic)
        {
            // Here 0 means the game's own pool, but for the density below 0 is a real wish: no
            // cars at first.
            if (trafficPoolOverride >= 1) ConfigureTrafficPool(traffic, trafficPoolOverride);
            if (trafficDensity >= 0) traffic.InitialActive = trafficDensity;
        }
        var (at, turn) = (place.WorldPosition, place.WorldRotation);
        Game.Log.Info(FormattableString.Invariant($"[TrafficTest] Spawning {TruckAddress} at {at}"));
        if (await spawner.SpawnPlayerByID(TruckAddress, "", at, turn) == null) { Game.Log.Error($"[TrafficTest] Could not spawn '{TruckAddress}'."); return; }
        await Wait.Frames(2);
        // Asks the property again and not the local from above, since frames have passed and the
        // spawner or its truck may be gone.
        if (runtimeSpawner?.playerloader.CurrentVehicle is not { } spawned) return;
        // It was spawned at this place too, but two frames have run since, in which it may have
        // moved.
        PlaceAtSpawnPoint(spawned);
        // InitialActive only says how many drive at first; this sets the number for a simulation
        // that may be running by now.
        if (trafficDensity >= 0) SetTrafficDensity(trafficDensity);
        // Without a fuel manager that is ready the drive goes on, just with no fuel session.
        if (fuelManager is { } fuel && fuel.IsInitialized())
        {
            if (fillFuel) fuel.SetFuelAmount(fills, true);
            fuel.StartFuelSession();
        }
        ScreenFadeController.Instance?.FadeIn(fadesIn);
        Game.Log.Info($"[TrafficTest] Ready: {spawned.Name}. Traffic running.");
        // Comes last, so whoever watches it finds truck, traffic and fuel set up.
        IsReady.Now = true;
    }

    public void SetTrafficDensity(int vehicles) => TrafficSimulation.Instance?.SetDensity(vehicles);

    void PlaceAtSpawnPoint(Thing? vehicle)
    {
        if (vehicle == null || spawnPoint is not { } place) return;
        (vehicle.WorldPosition, vehicle.WorldRotation) = (place.WorldPosition, place.WorldRotation);
        // Speed gathered while it settled would carry it off the mark again. A kinematic body is
        // left alone.
        if (vehicle.Get<Body>() is { IsKinematic: false } body) body.Velocity = body.AngularVelocity = Vector3.Zero;
    }

    /// Makes room for so many cars at once, with the usual mix. The profile that others use stays as it is.
    public static void ConfigureTrafficPool(TrafficSimulation traffic, int vehicles)
    {
        float intensity = SettingsManager.GetClosestTrafficIntensity(GameSettingsService.Load().trafficIntensity);
        // Divided by the intensity, so that pool times intensity still covers the cars and the
        // reserve: 100 cars at intensity .5 need (100 + 3) / .5 = 206.
        traffic.PoolSize = (int)MathF.Ceiling((vehicles + reserve) / intensity);
        // Calling this again with the same number or a smaller one keeps the profile's limits,
        // since Stretch never shrinks them; only the name grows.
        traffic.Profile = Stretch(traffic.Profile, vehicles);
        GameHost.Current.Log.Info(FormattableString.Invariant($"[TrafficTest] Stress traffic: pool sized for {vehicles} active vehicles (nrOfVehicles {traffic.PoolSize} at intensity {intensity:0.##})."));
    }

    /// So many cars at once, also where others drive already.
    public static void Crowd(TrafficSimulation traffic, int vehicles)
    {
        ConfigureTrafficPool(traffic, vehicles);
        traffic.InitialActive = vehicles;
        // Has to follow the three settings above, so that the simulation starts from them.
        traffic.Initialise();
    }

    /// <summary>
    /// Raises all limits by one factor, which keeps the mix. Groups of 10, 20 and 0 for 100 cars
    /// give a sum of 30 and a factor of 3.33, so they become 34, 67 and 0; rounding up lets the sum
    /// pass 100 but not fall short of it.
    /// </summary>
    internal static SpawnProfile Stretch(SpawnProfile profile, int vehicles)
    {
        int sum = profile.Groups.Sum(static group => Math.Max(0, group.MaxActive));
        // At least 1, so a profile with room enough keeps its limits. A sum of 0 would divide by
        // zero, so it counts as 1 too.
        float scale = sum > 0 ? Math.Max(vehicles / (float)sum, 1) : 1;
        // Limits below 1 stay as they are, so a group that is shut off isn't opened by the
        // stretching.
        int More(int most) => most >= 1 ? (int)MathF.Ceiling(scale * most) : most;
        return new([.. profile.Groups.Select(group => group with { MaxActive = More(group.MaxActive), Options = [.. group.Options.Select(option => option with { MaxPool = More(option.MaxPool) })] })])
        {
            Name = $"{profile.Name} (stress x{vehicles})",
        };
    }
}
