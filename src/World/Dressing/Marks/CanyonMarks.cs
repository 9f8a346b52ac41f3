/*
 * Builds a gas flare, a row of steel columns, a rock needle and a neon sign with an arrow. Meshes
 * are built around the landmark's own origin, while halos and sparks get foot added because they
 * are placed in the world. Columns and ColumnLight share apart, storey and FirstPlatform: the
 * light finds a column from a point's x alone, so spacing and numbering must change in both
 * together. What glows is drawn between setting Shine to 1 and back to 0.
 */
using static Roadmirth.World.Landmarks;

namespace Roadmirth.World;

/// What one steers by in Redrock Canyon.
static class CanyonMarks
{
    static readonly Vector3 rock = Hex(0xB4573A), pale = Hex(0xDB8F60), silver = Hex(0xC9CDCC);

    /// Layers of pale and red, as they were laid down.
    static Vector3 Banded(Vector3 at, float chance) => Mix(rock, pale, .15 + .6 * Smooth(.2, .9, .5 + .5 * MathF.Sin(at.Y * .55f))) * (.90f + .16f * chance);

    /// <summary>
    /// Three thin guys run from 16 metres out to .7 of the height. The flame is two cones leaning
    /// the same way, a long narrow one and a short broad one, with halo and sparks a little above
    /// the pipe's end.
    /// </summary>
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

    /// <summary>
    /// The remainder is taken before the sum, so platforms start between 3.5 and 10.5 and
    /// neighbours don't line up: columns 0 to 3 begin at 3.5, 6.2, 8.9 and 4.6.
    /// </summary>
    static float FirstPlatform(int column) => 3.5f + column * 2.7f % storey;

    /// Lamps on a platform light the steel above it, which darkens towards the next one. At: seen from the foot of the columns.
    public static float ColumnLight(Vector3 at) =>
        at.Y - FirstPlatform((int)MathF.Round(at.X / apart) + 3) is > 0 and var above ? .80f - .78f * (above % storey / storey) : .25f;

    public static void Columns(Pieces pieces, MeshBuilder m, float tall, Vector3 foot)
    {
        for (int i = 0; i < 7; i++)
        {
            // ColumnLight undoes this x by rounding at.X / apart and adding 3. That holds while a
            // column is less than half of apart from its axis.
            float high = tall * (.5f + .5f * Noise.Dice(i, 2, 6)), r = Column(i), x = (i - 3) * apart, z = (i % 3 - 1) * 5, low = -1;
            var steel = silver * (.66f + .24f * Noise.Dice(i, 4, 6));
            for (float y = FirstPlatform(i); y < high - 1; y += storey)
            {
                // The column is cut at each platform, .02 below and above it. ColumnLight jumps
                // there from about .02 to .80, and the cut puts corners on both sides of that jump
                // instead of smearing it over a storey.
                m.Tube(new(x, low, z), new(x, y - .02f, z), r, r, 8, steel, false);
                m.Tube(new(x, y, z), new(x, y + .16f, z), r + 1, r + 1, 8, Slate);
                low = y + .02f;
                // The angle depends on column and height, so lamps don't sit above each other. At
                // r + .9 they are just inside the platform's rim.
                var (sin, cos) = MathF.SinCos(i * 2.1f + y);
                pieces.Halos.Add(new(foot + new Vector3(x + cos * (r + .9f), y + 1.2f, z + sin * (r + .9f)), 2.2f, 2.2f, new(1, .74f, .40f), .55f, true) { Lamp = LampGroup.Sign });
                pieces.Halos.Add(new(foot + new Vector3(x, y + 1.6f, z), 8, 5, new(1, .62f, .28f), .25f, true) { Lamp = LampGroup.Sign });
            }
            // The rest above the last platform, or the whole column if it is too low to have one.
            // Columns 0, 3 and 6 are half the colour of rock.
            m.Tube(new(x, low, z), new(x, high, z), r, r, 8, i % 3 == 0 ? Vector3.Lerp(steel, rock, .5f) : steel, false);
            m.Tube(new(x, high, z), new(x, high + r, z), r, .1f, 8, steel * .9f);
        }
    }

    /// Of banded rock, broad at its foot.
    public static void Needle(MeshBuilder m, float tall, int seed, bool isNear) =>
        new RockTower(seed, Banded).Build(m, Vector3.Zero, tall, tall * .125f, 7, isNear ? 9 : 7, isNear);

    public static void NeonArrow(Pieces pieces, MeshBuilder m, float tall, Vector3 foot)
    {
        Vector3 neon = Hex(0x36E5E0), pink = Hex(0xFF5FA0);
        foreach (int s in (ReadOnlySpan<int>)[-1, 1]) m.Tube(new(s * 2.4f, -1, 0), new(s * 2.4f, tall * .8f, 0), .2f, .2f, 6, Slate);
        float middle = tall * .62f;
        m.Box(new(0, middle, 0), new(9.6f, 3.4f, .5f), Hex(0x3A2233), true);
        m.Shine = 1;
        // The corners of the board, which is 9.6 by 3.4, so the pink tube follows its edge. The
        // remainder in the index closes the loop.
        Span<Vector3> frame = [new(-4.8f, -1.7f, 0), new(4.8f, -1.7f, 0), new(4.8f, 1.7f, 0), new(-4.8f, 1.7f, 0)];
        for (int i = 0; i < frame.Length; i++)
            m.Tube(frame[i] + Vector3.UnitY * middle, frame[(i + 1) % frame.Length] + Vector3.UnitY * middle, .16f, .16f, 5, pink);
        // Corners in order around the outline: the shaft is 2 high and the head runs from 1.2 to
        // -3.2, both around -1. Edges are picked by index below, so moving a corner in this list
        // changes which ones are left out.
        Span<Vector3> arrow = [new(-3.4f, 0, 0), new(2.2f, 0, 0), new(2.2f, 1.2f, 0), new(5.2f, -1.0f, 0), new(2.2f, -3.2f, 0), new(2.2f, -2.0f, 0), new(-3.4f, -2.0f, 0)];
        for (int i = 0; i < arrow.Length; i++)
        {
            if (i is 2 or 3) continue; // its tip hangs there by itself, on a loose wire: see Fixtures
            m.Tube(new Vector3(0, tall * .96f, .35f) + arrow[i], new Vector3(0, tall * .96f, .35f) + arrow[(i + 1) % arrow.Length], .2f, .2f, 5, neon);
        }
        m.Shine = 0;
        // Written once for each side, .05 before the board's face at .25.
        foreach (int s in (ReadOnlySpan<int>)[-1, 1]) Letters.Write(m, "Trading post", new(0, middle, s * .3f), new(0, 0, s), 1.5f, Lit, 8.6f, 1);
        pieces.Halos.Add(new(foot + new Vector3(1, tall * .9f, 0), 14, 14, new(.2f, .9f, .88f), .10f, true) { Lamp = LampGroup.Sign });
    }
}
