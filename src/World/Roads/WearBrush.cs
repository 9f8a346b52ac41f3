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

    /// Sealed with tar: most run along the road, some across a lane.
    public void Cracks(int many)
    {
        using var tar = new SKPaint { IsStroke = true, StrokeWidth = .065f, StrokeCap = SKStrokeCap.Round, Color = Dark(.20f) };
        for (int i = 0; i < many; i++)
        {
            float x = Between(-3.6f, 3.6f), s = (i + Between(.1f, .6f)) * RoadWear.Long / many, length = Between(5, 13);
            SKPoint Along(float t) => new(x + .9f * Noise.At(t * 2.2, i, 21), s + t * length);
            SKPoint Across(float t) => new((i % 2 * 2 - 1) * (.3f + 4.3f * t), s + .9f * Noise.At(t * 3, i, 22));
            Draw([.. Enumerable.Range(0, 41).Select(k => i % 3 == 2 ? Across(k / 40f) : Along(k / 40f))], tar, isClosed: false);
        }
    }

    /// Newer asphalt is darker (below 0), older is paler. Its corners are round, and tar seals its rim.
    public void Patch(float x, float s, float wide, float length, float tone)
    {
        float corner = .25f * Math.Min(1.4f, Math.Min(wide, length));
        using var soft = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, .03f);
        using var paint = new SKPaint { IsAntialias = true, Color = tone < 0 ? Dark(-tone) : SKColors.White.WithAlpha((byte)(tone * 255)), MaskFilter = soft };
        using var tar = new SKPaint { IsAntialias = true, IsStroke = true, StrokeWidth = .06f, Color = Dark(.14f) };
        var area = SKRect.Create(x - wide / 2, s, wide, length);
        canvas.DrawRoundRect(area, corner, corner, paint);
        canvas.DrawRoundRect(area, corner, corner, tar);
    }

    /// Spread along the road, so that none lies on another.
    public void Patches(int many, float wide, float length, float darkest, float palest)
    {
        for (int i = 0; i < many; i++)
        {
            float own = Between(1.2f, wide), room = RoadWear.Long / many, aside = 3.8f - own / 2 - Between(0, 3.6f - own);
            Patch(i % 2 == 0 ? -aside : aside, (i + Between(0, .4f)) * room, own, Between(.2f, 1) * Math.Min(length, .6f * room), Between(darkest, palest));
        }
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
        using var dust = new SKPaint { Color = soil.WithAlpha(90), MaskFilter = soft };
        using var fill = new SKPaint { Color = soil };
        using var shade = new SKPaint { IsStroke = true, StrokeWidth = .06f, Color = Dark(.2f) };
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
        {
            Draw(Rim(side, deep + .45f), dust);
            var points = Rim(side, deep);
            Draw(points, fill);
            Draw(points, shade);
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

    /// Grass in the rims.
    public void Tufts(int many)
    {
        using var paint = new SKPaint { Color = land };
        for (int i = 0; i < many; i++)
        {
            float x = (rim - .55f * MathF.Pow(dice.NextSingle(), 1.6f)) * (i % 2 * 2 - 1), s = Between(0, RoadWear.Long), size = Between(.07f, .19f);
            Draw([.. Enumerable.Range(0, 12).Select(k => (Angle: k * MathF.Tau / 12, Far: size * (k % 2 * .8f + .3f)))
                .Select(tip => new SKPoint(x + tip.Far * MathF.Cos(tip.Angle), s + 2 * tip.Far * MathF.Sin(tip.Angle)))], paint);
        }
    }

    /// Or petals. Passing wheels blow most of them to the rims, where they lie in drifts.
    public void Leaves(int many, params ReadOnlySpan<uint> colours)
    {
        using var paint = new SKPaint();
        for (int i = 0; i < many; i++)
        {
            float s = Between(0, RoadWear.Long), drift = Smooth(.45, .62, Noise.At(s * .18, i % 2, 5));
            float x = (rim - .3f - (.5f + 1.1f * drift) * MathF.Pow(dice.NextSingle(), 2) - (i % 16 == 0 ? Between(0, 4) : 0)) * (i % 2 * 2 - 1);
            if (drift < dice.NextSingle() && i % 4 != 0) continue;
            float half = Between(.045f, .09f), turn = Between(-half, half);
            paint.Color = OnAsphalt(Hex(colours[i % colours.Length]));
            Draw([new(x - turn, s - 1.2f * half), new(x + half, s), new(x + turn, s + 1.2f * half), new(x - half, s)], paint);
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
