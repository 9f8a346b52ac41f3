using System.Globalization;

namespace Roadmirth.Engine;

/// How a setting, reading or command looks on its component's page and on the developer's panel. It follows whoever else
/// changes the value, and is pale while there is nothing to act on.
sealed class HandleRow(Handle handle, Func<Component?> target, OnPanelAttribute? place = null)
{
    static readonly Font font = new(14, 20, 600);
    readonly string label = place?.Label ?? handle.Label;
    readonly object[] arguments = place?.Arguments ?? [];

    static Commands Commands => Commands.Of(GameHost.Current);
    bool IsThere => handle.IsStatic || target() != null;
    bool IsUseful => IsThere && (place?.When is not { } when || handle.Ask(target(), when) is true);
    string Now => !IsThere ? "" : place?.Says is { } says ? Values.Say(handle.Ask(target(), says)) : Values.Say(handle.Read(target()));
    Text Label => new Text(label, font).Dim().Cuts().Grow();
    Text Value => new Text("", font.Figures).Cuts().Show(() => Now, static now => Markup.Literal(now));

    /// Two buttons with few words share a line.
    public static Column Stack(Column column, IEnumerable<HandleRow> rows)
    {
        foreach (var row in rows)
        {
            var part = row.New();
            if (part is not Button || row.label.Length > 18) column.Add(part);
            else if (column.Children.Count > 0 && column.Children[^1] is Grid buttons) buttons.Add(part);
            else column.Add(new Grid(8, 2, part));
        }
        return column;
    }

    Node New()
    {
        Node row = handle.IsDone ? handle.Parameters.Count > arguments.Length ? DoWith() : ToPress(() => Commands.Do(handle, target(), arguments))
            : handle.Setting is not { } limits ? Read()
            : handle.Options is { Length: > 0 } options ? Choose(options)
            : double.IsFinite(limits.Most - limits.Least) ? Slide(limits.Least, limits.Most - limits.Least)
            : Write(limits);
        return row.Poll(() => IsUseful, static (part, now) => (part.Enabled, part.Alpha) = (now, now || part is Button ? 1 : .4f));
    }

    Button ToPress(Action act)
    {
        var button = new Button(label, act).Small().Pad(8, 0);
        return place?.Says == null ? button : button.Poll(() => Now, (part, now) => part.Words = now == "" ? label : now);
    }

    /// Words may be many.
    Node Read() => handle.Type == typeof(string) && place == null ? new Column(2, Label, Value.Lines(8)) : new Row(10, Label, Value.Aligned(Align.End));

    /// What it takes is typed beside its button.
    Row DoWith()
    {
        var entry = new Entry(handle.Example, 60, Run).Width(110);
        return new(8, ToPress(() => Run(entry.Value)).Grow(), entry);

        void Run(string text)
        {
            if (handle.TryRead(text, out var given)) Commands.Do(handle, target(), given);
            else GameHost.Current.Log.Warn(handle.Explain());
        }
    }

    Row Choose(string[] options)
    {
        var on = new Live<int>(Which());
        Node part = handle.Type == typeof(bool) ? new Switch(on, "Off", "On").Small().Width(104) : new Choice(on, null, [.. options.Select(static option => (Words)(option == "" ? "none" : Markup.Literal(option)))]).Width(170);
        return new Row(10, Label, part.Follow(on, (_, now) => { if (now != Which()) Change(options[now]); })).Poll(Which, (_, now) => on.Now = now);

        int Which() => Math.Max(0, Array.FindIndex(options, option => option.Equals(Now, StringComparison.OrdinalIgnoreCase)));
    }

    Column Slide(double least, double span)
    {
        bool isWhole = handle.Type == typeof(int);
        var slider = new Slider(0, share => Change((isWhole ? Math.Round(least + share * span) : least + share * span).ToString(CultureInfo.InvariantCulture))) { Step = isWhole ? (float)(1 / span) : .05f };
        slider.Poll(() => IsThere ? (float)((Convert.ToDouble(handle.Read(target()), CultureInfo.InvariantCulture) - least) / span) : 0, static (part, now) => part.Value = now);
        return new(2, new Row(10, Label, Value.Whole()), slider);
    }

    Row Write(SettingAttribute limits)
    {
        bool isShort = handle.Type == typeof(int) || handle.Type == typeof(float) || handle.Type == typeof(Color);
        var entry = new Entry("", 400, text => Change(text, limits)).Width(isShort ? 96 : 170);
        return new(10, Label, entry.Poll(() => Now, static (part, now) => part.Value = now));
    }

    /// Within its limits; what is no value changes nothing.
    void Change(string text, SettingAttribute? limits = null)
    {
        if (!IsThere) return;
        if (!Values.TryRead(handle.Type, text, out var value)) { GameHost.Current.Log.Warn($"{label} takes {Values.Kind(handle.Type)}, not '{text}'."); return; }
        if (handle.Unknown(value) is { } word) { GameHost.Current.Log.Warn($"{label} can't be '{word}'. There are {string.Join(", ", handle.Setting!.Words.Order(StringComparer.Ordinal))}."); return; }
        if (limits != null && value is int or float) value = Convert.ChangeType(Math.Clamp(Convert.ToDouble(value), limits.Least, limits.Most), handle.Type);
        Commands.Try(handle, target(), () => handle.Write(target(), value));
    }
}
