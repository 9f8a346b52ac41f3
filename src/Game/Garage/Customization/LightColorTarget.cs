using Roadmirth.Game.Cab;

namespace Roadmirth.Game.Garage;

/// A lamp whose colour can be chosen.
public sealed record LightColorTarget(string categoryId, CabLight light);
