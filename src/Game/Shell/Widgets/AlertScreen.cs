namespace Roadmirth.Game.Shell;

/// One message at the top of the driver's screen, with what can be done about it. Normal ones close by themselves and
/// show how long they stay; critical ones have a red rim and stay until they are answered.
public sealed class AlertScreen : Asking
{
    static readonly Skin critical = new(Look.Hud.Rest with { Line = Look.Bad, LineWidth = 2 });
    readonly Bar time = new(Look.Cream, 3) { Track = default };
    readonly Row row;
    readonly Column words;

    public Text Title { get; }
    public Text Message { get; }
    public Node Panel { get; }
    /// Seconds until it closes, for the line at its lower edge: once it is seen, at least as many as reading it takes.
    public float Stays { get; set; }
    /// The share of them that is left, for what is answered: its time stands still while it is covered.
    public float Left { set => time.Value = value; }
    /// For what is answered: its time stands still as long as this is true, too.
    public Func<bool> IsUrgent { get; init; } = static () => false;
    /// What helps; its key is shown.
    public Control? Does { init { if (value != null) row.Add(Key = Drive.KeyHint.Cap(value)); } }
    public Node? Key { get; private init; }
    /// Keys that his hands rest on from now on. They are its picture.
    public Control[] Holds
    {
        init
        {
            row.Remove(row.Children[0]);
            words.Clear();
            words.Add(new Row(6, [.. value.Select(static control => Drive.KeyHint.Cap(control)), Title.Grow()]));
            words.Add(Message);
        }
    }

    public AlertScreen(string icon, Words title, Words message = default, AlertPriority priority = AlertPriority.Normal, params ReadOnlySpan<Button> answers)
    {
        (Answer, Second) = (answers.Length > 0 ? answers[0] : null, answers.Length > 1 ? answers[1] : null);
        bool isGrave = priority >= AlertPriority.High;
        Title = new Text(title, Font.Strong.Figures).Lines(string.IsNullOrEmpty(message.Text) ? 2 : 1).Fits();
        Message = new Text(message, Font.Small).Dim().Lines(2);
        Message.Visible = !string.IsNullOrEmpty(message.Text);
        row = new Row(14,
            new Layer(new Sign(icon, 28).Pin()).Size(48, 48).Looks(isGrave ? Look.AlertSign : Look.NoticeSign),
            (words = new Column(Title, Message)).Grow());
        foreach (var answer in answers) row.Add(answer.Small().Height(44));
        // beside two more things its picture would leave no room for the words
        var picture = row.Children[0];
        row.Poll(() => row.Children.Count(part => part.Visible && part != picture) < 3, (_, hasRoom) => picture.Visible = hasRoom);
        Content = new Layer(Panel = new Layer(row.Pad(14, 6, 16, 6), time.Pin(start: 20, end: 20, bottom: 0))
            .Size(468, 76).Looks(priority == AlertPriority.Critical ? critical : Look.Hud));
    }

    public override void Arrive()
    {
        if (Stays > 0) Stays = Math.Max(Stays, Reading.Seconds(Title, Message));
        time.Visible = Stays > 0;
        Left = 1;
        if (Stays > 0 && Answer == null) time.Animate(Stays, t => time.Value = 1 - t, ease: Ease.Linear);
        this.Appear(grow: 0, rise: -12);
    }
}
