using Roadmirth.Game.Foundation;

namespace Roadmirth.Game.Jobs;

/// What the job boards of the world remember. Nothing yet.
public sealed class WorldJobState;

public static class WorldJobSave
{
    public static WorldJobState? Load() => null;
}

/// The boards of the world, over what they remember.
public sealed class WorldJobsManager(WorldJobState state)
{
    public WorldJobState State => state;
}

/// The offers for whoever wants to drive at once.
public sealed class QuickJobsManager
{
    public void Evaluate(PlayerData player) { }
}
