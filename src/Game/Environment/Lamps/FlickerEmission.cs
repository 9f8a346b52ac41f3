namespace Roadmirth.Game.Environment;

/// Something that shines and can't decide: a neon sign with a loose wire.
public sealed class FlickerEmission : Component
{
    public required ModelView targetRenderer { get => field; init; }
    public Slot slot { get; init; } = Slot.Trim;
    public float emissionIntensity { get; init; } = 2;
    public bool useFlicker { get; init; } = true;
    /// Seconds.
    public float minOnTime { get; init; } = .05f;
    public float maxOnTime { get; init; } = .3f;
    public float minOffTime { get; init; } = .05f;
    public float maxOffTime { get; init; } = .3f;

    protected override void OnStart() => Flicker();

    async Routine Flicker()
    {
        while (true)
        {
            targetRenderer[slot].Glow = emissionIntensity * Game.Stage.Air.Signs;
            await Seconds(Time(minOnTime, maxOnTime));
            targetRenderer[slot].Glow = 0;
            await Seconds(Time(minOffTime, maxOffTime));
        }
    }

    float Time(float least, float most) => useFlicker ? Game.Random.Between(least, most) : least;
}
