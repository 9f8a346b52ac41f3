using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Foundation;

/// Where the player says who he is: a name to type, and all faces side by side.
public sealed class PlayerProfileEditPopup : Screen
{
    public const int ShortestName = 3, LongestName = 16;

    readonly Func<Canvas> opensOn;
    readonly Live<int> selectedAvatarIndex = new(0);
    readonly Face avatarPreview = new("", 96);
    readonly Grid avatarSelectPopup;
    readonly Text complaint = new Text(F.Short, Font.Small).In(Look.Bad);
    readonly Node keys = Bars.Hints(null, (Key.Up, T.KeyMove), (Key.Accept, T.KeySelect), (Key.Back, T.KeyBack));

    public Entry NameInput { get; }
    public Button SaveButton { get; }
    /// For who is new on this computer only.
    public Button LoadsButton { get; }
    public IReadOnlyList<Node> Avatars => avatarSelectPopup.Children;
    /// Name and number of the face.
    public Signal<(string Name, int Avatar)> OnProfileSaved { get; } = new();
    public override Node First => NameInput;

    public PlayerProfileEditPopup(Func<Canvas> opensOn)
    {
        this.opensOn = opensOn;
        NameInput = new Entry(F.Hint, LongestName, _ => Save());
        SaveButton = new Button(F.Save, Save).Big().Go();
        avatarSelectPopup = new Grid(10, 6, (PlayerDataManager.Instance?.Options ?? Engine.Content.Only<PlayerOptions>()).Avatars.Select(Choice));
        Behind = new Shade(new(0x181619, .5f), new(0x181619, .5f));
        Content = new Layer(new Column(16,
            new Text(F.Who, Dialog.Title).Lines(2),
            new Row(20, avatarPreview, new Column(6, NameInput, complaint).Grow()),
            avatarSelectPopup, SaveButton, LoadsButton = new Button(Words.Of("steps.loaded"), () => Canvas!.Open(new CloudSaveUI()), "cloud").Small(), keys)
            .Pad(28, 28, 28, 20).Width(560).Looks(Look.Panel).Pin());
        LoadsButton.Visible = false;
        NameInput.Changed.Listen(this, CheckName);
    }

    Node Choice(string face, int index) => new Layer(new Face(face, 66).Pin()) { Clicked = () => SelectAvatar(index), RingOnEdge = true }
        .Size(76, 76).Looks(Look.Card).Follow(selectedAvatarIndex, (card, now) => card.Chosen = now == index);

    public void Show(string currentName, int currentAvatar)
    {
        NameInput.Value = currentName;
        SelectAvatar(currentAvatar);
        CheckName();
        opensOn().Open(this);
        NameInput.Select();
    }

    /// For somebody new.
    public void Show(string currentName)
    {
        LoadsButton.Visible = true;
        Show(currentName, 0);
        OnceClosed(() => LoadsButton.Visible = false);
    }

    public void SelectAvatar(int avatarIndex)
    {
        selectedAvatarIndex.Now = avatarIndex;
        avatarPreview.Name = PlayerDataManager.Instance?.GetPlayerAvatarByIndex(avatarIndex) ?? "profile";
    }

    void CheckName() => (SaveButton.Enabled, complaint.Visible) = IsNameValid(NameInput.Value.Trim()) is var isValid ? (isValid, !isValid) : default;

    public void Save()
    {
        var name = NameInput.Value.Trim();
        if (!IsNameValid(name)) return;
        OnProfileSaved.Send((name, selectedAvatarIndex.Now));
        Close();
    }

    /// Two Chinese signs are a whole name.
    public static bool IsNameValid(string name) => name.Length is >= ShortestName and <= LongestName || name.Length == 2 && name.All(static sign => sign is >= '\u3400' and <= '\u9FFF');
}
