namespace Roadmirth.Game.Shell;

/// What one value does over time: each step leads from wherever it is then to the next goal.
/// `new Track(.1f) { { .34f, .24f, 1.3f, Ease.OutBack }, { .58f, .08f, .94f, Ease.OutQuad } }`
sealed class Track(float start) : System.Collections.IEnumerable
{
    readonly record struct Step(float At, float Seconds, float From, float To, Func<float, float> Ease);

    readonly List<Step> steps = [];
    readonly List<(float At, float Seconds, float By, Swing Swing)> punches = [];

    public void Add(float at, float seconds, float to, Func<float, float> ease) => steps.Add(new(at, seconds, this[at], to, ease));

    /// Out and back, less and less, on top of the rest.
    public void Add(float at, float seconds, float by, Swing swing) => punches.Add((at, seconds, by, swing));

    public float this[float time]
    {
        get
        {
            float value = start;
            foreach (var step in steps)
                if (time >= step.At) value = float.Lerp(step.From, step.To, step.Ease(Math.Min(1, (time - step.At) / step.Seconds)));
            foreach (var punch in punches)
                if (time >= punch.At && time < punch.At + punch.Seconds) value += punch.By * punch.Swing.At((time - punch.At) / punch.Seconds).X;
            return value;
        }
    }

    System.Collections.IEnumerator System.Collections.IEnumerable.GetEnumerator() => steps.GetEnumerator();
}
