/*
 * Adds the desert look to a shop that a Mason has measured: Dress puts a parapet and neon around
 * the roof, then beams, writing, lamps and planters on the two ends, and Sun paints a picture on
 * each end. Positions are reckoned from the Mason's Wide, Deep and High in the building's own
 * coordinates. Halos and planters go to Pieces instead, so their places pass through the Mason's
 * Pose first.
 */
namespace Roadmirth.World;

/// What makes a fuel station in dry land one that a tired driver sees from afar: clay in the colours of a sunset, a painted sun on
/// each end, and neon along its roof.
static class DesertStation
{
    public static readonly Vector3 Clay = Hex(0xDB9A68), Lagoon = Hex(0x2F8F8A), Coral = Hex(0xD5583A);
    static readonly Vector3 gold = Hex(0xF2B544), cream = Hex(0xF9E6BC), dusk = Hex(0x7D4260), tube = Hex(0xFF7FA6);
    static readonly Vector3[] sunset = [dusk, Coral, gold];

    /// Over the plain shop: its parapet, its beams, and what is painted on its ends.
    public static void Dress(Pieces pieces, Mason m)
    {
        const float parapet = .95f;
        float top = m.High + .3f;
        m.Both(b =>
        {
            foreach (int s in (ReadOnlySpan<int>)[-1, 1])
            {
                b.Box(new(0, top + parapet / 2, s * (m.Deep / 2 + .1f)), new(m.Wide + .7f, parapet, .4f), Clay * 1.06f);
                b.Box(new(s * (m.Wide / 2 + .1f), top + parapet / 2, 0), new(.4f, parapet, m.Deep + .7f), Clay * 1.06f);
                // It is .44 thick where the parapet is .4, so its faces stand .02 proud and don't
                // flicker where the two overlap.
                b.Box(new(s * (m.Wide / 2 + .1f), top + parapet + .35f, 0), new(.44f, .75f, m.Deep * .46f), Clay * 1.06f); // a step up over each painting
                Sun(b, s, m);
            }
            // Shine holds for whatever is added next, so it goes back to 0 after the neon.
            b.Shine = 1;
            foreach (int s in (ReadOnlySpan<int>)[-1, 1])
            {
                b.Box(new(0, top + parapet + .05f, s * (m.Deep / 2 + .34f)), new(m.Wide + .9f, .13f, .13f), tube);
                b.Box(new(s * (m.Wide / 2 + .34f), top + parapet + .05f, 0), new(.13f, .13f, m.Deep + .8f), tube);
            }
            b.Shine = 0;
        });
        foreach (int s in (ReadOnlySpan<int>)[-1, 1])
        {
            var out1 = new Vector3(s, 0, 0);
            // Beams start .9 from one corner: an end 10 metres deep gets six, from -4.1 to 3.9.
            for (float z = -m.Deep / 2 + .9f; z < m.Deep / 2; z += 1.6f) m.Near.Box(new(s * (m.Wide / 2 + .35f), m.High - .1f, z), new(.8f, .2f, .2f), Mason.Timber);
            m.Write(s < 0 ? "Cold drinks" : "Souvenirs", new(s * (m.Wide / 2 + .36f), top + .62f, 0), out1, .62f, cream, m.Deep * .8f, 1);
            foreach (int t in (ReadOnlySpan<int>)[-1, 1])
            {
                Vector3 lamp = new(s * (m.Wide / 2 + .45f), m.High - .75f, t * m.Deep * .42f);
                m.Near.Shine = MeshBuilder.Always;
                m.Near.Box(lamp, new(.3f, .42f, .3f), Mason.Lit);
                m.Near.Shine = 0;
                pieces.Halos.Add(new(Vector3.Transform(lamp, m.Pose), 1.5f, 1.5f, new(1, .72f, .38f), .9f, true) { Lamp = LampGroup.Wall });
                pieces.PutLoose(Streets.Planter, Vector3.Transform(new(s * (m.Wide / 2 + .9f), 0, t * m.Deep * .38f), m.Pose), 0, 1.3f);
            }
        }
    }

    /// It sets behind bands of painted hills.
    static void Sun(MeshBuilder b, int side, Mason m)
    {
        const float low = 1.35f, band = .36f;
        const int rays = 12;
        float half = m.Deep / 2;
        // Higher layers lie .03 farther out, which keeps the discs apart where they overlap.
        Vector3 At(float along, float y, float layer) => new(side * (m.Wide / 2 + .05f + .03f * layer), y, along);
        for (int k = 0; k < sunset.Length; k++)
        {
            // Colours are taken from the end of the list, so gold lies on top, from .99 to 1.35,
            // and dusk lowest, down to .27.
            float y = low - k * band;
            b.Face(new(side, 0, 0), sunset[^(k + 1)], At(-half, y - band, 0), At(half, y - band, 0), At(half, y, 0), At(-half, y, 0));
        }
        Span<Vector3> ring = stackalloc Vector3[rays + 1];
        foreach (var (wide, colour, layer) in (ReadOnlySpan<(float, Vector3, float)>)[(2.5f, Coral, 0), (2.0f, gold, 1), (1.4f, cream, 2)])
        {
            // Thirteen points make a half circle standing on the topmost band; the largest reaches
            // 3.85 metres up and shares layer 0 with the bands, as they only touch.
            for (int i = 0; i <= rays; i++) ring[i] = At(wide * MathF.Cos(i * MathF.PI / rays), low + wide * MathF.Sin(i * MathF.PI / rays), layer);
            b.Face(new(side, 0, 0), colour, ring);
        }
    }
}
