using Roadmirth.Game.Environment;

namespace Roadmirth.Game.Shell;

/// The maker's logo, which comes in each time it is shown and then stands as it was designed. Nobody waits for it.
abstract class LogoIntro : Layer
{
    static readonly Font word = new(30, 36, 800, -.02f);
    float played = -1;

    protected LogoIntro() => this.Untouchable().Unmirrored();

    protected Text First { get; } = new Text("Quorvane", word).Whole();
    protected Text Second { get; } = new Text("Games", word).In(Look.Road).Whole();

    public Signal onAnimationStarted { get; } = new();
    public Signal onAnimationFinished { get; } = new();

    protected abstract float Length { get; }
    /// What is heard, and when.
    protected abstract IReadOnlyList<(float At, SFXType Sound, float Volume)> Sounds { get; }
    /// How everything stands so many seconds after the beginning.
    protected abstract void Stand(float time);

    protected override void OnAttached() => Play();

    public void Play()
    {
        played = -1;
        onAnimationStarted.Send();
        this.Still().Animate(Length, part => Go(part * Length), ease: Ease.Linear, done: onAnimationFinished.Send);
    }

    void Go(float time)
    {
        foreach (var (at, sound, volume) in Sounds)
            if (at > played && at <= time) GameSfxManager.Instance?.PlaySFX(sound, volume);
        Stand(played = time);
    }
}
