using System.Threading.Tasks;
using Roadmirth.Simulation;
using Roadmirth.World;
using SkiaSharp;

namespace Roadmirth.Game.Navigation;

/// The land around the mapped country, so that the map has no end: what lies at its rim goes on, darker and darker.
public sealed class MapSurroundings(MapView map) : Drawn
{
    const float metresPerPixel = 8, wide = 14_400, high = 8_400, facet = 48, fades = 2600;
    /// Pixels of the regions' pictures that count as one.
    const int fewer = 16;
    static readonly Lazy<Task<Picture>> painted = new(() => Task.Run(Paint));

    /// Starts to paint it, and the regions, in the background.
    public static Task<Picture> Ground => painted.Value;

    protected override void Draw(Pen pen)
    {
        if (Ground is not { IsCompletedSuccessfully: true, Result: var ground }) return;
        var middle = map.Under(new Vector2(Place.Width, Place.Height) / 2);
        pen.Window(ground, new(0, 0, Place.Width, Place.Height), new((middle.X + wide / 2) / metresPerPixel, (high / 2 - middle.Y) / metresPerPixel), map.Zoom * metresPerPixel);
    }

    static Picture Paint()
    {
        var grounds = Task.WhenAll(WorldMap.Pages.Select(page => MapGround.Of(page.Record))).Result;
        var pages = WorldMap.Pages.Select((page, i) => (Page: page, Ground: Small(grounds[i]))).ToList();
        var chance = new Chance(11);
        int columns = (int)(wide / facet) + 2, rows = (int)(high / facet) + 2;
        var corners = new Vector2[columns + 1, rows + 1];
        for (int i = 0; i <= columns; i++)
            for (int j = 0; j <= rows; j++) corners[i, j] = new Vector2(i - 1 + chance.Between(0, .7f), j - 1 + chance.Between(0, .7f)) * facet - new Vector2(wide, high) / 2;
        var (places, colours) = (new List<SKPoint>(), new List<SKColor>());
        for (int i = 0; i < columns; i++)
            for (int j = 0; j < rows; j++)
            {
                Fill(corners[i, j], corners[i + 1, j], corners[i + 1, j + 1]);
                Fill(corners[i, j], corners[i + 1, j + 1], corners[i, j + 1]);
            }
        foreach (var (_, ground) in pages) ground.Dispose();
        using var surface = SKSurface.Create(new SKImageInfo((int)(wide / metresPerPixel), (int)(high / metresPerPixel)));
        using var paint = new SKPaint { Color = SKColors.White };
        surface.Canvas.DrawVertices(SKVertexMode.Triangles, [.. places], [.. colours], paint);
        return new(surface.Snapshot());

        void Fill(Vector2 a, Vector2 b, Vector2 c)
        {
            var colour = Colour((a + b + c) / 3, chance.Between(.92f, 1.06f));
            foreach (var corner in (ReadOnlySpan<Vector2>)[a, b, c])
            {
                places.Add(On(corner));
                colours.Add(colour);
            }
        }

        SKColor Colour(Vector2 at, float light)
        {
            var (page, ground) = pages.MinBy(one => Vector2.Distance(Nearest(one.Page, at), at));
            var rim = Nearest(page, at);
            float away = Vector2.Distance(rim, at);
            var pixel = page.ToPixels(rim + new Vector2(chance.Between(-90, 90), chance.Between(-90, 90))) / fewer;
            var seen = ground.GetPixel(Math.Clamp((int)pixel.X, 0, ground.Width - 1), Math.Clamp(ground.Height - (int)pixel.Y, 0, ground.Height - 1));
            light *= 1 - .6f * Math.Clamp(away / fades, 0, 1);
            return new((byte)Math.Min(255, seen.Red * light), (byte)Math.Min(255, seen.Green * light), (byte)Math.Min(255, seen.Blue * light));
        }
    }

    /// Single trees don't colour a whole facet.
    static SKBitmap Small(Picture ground)
    {
        var small = new SKBitmap(ground.Width / fewer, ground.Height / fewer);
        using var canvas = new SKCanvas(small);
        canvas.DrawImage(ground.Image, new SKRect(0, 0, small.Width, small.Height), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        return small;
    }

    static Vector2 Nearest(MapPage page, Vector2 at) => Vector2.Clamp(at, page.Corner, page.Corner + new Vector2(page.Metres));
    static SKPoint On(Vector2 at) => new((at.X + wide / 2) / metresPerPixel, (high / 2 - at.Y) / metresPerPixel);
}
