namespace Roadmirth.Game.Shell;

/// A page that comes and goes on real time: scenes load while the game's clock stands still.
public abstract class Fading : Component
{
    protected Routine FadeRoutine { get; private set; }

    protected void Fade(Screen page, float from, float to, float seconds, Action? done = null)
    {
        FadeRoutine.Stop();
        FadeRoutine = Run(page, from, to, seconds, done);
    }

    async Routine Run(Screen page, float from, float to, float seconds, Action? done)
    {
        for (float elapsed = 0; elapsed < seconds;)
        {
            elapsed += Clock.RealDelta;
            page.Alpha = from + (to - from) * Math.Clamp(elapsed / seconds, 0, 1);
            await NextFrame;
        }
        page.Alpha = to;
        done?.Invoke();
    }
}
