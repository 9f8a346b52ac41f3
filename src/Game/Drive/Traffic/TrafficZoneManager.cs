using Roadmirth.Simulation;

namespace Roadmirth.Game.Drive;

/// Brings traffic to a place that has none of its own: always one system, the next one in place of the last.
public sealed class TrafficZoneManager : Component
{
    const float settles = 1; // seconds
    Routine loading;
    int count = 1;

    public Thing? player { get => field.IfAlive; init; }
    /// Builds a system, ready to begin.
    public Func<Thing>? trafficPrefab { get; init; }
    /// Where it hangs.
    public Thing? Enivo { get => field.IfAlive; init; }
    public Thing? activeTrafficSystem { get => field.IfAlive; private set; }

    protected override void OnCreated() => LoadTrafficZone();

    /// Lanes hang on their region and move with it: nobody has to shift them.
    public void LoadTrafficZone()
    {
        loading.Stop();
        activeTrafficSystem?.Destroy();
        loading = Load();
    }

    async Routine Load()
    {
        await Seconds(settles);
        if (trafficPrefab == null) { Game.Log.Error("[TrafficZoneManager] Traffic template is not assigned."); return; }
        if (player == null) { Game.Log.Error("[TrafficZoneManager] Player is not assigned."); return; }
        var system = trafficPrefab();
        system.Name = $"TrafficSystem_Zone{count++}";
        activeTrafficSystem = Enivo is { } parent ? parent.Add(system) : Game.Add(system);
        if (system.Get<TrafficSimulation>() is not { } traffic) { Game.Log.Error("[TrafficZoneManager] The spawned traffic template has no traffic component."); return; }
        traffic.Player = player;
        traffic.Initialise();
        Game.Log.Info("New traffic system loaded after world rebase.");
    }
}
