/*
 * Easing curves and two short animations that pet screens share. Both animations write an exact
 * rest value once p reaches 1, so a node doesn't stay swollen or displaced.
 */
namespace Roadmirth.Game.Companions;

/// How things around pets move on the screen.
static class CompanionUiAnim
{
    public const float Overshoot = 1.70158f;

    public static float EaseOut(float x) => 1 - (1 - x) * (1 - x) * (1 - x);
    /// <summary>
    /// Runs from 0 to 1 but passes 1 on the way; a larger over carries it further past.
    /// </summary>
    public static float BackOut(float x, float over = Overshoot) => 1 + (over + 1) * MathF.Pow(x - 1, 3) + over * (x - 1) * (x - 1);

    extension<T>(T part) where T : Node
    {
        /// Swells for a moment.
        public T Punch(float amount = .3f, float seconds = .4f) =>
            part.Animate(seconds, p => part.Scale = p >= 1 ? 1 : 1 + MathF.Sin(MathF.PI * p) * amount * (1 - .5f * p), ease: Ease.Linear);

        /// It can't be done.
        public T Shake(float strength = 12, float seconds = .35f) =>
            part.Animate(seconds, p => part.Shift = p >= 1 ? default : new((1 - p) * MathF.Sin(55 * p * seconds) * strength, 0), ease: Ease.Linear);
    }
}
