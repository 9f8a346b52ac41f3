namespace Roadmirth.Ui;

/// Types into an entry for who holds a gamepad: all letters of his language side by side.
public sealed class LetterBoard : Screen
{
    const int across = 13;
    const string others = "1 2 3 4 5 6 7 8 9 0 - '";
    static readonly Font key = new(20, 26, 600);

    readonly Entry entry;
    readonly Text written = new Text("", Font.Head).Whole();
    readonly List<(Text Key, string Letter)> letters = [];
    readonly Button done;

    /// Who only presses on keeps what is written.
    public override Node First => done;

    public LetterBoard(Entry entry)
    {
        this.entry = entry;
        done = new Button(Finish, "check").Go();
        Behind = new Shade(new(0x121114, .6f), new(0x121114, .6f));
        Content = new Layer(new Column(14,
            new Row(2, written, new Layer().Size(2, 24).Looks(new(new Paint { Fill = Look.Road }))).Pad(16, 10).Height(48).Looks(Look.Field),
            new Grid(6, across, [.. $"{entry.Canvas!.Translate("letters")} {others}".Split(' ').Select(Key)]),
            new Row(8, new Button(() => Write(" "), "space").Grow(), new Button(Erase, "back").Hint(new(Ui.Key.Extra)).Width(96), done.Width(96)))
            .Pad(20).Looks(Look.Panel).Pin());
        Show();
    }

    Node Key(string letter)
    {
        var text = new Text(letter, key).Aligned(Align.Center).Whole();
        letters.Add((text, letter));
        return new Layer(text) { Clicked = () => Write(text.Words.Text) }.Pad(0, 8).Size(42, 42).Looks(Look.Plain.Round(10));
    }

    void Write(string letter)
    {
        entry.Type(letter);
        Show();
    }

    void Erase()
    {
        entry.Take(Ui.Key.Erase);
        Show();
    }

    /// Names begin with a capital.
    void Show()
    {
        written.Words = Markup.Literal(entry.Value);
        bool begins = entry.IsSelected || entry.Value.Length == 0 || entry.Value[^1] is ' ' or '-';
        foreach (var (text, letter) in letters) text.Words = begins ? letter.ToUpper(entry.Canvas!.Culture) : letter;
    }

    void Finish()
    {
        Close();
        entry.Enter();
    }

    public override bool Press(Key key)
    {
        if (key is not (Ui.Key.Extra or Ui.Key.Erase)) return base.Press(key);
        Erase();
        return true;
    }
}
