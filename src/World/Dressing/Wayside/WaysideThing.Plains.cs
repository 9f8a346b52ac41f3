/*
 * Builds the roadside props for regions whose name ends in 3, once, when Of first reads
 * plains.Value. Every entry comes from Make in the end, also those of Mailbox and Beehives, so
 * each has three meshes, for Hair 0, .09 and .18. Recipes mostly ignore Hair; the wind pump reads
 * it to close its wheel from afar. State set on the builder, such as the Fabric of the hay, holds
 * until the recipe ends, so the order of the parts matters.
 */
namespace Roadmirth.World;

/// On the plains: what a farm has to spare.
sealed partial record WaysideThing
{
    /// <summary>
    /// Mailbox and Beehives make new props at each call, so those here are not the same objects as
    /// in the lists of other regions.
    /// </summary>
    static readonly Lazy<WaysideThing[]> plains = new(() =>
    [
        new(Mailbox(), 2.9f, 2, new(.3f, 1.2f, .3f)),
        new(Make("hay wagon", 420, b =>
        {
            b.Box(new(0, 1.05f, 0), new(5.4f, .16f, 2.2f), red, true);
            foreach (int s in (ReadOnlySpan<int>)[-1, 1])
                foreach (int t in (ReadOnlySpan<int>)[-1, 1]) b.Tube(new(s * 1.9f, .52f, t * .95f), new(s * 1.9f, .52f, t * 1.15f), .5f, .5f, 9, iron, true, 0, white * .8f);
            // Bed, wheels and shaft have to come before the Fabric is set, or they would get that
            // of the hay.
            b.Tube(new(2.7f, .8f, 0), new(4.6f, .35f, 0), .06f, .05f, 4, iron);
            (b.Fabric, b.Share) = (Fabric.Bark, 1); // it is drawn out, as straw is
            // Four bales below and three above, shifted by half a step of 1.32 to lie across the
            // joints. The remainder gives the shades .78, 1.10, .94, .78 below and .94, .78, 1.10
            // above, so no two bales that touch look the same.
            for (int row = 0; row < 2; row++) for (int i = 0; i < 4 - row; i++) b.Box(new(-2.0f + i * 1.32f + row * .66f, 1.6f + row * .92f, 0), new(1.24f, .88f, 2.0f), hay * (.78f + .16f * ((i * 2 + row) % 3)));
        }), 6.5f, 4, new(5.4f, 3, 2.2f)),
        new(Make("wind pump", 900, b =>
        {
            foreach (int s in (ReadOnlySpan<int>)[-1, 1])
                foreach (int t in (ReadOnlySpan<int>)[-1, 1])
                {
                    b.Tube(new(s * 1.5f, -.3f, t * 1.5f), new(s * .22f, 10, t * .22f), .07f, .05f, 4, iron, false);
                    // The ends lie on the legs, which are about 1.09 out at height 3 and .67 at
                    // 6.4. Whoever moves the legs must work these out again.
                    b.Tube(new(s * 1.1f, 3, t * 1.1f), new(s * .67f, 6.4f, -t * .67f), .035f, .035f, 3, iron, false);
                }
            // The share of its 30 degrees that a vane fills: 18 degrees in the two nearer meshes,
            // all 30 at a Hair of .18, where the wheel becomes a closed disc.
            float vane = b.Hair > .1f ? 1 : .6f; // from afar single ones would be a swarm of specks
            for (int i = 0; i < 12; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / 12);
                var (sin2, cos2) = MathF.SinCos((i + vane) * MathF.Tau / 12);
                // A triangle with its point at the hub. Its outer corners lie .16 apart in z,
                // which sets the vane aslant, and it is drawn once for each side.
                foreach (int face in (ReadOnlySpan<int>)[-1, 1]) b.Face(new(0, 0, face), Hex(0xC9D0CF) * (i % 3 == 0 ? .8f : 1), new(cos * .4f, 10.2f + sin * .4f, .7f), new(cos * 1.9f, 10.2f + sin * 1.9f, .62f), new(cos2 * 1.9f, 10.2f + sin2 * 1.9f, .78f));
            }
            foreach (int face in (ReadOnlySpan<int>)[-1, 1]) b.Face(new(face, 0, 0), red, new(0, 10.2f, -.4f), new(0, 10.9f, -2.6f), new(0, 9.5f, -2.6f));
            b.Tube(new(2.6f, 0, 0), new(2.6f, 1.1f, 0), 1.1f, 1.1f, 10, Hex(0x8A9AA0), true, 0, Hex(0x5F8FA0));
        }), 26, 6, new(3, 10, 3)),
        new(Make("pumpkin cart", 260, b =>
        {
            b.Box(new(0, .8f, 0), new(2.2f, .1f, 1.2f), pale, true);
            foreach (int s in (ReadOnlySpan<int>)[-1, 1])
            {
                // The radius equals the height of the axle, so the wheels stand on the ground, and
                // they begin .04 outside the bed.
                b.Tube(new(s * 1.14f, .5f, 0), new(s * 1.24f, .5f, 0), .5f, .5f, 12, wood, true, 0, wood * 1.25f);
                b.Tube(new(s * .7f, .78f, .5f), new(s * .5f, .04f, 1.8f), .05f, .05f, 4, wood, false); // it rests on its shafts
            }
            // i / 4 and i / 8 divide whole numbers: the first eight make two rows of four, and
            // only i = 8 is raised by .3, to 1.32. With fractions the rows would run askew.
            for (int i = 0; i < 9; i++) b.Blob(new(-.8f + i % 4 * .54f + i / 4 * .1f, 1.02f + i / 8 * .3f, -.34f + i / 4 * .34f), new(.27f, .2f, .27f), Hex(0xC4682A), Hex(0x94461F), .08f, i);
            b.Box(new(-1.5f, .7f, .5f), new(.08f, 1.4f, .08f), wood, true);
            b.Box(new(-1.5f, 1.25f, .56f), new(1.0f, .5f, .05f), white);
        }), 4, 3, new(2.2f, 1, 1.2f)),
        new(Beehives(), 5.5f, 3, new(3.6f, 1.2f, .8f)),
        new(Make("scarecrow", 240, b =>
        {
            b.Tube(new(0, -.3f, 0), new(0, 1.9f, 0), .05f, .05f, 4, wood);
            b.Tube(new(-.95f, 1.5f, 0), new(.95f, 1.5f, 0), .045f, .045f, 4, wood);
            b.Face(Vector3.UnitZ, Hex(0x4E6F96), new(-.9f, 1.62f, .07f), new(.9f, 1.62f, .07f), new(.8f, 1.3f, .1f), new(.34f, 1.28f, .12f), new(.4f, .7f, .14f), new(-.4f, .72f, .14f), new(-.34f, 1.28f, .12f), new(-.8f, 1.3f, .1f));
            // The same outline as in front, with z turned round; change both together. From collar
            // to hem the two part from .07 to .14, so the cloth stays clear of the pole.
            b.Face(-Vector3.UnitZ, Hex(0x456387), new(-.9f, 1.62f, -.07f), new(.9f, 1.62f, -.07f), new(.8f, 1.3f, -.1f), new(.34f, 1.28f, -.12f), new(.4f, .7f, -.14f), new(-.4f, .72f, -.14f), new(-.34f, 1.28f, -.12f), new(-.8f, 1.3f, -.1f));
            b.Blob(new(0, 1.9f, 0), new(.2f, .23f, .2f), hay, hay * .85f, .05f, 2);
            b.Tube(new(0, 2.02f, 0), new(0, 2.05f, 0), .4f, .38f, 9, Hex(0x8A6A3E));
            b.Tube(new(0, 2.05f, 0), new(0, 2.3f, 0), .2f, .14f, 8, Hex(0x8A6A3E));
        }), 7, 3, new(.4f, 1.6f, .4f)),
        new(Make("old plough", 260, b =>
        {
            var rust = Hex(0x8E5236);
            b.Tube(new(-1.9f, .95f, 0), new(1.6f, .75f, 0), .07f, .07f, 5, rust);
            foreach (int s in (ReadOnlySpan<int>)[-1, 1])
            {
                b.Tube(new(1.5f, .62f, s * .42f), new(1.5f, .62f, s * .48f), .62f, .62f, 11, rust * .9f, true, 0, rust * 1.2f);
                // Both handles start at the rear end of the beam and spread from there, so they
                // must move with it.
                b.Tube(new(-1.9f, .95f, 0), new(-2.7f, 1.25f, s * .34f), .045f, .04f, 4, pale);
            }
            for (int i = 0; i < 3; i++) b.Face(new(.3f, .3f, 1), rust * 1.15f, new(-1.2f + i * .8f, .85f, .05f), new(-.8f + i * .8f, .8f, .3f), new(-.5f + i * .8f, .02f, .42f), new(-1.1f + i * .8f, .05f, .1f));
            for (int i = 0; i < 5; i++) b.Blob(new(-1.4f + i * .6f, .12f, -.2f), new(.2f, .18f, .2f), Hex(i % 2 == 0 ? 0xF2D060u : 0xF1ECE0u), Hex(0x56733C), .2f, i);
        }), 5, 3, new(3.6f, 1.1f, 1.1f)),
    ]);
}
