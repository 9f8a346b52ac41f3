using Roadmirth.Game.Environment;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Foundation;

/// Celebrates one level. Whoever opens it waits until it is closed before he opens the next.
public sealed class LevelUpPopup : Component
{
    readonly CanvasView view = new() { Order = 25 };
    LevelUpPage? page;
    Thing? confetti { get => field.IfAlive; set; }

    public SFXType levelUpSfx { get; init; } = SFXType.LevelUp;
    public float levelUpSfxVolume { get; init; } = .8f;

    public bool IsOpen => page != null;
    public Canvas Canvas => view.Canvas;

    protected override void OnCreated() => Thing.Add(view);

    public void Open(LevelUpResult? result)
    {
        if (result == null) return;
        Close();
        page = view.Canvas.Open(new LevelUpPage(result, Game.Texts.Culture, Close));
        confetti = Thing.Add(new Thing("Confetti", new UIParticleSpawner { ParticleToPlay = page.Confetti, BadgeTween = page.Badge }));
        GameSfxManager.Instance?.PlaySFX(levelUpSfx, levelUpSfxVolume);
    }

    public void Close()
    {
        page?.Close();
        confetti?.Destroy();
        (page, confetti) = (null, null);
    }

    [Showcase("level-up")]
    static void Show(GameHost game)
    {
        var popup = new LevelUpPopup();
        game.Add(popup);
        popup.Open(new(14, "Road Veteran", "flag") { rewards = { new(LevelRewardType.Money, 7100, "", ""), new(LevelRewardType.GarageUnlock, 0, "", "Port Harlow garage") } });
    }
}
