namespace Roadmirth.Simulation;

/// Closes a road before a train comes, and opens it as soon as the last wagon is over: lamps, bell, arms, and traffic's way.
public sealed class LevelCrossing : Component
{
    const float warns = 14, clears = 8, blinks = .55f; // seconds, metres, seconds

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

    protected override void OnStart() => Close(false);

    protected override void OnUpdate()
    {
        bool comes = false;
        foreach (var vehicle in Game.Of<RollingStock>().All) comes |= IsNear(vehicle);
        if (comes != IsClosed) Close(comes);
        if (!IsClosed) return;
        since += Clock.Delta;
        bool left = since % (2 * blinks) < blinks;
        foreach (var barrier in Barriers) Light(barrier, left, !left);
    }

    /// On the crossing, or there within seconds.
    bool IsNear(RailVehicle vehicle)
    {
        var way = Thing.WorldPosition - vehicle.Thing.WorldPosition;
        float away = way.Length() - vehicle.HalfLength, closer = Vector3.Dot(vehicle.Velocity, way) / MathF.Max(way.Length(), .1f);
        return away < clears || closer > .5f && away / closer < warns;
    }

    void Close(bool isClosed)
    {
        (IsClosed, block.Active, since) = (isClosed, isClosed, 0);
        foreach (var barrier in Barriers)
        {
            Light(barrier, false, false);
            if (barrier.Thing.Get<BarrierArm>() is { } arm) arm.IsShut = isClosed;
        }
        if (isClosed) bell.Play();
        else bell.Stop();
    }

    static void Light(ModelView barrier, bool left, bool right)
    {
        barrier[Slot.Tail].Glow = 1;
        barrier.Show("LampLeft", left);
        barrier.Show("LampRight", right);
    }
}

/// Everything that runs on rails in one game.
sealed class RollingStock
{
    public Group<RailVehicle> All { get; } = new();
}
