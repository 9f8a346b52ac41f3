namespace Roadmirth.Engine;

/// Does in one game what a developer types or presses. Whatever comes of it stands in the log.
public sealed class Commands
{
    /// Looking through all scenes takes too long for every frame.
    const double looksEvery = .5;
    readonly GameHost game = GameHost.Current;
    readonly Dictionary<Type, Component?> known = [];
    double knownUntil;

    public static Commands Of(GameHost game) => game.Of<Commands>();

    /// Why nothing can be done now, such as "a drive is being loaded".
    public Func<string?> Hindrance { get; set; } = static () => null;

    /// The component that it acts on, if there is one.
    public Component? Target(Type owner)
    {
        if (game.Clock.RealNow >= knownUntil) Forget();
        if (known.TryGetValue(owner, out var found)) return found.IfAlive;
        var all = new List<Component>();
        game.All(all);
        return known[owner] = all.Find(owner.IsInstanceOfType);
    }

    void Forget()
    {
        known.Clear();
        knownUntil = game.Clock.RealNow + looksEvery;
    }

    public void Run(string line)
    {
        if (line.Split(' ', 2, StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries) is not [var name, .. var rest]) return;
        Forget();
        if (!Handles.Commands.TryGetValue(name, out var command)) game.Log.Warn($"There is no command '{name}'. Tab shows all that there are.");
        else if (!command.TryRead(rest.FirstOrDefault(""), out var arguments)) game.Log.Warn(command.Explain());
        else Do(command, command.IsStatic ? null : Target(command.Owner), arguments);
    }

    /// A mistake in it is told, and goes no further.
    public void Do(Handle command, Component? target, params object?[] arguments) => Try(command, target, () =>
    {
        if (command.Do(target, arguments) is string answer) game.Log.Info(answer);
    });

    internal void Try(Handle what, Component? target, Action act)
    {
        if (Hindrance() is { } why) { game.Log.Warn($"Not now: {why}."); return; }
        if (target == null && !what.IsStatic) { game.Log.Warn($"There is no {what.Owner.Name} here."); return; }
        try { act(); }
        catch (Exception mistake) { game.Log.Error(target, what.Label, mistake); }
    }

    // ---- Completing ----

    /// What could stand at the end of this line: names of commands, or what one of them takes.
    public static IReadOnlyList<(string Text, string Does)> Fitting(string line)
    {
        int space = line.IndexOf(' ');
        if (space < 0) return [.. Handles.Commands.Where(one => one.Key.StartsWith(line, StringComparison.OrdinalIgnoreCase)).Select(one => (one.Key, one.Value.Command!.Does))];
        if (!Handles.Commands.TryGetValue(line[..space], out var command)) return [];
        var words = line[space..].Split(' ');
        if (words.Length - 2 >= command.Parameters.Count) return [];
        return [.. Values.Options(command.Parameters[words.Length - 2].ParameterType).Where(option => option.StartsWith(words[^1], StringComparison.OrdinalIgnoreCase)).Select(option => (option, ""))];
    }

    /// As much of it as is clear; what is complete ends in a space.
    public static string Complete(string line)
    {
        var fitting = Fitting(line);
        if (fitting.Count == 0) return line;
        var common = fitting[0].Text;
        foreach (var (text, _) in fitting)
            while (!text.StartsWith(common, StringComparison.OrdinalIgnoreCase)) common = common[..^1];
        return line[..(line.LastIndexOf(' ') + 1)] + common + (fitting.Count == 1 ? " " : "");
    }
}
