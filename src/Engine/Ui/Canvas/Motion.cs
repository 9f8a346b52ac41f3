namespace Roadmirth.Ui;

/// Something that moves from 0 to 1. Ends with its part.
sealed class Motion(Node owner, float seconds, float delay, Func<float, float> ease, Action<float> show, Action? done)
{
    float time = -delay;
    public Node Owner => owner;

    public bool Over { get; private set; }

    public void Step(float passed)
    {
        time += passed;
        if (time < 0 || Over) return;
        float t = seconds > 0 ? Math.Min(1, time / seconds) : 1;
        Over = t >= 1;
        show(ease(t));
        if (Over) done?.Invoke();
    }
}

public static class Motions
{
    extension<T>(T part) where T : Node
    {
        /// `bar.Animate(.5f, t => bar.Value = t * full)`: runs on real time, stops when the part leaves.
        public T Animate(float seconds, Action<float> show, float delay = 0, Func<float, float>? ease = null, Action? done = null)
        {
            part.Canvas?.Start(new(part, seconds, delay, ease ?? Ease.OutCubic, show, done));
            return part;
        }

        /// Ends all its motions where they are.
        public T Still() { part.Canvas?.Stop(part); return part; }

        /// Comes in from nothing, a little smaller or lower at first.
        public T Appear(float delay = 0, float seconds = .18f, float grow = .03f, float rise = 0)
        {
            if (delay > 0 && part.Canvas != null) part.Presence = 0;
            return part.Animate(seconds, t =>
            {
                part.Presence = t;
                if (part.Canvas!.ReducedMotion) return;
                part.Scale = 1 - grow + grow * t;
                part.Shift = new(0, rise * (1 - t));
            }, delay);
        }
    }
}
