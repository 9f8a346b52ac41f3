using Roadmirth.Game.Environment;

namespace Roadmirth.Game.Foundation;

/// Celebrates one level. Whoever opens it waits until it is closed before he opens the next.
public sealed class LevelUpPopup : Component
{
    readonly CanvasView view = new() { Order = 25 };
    LevelUpPage? page;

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
        GameSfxManager.Instance?.PlaySFX(levelUpSfx, levelUpSfxVolume);
    }

    public void Close()
    {
        page?.Close();
        page = null;
    }

    [Showcase("level-up")]
    static void Show(GameHost game)
    {
        var popup = new LevelUpPopup();
        game.Add(popup);
        popup.Open(new(14, "Road Veteran", "flag") { rewards = { new(LevelRewardType.Money, 7100, "", ""), new(LevelRewardType.GarageUnlock, 0, "", "Port Harlow garage") } });
    }
}
