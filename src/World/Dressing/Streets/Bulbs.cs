namespace Roadmirth.World;

/// Bulbs on a line: in the evening people stand below them.
static class Bulbs
{
    /// Both ends are in the mesh's own space.
    public static void Hang(Pieces pieces, MeshBuilder mesh, Vector3 from, Vector3 to)
    {
        const float apart = .8f, sag = .32f;
        pieces.Wires.Add(new(Vector3.Transform(from, mesh.Pose), Vector3.Transform(to, mesh.Pose), sag, Hex(0x4A4748)));
        int count = (int)(Vector3.Distance(from, to) / apart);
        for (int i = 0; i < count; i++)
        {
            float t = (i + .5f) / count;
            var at = Vector3.Transform(Vector3.Lerp(from, to, t) - Vector3.UnitY * (4 * sag * t * (1 - t) + .07f), mesh.Pose);
            mesh.Shine = .95f;
            mesh.Puff(at, new(.055f, .075f, .055f), Landmarks.Lit, Landmarks.Lit * .85f, 0, i, faces: 8);
            mesh.Shine = 0;
            if (i % 2 == 0) pieces.Halos.Add(new(at, .36f, .36f, new(1, .70f, .34f), .8f, true) { Lamp = LampGroup.Wall });
        }
    }
}
