namespace Roadmirth.Game.Shell;

/// What the spot offers where the player is, in one line with its key. More can stand above the line: buttons, a picture.
/// It is registered in `GameUiManager.Popups`.
public sealed class Offer : Asking
{
    static readonly Skin box = new(new Paint { Fill = new(0xFFF6E6, .08f), Radius = 14, Ink = Look.Cream });

    public Text Title { get; }
    public Text Message { get; }
    /// In reach of his hand: this comes before what the place offers.
    public bool IsInReach { get; init; }

    public Offer(string icon, Words title, Words message = default, Button? answer = null, Button? second = null, Node? above = null)
        : this(new Sign(icon, 28).Pin(), title, message, answer, second, above) { }

    /// The answers may already stand in what is above.
    public Offer(Node sign, Words title, Words message = default, Button? answer = null, Button? second = null, Node? above = null)
    {
        (Answer, Second) = (answer, second);
        Title = new Text(title, Font.Strong).Lines(2).Fits();
        Message = new Text(message, Font.Small).Dim().Lines(2).Fits();
        var line = new Row(12, new Layer(sign).Size(48, 48).Looks(box), new Column(Title, Message).Grow());
        foreach (var button in (ReadOnlySpan<Button?>)[answer, second]) if (button is { Parent: null }) line.Add(button.Small().Height(44));
        Message.Visible = !string.IsNullOrEmpty(message.Text);
        var room = new Column(above).Poll(static () => GameUiManager.Instance?.DriverScreen.Panel.Top == null, static (part, isFree) => part.Visible = isFree);
        Content = new Column(12, room, above == null ? null : DriverScreen.RoomForPads(), line.Pad(8, 8, 10, 8).AtLeast(height: 64).Looks(Look.Hud));
    }

    public override void Arrive() => this.Appear(grow: 0, rise: 12);
}
