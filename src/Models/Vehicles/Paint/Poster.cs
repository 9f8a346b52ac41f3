using SkiaSharp;

namespace Roadmirth.Models;

/// A wall to paint on, in metres from its upper left corner. Heights of the land count from its foot, as shares of the wall.
public sealed class Poster(SKCanvas canvas, float wide, float high)
{
    public float Wide => wide;
    public float High => high;
    /// Doors, where there is room for one thing below the words.
    public bool IsNarrow => wide < 4;
    public float Y(float up) => high * (1 - up);
    /// On a long side the land rises ahead, where no words stand.
    float Rising(float x) => IsNarrow ? 1 : .42f + .68f * float.Clamp((x / wide - .45f) * 2.6f, 0, 1);

    static SKColor Of(uint colour, float strength = 1) => new((byte)(colour >> 16), (byte)(colour >> 8), (byte)colour, (byte)(strength * 255));

    /// A box with a colour, or with one that becomes another from its top to its foot.
    public void Box(float x, float y, float w, float h, uint colour, float strength = 1, uint? foot = null, float fading = -1)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = Of(colour, strength) };
        if (foot != null || fading >= 0)
            paint.Shader = SKShader.CreateLinearGradient(new(0, y), new(0, y + h), [Of(colour, strength), Of(foot ?? colour, fading < 0 ? strength : fading)], SKShaderTileMode.Clamp);
        canvas.DrawRect(x, y, w, h, paint);
    }

    /// The same, changing from left to right.
    public void Across(float x, float y, float w, float h, uint colour, float strength, float fading)
    {
        using var paint = new SKPaint { Shader = SKShader.CreateLinearGradient(new(x, 0), new(x + w, 0), [Of(colour, strength), Of(colour, fading)], SKShaderTileMode.Clamp) };
        canvas.DrawRect(x, y, w, h, paint);
    }

    /// Lifts what was painted so far, dark colours as much as bright ones.
    public void Brighten(byte by)
    {
        using var paint = new SKPaint { Color = new(by, by, by), BlendMode = SKBlendMode.ColorDodge };
        canvas.DrawRect(0, 0, wide, high, paint);
    }

    public void Shape(uint colour, params ReadOnlySpan<Vector2> corners)
    {
        using var path = new SKPathBuilder();
        path.AddPoly([.. corners.ToArray().Select(corner => new SKPoint(corner.X, corner.Y))], true);
        using var paint = new SKPaint { IsAntialias = true, Color = Of(colour) };
        using var shape = path.Detach();
        canvas.DrawPath(shape, paint);
    }

    public void Disc(float x, float y, float r, uint colour, float strength = 1)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = Of(colour, strength) };
        canvas.DrawCircle(x, y, r, paint);
    }

    public void Sky(uint top, uint foot) => Box(0, 0, wide, high, top, foot: foot);

    /// Across: its place as a share of the wall. Two soft rings around it.
    public void Sun(float across, float up, float r, uint colour)
    {
        foreach (var (grown, strength) in ((float, float)[])[(1.75f, .16f), (1.35f, .24f), (1, 1)]) Disc(wide * across, Y(up), r * grown, colour, strength);
    }

    /// Broad beams from a point.
    public void Rays(float across, float up, int count, uint colour)
    {
        var from = new Vector2(wide * across, Y(up));
        float far = wide + high;
        for (int i = 0; i < count; i++)
        {
            Vector2 At(float k) => from + far * new Vector2(MathF.Cos(k * MathF.Tau / count), MathF.Sin(k * MathF.Tau / count));
            Shape(colour, from, At(i), At(i + .5f));
        }
    }

    /// Mountains with a bright side, and snow on top.
    public void Peaks(int seed, float up, float tall, float apart, uint colour, uint lit, uint snow = 0)
    {
        var dice = new Random(seed);
        for (float x = apart * .4f; x < wide + apart; x += apart * (.7f + .6f * dice.NextSingle()))
        {
            float size = high * tall * (.62f + .38f * dice.NextSingle()) * Rising(x), half = size * (.85f + .3f * dice.NextSingle()), foot = Y(up);
            var top = new Vector2(x, foot - size);
            Vector2 Down(float side, float share) => top + new Vector2(side * half * share, size * share);
            Shape(colour, top, Down(1, 1), Down(-1, 1));
            Shape(lit, top, Down(-1, 1), new(x - half * .15f, foot), top + new Vector2(half * .12f, size * .42f));
            if (snow != 0) Shape(snow, top, Down(1, .34f), Down(.45f, .24f), Down(.15f, .40f), Down(-.28f, .25f), Down(-1, .38f));
        }
        Box(0, Y(up) - .01f, wide, high, colour);
    }

    /// A wood before what was painted so far.
    public void Pines(int seed, float up, float tall, uint colour)
    {
        var dice = new Random(seed);
        for (float x = 0, size; x < wide + tall; x += size * .42f)
        {
            size = tall * (.55f + .45f * dice.NextSingle()) * MathF.Min(1, .2f + Rising(x));
            float foot = Y(up) + .02f;
            for (int k = 0; k < 3; k++)
            {
                float top = foot - size * (1 - k * .24f), low = foot - size * (.52f - k * .26f), half = size * (.14f + k * .055f);
                Shape(colour, new(x, top), new(x + half, low), new(x - half, low));
            }
        }
        Box(0, Y(up), wide, high, colour);
    }

    /// Soft land: a swell as long as said.
    public void Hills(float up, float tall, float length, float from, uint colour)
    {
        var line = new List<Vector2> { new(0, high) };
        for (float x = 0; x <= wide + .1f; x += .1f) line.Add(new(x, Y(up) - high * tall * (MathF.Sin((x + from) * MathF.Tau / length) + .35f * MathF.Sin((x + from) * 2.7f * MathF.Tau / length))));
        line.Add(new(wide, high));
        Shape(colour, [.. line]);
    }

    /// Table mountains in layers, each with a step in its side.
    public void Mesas(int seed, float up, float tall, float apart, params uint[] layers)
    {
        var dice = new Random(seed);
        for (float x = apart * .2f; x < wide + apart; x += apart * (.8f + .5f * dice.NextSingle()))
        {
            float size = high * tall * (.55f + .45f * dice.NextSingle()) * Rising(x), half = size * (.5f + .5f * dice.NextSingle()), foot = Y(up), step = size / layers.Length;
            for (int i = 0; i < layers.Length; i++)
            {
                float low = foot - i * step, steep = i == 0 ? .30f : .05f, from = half - (i == 0 ? 0 : .28f * size + i * .06f * size);
                Shape(layers[i], new(x - from, low), new(x + from, low), new(x + from - steep * size, low - step - .01f), new(x - from + steep * size, low - step - .01f));
            }
        }
    }

    /// Crests in rows, each in a colour of its own.
    public void Waves(float up, float length, params uint[] colours)
    {
        for (int i = 0; i < colours.Length; i++)
        {
            float top = Y(up * (1 - i / (float)colours.Length));
            var line = new List<Vector2> { new(0, high) };
            for (float x = 0; x <= wide + .05f; x += .05f) line.Add(new(x, top + length * .20f * MathF.Abs(MathF.Sin((x + i * length * .37f) * MathF.PI / length))));
            line.Add(new(wide, high));
            Shape(colours[i], [.. line]);
        }
    }

    /// Words on one line, as large as said or as fits. At: their middle, or their left end.
    public float Text(string words, float x, float y, float size, float most, uint colour, bool isCentred = true, int weight = 900, bool leans = false)
    {
        using var face = SKFontManager.Default.MatchFamily("Inter", new SKFontStyle(weight, 5, leans ? SKFontStyleSlant.Italic : SKFontStyleSlant.Upright)) ?? SKTypeface.CreateDefault();
        using var font = new SKFont(face, 100) { Subpixel = true, Hinting = SKFontHinting.None };
        float width = font.MeasureText(words) / 100;
        size = MathF.Min(size, most / width);
        canvas.Save();
        canvas.Translate(x, y);
        canvas.Scale(size / 100);
        using var paint = new SKPaint { IsAntialias = true, Color = Of(colour) };
        canvas.DrawText(words, 0, 0, isCentred ? SKTextAlign.Center : SKTextAlign.Left, font, paint);
        canvas.Restore();
        return size;
    }
}
