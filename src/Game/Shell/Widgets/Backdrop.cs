namespace Roadmirth.Game.Shell;

/// A picture that fills its place and is cut where it is too long.
public sealed class Backdrop(Picture picture) : Drawn
{
    protected override void Draw(Pen pen)
    {
        float zoom = Math.Max(Place.Width / picture.Width, Place.Height / picture.Height);
        pen.Window(picture, new(0, 0, Place.Width, Place.Height), new(picture.Width / 2f, picture.Height / 2f), zoom);
    }
}
