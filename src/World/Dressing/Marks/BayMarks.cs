/*
 * Builds a lighthouse, a portal crane, a bridge's A-shaped pylon and an observatory. Solid shapes
 * go into a MeshBuilder, while stays, halos and lamp posts go to Pieces at world positions. The
 * lighthouse, crane and observatory are drawn around their own origin, so Lighthouse and Rig add
 * foot to what they give to Pieces. Pylon works in world space: it finds its road and station from
 * the landmark, then passes the station and heights to Adorn, which fills a mesh of its own. Crane
 * and Rig must agree on their measures, as must Pylon and Adorn, or stays and arches miss what
 * they belong to.
 */
using static Roadmirth.World.Landmarks;

namespace Roadmirth.World;

/// What one steers by in Saltmere Bay.
static class BayMarks
{
    static readonly Vector3 red = Hex(0xC8402F), roof = Hex(0xB4573C);

    /// White with a red band; its lamp is seen from the whole bay.
    public static void Lighthouse(Pieces pieces, MeshBuilder m, float tall, Vector3 foot)
    {
        float body = tall * .80f;
        for (int k = 0; k < 5; k++)
        {
            float a = k / 5f, b = (k + 1) / 5f;
            // Each ring starts with the radius the last one ended on, from 4.4 at the ground to
            // 2.9 at the top. The lowest reaches 2 below the origin, so that sloping ground leaves
            // no gap under it. Rings 1 and 3 are red.
            m.Tube(new(0, body * a - (k == 0 ? 2 : 0), 0), new(0, body * b, 0), 4.4f - 1.5f * a, 4.4f - 1.5f * b, 14, k is 1 or 3 ? red : White, false);
        }
        m.Tube(new(0, body, 0), new(0, body + .5f, 0), 3.9f, 3.9f, 14, Slate);
        for (int i = 0; i < 14; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 14);
            // Centred at body + 1.05 and 1.1 high, the posts stand on the slab's top at body + .5
            // and end level with the rail at body + 1.6.
            m.Box(new(cos * 3.7f, body + 1.05f, sin * 3.7f), new(.09f, 1.1f, .09f), White);
        }
        m.Tube(new(0, body + 1.5f, 0), new(0, body + 1.6f, 0), 3.75f, 3.75f, 14, White, false);
        // Shine stays on the builder for whatever is added next, so it goes back to 0 right after
        // the lantern, or the roof would shine too.
        m.Shine = 1;
        m.Tube(new(0, body + .5f, 0), new(0, tall - 2.6f, 0), 1.7f, 1.7f, 10, Hex(0xFFF0C0), false);
        m.Shine = 0;
        m.Tube(new(0, tall - 2.6f, 0), new(0, tall - .6f, 0), 2.3f, .2f, 10, red);
        m.Tube(new(0, tall - .6f, 0), new(0, tall + .8f, 0), .08f, .05f, 4, Slate);
        // The arches move in by .5 for every 6.4 of height because the tower tapers. These are
        // fixed metres, not shares of tall: check them when the height or the radii change.
        for (int i = 0; i < 4; i++) Arch(m, -Vector3.UnitZ, Vector3.UnitX, new(0, 3 + i * 6.4f, -4.35f + i * .5f), .5f, 1.5f);
        m.Box(new(9, 2.2f, 2), new(8, 6, 6.5f), White); // the keeper's house
        // The ridge is at 8 and the eaves at 4.9, below the walls' top at 5.2. They reach 3.8 from
        // the ridge where the walls stand at 3.25, so the roof overhangs them.
        foreach (int s in (ReadOnlySpan<int>)[-1, 1]) m.Face(new(0, 1, s), roof, new(4.6f, 8, 2), new(13.4f, 8, 2), new(13.4f, 4.9f, 2 + s * 3.8f), new(4.6f, 4.9f, 2 + s * 3.8f));
        pieces.Halos.Add(new(foot + Vector3.UnitY * (tall - 4), 7, 7, new(1, .93f, .70f), 1.5f, true) { Lamp = LampGroup.Sign });
    }

    /// <summary>
    /// Shared by Crane and Rig, so that the stays end on the boom when either measure changes.
    /// </summary>
    const float craneDeep = 17, cranePortal = 24;

    /// A red portal crane over the quay, its boom out over the ships.
    public static void Crane(MeshBuilder m, float tall)
    {
        const float wide = 13, deep = craneDeep, portal = cranePortal;
        void Beam(Vector3 a, Vector3 b, float thick = .55f) => m.Tube(a, b, thick, thick, 4, red, true, .5f);
        foreach (int x in (ReadOnlySpan<int>)[-1, 1])
        {
            foreach (int z in (ReadOnlySpan<int>)[-1, 1])
            {
                // The legs start at 1.4, which is the top of the blocks they stand on.
                Beam(new(x * wide / 2, 1.4f, z * deep / 2), new(x * wide / 2, portal, z * deep / 2), .75f);
                m.Box(new(x * wide / 2, .7f, z * deep / 2), new(1.6f, 1.4f, 5), Slate);
            }
            Beam(new(x * wide / 2, portal, -deep / 2), new(x * wide / 2, portal, deep / 2), .8f);
            Beam(new(x * wide / 2, 11, -deep / 2), new(x * wide / 2, 11, deep / 2), .6f);
            Beam(new(x * wide / 2, 11, -deep / 2), new(x * wide / 2, portal, deep / 2), .3f);
            Beam(new(x * 2.4f, portal + 1.5f, deep / 2 + 14), new(x * 2.4f, portal + 1.5f, -deep / 2 - 36), .65f); // the boom, towards the sea
            // Both struts on a side meet at one peak, at tall and 2 behind the seaward legs. Rig
            // starts its stays from the same point.
            Beam(new(x * wide / 2, portal, -deep / 2), new(x * 1.6f, tall, -deep / 2 + 2), .5f);
            Beam(new(x * wide / 2, portal, deep / 2), new(x * 1.6f, tall, -deep / 2 + 2), .4f);
        }
        Beam(new(-wide / 2, portal, -deep / 2), new(wide / 2, portal, -deep / 2), .8f);
        Beam(new(-wide / 2, portal, deep / 2), new(wide / 2, portal, deep / 2), .8f);
        // From -42.5 in steps of 4 to 17.5, which makes 16 ties. They are 5 wide and so cover both
        // beams of the boom at 2.4 to either side.
        for (float z = -deep / 2 - 34; z < deep / 2 + 13; z += 4) m.Box(new(0, portal + 1.5f, z), new(5, .3f, .4f), red * .9f);
        m.Box(new(0, portal + 4, deep / 2 + 6), new(6, 5, 8), White);
        m.Box(new(0, portal - 1.6f, -deep / 2 - 14), new(3.2f, 2.8f, 3.2f), White);
        // Ropes this thin are added only to a mesh whose Hair is 0. They end at 15, just above the
        // box's top at 14.9.
        if (m.Hair == 0) foreach (int x in (ReadOnlySpan<int>)[-1, 1]) m.Tube(new(x * 1.2f, portal, -deep / 2 - 20), new(x * 1.2f, 15, -deep / 2 - 20), .05f, .05f, 3, Slate, false);
        m.Box(new(0, 13.6f, -deep / 2 - 20), new(2.44f, 2.6f, 6.06f), Hex(0x3E7F8C));
    }

    /// Its stays and lamps.
    public static void Rig(Pieces pieces, float tall, Vector3 foot)
    {
        // Only foot is added here and nothing is turned, so these points meet the steel if the
        // crane's mesh stands at foot unturned.
        const float deep = craneDeep, portal = cranePortal;
        foreach (int x in (ReadOnlySpan<int>)[-1, 1])
            foreach (float z in (ReadOnlySpan<float>)[-deep / 2 - 34, -deep / 2 - 18, deep / 2 + 13])
                pieces.Wires.Add(new(foot + new Vector3(x * 1.6f, tall, -deep / 2 + 2), foot + new Vector3(x * 2.4f, portal + 2, z), 0, Slate, .12f));
        // One lamp at the peak and one at the boom's seaward end, 36 beyond the legs.
        foreach (var lamp in (ReadOnlySpan<Vector3>)[new(0, tall, -deep / 2 + 2), new(0, portal + 2, -deep / 2 - 36)]) pieces.Halos.Add(new(foot + lamp, 2.2f, 2.2f, new(1, .2f, .12f), 1, true) { Lamp = LampGroup.Sign, Pulses = true });
        for (int i = 0; i < 6; i++) pieces.Halos.Add(new(foot + new Vector3(0, portal - .5f, deep / 2 - i * 8), 1.6f, 1.6f, new(1, .85f, .6f), 1, true) { Lamp = LampGroup.Sign });
    }

    /// An A with the road between its legs; its stays fan out to the deck, and the bay shows between them.
    public static void Pylon(Pieces pieces, MeshBuilder m, Layout region, Landmark mark)
    {
        // The landmark stores no road, so the nearest one is taken. The region needs at least one,
        // as MinBy gives null for none and the next line reads its Id.
        var road = region.Record.Roads.MinBy(r => region.Roads[r.Id].Nearest(mark.X, mark.Z).Distance)!;
        var curve = region.Roads[road.Id];
        const double room = 4.6; // beside the road: above it the legs lean inwards, and the camera passes there
        const int stays = 7;
        const double apart = 15; // metres along the deck
        double at = curve.Nearest(mark.X, mark.Z).S, half = region.WidthAt(road, at) / 2, leg = half + room;
        var here = curve.At(at);
        // Top and foot come from the landmark's height but the deck from the road's. Legs and
        // beams are measured between them.
        float deck = here.Position.Y, top = (float)(mark.Y + mark.Height), foot = (float)mark.Y - 7;
        // The station gives only the place across and along the road. Its height is replaced, so y
        // is a height in the world and not one above the deck.
        Vector3 P(double right, float y, double ahead = 0) => (here.Beside(right) + here.Ahead * (float)ahead) with { Y = y };
        m.Fabric = Fabric.Masonry;
        foreach (int s in (ReadOnlySpan<int>)[-1, 1])
        {
            m.Tube(P(s * (leg + 2), foot), P(s * leg, deck), 2.3f, 1.9f, 8, White, false);
            m.Tube(P(s * leg, deck), P(s * 1.1, top - 14), 1.9f, 1.1f, 8, White, false);
            for (int k = 1; k <= stays; k++)
                foreach (int way in (ReadOnlySpan<int>)[-1, 1])
                {
                    // The k-th stay lands 15 k metres from the pylon, up to 105, and is fixed 1.6
                    // higher than the one before. The longest thus hangs highest and they don't
                    // cross. Where the road is no longer a bridge there is no deck to hold, and
                    // the stay is left out.
                    var end = curve.At(at + way * k * apart);
                    if (!region.Has(road, SectionKind.Bridge, end.S)) continue;
                    pieces.Wires.Add(new(P(s * .8, top - 15 + k * 1.6f), end.Beside(s * (half + .35), .2), .3f, White, .15f));
                }
            pieces.Halos.Add(new(P(s * leg, deck + 2), 3.5f, 3.5f, new(.80f, .92f, 1), .8f, true) { Lamp = LampGroup.Sign });
        }
        m.Tube(P(0, top - 15), P(0, top), 1.7f, 1.2f, 8, White);
        m.Tube(P(-leg - .8, deck - 3), P(leg + .8, deck - 3), 1.2f, 1.2f, 6, White);
        foreach (var (high, beyond) in (ReadOnlySpan<(float, float)>)[(.7f, 9), (3, 4.2f)]) m.Tube(P(0, foot - 2), P(0, (float)mark.Y + high), (float)leg + beyond + .8f, (float)leg + beyond, 16, Stone); // an island in two steps
        pieces.Halos.Add(new(P(0, top + 1), 3, 3, new(1, .2f, .12f), 1, true) { Lamp = LampGroup.Sign, Pulses = true });
        // Throws if the pylon isn't strictly inside a bridge section of its road, so the landmark
        // has to be placed on one.
        var bridge = road.Sections.First(section => section.Kind == SectionKind.Bridge && at > section.From && at < section.To);
        var (first, step) = Bridges.Pillars(bridge);
        foreach (float high in beams) // they hold the legs apart
        {
            // The same share is used for the height and for the distance between the legs, which
            // run straight from leg at the deck to 1.1 at top - 14. With leg = 10 and a share of
            // .38 the beam reaches 6.6 to either side.
            float y = float.Lerp(deck, top - 14, high), wide = float.Lerp((float)leg, 1.1f, high);
            m.Tube(P(-wide, y), P(wide, y), 1.1f, 1.1f, 6, White, false);
        }
        Adorn(pieces, here, (float)leg, deck, top);
        m.Fabric = Fabric.None;
        // Each sixth pillar, counted from the bridge's first, has a lamp. Counting pillars rather
        // than metres keeps the posts on top of them.
        for (double s = first + 6 * step; s < bridge.To; s += 6 * step) // lamps on the parapet's pillars
            foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            {
                // Only the stretch within 170 metres of the pylon is lit.
                if (Math.Abs(s - at) > 170) continue;
                var (pillar, aside) = (curve.At(s), side * (half + .42));
                pieces.Put(LampPosts.Round, pillar.Beside(aside, Bridges.PillarTop), pillar.Heading);
                pieces.Halos.Add(new(pillar.Beside(aside, Bridges.PillarTop + LampPosts.Globe), .7f, .7f, new(1, .72f, .38f), 1, true) { Lamp = LampGroup.Sign });
            }
    }

    /// How far up a pylon's legs its beams are, as shares.
    static readonly float[] beams = [.38f, .72f];

    /// Below each beam an arch, around its legs collars, a wind rose over the road, a golden ball on top. Weak computers do without.
    static void Adorn(Pieces pieces, Station here, float leg, float deck, float top)
    {
        const int steps = 10;
        var m = pieces.Mesh(.02f);
        // Has to stay the height at which Pylon ends its legs, because Wide follows their slope
        // from the deck up to here.
        float head = top - 14;
        float Wide(float y) => float.Lerp(leg, 1.1f, (y - deck) / (head - deck));
        Vector3 P(float right, float y, float ahead = 0) => (here.Beside(right) + here.Ahead * ahead) with { Y = y };
        foreach (float high in beams)
        {
            // The crown is 1.2 below the beam's axis, just under its radius of 1.1. The arch
            // springs from the legs' width at its own lower end, less 1.2, so it stays between
            // them.
            float crown = float.Lerp(deck, head, high) - 1.2f, rise = Wide(crown) * 1.15f, half = Wide(crown - rise) - 1.2f;
            // Half an ellipse from the left leg (i = 0) over the crown (i = 5) to the right one (i
            // = 10). The pattern always matches: it only names sine and cosine within an
            // expression.
            Vector3 On(int i) => MathF.SinCos(MathF.PI * i / steps) is var (sin, cos) ? P(-cos * half, crown - rise * (1 - sin)) : default;
            for (int i = 0; i < steps; i++) m.Tube(On(i), On(i + 1), .62f, .62f, 6, White, false);
        }
        foreach (float share in (ReadOnlySpan<float>)[.06f, beams[0], beams[1], 1])
            foreach (int s in (ReadOnlySpan<int>)[-1, 1])
            {
                // The leg's own radius at that height plus .35, so a collar stands out evenly: at
                // .38 the leg has 1.6 and the collar 1.95.
                float y = float.Lerp(deck, head, share), thick = float.Lerp(1.9f, 1.1f, share) + .35f;
                m.Tube(P(s * Wide(y - .6f), y - .6f), P(s * Wide(y + .6f), y + .6f), thick, thick, 8, White * .93f);
            }
        float middle = float.Lerp(deck, head, beams[0]);
        foreach (int way in (ReadOnlySpan<int>)[-1, 1])
        {
            const int points = 16;
            const float rim = 3, field = 2.6f;
            var towards = here.Ahead * way;
            m.Tube(P(0, middle, way * .2f), P(0, middle, way * 1.4f), rim, rim, 20, White);
            // Turn counts sixteenths of a circle from straight up. The offset of 1.42 puts the
            // rose just before the disc, which ends at 1.4, and out1 lifts its points further so
            // that they don't flicker against the field.
            Vector3 Q(float turn, float away, float out1) => MathF.SinCos(turn * MathF.Tau / points) is var (sin, cos) ? P(sin * away, middle + cos * away, way * (1.42f + out1)) : default;
            m.Face(towards, Hex(0x2F5F86), [.. Enumerable.Range(0, points).Select(i => Q(i, field, 0))]);
            // Eight points, long at multiples of 4 and short between them. Each is two triangles,
            // one bright and one dark, which makes it look folded. Long ones lie further out and
            // so cover the short ones.
            for (int i = 0; i < points; i += 2)
            {
                float length = i % 4 == 0 ? field * .94f : field * .6f;
                foreach (int s in (ReadOnlySpan<int>)[-1, 1]) m.Face(towards, Gold * (s > 0 ? 1.1f : .72f), Q(i, length, i % 4 == 0 ? .06f : .03f), Q(i + s, field * .24f, .03f), Q(0, 0, .06f));
            }
        }
        m.Tube(P(0, top), P(0, top + 2.4f), .5f, .1f, 6, Gold, false);
        m.Puff(P(0, top + 1), new(1.1f), Gold * 1.1f, Gold * .7f, 0, 1);
        // Add may give back null, so the chunk is set up only if there is one.
        if (pieces.Add(Engine.Ground.Solid, [m], [900], shadow: true) is { } chunk) chunk.LushLevels = 1;
    }

    public static void Observatory(MeshBuilder m, float tall)
    {
        // The dome is .92 of its radius high, so the wall stops that much below tall and the
        // dome's top comes out at tall.
        float r = 7.5f, wall = tall - r * .92f;
        m.Tube(new(0, -2, 0), new(0, wall, 0), r, r, 16, White, false);
        for (int k = 0; k < 4; k++)
        {
            float a = k * MathF.PI / 8, b = (k + 1) * MathF.PI / 8;
            // Four rings of 22.5 degrees each. A ring starts .1 wider than the last one ended,
            // which leaves a small ledge at each seam.
            m.Tube(new(0, wall + r * MathF.Sin(a) * .92f, 0), new(0, wall + r * MathF.Sin(b) * .92f, 0), r * MathF.Cos(a) + .1f, r * MathF.Cos(b), 16, White * (.97f - .02f * k), false);
        }
        m.Box(new(0, wall + r * .5f, -r * .72f), new(1.8f, r * .9f, r * .5f), Slate); // the slit
        // Starts at x = 6, inside the tower's wall at 7.5, so no gap shows between the two. Its
        // top at 4.1 is where the flat roof begins.
        m.Box(new(r + 3, 1.6f, 0), new(9, 5, 7), White);
        m.Box(new(r + 3, 4.3f, 0), new(9.6f, .4f, 7.6f), roof);
    }
}
