namespace Roadmirth.Game.Drive;

/// One quiet line where all messages stand, without a rim or a button: keys, and what they do.
public class GuideLine : Screen
{
    readonly Row line = new(18);
    readonly Node pill;

    public GuideLine()
    {
        Modal = false;
        Content = new Layer(pill = new Layer(line.Packed(Align.Center)).Pad(16, 8).AtLeast(height: 48).Looks(Look.SmallHud).Pin(top: 0)).Untouchable();
    }

    public override bool Press(Key key) => false;

    public void Say(params IReadOnlyList<Node> hints)
    {
        line.Clear();
        pill.Visible = hints.Count > 0;
        foreach (var hint in hints) line.Add(hint);
    }
}
