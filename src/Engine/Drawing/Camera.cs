namespace Roadmirth.Engine;

/// An eye at its object's place, looking along its z axis. The enabled one with the highest rank fills the window.
public sealed partial class Camera : Component
{
    /// Degrees from top to bottom.
    public float FieldOfView { get; set; } = 50;
    public float Near { get; set; } = .3f;
    public float Far { get; set; } = 9000;
    /// Things, not terrain and sky, end here.
    public float ThingsUntil { get; set; } = 1200;
    public int Rank { get; set; }
    public uint Sees { get; set; } = 1;
    /// A place in the world that nothing may hide: trees, vehicles and the like before it are drawn see-through.
    public Vector3? Watched { get; set; }
    /// What is there. It and its parts stay as they are.
    public Group<Thing> Watches { get; } = new();
    /// Nobody drives by this picture: what hides the truck goes altogether, even if the truck stands against it.
    public bool IsStill { get; set; }

    /// Metres around it that belong to a cabin: no tree reaches in there.
    public float Room { get; set; }

    /// What it draws into instead of the window: a mirror, a monitor.
    public Picture? Into { get; set; }
    /// Then it draws in every nth frame only. 0: only when told to.
    public int Every { get; set; } = 1;
    bool isTold;

    public void Shoot() => isTold = true;

    /// Asked by whoever draws, once a frame.
    public bool IsDue(long frame)
    {
        bool isDue = isTold || Every > 0 && frame % Every == 0;
        isTold = false;
        return isDue;
    }

    protected override void OnEnabled() => Game.Stage.Cameras.Add(this);
    protected override void OnDisabled() => Game.Stage.Cameras.Remove(this);
}
