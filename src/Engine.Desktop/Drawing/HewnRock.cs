using System.Runtime.CompilerServices;
using System.Threading.Tasks;
using static Roadmirth.Engine.Shares;

namespace Roadmirth.Engine.Desktop;

/// A picture of hewn rock that repeats without a seam: planes taller than wide, most of them nearly even, with soft edges between them.
/// First and second channel: how far a plane leans to the right and up; third: how bright it is, most of all along worn edges;
/// fourth: which of several stones it is of.
static class HewnRock
{
    public const int Size = 512;
    const int part = 16, parts = Size / part;
    /// Of the whole picture: how broad an edge is.
    const float edge = .007f;

    /// Weight: how much farther than others it reaches.
    readonly record struct Plane(Vector2 Middle, Vector2 Along, float Weight, Vector2 Lean, float Tone, float Kind)
    {
        /// Planes go on beyond the seam.
        public float Away(Vector2 at)
        {
            const float tall = 2.6f;
            var on = at - Middle;
            on -= new Vector2(MathF.Round(on.X), MathF.Round(on.Y));
            Vector2 turned = new(on.X * Along.Y - on.Y * Along.X, Vector2.Dot(on, Along) / tall);
            return turned.Length() - Weight;
        }
    }

    static IEnumerable<Plane> Planes()
    {
        const int across = 7, up = 3;
        var dice = new Random(11);
        float Dice(float least, float most) => least + (most - least) * dice.NextSingle();
        for (int k = 0; k < across * up; k++)
        {
            var (sin, cos) = MathF.SinCos(Dice(-.35f, .35f));
            Vector2 place = new(k % across + .5f * (k / across % 2) + Dice(0, .8f), k / across + Dice(0, .9f));
            float steep = Dice(0, 1), turn = Dice(0, MathF.Tau);
            yield return new(place / new Vector2(across, up), new(sin, cos), Dice(0, .05f), new Vector2(MathF.Cos(turn), .6f * MathF.Sin(turn)) * (.12f + .5f * steep * steep), Dice(0, 1), Dice(0, 1));
        }
    }

    public static byte[] Picture()
    {
        Plane[] planes = [.. Planes()];
        var picture = new byte[Size * Size * 4];
        Parallel.For(0, parts * parts, Crew.Same, k =>
        {
            const float reach = 1.5f * part / Size; // a part's corner is less than half of it away from its middle
            Vector2 corner = new(k % parts * part, k / parts * part), middle = (corner + new Vector2(part / 2)) / Size;
            float[] away = [.. planes.Select(plane => plane.Away(middle))];
            float most = away.Min() + reach + edge;
            Plane[] near = [.. planes.Where((_, i) => away[i] <= most)];
            for (int i = 0; i < part * part; i++)
            {
                Vector2 at = corner + new Vector2(i % part, i / part);
                Paint(picture.AsSpan((int)(at.Y * Size + at.X) * 4, 4), near, (at + new Vector2(.5f)) / Size);
            }
        });
        return picture;
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static void Paint(Span<byte> texel, Plane[] near, Vector2 at)
    {
        float least = float.MaxValue, second = least;
        Plane here = default, next = default;
        foreach (var plane in near)
        {
            float away = plane.Away(at);
            if (away < least) (second, next, least, here) = (least, here, away, plane);
            else if (away < second) (second, next) = (away, plane);
        }
        float soft = .5f - .5f * Ease.Smooth(Math.Min((second - least) / edge, 1)), worn = 2.5f * soft * soft * Math.Clamp(Vector2.Dot(here.Lean - next.Lean, at - here.Middle), 0, 1);
        var lean = Vector2.Lerp(here.Lean, next.Lean, soft);
        (texel[0], texel[1], texel[2], texel[3]) = (Byte(.5f + .8f * lean.X), Byte(.5f + .8f * lean.Y), Byte(.5f + .10f * (float.Lerp(here.Tone, next.Tone, soft) - .5f) + worn), Byte(float.Lerp(here.Kind, next.Kind, soft)));
    }
}
