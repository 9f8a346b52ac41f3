/*
 * Paints the build of a trailer over a picture that is already on the poster: Side and Back for
 * the walls, Roof for the top, Edge for decks and Below for what lies under the doors. Positions
 * count from the upper left corner, with y growing downwards. Later strokes cover earlier ones, so
 * each method goes from soft light and shade to solid rails and frames, and then to the tape on
 * them. Tanks and tubs leave Side, Back and Roof early, because they have neither ribs nor doors
 * nor bows.
 */
namespace Roadmirth.Models;

/// What a wall is made of, seen in its light and shade.
public enum Wall { Ribbed, Smooth, Curtain, Tank, Tub }

/// What lies over a livery: ribs, doors with their bars, seams of the roof, dust from the road.
static class Bodywork
{
    const uint shade = 0x1C1A20, light = 0xFFFFFF, dust = 0x9A8468, steel = 0xA9AEB4, rust = 0x7A3F24, red = 0xB8321F, white = 0xE4E0D6;

    public static void Side(Poster on, Wall wall, uint frame)
    {
        // A tub is painted before the dust, so that dust settles on its sheets and tape as well. A
        // tank gets nothing but dust.
        if (wall == Wall.Tub) Tub(on, frame);
        Dust(on, on.High, .8f, .42f);
        if (wall is Wall.Tank or Wall.Tub) return;
        // The distance between ribs, between straps, or between the seams of a smooth wall.
        float apart = wall switch { Wall.Ribbed => .42f, Wall.Curtain => .62f, _ => 1.7f };
        // Starts one step in and stops .1 before the end, where the post of .09 will stand. A
        // smooth wall 6 long gets seams at 1.7, 3.4 and 5.1.
        for (float x = apart; x < on.Wide - .1f; x += apart)
            if (wall == Wall.Curtain)
            {
                // cloth hangs in soft folds; a strap holds each
                on.Across(x - .30f, 0, .16f, on.High, light, 0, .10f);
                on.Across(x - .14f, 0, .14f, on.High, shade, .02f, .16f);
                on.Box(x, .10f, .055f, on.High - .2f, shade, .55f);
                on.Box(x - .02f, on.High - .34f, .095f, .13f, steel);
            }
            else
            {
                on.Across(x, 0, .05f, on.High, light, .16f, .10f);
                on.Across(x + .05f, 0, .09f, on.High, shade, .20f, 0);
            }
        on.Box(0, 0, on.Wide, .10f, frame);
        on.Box(0, .10f, on.Wide, .10f, shade, .30f, fading: 0);
        on.Box(0, on.High - .12f, on.Wide, .12f, frame);
        // The tape lies on the rail just painted, with .025 of the rail showing above and below.
        // The end posts come last and cover the ends of rails and tape.
        Tape(on, 0, on.High - .095f, on.Wide, .07f, .46f);
        foreach (float x in (float[])[0, on.Wide - .09f]) on.Box(x, 0, .09f, on.High, frame);
    }

    /// Sheets welded together under a dark rail. What was loaded has run down its side.
    static void Tub(Poster on, uint frame)
    {
        const float rail = .2f, foot = .34f, sheet = 1.7f;
        // A fixed seed gives the same streaks each time a tub of this size is painted. Another
        // call to dice in between would move all that follow.
        var dice = new Random(11);
        on.Box(0, rail, on.Wide, .5f, light, .16f, fading: 0);
        on.Box(0, on.High * .55f, on.Wide, on.High * .45f, shade, 0, fading: .34f);
        for (float x = sheet; x < on.Wide - .3f; x += sheet)
        {
            on.Across(x, 0, .03f, on.High, light, .3f, .2f);
            on.Across(x + .03f, 0, .12f, on.High, shade, .34f, 0);
            for (float y = rail + .12f; y < on.High - foot; y += .2f) on.Disc(x - .07f, y, .02f, shade, .45f);
        }
        for (int i = 0; i < 34; i++)
            on.Box(dice.NextSingle() * on.Wide, rail, .04f + .1f * dice.NextSingle(), .25f + .8f * dice.NextSingle(), i % 3 == 0 ? rust : dust, .36f, fading: 0);
        // The seams start at 0, so the rail has to come after them to cover their tops.
        on.Box(0, 0, on.Wide, rail, frame);
        on.Box(0, rail, on.Wide, .1f, shade, .4f, fading: 0);
        Tape(on, 0, on.High - foot, on.Wide, .09f, .46f);
    }

    /// Two doors in their frame.
    public static void Back(Poster on, Wall wall, uint frame)
    {
        // Here and in Rod, doors is the y of their lower edge and not their height, so lengths are
        // taken as doors less the top.
        float middle = on.Wide / 2, rim = .11f, doors = on.High;
        Dust(on, doors, 1.0f, .45f);
        if (wall is Wall.Tank or Wall.Tub) return;
        // light from above leaves the corners of a frame dark
        on.Box(0, rim, on.Wide, .22f, shade, .28f, fading: 0);
        on.Across(rim, 0, .16f, doors, shade, .24f, 0);
        on.Across(on.Wide - rim - .16f, 0, .16f, doors, shade, 0, .24f);
        on.Across(middle - .07f, rim, .065f, doors - rim, shade, 0, .35f);
        on.Box(middle - .012f, rim, .024f, doors - rim, shade, .85f);
        on.Across(middle + .012f, rim, .05f, doors - rim, light, .22f, 0);
        foreach (int side in (int[])[-1, 1])
        {
            // Two bars on each door. On a rear 2.5 wide they stand at .42, .98, 1.52 and 2.08. The
            // handles below are centred .55 from the middle and .60 long, so they reach from .25
            // to .85 and cross both bars.
            foreach (float away in (float[])[.27f, .83f]) Rod(on, middle + side * away, rim, doors);
            // handles that hold both bars
            on.Box(middle + side * .55f - .30f, doors - .86f, .60f, .07f, shade, .35f);
            on.Box(middle + side * .55f - .30f, doors - .90f, .60f, .065f, steel, fading: .8f);
            on.Box(middle + side * .55f - .06f, doors - .95f, .12f, .16f, 0x74797F);
            // Four hinges on each outer edge, evenly from .30 down to doors - .36: at 2.6 high
            // they are at .30, .95, 1.59 and 2.24. The frame, painted afterwards, hides the outer
            // .04 of each.
            for (int i = 0; i < 4; i++) on.Box(middle + side * (middle - .15f) - .08f, .30f + i * (doors - .66f) / 3, .16f, .08f, light, .40f, fading: .15f);
        }
        on.Box(0, 0, on.Wide, rim, frame);
        on.Box(0, 0, rim, doors, frame);
        on.Box(on.Wide - rim, 0, rim, doors, frame);
        // the tape that lorries wear at night
        foreach (float x in (float[])[.02f, on.Wide - .09f])
        {
            on.Box(x, .12f, .07f, .34f, white);
            on.Box(x, doors - .95f, .07f, .80f, white);
        }
        // The sill must precede its tape, which lies .02 inside it.
        on.Box(0, doors - .12f, on.Wide, .12f, frame);
        Tape(on, 0, doors - .10f, on.Wide, .08f, .30f);
    }

    /// Painted over with the doors: one sees it by its light and its shade.
    static void Rod(Poster on, float x, float top, float doors)
    {
        on.Across(x + .02f, top, .10f, doors - top, shade, .34f, 0);
        on.Across(x - .032f, top, .064f, doors - top, light, .42f, .10f);
        foreach (float y in (float[])[top + .16f, doors * .45f, doors - .34f])
        {
            on.Box(x - .07f, y + .03f, .16f, .09f, shade, .35f);
            on.Box(x - .07f, y, .14f, .085f, light, .45f, fading: .2f);
        }
    }

    /// A deck's.
    public static void Edge(Poster on, uint frame)
    {
        on.Box(0, 0, on.Wide, on.High, frame);
        Tape(on, 0, on.High - .10f, on.Wide, .075f, .32f);
        on.Box(0, 0, on.Wide, .035f, light, .22f);
    }

    /// From there down to the road: the frame with the lamps, and the bar that stops cars.
    public static void Below(Poster on, float from)
    {
        // From is where the doors end, measured on a poster that covers the whole rear. The bar
        // takes the lowest .16, and its dust goes on after the tape.
        on.Box(0, from, on.Wide, on.High - from, 0x33343A);
        on.Box(0, from, on.Wide, .10f, shade, .6f, fading: 0);
        on.Box(on.Wide / 2 - .30f, from + .13f, .60f, .15f, 0xE9E3CF);
        on.Text("RM·4217", on.Wide / 2, from + .25f, .15f, .54f, 0x23262E, weight: 700);
        float bar = on.High - .16f;
        on.Box(0, bar, on.Wide, .16f, white);
        Tape(on, 0, bar, on.Wide, .16f, .32f);
        on.Box(0, bar, on.Wide, .16f, dust, .05f, fading: .35f);
    }

    /// Red and white by turns.
    static void Tape(Poster on, float x, float y, float wide, float high, float each)
    {
        on.Box(x, y, wide, high, white);
        // White lies beneath, so only the red pieces are set, two lengths apart, and the last is
        // cut at the end. With 1.5 wide and .32 each, red starts at 0, .64 and 1.28, the last only
        // .22 long. The .01 keeps out a sliver left by rounding.
        for (float at = x; at < x + wide - .01f; at += 2 * each) on.Box(at, y, MathF.Min(each, x + wide - at), high, red);
    }

    /// <summary>
    /// Foot is the lower edge: the dust begins at nothing, high above it, and reaches its full
    /// strength there.
    /// </summary>
    public static void Dust(Poster on, float foot, float high, float strength) => on.Box(0, foot - high, on.Wide, high, dust, 0, fading: strength);

    /// Bows under a skin that sags between them, and what rain leaves there.
    public static void Roof(Poster on, Wall wall, uint colour)
    {
        on.Box(0, 0, on.Wide, on.High, colour);
        if (wall is Wall.Tank or Wall.Tub) return;
        const float apart = .85f;
        // Each bow is a light band between two shades: the cloth darkens towards it, catches light
        // on top and falls dark again behind.
        for (float x = apart; x < on.Wide - .2f; x += apart)
        {
            on.Across(x - .34f, 0, .30f, on.High, shade, 0, .17f);
            on.Across(x - .04f, 0, .10f, on.High, light, .30f, .22f);
            on.Across(x + .06f, 0, .20f, on.High, shade, .12f, 0);
        }
        // Seeded, so that roofs of one size get the same stains. Some run past the end, where the
        // canvas is clipped.
        var dice = new Random(7);
        for (int i = 0; i < 26; i++) on.Across(dice.NextSingle() * on.Wide, dice.NextSingle() * on.High, 1 + dice.NextSingle() * 1.6f, .10f + dice.NextSingle() * .22f, 0x5E5648, .14f, 0);
        foreach (float y in (float[])[0, on.High - .10f]) on.Box(0, y, on.Wide, .10f, shade, .22f);
        on.Across(0, 0, .12f, on.High, shade, .35f, .2f);
    }
}
