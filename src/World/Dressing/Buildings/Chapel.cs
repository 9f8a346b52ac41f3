/*
 * Builds a church from boxes, faces and a spire in its own coordinates: X runs across, Y up, and Z
 * from the tower at the low end to the nave's far gable. Build lays the terrace, then Nave and
 * Tower add to the same mesh and call Window for their openings. Fabric is state kept by the mesh,
 * so both set it to tiles just for a roof and put it back, or the walls that follow would be
 * tiled.
 */
using static Roadmirth.World.Landmarks;

namespace Roadmirth.World;

/// Small churches on hills and beside country roads. Drivers see them from a mile away: broad roofs and rows of tall lit windows tell what they are.
static class Chapel
{
    const float wide = 4.2f, high = 6.8f, ridge = 12.4f, from = -5, to = 9, eaves = .9f, tower = 2.4f;
    static readonly Vector3 roof = Hex(0xB4573C), wall = Hex(0xEDE4D2), trim = Hex(0xB9AD9A), wood = Hex(0x6D4A33);

    public static void Build(MeshBuilder m, float tall)
    {
        m.Box(new(0, -4.8f, 0), new(wide * 2 + 3, 10, 21), Stone); // a terrace, where the land falls away
        Nave(m);
        Tower(m, tall * .62f, tall);
    }

    static void Nave(MeshBuilder m)
    {
        // The eaves carry on the roof's slope past the wall: it falls 5.6 over 4.2 metres, so .9
        // farther out it lies 1.2 lower, at 5.6.
        float reach = wide + eaves, low = high - eaves * (ridge - high) / wide;
        m.Box(new(0, high / 2, (from + to) / 2), new(wide * 2, high, to - from), wall);
        m.Box(new(0, .5f, (from + to) / 2), new(wide * 2 + .3f, 1, to - from + .3f), trim);
        foreach (int s in (ReadOnlySpan<int>)[-1, 1])
        {
            m.Fabric = Fabric.Tiles;
            m.Face(new(s, 1, 0), roof, new(0, ridge, from - .5f), new(0, ridge, to + .5f), new(s * reach, low, to + .5f), new(s * reach, low, from - .5f));
            m.Fabric = Fabric.None;
            m.Face(new(s, 0, 0), wood, new(s * reach, low, from - .5f), new(s * reach, low, to + .5f), new(s * reach, low - .3f, to + .5f), new(s * reach, low - .3f, from - .5f));
            // The loop over the two long sides also closes the two ends: -1 stands for the gable
            // at from, 1 for that at to.
            float end = s < 0 ? from : to;
            m.Face(new(0, 0, s), wall, new(-wide, high, end), new(wide, high, end), new(0, ridge - .1f, end));
            for (int i = 0; i < 3; i++)
            {
                float z = from + 2.6f + i * 4.3f;
                Window(m, new(s, 0, 0), new(s * wide, 1.7f, z), .75f, 4);
                m.Box(new(s * (wide + .25f), 2.4f, z + 2.15f), new(.6f, 4.8f, .6f), trim); // a buttress
            }
        }
        Window(m, Vector3.UnitZ, new(0, 2.2f, to), 1.1f, 6);
    }

    /// Before the nave, with bells under a steep roof.
    static void Tower(MeshBuilder m, float top, float tall)
    {
        // The tower reaches .3 into the nave, which leaves no gap between them.
        const float middle = from - tower + .3f;
        m.Box(new(0, top / 2, middle), new(tower * 2, top, tower * 2), wall);
        foreach (float y in (ReadOnlySpan<float>)[.5f, top - 5, top - .2f]) m.Box(new(0, y, middle), new(tower * 2 + .4f, .5f, tower * 2 + .4f), trim);
        foreach (var way in (ReadOnlySpan<Vector3>)[Vector3.UnitX, -Vector3.UnitX, -Vector3.UnitZ, Vector3.UnitZ])
            Window(m, way, new Vector3(0, top - 4.2f, middle) + way * tower, .7f, 3.2f);
        Window(m, -Vector3.UnitZ, new(0, 0, middle - tower), .95f, 3.2f);
        m.Fabric = Fabric.Tiles;
        m.Tube(new(0, top, middle), new(0, tall - 1, middle), tower * 1.65f, .05f, 4, roof, false, .5f);
        m.Fabric = Fabric.None;
        m.Box(new(0, tall - .4f, middle), new(.12f, 1.6f, .12f), Gold);
        m.Box(new(0, tall - .1f, middle), new(.8f, .12f, .12f), Gold);
    }

    /// In a frame of stone, which shows it by day, too.
    static void Window(MeshBuilder m, Vector3 way, Vector3 foot, float half, float tall)
    {
        const float frame = .28f;
        // Way must be level and one metre long, as along is way turned by a right angle. The frame
        // lies .05 before the wall and the arch .1, so that neither flickers through the other.
        Vector3 along = new(way.Z, 0, -way.X), up = Vector3.UnitY * (tall + frame), side = along * (half + frame), at = foot + way * .05f;
        m.Face(way, trim, at - side, at + side, at + side + up * .72f, at + side * .55f + up * .93f, at + up, at - side * .55f + up * .93f, at - side + up * .72f);
        Arch(m, way, along, foot + way * .1f, half, tall);
    }
}
