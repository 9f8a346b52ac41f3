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
