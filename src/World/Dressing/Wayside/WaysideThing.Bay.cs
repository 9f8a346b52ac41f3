/*
 * Builds the roadside props for regions whose name ends in 2 and pairs each with its Away, Room
 * and Size. Of reads bay.Value, and the first read runs the factory. Make then calls each recipe
 * three times, with a fresh MeshBuilder and a Hair of 0, .09 and .18, for the meshes shown from
 * near to far, so a recipe must give the same shape each time. IsHeavy and Mass follow from Size
 * alone, not from what is drawn: whoever alters a shape has to alter its Size by hand.
 */
namespace Roadmirth.World;

/// By the bay: fruit, boats and saints.
sealed partial record WaysideThing
{
    /// <summary>
    /// Being lazy, the recipes run only after the colours they use are set: those are static fields
    /// of the same type, and C# leaves their order open across the parts of a partial type. The
    /// array is built once and shared by all who ask.
    /// </summary>
    static readonly Lazy<WaysideThing[]> bay = new(() =>
    [
        new(Make("shrine", 260, b =>
        {
            b.Box(new(0, .12f, 0), new(1.7f, .5f, 1.5f), stone, true);
            b.Box(new(0, 1.0f, 0), new(.62f, 1.5f, .56f), white);
            b.Box(new(0, 1.72f, 0), new(.98f, .12f, .86f), stone, true);
            // open on all sides: a candle burns before the saint, and shows from wherever one comes
            foreach (int s in (ReadOnlySpan<int>)[-1, 1])
                foreach (int e in (ReadOnlySpan<int>)[-1, 1]) b.Box(new(s * .36f, 2.2f, e * .31f), new(.13f, .86f, .13f), white);
            // Reaches from 2.54 to 2.66 while the pillars end at 2.63, so they sink into it and no
            // gap shows.
            b.Box(new(0, 2.6f, 0), new(.96f, .12f, .86f), white, true);
            b.Blob(new(0, 2.1f, -.06f), new(.13f, .32f, .11f), Hex(0x3E6F96), Hex(0x2F5670), 0, 1);
            b.Blob(new(0, 2.43f, -.06f), new(.08f), Hex(0xE9C9A0), Hex(0xC99A70), 0, 2);
            // Raised for the candle alone and set back to 0 right after, or the roof, the cross
            // and the flowers would get it too.
            b.Shine = .95f;
            b.Box(new(.2f, 1.86f, .14f), new(.10f, .18f, .10f), Landmarks.Lit, true);
            b.Shine = 0;
            b.Tube(new(0, 2.64f, 0), new(0, 3.2f, 0), .74f, .05f, 4, tile, true, .5f);
            b.Box(new(0, 3.42f, 0), new(.05f, .5f, .05f), iron, true);
            b.Box(new(0, 3.5f, 0), new(.26f, .05f, .05f), iron, true);
            for (int i = 0; i < 5; i++) b.Blob(new(-.6f + .3f * i, .46f, .5f), new(.19f, .16f, .17f), Hex(i % 2 == 0 ? 0xC9508Au : 0xE9C541u), Hex(0x5A7A40), .2f, i);
        }), 5, 3, new(1.2f, 2.6f, 1.1f)),
        new(Make("fruit stand", 260, b =>
        {
            b.Box(new(0, .45f, 0), new(3.0f, .9f, 1.0f), pale, true);
            uint[] fruit = [0xE58B35, 0xE9C541, 0xC8402F, 0x8FA04A];
            for (int i = 0; i < 4; i++) for (int k = 0; k < 3; k++) b.Blob(new(-1.1f + i * .74f, .98f, -.28f + k * .28f), new(.27f, .16f, .16f), Hex(fruit[i]), Hex(fruit[i]) * .7f, .1f, i + k);
            foreach (int s in (ReadOnlySpan<int>)[-1, 1]) b.Tube(new(s * 1.5f, 0, -.4f), new(s * 1.5f, 2.4f, -.4f), .05f, .05f, 4, white, false);
            // Six strips of .57 run from -1.7 to 1.72, each starting where the last one ends. They
            // fall from 2.5 at the back to 2.0 at the road, which leaves 2.41 above the posts at z
            // -.4, just over their tops at 2.4.
            for (int i = 0; i < 6; i++) b.Face(new(0, 1, .5f), i % 2 == 0 ? white : tile, new(-1.7f + i * .57f, 2.5f, -.7f), new(-1.13f + i * .57f, 2.5f, -.7f), new(-1.13f + i * .57f, 2.0f, 1.0f), new(-1.7f + i * .57f, 2.0f, 1.0f));
        }), 4.2f, 4, new(3, 1, 1)),
        new(Make("boat on land", 300, b =>
        {
            foreach (float z in (ReadOnlySpan<float>)[-1.9f, .8f]) // on trestles, above the grass
            {
                b.Box(new(0, .86f, z), new(2.3f, .2f, .3f), wood);
                foreach (int s in (ReadOnlySpan<int>)[-1, 1]) b.Tube(new(s * 1.15f, -.2f, z), new(s * .8f, .8f, z), .11f, .10f, 5, wood, false);
            }
            // Set after the trestles, so it lifts the boat alone: the bottom at .45 comes to .95
            // and rests in the beams, whose tops are at .96. Nothing sets it back, as each mesh
            // has a builder of its own.
            b.Pose = Matrix4x4.CreateTranslation(0, .5f, 0);
            var coat = Hex(0x3E7F8C);
            foreach (int s in (ReadOnlySpan<int>)[-1, 1])
            {
                // Mirrored by s; the first vector says which side is the outside. The bow planks,
                // the stern and the bottom repeat these corners, so a corner moved here must move
                // there too, or the hull gapes.
                b.Face(new(s, .2f, 0), coat, new(s * .5f, .45f, -2.4f), new(s * .6f, .45f, 1.2f), new(s * 1.0f, 1.35f, 1.3f), new(s * .95f, 1.35f, -2.5f));
                b.Face(new(s, .2f, .5f), coat * 1.06f, new(s * .6f, .45f, 1.2f), new(0, .6f, 2.9f), new(0, 1.6f, 3.3f), new(s * 1.0f, 1.35f, 1.3f));
            }
            b.Face(-Vector3.UnitZ, white, new(-.5f, .45f, -2.4f), new(.5f, .45f, -2.4f), new(.95f, 1.35f, -2.5f), new(-.95f, 1.35f, -2.5f));
            b.Face(Vector3.UnitY, wood, new(-.9f, 1.1f, -2.4f), new(.9f, 1.1f, -2.4f), new(.95f, 1.1f, 1.2f), new(0, 1.2f, 2.9f), new(-.95f, 1.1f, 1.2f));
            foreach (int s in (ReadOnlySpan<int>)[-1, 1])
            {
                // The white band stands a little outside the hull, at the stern .955 against about
                // .865 at the same height. In one plane with it the two would flicker.
                b.Face(new(s, .2f, 0), white, new(s * .955f, 1.18f, -2.52f), new(s * .99f, 1.18f, 1.3f), new(s * 1.05f, 1.4f, 1.32f), new(s * 1.0f, 1.4f, -2.55f));
                b.Face(new(s, .2f, .5f), white, new(s * .99f, 1.18f, 1.3f), new(0, 1.42f, 3.24f), new(0, 1.66f, 3.36f), new(s * 1.05f, 1.4f, 1.32f));
            }
            foreach (float z in (ReadOnlySpan<float>)[-1.5f, .1f]) b.Box(new(0, 1.28f, z), new(1.9f, .07f, .4f), pale);
            b.Box(new(0, 1.35f, -2.66f), new(.34f, .5f, .3f), iron);
            b.Box(new(0, .7f, -2.72f), new(.12f, .9f, .14f), iron);
            // Needed because the boat stands raised and shows its underside.
            b.Face(-Vector3.UnitY, coat * .7f, new(-.5f, .45f, -2.4f), new(.5f, .45f, -2.4f), new(.6f, .45f, 1.2f), new(0, .6f, 2.9f), new(-.6f, .45f, 1.2f));
        }), 5.5f, 4, new(2, 2, 5.5f)),
        new(Make("net rack", 300, b =>
        {
            // Size is 5 by 1.8 by .5: its volume of 4.5 would do for IsHeavy, but .5 is not above
            // .8, so the rack gives way.
            foreach (float x in (ReadOnlySpan<float>)[-2.4f, 0, 2.4f]) b.Tube(new(x, -.3f, 0), new(x, 2.2f, 0), .07f, .06f, 5, pale);
            b.Tube(new(-2.7f, 2.05f, 0), new(2.7f, 2.05f, 0), .05f, .05f, 5, pale);
            for (int swag = 0; swag < 4; swag++) // thrown over the pole to dry: each fold ends in floats
                for (int i = 0; i < 3; i++)
                {
                    // The middle fold hangs lowest and every second swag .28 higher: swag 0 with i
                    // 1 ends at .75, swag 1 with i 0 at .75 + .28 + .3 = 1.33.
                    float x = -2.3f + swag * 1.2f + i * .32f, low = .75f + .28f * (swag % 2) + .3f * Math.Abs(i - 1);
                    var cord = Hex(i % 2 == 0 ? 0xB08A5Au : 0x4A8C80u);
                    foreach (int face in (ReadOnlySpan<int>)[-1, 1]) b.Face(new(0, 0, face), cord, new(x, 2.08f, 0), new(x + .3f, 2.08f, 0), new(x + .22f, low, face * .22f), new(x + .06f, low, face * .22f));
                    b.Blob(new(x + .14f, low, .24f), new(.11f), Hex(0xE58B35), Hex(0xB9602A), 0, i);
                }
        }), 5.5f, 4, new(5, 1.8f, .5f)),
        new(Make("oil jars", 260, b =>
        {
            foreach (var (x, z, size) in (ReadOnlySpan<(float, float, float)>)[(-.45f, 0, .60f), (.05f, .1f, .48f), (.5f, -.05f, .68f)])
            {
                // All heights and radii are multiples of size, so each jar keeps its form. This
                // part ends at the radius where the next begins, .42 * size, which leaves no step
                // in the belly.
                b.Tube(new(x, 0, z), new(x, .5f * size, z), .22f * size, .42f * size, 9, tile, false);
                b.Tube(new(x, .5f * size, z), new(x, .95f * size, z), .42f * size, .2f * size, 9, tile * 1.08f, false);
                b.Tube(new(x, .95f * size, z), new(x, 1.05f * size, z), .25f * size, .25f * size, 9, tile * 1.15f, true, 0, tile * .5f);
            }
            // Sits on the third jar, whose middle is repeated here and whose rim is at 1.05 * .68
            // = .71. The angle is i in radians, so the six stand about 57 degrees apart, with a
            // wider gap after the last.
            for (int i = 0; i < 6; i++) b.Blob(new(.5f + .12f * MathF.Cos(i), .77f, -.05f + .12f * MathF.Sin(i)), new(.12f, .10f, .12f), Hex(i % 2 == 0 ? 0xC9508Au : 0xDE74A4u), Hex(0x5A7A40), .2f, i);
        }), 4, 3, new(1.4f, .6f, .6f)),
        new(Make("old anchor", 260, b =>
        {
            b.Box(new(0, .2f, 0), new(2.2f, .7f, 1.1f), white, true);
            b.Tube(new(-.35f, .5f, 0), new(.35f, 2.5f, 0), .08f, .08f, 6, iron);
            b.Tube(new(-.1f, 2.25f, -.5f), new(.62f, 2.05f, .5f), .06f, .06f, 5, iron);
            foreach (int s in (ReadOnlySpan<int>)[-1, 1])
            {
                b.Tube(new(-.35f, .62f, 0), new(-.35f + s * .75f, .95f - s * .12f, 0), .09f, .07f, 5, iron);
                // Starts at the very point where the arm ends; change both together. The s in the
                // heights tilts the arms: their outer ends lie at .83 and 1.07.
                b.Tube(new(-.35f + s * .75f, .95f - s * .12f, 0), new(-.35f + s * .8f, 1.4f - s * .14f, 0), .15f, .02f, 4, iron);
            }
        }), 5, 3, new(2.2f, 1.4f, 1.1f)),
        new(Beehives(), 5.5f, 3, new(3.6f, 1.2f, .8f)),
    ]);
}
