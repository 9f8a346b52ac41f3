namespace Roadmirth.Game.Shell;

/// A name and what can be set. The whole row has the focus; left and right go to its control.
public sealed class Setting : Layer
{
    static readonly Font name = new(16, 22, 600), number = new(16, 22, 700, 0, true);
    readonly Node control;

    public Setting(Words says, Live<int> value, params ReadOnlySpan<Words> options) : this(says, new Switch(value, options).Small()) { }

    /// The slider runs from 0 to 1.
    public Setting(Words says, Slider slider, Text shows) : this(says, (Node)slider.Width(240), shows.Whole().Aligned(Align.End).Width(62)) => shows.Font = number;

    Setting(Words says, Node control, Node? shows = null)
    {
        this.control = control;
        Add(new Row(16, new Text(says, name).Fits().Grow(), control, shows));
        this.Pad(16, 0, 12, 0).Height(48).Looks(Look.Row.Round(12));
        RingOnEdge = true;
    }

    /// What has nothing to act on now is pale, and still says what it is set to.
    public bool IsOffered { set => (Enabled, Alpha) = (value, value ? 1 : .45f); }

    public override bool TakesFocus => true;
    public override bool InnerFocus => false;
    public override bool Take(Key key) => control.Take(key);
}
