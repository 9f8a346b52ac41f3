using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;
using System.Threading.Tasks;
using SkiaSharp;

namespace Roadmirth.World;

/// The ground as maps show it: dark facets from above, water, trees and roofs. Roads, names and routes are drawn over it by
/// the map. North is up. There is a picture of each region, and a coarse one of the whole country with the land around it.
public static class MapGround
{
    /// Pixels of each side of a region's picture.
    public const int Size = 1024;
    /// The country's picture has its middle in the middle of all regions.
    public const float CountryMetresPerPixel = 8;
    static readonly Vector2 country = new(14_400, 10_400);
    const string whole = "Country";
    static readonly ConcurrentDictionary<string, Lazy<Task<Picture>>> painted = new();
    /// A hundred megabytes, and needed only while something is painted.
    static readonly WeakReference<MapLand?> land = new(null);

    static MapLand Land
    {
        get
        {
            lock (land)
            {
                if (!land.TryGetTarget(out var known)) land.SetTarget(known = new());
                return known;
            }
        }
    }

    /// At once where it is stored, else after some seconds in the background.
    public static Task<Picture> Of(RegionRecord region) => painted.TryGetValue(region.Id, out var known) ? known.Value : Begin(region);
    public static Task<Picture> Country => painted.TryGetValue(whole, out var known) ? known.Value : Begin(whole, RegionRecord.All, PaintCountry);

    static Task<Picture> Begin(RegionRecord region) => Begin(region.Id, [region], () => Paint(region));
    static Task<Picture> Begin(string name, IEnumerable<RegionRecord> regions, Func<Picture> paint) => painted.GetOrAdd(name, _ => new(() => Task.Run(() =>
    {
        var picture = Picture.Unpacked(FileOf(name, regions)) ?? paint();
        picture.Forget();
        return picture;
    }))).Value;

    // ---- Stored ahead ----

    static string Folder => Content.File("pictures/maps");

    /// The name tells from what it was painted: a picture of yesterday's roads is never shown.
    static string FileOf(string name, IEnumerable<RegionRecord> regions)
    {
        var records = string.Concat(regions.Select(static region => File.ReadAllText(Content.File($"regions/{region.Id}.json")).ReplaceLineEndings("\n")));
        return Path.Combine(Folder, $"{name}-{Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(records)))[..12]}.webp");
    }

    /// Whether nothing has moved in any region since; else each start paints for seconds.
    public static bool IsStored => File.Exists(FileOf(whole, RegionRecord.All)) && RegionRecord.All.All(static region => File.Exists(FileOf(region.Id, [region])));

    /// After something has moved in a region.
    public static void StoreAll()
    {
        if (Directory.Exists(Folder)) Directory.Delete(Folder, recursive: true);
        Directory.CreateDirectory(Folder);
        foreach (var region in RegionRecord.All) Store(FileOf(region.Id, [region]), Paint(region));
        Store(FileOf(whole, RegionRecord.All), PaintCountry());
    }

    static void Store(string name, Picture picture)
    {
        using var file = File.Create(name);
        picture.Image!.Encode(SKEncodedImageFormat.Webp, 88).SaveTo(file);
    }

    // ---- Painting ----

    static Picture PaintCountry()
    {
        using var surface = SKSurface.Create(new SKImageInfo((int)(country.X / CountryMetresPerPixel), (int)(country.Y / CountryMetresPerPixel)));
        Land.Paint(surface.Canvas, -country / 2, country, CountryMetresPerPixel);
        return new(surface.Snapshot());
    }

    static Picture Paint(RegionRecord region)
    {
        var land = Land;
        float metres = (float)region.SizeMetres, pixels = Size / metres;
        using var surface = SKSurface.Create(new SKImageInfo(Size, Size));
        land.Paint(surface.Canvas, region.Placement.WorldPosition.At.Plan() - new Vector2(metres / 2), new(metres), 1 / pixels);
        using var roof = new SKPaint { IsAntialias = true };
        foreach (var (area, colour) in land.Roofs(region))
        {
            using var path = new SKPathBuilder();
            path.AddPoly([.. area.Select(p => new SKPoint((float)(p.X + metres / 2) * pixels, (float)(metres / 2 - p.Z) * pixels))]);
            using var outline = path.Detach();
            roof.Color = MapLand.Shade(colour);
            surface.Canvas.DrawPath(outline, roof);
        }
        return new(surface.Snapshot());
    }
}
