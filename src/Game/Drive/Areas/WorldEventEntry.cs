namespace Roadmirth.Game.Drive;

/// One staged scene: its objects, and all in it that moves, smokes or sounds. Empty lists are filled from below its root.
public sealed class WorldEventEntry(Thing root)
{
    public Thing? eventRoot { get => field.IfAlive; } = root;
    /// Its share in the choice.
    public float priority { get; init; } = 1;
    public bool usesAnimation { get; init; } = true;
    public Group<Animator> animators { get; } = new();
    public Group<Particles> particleSystems { get; } = new();
    public Group<SoundSource> audioSources { get; } = new();
    /// What else runs only with the scene. Nobody fills this list.
    public Group<Component> behaviours { get; } = new();

    public float SelectionWeight => MathF.Max(0, priority);
    public bool IsNearPlayer { get; private set; }

    internal void Gather()
    {
        Fill(animators);
        Fill(particleSystems);
        Fill(audioSources);
    }

    void Fill<T>(Group<T> list) where T : Component
    {
        if (!list.IsEmpty || eventRoot is not { } root) return;
        foreach (var one in root.All<T>()) list.Add(one);
    }

    /// Its objects stay where they are either way.
    internal void Run(bool runs)
    {
        IsNearPlayer = runs;
        if (usesAnimation) foreach (var animator in animators) animator.Enabled = runs;
        foreach (var system in particleSystems)
            foreach (var one in system.Thing.All<Particles>())
                one.IsPlaying = runs;
        foreach (var source in audioSources)
        {
            if (!runs) source.Stop();
            else if (!source.IsPlaying) source.Play();
        }
        foreach (var behaviour in behaviours) behaviour.Enabled = runs;
    }

    internal void Hide()
    {
        Run(false);
        eventRoot?.Active = false;
    }
}
