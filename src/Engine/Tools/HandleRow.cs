using System.Globalization;

namespace Roadmirth.Engine;

/// How a setting, reading or command looks on its component's page and on the developer's panel. It follows whoever else
/// changes the value, and is pale while there is nothing to act on. `arguments`: what its button hands over.
public sealed class HandleRow(Handle handle, string label, Func<Component?> target, params object[] arguments)
{
    static readonly Font font = new(14, 20, 600);

    /// A property of its owner that says whether there is anything to act on now.
    public string? When { get; init; }

    bool IsThere => handle.IsStatic || target() != null;
    bool IsUseful => IsThere && (When == null || handle.Says(target(), When));
    string Now => IsThere ? Values.Say(handle.Read(target())) : "";
    Text Label => new Text(label, font).Dim().Cuts().Grow();
    Text Value => new Text("", font.Figures).Cuts().Show(() => Now, static now => Markup.Literal(now));

    public Node New()
    {
        Node row = handle.IsDone ? handle.Parameters.Count > arguments.Length ? DoWith() : new Button(label, () => Do(arguments)).Small()
            : handle.Setting is not { } limits ? new Row(10, Label, Value.Aligned(Align.End).AtMost(190))
            : Values.Options(handle.Type) is { Length: > 0 } options ? Choose(options)
            : double.IsFinite(limits.Most - limits.Least) ? Slide(limits.Least, limits.Most - limits.Least)
            : Write(limits);
        return row.Poll(() => IsUseful, static (part, now) => part.Enabled = now);
    }

    void Do(object?[] given) => Commands.Do(GameHost.Current, handle, target(), given);

    /// What it takes is typed beside its button.
    Row DoWith()
    {
        var entry = new Entry(Commands.Example(handle), 60, Run).Width(110);
        return new(8, new Button(label, () => Run(entry.Value)).Small().Grow(), entry);

        void Run(string text)
        {
            if (Commands.TryRead(handle, text, out var given)) Do(given);
            else GameHost.Current.Log.Warn(Commands.Explain(handle));
        }
    }

    Row Choose(string[] options)
    {
        var on = new Live<int>(Which());
        Node part = handle.Type == typeof(bool) ? new Switch(on, "Off", "On").Small() : new Choice(on, null, [.. options.Select(static option => (Words)option)]).Width(170);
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
        var entry = new Entry("", 120, text => Change(text, limits)).Width(170);
        return new(10, Label, entry.Poll(() => Now, static (part, now) => part.Value = now));
    }

    /// Within its limits; what is no value changes nothing.
    void Change(string text, SettingAttribute? limits = null)
    {
        if (!IsThere) return;
        if (!Values.TryRead(handle.Type, text, out var value)) { GameHost.Current.Log.Warn($"{label} takes {Values.Kind(handle.Type)}, not '{text}'."); return; }
        if (limits != null && value is int or float) value = Convert.ChangeType(Math.Clamp(Convert.ToDouble(value), limits.Least, limits.Most), handle.Type);
        try { handle.Write(target(), value); }
        catch (Exception mistake) { GameHost.Current.Log.Error(target(), label, mistake); }
    }
}
