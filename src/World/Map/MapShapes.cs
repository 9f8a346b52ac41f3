using SkiaSharp;

namespace Roadmirth.World;

/// What stands on a map, seen a little from the south, with light from the upper left. Each has its foot in the middle.
sealed class MapShapes(SKCanvas canvas) : IDisposable
{
    static readonly Vector3 shade = new(.09f, .13f, .20f), snow = Hex(0xEDF0EE), coldSnow = Hex(0x9DB3CC);
    const int grown = 16;
    readonly SKPaint paint = new() { IsAntialias = true };

    public void Dispose() => paint.Dispose();

    static byte Byte(float value) => (byte)(Math.Clamp(value, 0, 1) * 255);

    void Ink(Vector3 colour, float alpha = 1) => paint.Color = new(Byte(colour.X), Byte(colour.Y), Byte(colour.Z), Byte(alpha));

    public void Face(Vector3 colour, params ReadOnlySpan<SKPoint> corners)
    {
        using var path = new SKPathBuilder();
        path.AddPoly(corners.ToArray());
        using var outline = path.Detach();
        Ink(colour);
        canvas.DrawPath(outline, paint);
    }

    void Shadow(float x, float y, float wide, float deep)
    {
        Ink(shade, .36f);
        canvas.DrawOval(x, y, wide, deep, paint);
    }

    public void Roof(SKPoint[] corners, Vector3 colour)
    {
        canvas.Save();
        canvas.Translate(3, 4);
        Face(shade, corners);
        canvas.Restore();
        Face(colour, corners);
    }

    /// Round or pointed, in the colour that it has from afar.
    public void Tree(string name, float size, float tone, bool isFromAbove = false)
    {
        var kind = Trees.Get(name);
        Tree(Hex(kind.Far) * tone, size, kind.Crowns.Length == 0 && !isFromAbove);
    }

    public void Tree(Vector3 colour, float size, bool isPointed)
    {
        Shadow(size * .35f, size * .12f, size * .95f, size * .5f);
        if (isPointed)
        {
            Face(colour * 1.15f, new(-.62f * size, 0), new(0, -2 * size), new(0, size * .18f));
            Face(colour * .62f, new(.62f * size, 0), new(0, -2 * size), new(0, size * .18f));
            return;
        }
        Ink(colour * .66f);
        canvas.DrawCircle(0, -size * .55f, size * .82f, paint);
        Ink(colour * 1.15f);
        canvas.DrawCircle(-size * .18f, -size * .74f, size * .56f, paint);
    }

    /// A ridge comes down from its top, between a side in the light and one in the shade.
    public void Mountain(float wide, float tall, float lean, Vector3 rock, Vector3 foot, bool isWhite)
    {
        SKPoint At(float x, float y) => new(x * wide, -y * tall);
        Shadow(wide * .08f, 0, wide * .46f, wide * .05f);
        SKPoint top = At(lean, 1), left = At(-.5f, 0), right = At(.5f, 0), west = At(lean - .25f, .50f), east = At(lean + .22f, .56f);
        SKPoint ridge = At(lean + .05f, .58f), low = At(lean - .04f, .30f), front = At(lean + .10f, -.06f);
        Vector3 lit = Mix(rock, Hex(0xFFE6BE), .30), dark = rock * new Vector3(.54f, .57f, .66f);
        Face(lit, left, west, top, ridge, low, front);
        Face(dark, right, east, top, ridge, low, front);
        Face(Mix(lit, foot, .72), left, west, low, front);
        Face(Mix(dark, foot * .6f, .72), right, east, At(lean + .17f, .22f), front);
        Face(lit * .88f, west, top, ridge, low);
        Face(lit, west, top, ridge);
        if (!isWhite) return;
        Face(snow, top, At(lean - .155f, .69f), At(lean - .10f, .63f), At(lean - .06f, .70f), At(lean - .01f, .56f), ridge);
        Face(coldSnow, top, At(lean + .135f, .73f), At(lean + .11f, .64f), At(lean + .07f, .70f), ridge);
    }

    /// With trees from its top down.
    public void Hill(float wide, float tall, Vector3 grass, string tree)
    {
        Shadow(wide * .08f, wide * .01f, wide * .50f, wide * .08f);
        using var path = new SKPathBuilder();
        path.MoveTo(-.5f * wide, 0);
        path.CubicTo(-.30f * wide, -.25f * tall, -.22f * wide, -tall, 0, -tall);
        path.CubicTo(.20f * wide, -tall, .32f * wide, -.30f * tall, .5f * wide, 0);
        path.QuadTo(0, .10f * wide, -.5f * wide, 0);
        using var outline = path.Detach();
        canvas.Save();
        canvas.ClipPath(outline, antialias: true);
        Ink(grass * new Vector3(.50f, .60f, .66f));
        canvas.DrawPaint(paint);
        foreach (var (shift, colour) in (ReadOnlySpan<(float, Vector3)>)[(.10f, grass * .82f), (-.04f, grass), (-.17f, Mix(grass, Hex(0xF0DC96), .24))])
        {
            Ink(colour);
            canvas.DrawOval((shift - .14f) * wide, -.30f * tall, .36f * wide, .86f * tall, paint);
        }
        canvas.Restore();
        for (int i = 0; i < grown; i++)
        {
            float down = i / (float)grown, at = (Noise.Dice(i, (int)wide, 97) - .5f) * (.25f + .6f * down);
            canvas.Save();
            canvas.Translate(at * wide, (down - .86f) * tall);
            Tree(tree, 11 + 4 * Noise.Dice(i, (int)wide, 98), .74f - .5f * at);
            canvas.Restore();
        }
    }

    /// A table of rock in beds, with rubble round its foot.
    public void Mesa(float wide, float tall, float lean, Vector3 rock)
    {
        SKPoint At(float x, float y) => new(x * wide, -y * tall);
        Shadow(wide * .08f, 0, wide * .48f, wide * .06f);
        Vector3 lit = Mix(rock, Hex(0xFFC890), .34), dark = rock * new Vector3(.62f, .50f, .54f);
        float edge = .08f + lean;
        Face(Mix(lit, Hex(0xD9A57C), .4), At(-.5f, 0), At(-.33f, .42f), At(edge, .36f), At(edge + .05f, -.10f));
        Face(dark * 1.1f, At(.5f, .02f), At(.33f, .42f), At(edge, .36f), At(edge + .05f, -.10f));
        Face(lit, At(-.33f, .42f), At(-.29f, .92f), At(edge, .84f), At(edge, .36f));
        Face(dark, At(.33f, .42f), At(.29f, .92f), At(edge, .84f), At(edge, .36f));
        Face(lit * .82f, At(-.32f, .58f), At(-.31f, .67f), At(edge, .60f), At(edge, .51f));
        Face(dark * .84f, At(.32f, .58f), At(.31f, .67f), At(edge, .60f), At(edge, .51f));
        Face(Mix(lit, Hex(0xFFE0B0), .35), At(-.29f, .92f), At(-.12f, 1.03f), At(.18f, 1.02f), At(.29f, .92f), At(edge, .84f));
    }

    /// A few strokes where the water is open.
    public void Wave(float wide)
    {
        using var path = new SKPathBuilder();
        path.MoveTo(-wide, 0);
        path.QuadTo(-wide * .5f, -wide * .42f, 0, 0);
        path.QuadTo(wide * .5f, -wide * .42f, wide, 0);
        using var line = path.Detach();
        Ink(Hex(0xBFE0DC), .42f);
        (paint.Style, paint.StrokeWidth, paint.StrokeCap) = (SKPaintStyle.Stroke, wide * .13f, SKStrokeCap.Round);
        canvas.DrawPath(line, paint);
        paint.Style = SKPaintStyle.Fill;
    }

    /// With a dark line around it. As large as maps show it, or as it is told.
    public void Emblem(MapEmblem emblem, float? size = null, float rim = 5)
    {
        canvas.Scale((size ?? (float)emblem.Metres) / 100);
        canvas.Translate(-50, -96);
        Shadow(60, 96, 36, 8);
        var shapes = emblem.Shapes.ToArray();
        Ink(Hex(0x2A2A34));
        (paint.Style, paint.StrokeWidth, paint.StrokeJoin) = (SKPaintStyle.Stroke, rim, SKStrokeJoin.Round);
        foreach (var (_, outline) in shapes) canvas.DrawPath(outline, paint);
        paint.Style = SKPaintStyle.Fill;
        foreach (var (colour, outline) in shapes)
        {
            Ink(colour);
            canvas.DrawPath(outline, paint);
        }
    }
}
