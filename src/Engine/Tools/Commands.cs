namespace Roadmirth.Engine;

/// Does in one game what a developer types. Whatever comes of it stands in the log.
public sealed class Commands
{
    public static Commands Of(GameHost game) => game.Of<Commands>();

    /// Why nothing can be done now, such as "a drive is being loaded".
    public Func<string?> Hindrance { get; set; } = static () => null;

    public void Run(string line)
    {
        var game = GameHost.Current;
        if (line.Split(' ', 2, StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries) is not [var name, .. var rest]) return;
        if (!Handles.Commands.TryGetValue(name, out var command)) Answer(game, $"There is no command '{name}'. Tab shows all that there are.");
        else if (Hindrance() is { } why) Answer(game, $"Not now: {why}.");
        else if (!TryRead(command, rest.FirstOrDefault(""), out var arguments)) Answer(game, Explain(command));
        else if (command.IsStatic) Do(game, command, null, arguments);
        else if (Target(game, command) is { } target) Do(game, command, target, arguments);
        else Answer(game, $"There is no {command.Owner.Name} here for {name}.");
    }

    static void Answer(GameHost game, string text) => game.Log.Warn(text);

    /// A mistake in it is told, and goes no further.
    public static void Do(GameHost game, Handle command, Component? target, params object?[] arguments)
    {
        try { if (command.Do(target, arguments) is string answer) game.Log.Info(answer); }
        catch (Exception mistake) { game.Log.Error(target, command.Label, mistake); }
    }

    /// The component that it acts on, if there is one.
    public static Component? Target(GameHost game, Handle handle)
    {
        var all = new List<Component>();
        game.All(all);
        return all.Find(handle.Owner.IsInstanceOfType);
    }

    /// The last text takes the rest of the line.
    internal static bool TryRead(Handle command, string text, out object?[] arguments)
    {
        var kinds = command.Parameters;
        var words = text.Split(' ', Math.Max(1, kinds.Count), StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        arguments = new object?[kinds.Count];
        if (words.Length != kinds.Count) return false;
        for (int i = 0; i < words.Length; i++) if (!Values.TryRead(kinds[i].ParameterType, words[i], out arguments[i])) return false;
        return true;
    }

    internal static string Explain(Handle command)
    {
        string name = command.Command is { Name: not "" and var own } ? own : command.Label;
        if (command.Parameters.Count == 0) return $"{name} takes nothing else.";
        return $"{name} takes {string.Join(", then ", command.Parameters.Select(one => Values.Kind(one.ParameterType)))}, for example: {name} {Example(command)}";
    }

    internal static string Example(Handle command) =>
        command.Command?.Example ?? string.Join(' ', command.Parameters.Select(one => Values.Example(one.ParameterType)));

    // ---- Completing ----

    /// What could stand at the end of this line: names of commands, or what one of them takes.
    public static IReadOnlyList<(string Text, string Does)> Fitting(string line)
    {
        int space = line.IndexOf(' ');
        if (space < 0) return [.. Handles.Commands.Where(one => one.Key.StartsWith(line, StringComparison.OrdinalIgnoreCase)).Select(one => (one.Key, one.Value.Command!.Does))];
        if (!Handles.Commands.TryGetValue(line[..space], out var command)) return [];
        var words = line[space..].Split(' ', StringSplitOptions.RemoveEmptyEntries);
        bool isNew = line[^1] == ' ';
        int at = words.Length - (isNew ? 0 : 1);
        if (at >= command.Parameters.Count) return [];
        return [.. Values.Options(command.Parameters[at].ParameterType).Where(option => isNew || option.StartsWith(words[^1], StringComparison.OrdinalIgnoreCase)).Select(option => (option, ""))];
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
