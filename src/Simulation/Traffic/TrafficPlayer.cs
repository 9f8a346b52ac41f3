namespace Roadmirth.Simulation;

/// Marks what belongs to the player, for whoever meets one of its colliders: `collider.Thing.Up<TrafficPlayer>()`.
public class TrafficPlayer : Component;

/// The same on trucks.
public sealed class TrafficPlayerTruck : TrafficPlayer;
