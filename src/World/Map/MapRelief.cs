using System.Threading.Tasks;
using SkiaSharp;
using static Roadmirth.Engine.Shares;

namespace Roadmirth.World;

/// A piece of the land in light and shade, with its water. It is worked out on a grid that is coarser than the picture: shores
/// and slopes become smooth, and stay sharp.
sealed class MapRelief
{
    const float margin = 120, tall = 1.7f;
    static readonly Vector3 sun = Vector3.Normalize(new(-.62f, .62f, .48f)), warm = Hex(0xFFE2A8), cool = new(.52f, .58f, .72f);
    static readonly Vector3 foam = Hex(0xC9E0CF), shallow = Hex(0x5FA9A6), water = Hex(0x2F7F93), deep = Hex(0x1F5673), sand = Hex(0xD8C190);

    readonly Vector2 corner;
    readonly float step;
    readonly int count;
    readonly float[] shore;
    readonly Vector3[] colours;

    public MapRelief(MapLand land, Vector2 corner, Vector2 metres, float step)
    {
        (this.corner, this.step) = (corner - new Vector2(margin), step);
        count = (int)((Math.Max(metres.X, metres.Y) + 2 * margin) / step) + 2;
        var heights = new double[count * count];
        var isWet = new bool[count * count];
        Parallel.For(0, count, j =>
        {
            for (int i = 0; i < count; i++) (heights[j * count + i], isWet[j * count + i]) = (land.Height(At(i, j)), land.IsWater(At(i, j)));
        });
        shore = Shore(isWet);
        var (fine, broad) = (GridMaths.Blur(heights, count, Math.Max(.6, 7 / step)), GridMaths.Blur(heights, count, 34 / step));
        colours = new Vector3[count * count];
        Parallel.For(0, count, j =>
        {
            for (int i = 0; i < count; i++)
            {
                var (near, far) = (Normal(fine, i, j), Normal(broad, i, j));
                float light = (Vector3.Dot(near, sun) + Vector3.Dot(far, sun)) / 2 / sun.Y - 1;
                colours[j * count + i] = Lit(Lively(land.Colour(At(i, j), Normal(fine, i, j, 1))), light);
            }
        });
    }

    Vector2 At(int i, int j) => corner + new Vector2(i, j) * step;

    Vector3 Normal(double[] heights, int i, int j, float tall = tall)
    {
        double Y(int a, int b) => heights[Math.Clamp(b, 0, count - 1) * count + Math.Clamp(a, 0, count - 1)];
        return Vector3.Normalize(new((float)(Y(i - 1, j) - Y(i + 1, j)) * tall, 2 * step, (float)(Y(i, j - 1) - Y(i, j + 1)) * tall));
    }

    /// Metres from the water's edge, less than 0 in the water. Rivers are a little wider than they are.
    float[] Shore(bool[] isWet)
    {
        var (toWater, _) = GridMaths.DistanceTo(isWet, count);
        var (toLand, _) = GridMaths.DistanceTo([.. isWet.Select(static wet => !wet)], count);
        var both = GridMaths.Blur([.. toWater.Zip(toLand, (water, land) => Math.Clamp((water > 0 ? water - .5 : .5 - land) * step, -600, 600))], count, Math.Max(.8, 5 / step));
        return [.. both.Select(static metres => (float)metres - 4)];
    }

    /// Grass and earth as one remembers them.
    static Vector3 Lively(Vector3 colour)
    {
        var grey = new Vector3(Grey(colour));
        return Vector3.Max(Vector3.Zero, grey + (colour - grey) * 1.45f) * .86f;
    }

    static Vector3 Lit(Vector3 colour, float light) => light > 0
        ? Mix(colour, warm, Math.Min(.42f, .55f * light))
        : colour * Vector3.Lerp(Vector3.One, cool, Math.Min(1, -1.5f * light));

    public unsafe SKImage Paint(Vector2 from, int width, int height, float metresPerPixel)
    {
        using var picture = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Opaque));
        var bytes = (byte*)picture.GetPixels();
        Parallel.For(0, height, row =>
        {
            for (int column = 0; column < width; column++)
            {
                var at = from + new Vector2(column + .5f, height - row - .5f) * metresPerPixel;
                var colour = Colour(at, metresPerPixel);
                int k = (row * width + column) * 4;
                (bytes[k], bytes[k + 1], bytes[k + 2], bytes[k + 3]) = (Byte(colour.X), Byte(colour.Y), Byte(colour.Z), 255);
            }
        });
        return SKImage.FromBitmap(picture);
    }

    Vector3 Colour(Vector2 at, float pixel)
    {
        var place = (at - corner) / step;
        int i = Math.Clamp((int)place.X, 0, count - 2), j = Math.Clamp((int)place.Y, 0, count - 2), k = j * count + i;
        float u = place.X - i, v = place.Y - j;
        float away = float.Lerp(float.Lerp(shore[k], shore[k + 1], u), float.Lerp(shore[k + count], shore[k + count + 1], u), v);
        var land = Vector3.Lerp(Vector3.Lerp(colours[k], colours[k + 1], u), Vector3.Lerp(colours[k + count], colours[k + count + 1], u), v);
        float edge = Math.Max(.7f, pixel * .7f);
        if (away > edge) return Mix(land, sand, .5f * Smooth(10, 2, away));
        return Mix(Water(-away, at), Mix(land, sand, .5), Smooth(-edge, edge, away));
    }

    /// Pale where one could stand, with a line of foam that follows the shore.
    static Vector3 Water(float away, Vector2 at)
    {
        float wave = 7 * (Noise.At(at.X / 55, at.Y / 55, 70) - .5f);
        var colour = Mix(Mix(shallow, water, Smooth(2, 40, away + wave)), deep, Smooth(50, 420, away + 4 * wave));
        float line = Smooth(3.5, 0, Math.Abs(away + wave - 27)) * Smooth(.35, .55, Noise.At(at.X / 70, at.Y / 70, 71));
        return Mix(colour, foam, Math.Max(.6f * Smooth(4.5, 1, away), .4f * line));
    }
}
