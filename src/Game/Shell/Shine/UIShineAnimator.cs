namespace Roadmirth.Game.Shell;

/// A bright band that sweeps across what it lies in, to draw the eye, and again after a pause. It fills its part, which clips.
public class UIShineAnimator : Drawn
{
    const float slope = .61f; // 35° from upright
    static readonly Color light = new(0xFFFFFF, .42f), none = new(0xFFFFFF, 0);
    float way = float.NaN; // 0 to 1 while it sweeps

    /// Seconds, as all here.
    public float duration { get; init; } = .8f;
    public float startDelay { get; init; }
    public float loopDelay { get; init; } = 2;
    /// At most, so that two side by side don't march in step.
    public float randomExtraDelay { get; init; } = 1.5f;
    /// False: one sweep each time it is shown.
    public bool loop { get; init; } = true;

    public bool IsSweeping => !float.IsNaN(way);

    protected override void OnAttached() => Play();

    public void Play() => Sweep(startDelay);

    public void StopAndReset()
    {
        this.Still();
        Show(float.NaN);
    }

    void Sweep(float delay)
    {
        StopAndReset();
        if (Canvas is not { ReducedMotion: false }) return;
        this.Animate(Math.Max(.01f, duration), Show, delay, Ease.Smooth, done: () =>
        {
            Show(float.NaN);
            if (loop) Sweep(loopDelay + GameHost.Current.Random.Between(0, randomExtraDelay));
        });
    }

    void Show(float to) => Change(ref way, to, Spoils.Picture);

    protected override void Draw(Pen pen)
    {
        if (!IsSweeping) return;
        float height = Place.Height, wide = Math.Clamp(height * .45f, 26, 46), far = height + Place.Width / 2;
        var before = pen.Now;
        pen.Now.Origin = pen.Map(Place.Width / 2 + far * (2 * way - 1) * (Mirrored ? -1 : 1), height / 2);
        var (sin, cos) = MathF.SinCos(slope);
        pen.Now.Axis = new(before.Axis.X * cos - before.Axis.Y * sin, before.Axis.X * sin + before.Axis.Y * cos);
        pen.Across(new(-wide / 2, -1.3f * height, wide / 2, 2.6f * height), 0, none, light);
        pen.Across(new(0, -1.3f * height, wide / 2, 2.6f * height), 0, light, none);
        pen.Now = before;
    }
}
