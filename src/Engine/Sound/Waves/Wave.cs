namespace Roadmirth.Engine;

/// Arithmetic of sound.
public static class Wave
{
    /// Samples a second, everywhere in the game.
    public const int Rate = 48_000;

    /// Of decibels.
    public static float Gain(float decibels) => decibels == 0 ? 1 : MathF.Pow(10, decibels / 20);

    public static float Between(float from, float to, float share) => from + (to - from) * share;

    /// Straight up to about a half, never above 1: as a thing that can't swing further.
    public static float Soft(float value)
    {
        value = Math.Clamp(value, -3, 3);
        return value * (27 + value * value) / (27 + 9 * value * value);
    }

    /// How much of its way something goes in one sample that takes about so many seconds for it.
    public static float Step(float seconds) => 1 - MathF.Exp(-1 / (seconds * Rate));
}
