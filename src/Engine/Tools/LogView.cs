namespace Roadmirth.Engine;

/// The lines of a log, the newest at the bottom. Only those in sight are set and drawn, so there may be thousands.
sealed class LogView : Drawn
{
    const int wheelStep = 3;
    static readonly Font font = new(14, 19, 500, 0, true);
    readonly LogLines lines;
    /// Number of the lowest line while he reads older ones: new ones don't pull it away.
    long? reads;
    float pulled;

    public LogView(LogLines lines)
    {
        this.lines = lines;
        this.Clip().Poll(() => lines.Edition, static (view, _) => view.Spoil(Spoils.Picture));
    }

    public void ShowNewest() => Move(long.MaxValue / 2);

    void Move(long by)
    {
        long newest = lines.Next - 1, to = Math.Clamp((reads ?? newest) + by, Math.Min(newest, lines.First + wheelStep), newest);
        reads = to == newest ? null : to;
        Spoil(Spoils.Picture);
    }

    internal override bool Draggable => true;

    internal override bool Wheel(Vector2 point, float steps)
    {
        Move(-(long)MathF.Round(steps * wheelStep));
        return true;
    }

    internal override bool Drag(Vector2 point, Vector2 moved)
    {
        pulled += moved.Y;
        long whole = (long)(pulled / font.Line);
        pulled -= whole * font.Line;
        Move(-whole);
        return true;
    }

    protected override void Draw(Pen pen)
    {
        float y = Place.Height;
        for (long number = Math.Max(lines.First, reads ?? lines.Next - 1); number >= lines.First && number < lines.Next && y > 0; number--)
        {
            var line = lines[number];
            var text = Markup.Literal(line.Kind == LogKind.Typed ? $"> {line.Text}" : line.Text);
            var block = Typesetter.Set(new(line.Times > 1 ? $"{text}  ×{line.Times}" : text, font, Place.Width - 16, 12, false));
            y -= block.Size.Y;
            pen.Text(block, 0, y, Ink(line.Kind));
        }
        if (reads is { } at) DrawPlace(pen, at);
    }

    static Color Ink(LogKind kind) => kind switch { LogKind.Warning => Look.Road, LogKind.Error => Look.Bad, LogKind.Typed => Look.Cold, _ => Look.Cream2 };

    /// Says that there is more below, and how far away it is.
    void DrawPlace(Pen pen, long at)
    {
        float high = Math.Max(24, Place.Height * 20 / (lines.Next - lines.First)), share = (at - lines.First) / (float)(lines.Next - 1 - lines.First);
        pen.Box(new(Place.Width - 4, (Place.Height - high) * share, 4, high), new() { Fill = Look.Cream2, Radius = 2 });
    }
}
