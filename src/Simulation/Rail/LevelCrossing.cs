namespace Roadmirth.Simulation;

/// What a crossing does when it is told that a train comes: lamps, bell, arms, and traffic's way.
public sealed class LevelCrossing : Component
{
    const float blinks = .55f, warns = 4; // seconds

    readonly Thing block = new("Closed", new RoadBlock { BothWays = true }) { Active = false };
    readonly SoundSource bell = new() { Clip = SoundClip.Get("sounds/crossing-bell"), Loops = true, Spatial = 1, Near = 10, Far = 220, Group = SoundGroup.World };
    float since;

    public required Group<ModelView> Barriers { get; init; }
    public bool IsClosed { get; private set; }

    protected override void OnCreated()
    {
        Thing.Add(block);
        Thing.Add(bell);
    }

    protected override void OnStart()
    {
        foreach (var barrier in Barriers) if (barrier.Thing.Get<BarrierArm>() is { } arm) (arm.GuardsRails, arm.Warns) = (true, warns);
        Close(false);
    }

    protected override void OnUpdate()
    {
        if (!IsClosed) return;
        since += Clock.Delta;
        bool left = since % (2 * blinks) < blinks;
        foreach (var barrier in Barriers) Light(barrier, left, !left);
    }

    public void Close(bool isClosed)
    {
        (IsClosed, block.Active, since) = (isClosed, isClosed, 0);
        foreach (var barrier in Barriers)
        {
            barrier[Slot.Tail].Glow = isClosed ? 1 : 0; // the arm's lamps, too: red over an open road would stop people from afar
            Light(barrier, false, false);
            if (barrier.Thing.Get<BarrierArm>() is { } arm) arm.IsShut = isClosed;
        }
        if (isClosed) bell.Play();
        else bell.Stop();
    }

    static void Light(ModelView barrier, bool left, bool right)
    {
        barrier.Show("LampLeft", left);
        barrier.Show("LampRight", right);
    }
}
