using System.Runtime.InteropServices;
using SkiaSharp;

namespace Roadmirth.World;

/// Paints single seams, patches and rims of sand into RoadWear's picture. All places are metres: from the road's middle, and along it.
sealed class WearBrush(SKCanvas canvas, GroundLook ground)
{
    const float rim = RoadWear.Wide / 2;
    readonly SKColor soil = OnAsphalt(Mix(Roadside.Gravel, Hex(ground.Dry), .38)), land = OnAsphalt(Hex(ground.Lush));
    readonly Random dice = new(7);

    public float Between(float from, float to) => from + (to - from) * dice.NextSingle();

    /// Where one strip of asphalt ends and the next begins, or one slab: water has rounded it, and dirt filled it.
    public void Across(float s, float from = -rim, float to = rim) => Seam([new(from, s + Between(-.05f, .05f)), new(to, s + Between(-.05f, .05f))]);

    /// As long as the picture, so that it goes on for ever.
    public void Along(float x) => Seam([.. Enumerable.Range(0, 65).Select(i => new SKPoint(x + .02f * MathF.Sin(i * MathF.Tau / 8), i * RoadWear.Long / 64))]);

    void Seam(List<SKPoint> points)
    {
        using var soft = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, .035f);
        using var paint = new SKPaint { IsStroke = true, StrokeWidth = .09f, Color = Dark(.12f), MaskFilter = soft };
        Draw(points, paint, isClosed: false);
    }

    /// Newer asphalt is darker (below 0), older is paler. Tar seals its rim.
    public void Patch(float x, float s, float wide, float length, float tone)
    {
        const float corner = .12f;
        using var soft = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, .03f);
        using var paint = new SKPaint { IsAntialias = true, Color = tone < 0 ? Dark(-tone) : SKColors.White.WithAlpha((byte)(tone * 255)), MaskFilter = soft };
        using var tar = new SKPaint { IsAntialias = true, IsStroke = true, StrokeWidth = .08f, Color = Dark(.09f), MaskFilter = soft };
        var area = SKRect.Create(x - wide / 2, s, wide, length);
        canvas.DrawRoundRect(area, corner, corner, paint);
        canvas.DrawRoundRect(area, corner, corner, tar);
    }

    /// Lanes get new asphalt at different times, a stretch at a time.
    public void Lanes(float darker, float paler)
    {
        Patch(1.85f, 9, 3.7f, 26, darker);
        Patch(-1.85f, 27, 3.7f, 31, paler);
        Patch(0, 74, 12, 22, darker);
        Patch(1.85f, 104, 3.7f, 14, paler);
    }

    /// The road's rims crumble, and what lies beside it comes in; its dust comes farther.
    public void Rims(float deep)
    {
        using var soft = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, .3f);
        using var frayed = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, .05f);
        using var dust = new SKPaint { Color = soil.WithAlpha(90), MaskFilter = soft };
        using var fill = new SKPaint { Color = soil, MaskFilter = frayed };
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
        {
            Draw(Rim(side, deep + .45f), dust);
            Draw(Rim(side, deep), fill);
        }
    }

    static List<SKPoint> Rim(int side, float deep)
    {
        List<SKPoint> points = [new(side * (rim + 1), -1)];
        for (float s = 0; s <= RoadWear.Long; s += .4f)
            points.Add(new(side * (rim - deep * (.1f + .7f * Smooth(.35, .75, Noise.At(s * .35, side, 4)) + .3f * Noise.Dice((int)(s * 2.5f), side, 9))), s));
        points.Add(new(side * (rim + 1), RoadWear.Long + 1));
        return points;
    }

    /// Or petals. Passing wheels blow them to the rims, where they lie in drifts.
    public void Leaves(int many, params ReadOnlySpan<uint> colours)
    {
        using var paint = new SKPaint { IsAntialias = true };
        for (int i = 0; i < many; i++)
        {
            float s = Between(0, RoadWear.Long), drift = Smooth(.50, .68, Noise.At(s * .18, i % 2, 5));
            float x = (rim - .15f - (.25f + .9f * drift) * MathF.Pow(dice.NextSingle(), 1.5f)) * (i % 2 * 2 - 1);
            if (drift < dice.NextSingle()) continue;
            paint.Color = OnAsphalt(Hex(colours[i % colours.Length])).WithAlpha((byte)Between(120, 240));
            canvas.DrawOval(x, s, Between(.025f, .05f), Between(.04f, .09f), paint);
        }
    }

    /// Tongues of sand from one side, blown the same way.
    public void Drift(int side, float s, float length, float deep)
    {
        using var soft = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, .07f);
        using var paint = new SKPaint { MaskFilter = soft };
        for (int i = 0; i < 5; i++)
        {
            paint.Color = land.WithAlpha((byte)Between(70, 170));
            float own = deep * Between(.3f, 1), from = s + length * Between(0, .5f), tip = length * Between(.2f, .6f);
            SKPoint At(float inwards, float along) => new(side * (rim - inwards), from + tip * along);
            Draw([At(-.4f, 0), At(own * .5f, .5f), At(own, 1), At(own * .55f, .8f), At(-.4f, .9f)], paint);
        }
    }

    void Draw(List<SKPoint> points, SKPaint paint, bool isClosed = true)
    {
        using var builder = new SKPathBuilder();
        builder.AddPoly(CollectionsMarshal.AsSpan(points), isClosed);
        using var path = builder.Detach();
        paint.IsAntialias = true;
        canvas.DrawPath(path, paint);
    }

    static SKColor Dark(float share) => SKColors.Black.WithAlpha((byte)(share * 255));

    /// As it must be in the picture to come out as itself on asphalt.
    static SKColor OnAsphalt(Vector3 colour)
    {
        var c = Vector3.Min(colour / RoadSurface.Asphalt * 127.5f, new(255));
        return new((byte)c.X, (byte)c.Y, (byte)c.Z);
    }
}
