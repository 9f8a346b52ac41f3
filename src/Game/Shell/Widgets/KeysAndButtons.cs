namespace Roadmirth.Game.Shell;

/// All that the player can do while driving, with the keys of his own keyboard and the gamepad's buttons. Each can be changed.
static class KeysAndButtons
{
    public static Column List()
    {
        var rows = new Column();
        Fill(rows);
        return rows;
    }

    static void Fill(Column rows)
    {
        rows.Clear();
        foreach (var control in Controls.All) rows.Add(Line(control, () => Ask(control, rows)));
        rows.Add(new Row(0, new Button(Words.Of("settings.usualKeys"), () => { OwnControls.Forget(); Fill(rows); }).Ghost().Small()).Packed(Align.End).Pad(12));
    }

    static void Ask(Control control, Column rows)
    {
        int row = Controls.All.ToList().IndexOf(control);
        rows.Canvas!.Open(new KeyQuestion(control)).OnceClosed(() =>
        {
            Fill(rows);
            if (rows.Canvas is not { } canvas) return;
            canvas.Layout(); // or the list would lead back to its beginning
            canvas.Focus = rows.Children[row];
        });
    }

    static Node Line(Control control, Action ask)
    {
        var lever = GameHost.Current.Input[control];
        var keys = new Row(6);
        foreach (var press in lever.Keys)
        {
            if (press.With != Scan.None) With(keys, new KeyCap(Shown(press.With)));
            keys.Add(new KeyCap(Shown(press.Key)));
        }
        var buttons = new Row(6).Packed(Align.End);
        foreach (var press in lever.Buttons)
        {
            if (press.And != Pad.None) With(buttons, new KeyCap(press.And));
            buttons.Add(new KeyCap(press.Button));
            if (press.IsLong) buttons.Add(new Text(Words.Of("settings.hold"), Font.Small).Faint());
        }
        return new Row(12, new Text(Words.Of("control." + control.Name), Font.Body).Fits().Grow(), keys.Width(150), buttons.Width(130))
            { Clicked = OwnControls.IsFixed(control) ? null : ask, Focused = static () => { }, RingOnEdge = true }.Pad(16, 0, 12, 0).Height(38).Looks(Look.Row.Round(10));
    }

    /// What is pressed together has a sign between; without one, either will do.
    static void With(Row row, KeyCap other)
    {
        row.Add(other);
        row.Add(new Text("+", Font.Small).Faint().Whole());
    }

    public static string Shown(Scan key) => key switch
    {
        Scan.Up => "↑", Scan.Down => "↓", Scan.Left => "←", Scan.Right => "→",
        Scan.LeftShift => "Shift", Scan.LeftAlt => "Alt", Scan.Escape => "Esc",
        _ => GameHost.Current.Input.Label(key),
    };
}

/// Waits for the key or button that somebody wants instead.
sealed class KeyQuestion : Screen
{
    public KeyQuestion(Control control)
    {
        Behind = new Shade(new(0x181619, .5f), new(0x181619, .5f));
        Content = new Layer(Dialog.Body(Words.Of("control." + control.Name), Words.Of("settings.newKey"), new Button(T.KeyBack, Close).Hint(Drive.KeyHint.Cap(Controls.Pause)).Ghost()).Pin());
        GameHost.Current.Input.Catches = press =>
        {
            if (press.Key != Scan.Escape && press.Button != Pad.Start) OwnControls.Choose(control, press);
            Close();
        };
        OnceClosed(static () => GameHost.Current.Input.Catches = null);
    }
}
