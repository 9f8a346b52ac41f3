/*
 * Builds a paved, walled platform at road height with pillars, rails, lanterns, a telescope and
 * people. The caller sets Pose on both meshes before Build, because Build takes halos, rails and
 * people into world space through m.Pose. The distant mesh gets only masonry and paving, while the
 * railing goes into a mesh of its own. Block uses the same Pose and measures, so the obstacle
 * stays where the terrace is drawn.
 */
using static Roadmirth.World.Landmarks;

namespace Roadmirth.World;

/// A terrace beside a bridge's end, where people stop to look down at the river. In its own space x runs along the road and z away from it.
static class GorgeTerrace
{
    /// Metres: half its length, half its depth, and how far its walls reach down.
    const float half = 6.6f, deep = 3.4f, down = 14, parapet = 1.05f;
    static readonly Vector3 stone = Hex(0xD09A70), paving = Hex(0xDDB48C), rails = Hex(0x3F8C88), brass = Hex(0xD9A441);

    /// As high as the road beside it.
    public static Matrix4x4 Pose(Layout region, Landmark mark)
    {
        // Height comes from the road that RoadBy finds, not from the mark's own Y, so the paving
        // meets the road. The rotation stands first in the product: the terrace turns about its
        // own middle and is moved afterwards.
        var road = region.RoadBy(new((float)mark.X, (float)mark.Y, (float)mark.Z)).At;
        return Matrix4x4.CreateFromQuaternion(Turns.Of(0, (float)mark.Heading)) * Matrix4x4.CreateTranslation((float)mark.X, road.Position.Y, (float)mark.Z);
    }

    public static void Build(Pieces pieces, MeshBuilder m, MeshBuilder far, float heading)
    {
        foreach (var mesh in (ReadOnlySpan<MeshBuilder>)[m, far])
        {
            mesh.Fabric = Fabric.Masonry;
            mesh.Box(new(0, -down / 2 - .1f, 0), new(2 * half, down, 2 * deep), stone);
            mesh.Fabric = Fabric.None;
            // Reaches from -.13 to .09; On puts feet at .09, so both numbers change together.
            mesh.Box(new(0, -.02f, 0), new(2 * half + .3f, .22f, 2 * deep + .3f), paving);
        }
        // Steps of 3.3 m give five pillars from -6.6 to 6.6. The .01 keeps the last one if the
        // float sum ends a hair above half.
        for (float x = -half; x <= half + .01f; x += half / 2) Pillar(m, new(x, 0, deep));
        foreach (int side in (ReadOnlySpan<int>)[-1, 1]) Pillar(m, new(side * half, 0, -deep));
        // The run starts and ends at -deep, which leaves the side towards the road open.
        Railing(pieces, m.Pose, new(-half, 0, -deep), new(-half, 0, deep), new(half, 0, deep), new(half, 0, -deep));
        Telescope(m, new(1.6f, .1f, deep - .6f));
        foreach (int side in (ReadOnlySpan<int>)[-1, 1]) // a lantern on both corners
        {
            Vector3 at = new(side * half, parapet + .1f, deep);
            m.Shine = .9f;
            m.Box(at + Vector3.UnitY * .22f, new(.26f, .40f, .26f), Lit);
            m.Shine = 0;
            m.Tube(at + Vector3.UnitY * .42f, at + Vector3.UnitY * .62f, .26f, .04f, 4, Slate);
            // Halos take world positions, unlike the mesh calls above, hence the transform by
            // hand.
            pieces.Halos.Add(new(Vector3.Transform(at + Vector3.UnitY * .25f, m.Pose), 2.4f, 2.4f, new(1, .70f, .36f), .9f, true) { Lamp = LampGroup.Street });
        }
        foreach (var (x, z, turn, does) in (ReadOnlySpan<(float, float, int, string)>)[(1.6f, 1.7f, 0, "Looking"), (-3.4f, 2.2f, 20, "Photographing"), (4.6f, 2.4f, -25, "Looking")])
            Folk.Put(pieces, does, On(m, x, z), heading + turn);
        Folk.Gather(pieces, On(m, -1.2f, -.4f), heading + 180);
    }

    /// Weak computers draw its bars as lines: thinner than their pixels they would come and go.
    static void Railing(Pieces pieces, in Matrix4x4 pose, params ReadOnlySpan<Vector3> corners)
    {
        // The same 240 m at which Landmarks changes to the plain mesh, so rails and pillars go
        // together.
        const float thick = .05f, seen = 240;
        var mesh = pieces.Mesh();
        mesh.Pose = pose;
        for (int i = 0; i + 1 < corners.Length; i++)
            foreach (float y in (ReadOnlySpan<float>)[.5f, .92f])
            {
                Vector3 from = corners[i] + Vector3.UnitY * y, to = corners[i + 1] + Vector3.UnitY * y;
                mesh.Tube(from, to, thick, thick, 4, rails, false);
                pieces.Rails.Add(new(Vector3.Transform(from, pose), Vector3.Transform(to, pose), 0, rails, thick));
            }
        pieces.Add(Engine.Ground.Solid, [mesh], [seen], shadow: true)?.LushLevels = 1;
    }

    static Vector3 On(MeshBuilder m, float x, float z) => Vector3.Transform(new(x, .09f, z), m.Pose);

    static void Pillar(MeshBuilder m, Vector3 foot) => m.Tube(foot, foot + Vector3.UnitY * parapet, .27f, .22f, 4, stone * 1.16f, true, MathF.PI / 4);

    static void Telescope(MeshBuilder m, Vector3 foot)
    {
        m.Tube(foot, foot + Vector3.UnitY * 1.25f, .09f, .07f, 6, Slate);
        m.Tube(foot + new Vector3(0, 1.45f, -.34f), foot + new Vector3(0, 1.32f, .44f), .10f, .14f, 7, brass);
    }

    /// <summary>
    /// Starts 14 m down and is 15.05 m high, so its top is level with the parapet.
    /// </summary>
    public static void Block(Pieces pieces, Layout region, Landmark mark) =>
        pieces.Block(Vector3.Transform(new(0, -down, 0), Pose(region, mark)), new(2 * half + .4f, down + parapet, 2 * deep + .4f), mark.Heading);
}
