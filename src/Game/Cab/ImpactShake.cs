/*
 * Swings the lens along the blow and tilts it, fading to nothing in .35 s; Trigger only notes the
 * blow, and Advance has to run each frame to pose the lens.
 */
namespace Roadmirth.Game.Cab;

/// Shakes a lens for a moment after a blow. Small ones don't count, and only a heavy one interrupts another.
sealed class ImpactShake(Thing lens)
{
    const float least = 5, heavy = 10, lasts = .35f, pause = .4f, metres = .08f, degrees = 1.5f, frequency = 22;
    readonly Thing lens = lens;
    double last = -999;
    float strength;
    Vector3 way;

    public bool IsShaking { get; private set; }

    public void Trigger(Clock clock, float speed, Vector3 direction)
    {
        // Speed 7 counts unless .4 s haven't passed since the last blow; 10 counts even then.
        if (speed < least || clock.Now - last < pause && speed < heavy) return;
        (last, strength, IsShaking) = (clock.Now, Math.Clamp((speed - 2) / 10, 0, 1), true);
        way = Turns.Unit(Vector3.Transform(direction, Quaternion.Conjugate(lens.WorldRotation)));
    }

    public void Advance(Clock clock)
    {
        if (!IsShaking) return;
        float k = (float)(clock.Now - last) / lasts;
        IsShaking = k < 1;
        // Ten full turns of the wave are eight of the .8 sine, so neither jumps where the
        // remainder starts over.
        float size = strength * (1 - Ease.Smooth(Math.Min(1, k))), wave = (float)(clock.Now * frequency % (MathF.Tau * 10));
        lens.Position = way * (MathF.Sin(wave) * metres * size);
        lens.Angles = new Vector3(MathF.Sin(.8f * wave), MathF.Sin(wave), .6f * MathF.Sin(wave)) * (degrees * size);
    }
}
