using System.Threading.Tasks;
using SkiaSharp;

namespace Roadmirth.World;

/// What years, weather and lorries leave on a region's asphalt, as one picture that repeats along all its roads. The card
/// shrinks it with the distance, so that seams fade before they could flicker. Half grey leaves a road as it is; a texel is
/// longer than wide, because drivers see roads that way.
static class RoadWear
{
    /// Metres that the picture shows.
    public const float Wide = 10, Long = 128;
    /// How much of it shows on asphalt, on painted lines, on a yard's concrete, on a pavement's flags, and on the gravel beside a road: the shader knows them apart by it.
    public const float Asphalt = 1, Lines = .5f, Concrete = .75f, Flags = .2f, Verge = .06f;
    const int width = 512, height = 2048;
    /// How bright asphalt is where no wheels roll, next to their tracks. Shaders: road.frag.glsl.
    const float Rough = .87f;
    /// All of a road is so much darker: such faint tracks would leave it too pale.
    const float Even = .94f;
    /// Metres from the road's middle to a lane's, and from there to the wheels.
    const float lane = 1.875f, wheel = .875f;
    static readonly Vector3 cool = new(.97f, .99f, 1.04f), warm = new(1.03f, 1.01f, .98f);
    static readonly float[] tracks = [-lane - wheel, -lane + wheel, lane - wheel, lane + wheel];

    /// Columns count metres from the middle of a road ten metres wide. Elsewhere lanes keep their width, unless there is much more room.
    public static double Offset(double column, double half)
    {
        double inner = half < 4 ? half * .74 : Math.Max(3.7, half - 1.3), beyond = Math.Abs(column) - 3.7;
        return Math.Sign(column) * (beyond <= 0 ? Math.Abs(column) / 3.7 * inner : inner + beyond / 1.3 * (half - inner));
    }

    /// The column of a place so far from the middle.
    public static double Column(double offset, double half)
    {
        double inner = Offset(3.7, half), beyond = Math.Abs(offset) - inner;
        return beyond <= 0 ? offset / inner * 3.7 : Math.Sign(offset) * (3.7 + beyond / (half - inner) * 1.3);
    }

    /// What a corner of a mesh remembers: column and metres along the road, both from −1 to 1. First: where its mesh begins.
    public static Vector2 Place(double column, double s, double first) =>
        new((float)Math.Clamp(column / Wide * 2, -1, 1), (float)((s - Math.Floor(first / Long) * Long - 126) / 127));

    public static Picture Paint(RegionRecord region, MeshFile? file)
    {
        var (tint, wear) = region.Id switch
        {
            "WorldRegion2" => (new Vector3(1.20f, 1.23f, 1.28f), (Action<WearBrush>)Salt),
            "WorldRegion3" => (new(1.21f, 1.22f, 1.24f), Plains),
            "WorldRegion4" => (new(1.36f, 1.25f, 1.14f), Desert),
            _ => (new(1.19f, 1.21f, 1.25f), Frost),
        };
        var picture = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Opaque));
        Grit(picture, tint * Even);
        using (var canvas = new SKCanvas(picture))
            foreach (float shift in (ReadOnlySpan<float>)[-1, 0, 1]) // what crosses an end goes on at the other
            {
                canvas.SetMatrix(SKMatrix.CreateScaleTranslation(width / Wide, height / Long, width / 2, shift * height));
                wear(new(canvas, region.Ground));
            }
        return new(Rolled(picture), file);
    }

    /// The last channel holds where wheels have polished the stones: the rest is darker, most of all where oil drips between them. Asphalt
    /// alone shows it: yards and lines take the other channels.
    static unsafe SKBitmap Rolled(SKBitmap picture)
    {
        var rolled = new SKBitmap(picture.Info.WithAlphaType(SKAlphaType.Unpremul));
        uint* from = (uint*)picture.GetPixels(), to = (uint*)rolled.GetPixels();
        Parallel.For(0, height, Crew.Same, j =>
        {
            for (int i = 0; i < width; i++)
            {
                float x = (i + .5f) * Wide / width - Wide / 2, middle = Math.Abs(Math.Abs(x) - lane);
                float often = .84f + .16f * MathF.Sin(j * 3 * MathF.Tau / height + MathF.Sign(x)); // it was laid anew here and there
                float left = Rough + (1 - Rough) * often * Smooth(.62, .16, Math.Abs(middle - wheel)) - .04f * Smooth(.55, .05, middle);
                left = float.Lerp(left, 1, Smooth(4.2, 4.8, Math.Abs(x))); // what lies beside the road has come in there
                to[j * width + i] = from[j * width + i] & 0xffffff | (uint)(255 * left) << 24;
            }
        });
        picture.Dispose();
        return rolled;
    }

    /// Stones in the tar, and broad strokes of tone as sun and rain leave them; smoother and warmer where wheels roll.
    static unsafe void Grit(SKBitmap picture, Vector3 tint)
    {
        var bytes = (byte*)picture.GetPixels();
        Parallel.For(0, height, Crew.Same, j =>
        {
            float s = j * Long / height, late = Smooth(Long - 12, Long, s);
            for (int i = 0; i < width; i++)
            {
                float x = (i + .5f) * Wide / width - Wide / 2, smooth = 0;
                foreach (float track in tracks) smooth = Math.Max(smooth, 1 - Math.Abs(x - track) / .55f);
                float blotch = float.Lerp(Blotch(x, s), Blotch(x, s - Long), late), stone = Noise.Dice(i, j, 3) - .5f;
                var c = tint * 128 * (1 + .05f * blotch + stone * (.05f - .04f * smooth)) * Vector3.Lerp(cool, warm, Smooth(0, 1, smooth));
                int at = (j * width + i) * 4;
                (bytes[at], bytes[at + 1], bytes[at + 2], bytes[at + 3]) = ((byte)c.X, (byte)c.Y, (byte)c.Z, 255);
            }
        });

        static float Blotch(float x, float s) => 2 * Smooth(.42, .58, Noise.Layers(x * .45, s * .09, 2, 5)) - 1;
    }

    /// Mountains: whatever the frost breaks up is laid anew, and leaves gather at its rims.
    static void Frost(WearBrush brush)
    {
        brush.Lanes(-.07f, .04f);
        brush.Along(.25f);
        brush.Rims(.45f);
        brush.Leaves(5200, 0xC98A2E, 0xA5522A, 0xD9B24A);
    }

    /// The coast: salt has bleached it, and whoever laid a pipe left a strip across.
    static void Salt(WearBrush brush)
    {
        brush.Lanes(-.06f, .04f);
        brush.Along(.25f);
        brush.Patch(0, 41, 12, 1.1f, -.10f);
        brush.Rims(.35f);
        brush.Leaves(3600, 0xD98A9C, 0xC9A088, 0xB8563F);
    }

    /// The plains: long seams, and joints that wheels count.
    static void Plains(WearBrush brush)
    {
        brush.Lanes(-.06f, .04f);
        for (float s = 4; s < Long; s += 16) brush.Across(s);
        brush.Along(.25f);
        brush.Rims(.4f);
        brush.Leaves(2600, 0xDDBE62, 0xC98A2E, 0xC9A860);
    }

    /// The canyon: bleached by the sun, with sand that the wind carries over the road.
    static void Desert(WearBrush brush)
    {
        brush.Lanes(-.06f, .04f);
        for (int i = 0; i < 26; i++) brush.Drift(i % 2 * 2 - 1, brush.Between(0, Long), brush.Between(6, 16), brush.Between(.8f, 2.2f));
        brush.Rims(.5f);
    }
}
