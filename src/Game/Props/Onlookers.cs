namespace Roadmirth.Game.Props;

// What a region's people and flat figures know of who looks at them. They wait for the people of the towns.

/// Flat figures that turn to whoever looks.
public sealed class SpriteAnimationManager : Component
{
    public Thing? Camera { get => field.IfAlive; private set; }

    public void Initialize(Thing? camera)
    {
        if (camera == null) Game.Log.Error("[SpriteAnimationManager] camera is null");
        Camera = camera;
    }

    public void Shutdown() => Camera = null;
}

public sealed class PedestrianManager : Component
{
    /// Distances are measured from here.
    public Thing? mainCamera { get => field.IfAlive; set; }
}

public sealed class PedestrianArea : Component
{
    public Thing? lodCamera { get => field.IfAlive; set; }
}
