using System.Threading.Tasks;
using SkiaSharp;
using static Roadmirth.Engine.Shares;

namespace Roadmirth.World;

/// The colours of the ground as one picture seen from above. Facets alone would saw the rims of fields into teeth.
/// Behind a designer's cliff the ground is hollow: it is painted as the hill that one sees there.
/// Where it lets the facets through (steep rock, snow) they keep their own colour.
static class GroundMap
{
    const int size = 1536;

    public static unsafe SKBitmap Paint(Layout region, GroundShape ground, GroundCover cover)
    {
        var picture = new SKBitmap(new SKImageInfo(size, size, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        var bytes = (byte*)picture.GetPixels();
        double half = region.Half, step = 2 * half / size;
        Parallel.For(0, size, Crew.OfRegion, j =>
        {
            for (int i = 0; i < size; i++)
            {
                double x = (i + .5) * step - half, z = (j + .5) * step - half;
                var p = new Vector3((float)x, ground.Hill(x, z), (float)z);
                var normal = ground.HillNormal(x, z, 2);
                var c = cover.Colour(p, normal);
                int at = (j * size + i) * 4;
                (bytes[at], bytes[at + 1], bytes[at + 2]) = (Byte(c.X), Byte(c.Y), Byte(c.Z));
                float bare = cover.IsBank(x, z) ? 0 : cover.Bare(normal.Y, .90, .80);
                bytes[at + 3] = Byte((1 - bare) * (region.Record.Ground.SnowFrom > 0 ? Smooth(200, 180, p.Y) : 1));
            }
        });
        return picture;
    }

    /// With the colours of what blooms there, and the shade of all that stands on it.
    public static Picture Finish(SKBitmap picture, double half, Pieces all, MeshFile? file)
    {
        GroundBloom.Paint(picture, half, all);
        GroundShade.Paint(picture, half, all);
        return new(picture, file);
    }
}
