/*
 * Builds the meshes of industrial buildings, from silos and tanks to scrap heaps, on plots that a
 * Mason has measured. Raise picks a builder by id, and the builder works in the Mason's own space:
 * x along the front, z towards the yard, the yard's ground at y = 0. Shapes that must show from
 * afar go through Both into the near and far mesh, while finer parts go to Near alone. Halos and
 * smoke are kept in Pieces rather than in a mesh, so their points are first brought into the world
 * with m.Pose.
 */
namespace Roadmirth.World;

/// Silos, tanks, chimneys, columns and heaps of industry.
static class Industry
{
    static readonly Vector3 silver = Hex(0xC9CDCC), rust = Hex(0x9A5A3C), ceiling = Hex(0xE0A268);

    /// Metres from the tips of silos to the lamp on the bridge between them.
    public const float LampOverSilos = 1.8f;

    /// <summary>
    /// Raise asks this too, so an id added here also gets a bridge at m.High; its builder should
    /// end its tips at that height.
    /// </summary>
    public static bool HasLampBridge(string id) => id is "Silo" or "Silos" or "Cement";

    /// Name: of the place.
    public static void Raise(Pieces pieces, Mason m, string id, string name)
    {
        // An id that matches no case draws nothing and raises no error. Only the tanks use the
        // name.
        switch (id)
        {
            case "Silo": Silo(m, 0, 0, Math.Min(m.Wide, m.Deep) / 2); break;
            case "Silos":
                // A plot 30 wide and 8 deep gives (int)3.75 = 3 silos. The 4 stops a shallow plot
                // from being cut into many slim ones, and the 1 keeps a silo on a plot narrower
                // than that.
                int count = Math.Max(1, (int)(m.Wide / Math.Max(4, m.Deep)));
                // Centres sit in the middle of equal shares: for 3 silos on 30 metres at -10, 0
                // and 10. Taking .2 off the radius leaves at least .4 metres between neighbours.
                for (int i = 0; i < count; i++) Silo(m, (i + .5f) / count * m.Wide - m.Wide / 2, 0, Math.Min(m.Deep, m.Wide / count) / 2 - .2f);
                break;
            case "Cement":
                for (int i = 0; i < 3; i++) Silo(m, (i - 1) * m.Wide / 3, 0, Math.Min(m.Deep, m.Wide / 3) / 2 - .15f);
                // The block reaches from .2 metres inside the plot's front edge to 2.2 metres
                // beyond it, so it needs that much free yard.
                m.Both(b => b.Box(new(0, 2.2f, m.Deep / 2 + 1), new(m.Wide * .6f, 4.4f, 2.4f), Mason.Orange));
                break;
            case "Tank1" or "Tank2" or "Tank3": Tank(m, name); break;
            case "Chimney": Chimney(pieces, m); break;
            case "Columns": Columns(pieces, m); break;
            case "Rack": Rack(pieces, m); break;
            case "Steel": Steel(m); break;
            // The number seeds the dice: each heap looks the same on every run, yet the two
            // differ.
            case "Heap1" or "Heap2": Scrap(m, id == "Heap1" ? 3 : 8); break;
        }
        if (HasLampBridge(id)) LampBridge(m);
    }

    static void LampBridge(Mason m)
    {
        // The deck reaches .35 of the width to either side, just past the outer tips of three
        // silos, which stand at a third of it.
        m.Near.Box(new(0, m.High, 0), new(m.Wide * .7f, .12f, .9f), Mason.Steel, true);
        // Boxes are placed by their middle, hence half the height: the mast runs from the deck up
        // to LampOverSilos above it.
        m.Near.Box(new(0, m.High + LampOverSilos / 2, 0), new(.12f, LampOverSilos, .12f), Mason.Steel);
    }

    static void Silo(Mason m, float x, float z, float r)
    {
        // The shaft takes 86% of the height and the cone the rest, so that the tip ends exactly at
        // m.High, where the bridge lies.
        float body = m.High * .86f;
        m.Both(b =>
        {
            // Starts a metre below the ground, so that no gap shows where the ground falls away.
            b.Tube(new(x, -1, z), new(x, body, z), r, r, 14, silver, false);
            b.Tube(new(x, body, z), new(x, m.High, z), r + .08f, .5f, 14, silver * .92f);
        });
        for (float y = 1.5f; y < body; y += 1.9f) m.Near.Tube(new(x, y, z), new(x, y + .12f, z), r + .05f, r + .05f, 14, silver * .84f, false);
        // Two rails of a ladder on the yard's side, .25 metres off the shaft; the next loop lays
        // the rungs between them.
        foreach (int s in (ReadOnlySpan<int>)[-1, 1]) m.Near.Box(new(x + s * .25f, body / 2, z + r + .25f), new(.06f, body, .06f), Mason.Grey);
        for (float y = .5f; y < body; y += .45f) m.Near.Box(new(x, y, z + r + .25f), new(.5f, .05f, .05f), Mason.Grey);
    }

    /// Bright sheets in rings, the company's name around them, rust below the rim, stairs.
    static void Tank(Mason m, string name)
    {
        float r = Math.Min(m.Wide, m.Deep) / 2, high = m.High;
        m.Both(b =>
        {
            b.Tube(new(0, -1, 0), new(0, high, 0), r, r, sides, Mason.White, false);
            b.Tube(new(0, high, 0), new(0, high + 1.1f, 0), r, .6f, sides, Mason.White * .94f);
            // Bands are wider than the shell by a few centimetres, or they would lie in the same
            // surface and flicker. They may be this close only because they share its number of
            // sides.
            b.Tube(new(0, -1, 0), new(0, high * .10f, 0), r + .05f, r + .05f, sides, rust * 1.1f, false);
            b.Tube(new(0, high * .30f, 0), new(0, high * .38f, 0), r + .04f, r + .04f, sides, Mason.Orange, false);
            b.Tube(new(0, high * .38f, 0), new(0, high * .74f, 0), r + .04f, r + .04f, sides, Mason.Teal, false);
            // Only the first word of the name is used. It is set at .56 of the height, the middle
            // of the teal band from .38 to .74, and farther out than the band.
            Around(b, name.Split(' ')[0], r + .12f, high * .56f, high * .2f);
        });
        m.Near.Tube(new(0, high - .25f, 0), new(0, high + .1f, 0), r + .16f, r + .16f, sides, Mason.Steel, false);
        for (int i = 0; i < sides; i++) // rain leaves rust where sheets meet
        {
            // The streak hangs from just below the rim down to low. A dice of .5 gives a lower end
            // at .85 of the height and a width of .27 metres.
            float a = (i + .5f) * MathF.Tau / sides, low = high * (.94f - .18f * Noise.Dice(i, 7, 4)), wide = .12f + .3f * Noise.Dice(i, 8, 4);
            // Dividing by r turns metres into radians, and .3 narrows the streak at its lower end.
            // On returns points in the world, so the pose's translation is taken off again to
            // leave the bare outward direction.
            m.Near.Wall(On(a, 0) - m.Pose.Translation, Vector3.Lerp(Mason.White, rust, .2f), Vector3.Lerp(Mason.White, rust, .75f), On(a - wide / r * .3f, low), On(a + wide / r * .3f, low), On(a + wide / r, high - .25f), On(a - wide / r, high - .25f));
        }
        Stairs(m.Near, r, high);

        // Angle 0 is the front, towards the yard; .06 metres keep the streaks outside the shell
        // and its painted bands.
        Vector3 On(float angle, float y) => Vector3.Transform(new(MathF.Sin(angle) * (r + .06f), y, MathF.Cos(angle) * (r + .06f)), m.Pose);
    }

    /// <summary>
    /// Shell, bands and streaks share this. With other facets a band would cut through the shell:
    /// at a radius of 8 the middle of a flat side lies about .1 metres inside the circle, more than
    /// the .04 a band stands out.
    /// </summary>
    const int sides = 20;

    /// They wind round a tank, between its wall and a string that holds the treads.
    static void Stairs(MeshBuilder mesh, float r, float high)
    {
        const int treads = 18;
        // 18 treads at .13 radians wind about 134 degrees round the tank. A tread covers .11 of
        // its .13, which leaves a slit before the next.
        const float first = 1.2f, turn = .13f, half = .055f; // radians; of a tread
        // Measured from the shell: the inner edge lies .1 metres inside it, so that no gap opens
        // along the flat sides.
        const float wall = -.1f, wide = 1.05f, lowest = .3f; // metres
        for (int k = 0; k < treads; k++)
        {
            // The same corners are laid twice, facing down and up, so that a tread shows from
            // below as well.
            foreach (int s in (ReadOnlySpan<int>)[-1, 1]) mesh.Face(new(0, s, 0), Mason.Steel, At(k, wall, -half), At(k, wide, -half), At(k, wide, half), At(k, wall, half));
            if (k > 0) mesh.Tube(At(k - 1, wide), At(k, wide), .12f, .12f, 3, Mason.Steel, false);
        }

        Vector3 At(int tread, float away, float ahead = 0)
        {
            // Here the angle counts from x towards z, unlike in Tank and Around, where it counts
            // from z towards x. The rise per tread is high / treads: half a metre on a tank of 9.
            var (sin, cos) = MathF.SinCos(first + tread * turn + ahead);
            return new(cos * (r + away), lowest + tread * high / treads, sin * (r + away));
        }
    }

    /// A word three times round a tank, so that it is read from wherever one comes.
    public static void Around(MeshBuilder mesh, string word, float r, float y, float high)
    {
        const float share = .66f;
        word = word.ToUpperInvariant();
        // Shrinks a long word to 66% of its third of the circle and never enlarges a short one. At
        // a radius of 6 a third is 12.6 metres, so a word 10 metres wide is scaled by .83.
        high *= Math.Min(1, share * r * MathF.Tau / 3 / Forge.Width(word, high));
        // Taken once, outside the loops: stack memory is only given back when the method returns,
        // so taking it per stroke would pile up.
        Span<Vector3> ring = stackalloc Vector3[4];
        for (int copy = 0; copy < 3; copy++)
            foreach (var stroke in Forge.Strokes(word, high, .2f))
            {
                for (int i = 0; i < ring.Length; i++)
                {
                    // Bends the flat word round the tank: a distance along it, divided by the
                    // radius, is an angle. At a radius of 6, 3 metres become half a radian.
                    float angle = copy * MathF.Tau / 3 - stroke[i].X / r;
                    ring[i] = new(MathF.Sin(angle) * r, y + stroke[i].Y, MathF.Cos(angle) * r);
                }
                // The corner without its height points straight out from the axis, which holds
                // only while the tank stands at the mesh's origin.
                mesh.Face(ring[0] with { Y = 0 }, Mason.White, ring);
            }
    }

    static void Chimney(Pieces pieces, Mason m)
    {
        m.Both(b =>
        {
            b.Tube(new(0, -1, 0), new(0, m.High, 0), 1.9f, 1.15f, 12, Hex(0xB86A4C), false);
            // Repeats the shaft's taper from 1.9 to 1.15, a loss of .75 over the height, plus .03
            // to lie outside it. Whoever changes the shaft's radii must change these too.
            foreach (float y in (ReadOnlySpan<float>)[.80f, .90f]) b.Tube(new(0, m.High * y, 0), new(0, m.High * (y + .05f), 0), 1.9f - .75f * y + .03f, 1.9f - .75f * (y + .05f) + .03f, 12, Mason.White, false);
        });
        pieces.Stand(m.Pose.Translation, new(3.5f, m.High, 3.5f), m.Heading);
        Smoke(pieces, m.Pose.Translation + Vector3.UnitY * m.High, .6f, new(.92f, .90f, .86f));
    }

    /// Columns with platforms and hundreds of lamps.
    static void Columns(Pieces pieces, Mason m)
    {
        int count = Math.Max(3, (int)(m.Wide / 4.5f));
        for (int i = 0; i < count; i++)
        {
            // Heights, radii and rows vary by index: even columns stand .15 of the depth behind
            // the middle, odd ones as far before it, so neighbours do not form a flat line.
            float x = (i + .5f) / count * m.Wide - m.Wide / 2, high = m.High * (.55f + .45f * Noise.Dice(i, 3, 4)), r = 1.1f + .6f * Noise.Dice(i, 5, 4), z = (i % 2 - .5f) * m.Deep * .3f;
            m.Both(b =>
            {
                b.Tube(new(x, -1, z), new(x, high * .78f, z), r, r, 10, silver, false);
                b.Tube(new(x, high * .78f, z), new(x, high, z), r, r, 10, i % 2 == 0 ? Mason.Orange : rust * .9f, false);
                b.Tube(new(x, high * .86f, z), new(x, high * .90f, z), r + .03f, r + .03f, 10, Mason.White, false);
                b.Tube(new(x, high, z), new(x, high + r, z), r, .1f, 10, silver * .9f);
            });
            m.Near.Tube(new(x + r + .35f, -1, z), new(x + r + .35f, high * .94f, z), .2f, .2f, 6, silver * .7f); // what rises in it comes down here
            m.Near.Box(new(x, high / 2, z + r + .1f), new(.5f, high, .07f), Mason.Steel); // a ladder
            // A platform every 6 metres from 5 up: a column of 20 metres gets them at 5, 11 and
            // 17, and with them 12 lamps.
            for (float y = 5; y < high; y += 6)
            {
                m.Near.Tube(new(x, y, z), new(x, y + .14f, z), r + 1, r + 1, 10, Mason.Steel * .8f);
                for (int k = 0; k < 4; k++)
                {
                    // Quarter turns round the platform, just inside its edge, at the height of a
                    // railing; halos need the point in the world.
                    var lamp = Vector3.Transform(new(x + MathF.Cos(k * 1.57f) * (r + .9f), y + 1.1f, z + MathF.Sin(k * 1.57f) * (r + .9f)), m.Pose);
                    pieces.Halos.Add(new(lamp, .55f, .55f, new(1, .82f, .52f), .9f, true) { Lamp = LampGroup.Wall });
                }
            }
        }
        for (int k = 0; k < 5; k++) // pipes between them
            m.Near.Tube(new(-m.Wide / 2, 3 + k * .7f, m.Deep * .3f), new(m.Wide / 2, 3 + k * .7f, m.Deep * .3f), .2f, .2f, 6, k % 2 == 0 ? silver : Mason.Orange);
    }

    /// A roof over parked tankers, with a footbridge beside them and the arms that fill them; by night its lamps make it one bright hall.
    static void Rack(Pieces pieces, Mason m)
    {
        const float apart = 9.8f, parapet = 1.05f, arms = 7.4f, clear = 3.4f, over = 4.2f;
        // High is the floor of the footbridge here, and the roof stands clear above it. Posts,
        // parapet and sign are all placed from back, the side away from the yard.
        float half = m.Wide / 2, deep = m.Deep / 2, back = -deep + .1f, roof = m.High + clear;
        m.Both(b =>
        {
            b.Box(new(0, m.High, 0), new(m.Wide, .24f, m.Deep), Mason.Steel);
            b.Box(new(0, m.High + parapet / 2, back), new(m.Wide, parapet, .08f), Mason.Teal);
            // Shifted by half of over, so that only the yard's side overhangs: with a depth of 6
            // the roof runs from -3 to 7.2.
            b.Box(new(0, roof, over / 2), new(m.Wide + 1, .2f, m.Deep + over), Mason.White, true);
            // Shine stays on the mesh until it is changed, so it is set back to 0 after the
            // ceiling, or the parts that follow would shine as well.
            b.Shine = .4f;
            b.Face(-Vector3.UnitY, ceiling, new(-half, roof - .11f, -deep), new(half, roof - .11f, -deep), new(half, roof - .11f, deep + over), new(-half, roof - .11f, deep + over));
            b.Shine = 0;
            b.Box(new(0, roof, back - .3f), new(m.Wide + 1.1f, .7f, .12f), Mason.Orange);
            for (float x = -half + .3f; x < half; x += apart) b.Tube(new(x, -.3f, back), new(x, roof, back), .17f, .17f, 6, Mason.White, false);
        });
        for (float x = -half + apart / 4; x < half; x += apart / 2)
        {
            m.Near.Box(new(x, roof - .22f, over / 2), new(.16f, .24f, m.Deep + over), Mason.Steel); // girders below the roof
            m.Near.Box(new(x, m.High + parapet / 2, back - .07f), new(.09f, parapet, .06f), Mason.White);
        }
        m.Near.Box(new(0, m.High + parapet + .04f, back), new(m.Wide, .08f, .2f), Mason.White); // the handrail
        foreach (float x in (ReadOnlySpan<float>)[-half * .55f, half * .55f]) m.Write("Canyon Rail", new(x, roof, back - .40f), -Vector3.UnitZ, .40f, Hex(0xFFF0CC));
        // Start and step must equal those of the loop that sets the posts, or the braces would
        // hang beside them.
        for (float x = -half + .3f; x < half; x += apart) // braces at the posts
            foreach (int side in (ReadOnlySpan<int>)[-1, 1]) m.Near.Tube(new(x, roof - 1.5f, back), new(x + side * 1.4f, roof - .3f, back), .09f, .09f, 4, Mason.White, false);
        foreach (int end in (ReadOnlySpan<int>)[-1, 1]) m.Near.Box(new(0, roof + end * .3f, back - .38f), new(m.Wide + 1.1f, .1f, .06f), Mason.White);
        foreach (int k in (ReadOnlySpan<int>)[0, 1]) m.Near.Tube(new(-half, .2f, back + .5f + k * .5f), new(half, .2f, back + .5f + k * .5f), .2f, .2f, 7, k == 0 ? silver : Mason.Red); // on the ground, or they would hide the wheels
        for (float x = -half + arms / 2; x < half; x += arms)
        {
            // The arms hang outside the footbridge but still below the overhang, and end .3 metres
            // under its floor. Their lamps sit halfway between two arms.
            Vector3 joint = new(x, roof - .1f, deep + 1.9f);
            m.Near.Tube(joint, joint with { Y = m.High - .3f }, .12f, .12f, 6, Mason.Red, false);
            m.Near.Shine = .9f;
            m.Near.Box(new(x + arms / 2, roof - .16f, deep), new(2.4f, .1f, .4f), Strokes.White);
            m.Near.Shine = 0;
            pieces.Halos.Add(new(Vector3.Transform(new(x + arms / 2, roof - .5f, deep), m.Pose), 1.8f, 1.2f, new(1, .78f, .46f), .9f, true) { Lamp = LampGroup.Wall });
        }
        // The share of the half width also yields the worker's number: -.78, -.42 and .52 become
        // -7, -3 and 4. Adding 180 turns them away from the yard.
        foreach (var (along, does) in (ReadOnlySpan<(float, string)>)[(-.78f, "Noting"), (-.42f, "Sweeping"), (.52f, "Guiding")]) Folk.PutWorker(pieces, (int)(along * 9), Before(along), m.Heading + 180, does);
        Folk.Gather(pieces, Before(.05f), m.Heading + 180);
        foreach (float along in (ReadOnlySpan<float>)[-.9f, -.6f, .3f, .8f]) pieces.PutLoose(Streets.Planter, Before(along), 0);
        m.Near.Face(new(-1, 1, 0), Mason.Steel, new(-half, m.High, -deep), new(-half, m.High, deep), new(-half - 3.6f, 0, deep), new(-half - 3.6f, 0, -deep)); // the stairs

        // A point on the ground 1.7 metres behind the rack, in the world; along runs from -1 to 1
        // over its width.
        Vector3 Before(float along) => Vector3.Transform(new(along * half, 0, back - 1.7f), m.Pose);
    }

    static void Steel(Mason m)
    {
        // Seven beams side by side in two layers. i / 7 divides whole numbers, so it is 0 or 1 and
        // gives heights of .3 and .8.
        for (int i = 0; i < 14; i++)
            m.Both(b => b.Box(new((i % 7 - 3) * m.Wide / 8, .3f + i / 7 * .5f, 0), new(m.Wide / 10, .32f, m.Deep * .9f), rust * (.9f + .03f * (i % 5))));
    }

    /// Old cars and iron, in layers.
    static void Scrap(Mason m, int seed)
    {
        var dice = new Random(seed);
        uint[] coats = [0x8A4A3A, 0x4F6A76, 0xB08A4A, 0x6A7A5A, 0x9A9288, 0x7A3A34];
        for (float y = .6f; y < m.High; y += 1.15f)
        {
            // What is left of the width at this height, which makes the heap a cone. At a height
            // of 6 the lowest layer gets 28 boxes within 90% of the plot, the top one 8 within
            // 13%.
            float left = 1 - y / m.High;
            for (int i = 0; i < 4 + 26 * left; i++)
            {
                // The order of the draws decides the whole heap: one draw more or less changes
                // everything after it.
                Vector3 at = new((dice.NextSingle() - .5f) * m.Wide * left, y, (dice.NextSingle() - .5f) * m.Deep * left), size = new(1.6f + dice.NextSingle() * 2.6f, 1.1f, 1.5f + dice.NextSingle());
                var coat = Hex(coats[dice.Next(coats.Length)]);
                m.Near.Box(at, size, coat);
                // From afar half the boxes do, each a quarter larger to close the gaps.
                if (i % 2 == 0) m.Far.Box(at, size * 1.25f, coat);
            }
        }
    }

    /// Drifts and grows in a wind that turns with the height, so that from no side it rises like a pillar.
    public static void Smoke(Pieces pieces, Vector3 from, float strength, Vector3 colour)
    {
        for (int i = 0; i < 40; i++)
        {
            // Runs from 0 at the mouth to 1 at the last puff. One way grows with k and the other
            // with its square, which bends the trail: halfway it is about 37 metres along x but 24
            // along z. These are the world's axes, so plumes drift alike however their buildings
            // stand.
            float k = i / 39f;
            pieces.Smoke.Add(new(from + new Vector3(75 * k + 2.5f * MathF.Sin(i * 1.3f), 2 + k * 80 * strength, 95 * k * k + 2 * MathF.Cos(i)), (3.2f + 22 * k) * strength, (3.4f + 16 * k) * strength,
                colour * (.62f + .42f * k), .75f * (1 - k) * (1 - k) + .02f, false));
        }
    }
}
