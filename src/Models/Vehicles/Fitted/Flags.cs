namespace Roadmirth.Models;

/// Flags for a bonnet, by their number. The first four belong to the regions.
public static class Flags
{
    const float area = .105f, staff = .62f; // square metres, metres

    /// Width over height; what it shows reads the same from both sides.
    public readonly record struct Design(string Name, float Aspect, bool Reads, uint Ground, (uint, Vector2[])[] Shapes);

    public static IReadOnlyList<Design> All { get; } =
    [
        new("pinewater", 1.5f, false, 0x2F6B4F, [(0xF2E8D2, Tree(.5f, .12f, .52f, .80f)), (0x2F6B4F, Tree(.5f, .22f, .34f, .58f)), (0xE8B84A, Disc(.82f, .76f, .075f, 1.5f))]),
        new("saltmere", 1.5f, false, 0x24506E, [(0xF4F1E8, Waves(.12f)), (0x8CC7CF, Waves(.30f)), (0xF4F1E8, Gull(.52f, .66f))]),
        new("goldacre", 1.5f, false, 0xE3A93A, [(0x7A4A24, Flat.Rect(0, 0, 1, .20f)), (0xF8EBC8, Ear(.32f)), (0xF8EBC8, Ear(.50f)), (0xF8EBC8, Ear(.68f))]),
        new("redrock", 1.5f, false, 0xF0C98C, [(0xB24A2C, [new(0, 0), new(1, 0), new(1, .34f), new(.86f, .34f), new(.80f, .62f), new(.58f, .62f), new(.52f, .30f), new(.38f, .30f), new(.33f, .50f), new(.16f, .50f), new(.10f, .24f), new(0, .24f)]), (0xD9663A, Disc(.42f, .78f, .085f, 1.5f))]),
        new("star", 1.5f, false, 0x2E3350, [(0xF2C14E, Star(.5f, .5f, .36f, 5, 1.5f))]),
        new("chequers", 1.5f, false, 0xF4F1EA, Chequers()),
        new("anchor", 1.5f, false, 0xF4F1EA, [(0x24506E, Anchor())]),
        new("sunrise", 1.5f, false, 0xE8743B, Rays()),
        new("heart", 1.5f, false, 0xF6E7C8, [(0xC8402F, Heart())]),
        new("bolt", 1.6f, true, 0x2B2B31, [(0xF2C434, [new(.56f, .95f), new(.26f, .44f), new(.47f, .48f), new(.40f, .05f), new(.74f, .60f), new(.52f, .56f)])]),
        new("stripes", 1.5f, false, 0xF4E3C1, [(0xC8402F, Flat.Rect(0, .82f, 1, 1)), (0xC8402F, Flat.Rect(0, .46f, 1, .64f)), (0xC8402F, Flat.Rect(0, .10f, 1, .28f))]),
        new("wheel", 1.3f, false, 0x3F7A6B, [(0xF4E3C1, Disc(.5f, .5f, .37f, 1.3f)), (0x3F7A6B, Disc(.5f, .5f, .28f, 1.3f)), (0xF4E3C1, Star(.5f, .5f, .27f, 6, 1.3f))]),
    ];

    static readonly ClothCut?[] cuts = new ClothCut?[All.Count];

    /// With its staff. Its foot is as far below the object as Foot says.
    public static ClothCut Get(int design)
    {
        var of = All[design];
        return cuts[design] ??= new(MathF.Sqrt(of.Aspect * area), MathF.Sqrt(area / of.Aspect), of.Ground, of.Shapes, of.Reads, staff);
    }

    /// From the foot of its staff up to the flag's upper corner.
    public const float Foot = staff - .03f;

    // ---- Shapes, 0 to 1 both ways ----

    static Vector2[] Tree(float x, float low, float wide, float high)
    {
        float w = wide / 2;
        return [new(x - .025f, low), new(x + .025f, low), new(x + .025f, low + high * .14f), new(x + w, low + high * .14f), new(x + w * .45f, low + high * .42f), new(x + w * .72f, low + high * .42f), new(x + w * .28f, low + high * .70f),
            new(x + w * .46f, low + high * .70f), new(x, low + high), new(x - w * .46f, low + high * .70f), new(x - w * .28f, low + high * .70f), new(x - w * .72f, low + high * .42f), new(x - w * .45f, low + high * .42f), new(x - w, low + high * .14f), new(x - .025f, low + high * .14f)];
    }

    static Vector2[] Disc(float x, float y, float radius, float aspect) =>
        [.. Enumerable.Range(0, 14).Select(i => i * MathF.Tau / 14).Select(a => new Vector2(x + MathF.Cos(a) * radius / aspect * 1.5f, y + MathF.Sin(a) * radius * 1.5f))];

    static Vector2[] Star(float x, float y, float radius, int points, float aspect) =>
        [.. Enumerable.Range(0, points * 2).Select(i => (Angle: MathF.PI / 2 + i * MathF.PI / points, R: i % 2 == 0 ? radius : radius * .42f)).Select(p => new Vector2(x + MathF.Cos(p.Angle) * p.R / aspect * 1.2f, y + MathF.Sin(p.Angle) * p.R * 1.2f))];

    static Vector2[] Waves(float low)
    {
        var crest = Enumerable.Range(0, 17).Select(i => new Vector2(i / 16f, low + .055f + .045f * MathF.Sin(i * MathF.PI / 4))).ToArray();
        return [.. crest, .. crest.Reverse().Select(p => p - new Vector2(0, .085f))];
    }

    static Vector2[] Gull(float x, float y) =>
        [new(x - .32f, y + .06f), new(x - .18f, y + .17f), new(x - .05f, y + .09f), new(x, y + .02f), new(x + .05f, y + .09f), new(x + .18f, y + .17f), new(x + .32f, y + .06f), new(x + .17f, y + .08f), new(x + .04f, y - .05f), new(x - .04f, y - .05f), new(x - .17f, y + .08f)];

    static Vector2[] Ear(float x)
    {
        var right = Enumerable.Range(0, 4).SelectMany(i => new[] { new Vector2(x + .02f, .42f + i * .12f), new Vector2(x + .075f, .50f + i * .12f) });
        return [new(x - .012f, .24f), new(x + .012f, .24f), .. right, new(x, .95f), .. right.Reverse().Select(p => p with { X = 2 * x - p.X })];
    }

    static (uint, Vector2[])[] Chequers() => [.. Enumerable.Range(0, 24).Where(i => (i % 6 + i / 6) % 2 == 0).Select(i => (0x26272Cu, Flat.Rect(i % 6 / 6f, i / 6 / 4f, (i % 6 + 1) / 6f, (i / 6 + 1) / 4f)))];

    static (uint, Vector2[])[] Rays() => [.. Enumerable.Range(0, 6).Select(i => (0xF7C65Bu, (Vector2[])[Near(i * 2), Near(i * 2 + 1), Ray(i * 2 + 1), Ray(i * 2)])), (0xFBEFD0u, [.. Enumerable.Range(0, 11).Select(i => i * MathF.PI / 10).Select(a => new Vector2(.5f + MathF.Cos(a) * .17f, MathF.Sin(a) * .26f))])];

    static Vector2 Near(int i)
    {
        var (sin, cos) = MathF.SinCos((i + .5f) * MathF.PI / 12);
        return new(.5f + cos * .20f, .02f + sin * .30f);
    }

    static Vector2 Ray(int i)
    {
        var (sin, cos) = MathF.SinCos((i + .5f) * MathF.PI / 12);
        float reach = MathF.Min(.5f / MathF.Max(.001f, MathF.Abs(cos)), .98f / MathF.Max(.001f, sin));
        return new(.5f + cos * reach, .02f + sin * reach);
    }

    static Vector2[] Heart() => [.. Enumerable.Range(0, 22).Select(i => i * MathF.Tau / 22).Select(a =>
    {
        float sin = MathF.Sin(a), x = sin * sin * sin, y = (13 * MathF.Cos(a) - 5 * MathF.Cos(2 * a) - 2 * MathF.Cos(3 * a) - MathF.Cos(4 * a)) / 16;
        return new Vector2(.5f + x * .27f, .53f + y * .38f);
    })];

    static Vector2[] Anchor()
    {
        Vector2[] right = [new(.53f, .14f), new(.66f, .22f), new(.74f, .38f), new(.69f, .39f), new(.82f, .52f), new(.86f, .34f), new(.80f, .36f), new(.70f, .16f), new(.5f, .05f)];
        Vector2[] stem = [new(.53f, .62f), new(.64f, .62f), new(.64f, .70f), new(.53f, .70f), new(.53f, .76f), new(.57f, .84f), new(.53f, .93f)];
        var half = right.Reverse().Concat(stem).ToArray();
        return [.. half, .. half.Skip(1).Reverse().Select(p => p with { X = 1 - p.X })];
    }
}
