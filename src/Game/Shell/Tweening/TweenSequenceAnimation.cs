namespace Roadmirth.Game.Shell;

/// One motion of several. Delay and duration in seconds.
public sealed class TweenStep
{
    public AnimationType Type { get; init; }
    public float Delay { get; init; }
    public float Duration { get; init; } = 1;
    public Func<float, float> Easing { get; init; } = Ease.OutCubic;
    public Vector3 RotationAxis { get; init; } = Vector3.UnitZ;
    public float RotationAmount { get; init; } = 360;
    public float TargetScale { get; init; } = 1.2f;
    public float PunchAmount { get; init; } = .3f;
    public int Vibrato { get; init; } = 8;
    public float Elasticity { get; init; } = 1;
    public float TargetAlpha { get; init; }
    public Vector3 MoveOffset { get; init; } = new(0, 50, 0);
    public Burst? ParticleToPlay { get; init; }
    public Signal OnStepComplete { get; } = new();
}

/// Plays motions one after the other each time it is shown. Stands still with the game.
public sealed class TweenSequenceAnimation(params Node[] parts) : Layer(parts)
{
    Routine sequence;

    public IReadOnlyList<TweenStep> TweenSteps { get; init; } = [];
    public Signal OnSequenceComplete { get; } = new();

    protected override void OnAttached() { if (Visible) OnShown(); }

    protected override void OnShown()
    {
        sequence.Stop();
        if (TweenSteps.Count > 0) sequence = Play();
    }

    protected override void OnHidden() => sequence.Stop();

    async Routine Play()
    {
        var start = Shift;
        foreach (var step in TweenSteps)
        {
            if (step.Type == AnimationType.None) continue;
            if (step.Delay > 0) await Wait.Seconds(step.Delay);
            await Move(step, start);
            step.ParticleToPlay?.Play();
            step.OnStepComplete.Send();
        }
        OnSequenceComplete.Send();
        GameHost.Current.Log.Info($"[TweenSequenceAnimator] Sequence complete on {GetType().Name}");
    }

    async Routine Move(TweenStep step, Vector2 start)
    {
        var clock = GameHost.Current.Clock;
        var (scale, alpha, turn) = (Scale, Alpha, Rotation);
        // Forth and back: it ends where it began.
        int strokes = step.Type == AnimationType.Move ? 2 : 1;
        for (float time = 0; time < step.Duration * strokes;)
        {
            time += clock.Delta;
            float t = Math.Clamp(time / step.Duration, 0, strokes);
            if (t > 1) t = 2 - t;
            t = step.Easing(t);
            switch (step.Type)
            {
                case AnimationType.Rotate: Rotation = turn + (Motions.Turn(step.RotationAxis, step.RotationAmount) - turn) * t; break;
                case AnimationType.Scale: Scale = scale + (step.TargetScale - scale) * t; break;
                case AnimationType.PunchScale: Scale = scale * Motions.Punch(t, step.PunchAmount, step.Vibrato, step.Elasticity); break;
                case AnimationType.Fade: Alpha = alpha + (step.TargetAlpha - alpha) * t; break;
                case AnimationType.Move: Shift = start + Motions.Up(step.MoveOffset) * t; break;
            }
            await Wait.Frames(1);
        }
    }
}
