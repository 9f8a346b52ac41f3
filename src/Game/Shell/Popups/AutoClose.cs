namespace Roadmirth.Game.Shell;

/// Closes its panel again when nobody has used it for a while. Stands still with the game.
public sealed class AutoClose : Component
{
    Routine closing;

    public Node? Panel { get; init; }
    public float AutoCloseTime { get; init; } = 5;
    public bool IsOpened { get; private set; }

    public void TogglePanel()
    {
        if (Panel == null) Game.Log.Warn("AutoClose: Panel reference missing!");
        else if (IsOpened) ClosePanel();
        else OpenPanel();
    }

    /// Again while it is open: the time begins anew.
    public void OpenPanel()
    {
        IsOpened = true;
        Panel?.Visible = true;
        closing.Stop();
        closing = CloseLater();
    }

    public void Reset() => OpenPanel();

    public void ClosePanel()
    {
        closing.Stop();
        IsOpened = false;
        Panel?.Visible = false;
    }

    async Routine CloseLater()
    {
        await Seconds(AutoCloseTime);
        closing = default;
        ClosePanel();
    }
}
