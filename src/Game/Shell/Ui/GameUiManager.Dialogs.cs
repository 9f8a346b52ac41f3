using Roadmirth.Game.Environment;

namespace Roadmirth.Game.Shell;

/// The two dialogs that belong to everybody: one with a title and answers, one with words only.
public sealed partial class GameUiManager
{
    string? activeModalDialogReason;

    public PopupBase DynamicPopup { get; } = new();
    public PopupBase SimpleDynamicPopup { get; } = new(isMessage: true);

    public void ShowDialogPopup(Words title, Words dialog, Action? onConfirm = null, Action? onClose = null, float autoCloseTime = 0, bool playAudio = true)
    {
        DynamicPopup.ShowDialogPopup(title, dialog, onConfirm, onClose, autoCloseTime);
        if (playAudio) GameSfxManager.Instance?.PlaySFX(SFXType.UI_Popup);
    }

    public void ShowSimpleDialogPopup(Words dialog, float autoCloseTime = 3, bool playAudio = true)
    {
        SimpleDynamicPopup.ShowSimpleDialogPopup(dialog, autoCloseTime);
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
