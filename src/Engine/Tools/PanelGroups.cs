namespace Roadmirth.Engine;

/// All that components put on the developer's panel, under the names of their groups.
public static class PanelGroups
{
    static readonly Font font = new(13, 16, 700);

    /// First these groups, then others by their names.
    public static IEnumerable<Node> New(GameHost game, params string[] first)
    {
        var commands = Commands.Of(game);
        foreach (var group in Handles.OnPanel.GroupBy(static one => one.Place.Group).OrderBy(group => Array.IndexOf(first, group.Key) is >= 0 and var at ? at : first.Length).ThenBy(static group => group.Key))
            yield return HandleRow.Stack(new(8, new Text(group.Key, font).Faint()),
                group.Select(one => new HandleRow(one.Handle, () => one.Handle.IsStatic ? null : commands.Target(one.Handle.Owner), one.Place)));
    }
}
