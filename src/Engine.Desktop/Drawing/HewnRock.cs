using System.Runtime.CompilerServices;
using System.Threading.Tasks;

namespace Roadmirth.Engine.Desktop;

/// A picture of hewn rock that repeats without a seam: blocks with flat sides, of which one sees the foremost.
/// First and second channel: how far a side leans to the right and up; third: how bright it is, from dark cracks to worn edges;
/// fourth: which of several stones a block is of.
static class HewnRock
{
    public const int Size = 1024;
    const int sides = 6, part = 16, parts = Size / part;
    /// Shares of the picture.
    const float crack = .0042f, edge = .0028f;

    /// A plane: how steeply it rises, and how high it stands at the middle of its block.
    readonly record struct Side(Vector2 Slope, float Height)
    {
        public float At(Vector2 on) => Height + Vector2.Dot(Slope, on);
    }

    readonly record struct Block(Vector2 Middle, float Tone, float Kind, Side[] Sides)
    {
        /// Blocks go on beyond the seam.
        public Vector2 To(Vector2 at) => at - Middle is var on ? on - new Vector2(MathF.Round(on.X), MathF.Round(on.Y)) : default;

        public float Height(Vector2 at)
        {
            float lowest = float.MaxValue;
            var on = To(at);
            foreach (var side in Sides) lowest = Math.Min(lowest, side.At(on));
            return lowest;
        }
    }

    /// Taller than wide, with a broad face and chamfers around it.
    static Block Hew(Random dice, Vector2 middle, float length)
    {
        float Dice(float least, float most) => least + (most - least) * dice.NextSingle();
        float turn = Dice(-.3f, .3f), wide = length * Dice(.4f, .7f), high = Dice(.10f, .16f) * length + Dice(0, .012f);
        var all = new Side[sides + 1];
        all[sides] = new(new(Dice(-.22f, .22f), Dice(-.12f, .12f)), high);
        for (int k = 0; k < sides; k++)
        {
            var (sin, cos) = MathF.SinCos(turn + (k + Dice(-.3f, .3f)) * MathF.Tau / sides);
            float steep = Dice(.25f, 1.1f), away = new Vector2(sin * wide, cos * length).Length() / 2 * Dice(.45f, .9f);
            all[k] = new(new Vector2(sin, cos) * -steep, high + steep * away);
        }
        return new(middle, Dice(0, 1), Dice(0, 1), all);
    }

    static IEnumerable<Block> Blocks()
    {
        var dice = new Random(11);
        foreach (var (across, up, length) in ((int, int, float)[])[(6, 4, .36f), (8, 6, .17f)])
            for (int k = 0; k < across * up; k++)
            {
                Vector2 place = new(k % across + .5f * (k / across % 2) + .6f * dice.NextSingle(), k / across + .7f * dice.NextSingle());
                yield return Hew(dice, place / new Vector2(across, up), length * (.75f + .5f * dice.NextSingle()));
            }
    }

    public static byte[] Picture()
    {
        Block[] blocks = [.. Blocks()];
        var picture = new byte[Size * Size * 4];
        Parallel.For(0, parts * parts, Crew.Same, k =>
        {
            const float steepest = 1.1f, reach = .75f / parts * steepest; // how much higher a block may stand at a part's corner than in its middle
            Vector2 corner = new(k % parts * part, k / parts * part), middle = (corner + new Vector2(part / 2)) / Size;
            float[] heights = [.. blocks.Select(block => block.Height(middle))];
            float least = heights.Max() - 2 * reach - 2 * crack * steepest;
            Block[] near = [.. blocks.Where((_, i) => heights[i] > least)];
            for (int i = 0; i < part * part; i++)
            {
                Vector2 at = corner + new Vector2(i % part, i / part);
                Paint(picture.AsSpan((int)(at.Y * Size + at.X) * 4, 4), near, (at + new Vector2(.5f)) / Size);
            }
        });
        return Soft(picture);
    }

    /// Each texel is a mean of four, or edges would be stairs up close.
    static byte[] Soft(byte[] sharp)
    {
        var soft = new byte[sharp.Length];
        Parallel.For(0, Size, Crew.Same, y =>
        {
            int row = y * Size * 4, next = (y + 1) % Size * Size * 4;
            for (int x = 0, beside = 4; x < Size * 4; x++, beside = (beside + 1) % (Size * 4))
                soft[row + x] = (byte)((sharp[row + x] + sharp[row + beside] + sharp[next + x] + sharp[next + beside] + 2) / 4);
        });
        return soft;
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static void Paint(Span<byte> texel, Block[] near, Vector2 at)
    {
        float top = float.MinValue, behind = top, toEdge = 0, tone = 0, kind = 0;
        Vector2 slope = default, below = default;
        foreach (var block in near)
        {
            var on = block.To(at);
            float lowest = float.MaxValue, next = lowest;
            Vector2 lean = default, beside = default;
            foreach (var side in block.Sides)
            {
                float high = side.At(on);
                if (high < lowest) (next, lowest, beside, lean) = (lowest, high, lean, side.Slope);
                else if (high < next) (next, beside) = (high, side.Slope);
            }
            if (lowest > top) (behind, below, top, toEdge, slope, tone, kind) = (top, slope, lowest, (next - lowest) / Vector2.Distance(lean, beside), lean, block.Tone, block.Kind);
            else if (lowest > behind) (behind, below) = (lowest, lean);
        }
        // a line that never ends would make a paved yard of it
        float found = Ease.Smooth(Math.Clamp((Grain.At(at.X, at.Y, 7, 91) - .34f) * 4, 0, 1));
        float open = found * Math.Clamp(1 - (top - behind) / (crack * (Vector2.Distance(slope, below) + .1f)), 0, 1), worn = Math.Clamp(1 - toEdge / edge, 0, 1) * (1 - open);
        slope /= 1 + slope.Length();
        (texel[0], texel[1], texel[2], texel[3]) = (Byte(.5f - .8f * slope.X), Byte(.5f - .8f * slope.Y), Byte(.42f + .16f * tone + .2f * worn - .4f * open), Byte(kind));
    }

    static byte Byte(float share) => (byte)(Math.Clamp(share, 0, 1) * 255 + .5f);
}
