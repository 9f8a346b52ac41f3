namespace Roadmirth.Engine;

/// The log over the upper half of the picture, with a line to type in. Its words are English for everybody.
sealed class LogPage : Screen
{
    const int most = 9;
    static readonly Font word = new(14, 20, 700), does = new(14, 20, 500);
    readonly LogView view;
    readonly Entry entry;
    readonly Column fitting = new(2);
    readonly Layer sheet;
    readonly List<string> typed = [];
    readonly Action<string> run;
    int recalled;

    public override Node First => entry;

    public LogPage(LogLines lines, Action<string> run)
    {
        (this.run, ShowsWorld) = (run, true);
        view = new(lines);
        entry = new Entry("Type a command; Tab completes it", 300, Enter) { Keys = Hear };
        Content = new Layer(sheet = new Layer(new Column(10, view.Grow(), fitting, entry), new Button(Close, "close").Small().Ghost().Pin(top: 0, end: 0)).Pad(20, 14).Looks(Look.Hud.Round(0))).Unmirrored();
        Reach(0);
    }

    /// Leaves so much free at the right edge.
    public void Reach(float end) => sheet.Pin(start: 0, top: 0, end: end);

    public override void Fit(Vector2 size) => sheet.Height(size.Y / 2);

    void Enter(string line)
    {
        if (string.IsNullOrWhiteSpace(line)) return;
        typed.Remove(line);
        typed.Add(line);
        recalled = typed.Count;
        entry.Value = "";
        fitting.Clear();
        run(line);
        view.ShowNewest();
    }

    bool Hear(Key key)
    {
        switch (key)
        {
            case Key.Next:
                entry.Value = Commands.Complete(entry.Value);
                List(Commands.Fitting(entry.Value));
                return true;
            case Key.Up when recalled > 0: Recall(recalled - 1); return true;
            case Key.Down when recalled < typed.Count: Recall(recalled + 1); return true;
            default: return false;
        }
    }

    void Recall(int which)
    {
        recalled = which;
        entry.Value = which < typed.Count ? typed[which] : "";
        fitting.Clear();
    }

    void List(IReadOnlyList<(string Text, string Does)> all)
    {
        fitting.Clear();
        if (all.Count == 1 && entry.Value.EndsWith(' ')) return;
        foreach (var (text, what) in all.Take(most)) fitting.Add(new Row(12, new Text(text, word).Whole().Width(170), new Text(what, does).Dim().Grow()));
        if (all.Count > most) fitting.Add(new Text($"and {all.Count - most} more", does).Faint());
    }

    /// As if he had typed it, for pictures.
    public void Type(string line, bool completes)
    {
        entry.Value = line;
        if (completes) Hear(Key.Next);
    }
}
