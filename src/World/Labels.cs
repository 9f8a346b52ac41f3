namespace Roadmirth.World;

/// What objects are to others; the ground's own are in Surfaces. Two tags with one name are the same.
public static class Tags
{
    public static readonly Tag Player = new("Player"), Trailer = new("Trailer"), Traffic = new("Traffic"), Wheel = new("Wheel");
    /// Houses, trees, fences: a truck runs against them, and no wheel climbs them.
    public static readonly Tag Wall = new("Wall");
    /// Signs and pieces of fence: they give way to a truck, not to somebody on foot.
    public static readonly Tag Breaks = new("Breaks");
}

/// Who collides with whom, and what a ray looks for.
public static class Layers
{
    public static readonly PhysicsLayer Default = new(0), Unseen = new(2), Trailer = new(3), Triggers = new(4), Cargo = new(5), Player = new(6),
        Traffic = new(7), Npc = new(8), TrafficObstacle = new(9), TrafficTriggers = new(10), BoundaryStopper = new(11), RailGuide = new(12),
        Interactable = new(13), Ui = new(14), CanvasJobs = new(15), Debris = new(16);

    /// What an ordinary ray meets: everything but the unseen.
    public static readonly uint Seen = ~Unseen.Mask;

    /// What can be stood on.
    public static readonly uint Ground = Seen & ~(Trailer.Mask | Triggers.Mask | Cargo.Mask | Player.Mask | Traffic.Mask | Npc.Mask | TrafficObstacle.Mask
        | TrafficTriggers.Mask | BoundaryStopper.Mask | RailGuide.Mask | Interactable.Mask | Ui.Mask | CanvasJobs.Mask);
}
