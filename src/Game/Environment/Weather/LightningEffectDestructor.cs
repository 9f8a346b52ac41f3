namespace Roadmirth.Game.Environment;

/// Removes an effect some seconds after it began, once its last particle is gone.
public sealed class LightningEffectDestructor : Component
{
    const float looksAgain = .5f;
    readonly Group<Particles> systems = new();
    float eTime;

    public float Timer { get; init; } = 5;

    protected override void OnStart()
    {
        foreach (var system in Thing.All<Particles>()) systems.Add(system);
        eTime = Timer;
    }

    protected override void OnUpdate()
    {
        if (eTime > 0 && (eTime -= Clock.Delta) <= 0) StartDestruction();
    }

    public async Routine StartDestruction()
    {
        foreach (var system in systems) system.Stop();
        while (IsAlive) await Seconds(looksAgain);
        Thing.Destroy();
    }

    bool IsAlive
    {
        get
        {
            foreach (var system in systems) if (system.IsAlive) return true;
            return false;
        }
    }
}
