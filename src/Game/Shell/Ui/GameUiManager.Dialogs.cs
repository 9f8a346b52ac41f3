using Roadmirth.Game.Environment;

namespace Roadmirth.Game.Shell;

/// The dialog that belongs to everybody. What has no answers is no question but news.
public sealed partial class GameUiManager
{
    string? activeModalDialogReason;

    public PopupBase DynamicPopup { get; } = new();

    public void ShowDialogPopup(Words title, Words dialog, Action? onConfirm = null, Action? onClose = null, float autoCloseTime = 0, bool playAudio = true, Func<bool>? holds = null)
    {
        if (onConfirm == null && onClose == null) Tell(title, dialog, autoCloseTime, isAnswer: false, holds);
        else DynamicPopup.ShowDialogPopup(title, dialog, onConfirm, onClose, autoCloseTime);
        if (playAudio) GameSfxManager.Instance?.PlaySFX(SFXType.UI_Popup);
    }

    /// One that says what became of a key just pressed doesn't wait for its turn. None stays once it no longer holds.
    public void ShowSimpleDialogPopup(Words dialog, float autoCloseTime = usual, bool playAudio = true, bool isAnswer = false, Words why = default, Func<bool>? holds = null)
    {
        Tell(dialog, why, autoCloseTime, isAnswer, holds);
        if (playAudio) GameSfxManager.Instance?.PlaySFX(SFXType.Alert);
    }

    /// The world stands still until it is answered.
    public void ShowModalDialogPopup(Words title, Words dialog, Action? onConfirm, Action? onClose, float autoCloseTime, string reason)
    {
        ReleaseDialog();
        activeModalDialogReason = reason;
        Pause.PushPause(reason);
        DynamicPopup.ShowDialogPopup(title, dialog, onConfirm, onClose, autoCloseTime);
    }

    public void closeDialogPopup() => DynamicPopup.Close();

    void ReleaseDialog()
    {
        if (activeModalDialogReason is not { } reason) return;
        activeModalDialogReason = null;
        Pause.PopPause(reason);
    }
}
