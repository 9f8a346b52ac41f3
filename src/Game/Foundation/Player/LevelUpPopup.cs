using Roadmirth.Game.Garage;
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

    /// The next level, and one that opens much.
    [Showcase("level-up")]
    static Dictionary<string, Action<GameHost>> Levels => new() { ["2"] = static game => Show(game, 2), ["6"] = static game => Show(game, 6), ["10"] = static game => Show(game, 10) };

    static void Show(GameHost game, int level)
    {
        FoundationObjects.AddTo(game);
        game.Add(new GarageDatabase()); // without a truck
        game.Add(new LevelUpPopup()).Open(PlayerLevelManager.Instance!.GetLevelUpRewardPreview(level));
    }
}
