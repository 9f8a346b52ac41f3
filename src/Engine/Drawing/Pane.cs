namespace Roadmirth.Engine;

/// A picture on a flat pane that moves with its object: mirrors, dials, screens, number plates.
/// It is read looking along its object's z axis. Size in metres.
public sealed class Pane(float width, float height) : Component
{
    public float Width => width;
    public float Height => height;
    public Picture? Picture { get; set; }
    /// Which part of the picture it shows: left, top, right, bottom, from 0 to 1. Left and right may change places.
    public Vector4 Part { get; set; } = new(0, 0, 1, 1);
    public bool IsRound { get; set; }
    /// 0: lit like paper. 1: shows its picture as it is, like mirrors and screens.
    public float Shines { get; set; }
    /// Its canvas changes many times a second, and is seen from close by: it does without the smaller copies that keep others
    /// from glittering, and that hold up all drawing.
    public bool IsLively { get; set; }
    /// Above 0 it lies on a window, over the finished world, and so much of it is seen.
    public float Film { get; set; }
    /// In the cab: see ModelView.IsInside.
    public bool IsInside { get; set; }
    public uint Views { get; set; } = 1;

    /// A screen with live contents, so many pixels wide and high. Drawn again only after something on it changed.
    public Canvas? Canvas { get; private set; }
    (int Width, int Height) pixels;
    int drawn = -1;

    /// Whether its canvas has changed since this was last asked, by whoever draws it.
    public bool HasNews()
    {
        if (Canvas == null || drawn == Canvas.Picture) return false;
        drawn = Canvas.Picture;
        return true;
    }

    /// Where on its canvas a line of sight meets it, and how far away. Null from behind.
    internal (Vector2 At, float Distance)? Meet(Vector3 from, Vector3 way)
    {
        if (Canvas == null || Vector3.Dot(way, Thing.Forward) <= 0) return null;
        float distance = Vector3.Dot(Thing.WorldPosition - from, Thing.Forward) / Vector3.Dot(way, Thing.Forward);
        if (distance <= 0) return null;
        var local = Thing.ToLocal(from + way * distance);
        return (new Vector2(.5f + local.X / Width, .5f - local.Y / Height) * Canvas.Size, distance);
    }

    public Pane Showing(Canvas canvas, int pixelsWide, int pixelsHigh)
    {
        (Canvas, pixels, Shines) = (canvas, (pixelsWide, pixelsHigh), 1);
        Picture = new(pixelsWide, pixelsHigh);
        return this;
    }

    protected override void OnEnabled()
    {
        Game.Stage.Panes.Add(this);
        if (Canvas != null) Game.Texts.Tell(Canvas);
    }

    protected override void OnDisabled() => Game.Stage.Panes.Remove(this);

    protected override void OnLateUpdate()
    {
        if (Canvas is not { } canvas) return;
        if (canvas.Pixels != new Vector2(pixels.Width, pixels.Height)) canvas.Resize(pixels.Width, pixels.Height);
        canvas.Frame(Clock.RealDelta);
    }
}
