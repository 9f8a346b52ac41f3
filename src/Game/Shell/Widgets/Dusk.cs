namespace Roadmirth.Game.Shell;

/// Evening over the world, behind full lists. Takes the clicks that would go to the screen behind.
public sealed class Dusk : Drawn
{
    protected override void Draw(Pen pen)
    {
        var (width, height) = (Place.Width, Place.Height);
        Color top = new(0x40352E, .95f), middle = new(0x211D1E, .97f), bottom = new(0x181618, .98f);
        pen.Box(new(0, 0, width, height * .55f), new() { Top = top, Bottom = middle });
        pen.Box(new(0, height * .55f, width, height * .45f), new() { Top = middle, Bottom = bottom });
    }
}
