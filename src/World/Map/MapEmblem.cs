using SkiaSharp;

namespace Roadmirth.World;

/// The small picture of a landmark on maps, many times as large as the landmark: so many metres for a square of 100 units, with its
/// foot at 50, 96. Each part is a colour and an outline, as SVG writes it. A region's name before a landmark's keeps it from others.
[Content("map-emblems.json")]
public sealed record MapEmblem(string[] Landmarks, [Within(50, 500)] double Metres, string[] Parts) : IChecked
{
    static readonly Lazy<Dictionary<string, MapEmblem>> byLandmark =
        new(() => Content.All<MapEmblem>().Values.SelectMany(static emblem => emblem.Landmarks.Select(name => (name, emblem))).ToDictionary());

    /// Of a landmark or a set piece, if maps show it.
    static MapEmblem? Of(RegionRecord region, string what) => byLandmark.Value.GetValueOrDefault($"{region.Id} {what}") ?? byLandmark.Value.GetValueOrDefault(what);

    /// Of all that the region's map shows.
    internal static IEnumerable<(Vector2 At, MapEmblem Emblem)> In(RegionRecord region) =>
        from one in region.Landmarks.Select(static one => (one.Id, one.X, one.Z)).Concat(region.SetPieces.Select(static one => (Id: one.Kind, one.X, one.Z)))
        let emblem = Of(region, one.Id) where emblem != null select (new Vector2((float)one.X, (float)one.Z), emblem);

    /// Of what one thinks of at this place.
    internal static MapEmblem? Near(RegionRecord region, Vector2 place)
    {
        const float near = 700;
        return In(region).Where(one => Vector2.Distance(one.At, place) < near).OrderBy(one => Vector2.Distance(one.At, place)).FirstOrDefault().Emblem;
    }

    internal IEnumerable<(Vector3 Colour, SKPath Outline)> Shapes => Parts.Select(static part => (Hex(part[..7]), SKPath.ParseSvgPathData(part[8..])));

    public IEnumerable<string> Faults() => Parts.Where(static part => part.Length < 9 || SKPath.ParseSvgPathData(part[8..]) == null).Select(static part => $"no outline can be read in '{part}'");
}
