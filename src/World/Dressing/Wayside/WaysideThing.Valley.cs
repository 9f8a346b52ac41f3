/*
 * Builds the roadside props for the pine valley, which Of also gives to every region whose name
 * does not end in 2, 3 or 4. The first read of valley.Value runs all recipes through Make, three
 * meshes each. Some recipes call Bench, which adds a seat to the same builder, so the seat belongs
 * to the prop's own mesh and takes no entry here. Only the log stack is marked InWoods.
 */
namespace Roadmirth.World;

/// In the pine valley: wood, milk and walkers.
sealed partial record WaysideThing
{
    /// <summary>
    /// Of looks at the last letter of the region's name, so an empty name throws before it gets
    /// here.
    /// </summary>
    static readonly Lazy<WaysideThing[]> valley = new(() =>
    [
        new(Make("log stack", 420, b =>
        {
            // Rows of 7, 6, 5 and 4 logs, 22 in all, each centred on z = 0 and so half a step off
            // the row below. The 2f matters: in whole numbers 5 / 2 is 2, and the second row would
            // lie .32 off its place.
            for (int row = 0; row < 4; row++)
                for (int i = 0; i < 7 - row; i++)
                    b.Tube(new(-2.6f, .34f + row * .55f, (i - (6 - row) / 2f) * .64f), new(2.6f, .34f + row * .55f, (i - (6 - row) / 2f) * .64f), .31f, .29f, 6, Hex(0x7C5A40), true, 0, Hex(0xDDBD88));
            // The lowest row reaches 1.92 + .31 = 2.23 to each side, just where these stakes
            // begin, so they hold the stack.
            foreach (int s in (ReadOnlySpan<int>)[-1, 1]) foreach (float x in (ReadOnlySpan<float>)[-1.8f, 1.8f]) b.Tube(new(x, -.2f, s * 2.3f), new(x, 1.9f, s * 2.3f), .07f, .06f, 4, wood);
        }), 5.5f, 4, new(5.4f, 2.2f, 4.6f), InWoods: true),
        new(Make("wayside cross", 260, b =>
        {
            b.Box(new(0, 1.5f, 0), new(.16f, 3.2f, .14f), wood, true);
            b.Box(new(0, 2.35f, .02f), new(1.0f, .13f, .12f), wood);
            foreach (int s in (ReadOnlySpan<int>)[-1, 1]) b.Face(new(s, 1.4f, 0), Hex(0x5E5048), new(0, 3.5f, -.35f), new(0, 3.5f, .45f), new(s * .8f, 2.9f, .45f), new(s * .8f, 2.9f, -.35f));
            // The seat is 1.6 wide around the given x, so it runs from .9 to 2.5, clear of the
            // roof, which ends at .8.
            Bench(b, 1.7f);
            for (int i = 0; i < 5; i++) b.Blob(new(-.5f + i * .24f, .22f, .35f), new(.15f), Hex(i % 2 == 0 ? 0xD8473Au : 0xF2C53Cu), Hex(0x56733C), .2f, i);
        }), 4.5f, 3, new(1, 3, 1)),
        new(Make("milk stand", 220, b =>
        {
            b.Box(new(0, .85f, 0), new(2.4f, .12f, 1.2f), pale);
            foreach (int s in (ReadOnlySpan<int>)[-1, 1]) foreach (int t in (ReadOnlySpan<int>)[-1, 1]) b.Box(new(s * 1.05f, .4f, t * .45f), new(.14f, .85f, .14f), wood);
            for (int i = 0; i < 4; i++)
            {
                // Starts at .9, just under the top of the board at .91, so no can seems to float.
                b.Tube(new(-.8f + i * .5f, .9f, 0), new(-.8f + i * .5f, 1.42f, 0), .2f, .2f, 8, Hex(0xB9C4C6));
                b.Tube(new(-.8f + i * .5f, 1.42f, 0), new(-.8f + i * .5f, 1.62f, 0), .19f, .1f, 8, Hex(0xD3DADA));
            }
        }), 3.6f, 3, new(2.4f, 1.6f, 1.2f)),
        new(Make("water trough", 220, b =>
        {
            b.Tube(new(-1.6f, .4f, 0), new(1.6f, .4f, 0), .42f, .40f, 8, Hex(0x7C5A40), true, 0, Hex(0xDDBD88));
            b.Box(new(0, .76f, 0), new(2.8f, .06f, .5f), Hex(0x8FC0CE));
            b.Box(new(-1.5f, .8f, -.5f), new(.22f, 1.7f, .22f), wood, true);
            b.Tube(new(-1.5f, 1.25f, -.5f), new(-1.35f, 1.2f, .05f), .05f, .05f, 5, iron);
            // Begins at the mouth of the spout and ends at .78, just inside the water, whose top
            // is at .79.
            b.Tube(new(-1.33f, 1.18f, .07f), new(-1.3f, .78f, .1f), .025f, .03f, 4, Hex(0xD8EEF2), false);
            Bench(b, 3.1f);
        }), 4.6f, 4, new(3.4f, .9f, 1)),
        new(Make("trail signs", 200, b =>
        {
            b.Tube(new(0, -.3f, 0), new(0, 2.7f, 0), .07f, .06f, 5, Hex(0x6E7A80));
            for (int i = 0; i < 4; i++)
            {
                // Even signs point to the right and odd ones to the left. Each is .18 high and the
                // step is .24, which leaves .06 between them.
                float s = i % 2 == 0 ? 1 : -1, y = 2.45f - i * .24f;
                // The third corner is the tip. Front and back lie .04 apart, as two faces in one
                // plane would flicker.
                foreach (int face in (ReadOnlySpan<int>)[-1, 1]) b.Face(new(0, 0, face), Hex(0xF0C33A), new(s * .08f, y + .09f, face * .02f), new(s * .85f, y + .09f, face * .02f), new(s * 1.0f, y, face * .02f), new(s * .85f, y - .09f, face * .02f), new(s * .08f, y - .09f, face * .02f));
            }
            Bench(b, 1.6f);
        }), 4, 3, new(.3f, 2.5f, .3f)),
        new(Beehives(), 5.5f, 3, new(3.6f, 1.2f, .8f)),
        new(Make("wood shelter", 420, b =>
        {
            foreach (int s in (ReadOnlySpan<int>)[-1, 1]) foreach (int t in (ReadOnlySpan<int>)[-1, 1]) b.Box(new(s * 1.9f, 1.05f, t * .7f), new(.14f, t > 0 ? 2.5f : 2.0f, .14f), wood, true);
            b.Face(Vector3.UnitY, Hex(0x7F7A74), new(-2.3f, 2.45f, 1.1f), new(2.3f, 2.45f, 1.1f), new(2.3f, 1.95f, -1.0f), new(-2.3f, 1.95f, -1.0f));
            // The roof's underside: the same outline .05 lower, turned down and darker, for those
            // who look up from the road.
            b.Face(-Vector3.UnitY, wood * .7f, new(-2.3f, 2.4f, 1.1f), new(2.3f, 2.4f, 1.1f), new(2.3f, 1.9f, -1.0f), new(-2.3f, 1.9f, -1.0f));
            // A plain dark block stands for the depth of the stack. Its front is at z .45, and the
            // log ends run from .4 to .52, so they stick out by .07.
            b.Box(new(0, .85f, -.05f), new(3.5f, 1.7f, 1.0f), Hex(0x6A4C36));
            // Only the 66 ends are modelled, not whole logs. Odd rows are shifted by .1, and the
            // brightness goes round in four steps from .9 to 1.05, so that neighbours differ.
            for (int row = 0; row < 6; row++)
                for (int i = 0; i < 11; i++)
                    b.Tube(new(-1.6f + i * .32f + row % 2 * .1f, .18f + row * .27f, .4f), new(-1.6f + i * .32f + row % 2 * .1f, .18f + row * .27f, .52f), .145f, .135f, 5, wood, true, i + row, Hex(0xDDBD88) * (.9f + .05f * ((i + row) % 4)));
        }), 6.5f, 4, new(4.4f, 2.2f, 2)),
    ]);
}
