using Roadmirth.Game.Garage;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Vehicle;

/// Smoke from the end of each of a truck's pipes, whichever are fitted.
public sealed class ExhaustStacks : Component
{
    readonly Group<Particles> pipes = new();
    Socket[] ends = [];
    Vector3[] lifts = [];
    bool? isPlaying;

    public required VehicleCustomizer customizer { get => field; init; }
    /// One for each pipe.
    public required Func<Particles> Smoke { get; init; }
    public Group<Particles> Pipes => pipes;
    /// How a push on its puffs fades with their age, from 0 to 1.
    public KeyCurve? LiftShape { get; init; }

    /// m/s², in the world, from now on.
    public void Push(int pipe, Vector3 lift) => lifts[pipe] = lift;

    protected override void OnCreated()
    {
        Place();
        customizer.Refitted.Listen(this, Place);
    }

    /// No old smoke where a truck is put behind a covered screen.
    protected override void OnLateUpdate()
    {
        if (ScreenFadeController.HidesWorld(Game)) foreach (var pipe in pipes) pipe.Clear();
    }

    void Place()
    {
        Socket[] now = [.. customizer.PipeEnds];
        if (now.AsSpan().SequenceEqual(ends)) return;
        (ends, lifts) = (now, new Vector3[now.Length]);
        foreach (var old in pipes) old.Thing.Destroy();
        foreach (var (i, end) in ends.Index())
        {
            var (smoke, mine) = (Smoke(), lifts);
            if (LiftShape is { } shape) smoke.Force = age => mine[i] == default ? default : mine[i] * shape[age];
            smoke.IsPlaying = isPlaying ?? smoke.IsPlaying;
            pipes.Add(smoke);
            Thing.Add(new Thing(end.Name, smoke) { Position = end.At, Rotation = Turns.Looking(end.Forward, Vector3.UnitZ) });
        }
    }

    /// What is in the air stays there.
    public void Play(bool plays)
    {
        isPlaying = plays;
        foreach (var pipe in pipes) pipe.IsPlaying = plays;
    }
}
