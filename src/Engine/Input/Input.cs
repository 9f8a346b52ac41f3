namespace Roadmirth.Engine;

/// What the player's hands do. The window tells it every event as it happens, and tests tell it the same.
/// Screens hear first; what they have no use for belongs to the game.
public sealed partial class Input
{
    readonly GameHost game;

    internal Input(GameHost game) => this.game = game;

    /// The front screen that wants all keys for itself: a menu, a dialog.
    CanvasView? Menu
    {
        get
        {
            var canvases = game.Stage.FromBack();
            for (int i = canvases.Count - 1; i >= 0; i--) if (canvases[i].Canvas.IsModal) return canvases[i];
            return null;
        }
    }

    /// Letters are being typed: the window opens the system's text input for it.
    public bool IsTyping => Menu?.Canvas.Focus is { TakesText: true };

    /// What a key says on the player's own keyboard.
    public Func<Scan, string> Label { get; set; } = key => key.ToString();

    /// Once a frame, before the game's own work.
    internal void Advance(float realSeconds)
    {
        AdvanceFingers();
        AdvanceControls(realSeconds);
    }

    /// The window lost the keys: nothing stays pressed.
    public void LetGo()
    {
        using var here = game.Enter();
        LetFingersGo();
        LetControlsGo();
    }

    /// Listeners and buttons run inside: a mistake in one must not end the game.
    void Safely(Action act)
    {
        using var here = game.Enter();
        try { act(); }
        catch (Exception mistake) { game.Log.Error(null, "an input", mistake); }
    }
}
