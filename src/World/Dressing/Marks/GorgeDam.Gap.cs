/*
 * Draws the dam's piers, the footbridge over the gap, the cranes on the crest and the lamps. All
 * of it writes to the current mesh m and places points with P, so Build must have set m, isNear,
 * warns and side first. Pier, Crane and Lamps run once for each side of the road, Lamps only for
 * the nearest level. Footbridge spans both sides and runs once after them.
 */
using static Roadmirth.World.Landmarks;

namespace Roadmirth.World;

/// The piers beside the road, the bridge between them, and what stands on the wall.
sealed partial class GorgeDam
{
    /// Whoever drives through sees how narrow it is.
    void Pier()
    {
        const float far = gap + pier, above = 4, cap = 1.1f;
        float top = crest + above;
        // A pier stands 2 proud of the wall at its foot and 1.4 from band upwards. That makes it
        // 8.2 deep to each face at the bottom and 4 at the top.
        float Out(float y) => Deep(y) + float.Lerp(2, 1.4f, Math.Clamp((y - foot) / (band - foot), 0, 1));
        foreach (int face in (ReadOnlySpan<int>)[-1, 1])
        {
            Vector3 Q(float o, float y, float proud = 0) => P(o, face * (Out(y) + proud), y);
            // Two walls, because the slope ends at band: below it the pier narrows, above it goes
            // straight up.
            m.Wall(at.Ahead * face, damp * 1.1f, sand, Q(gap, foot), Q(far, foot), Q(far, band), Q(gap, band));
            m.Wall(at.Ahead * face, sand, edge, Q(gap, band), Q(far, band), Q(far, top), Q(gap, top));
            // The stripes lie .05 before the wall so that the two don't flicker.
            if (warns) Stripes((t, y) => Q(gap + t * pier, y, .05f), at.Ahead * face, 5);
            if (!isNear) continue;
            // One mark a metre from 5 up to the pier's top, every fifth long and with its number.
            // The test on side and face doesn't change within the loop: it leaves the other face
            // without marks.
            for (int y = 5; side * face < 0 && y < top; y++) // how high the water will stand: on the right of whoever comes
            {
                float wide = y % 5 == 0 ? 1.5f : .7f;
                m.Face(at.Ahead * face, paint, Q(gap + .3f, y, .05f), Q(gap + .3f + wide, y, .05f), Q(gap + .3f + wide, y + .2f, .05f), Q(gap + .3f, y + .2f, .05f));
                if (y % 5 == 0) Write($"{y}", Q(gap + 3.2f, y + .1f, .15f), at.Ahead * face, 1.3f);
            }
        }
        foreach (int s in (ReadOnlySpan<int>)[-1, 1])
        {
            float o = s < 0 ? gap : far;
            // Below band only the side towards the road is drawn. On the other one the first bay
            // joins on, as Joint(0) is the same 15 as far.
            if (s < 0) m.Wall(at.Right * -side, damp, sand, P(o, -Out(foot), foot), P(o, Out(foot), foot), P(o, Out(band), band), P(o, -Out(band), band));
            m.Wall(at.Right * (side * s), sand, edge, P(o, -Out(band), band), P(o, Out(band), band), P(o, Out(top), top), P(o, -Out(top), top));
        }
        if (warns) Stripes((t, y) => P(gap - .05f, (2 * t - 1) * Out(y), y), at.Right * -side, 11);
        float half = Out(top) + .5f;
        // The cap reaches .5 beyond the pier all around: from 8.5 to 15.5 across the road.
        Vector3 C(int x, int z, float y) => P(gap + pier / 2 + x * (pier / 2 + .5f), z * half, y);
        m.Face(-Vector3.UnitY, damp * .8f, C(-1, -1, top), C(1, -1, top), C(1, 1, top), C(-1, 1, top));
        m.Face(Vector3.UnitY, edge, C(-1, -1, top + cap), C(1, -1, top + cap), C(1, 1, top + cap), C(-1, 1, top + cap));
        foreach (int s in (ReadOnlySpan<int>)[-1, 1])
        {
            m.Face(at.Right * (side * s), edge, C(s, -1, top), C(s, 1, top), C(s, 1, top + cap), C(s, -1, top + cap));
            m.Face(at.Ahead * s, edge, C(-1, s, top), C(1, s, top), C(1, s, top + cap), C(-1, s, top + cap));
        }
    }

    /// Slanted, across a face that runs from 0 to 1.
    void Stripes(Func<float, float, Vector3> on, Vector3 towards, int count)
    {
        const float low = .7f, high = 2.6f;
        // A stripe's upper edge is one field further on than its lower one. Clamping cuts the
        // first and the last to triangles at the face's ends, which is why i starts at -1:
        // otherwise a corner would stay bare.
        Vector3 Q(float i, float y) => on(Math.Clamp(i / count, 0, 1), y);
        for (int i = -1; i < count; i++)
            m.Face(towards, i % 2 == 0 ? Gold : Slate * .45f, Q(i, low), Q(i + 1, low), Q(i + 2, high), Q(i + 1, high));
    }

    /// Over the road, for those who build on both sides.
    void Footbridge()
    {
        const float half = 1.1f, high = 1.5f;
        const int fields = 6;
        side = 1;
        float floor = crest - 1;
        // Fields 0 to 6 run from -9 to 9, from pier to pier, with heights counted from the floor.
        Vector3 Q(float i, float z, float y) => at.Beside(gap * (2 * i / fields - 1), floor + y) + at.Ahead * z;
        m.Face(-Vector3.UnitY, timber * .7f, Q(0, -half, 0), Q(fields, -half, 0), Q(fields, half, 0), Q(0, half, 0));
        foreach (int z in (ReadOnlySpan<int>)[-1, 1])
            for (int i = 0; i < fields; i++)
            {
                // Joints alternate between floor and rail, so the struts form one zigzag. The two
                // long beams need drawing only once, hence the test for i below.
                m.Tube(Q(i, z * half, i % 2 * high), Q(i + 1, z * half, (i + 1) % 2 * high), .09f, .09f, 3, steel, false);
                if (i > 0) continue;
                foreach (float y in (ReadOnlySpan<float>)[0, high]) m.Tube(Q(0, z * half, y), Q(fields, z * half, y), .16f, .16f, 4, steel, false);
            }
    }

    void Crane(float o)
    {
        const float high = 19, reach = 27, back = 9, half = .75f;
        // The jib points over the road and is swung along it, by opposite signs on the two sides,
        // so the two cranes don't mirror each other. Aside is level and at right angles to it.
        Vector3 stands = P(o, 0, crest), head = stands + Vector3.UnitY * high, out1 = Vector3.Normalize(at.Right * -side + at.Ahead * .9f * side), aside = Vector3.Cross(out1, Vector3.UnitY);
        Girder(stands, head, aside * half, out1 * half, 5);
        Girder(head - out1 * back, head + out1 * reach, aside * half, Vector3.UnitY * half, 9);
        var peak = head + Vector3.UnitY * 5;
        m.Tube(head, peak, .3f, .15f, 4, steel, false);
        m.Box(head - out1 * (back - 1.5f) - Vector3.UnitY * 1.6f, new(2.4f, 2.6f, 2.4f), Slate, isNear);
        m.Box(head + out1 * 1.6f - Vector3.UnitY * 1.9f, new(1.7f, 2.2f, 1.7f), White, isNear);
        // Ropes and hook are thinner than anything worth drawing from afar.
        if (!isNear) return;
        foreach (float end in (ReadOnlySpan<float>)[-back + 1, reach * .7f]) m.Tube(peak, head + out1 * end + Vector3.UnitY * half, .07f, .07f, 3, Slate, false);
        var hook = head + out1 * reach * .72f;
        m.Tube(hook, hook - Vector3.UnitY * 11, .06f, .06f, 3, Slate, false);
        m.Tube(hook - Vector3.UnitY * 13, hook - Vector3.UnitY * 11, .5f, 1.1f, 5, rust * 1.3f);
    }

    /// From afar it is one beam: struts would break into dashes.
    void Girder(Vector3 from, Vector3 to, Vector3 u, Vector3 v, int fields)
    {
        if (!isNear)
        {
            const float thick = .45f;
            m.Tube(from, to, thick, thick, 4, steel, false);
            return;
        }
        // Four rods along the corners and a zigzag on two sides. A strut ends on the edge where
        // the next one starts, because the sign turns over with each i.
        foreach (int a in (ReadOnlySpan<int>)[-1, 1])
        {
            foreach (int b in (ReadOnlySpan<int>)[-1, 1]) m.Tube(from + u * a + v * b, to + u * a + v * b, .13f, .13f, 3, steel, false);
            for (int i = 0; i < fields; i++)
                m.Tube(Vector3.Lerp(from, to, (float)i / fields) + u * a + v * (i % 2 * 2 - 1), Vector3.Lerp(from, to, (i + 1f) / fields) + u * a - v * (i % 2 * 2 - 1), .08f, .08f, 3, steel, false);
        }
    }

    /// <summary>
    /// Runs for one level only, so each halo is added once even though the dam is built three
    /// times.
    /// </summary>
    void Lamps(Pieces pieces, int done)
    {
        Vector3 warm = new(1, .74f, .40f);
        foreach (int face in (ReadOnlySpan<int>)[-1, 1])
        {
            for (int k = 1; k <= done; k += 2)
            {
                var top = P(Joint(k), face * slim, crest + 3.4f);
                m.Tube(P(Joint(k), face * slim, crest), top, .09f, .09f, 3, Slate, false);
                Lamp(top, 4.5f);
            }
            // Starts inside the pier, which stands proud of Deep by 1.4 or more, and so comes out
            // of its face. Its height is the one LampLight reckons with.
            Vector3 wall = P(gap + pier / 2 + 1, face * Deep(beside), beside), arm = wall + at.Ahead * (face * 3.2f);
            m.Tube(wall, arm, .1f, .1f, 3, Slate, false);
            Lamp(arm, 5);
        }
        // Just above the crane's peak: 19 of mast, 5 to the peak and .3 more, at the place where
        // Build sets the crane.
        pieces.Halos.Add(new(P(Joint(done) - 3, 0, crest + 24.3f), 2.4f, 2.4f, new(1, .2f, .12f), 1, true) { Lamp = LampGroup.Sign, Pulses = true });

        void Lamp(Vector3 middle, float glow)
        {
            m.Shine = 1;
            m.Box(middle, new(.7f, .45f, .7f), Lit, true);
            m.Shine = 0;
            pieces.Halos.Add(new(middle, glow, glow, warm, .7f, true) { Lamp = LampGroup.Sign });
        }
    }
}
