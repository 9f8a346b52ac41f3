/*
 * Lays out a route as one row: the origin dimmed, the destination at full strength, both in the
 * caller's font or else the small one.
 */
namespace Roadmirth.Game.Shell;

/// From and to, joined by a short lane of dashes.
public sealed class Way : Layer
{
    public Way(Words from, Words to, Font? font = null, float gap = 8)
        => Add(new Row(gap, new Text(from, font ?? Font.Small).Fits().Dim(), new Lane().Size(26, 6), new Text(to, font ?? Font.Small).Fits()));

    sealed class Lane : Drawn
    {
        protected override void Draw(Pen pen)
        {
            // Dashes start at 1, 10 and 19 and are 5 wide, so the last ends at 24, inside the
            // lane's 26.
            for (int i = 0; i < 3; i++) pen.Box(new(1 + i * 9, 2, Math.Min(5, 24 - i * 9), 2), new() { Fill = Look.Cream3 });
        }
    }
}
