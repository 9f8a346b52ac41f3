namespace Roadmirth.Game.Shell;

/// Coloured paper that flies up from its middle and falls.
public sealed class Burst : Drawn
{
    const float seconds = 1.4f, gravity = 620;
    static readonly Color[] colours = [Look.Road, Look.Cream, Look.Good, Look.Bad, Look.Cold];
    readonly record struct Scrap(Vector2 Speed, float Size, float Turn, Color Colour);
    readonly List<Scrap> scraps = [];
    float time = seconds;

    public int Count { get; init; } = 36;
    public bool IsPlaying => time < seconds;

    public void Play()
    {
        var chance = GameHost.Current.Random;
        scraps.Clear();
        for (int i = 0; i < Count; i++)
        {
            float way = chance.Between(-1.15f, 1.15f), speed = chance.Between(220, 520);
            scraps.Add(new(new Vector2(MathF.Sin(way), -MathF.Cos(way)) * speed, chance.Between(5, 10), chance.Between(-9, 9), colours[i % colours.Length]));
        }
        this.Still().Animate(seconds, t => { time = t * seconds; Spoil(Spoils.Picture); }, ease: Ease.Linear);
    }

    protected override void Draw(Pen pen)
    {
        if (!IsPlaying) return;
        var middle = new Vector2(Place.Width, Place.Height) / 2;
        float fade = Math.Min(1, (seconds - time) * 2.5f);
        foreach (var scrap in scraps)
        {
            var at = middle + scrap.Speed * time + new Vector2(0, gravity * time * time / 2);
            var (sin, cos) = MathF.SinCos(scrap.Turn * time);
            var half = new Vector2(cos, sin) * (scrap.Size / 2);
            pen.Line(at - half, at + half, scrap.Size * .6f, scrap.Colour.Faded(fade));
        }
    }
}

/// Bursts each time an animation has opened.
public sealed class UIParticleSpawner : Component
{
    public Burst? ParticleToPlay { get; init; }
    public required TweenAnimation BadgeTween { get; init; }

    protected override void OnStart() => BadgeTween.OnAnimationComplete.Listen(this, PlayConfetti);
    public void PlayConfetti() => ParticleToPlay?.Play();
}
