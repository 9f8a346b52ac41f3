namespace Roadmirth.Game.Shell;

/// Shows and hides what is in it with one motion. Runs on real time, so it also moves over a paused world.
public sealed class TweenAnimation(params Node[] parts) : Layer(parts)
{
    public AnimationType Type { get; init; }
    public bool PlayOnEnable { get; init; } = true;
    public float Delay { get; init; }
    public float Duration { get; init; } = 1;
    public bool Loop { get; init; }
    public LoopType LoopType { get; init; }
    public Func<float, float> Easing { get; init; } = Ease.OutCubic;
    public float RotationAmount { get; init; } = 360;
    public Vector3 RotationAxis { get; init; } = Vector3.UnitZ;
    public float TargetScale { get; init; } = 1.2f;
    public float PunchAmount { get; init; } = .3f;
    public int Vibrato { get; init; } = 8;
    public float Elasticity { get; init; } = 1;
    public Vector3 MoveOffset { get; init; } = new(0, 50, 0);
    /// Bursts when an opening has ended.
    public Burst? ParticleToPlay { get; init; }
    public Signal OnAnimationComplete { get; } = new();
    public bool IsAnimating { get; private set; }

    protected override void OnAttached() { if (PlayOnEnable && Visible) Play(true); }
    protected override void OnShown() { if (PlayOnEnable) Play(true); }

    public void Open()
    {
        bool playsAnyway = PlayOnEnable && !Visible;
        Visible = true;
        if (!playsAnyway) Play(true);
    }

    /// Hidden when the motion ends; at once where there is none.
    public void Close() => Play(false);

    void Play(bool opening)
    {
        this.Still();
        (Scale, Rotation, Shift, Alpha, IsAnimating) = (1, 0, default, 1, false);
        if (Type == AnimationType.None || Type == AnimationType.PunchScale && !opening) { Visible = opening; return; }
        IsAnimating = true;
        Run(opening, 0);
    }

    void Run(bool opening, int round)
    {
        bool again = opening && Loop && Type == AnimationType.Rotate;
        this.Animate(Duration, t => Show(opening, t, round), round == 0 ? Delay : 0, Easing, () =>
        {
            if (again) Run(opening, round + 1);
            else End(opening);
        });
    }

    void Show(bool opening, float t, int round)
    {
        float shown = opening ? t : 1 - t;
        switch (Type)
        {
            case AnimationType.Rotate:
                float turn = Motions.Turn(RotationAxis, opening ? RotationAmount : -RotationAmount);
                bool back = LoopType == LoopType.Yoyo && round % 2 == 1;
                Rotation = turn * (back ? 1 - t : LoopType == LoopType.Incremental ? round + t : t);
                break;
            case AnimationType.Scale: Scale = 1 + (TargetScale - 1) * shown; break;
            case AnimationType.PunchScale: Scale = Motions.Punch(t, PunchAmount, Vibrato, Elasticity); break;
            case AnimationType.Fade: Alpha = shown; break;
            case AnimationType.Move: Shift = Motions.Up(MoveOffset) * (1 - shown); break;
        }
    }

    void End(bool opening)
    {
        IsAnimating = false;
        if (!opening) { Visible = false; return; }
        if (Loop) return;
        ParticleToPlay?.Play();
        OnAnimationComplete.Send();
    }
}
