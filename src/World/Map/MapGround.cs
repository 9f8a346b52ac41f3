using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;
using System.Threading.Tasks;
using SkiaSharp;

namespace Roadmirth.World;

/// The ground as maps show it: painted land with its water, woods, mountains and landmarks. Roads, names and routes are drawn
/// over it by the map. North is up. There is a picture of each region, a plain one for maps that turn, on which nothing stands
/// upright, and a coarse one of the whole country with the land around it.
public static class MapGround
{
    /// Pixels of each side of a region's picture.
    const int size = 1536, plainSize = 1024;
    /// The country's picture has its middle in the middle of all regions.
    public const float CountryMetresPerPixel = 7;
    public static readonly Vector2 CountryMetres = new(14_400, 10_400);
    const string whole = "Country", plain = "Plain"; // what the files' names begin and go on with
    static readonly ConcurrentDictionary<(string Name, string Kind), Lazy<Task<Picture>>> painted = new();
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
    public static Task<Picture> Of(RegionRecord region) => painted.TryGetValue((region.Id, ""), out var known) ? known.Value : Begin(region, "");
    public static Task<Picture> PlainOf(RegionRecord region) => painted.TryGetValue((region.Id, plain), out var known) ? known.Value : Begin(region, plain);
    public static Task<Picture> Country => painted.TryGetValue((whole, ""), out var known) ? known.Value : Begin(whole, "", RegionRecord.All, PaintCountry);

    static Task<Picture> Begin(RegionRecord region, string kind) => Begin(region.Id, kind, [region], () => Paint(region, kind));
    static Task<Picture> Begin(string name, string kind, IEnumerable<RegionRecord> regions, Func<Picture> paint) => painted.GetOrAdd((name, kind), _ => new(() => Task.Run(() =>
    {
        var picture = Picture.Unpacked(FileOf(name + kind, regions)) ?? paint();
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
    public static bool IsStored => File.Exists(FileOf(whole, RegionRecord.All)) && RegionRecord.All.All(static region => kinds.All(kind => File.Exists(FileOf(region.Id + kind, [region]))));
    static readonly string[] kinds = ["", plain];

    /// After something has moved in a region.
    public static void StoreAll()
    {
        if (Directory.Exists(Folder)) Directory.Delete(Folder, recursive: true);
        Directory.CreateDirectory(Folder);
        foreach (var region in RegionRecord.All) foreach (string kind in kinds) Store(FileOf(region.Id + kind, [region]), Paint(region, kind));
        Store(FileOf(whole, RegionRecord.All), PaintCountry());
    }

    static void Store(string name, Picture picture)
    {
        using var file = File.Create(name);
        picture.Image!.Encode(SKEncodedImageFormat.Webp, 88).SaveTo(file);
    }

    // ---- Painting ----

    static Picture PaintCountry() => new(MapPainter.Paint(Land, -CountryMetres / 2, CountryMetres, CountryMetresPerPixel));

    static Picture Paint(RegionRecord region, string kind)
    {
        float metres = (float)region.SizeMetres;
        return new(MapPainter.Paint(Land, region.Placement.WorldPosition.At.Plan() - new Vector2(metres / 2), new(metres), metres / (kind == plain ? plainSize : size), isPlain: kind == plain));
    }
}
