using SkiaSharp;

namespace Roadmirth.Engine.Desktop;

/// The picture from which plants get leaves, needles and blades. First channel: where leaves are, for triangles cut out of its
/// four quarters. Second: how bright they are. Third: leaves without a gap; fourth: grass. The last two repeat without a seam.
static unsafe partial class Leafage
{
    public const int Size = 512;
    const int half = Size / 2;

    public static byte[] Picture()
    {
        using SKBitmap cut = New(), crown = New(), turf = New();
        using (var canvas = new SKCanvas(cut))
        {
            Quarter(canvas, 0, 0, static (canvas, dice) => Spray(canvas, dice, 43, .175f));
            Quarter(canvas, 1, 0, static (canvas, dice) => Spray(canvas, dice, 34, .195f));
            Quarter(canvas, 0, 1, Bough);
            Quarter(canvas, 1, 1, Fringe);
            Tuft(canvas);
        }
        using (var canvas = new SKCanvas(crown)) Crown(canvas);
        using (var canvas = new SKCanvas(turf)) Blades(canvas);

        var picture = new byte[Size * Size * 4];
        byte* leaves = (byte*)cut.GetPixels(), dense = (byte*)crown.GetPixels(), grass = (byte*)turf.GetPixels();
        for (int i = 0; i < picture.Length; i += 4)
        {
            byte there = leaves[i + 3];
            (picture[i], picture[i + 1], picture[i + 2], picture[i + 3]) = (there, there == 0 ? (byte)110 : (byte)Math.Min(255, leaves[i] * 255 / there), dense[i], grass[i]);
        }
        return picture;
    }

    static SKBitmap New() => new(new SKImageInfo(Size, Size, SKColorType.Rgba8888, SKAlphaType.Premul));

    static void Quarter(SKCanvas canvas, int x, int y, Action<SKCanvas, Random> paint)
    {
        canvas.Save();
        canvas.ClipRect(SKRect.Create(x * half, y * half, half, half));
        canvas.Translate(x * half, y * half);
        canvas.Scale(half);
        paint(canvas, new(7 + x + 2 * y));
        canvas.Restore();
    }

    /// A loose bunch of small leaves that point up and away from its middle: one sees between those at its rim, not the triangle.
    static void Spray(SKCanvas canvas, Random dice, int leaves, float size)
    {
        const float reach = .46f;
        var middle = new SKPoint(.5f, .33f);
        for (int i = 0; i < leaves; i++)
        {
            int at = i < leaves / 3 ? i : leaves / 3 + (i - leaves / 3) * 5 % (leaves - leaves / 3); // the outermost lie below, the others anyhow: or it were a rose
            float away = reach * MathF.Sqrt((leaves - at - .5f) / leaves) * (.72f + .28f * dice.NextSingle());
            var (sin, cos) = MathF.SinCos(at * 2.4f);
            float y = Math.Max(middle.Y + sin * away, .02f), room = (1 - y) * .49f - .02f, loose = away < .3f ? 2.2f : 1.1f;
            SKPoint tip = new(.5f + Math.Clamp(cos * away, -room, room), y), way = new(cos + loose * (dice.NextSingle() - .5f), sin + .45f + loose * (dice.NextSingle() - .5f));
            float own = size * (.8f + .4f * dice.NextSingle()), share = own / way.Length;
            SKPoint foot = new(tip.X - way.X * share, tip.Y - way.Y * share);
            Leaf(canvas, new(foot.X, foot.Y - .02f), way, own * 1.16f, .22f, SKBlendMode.SrcATop); // the rim stays light
            Leaf(canvas, foot, way, own, .34f + .16f * y + .30f * dice.NextSingle());
        }
    }

    /// One side of it lies in the shade of its rib.
    static void Leaf(SKCanvas canvas, SKPoint foot, SKPoint way, float size, float shade, SKBlendMode over = SKBlendMode.SrcOver)
    {
        way = new(way.X / way.Length * size, way.Y / way.Length * size);
        SKPoint tip = foot + way, middle = new(foot.X + way.X * .42f, foot.Y + way.Y * .42f), across = new(-way.Y * .58f, way.X * .58f);
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
        {
            using var outline = new SKPathBuilder();
            outline.MoveTo(foot);
            outline.QuadTo(new(middle.X + across.X * side, middle.Y + across.Y * side), tip);
            Fill(canvas, outline, shade * (side < 0 ? .92f : 1.08f), over);
        }
    }

    /// Grass, upside down between the two sprays: a point from which blades fan out, light at their tips.
    static void Tuft(SKCanvas canvas)
    {
        const int blades = 10;
        const float foot = .01f, high = .475f, wide = .225f;
        var dice = new Random(4);
        canvas.Save();
        canvas.Scale(Size);
        using (var room = new SKPathBuilder())
        {
            room.AddPoly([new(.5f, foot - .01f), new(.25f, .49f), new(.75f, .49f)]);
            using var path = room.Detach();
            canvas.ClipPath(path);
            canvas.Clear(SKColors.Transparent);
        }
        for (int i = 0; i < blades; i++)
        {
            float aside = ((i * 3 % blades + .5f) / blades * 2 - 1) * wide, reach = .74f + .26f * dice.NextSingle() - .9f * Math.Abs(aside), half = .013f + .005f * dice.NextSingle(), shade = .37f + .28f * dice.NextSingle();
            SKPoint At(float along, float left) => new(.5f + aside * reach * along * (.55f + .45f * along) + left, foot + high * reach * along);
            Fill(canvas, shade, At(0, -half), At(.40f, -half), At(1, 0), At(.40f, half), At(0, half));
            Fill(canvas, shade * 1.2f, At(.2f, 0), At(1, 0), At(.40f, half));
        }
        canvas.Restore();
    }

    /// The lighter, the farther in front; each throws a little shade on those behind it.
    static void Crown(SKCanvas canvas)
    {
        const int leaves = 330;
        canvas.Clear(new(70, 70, 70));
        var dice = new Random(5);
        for (int i = 0; i < leaves; i++)
        {
            SKPoint at = new(dice.NextSingle() * Size, dice.NextSingle() * Size);
            float angle = dice.NextSingle() * 6.28f, size = 52 + 24 * dice.NextSingle(), shade = .36f + .20f * i / leaves + .14f * dice.NextSingle();
            var way = new SKPoint(MathF.Cos(angle), MathF.Sin(angle));
            Everywhere(at, size * 1.3f, place =>
            {
                Leaf(canvas, new(place.X - way.X * 5, place.Y - way.Y * 5), way, size * 1.2f, .29f);
                Leaf(canvas, place, way, size, shade);
            });
        }
    }

    /// In tufts: dark between them, each blade lighter towards its tip.
    static void Blades(SKCanvas canvas)
    {
        const int tufts = 420, blades = 9;
        canvas.Clear(new(70, 70, 70));
        var dice = new Random(9);
        for (int i = 0; i < tufts; i++)
        {
            SKPoint tuft = new(dice.NextSingle() * Size, dice.NextSingle() * Size);
            float shade = .30f + .34f * dice.NextSingle(), leans = dice.NextSingle() * 6.28f;
            for (int k = 0; k < blades; k++)
            {
                float angle = leans + (dice.NextSingle() - .5f) * 2.6f, length = 22 + 26 * dice.NextSingle(), own = shade * (.8f + .4f * dice.NextSingle());
                SKPoint foot = new(tuft.X + 16 * (dice.NextSingle() - .5f), tuft.Y + 16 * (dice.NextSingle() - .5f)), way = new(MathF.Cos(angle) * length, MathF.Sin(angle) * length);
                Everywhere(foot, length, place =>
                {
                    var middle = new SKPoint(place.X + way.X * .5f, place.Y + way.Y * .5f);
                    Stroke(canvas, place, middle, 5, own);
                    Stroke(canvas, middle, place + way, 3, own * 1.4f);
                });
            }
        }
    }

    /// What reaches over an edge comes in again across from it.
    static void Everywhere(SKPoint at, float reach, Action<SKPoint> paint)
    {
        for (int x = -1; x <= 1; x++)
            for (int y = -1; y <= 1; y++)
            {
                var place = new SKPoint(at.X + x * Size, at.Y + y * Size);
                if (place.X > -reach && place.X < Size + reach && place.Y > -reach && place.Y < Size + reach) paint(place);
            }
    }

    static void Fill(SKCanvas canvas, float shade, params ReadOnlySpan<SKPoint> corners)
    {
        using var outline = new SKPathBuilder();
        outline.MoveTo(corners[0]);
        foreach (var corner in corners[1..]) outline.LineTo(corner);
        Fill(canvas, outline, shade);
    }

    static void Fill(SKCanvas canvas, SKPathBuilder outline, float shade, SKBlendMode over = SKBlendMode.SrcOver)
    {
        outline.Close();
        using var path = outline.Detach();
        using var paint = Grey(shade);
        paint.BlendMode = over;
        canvas.DrawPath(path, paint);
    }

    static void Stroke(SKCanvas canvas, SKPoint from, SKPoint to, float wide, float shade)
    {
        using var paint = Grey(shade);
        (paint.StrokeWidth, paint.IsStroke) = (wide, true);
        canvas.DrawLine(from, to, paint);
    }

    static SKPaint Grey(float shade)
    {
        byte grey = (byte)Math.Clamp(shade * 255, 0, 255);
        return new() { Color = new(grey, grey, grey), IsAntialias = true };
    }
}
