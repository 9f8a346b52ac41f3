using SkiaSharp;

namespace Roadmirth.World;

/// Paints a region as the map shows it: dark and quiet, so that roads, route and icons stand out.
static class MapPainter
{
    public const int Size = 1024;
    const int facets = 26;

    public static Picture Paint(Layout region, float metres)
    {
        using var surface = SKSurface.Create(new SKImageInfo(Size, Size, SKColorType.Rgba8888, SKAlphaType.Premul));
        var canvas = surface.Canvas;
        canvas.Clear();
        canvas.Translate(Size / 2f, Size / 2f);
        canvas.Scale(Size / metres, -Size / metres);
        var record = region.Record;
        var land = Mix(Hex(record.Ground.Lush) * .46f, Hex(0x34463E), .45f);
        using var paint = new SKPaint { IsAntialias = true };

        Land(canvas, paint, land, metres);
        foreach (var field in record.Terrain.Fields) Fill(canvas, paint, field.Area, Mix(land, Hex(0x6B6242), .34f));
        foreach (var wood in record.Terrain.Woods) Wood(canvas, paint, wood, land * .84f);
        foreach (var water in record.Terrain.Water) Water(canvas, paint, water, Hex(0x2C4A58));
        foreach (var place in region.Places)
        {
            Fill(canvas, paint, place.Yard, Mix(land, Hex(0x6A6862), .42f));
            foreach (var building in place.Buildings) Fill(canvas, paint, building.Area, Hex(0x8A8478));
        }
        foreach (var house in record.Towns.SelectMany(town => town.Houses)) Fill(canvas, paint, house.Area, Hex(0x7C766C));
        foreach (var rails in region.Rails.Values) Rails(canvas, paint, rails);
        return new(surface.Snapshot());
    }

    /// Large facets, a little lighter and darker.
    static void Land(SKCanvas canvas, SKPaint paint, Vector3 land, float metres)
    {
        var chance = new Random(7);
        float cell = metres / facets;
        var corners = new Vector2[facets + 3, facets + 3];
        for (int x = 0; x < facets + 3; x++)
            for (int z = 0; z < facets + 3; z++)
                corners[x, z] = new Vector2(x - 1 + .7f * chance.NextSingle(), z - 1 + .7f * chance.NextSingle()) * cell - new Vector2(metres / 2);
        paint.IsAntialias = false;
        for (int x = 0; x < facets + 2; x++)
            for (int z = 0; z < facets + 2; z++)
            {
                Vector2 a = corners[x, z], b = corners[x + 1, z], c = corners[x + 1, z + 1], d = corners[x, z + 1];
                Fill(canvas, paint, [a, b, c], land * (.93f + .14f * chance.NextSingle()));
                Fill(canvas, paint, [a, c, d], land * (.93f + .14f * chance.NextSingle()));
            }
        paint.IsAntialias = true;
    }

    static void Wood(SKCanvas canvas, SKPaint paint, Wood wood, Vector3 colour)
    {
        Fill(canvas, paint, wood.Area, colour);
        var area = new Area(wood.Area);
        var chance = new Random(wood.Id.Length + wood.Area.Length);
        float apart = wood.Density == "closed" ? 24 : 40;
        for (double x = area.MinX; x < area.MaxX; x += apart)
            for (double z = area.MinZ; z < area.MaxZ; z += apart)
            {
                double at = x + apart * chance.NextDouble(), along = z + apart * chance.NextDouble();
                float radius = 4 + 5 * chance.NextSingle();
                if (area.Contains(at, along)) Fill(canvas, paint, Crown(new((float)at, (float)along), radius), colour * .8f);
            }
    }

    /// A tree from above has six corners.
    static Vector2[] Crown(Vector2 middle, float radius) =>
        [.. Enumerable.Range(0, 6).Select(i => middle + Bearing.Forward(i * MathF.PI / 3) * radius)];

    static void Water(SKCanvas canvas, SKPaint paint, Water water, Vector3 colour)
    {
        if (water.Area != null) Fill(canvas, paint, water.Area, colour);
        if (water.Line != null) Stroke(canvas, paint, [.. water.Line.Select(point => point.At.Plan())], (float)water.Width, colour);
    }

    static void Rails(SKCanvas canvas, SKPaint paint, Curve rails)
    {
        Vector2[] line = [.. MapPage.Stations(rails).Select(s => rails.At(s).Position.Plan())];
        Stroke(canvas, paint, line, 9, Hex(0x1B2320));
        paint.PathEffect = SKPathEffect.CreateDash([14, 14], 0);
        Stroke(canvas, paint, line, 5, Hex(0x8C867A));
        paint.PathEffect = null;
    }

    static void Fill(SKCanvas canvas, SKPaint paint, Point[] area, Vector3 colour) => Fill(canvas, paint, [.. area.Select(point => point.At.Plan())], colour);

    static void Fill(SKCanvas canvas, SKPaint paint, Vector2[] area, Vector3 colour)
    {
        using var path = Path(area, true);
        paint.Color = Ink(colour);
        canvas.DrawPath(path, paint);
    }

    static void Stroke(SKCanvas canvas, SKPaint paint, Vector2[] line, float width, Vector3 colour)
    {
        using var path = Path(line, false);
        (paint.Color, paint.Style, paint.StrokeWidth, paint.StrokeCap, paint.StrokeJoin) = (Ink(colour), SKPaintStyle.Stroke, width, SKStrokeCap.Butt, SKStrokeJoin.Round);
        canvas.DrawPath(path, paint);
        paint.Style = SKPaintStyle.Fill;
    }

    static SKPath Path(Vector2[] points, bool isClosed)
    {
        using var builder = new SKPathBuilder();
        builder.AddPoly([.. points.Select(point => new SKPoint(point.X, point.Y))], isClosed);
        return builder.Detach();
    }

    static SKColor Ink(Vector3 colour) => new(Byte(colour.X), Byte(colour.Y), Byte(colour.Z));
    static byte Byte(float value) => (byte)(Math.Clamp(value, 0, 1) * 255 + .5f);
}
