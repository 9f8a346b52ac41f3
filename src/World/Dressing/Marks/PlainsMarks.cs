/*
 * Draws the grain elevator, its lettering, a water tower and a silo, each around its own foot and
 * starting below y = 0 so that uneven ground shows no gap. The elevator alone has a fixed size:
 * Landmarks scales its pose, and Name must get that same pose. The other two take their height as
 * a parameter and keep their width.
 */
using static Roadmirth.World.Landmarks;

namespace Roadmirth.World;

/// What one steers by on Goldacre Plains.
static class PlainsMarks
{
    static readonly Vector3 red = Hex(0xB23A2A), teal = Hex(0x3F8F8C), iron = Hex(0x6E777A);

    /// Metres: the elevator is drawn so high, and grows evenly from there.
    public const float Elevated = 48;

    /// A white tower.
    public static void Elevator(MeshBuilder m)
    {
        const float tall = Elevated;
        // From 2 m below ground to .72 of the height; the narrower tower in the next line rises
        // through it to the full height.
        m.Box(new(0, tall * .36f - 1, 0), new(26, tall * .72f + 2, 11), White);
        m.Box(new(0, tall * .5f - 1, 0), new(11, tall + 2, 9), White * .98f);
        for (int i = 0; i < 10; i++)
        {
            // Two rows of five round bins, 5.3 m apart and 5 m thick, one row along each long
            // wall.
            var foot = new Vector3(-10.6f + i % 5 * 5.3f, -1, i < 5 ? 5.6f : -5.6f);
            m.Tube(foot, foot with { Y = tall * .70f }, 2.5f, 2.5f, 10, White * .97f);
        }
        foreach (int s in (ReadOnlySpan<int>)[-1, 1])
        {
            m.Face(new(s, 1.5f, 0), red, new(0, tall + 3, -5), new(0, tall + 3, 5), new(s * 6, tall, 5), new(s * 6, tall, -5));
            m.Face(new(0, 0, s), White, new(0, tall + 3, s * 4.5f), new(-6, tall, s * 4.5f), new(6, tall, s * 4.5f));
            // These sit at 36 m, just above the main block's top at 34.56, so they are on the
            // tower.
            for (int i = -1; i < 2; i++) Arch(m, new(0, 0, s), Vector3.UnitX, new(i * 3.3f, tall * .75f, s * 4.56f), .7f, 2.6f);
            for (int i = 0; i < 3; i++) Arch(m, new(s, 0, 0), Vector3.UnitZ, new(s * 13.06f, tall * (.24f + .11f * i), 0), .8f, 2.8f);
        }
        // where lorries tip their grain
        var pose = m.Pose;
        // The shift stands in front of the old pose, so it is scaled along with the elevator. The
        // pose is put back below, since the caller goes on using it for Name.
        m.Pose = Matrix4x4.CreateTranslation(-17, 0, 0) * pose;
        PlainHouse.Build(m, new(9, 6, 10), 3.4f, White, red);
        m.Face(-Vector3.UnitX, teal, new(-4.56f, 0, -2.6f), new(-4.56f, 0, 2.6f), new(-4.56f, 5, 2.6f), new(-4.56f, 5, -2.6f));
        m.Pose = pose;
    }

    /// The town's name on each side of the elevator. Fine strokes would flicker from afar, and from farther away whole letters: there a red band is left.
    public static void Name(Pieces pieces, Matrix4x4 pose)
    {
        // Three versions of the same words, shown up to 240 m, up to 450 m and beyond.
        MeshBuilder near = pieces.Mesh(), bold = pieces.Mesh(hair: .42f), band = pieces.Mesh(hair: 1);
        foreach (var m in (ReadOnlySpan<MeshBuilder>)[near, bold, band])
        {
            m.Pose = pose;
            foreach (int s in (ReadOnlySpan<int>)[-1, 1])
            {
                // The walls at 13 and 4.5 m are those of the block and the tower in Elevator.
                Write(new(s * 13, Elevated * .62f, 0), new(s, 0, 0), 2.1f);
                Write(new(0, Elevated * .86f, s * 4.5f), new(0, 0, s), 2.4f);
            }
            // The far versions stand .3 m off the wall instead of .06, as depth is coarser at a
            // distance. Red letters on a red board leave the plain band.
            void Write(Vector3 wall, Vector3 towards, float high) => Letters.Write(m, "Goldacre", wall + towards * (m == near ? .06f : .3f), towards, high, red, 10, board: m == band ? red : null);
        }
        pieces.Add(Engine.Ground.Solid, [near, bold, band], [240, 450, float.MaxValue]);
    }

    /// A teal ball on six legs.
    public static void WaterTower(MeshBuilder m, float tall)
    {
        // The ball's middle lies one radius below the top. Being flattened to .92 it ends .45 m
        // short of tall, and the white cap covers that.
        float r = 5.6f, middle = tall - r;
        for (int i = 0; i < 6; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 6);
            var (sin2, cos2) = MathF.SinCos((i + 1) * MathF.Tau / 6);
            // Legs end 1.5 m below the ball's middle and 4.6 m out, which is inside the ball, so
            // their ends are hidden.
            m.Tube(new(cos * 6, -1, sin * 6), new(cos * 4.6f, middle - 1.5f, sin * 4.6f), .3f, .26f, 5, iron);
            m.Tube(new(cos * 5.5f, middle * .45f, sin * 5.5f), new(cos2 * 5.5f, middle * .45f, sin2 * 5.5f), .14f, .14f, 4, iron);
            m.Tube(new(cos * 6, 0, sin * 6), new(cos2 * 5.5f, middle * .45f, sin2 * 5.5f), .07f, .07f, 3, iron, false);
        }
        m.Tube(new(0, -1, 0), new(0, middle - 4, 0), .7f, .7f, 8, teal);
        m.Blob(new(0, middle, 0), new(r, r * .92f, r), teal * 1.1f, teal * .8f, 0, 1, true);
        m.Tube(new(0, middle - .4f, 0), new(0, middle + .1f, 0), r + .6f, r + .6f, 14, White);
        m.Tube(new(0, tall - 1, 0), new(0, tall + .8f, 0), 1.6f, .2f, 8, White);
    }

    public static void RedSilo(MeshBuilder m, float tall)
    {
        m.Tube(new(0, -1, 0), new(0, tall * .86f, 0), 4.2f, 4.2f, 14, red, false);
        // Hoops .06 m proud of the wall, every 2.4 m from 2 m up: a silo 20 m tall gets seven, the
        // last at 16.4.
        for (float y = 2; y < tall * .86f; y += 2.4f) m.Tube(new(0, y, 0), new(0, y + .14f, 0), 4.26f, 4.26f, 14, red * .8f, false);
        m.Tube(new(0, tall * .86f, 0), new(0, tall, 0), 4.5f, .8f, 14, White);
    }
}
