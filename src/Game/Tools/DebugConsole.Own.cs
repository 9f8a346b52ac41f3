using System.Globalization;

namespace Roadmirth.Game.Tools;

/// A word that the panel itself understands, with what it does with the words after it.
public sealed record DebugCommand(string Command, string Description, Action<string[]> Execute);

/// A list of commands of the panel's own, for a place to type that isn't the log. Its first three only say what they would do.
public sealed partial class DebugConsole
{
    readonly List<DebugCommand> registeredCommands = [];

    public void RegisterCommands() => registeredCommands.AddRange([
        new("set_speed", "Sets vehicle speed", words =>
        {
            if (words.Length > 0 && float.TryParse(words[0], CultureInfo.InvariantCulture, out float speed)) Game.Log.Info(string.Create(CultureInfo.InvariantCulture, $"Speed set to {speed}"));
        }),
        new("teleport", "Teleport to location", words => { if (words.Length > 0) Game.Log.Info($"Teleporting to {words[0]}"); }),
        new("give_money", "Add money to player", words =>
        {
            if (words.Length > 0 && int.TryParse(words[0], CultureInfo.InvariantCulture, out int amount)) Game.Log.Info($"Added ${amount} to player");
        }),
    ]);

    public void RunCommand(string input)
    {
        if (string.IsNullOrWhiteSpace(input)) return;
        var words = input.Split(' ');
        if (registeredCommands.Find(command => command.Command == words[0]) is { } known) known.Execute(words[1..]);
        else Game.Log.Warn($"Unknown command: {words[0]}");
    }
}
