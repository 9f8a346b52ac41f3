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
