namespace Roadmirth.Game.Shell;

/// What all dialogs look like: a title, an explanation, the answers side by side.
public static class Dialog
{
    public static readonly Font Title = new(28, 36, 800, -.02f), Message = new(18, 26, 500), Answer = new(18, 24, 800, .03f);

    public static Node Body(Words title, Words message, params ReadOnlySpan<Node?> answers) => new Column(8,
        new Text(title, Title).Lines(3),
        new Text(message, Message).Dim().Lines(8),
        new Row(12, answers).Pad(0, 20, 0, 0)).Pad(28).Width(520).Looks(Look.Panel);
}
