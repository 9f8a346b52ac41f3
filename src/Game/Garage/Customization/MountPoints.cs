namespace Roadmirth.Game.Garage;

/// A place on a truck for a part that can be moved.
public sealed class MountPoint : Component
{
    public required string mountType { get; init; }
    /// The highest one that is there wins.
    public int priority { get; init; }
}

/// A part that stands on whatever mount there is, and hides while there is none.
public sealed class AttachablePart : Component
{
    public Thing? currentParent { get => field.IfAlive; private set; }

    public void AttachTo(Thing mount)
    {
        (Thing.WorldPosition, Thing.WorldRotation, Thing.Active, currentParent) = (mount.WorldPosition, mount.WorldRotation, true, mount);
    }

    public void Detach()
    {
        currentParent = null;
        Thing.Active = false;
    }
}

/// Puts parts onto the best mount that the fitted variants offer.
public sealed class MountPointResolver : Component
{
    public sealed record MountMapping(string category, AttachablePart attachablePart);

    readonly Group<MountPoint> allMounts = new();
    public List<MountMapping> mountMappings { get; } = [];

    public void RefreshMountCache()
    {
        allMounts.Clear();
        foreach (var mount in Thing.All<MountPoint>()) allMounts.Add(mount);
    }

    public void ResolveMounts()
    {
        foreach (var (category, part) in mountMappings)
        {
            MountPoint? best = null;
            foreach (var mount in allMounts)
                if (mount.mountType == category && mount.Thing.ActiveInScene && (best == null || mount.priority > best.priority)) best = mount;
            if (best != null) part.AttachTo(best.Thing);
            else part.Detach();
        }
    }
}
