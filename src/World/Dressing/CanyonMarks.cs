using static Roadmirth.World.Landmarks;

namespace Roadmirth.World;

/// What one steers by in Redrock Canyon.
static class CanyonMarks
{
    static readonly Vector3 rock = Hex(0xB4573A), pale = Hex(0xDB8F60), silver = Hex(0xC9CDCC), concrete = Hex(0xB3AA9C), timber = Hex(0xD98A3A);

    /// Layers of pale and red, as they were laid down.
    static Vector3 Banded(Vector3 at, float chance) => Mix(rock, pale, .15 + .6 * Smooth(.2, .9, .5 + .5 * MathF.Sin(at.Y * .55f))) * (.90f + .16f * chance);

    public static void Flare(Pieces pieces, MeshBuilder m, float tall, Vector3 foot)
    {
        m.Tube(new(0, -1, 0), new(0, tall, 0), 1.1f, .6f, 8, silver);
        for (int i = 0; i < 3; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 3);
            m.Tube(new(cos * 16, 0, sin * 16), new(0, tall * .7f, 0), .06f, .06f, 3, Slate, false);
        }
        m.Shine = 1;
        m.Tube(new(0, tall, 0), new(1.6f, tall + 7, 1), 1.1f, .1f, 7, Hex(0xFFB040));
        m.Tube(new(0, tall, 0), new(.6f, tall + 4, .4f), 1.5f, .1f, 7, Hex(0xFF7A2E));
        m.Shine = 0;
        pieces.Halos.Add(new(foot + Vector3.UnitY * (tall + 3), 11, 11, new(1, .55f, .16f), .9f, true) { Lamp = LampGroup.Sign });
        ValleyMarks.Sparks(pieces, foot + Vector3.UnitY * (tall + 4), 24, new(1, .6f, .2f));
    }

    /// How thick each is.
    public static float Column(int number) => 1.2f + .9f * Noise.Dice(number, 3, 6);

    /// Metres from one column to the next, and from platform to platform.
    const float apart = 6.2f, storey = 7;

    static float FirstPlatform(int column) => 3.5f + column * 2.7f % storey;

    /// Lamps on a platform light the steel above it, which darkens towards the next one. At: seen from the foot of the columns.
    public static float ColumnLight(Vector3 at) =>
        at.Y - FirstPlatform((int)MathF.Round(at.X / apart) + 3) is > 0 and var above ? .80f - .78f * (above % storey / storey) : .25f;

    public static void Columns(Pieces pieces, MeshBuilder m, float tall, Vector3 foot)
    {
        for (int i = 0; i < 7; i++)
        {
            float high = tall * (.5f + .5f * Noise.Dice(i, 2, 6)), r = Column(i), x = (i - 3) * apart, z = (i % 3 - 1) * 5, low = -1;
            var steel = silver * (.66f + .24f * Noise.Dice(i, 4, 6));
            for (float y = FirstPlatform(i); y < high - 1; y += storey)
            {
                m.Tube(new(x, low, z), new(x, y - .02f, z), r, r, 8, steel, false);
                m.Tube(new(x, y, z), new(x, y + .16f, z), r + 1, r + 1, 8, Slate);
                low = y + .02f;
                var (sin, cos) = MathF.SinCos(i * 2.1f + y);
                pieces.Halos.Add(new(foot + new Vector3(x + cos * (r + .9f), y + 1.2f, z + sin * (r + .9f)), 2.2f, 2.2f, new(1, .74f, .40f), .55f, true) { Lamp = LampGroup.Sign });
                pieces.Halos.Add(new(foot + new Vector3(x, y + 1.6f, z), 8, 5, new(1, .62f, .28f), .25f, true) { Lamp = LampGroup.Sign });
            }
            m.Tube(new(x, low, z), new(x, high, z), r, r, 8, i % 3 == 0 ? Vector3.Lerp(steel, rock, .5f) : steel, false);
            m.Tube(new(x, high, z), new(x, high + r, z), r, .1f, 8, steel * .9f);
        }
    }

    /// Of banded rock, broad at its foot.
    public static void Needle(MeshBuilder m, float tall, int seed, bool isNear) =>
        new RockTower(seed, Banded).Build(m, Vector3.Zero, tall, tall * .125f, 7, isNear ? 9 : 7, isNear);

    /// Half-built concrete across the gorge, with a gap for the road. From nearby one sees how it was poured, and the boards of the next layer.
    public static void Dam(MeshBuilder m, Layout region, GroundShape ground, Landmark mark, bool isNear)
    {
        const float wide = 7, foot = -12, deep = 7, slim = 3, layer = 5.5f, boards = 2.6f, stripes = 1.3f; // metres, from the road's height on
        var curve = region.Roads.Values.MinBy(c => c.Nearest(mark.X, mark.Z).Distance)!;
        var at = curve.At(curve.Nearest(mark.X, mark.Z).S);
        m.Pose = Matrix4x4.Identity;
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            for (int k = 0; k < 12; k++)
            {
                float near = 9 + k * wide, far = near + wide, top = (float)mark.Height * (.45f + .5f * Noise.Dice(k / 2, side, 8));
                if (ground.Height(P(near, 0, 0).X, P(near, 0, 0).Z) > at.Position.Y + top) break;
                var own = concrete * (.94f + .03f * (k % 3));
                foreach (int face in (ReadOnlySpan<int>)[-1, 1])
                {
                    Pour(at.Ahead * face, own, y => P(near, face * Deep(y), y), y => P(far, face * Deep(y), y));
                    if (!isNear || k % 4 > 1) continue;
                    float low = top - boards * .6f, high = top + boards * .4f, before = face * (Deep(low) + .25f);
                    m.Wall(at.Ahead * face, timber * .8f, timber, P(near + .2f, before, low), P(far - .2f, before, low), P(far - .2f, before, high), P(near + .2f, before, high));
                    m.Wall(at.Ahead * -face, timber * .6f, timber * .7f, P(near + .2f, before, low), P(far - .2f, before, low), P(far - .2f, before, high), P(near + .2f, before, high));
                }
                m.Face(Vector3.UnitY, concrete, P(near, -Deep(top), top), P(far, -Deep(top), top), P(far, Deep(top), top), P(near, Deep(top), top));
                if (k == 0) Pour(at.Right * -side, own * .95f, y => P(near, -Deep(y), y), y => P(near, Deep(y), y));
                else m.Face(at.Right * -side, concrete * .9f, P(near, -deep, foot), P(near, deep, foot), P(near, Deep(top), top), P(near, -Deep(top), top));
                m.Face(at.Right * side, concrete * .9f, P(far, -deep, foot), P(far, deep, foot), P(far, Deep(top), top), P(far, -Deep(top), top));
                for (int rod = 0; rod < 4; rod++) m.Tube(P(near + 1 + rod * 1.6f, 0, top), P(near + 1 + rod * 1.6f, 0, top + 2.2f), .06f, .06f, 3, rock, false);
                if (isNear && k == 0) Warn();

                Vector3 P(float o, float along, float y) => at.Beside(side * o, y) + at.Ahead * along;
                float Deep(float y) => float.Lerp(deep, slim, (y - foot) / ((float)mark.Height - foot));

                /// Each layer is damp at its foot.
                void Pour(Vector3 towards, Vector3 colour, Func<float, Vector3> from, Func<float, Vector3> to)
                {
                    int layers = isNear ? (int)MathF.Ceiling((top - foot) / layer) : 1;
                    for (int i = 0; i < layers; i++)
                    {
                        float low = float.Lerp(foot, top, (float)i / layers), high = float.Lerp(foot, top, (i + 1f) / layers);
                        m.Wall(towards, colour * (isNear ? .74f : .95f), colour * (isNear ? 1.04f + .06f * Noise.Dice(i, k, 9) : 1), from(low), to(low), to(high), from(high));
                    }
                }

                /// Whoever drives through sees how narrow it is.
                void Warn()
                {
                    const int count = 8;
                    for (int i = 0; i < count; i++)
                    {
                        float from = float.Lerp(-Deep(0), Deep(0), (float)i / count), to = float.Lerp(-Deep(0), Deep(0), (i + 1f) / count);
                        m.Face(at.Right * -side, i % 2 == 0 ? Gold : Slate * .5f, P(near - .06f, from, .5f), P(near - .06f, to, .5f), P(near - .06f, to, .5f + stripes), P(near - .06f, from, .5f + stripes));
                    }
                }
            }
    }

    public static void NeonArrow(Pieces pieces, MeshBuilder m, float tall, Vector3 foot)
    {
        Vector3 neon = Hex(0x36E5E0), pink = Hex(0xFF5FA0);
        foreach (int s in (ReadOnlySpan<int>)[-1, 1]) m.Tube(new(s * 2.4f, -1, 0), new(s * 2.4f, tall * .8f, 0), .2f, .2f, 6, Slate);
        float middle = tall * .62f;
        m.Box(new(0, middle, 0), new(9.6f, 3.4f, .5f), Hex(0x3A2233), true);
        m.Shine = 1;
        Span<Vector3> frame = [new(-4.8f, -1.7f, 0), new(4.8f, -1.7f, 0), new(4.8f, 1.7f, 0), new(-4.8f, 1.7f, 0)];
        for (int i = 0; i < frame.Length; i++)
            m.Tube(frame[i] + Vector3.UnitY * middle, frame[(i + 1) % frame.Length] + Vector3.UnitY * middle, .16f, .16f, 5, pink);
        Span<Vector3> arrow = [new(-3.4f, 0, 0), new(2.2f, 0, 0), new(2.2f, 1.2f, 0), new(5.2f, -1.0f, 0), new(2.2f, -3.2f, 0), new(2.2f, -2.0f, 0), new(-3.4f, -2.0f, 0)];
        for (int i = 0; i < arrow.Length; i++)
        {
            if (i is 2 or 3) continue; // its tip hangs there by itself, on a loose wire: see Fixtures
            m.Tube(new Vector3(0, tall * .96f, .35f) + arrow[i], new Vector3(0, tall * .96f, .35f) + arrow[(i + 1) % arrow.Length], .2f, .2f, 5, neon);
        }
        m.Shine = 0;
        foreach (int s in (ReadOnlySpan<int>)[-1, 1]) Letters.Write(m, "Trading post", new(0, middle, s * .3f), new(0, 0, s), 1.5f, Lit, 8.6f, 1);
        pieces.Halos.Add(new(foot + new Vector3(1, tall * .9f, 0), 14, 14, new(.2f, .9f, .88f), .10f, true) { Lamp = LampGroup.Sign });
    }
}
