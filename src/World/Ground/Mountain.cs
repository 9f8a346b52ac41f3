namespace Roadmirth.World;

/// The side of a mountain that players see. It has a steep and a long shoulder; from its crest ridges come down, with gullies
/// between them that keep their snow. Nobody gets behind it.
sealed class Mountain(HorizonPaint paint, Vector2 middle, float radius, float tall, int seed, double haze = 0, bool isMirrored = false)
{
    /// Ridges and gullies in turn, from left to right: where each begins on the crest and how high, where it ends at the foot and how far
    /// that lies before the crest. Shares of the radius and the height.
    static readonly (float At, float High, float Foot, float Reach)[] crest =
    [
        (-1.20f, .06f, -1.40f, .40f), (-1.02f, .10f, -1.12f, .40f), (-.84f, .27f, -1.02f, .70f), (-.70f, .22f, -.76f, .50f), (-.55f, .42f, -.66f, .86f), (-.42f, .37f, -.46f, .55f),
        (-.29f, .63f, -.38f, .80f), (-.17f, .69f, -.20f, .60f), (0, 1, .04f, 1), (.10f, .81f, .20f, .58f), (.22f, .76f, .36f, .82f), (.33f, .55f, .46f, .55f),
        (.46f, .61f, .60f, .95f), (.60f, .40f, .70f, .55f), (.74f, .43f, .90f, .80f), (.90f, .20f, 1, .45f), (1.05f, .22f, 1.22f, .62f), (1.22f, .06f, 1.30f, .40f), (1.40f, .04f, 1.50f, .40f),
    ];
    /// On the way down: how far, how much is left of the height of a ridge, which falls in steps, and of a gully, and how far snow reaches from
    /// the gully up to the ridges.
    static readonly (float Way, float Ridge, float Gully, float Snow)[] rows =
        [(0, 1, 1, .62f), (.08f, .86f, .77f, .80f), (.18f, .76f, .59f, .50f), (.31f, .57f, .41f, .62f), (.48f, .45f, .26f, .30f), (.70f, .20f, .11f, .26f), (1, 0, 0, 0)];
    const int summit = 8;
    const float sunk = 60;
    static readonly Vector3 snow = Hex(0xF3F2EE), shaded = Hex(0xDAE1EC), air = Hex(0x93A6BC), warm = new(1.12f, 1.03f, .93f), cool = new(.68f, .74f, .86f);

    readonly Vector2 near = -Vector2.Normalize(middle) * radius;

    /// How far strong computers see each crag of a mountain.
    public const float Clear = 2000;

    /// Detail: 1 uses all rows, 2 every second.
    public void Build(Pieces pieces, int detail)
    {
        MeshBuilder broken = pieces.DarkMesh(), plain = pieces.DarkMesh();
        Build(broken, detail, 2);
        Build(plain, detail, 0);
        pieces.Add(Engine.Ground.Soil, [broken, plain], [Clear, float.MaxValue]);
    }

    /// Each face breaks into four, so many times.
    void Build(MeshBuilder land, int detail, int times)
    {
        for (int k = 0; k + 1 < crest.Length; k++)
        {
            var (ridge, gully) = k % 2 == 0 ? (k, k + 1) : (k + 1, k);
            bool isWarm = k % 2 == 0 != isMirrored;
            float top = crest[ridge].High * tall, bare = Math.Max(560, top * (isWarm ? .88f : .70f)), tongue = Math.Max(235, top * .36f);
            for (int r = 0; r + 1 < rows.Length; r += detail)
            {
                Vector3 a = At(ridge, r), b = At(ridge, r + detail), c = At(gully, r), d = At(gully, r + detail), e = Rim(a, c, r, k), f = Rim(b, d, r + detail, k);
                Face(a, b, f, bare, times);
                Face(a, f, e, bare, times);
                Face(e, f, d, tongue, times);
                Face(e, d, c, tongue, times);
            }

            // snow lies long on the one flank of a ridge and melts on the other.
            void Face(Vector3 a, Vector3 b, Vector3 c, float snowline, int left)
            {
                if (left > 0)
                {
                    Vector3 ab = Crag(a, b), bc = Crag(b, c), ca = Crag(c, a);
                    foreach (var (x, y, z) in (ReadOnlySpan<(Vector3, Vector3, Vector3)>)[(a, ab, ca), (ab, b, bc), (ca, bc, c), (ab, bc, ca)]) Face(x, y, z, snowline, left - 1);
                    return;
                }
                var at = (a + b + c) / 3;
                float chance = Noise.Dice((int)at.X, (int)at.Z, 58) - .5f;
                var colour = paint.HasSnow && at.Y + 60 * chance > snowline ? isWarm ? snow : shaded : Mix(paint.Rock, paint.Pale, .35 + .3 * chance) * (isWarm ? warm : cool);
                // woods climb its foot
                colour = Mix(paint.Colour(at, new(0, .78f, .6f)), colour, Smooth(190, 250, at.Y + 80 * chance));
                // crags overhang: their corners' order tells which side is outside
                land.Face(isWarm ? Vector3.Cross(c - a, b - a) : Vector3.Cross(b - a, c - a), Mix(colour, air, haze), a, b, c);
            }
        }
    }

    Vector3 At(int line, int row)
    {
        var (at, high, foot, reach) = crest[line];
        float way = rows[row].Way, bent = .25f * at * at, chance = Noise.Dice(line + seed * 31, row, 57) - .5f;
        if (line != summit) high *= .86f + .28f * Noise.Dice(line, seed, 56);
        float along = float.Lerp(at, foot, way) + (row == 0 ? 0 : .06f * chance), right = isMirrored ? -along : along;
        var p = middle + new Vector2(-near.Y, near.X) * right + near * (reach * way - bent);
        return new(p.X, tall * high * (line % 2 == 0 ? rows[row].Ridge : rows[row].Gully) * (1 + (row == 0 ? 0 : .10f * chance)) - sunk * way, p.Y);
    }

    /// Between two corners rock juts out or falls back: the same for both faces that meet there.
    Vector3 Crag(Vector3 a, Vector3 b)
    {
        var middle = (a + b) / 2;
        float out1 = .26f * Vector3.Distance(a, b) * (Noise.Dice((int)middle.X, (int)middle.Z, 60) - .5f);
        return middle + Vector3.Normalize(new(near.X, radius * .5f, near.Y)) * out1;
    }

    /// Where the snow in a gully ends.
    static Vector3 Rim(Vector3 ridge, Vector3 gully, int row, int line) => Vector3.Lerp(gully, ridge, rows[row].Snow * (.75f + .5f * Noise.Dice(line, row, 59)));
}
