namespace Roadmirth.Ui;

/// How two pieces of a line meet.
public enum Joins { Round, Bevel, Miter }

/// A line over many points, or many short lines. Points count from the part's upper left corner. It sees a new list by
/// itself; after changes within the same list call `Rebuild`. Best in a solid colour: its pieces overlap.
public sealed class Polyline : Drawn
{
    const float sharpest = 4; // widths that a miter may stick out

    public IReadOnlyList<Vector2> Points { get; set => Change(ref field, value, Spoils.Picture); } = [];
    public float Thickness { get; set => Change(ref field, value, Spoils.Picture); } = 6;
    public Color Ink { get; set => Change(ref field, value, Spoils.Picture); } = Look.Cream;
    public Ends Caps { get; set => Change(ref field, value, Spoils.Picture); } = Ends.Round;
    public Joins Joins { get; set => Change(ref field, value, Spoils.Picture); }
    /// Every two points are a line of their own.
    public bool IsList { get; set => Change(ref field, value, Spoils.Picture); }
    /// Points run from 0 to 1 over the part's size.
    public bool IsRelative { get; set => Change(ref field, value, Spoils.Picture); }

    public void Rebuild() => Spoil(Spoils.Picture);

    Vector2 At(int i) => IsRelative ? Points[i] * new Vector2(Place.Width, Place.Height) : Points[i];

    protected override void Draw(Pen pen)
    {
        int count = Points.Count;
        for (int i = 1; i < count; i += IsList ? 2 : 1)
        {
            Vector2 from = At(i - 1), to = At(i);
            if (Vector2.DistanceSquared(from, to) < 1e-6f) continue;
            bool begins = IsList || i == 1, ends = IsList || i == count - 1;
            Piece(pen, from, to, begins, ends);
            if (!ends) Join(pen, from, to, At(i + 1));
        }
    }

    /// Between two pieces a line ends flat: the join covers the rest.
    void Piece(Pen pen, Vector2 from, Vector2 to, bool begins, bool ends)
    {
        if (Caps == Ends.Round && Joins == Joins.Round) { pen.Line(from, to, Thickness, Ink); return; }
        var half = Vector2.Normalize(to - from) * Thickness / 2;
        if (Caps == Ends.Square) (from, to) = (begins ? from - half : from, ends ? to + half : to);
        pen.Line(from, to, Thickness, Ink, Ends.Flat);
        if (Caps != Ends.Round) return;
        if (begins) Dot(pen, from);
        if (ends) Dot(pen, to);
    }

    void Dot(Pen pen, Vector2 at) => pen.Line(at, at, Thickness, Ink);

    void Join(Pen pen, Vector2 before, Vector2 at, Vector2 after)
    {
        if (Joins == Joins.Round) { if (Caps != Ends.Round) Dot(pen, at); return; }
        Vector2 come = Vector2.Normalize(at - before), go = Vector2.Normalize(after - at);
        float turn = come.X * go.Y - come.Y * go.X, half = Thickness / 2;
        if (MathF.Abs(turn) < 1e-3f || float.IsNaN(turn)) return;
        float side = -MathF.Sign(turn) * half;
        const float under = 1; // it reaches a little below both pieces, so that no gap shows
        Vector2 first = at + new Vector2(-come.Y, come.X) * side, second = at + new Vector2(-go.Y, go.X) * side;
        float stretch = 2 / MathF.Max(1 + Vector2.Dot(come, go), 1e-3f);
        var corner = at + ((first + second) / 2 - at) * stretch;
        bool isSharp = Joins == Joins.Miter && Vector2.Distance(corner, at) < sharpest * half;
        (first, second, at) = (first - come * under, second + go * under, at + Vector2.Normalize(at - corner) * under);
        if (isSharp) pen.Shape([at, first, corner, second], Ink);
        else pen.Shape([at, first, second], Ink);
    }
}
