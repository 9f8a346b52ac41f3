/*
 * Builds a fuel station's roof with its pillars, lights, pumps, people and lettering. Shapes go
 * into the Mason's meshes in the building's own frame, while what stands alone is carried through
 * m.Pose into the Pieces. Shine is a switch on the mesh builder that stays as it was left, so each
 * glowing part sets it and puts it back.
 */
namespace Roadmirth.World;

/// The roof over a fuel station's pumps, which reaches over both lanes before it.
static class Canopy
{
    const float tall = 6; // metres
    static readonly Prop pillar = new("canopy pillar", [Pillar()], [300], Shadow: true, Thin: true);

    static Mesh Pillar()
    {
        var mesh = new MeshBuilder();
        mesh.Box(new(0, tall / 2, 0), new(.42f, tall, .42f), Mason.White);
        return mesh.ToMesh();
    }

    public static void Build(Pieces pieces, Mason m, Vector3 roof)
    {
        const float lanes = 13.2f; // from its area over two lanes
        // The roof grows only forwards. With Deep 12 it runs from z -6 to 19.2, so it is 25.2 deep
        // around 6.6.
        float z0 = -m.Deep / 2, z1 = m.Deep / 2 + lanes, middle = (z0 + z1) / 2, deep = z1 - z0;
        m.Both(b =>
        {
            b.Box(new(0, m.High + .05f, middle), new(m.Wide, .9f, deep), roof, true);
            b.Shine = 1; // neon, seen from afar
            b.Box(new(0, m.High - .06f, middle), new(m.Wide + .08f, .34f, deep + .08f), Mason.Teal);
            b.Shine = 0;
        });
        foreach (float x in (ReadOnlySpan<float>)[-.4f, .4f])
            foreach (float z in (ReadOnlySpan<float>)[0, m.Deep / 2 + 6.75f])
            {
                var foot = Vector3.Transform(new(x * m.Wide, 0, z), m.Pose);
                // Scaled from 6 m to the roof's height: 5.4 gives .9.
                pieces.Put(pillar, foot, m.Heading, m.High / tall); // each by itself: it makes way for the view of the truck
                pieces.Block(foot, new(.42f, m.High, .42f), m.Heading);
            }
        pieces.Lids.Add(new(Vector3.Transform(new(0, m.High - .4f, middle), m.Pose), new(m.Wide, .9f, deep), (float)m.Heading)); // nobody looks down through it
        m.Near.Shine = 1;
        // With Deep 12 the rows lie at z -4 to 17, six of three lamps. They hang .03 below the
        // roof's underside at High - .40.
        for (float z = z0 + 2; z < z1; z += 4.2f)
            foreach (float x in (ReadOnlySpan<float>)[-.33f, 0, .33f])
                m.Near.Face(-Vector3.UnitY, Mason.Lit, new(x * m.Wide - 1, m.High - .43f, z - .4f), new(x * m.Wide + 1, m.High - .43f, z - .4f), new(x * m.Wide + 1, m.High - .43f, z + .4f), new(x * m.Wide - 1, m.High - .43f, z + .4f));
        m.Near.Shine = 0;
        foreach (var at in Forecourt.Pumps(m))
        {
            Sites.Stand(pieces, m, Statues.Get("fuel pump"), at.X, at.Z, 90);
            pieces.Block(Vector3.Transform(at, m.Pose), new(3.2f, 1.8f, .9f), m.Heading);
        }
        Folk.Gather(pieces, Vector3.Transform(new(.06f * m.Wide, 0, -1.5f), m.Pose), m.Heading);
        Folk.PutWorker(pieces, (int)m.Wide, Vector3.Transform(new(-.33f * m.Wide, 0, -1.3f), m.Pose), m.Heading, "Sweeping");
        // Red letters on a white roof, where white ones would vanish.
        m.Write("Fuel", new(0, m.High + .1f, z1 + .06f), Vector3.UnitZ, .62f, roof == Mason.White ? Mason.Red : Mason.White, board: roof);
    }
}
