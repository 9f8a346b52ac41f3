namespace Roadmirth.Engine;

/// Lines, balls and words in the world for whoever builds or tests it. They show through everything:
/// `Thing.Add(new Guides(pen => pen.Ball(body.Centre, .2f, red)))`, drawn anew in every frame.
public sealed class Guides(Action<GuidePen> draw) : Component
{
    /// Behind all screens.
    readonly CanvasView view = new() { Order = -100 };

    protected override void OnCreated()
    {
        Thing.Add(view);
        view.Canvas.Open(new Sheet(this, draw));
    }

    protected override void OnEnabled() => view.Enabled = true;
    protected override void OnDisabled() => view.Enabled = false;

    sealed class Sheet : Screen
    {
        public Sheet(Guides owner, Action<GuidePen> draw)
        {
            (Modal, TakesInput) = (false, false);
            Behind = new Drawing(owner, draw).Unmirrored();
        }

        public override void Arrive() { }
    }

    sealed class Drawing : Drawn
    {
        readonly Guides owner;
        readonly Action<GuidePen> draw;

        public Drawing(Guides owner, Action<GuidePen> draw)
        {
            (this.owner, this.draw) = (owner, draw);
            this.Poll(() => owner.Clock.Frame, static (part, _) => part.Spoil(Spoils.Picture));
        }

        protected override void Draw(Pen pen)
        {
            if (owner.Game.Stage.Eye is { } eye) draw(new(pen, eye));
        }
    }
}

/// Draws in the world as a camera sees it. Metres, and widths in units of a screen.
public readonly struct GuidePen(Pen pen, Camera eye)
{
    const float nearest = .1f;
    static readonly Font font = new(18, 24, 700, 0, true);

    public void Line(Vector3 from, Vector3 to, Color colour, float width = 2)
    {
        var (at, ahead) = (eye.Thing.WorldPosition, eye.Thing.Forward);
        float a = Vector3.Dot(from - at, ahead), b = Vector3.Dot(to - at, ahead);
        if (a < nearest && b < nearest) return;
        if (a < nearest) from = Vector3.Lerp(from, to, (nearest - a) / (b - a));
        else if (b < nearest) to = Vector3.Lerp(to, from, (nearest - b) / (a - b));
        pen.Line(Seen(from), Seen(to), width, colour);
    }

    public void Ball(Vector3 middle, float radius, Color colour)
    {
        var seen = eye.ToWindow(middle);
        if (seen.Z < nearest) return;
        float far = Vector2.Distance(Seen(middle), Seen(middle + eye.Thing.Upward * radius));
        var (x, y) = (seen.X / pen.PixelsPerUnit, seen.Y / pen.PixelsPerUnit);
        pen.Box(new(x - far, y - far, 2 * far, 2 * far), new() { Fill = colour.Faded(.45f), Radius = far, Line = colour, LineWidth = 2 });
    }

    /// Centred above a place, in one size however far away.
    public void Text(Vector3 above, string text, Color colour)
    {
        if (eye.ToWindow(above).Z < nearest) return;
        var block = Typesetter.Set(new(Markup.Literal(text), font, float.PositiveInfinity, 1, false));
        var at = Seen(above) - new Vector2(block.Size.X / 2, block.Size.Y);
        pen.Text(block, at.X, at.Y, new(0x121114, .8f), rim: 3);
        pen.Text(block, at.X, at.Y, colour);
    }

    Vector2 Seen(Vector3 point)
    {
        var seen = eye.ToWindow(point);
        return new Vector2(seen.X, seen.Y) / pen.PixelsPerUnit;
    }
}
