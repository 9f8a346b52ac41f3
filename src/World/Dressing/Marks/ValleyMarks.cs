/*
 * Draws the church, the sawdust-coloured details of a burner and a wooden lookout, each around its
 * own foot in the mesh's pose. Burner also sends smoke, sparks and a glow straight to pieces, and
 * these take world positions from the foot it is given. Shine is a state of the mesh: whoever
 * raises it for a glowing part sets it back to 0, or the parts that follow would glow too.
 */
using static Roadmirth.World.Landmarks;

namespace Roadmirth.World;

/// What one steers by in Pinewater Valley.
static class ValleyMarks
{
    static readonly Vector3 copper = Hex(0x5E9E88), rust = Hex(0x9A5138), rustDark = Hex(0x7B4130);

    /// White walls, a copper spire, the tower towards those who come down the valley.
    public static void Church(MeshBuilder m, float tall)
    {
        // The tower is centred on the origin with its door towards -z. MarkWalls repeats the
        // outline of tower and nave in numbers, so a change here needs one there.
        const float tower = 6.4f, wall = 21, nave = 7.5f, length = 19, high = 8.5f, ridge = 15;
        m.Box(new(0, wall / 2 - 1, 0), new(tower, wall + 2, tower), White);
        m.Box(new(0, -.6f, 0), new(tower + .5f, 3, tower + .5f), Stone);
        foreach (float y in (ReadOnlySpan<float>)[7.6f, 14.2f, wall - .2f]) m.Box(new(0, y, 0), new(tower + .35f, .35f, tower + .35f), Stone * 1.1f);
        // Each pair holds a wall's outward direction and the direction along it, so one piece of
        // code serves all four sides.
        foreach (var (n, s) in (ReadOnlySpan<(Vector3, Vector3)>)[(Vector3.UnitX, Vector3.UnitZ), (-Vector3.UnitX, Vector3.UnitZ), (Vector3.UnitZ, Vector3.UnitX), (-Vector3.UnitZ, Vector3.UnitX)])
        {
            Arch(m, n, s, n * (tower / 2 + .04f) + Vector3.UnitY * 15.2f, .95f, 3.6f);
            Clock(m, n, s, n * (tower / 2 + .06f) + Vector3.UnitY * 11.6f);
            // A small gable on each side, from the wall's top at 21 m to 24.4, which hides where
            // the square tower meets the eight-sided spire.
            m.Face(n, copper, n * (tower / 2) - s * tower / 2 + Vector3.UnitY * wall, n * (tower / 2) + s * tower / 2 + Vector3.UnitY * wall, n * (tower / 2) + Vector3.UnitY * (wall + 3.4f));
        }
        // The spire's foot is 3.97 m in radius: more than the tower's half width of 3.2, less than
        // the 4.53 to its corners.
        m.Tube(new(0, wall + .4f, 0), new(0, tall - 1.6f, 0), tower * .62f, .05f, 8, copper, false, .5f);
        m.Blob(new(0, tall - 1.5f, 0), new(.34f), Gold, Gold * .8f, 0, 1);
        m.Box(new(0, tall - .5f, 0), new(.1f, 1.6f, .1f), Gold);
        m.Box(new(0, tall - .3f, 0), new(.9f, .1f, .1f), Gold);
        float z0 = tower / 2, z1 = z0 + length; // the nave lies behind the tower
        m.Box(new(0, high / 2 - 1, (z0 + z1) / 2), new(nave * 2, high + 2, length), White);
        m.Box(new(0, -.6f, (z0 + z1) / 2), new(nave * 2 + .5f, 3, length + .5f), Stone);
        foreach (int s in (ReadOnlySpan<int>)[-1, 1])
        {
            // The eaves hang .7 m out and .6 m down, which keeps the slope on the wall's upper
            // edge: 7.5 m from the ridge it has come down from 15 to 8.5.
            m.Face(new(s, 1, 0), Slate, new(0, ridge, z0 - .5f), new(0, ridge, z1 + .6f), new(s * (nave + .7f), high - .6f, z1 + .6f), new(s * (nave + .7f), high - .6f, z0 - .5f));
            m.Face(new(0, 0, s), White, new(-nave, high, s < 0 ? z0 : z1), new(nave, high, s < 0 ? z0 : z1), new(0, ridge - .1f, s < 0 ? z0 : z1));
            for (int i = 0; i < 4; i++)
            {
                // Windows stand at z 5.8, 10.4, 15 and 19.6, the buttresses of the next line at
                // 3.6, 8.2, 12.8 and 17.4, so they alternate.
                Arch(m, new(s, 0, 0), Vector3.UnitZ, new(s * (nave + .05f), 2.4f, z0 + 2.6f + i * 4.6f), .8f, 4.4f);
                m.Box(new(s * (nave + .25f), 3, z0 + .4f + i * 4.6f), new(.6f, 6.5f, .8f), White * .96f);
            }
        }
        Arch(m, -Vector3.UnitZ, Vector3.UnitX, new(0, .1f, -tower / 2 - .05f), 1.1f, 3.6f);
    }

    static void Clock(MeshBuilder m, Vector3 n, Vector3 s, Vector3 middle)
    {
        // A point on the dial: angle and radius within the wall's plane, out1 away from it. The
        // dial lies at 0, the hour marks at .03 and the hands at .04, so none shares a plane with
        // another.
        Vector3 On(float a, float r, float out1) => middle + n * out1 + s * (MathF.Cos(a) * r) + Vector3.UnitY * (MathF.Sin(a) * r);
        m.Face(n, Hex(0x2F3B46), [.. Enumerable.Range(0, 12).Select(i => On(i * MathF.Tau / 12, 1.45f, 0))]);
        for (int i = 0; i < 12; i++)
        {
            var p = On(i * MathF.Tau / 12, 1.2f, .03f);
            m.Face(n, Gold, p - s * .09f - Vector3.UnitY * .09f, p + s * .09f - Vector3.UnitY * .09f, p + s * .09f + Vector3.UnitY * .09f, p - s * .09f + Vector3.UnitY * .09f);
        }
        m.Face(n, Gold, middle + n * .04f - s * .07f, middle + n * .04f + s * .07f, middle + n * .04f + Vector3.UnitY * 1.05f);
        m.Face(n, Gold, middle + n * .04f + Vector3.UnitY * .08f, middle + n * .04f - Vector3.UnitY * .08f, middle + n * .04f - s * .45f - Vector3.UnitY * .62f);
    }

    /// A rusty cone with a mesh dome; sparks fly at night.
    public static void Burner(Pieces pieces, MeshBuilder m, float tall, Vector3 foot)
    {
        float body = tall * .80f;
        // Each ring narrows by .95 and the next starts where it ended: 6.2, 5.25, 4.3, 3.35, 2.4.
        // The glowing core above goes on from 2.4.
        for (int k = 0; k < 4; k++) m.Tube(new(0, body * k / 4, 0), new(0, body * (k + 1) / 4, 0), 6.2f - k * .95f, 5.25f - k * .95f, 14, k % 2 == 0 ? rust : rustDark, false);
        // Hoops over the three seams, .15 m wider than the cone there: 5.4 against 5.25 for k = 1.
        for (int k = 1; k < 4; k++) m.Tube(new(0, body * k / 4 - .15f, 0), new(0, body * k / 4 + .15f, 0), 6.35f - k * .95f, 6.30f - k * .95f, 14, rustDark * .8f, false);
        m.Shine = .88f;
        m.Tube(new(0, body, 0), new(0, tall * .95f, 0), 2.4f, 1.5f, 10, Hex(0xFF7A2E));
        m.Face(-Vector3.UnitZ, Hex(0xFF8A36), new(-1.2f, .2f, -6.25f), new(1.2f, .2f, -6.25f), new(1.0f, 2.6f, -5.8f), new(-1.0f, 2.6f, -5.8f));
        m.Shine = 0;
        for (int i = 0; i < 10; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 10);
            // Bars of the dome, just outside the glowing core, so they show dark against it.
            m.Tube(new(cos * 2.5f, body, sin * 2.5f), new(cos * 1.1f, tall, sin * 1.1f), .09f, .09f, 4, rustDark * .7f, false);
        }
        Industry.Smoke(pieces, foot + Vector3.UnitY * tall, 1, new(.86f, .82f, .79f));
        Sparks(pieces, foot + Vector3.UnitY * (tall + 1), 22, new(1, .45f, .12f));
        pieces.Halos.Add(new(foot + Vector3.UnitY * (tall + 1), 6, 6, new(1, .42f, .10f), .7f, true) { Lamp = LampGroup.Sign });
    }

    public static void Sparks(Pieces pieces, Vector3 from, int count, Vector3 colour)
    {
        // A fixed seed gives the same sparks at each build. The draws come in the order k, x, z,
        // and another order would scatter them anew.
        var dice = new Random(5);
        for (int i = 0; i < count; i++)
        {
            // One number sets a spark's age: for k = .5 it is 7.5 m up, has drifted 2.25 and 3 m,
            // strays up to 3.25 m to each side and has faded from 1.2 to .78. Squaring k crowds
            // the sparks near the mouth.
            float k = dice.NextSingle(), spread = 1.5f + 10 * k;
            pieces.Halos.Add(new(from + new Vector3((dice.NextSingle() - .5f) * spread + 9 * k * k, 30 * k * k, (dice.NextSingle() - .5f) * spread + 12 * k * k), .45f, .45f, colour, 1.2f * (1 - k * .7f), true) { Lamp = LampGroup.Sign });
        }
    }

    public static void Lookout(MeshBuilder m, float tall)
    {
        foreach (int x in (ReadOnlySpan<int>)[-1, 1]) foreach (int z in (ReadOnlySpan<int>)[-1, 1]) m.Tube(new(x * 3, -2, z * 3), new(x * 1.7f, tall * .72f, z * 1.7f), .26f, .2f, 5, Planks);
        for (int k = 0; k < 3; k++)
            foreach (int s in (ReadOnlySpan<int>)[-1, 1])
            {
                // The half width shrinks from 3 at the ground to 1.7 under the platform, as the
                // legs do, so the braces of all three storeys end at the legs.
                float a = k / 3f, b = (k + 1) / 3f, ra = 3 - 1.3f * a, rb = 3 - 1.3f * b;
                m.Tube(new(-ra, tall * .72f * a, s * ra), new(rb, tall * .72f * b, s * rb), .12f, .12f, 4, Planks);
                m.Tube(new(s * ra, tall * .72f * a, -ra), new(s * rb, tall * .72f * b, rb), .12f, .12f, 4, Planks);
            }
        m.Box(new(0, tall * .73f, 0), new(5.4f, .3f, 5.4f), Planks, true);
        m.Box(new(0, tall * .82f, 0), new(3.9f, 4.6f, 3.9f), Hex(0xA5452F));
        m.Shine = .7f;
        // A lit band .05 m proud of the cabin on each side, which reads as a row of windows all
        // around.
        m.Box(new(0, tall * .84f, 0), new(4.0f, 1.2f, 4.0f), Lit * .8f);
        m.Shine = 0;
        m.Tube(new(0, tall * .895f, 0), new(0, tall * .98f, 0), 3.6f, .1f, 4, Slate, true, .5f);
    }
}
