namespace Roadmirth.Game.Shell;

/// The dialog that everybody uses: a title, a message, and up to two answers. What isn't given isn't shown.
public sealed class PopupBase : Component
{
    readonly CanvasView view = new() { Order = Order.Dialog };
    readonly PopupPage page;
    Action? onConfirmAction, onCancelAction;
    Routine autoCloseRoutine;

    public PopupBase() => page = new(Confirm, Cancel);

    /// Each time, however it closes.
    public Signal OnClosed { get; } = new();
    public bool IsOpen => page.IsOpen;
    public Canvas Canvas => view.Canvas;
    public Button ConfirmButton => page.Yes;
    public Button CancelButton => page.No;

    protected override void OnCreated()
    {
        Thing.Add(view);
        page.Closed.Listen(this, () =>
        {
            autoCloseRoutine.Stop();
            OnClosed.Send();
        });
    }

    /// What the answers say, where "yes" and "no" say too little. What can't be taken back has a colour of its own.
    public PopupBase Says(Words confirm, Words cancel, bool isFinal = false)
    {
        (ConfirmButton.Words, CancelButton.Words) = (confirm, cancel);
        ConfirmButton.Looks((isFinal ? Look.Risk : Look.Plain).Round(ConfirmButton.Skin!.Rest.Radius));
        return this;
    }

    public void ShowDialogPopup(Words title, Words dialog, Action? onConfirmed = null, Action? onCancel = null, float autoCloseTime = 0)
    {
        (onConfirmAction, onCancelAction) = (onConfirmed, onCancel);
        page.Fill(title, dialog, hasYes: onConfirmed != null, hasNo: onCancel != null);
        view.Canvas.Open(page);
        autoCloseRoutine.Stop();
        if (autoCloseTime > 0) autoCloseRoutine = CloseAfter(autoCloseTime);
    }

    /// From the garage as from the road. It says that everything is saved, and somebody may pull the plug right then.
    public void AskToQuit()
    {
        PauseSave.SaveNow();
        Says(T.Quit, T.Stay, isFinal: true).ShowDialogPopup(T.QuitAsks, T.QuitExplains, () => Game.WantsToQuit = true, static () => PlayerDataManager.Instance?.ComeBack());
    }

    async Routine CloseAfter(float seconds)
    {
        await RealSeconds(seconds);
        autoCloseRoutine = default;
        Close();
    }

    public void Close() => page.Close();

    void Confirm() => Answer(onConfirmAction);
    void Cancel() => Answer(onCancelAction);

    void Answer(Action? act)
    {
        act?.Invoke();
        Close();
    }
}
