/*
 * Builds a cluster of clay houses as one table of boxes, all reaching back into the rock, with
 * doors, windows, ladders and lamps set against them. Build fills a near and a far mesh in one
 * pass: both get walls and openings, only the near one the small parts. Block puts a single box
 * around the same table for collisions. Both lean on the order of the rooms, and Build needs the
 * pose of the near mesh set beforehand, as its lamps are placed through it.
 */
using static Roadmirth.World.Landmarks;

namespace Roadmirth.World;

/// Old houses of clay below a red wall: those who built them climbed from roof to roof, and somebody still lights their lamps.
/// In their own space z looks away from the rock.
static class CliffDwelling
{
    /// <summary>
    /// X is the middle and Floor the underside, while Front is the z of the face. Wide and High are
    /// full sizes.
    /// </summary>
    readonly record struct Room(float X, float Floor, float Wide, float High, float Front);

    const float back = -15; // metres: in the rock, wherever that begins
    /// <summary>
    /// Rooms 0 to 2 stand on the ground, 3 and 4 on their roofs and 5 on top, each row set further
    /// back. Block takes its bounds from the first, third and last, and the window of room 2 is the
    /// dark one, so keep the order.
    /// </summary>
    static readonly Room[] rooms = [new(-6.2f, -2, 5.2f, 5.0f, -.8f), new(-1.0f, -2, 5.0f, 5.4f, 0), new(4.4f, -2, 5.6f, 4.8f, -1.4f), new(-3.8f, 2.8f, 5.4f, 2.9f, -3.2f), new(2.0f, 3.2f, 5.0f, 3.0f, -3.6f), new(-1.6f, 5.6f, 4.4f, 2.7f, -5.4f)];
    static readonly Vector3 clay = Hex(0xC98A62), dark = Hex(0x4A2A22), beam = Hex(0x6E4630);

    /// What lamps before its doors give to all of it.
    public const float Light = .42f;

    public static bool Is(Landmark mark) => mark.Id.EndsWith("Houses");

    public static void Build(Pieces pieces, MeshBuilder near, MeshBuilder far)
    {
        for (int i = 0; i < rooms.Length; i++)
        {
            var (x, floor, wide, high, front) = rooms[i];
            // The lowest rooms reach 2 below the ground to cover slopes. Their doors must still
            // start at 0.
            float top = floor + high, ground = Math.Max(floor, 0);
            var coat = clay * (.90f + .16f * Noise.Dice(i, 3, 119));
            foreach (var m in (ReadOnlySpan<MeshBuilder>)[near, far])
            {
                m.Box(new(x, floor + high / 2, (front + back) / 2), new(wide, high, front - back), coat);
                Hole(m, new(x - wide * .22f, ground, front + .02f), .9f, 1.75f, isLit: false);
                Hole(m, new(x + wide * .22f, top - 1.6f, front + .02f), .7f, .8f, isLit: i != 2);
            }
            near.Box(new(x, top + .14f, front - .14f), new(wide + .1f, .30f, .34f), coat * 1.08f); // the roof's rim
            // Five beam ends, from -.42 to .42 of the width, sticking out .45 from the wall.
            for (float s = -.42f; s < .5f; s += .21f) near.Tube(new(x + s * wide, top - .35f, front - .2f), new(x + s * wide, top - .35f, front + .45f), .08f, .08f, 5, beam);
        }
        // Each ladder ends .7 above the roof it leads to: 3.4, 6.2 and 8.3. Their ends are typed
        // in, so they have to follow when a room is moved.
        Ladder(near, new(-2.4f, 0, .7f), new(-2.4f, 4.1f, .1f));
        Ladder(near, new(.4f, 3.4f, -1.9f), new(.4f, 6.9f, -3.5f));
        Ladder(near, new(-3.0f, 5.7f, -3.8f), new(-3.0f, 9.0f, -5.3f));
        // Given in the houses' own space and brought into the world by the pose of the near mesh.
        foreach (var (x, y, z) in (ReadOnlySpan<(float, float, float)>)[(-5.0f, 2.3f, -.2f), (1.0f, 2.6f, .6f), (3.2f, 5.3f, -3.0f), (-.8f, 7.4f, -4.8f)])
            pieces.Halos.Add(new(Vector3.Transform(new(x, y, z), near.Pose), 2.2f, 2.2f, new(1, .62f, .28f), .8f, true) { Lamp = LampGroup.Sign });
    }

    public static void Block(Pieces pieces, Vector3 foot, float heading)
    {
        // From the left edge of room 0 at -8.8 to the right edge of room 2 at 7.2, which is 16
        // wide, and up to 8.3. The box then has its middle at x = -.8 and its front at z = 0,
        // where the foremost room ends.
        float low = rooms[0].Floor, wide = rooms[2].X + rooms[2].Wide / 2 - rooms[0].X + rooms[0].Wide / 2, top = rooms[^1].Floor + rooms[^1].High;
        pieces.Block(foot + Vector3.Transform(new(rooms[0].X + (wide - rooms[0].Wide) / 2, low, back / 2), Turns.Of(0, heading)), new(wide, top - low, -back), heading);
    }

    /// <summary>
    /// No opening is cut: it is a flat face just before the wall, dark or glowing. Shine goes back
    /// to 0 for whatever follows.
    /// </summary>
    static void Hole(MeshBuilder m, Vector3 foot, float wide, float high, bool isLit)
    {
        var (side, up) = (Vector3.UnitX * (wide / 2), Vector3.UnitY * high);
        m.Shine = isLit ? .8f : 0;
        m.Face(Vector3.UnitZ, isLit ? Lit * .8f : dark, foot - side, foot + side, foot + side + up, foot - side + up);
        m.Shine = 0;
    }

    static void Ladder(MeshBuilder m, Vector3 foot, Vector3 top)
    {
        const float half = .32f, rung = .42f;
        foreach (int s in (ReadOnlySpan<int>)[-1, 1]) m.Tube(foot + Vector3.UnitX * (s * half * 1.1f), top + Vector3.UnitX * (s * half * .9f), .06f, .05f, 4, beam * 1.5f);
        // Rounded down, so rungs are never closer than .42. A ladder 4.14 long gets 9 spaces of
        // .46 and 8 rungs, with none at the very ends.
        int rungs = (int)(Vector3.Distance(foot, top) / rung);
        for (int i = 1; i < rungs; i++)
        {
            var at = Vector3.Lerp(foot, top, i / (float)rungs);
            m.Tube(at - Vector3.UnitX * half, at + Vector3.UnitX * half, .035f, .035f, 3, beam * 1.5f, false);
        }
    }
}
