namespace Roadmirth.Game.Garage;

/// One line of the garage's column: where it leads, and what there is to know of it.
public sealed class GarageWay : Layer
{
    static readonly Font name = new(18, 22, 700), more = new(14, 20, 600, 0, true);
    readonly Text label, note = new Text("", more).Dim().Whole();
    readonly Node waits = new Badge("!");

    public GarageWay(string icon, Words says, Action clicked)
    {
        (Clicked, RingOnEdge) = (clicked, true);
        Add(new Row(14, new Sign(icon).In(Look.Cream2), label = new Text(says, name).Fits().Grow(), note, waits));
        this.Pad(18, 0).Height(50).Looks(Look.Row);
        waits.Visible = false;
    }

    public Words Says { set => label.Words = value; }
    public Words Note { get => note.Words; set => note.Words = value; }
    /// Something waits for him there.
    public bool Waits { set => waits.Visible = value; }
}
