/*
 * Draws a water tank on four braced legs into a near and a far mesh, then adds fine parts to the
 * near one and lamps to pieces. The picture is made of faces laid around the tank at growing
 * distances: sun .15, red mesas .19, pale stripes .22, so that the mesas cover the sun's lower
 * edge where they reach it. Landmarks passes Light to both meshes, and the foot share ties that
 * light to the tank's lower edge.
 */
using static Roadmirth.World.Landmarks;

namespace Roadmirth.World;

/// The pride of an oil town: a sun that rises over red mesas, painted around a water tank on tall legs.
static class PaintedTank
{
    const int sides = 18, bands = 4;
    const float r = 2.9f, foot = .54f, rim = .86f; // metres; shares of its height
    static readonly Vector3 wood = Hex(0x7A4E36), sky = Hex(0x2F8C8A), glow = Hex(0xF3C66A), sun = Hex(0xFFE9A8), roof = Hex(0xC4553A), red = Hex(0xB4573A), pale = Hex(0xDB8F60);

    /// Lamps on its platform light the tank from below. Share: of its height.
    public static float Light(float share) => share > .5f ? .85f - .5f * Smooth(foot, .9, share) : .25f;

    public static void Build(Pieces pieces, MeshBuilder near, MeshBuilder far, float tall, Vector3 stands)
    {
        // For a height of 20 m the tank reaches from 10.8 to 17.2, so high is 6.4.
        float low = tall * foot, top = tall * rim, high = top - low;
        foreach (var m in (ReadOnlySpan<MeshBuilder>)[near, far])
        {
            for (int i = 0; i < 4; i++) m.Tube(Leg(i, -1, 2.3f), Leg(i, low, 1.8f), .20f, .17f, m == near ? 5 : 3, wood, false);
            m.Tube(new(0, low - .1f, 0), new(0, low + .12f, 0), r + .8f, r + .8f, sides, wood);
            // Dividing by bands - 1 lets the lowest ring be pure glow and the top one pure sky.
            for (int i = 0; i < bands; i++)
                m.Tube(new(0, low + high * i / bands, 0), new(0, low + high * (i + 1) / bands, 0), r, r, sides, Mix(glow, sky, i / (bands - 1f)), false);
            for (int i = 0; i < sides; i++)
            {
                float left = Mesa(i), right = Mesa(i + 1);
                Strip(m, i, red, .19f, 0, 0, left, right);
                if (m == near) Strip(m, i, pale, .22f, left * .60f, right * .60f, left * .78f, right * .78f);
            }
            foreach (int side in (ReadOnlySpan<int>)[0, 1]) Sun(m, side * MathF.PI, low + high * .53f); // for who comes and who goes
            m.Tube(new(0, top + .1f, 0), new(0, tall, 0), r + .45f, .1f, sides, roof);
        }
        near.Tube(new(0, -1, 0), new(0, low, 0), .22f, .22f, 6, Slate, false);
        for (int i = 0; i < 4; i++)
            foreach (var (from, to) in (ReadOnlySpan<(float, float)>)[(.4f, low * .52f), (low * .52f, low - .3f)])
            {
                // Two crossing braces between neighbouring legs, in two tiers; Leg(4) is Leg(0)
                // again, so the last side closes.
                near.Tube(Leg(i, from, 2.25f), Leg(i + 1, to, 1.95f), .06f, .06f, 3, wood, false);
                near.Tube(Leg(i + 1, from, 2.25f), Leg(i, to, 1.95f), .06f, .06f, 3, wood, false);
            }
        Industry.Around(near, "Kettlerock", r + .12f, low + high * .84f, .72f);
        for (int i = 0; i < 8; i++)
        {
            var (sin, cos) = MathF.SinCos((i + .5f) * MathF.Tau / 8);
            // World positions made by adding stands alone, which fits only while the tank's pose
            // is a plain translation.
            pieces.Halos.Add(new(stands + new Vector3(cos * (r + .8f), low + .35f, sin * (r + .8f)), .8f, .8f, new(1, .76f, .42f), .9f, true) { Lamp = LampGroup.Sign });
        }

        // The whole division pairs the corners: 0 and 1 share a height and give a flat top, 1 and
        // 2 differ and give a slope. Corner 18 wraps to 0, so the ring closes.
        float Mesa(int corner) => high * (.14f + .30f * Noise.Dice(corner % sides / 2, 5, 118));

        void Strip(MeshBuilder m, int i, Vector3 colour, float before, float footLeft, float footRight, float left, float right) =>
            m.Face(On(i + .5f, 0, 0), colour, On(i, low + footLeft, before), On(i + 1, low + footRight, before), On(i + 1, low + right, before), On(i, low + left, before));
    }

    /// <summary>
    /// For i from 0 to 3 the signs of x and z are ++, -+, --, +-, so neighbouring numbers are
    /// neighbouring legs.
    /// </summary>
    static Vector3 Leg(int i, float y, float out1) => new((i + 1 & 2) == 0 ? out1 : -out1, y, (i & 2) == 0 ? out1 : -out1);

    static Vector3 On(float corner, float y, float before) => Around(corner * MathF.Tau / sides, y, before);
    static Vector3 Around(float angle, float y, float before) => new(MathF.Sin(angle) * (r + before), y, MathF.Cos(angle) * (r + before));

    /// In wedges, or its middle would lie within the tank.
    static void Sun(MeshBuilder m, float angle, float y)
    {
        // A flat disc with its rim at 3.05 m and .40 radians to the side would pass 2.81 m from
        // the axis, inside the 2.9 m tank. Wedges from a centre at 3.05 stay outside.
        const int wedges = 14;
        const float before = .15f;
        m.Shine = .95f;
        for (int i = 0; i < wedges; i++) m.Face(Around(angle, 0, 0), sun, Around(angle, y, before), Rim(i), Rim(i + 1));
        m.Shine = 0;

        Vector3 Rim(int i)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / wedges);
            return Around(angle + cos * .40f, y + sin * 1.2f, before);
        }
    }
}
