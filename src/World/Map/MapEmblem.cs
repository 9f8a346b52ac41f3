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
    internal static MapEmblem? Of(RegionRecord region, string what) => byLandmark.Value.GetValueOrDefault($"{region.Id} {what}") ?? byLandmark.Value.GetValueOrDefault(what);

    internal IEnumerable<(Vector3 Colour, SKPath Outline)> Shapes => Parts.Select(static part => (Hex(part[..7]), SKPath.ParseSvgPathData(part[8..])));

    public IEnumerable<string> Faults() => Parts.Where(static part => part.Length < 9 || SKPath.ParseSvgPathData(part[8..]) == null).Select(static part => $"no outline can be read in '{part}'");
}
