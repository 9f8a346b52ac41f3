using System.Collections.Concurrent;
using System.Threading.Tasks;
using SkiaSharp;

namespace Roadmirth.World;

/// The land around a yard as a small painting: what its horizon shows, its nearest landmark, and a road on which something may
/// stand. It may fade away towards words beside it.
public sealed class Postcard
{
    public const int Height = 80, Width = 190;
    const int alone = 206; // as wide without words
    const float west = -80, east = 200, horizon = 47;
    static readonly ConcurrentDictionary<(string Yard, WordsAt Words), (SKSizeI Size, Task<Picture> Picture)> painted = new();
    static readonly SKPoint sun = new(30, 15);
    static readonly Vector3 haze = Hex(0xFFE3B4), asphalt = Hex(0x6B6461), sand = Hex(0xE2CB98), line = Hex(0xF4E7CC);

    readonly SKCanvas canvas;
    readonly MapShapes shapes;
    readonly GroundLook ground;
    readonly int seed;

    Postcard(SKCanvas canvas, MapShapes shapes, GroundLook ground, int seed) => (this.canvas, this.shapes, this.ground, this.seed) = (canvas, shapes, ground, seed);

    /// In so many pixels, painted in the background, or the one that was painted last. None of a place that no region knows.
    public static Task<Picture>? Of(string yard, WordsAt words, int width, int height)
    {
        var (key, size) = ((yard, words), new SKSizeI(width, height));
        if (painted.TryGetValue(key, out var known) && known.Size == size) return known.Picture;
        if (RegionRecord.All.FirstOrDefault(region => region.Yards.Any(place => place.Id == yard)) is not { } region) return null;
        var picture = Task.Run(() => Paint(region, yard, words, size));
        painted[key] = (size, picture);
        return picture;
    }

    static Picture Paint(RegionRecord region, string yard, WordsAt words, SKSizeI size)
    {
        using var surface = SKSurface.Create(new SKImageInfo(size.Width, size.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        surface.Canvas.Scale(size.Width / (float)(words == WordsAt.None ? alone : Width), size.Height / (float)Height);
        Paint(surface.Canvas, region, yard, words);
        return new(surface.Snapshot());
    }

    static void Paint(SKCanvas canvas, RegionRecord region, string yard, WordsAt words)
    {
        var places = region.Yards.ToList();
        int order = places.FindIndex(place => place.Id == yard);
        using var shapes = new MapShapes(canvas);
        canvas.Save();
        canvas.Translate(words switch { WordsAt.Right => 0, WordsAt.Left => 72, _ => 22 }, 0);
        var card = new Postcard(canvas, shapes, region.Ground, 7 * order);
        card.PaintLand(region.Horizon);
        card.PaintLandmark(MapEmblem.Near(region, new((float)places[order].X, (float)places[order].Z)));
        card.PaintRoad();
        canvas.Restore();
        if (words != WordsAt.None) Fade(canvas, words);
    }

    float Dice(int of) => Noise.Dice(of, seed, 51);

    // ---- The land ----

    void PaintLand(Horizon sides)
    {
        if (ground.IsDesert) PaintCanyon();
        else if (sides.South == Skyline.Sea) PaintCoast();
        else if (sides.South == Skyline.Plains) PaintPlains();
        else PaintValley();
    }

    void PaintValley()
    {
        PaintSky(0x5F9FB8, 0xF9DDAA);
        for (int i = 0; i < 5; i++) Standing(-60 + 56 * i + 22 * Dice(i), horizon + 2, () => shapes.Mountain(78 + 20 * Dice(i + 10), 34 + 9 * Dice(i + 20), .16f * (Dice(i + 30) - .5f), Hex(0x8E9DB6), Hex(0x6F8A74), isWhite: true));
        PaintHaze(.42f);
        PaintRise(horizon - 1, 5, Hex(0x6E8F5C));
        PaintTrees(46, horizon + 3, Hex(0x4E7550), 3.6f, isPointed: true);
        PaintRise(horizon + 4, 3, Hex(0x8FA65C));
    }

    void PaintCoast()
    {
        PaintSky(0x4FA3BF, 0xFCE2B4);
        PaintRise(horizon - 13, 8, Hex(0x9DB7B4));
        Band(horizon - 11, horizon + 8, Hex(0x6FC0BE), Hex(0x2C8A9C));
        for (int i = 0; i < 14; i++) Standing(-70 + 270 * Dice(i + 40), horizon - 8 + 10 * Dice(i + 60), () => shapes.Wave(3 + 2 * Dice(i + 80)));
        PaintRise(horizon + 4, 2, sand);
        PaintRise(horizon + 6, 2, Hex(0x9CAA62));
    }

    void PaintPlains()
    {
        PaintSky(0x6CA9BC, 0xFFDC9A);
        PaintRise(horizon - 11, 4, Hex(0x9DAE86));
        ReadOnlySpan<uint> crops = [0xE9BE55, 0x8FA953, 0xF0CE72, 0x6F9350, 0xDDA946];
        for (int i = 0; i < crops.Length; i++) PaintRise(horizon - 7 + 3.4f * i, 2.5f, Hex(crops[(i + seed) % crops.Length]), i);
        PaintTrees(9, horizon - 5, Hex(0x6D8A4A), 3.4f, isPointed: false);
    }

    void PaintCanyon()
    {
        PaintSky(0x5FA6B4, 0xFFD09A);
        for (int i = 0; i < 4; i++) Standing(-50 + 66 * i + 26 * Dice(i), horizon, () => shapes.Mesa(64 + 26 * Dice(i + 10), 24 + 14 * Dice(i + 20), .1f * (Dice(i + 30) - .5f), Hex(0xB4573A)));
        PaintHaze(.34f);
        PaintRise(horizon - 1, 4, Hex(0xD08A5E));
        PaintTrees(8, horizon + 4, Hex(0x7F8A56), 2.6f, isPointed: false);
        PaintRise(horizon + 5, 3, Hex(0xE0A476));
    }

    void PaintLandmark(MapEmblem? emblem)
    {
        if (emblem != null) Standing(88 + 14 * Dice(3), horizon + 1, () => shapes.Emblem(emblem, 42, rim: 2.5f));
    }

    /// It comes from afar on the left, as whatever stands on it is seen.
    void PaintRoad()
    {
        shapes.Face(Mix(Hex(ground.Shore), haze, .25), new(west, 42), new(east, 70), new(east, 96), new(west, 96));
        shapes.Face(asphalt, new(west, 44), new(east, 74), new(east, 110), new(west, 66));
        shapes.Face(line, new(west, 45.2f), new(east, 76), new(east, 77.4f), new(west, 45.8f));
        shapes.Face(line, new(west, 63.4f), new(east, 105), new(east, 107), new(west, 64.4f));
    }

    // ---- Its parts ----

    void Standing(float x, float y, Action draw)
    {
        canvas.Save();
        canvas.Translate(x, y);
        draw();
        canvas.Restore();
    }

    void PaintSky(uint high, uint low)
    {
        Band(0, horizon, Hex(high), Hex(low));
        using var paint = new SKPaint { IsAntialias = true, Shader = SKShader.CreateRadialGradient(sun, 44, [Colour(haze, .9f), Colour(haze, 0)], SKShaderTileMode.Clamp) };
        canvas.DrawRect(west, 0, east - west, Height, paint);
        paint.Shader = null;
        paint.Color = Colour(Hex(0xFFF6DC));
        canvas.DrawCircle(sun, 6, paint);
        for (int i = 0; i < 4; i++) Standing(-70 + 66 * i + 40 * Dice(i + 500), 8 + 9 * Dice(i + 510), () => PaintCloud(paint, 9 + 7 * Dice(i + 520)));
    }

    void PaintCloud(SKPaint paint, float wide)
    {
        paint.Color = Colour(Hex(0xFFF6E6), .8f);
        canvas.DrawOval(0, 0, wide, 1.5f, paint);
        canvas.DrawOval(-wide * .2f, -1.4f, wide * .42f, 2.4f, paint);
        canvas.DrawOval(wide * .3f, -.9f, wide * .34f, 1.7f, paint);
    }

    /// What is far away is paler towards its foot.
    void PaintHaze(float most)
    {
        using var paint = new SKPaint { Shader = SKShader.CreateLinearGradient(new(0, 22), new(0, horizon), [Colour(haze, 0), Colour(haze, most)], SKShaderTileMode.Clamp) };
        canvas.DrawRect(west, 0, east - west, horizon + 4, paint);
    }

    void Band(float top, float bottom, Vector3 high, Vector3 low)
    {
        using var paint = new SKPaint { Shader = SKShader.CreateLinearGradient(new(0, top), new(0, bottom), [Colour(high), Colour(low)], SKShaderTileMode.Clamp) };
        canvas.DrawRect(west, top, east - west, Height - top, paint);
    }

    /// Soft ground that rises here and there.
    void PaintRise(float top, float most, Vector3 colour, int of = 0)
    {
        Span<SKPoint> corners = stackalloc SKPoint[31];
        for (int i = 0; i < 29; i++) corners[i] = new(-80 + 10 * i, top - most * MathF.Sin(i * .42f + 6 * Dice(of + 90)) * .5f - most * .5f);
        (corners[29], corners[30]) = (new(east, Height), new(west, Height));
        shapes.Face(colour, corners);
    }

    void PaintTrees(int count, float foot, Vector3 colour, float size, bool isPointed)
    {
        for (int i = 0; i < count; i++)
            Standing(-78 + 276 * (i + Dice(i + 100)) / count, foot + 2 * Dice(i + 200), () => shapes.Tree(colour * (.8f + .4f * Dice(i + 300)), size * (.8f + .5f * Dice(i + 400)), isPointed));
    }

    static void Fade(SKCanvas canvas, WordsAt words)
    {
        var (from, to) = words == WordsAt.Left ? (Width, 0) : (0, Width);
        using var paint = new SKPaint
        {
            BlendMode = SKBlendMode.DstIn,
            Shader = SKShader.CreateLinearGradient(new(from, 0), new(to, 0), [SKColors.White, SKColors.White, Colour(Vector3.One, .28f), Colour(Vector3.One, .1f), SKColors.Transparent], [0, .46f, .66f, .8f, 1], SKShaderTileMode.Clamp),
        };
        canvas.DrawRect(0, 0, Width, Height, paint);
    }

    static SKColor Colour(Vector3 colour, float alpha = 1) => new((byte)(colour.X * 255), (byte)(colour.Y * 255), (byte)(colour.Z * 255), (byte)(alpha * 255));
}
