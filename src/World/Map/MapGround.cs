using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;
using System.Threading.Tasks;
using SkiaSharp;

namespace Roadmirth.World;

/// The ground of a region as maps show it: dark facets from above, water, trees and roofs. Roads, names and routes are
/// drawn over it by the map. North is up, the whole region fills the picture.
public static class MapGround
{
    /// Pixels of each side.
    public const int Size = 1024;
    const double facet = 34;
    static readonly ConcurrentDictionary<string, Lazy<Task<Picture>>> painted = new();
    static readonly Vector3 water = Hex(0x2C4E62), dark = Hex(0x2B2A2E);

    /// At once where it is stored, else after some seconds in the background.
    public static Task<Picture> Of(RegionRecord region) => painted.GetOrAdd(region.Id, _ => new(() => Task.Run(() => Stored(region) ?? Paint(region)))).Value;

    // ---- Stored ahead ----

    static string Folder => Content.File("pictures/maps");

    /// The name tells from what it was painted: a picture of yesterday's roads is never shown.
    static string FileOf(RegionRecord region)
    {
        var record = Encoding.UTF8.GetBytes(File.ReadAllText(Content.File($"regions/{region.Id}.json")).ReplaceLineEndings("\n"));
        return Path.Combine(Folder, $"{region.Id}-{Convert.ToHexStringLower(SHA256.HashData(record))[..12]}.webp");
    }

    static Picture? Stored(RegionRecord region)
    {
        var file = FileOf(region);
        return File.Exists(file) && SKBitmap.Decode(file) is { } picture ? new(SKImage.FromBitmap(picture)) : null;
    }

    /// For all regions, after something has moved there.
    public static void StoreAll()
    {
        if (Directory.Exists(Folder)) Directory.Delete(Folder, recursive: true);
        Directory.CreateDirectory(Folder);
        foreach (var region in RegionRecord.All)
        {
            using var file = File.Create(FileOf(region));
            Paint(region).Image!.Encode(SKEncodedImageFormat.Webp, 88).SaveTo(file);
        }
    }

    static Picture Paint(RegionRecord record)
    {
        var region = new Layout(record);
        var ground = new GroundShape(region, new GroundField(region), Mouth.All(region));
        var cover = new GroundCover(region, ground);
        using var surface = SKSurface.Create(new SKImageInfo(Size, Size));
        Facets(surface.Canvas, region, ground, cover);
        Trees(surface.Canvas, region, ground, cover);
        using var roof = new SKPaint { IsAntialias = true };
        foreach (var house in record.Towns.SelectMany(town => town.Houses)) Fill(house.Area, HouseStyle.Roof(house.Roof) * .8f);
        foreach (var building in region.Places.SelectMany(place => place.Buildings)) Fill(building.Area, Hex(0x8C8A86));
        return new(surface.Snapshot());

        void Fill(Point[] area, Vector3 colour)
        {
            roof.Color = Shade(colour);
            using var path = new SKPathBuilder();
            path.AddPoly([.. area.Select(p => Place(region, p.X, p.Z))]);
            using var outline = path.Detach();
            surface.Canvas.DrawPath(outline, roof);
        }
    }

    static SKPoint Place(Layout region, double x, double z) => new((float)((x + region.Half) / (2 * region.Half) * Size), (float)((region.Half - z) / (2 * region.Half) * Size));
    static SKColor Shade(Vector3 colour) => new((byte)(Math.Clamp(colour.X, 0, 1) * 255), (byte)(Math.Clamp(colour.Y, 0, 1) * 255), (byte)(Math.Clamp(colour.Z, 0, 1) * 255));

    static void Facets(SKCanvas canvas, Layout region, GroundShape ground, GroundCover cover)
    {
        var sun = Vector3.Normalize(new(-.6f, .7f, .5f));
        int count = (int)(2 * region.Half / facet) + 2;
        var corners = new List<SKPoint>();
        var colours = new List<SKColor>();
        Vector3 At(int i, int j) => ground.On(i * facet - region.Half + (Noise.Dice(i, j, 51) - .5) * facet * .7, j * facet - region.Half + (Noise.Dice(i, j, 52) - .5) * facet * .7);
        for (int j = -1; j < count; j++)
            for (int i = -1; i < count; i++)
            {
                var (a, b, c, d) = (At(i, j), At(i + 1, j), At(i, j + 1), At(i + 1, j + 1));
                if ((i + j & 1) == 0) { Facet(a, b, d); Facet(a, d, c); }
                else { Facet(a, b, c); Facet(b, d, c); }
            }
        using var paint = new SKPaint { Color = SKColors.White };
        canvas.DrawVertices(SKVertexMode.Triangles, [.. corners], [.. colours], paint);

        void Facet(Vector3 a, Vector3 b, Vector3 c)
        {
            var (middle, normal) = ((a + b + c) / 3, Vector3.Normalize(Vector3.Cross(b - a, c - a)));
            if (normal.Y < 0) normal = -normal;
            float light = .62f + .75f * (Vector3.Dot(normal, sun) - sun.Y) + .08f * Noise.Dice((int)middle.X, (int)middle.Z, 5);
            var colour = ground.FromWater(middle.X, middle.Z) < 0 ? water * (.92f + .16f * Noise.Dice((int)middle.X, (int)middle.Z, 6)) : Mix(cover.Colour(middle, normal), dark, .30) * light;
            foreach (var p in (ReadOnlySpan<Vector3>)[a, b, c])
            {
                corners.Add(Place(region, p.X, p.Z));
                colours.Add(Shade(colour));
            }
        }
    }

    static void Trees(SKCanvas canvas, Layout region, GroundShape ground, GroundCover cover)
    {
        using var paint = new SKPaint { IsAntialias = true };
        const double apart = 21;
        for (double z = -region.Half; z < region.Half; z += apart)
            for (double x = -region.Half; x < region.Half; x += apart)
            {
                var (i, j) = ((int)x, (int)z);
                double px = x + (Noise.Dice(i, j, 61) - .5) * apart, pz = z + (Noise.Dice(i, j, 62) - .5) * apart;
                if (cover.WoodAt(px, pz) is not { } wood || Noise.Dice(i, j, 63) > (wood.Density is "closed" or "row" ? .8f : .2f) || ground.FromPavement(px, pz) < 6 || ground.FromWater(px, pz) < 2) continue;
                var colour = Hex(World.Trees.Get(World.Trees.In(wood.Trees, Noise.Dice(i, j, 64))).Far);
                var at = Place(region, px, pz);
                paint.Color = Shade(colour * .38f);
                canvas.DrawCircle(at.X + .8f, at.Y + 1, 2.7f, paint);
                paint.Color = Shade(colour * .62f);
                canvas.DrawCircle(at, 2.5f, paint);
            }
    }
}
