namespace Roadmirth.Game.Props;

/// What wheels and drums whirl up on dry days.
public sealed class RollingDust
{
    const float every = .15f, least = .05f; // seconds; of full dust
    static readonly Vector3 sand = new(.906f, .837f, .713f);
    float timer;

    public Group<Particles> emitters { get; init; } = new();
    /// Puffs on each metre.
    public float dustPerMetre { get; init; } = 4.5f;
    /// Metres a second from which there is full dust.
    public float dustFullSpeed { get; init; } = 1.5f;
    public Vector3 dustColour { get; init; } = sand;
    public float dustSize { get; init; } = 1.63f;
    public float dustAlpha { get; init; } = 1;
    public float dustLifetime { get; init; } = 3;
    public bool noDustInRain { get; init; } = true;

    /// Speed in metres a second, 0 for one that stands or rests.
    public void Update(float dt, float speed, bool isRaining, bool now = false)
    {
        if (emitters.IsEmpty || !now && (timer -= dt) > 0) return;
        timer = every;
        if (noDustInRain && isRaining) speed = 0;
        float share = Math.Clamp(speed / Math.Max(dustFullSpeed, .1f), 0, 1);
        foreach (var dust in emitters)
        {
            dust.Rate = share > least ? speed * dustPerMetre : 0;
            if (share > least) (dust.Colour, dust.Density, dust.Size, dust.Life) = (dustColour, share * dustAlpha, dustSize / 2, dustLifetime);
        }
    }
}
