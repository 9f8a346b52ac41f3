namespace Roadmirth.Ui;

/// A list that is thrown rolls on for a moment, until it comes to rest or is touched again.
public sealed partial class Scroll
{
    const float rolls = 1.4f, brakes = 4, least = 60; // seconds; how soon; units a second
    /// Whoever holds it still before letting go doesn't throw it.
    const double rested = .08;
    float speed, moved;
    double movedAt;
    int throws;

    internal override bool Wheel(Vector2 point, float steps) => Move(-steps * 60);

    bool pullsBar;

    internal override void Down(Vector2 point)
    {
        base.Down(point);
        pullsBar = !sideways && Rest > 0 && Math.Abs(point.X - BarAt - 2) <= BarRoom / 2;
    }

    internal override bool Drag(Vector2 point, Vector2 way)
    {
        if (pullsBar)
        {
            At += way.Y * length.Y / Room.Height;
            return true;
        }
        float by = !sideways ? -way.Y : Mirrored ? way.X : -way.X;
        if (by == 0) return Draggable; // lifting the finger tells its place once more
        moved += by;
        if (Canvas!.Now - movedAt is > 0 and var passed)
        {
            speed = passed > rested ? 0 : speed + (moved / (float)passed - speed) * .6f;
            (moved, movedAt) = (0, Canvas.Now);
        }
        return Move(by);
    }

    internal override void Up()
    {
        base.Up();
        pullsBar = false;
        if (Canvas is not { ReducedMotion: false } canvas || canvas.Now - movedAt > rested || Math.Abs(speed) < least) return;
        int own = ++throws;
        float from = At, far = speed * rolls / brakes;
        this.Animate(rolls, t => { if (own == throws) At = from + far * t; }, ease: static t => 1 - MathF.Exp(-brakes * t));
    }

    internal override void Halt() => throws++;
}
