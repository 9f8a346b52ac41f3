using System.Threading.Tasks;
using SkiaSharp;

namespace Roadmirth.World;

/// The country as maps paint it, seen from above: facets, water and trees of all regions, and the land around them. It is one
/// land: regions run into each other, and pictures of any part fit together.
sealed class MapLand
{
    const double facet = 34, trees = 21;
    static readonly Vector3 water = Hex(0x33617A), dark = Hex(0x2B2A2E), sun = Vector3.Normalize(new(-.6f, .7f, .5f));
    readonly MapPart[] parts = [.. Layout.Whole.OrderBy(static layout => layout.Record.Placement.WorldPosition.X).AsParallel().AsOrdered().Select(static layout => new MapPart(layout))];

    /// Metres from the picture's lower left corner become its pixels.
    public void Paint(SKCanvas canvas, Vector2 corner, Vector2 metres, float metresPerPixel)
    {
        SKPoint On(Vector2 at) => new((at.X - corner.X) / metresPerPixel, (corner.Y + metres.Y - at.Y) / metresPerPixel);
        Facets(canvas, corner, metres, On);
        Trees(canvas, corner, metres, On, 1 / metresPerPixel);
    }

    void Facets(SKCanvas canvas, Vector2 corner, Vector2 metres, Func<Vector2, SKPoint> on)
    {
        var (west, south) = ((int)Math.Floor(corner.X / facet) - 1, (int)Math.Floor(corner.Y / facet) - 1);
        var (columns, rows) = ((int)(metres.X / facet) + 4, (int)(metres.Y / facet) + 4);
        var corners = new Vector3[columns + 1, rows + 1];
        Parallel.For(0, rows + 1, j => { for (int i = 0; i <= columns; i++) corners[i, j] = Corner(west + i, south + j); });
        var (places, colours) = (new SKPoint[columns * rows * 6], new SKColor[columns * rows * 6]);
        Parallel.For(0, rows, j =>
        {
            for (int i = 0; i < columns; i++)
            {
                var (a, b, c, d) = (corners[i, j], corners[i + 1, j], corners[i, j + 1], corners[i + 1, j + 1]);
                bool turn = (west + i + south + j & 1) == 0;
                Face((j * columns + i) * 6, a, b, turn ? d : c);
                Face((j * columns + i) * 6 + 3, turn ? a : b, d, c);
            }
        });
        using var paint = new SKPaint { Color = SKColors.White };
        canvas.DrawVertices(SKVertexMode.Triangles, places, colours, paint);

        void Face(int at, Vector3 a, Vector3 b, Vector3 c)
        {
            var colour = Shade(Colour((a + b + c) / 3, Vector3.Cross(b - a, c - a)));
            (places[at], places[at + 1], places[at + 2]) = (on(a.Plan()), on(b.Plan()), on(c.Plan()));
            colours[at] = colours[at + 1] = colours[at + 2] = colour;
        }
    }

    /// None stands in line with the next.
    Vector3 Corner(int i, int j)
    {
        var at = new Vector2((float)((i + (Noise.Dice(i, j, 51) - .5) * .7) * facet), (float)((j + (Noise.Dice(i, j, 52) - .5) * .7) * facet));
        var (one, other, share) = At(at);
        return new(at.X, float.Lerp(one.Height(at), other.Height(at), share), at.Y);
    }

    Vector3 Colour(Vector3 at, Vector3 normal)
    {
        normal = Vector3.Normalize(normal.Y < 0 ? -normal : normal);
        var plan = at.Plan();
        var (one, other, share) = At(plan);
        bool isWet = one.IsWater(plan), isOtherWet = other.IsWater(plan);
        if (share > .5f ? isOtherWet : isWet) return water * (.92f + .16f * Noise.Dice((int)at.X, (int)at.Z, 6));
        var colour = isWet ? other.Colour(plan, normal) : isOtherWet ? one.Colour(plan, normal) : Mix(one.Colour(plan, normal), other.Colour(plan, normal), share);
        float light = .74f + .8f * (Vector3.Dot(normal, sun) - sun.Y) + .08f * Noise.Dice((int)at.X, (int)at.Z, 5);
        return Mix(colour, dark, .20) * Math.Clamp(light, .3f, 1.15f);
    }

    void Trees(SKCanvas canvas, Vector2 corner, Vector2 metres, Func<Vector2, SKPoint> on, float pixels)
    {
        using var paint = new SKPaint { IsAntialias = true };
        for (int j = (int)Math.Floor(corner.Y / trees); j * trees < corner.Y + metres.Y + trees; j++)
            for (int i = (int)Math.Floor(corner.X / trees); i * trees < corner.X + metres.X + trees; i++)
            {
                var at = new Vector2((float)((i + Noise.Dice(i, j, 61) - .5) * trees), (float)((j + Noise.Dice(i, j, 62) - .5) * trees));
                var (one, other, share) = At(at);
                if ((Noise.Dice(i, j, 65) < share ? other : one).Tree(at, Noise.Dice(i, j, 63), Noise.Dice(i, j, 64)) is not { } colour) continue;
                var place = on(at);
                paint.Color = Shade(colour * .42f);
                canvas.DrawCircle(place.X + 1.9f * pixels, place.Y + 2.4f * pixels, 6.3f * pixels, paint);
                paint.Color = Shade(colour * .70f);
                canvas.DrawCircle(place, 5.9f * pixels, paint);
            }
    }

    public IEnumerable<(Point[] Area, Vector3 Colour)> Roofs(RegionRecord region) => parts.First(part => part.Region == region).Roofs;

    internal static SKColor Shade(Vector3 colour) => new((byte)(Math.Clamp(colour.X, 0, 1) * 255), (byte)(Math.Clamp(colour.Y, 0, 1) * 255), (byte)(Math.Clamp(colour.Z, 0, 1) * 255));

    // ---- Which region's land it is ----

    /// Two neighbours, and the share of the eastern one. Their border winds, the more the farther from the roads, and a sea
    /// opens wider and wider.
    (MapPart One, MapPart Other, float Share) At(Vector2 at)
    {
        for (int k = 1; k < parts.Length; k++)
        {
            var (west, east) = (parts[k - 1], parts[k]);
            double border = (west.Middle.X + east.Middle.X) / 2, beyond = Math.Max(0, Math.Abs(at.Y - west.Middle.Y) - west.Half);
            border += (Noise.Layers(at.X / 420, at.Y / 420, 3, 80 + k) - .5) * (1000 + .35 * beyond);
            border += ((west.IsSea(at.Y) ? 1 : 0) - (east.IsSea(at.Y) ? 1 : 0)) * .4 * beyond;
            double soft = 90 + .15 * beyond;
            if (at.X < border + soft || k == parts.Length - 1) return (west, east, Smooth(border - soft, border + soft, at.X));
        }
        return (parts[0], parts[0], 0);
    }
}
