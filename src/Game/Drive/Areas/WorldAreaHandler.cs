using Roadmirth.Game.Props;

namespace Roadmirth.Game.Drive;

/// Wakes what a region has only for the player who is in it: staged scenes, changing props, people. It looks for him
/// itself, since regions are there before trucks.
public sealed class WorldAreaHandler : Component
{
    const float every = 1; // seconds

    public Group<WeightedDistanceActivator> weightedDistanceActivator { get; init; } = new();
    public Group<WorldEventSpawner> worldEventSpawners { get; init; } = new();
    public SpriteAnimationManager? spriteAnimationManager { get => field.IfAlive; init; }
    /// Those of the scene, unless somebody names others.
    public PedestrianManager? pedestrianManager { get => field.IfAlive; set; }
    public Group<PedestrianArea> pedestrianAreas { get; init; } = new();

    public Thing? player { get => field.IfAlive; set; }
    public int findPlayerTries { get; private set; }
    public int MAX_FIND_TRIES { get; init; } = 10;

    protected override void OnStart() => Begin();

    async Routine Begin()
    {
        for (; player == null && findPlayerTries <= MAX_FIND_TRIES; findPlayerTries++)
        {
            if ((player = Game.Tagged(Simulation.VehicleFactory.Player)) != null) break;
            await Seconds(every);
        }
        foreach (var activator in weightedDistanceActivator) activator.Initialize(player);
        foreach (var spawner in worldEventSpawners) spawner.Initialize(player);
        // mirrors have cameras, too
        if ((player?.All<Camera>().FirstOrDefault(static camera => camera.Into == null) ?? Game.Stage.Eye) is { } eye) Show(eye.Thing);
    }

    void Show(Thing camera)
    {
        spriteAnimationManager?.Initialize(camera);
        pedestrianManager ??= Game.Find<PedestrianManager>();
        pedestrianManager?.mainCamera = camera;
        if (pedestrianAreas.IsEmpty)
        {
            var found = new List<PedestrianArea>();
            Game.All(found, hiddenToo: true);
            foreach (var area in found) pedestrianAreas.Add(area);
        }
        foreach (var area in pedestrianAreas) area.lodCamera = camera;
    }

    /// Before its region goes.
    public void Shutdown()
    {
        StopRoutines();
        player = null;
        foreach (var activator in weightedDistanceActivator) activator.Shutdown();
        foreach (var spawner in worldEventSpawners) spawner.Shutdown();
        spriteAnimationManager?.Shutdown();
        pedestrianManager?.mainCamera = null;
        foreach (var area in pedestrianAreas) area.lodCamera = null;
    }
}
