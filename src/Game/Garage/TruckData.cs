namespace Roadmirth.Game.Garage;

/// A truck that can be driven, by its id.
public sealed record TruckData(string Id);
