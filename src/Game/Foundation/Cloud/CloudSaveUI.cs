using Roadmirth.Game.Environment;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Foundation;

public enum CloudConflictAction { None, ReplaceCloudWithLocal, ReplaceLocalWithCloud }

/// The player's window onto the copies of his save: where they lie, how the last one went, and what to do. Before something
/// is lost he sees both games side by side.
public sealed class CloudSaveUI : Screen
{
    static readonly Words replace = C.Replace;

    readonly Text folderText = new Text("", Font.Strong).Cuts(), statusText = new Text("", Font.Body).Dim().Lines(3);
    readonly Node folderRow, main;
    readonly CloudConflictPage conflictPopup;
    CloudConflictAction pendingConflictAction;

    public Button loadCloudButton { get; }
    public Button saveCloudButton { get; }
    public Button forceOverwriteButton { get; }
    public Button conflictConfirmButton => conflictPopup.Confirm;
    public Button conflictCancelButton => conflictPopup.Cancel;
    public Words Status => statusText.Words;
    public bool isBusy { get; private set; }
    public bool IsConflictShown => conflictPopup.Visible;
    public override Node First => saveCloudButton;

    static CloudSaveManager? Manager => CloudSaveManager.Instance;
    static GooglePlayGamesManager Folder => GooglePlayGamesManager.EnsureInstance();

    public CloudSaveUI()
    {
        loadCloudButton = new Button(C.Load, LoadCloudSave).Big().Grow();
        saveCloudButton = new Button(C.Save, SaveCloudSave).Big().Go().Grow();
        forceOverwriteButton = new Button(replace, ForceOverwriteCloudSave).Small();
        folderRow = new Row(14, new Sign("folder").In(Look.Cream2), folderText.Grow(), new Sign("right", 18).In(Look.Cream3)) { Clicked = ChooseAnother, RingOnEdge = true }.Pad(16, 0).Height(52).Looks(Look.Card);
        Behind = new Shade(new(0x181619, .6f), new(0x181619, .6f));
        Content = new Layer(
            main = new Column(16, new Text(C.Title, Dialog.Title).Lines(2), new Text(C.Why, Font.Body).Dim().Lines(4), folderRow, statusText,
                new Row(12, loadCloudButton, saveCloudButton), new Row(12, Bars.Hints(null, (Key.Accept, T.KeySelect), (Key.Back, T.KeyBack)), new Spacer(), forceOverwriteButton))
                .Pad(28, 28, 28, 20).Width(600).Looks(Look.Panel).Pin(),
            conflictPopup = new CloudConflictPage(ConfirmConflictAction, CloseConflictPopup) { Visible = false }.Pin());
    }

    public override void Arrive()
    {
        base.Arrive();
        Folder.AsksForFolder = Ask;
        ShowFolder();
        if (Manager?.Last is { } last) SetStatus(CloudMessages.GetUserMessage(last.Success, last.Message, C.LastWell, C.LastBad));
    }

    void ShowFolder() => folderText.Words = Folder.Folder is { Length: > 0 } folder ? M.Folder(folder) : C.NoFolder;

    void ChooseAnother()
    {
        if (!isBusy) Ask(chosen => { if (chosen != null) Folder.Folder = chosen; ShowFolder(); });
    }

    void Ask(Action<string?> answer)
    {
        if (Canvas is not { } canvas) { answer(null); return; }
        bool isAnswered = false;
        var browser = canvas.Open(new MusicFolderBrowser(Folder.Folder is { Length: > 0 } own && Directory.Exists(own) ? own : MusicPlayer.StorageRoot, chosen => { isAnswered = true; answer(chosen); ShowFolder(); }, showsDisks: true));
        browser.OnceClosed(() => { if (!isAnswered) answer(null); });
    }

    // ---- What he does ----

    public void LoadCloudSave() => Start(Words.Fixed("Loading cloud save..."), manager => manager.LoadCloudSaveFromUserRequest(false, (success, message) =>
        End(success, message, Words.Fixed("Cloud save loaded."), Words.Fixed("Cloud load failed."), "local_kept", CloudConflictAction.ReplaceLocalWithCloud, "ID_CLOUD_SAVE_CONFLICT_LOCAL_PROGRESS")));

    public void SaveCloudSave() => Start(Words.Fixed("Checking cloud save..."), manager => manager.SaveCloudSaveFromUserRequest((success, message) =>
        End(success, message, Words.Fixed("Cloud save uploaded."), Words.Fixed("Cloud save failed."), "cloud_has_more_progress", CloudConflictAction.ReplaceCloudWithLocal, "ID_CLOUD_SAVE_CONFLICT_CLOUD_PROGRESS")));

    public void ForceOverwriteCloudSave() { if (CanStartCloudAction()) ShowConflictPopup(CloudConflictAction.ReplaceCloudWithLocal, "ID_CLOUD_SAVE_CONFLICT_OVERWRITE_CLOUD", showsBoth: false); }

    public void ConfirmConflictAction()
    {
        if (pendingConflictAction is CloudConflictAction.None || !CanStartCloudAction()) return;
        var action = pendingConflictAction;
        CloseConflictPopup();
        if (action == CloudConflictAction.ReplaceCloudWithLocal)
            Start(Words.Fixed("Replacing cloud save..."), manager => manager.UploadNow("manual", (success, message) => End(success, message, Words.Fixed("Cloud save replaced."), Words.Fixed("Cloud replace failed."))));
        else
            Start(Words.Fixed("Replacing local save..."), manager => manager.ForceLoadCloudSaveFromUserRequest((success, message) => End(success, message, Words.Fixed("Cloud save loaded."), Words.Fixed("Cloud load failed."))));
    }

    public void CloseConflictPopup()
    {
        (pendingConflictAction, conflictPopup.Visible, main.Visible) = (CloudConflictAction.None, false, true);
        Canvas?.Focus = First;
    }

    void ShowConflictPopup(CloudConflictAction action, string descriptionKey, bool showsBoth)
    {
        pendingConflictAction = action;
        conflictPopup.Fill(Words.Of(descriptionKey), showsBoth ? Manager?.Conflict : null);
        (conflictPopup.Visible, main.Visible) = (true, false);
        Canvas?.Focus = conflictPopup.Cancel;
    }

    bool CanStartCloudAction()
    {
        if (isBusy) return false;
        if (Manager == null) SetStatus(Words.Fixed("Cloud save manager not found."));
        return Manager != null;
    }

    void Start(Words status, Action<CloudSaveManager> act)
    {
        if (!CanStartCloudAction()) return;
        SetBusy(true);
        SetStatus(status);
        act(Manager!);
    }

    void End(bool success, string message, Words successFallback, Words failedFallback, string? asksAt = null, CloudConflictAction action = default, string descriptionKey = "")
    {
        SetBusy(false);
        SetStatus(CloudMessages.GetUserMessage(success, message, successFallback, failedFallback));
        if (message == asksAt) ShowConflictPopup(action, descriptionKey, showsBoth: true);
    }

    void SetBusy(bool value)
    {
        isBusy = value;
        if (value) LoadingManager.Instance?.ShowMini(); else LoadingManager.Instance?.HideMini();
        foreach (var button in (ReadOnlySpan<Node>)[loadCloudButton, saveCloudButton, forceOverwriteButton, conflictConfirmButton, conflictCancelButton]) button.Enabled = !value;
        if (!value && Canvas is { Focus: null } canvas) canvas.Focus = First;
    }

    void SetStatus(Words message) => statusText.Words = message;

    /// Back closes the question first.
    public override bool Press(Key key)
    {
        if (key != Key.Back || !IsConflictShown) return base.Press(key);
        CloseConflictPopup();
        return true;
    }
}
