/*
 * Builds the things of a festival, each by its own public method that sets the colours and then
 * fills a single part, Body. Round things share a few helpers: Rim gives a point on a circle,
 * Round puts a whole shape there, and Roof lays striped cloth over it. Both count the way round as
 * a share from 0 to 1. Colour slot and the Keep and Thin flags stay on the Forge between calls, so
 * each step sets what it needs before it draws.
 */
namespace Roadmirth.Models;

/// What a fair or a race puts up for a day or two.
static class Festivity
{
    const uint cream = 0xF6EEDC, wood = 0x9A6A3C;
    static readonly uint[] coats = [0xE9C063, 0x3F8F8C, 0xF1ECE0, 0x2F6E8E, 0xE0762E, 0x7A3E6C, 0x4E8C4A, 0xC8402F];

    /// Turns as a whole; its horses run ahead.
    public static void Carousel(Forge f)
    {
        const float wide = 3, eaves = 3.3f, top = 4.9f;
        RoadLooks.Set(f, 0xD8402F);
        f.Part("Body", null, Vector3.Zero, () =>
        {
            f.Keep = true;
            f.Fixed(Slot.Load, wood);
            f.Lathe(default, Vector3.UnitY, 24, (wide, 0), (wide, .3f), (0, .3f));
            f.With(Slot.Paint);
            f.Lathe(default, Vector3.UnitY, 10, (.75f, .3f), (.55f, 1.2f), (.55f, 2.5f), (.9f, eaves));
            Roof(f, 16, wide + .15f, eaves, top);
            // The lamps stand .05 outside the roof's hanging edge, at 3.2 against 3.15, so they
            // show in front of it.
            for (int i = 0; i < 16; i++) Round(f, i / 16f, wide + .2f, () => Lamp(f, eaves - .2f));
            // The quarter turn comes first and sets the horse along the circle, facing the way i
            // grows; then every second one is raised by .3, and Round moves it outwards. The
            // callback reads the loop's own i, so it must run before the loop steps on: afterwards
            // i is 8, past the end of coats.
            for (int i = 0; i < 8; i++) Round(f, i / 8f, 2.15f, () => f.At(Matrix4x4.CreateRotationY(MathF.PI / 2) * Matrix4x4.CreateTranslation(0, i % 2 * .3f, 0), () => Horse(f, coats[i], eaves)));
            Knob(f, top);
        });
    }

    static void Horse(Forge f, uint coat, float pole)
    {
        f.Fixed(Slot.Trim, coat);
        f.Box(new(0, 1.25f, 0), new(.34f, .4f, .95f), .12f);
        f.Rod(new(0, 1.3f, .36f), new(0, 1.85f, .6f), .13f, 6);
        f.Rod(new(0, 1.88f, .5f), new(0, 1.7f, .95f), .1f, 6);
        foreach (int side in (ReadOnlySpan<int>)[-1, 1]) foreach (int end in (ReadOnlySpan<int>)[-1, 1]) f.Rod(new(side * .11f, 1.15f, end * .34f), new(side * .11f, .65f, end * .55f), .05f, 4);
        f.Fixed(Slot.Trim, 0x8E2A24);
        f.Box(new(0, 1.46f, -.04f), new(.38f, .07f, .4f), .03f);
        f.With(Slot.Chrome);
        f.Rod(new(0, .3f, 0), new(0, pole, 0), .025f, 5);
    }

    /// Striped all over; its way in looks left, where the road is.
    public static void BigTop(Forge f)
    {
        const float wide = 3.3f, eaves = 2.7f, top = 6.4f;
        const int sides = 16;
        RoadLooks.Set(f, 0xD8402F);
        f.Part("Body", null, Vector3.Zero, () =>
        {
            f.Keep = f.Thin = true;
            for (int i = 0; i < sides; i++)
            {
                // Panels 11 and 12 span the shares 11/16 to 13/16. Their middle, .75, is where Rim
                // gives negative x, the left. The door is set back by .5 and dark.
                bool isDoor = i is 12 or 11;
                // Even panels are painted and odd ones cream, as in Roof, so with the same number
                // of sides the stripes run on from wall to roof.
                if (isDoor) f.Fixed(Slot.Trim, 0x3A1E2C); else if (i % 2 == 0) f.With(Slot.Paint); else f.Fixed(Slot.Trim, cream);
                f.Net(1, 1, (row, column) => Rim((i + column) / (float)sides, wide - (isDoor ? .5f : 0), row == 0 ? 0 : eaves), at => at with { Y = 0 });
            }
            f.Thin = false;
            Roof(f, sides, wide + .2f, eaves, top);
            for (int i = 0; i < sides; i++) Round(f, i / (float)sides, wide + .25f, () => Lamp(f, eaves - .2f));
            f.With(Slot.Paint3);
            f.Rod(new(0, top - .2f, 0), new(0, top + 1.5f, 0), .05f, 6);
            // Roof has switched Thin off, so the flag needs it set again.
            f.Thin = true;
            f.Fixed(Slot.Trim, 0xF2B233);
            // The flag is .70 high at the mast (.75 to 1.45) and .35 at its tip, 1.5 behind.
            f.Net(1, 2, (row, column) => new(.04f * column, top + (row == 0 ? 1.45f : .75f + .35f * column / 2), -.75f * column), _ => Vector3.UnitX);
        });
    }

    /// <summary>
    /// Share 0 is ahead (z), .25 right (x), .5 behind and .75 left. Shares above 1 simply go round
    /// again, so the last panel meets the first.
    /// </summary>
    static Vector3 Rim(float share, float radius, float high) => new(radius * MathF.Sin(share * MathF.Tau), high, radius * MathF.Cos(share * MathF.Tau));

    /// <summary>
    /// Moves out first and turns afterwards, which lands the shape at Rim(share, radius) with its z
    /// pointing outwards. The other way round, it would turn on the spot and stay ahead.
    /// </summary>
    static void Round(Forge f, float share, float radius, Action build) => f.At(Matrix4x4.CreateTranslation(0, 0, radius) * Matrix4x4.CreateRotationY(share * MathF.Tau), build);

    /// <summary>
    /// Four rows: the edge that hangs .35 below the eaves, the eaves, a middle row and the tip. The
    /// middle row has 45% of the width at 42% of the height, where a straight cone would be at
    /// about 55%, so the cloth sags. sides must be even, or two painted strips would meet.
    /// </summary>
    static void Roof(Forge f, int sides, float wide, float eaves, float top)
    {
        f.Thin = true;
        for (int i = 0; i < sides; i++)
        {
            if (i % 2 == 0) f.With(Slot.Paint); else f.Fixed(Slot.Trim, cream);
            f.Net(3, 1, (row, column) => Rim((i + column) / (float)sides, row switch { 0 or 1 => wide, 2 => wide * .45f, _ => .04f }, row switch { 0 => eaves - .35f, 1 => eaves, 2 => eaves + (top - eaves) * .42f, _ => top }), at => at with { Y = 1 });
        }
        f.Thin = false;
    }

    static void Lamp(Forge f, float high)
    {
        f.With(Slot.Marker);
        f.Box(new(0, high, 0), new(.17f, .17f, .17f));
    }

    /// <summary>
    /// Starts .1 below the given height, so that it sits in the roof's tip.
    /// </summary>
    static void Knob(Forge f, float high)
    {
        f.Fixed(Slot.Trim, 0xF2B233);
        f.Lathe(new(0, high - .1f, 0), Vector3.UnitY, 8, (0, 0), (.2f, .2f), (0, .45f));
    }

    /// Blown up, across the way of those who race; squares hang below.
    public static void FinishArch(Forge f)
    {
        const float half = 3, high = 5.2f, thick = .42f, square = .42f;
        RoadLooks.Set(f, 0xE0507A);
        f.Part("Body", null, Vector3.Zero, () =>
        {
            f.Keep = true;
            f.With(Slot.Paint);
            f.Tube(f.Bend(1.2f, new(-half, 0, 0), new(-half, high, 0), new(half, high, 0), new(half, 0, 0)), thick, 10);
            for (int row = 0; row < 3; row++)
                for (int i = 0; i < 12; i++)
                {
                    f.Fixed(Slot.Trim, (row + i) % 2 == 0 ? 0x26242Au : cream);
                    // Twelve squares of .42 reach from -2.52 to 2.52, inside the legs, whose inner
                    // sides are at 3 - .42 = 2.58. The top row ends at 4.71, just below the tube
                    // at 4.78.
                    f.Box(new((i - 5.5f) * square, high - .7f - row * square, 0), new(square, square, .05f));
                }
        });
    }

    public static void Bicycle(Forge f)
    {
        const float wheel = .33f;
        RoadLooks.Set(f, 0x2F6ED0);
        f.Part("Body", null, Vector3.Zero, () =>
        {
            f.Keep = true;
            f.With(Slot.Rubber);
            foreach (float z in (ReadOnlySpan<float>)[-.5f, .52f]) f.Ring(new(0, wheel, z), Vector3.UnitX, wheel, .028f, 14, 4);
            f.With(Slot.Paint);
            Vector3 crank = new(0, .28f, -.05f), seat = new(0, .85f, -.2f), head = new(0, .82f, .36f);
            // The wheel centres, z -.5 and .52, are those of the rings above; move both together.
            foreach (var (from, to) in ((Vector3, Vector3)[])[(crank, seat), (crank, head), (seat, head), (crank, new(0, wheel, -.5f)), (seat, new(0, wheel, -.5f)), (head, new(0, wheel, .52f))]) f.Rod(from, to, .024f, 5);
            f.With(Slot.Dark);
            f.Box(new(0, .93f, -.24f), new(.13f, .06f, .26f), .02f);
            f.Rod(new(-.22f, .98f, .36f), new(.22f, .98f, .36f), .02f, 5);
        });
    }

    /// It floats on its rope.
    public static void Blimp(Forge f)
    {
        const float high = 11;
        RoadLooks.Set(f, 0xE0762E);
        f.Part("Body", null, Vector3.Zero, () =>
        {
            f.Keep = true;
            f.With(Slot.Dark);
            // Ends at y 9.8. The hull's radius is 1.3 there, so its belly is at 9.7 and hides the
            // end of the rope.
            f.Rod(default, new(0, high - 1.2f, 0), .025f, 4);
            var foot = new Vector3(0, high, -3.6f);
            f.With(Slot.Paint);
            f.Lathe(foot, Vector3.UnitZ, 16, (0, 0), (.6f, .7f), (1.05f, 2), (1.25f, 3));
            // The hull is three pieces for the sake of the cream band; they meet at radius 1.25, 3
            // and 4.2 from the tail.
            f.Lathe(foot, Vector3.UnitZ, 16, (1.25f, 4.2f), (1.1f, 5.4f), (.7f, 6.5f), (0, 7.1f));
            f.Fixed(Slot.Trim, cream);
            f.Lathe(foot, Vector3.UnitZ, 16, (1.25f, 3), (1.3f, 3.6f), (1.25f, 4.2f));
            f.Fixed(Slot.Trim, 0x2F6E8E);
            f.Box(foot + new Vector3(0, 0, .5f), new(2.6f, .08f, 1));
            f.Box(foot + new Vector3(0, .5f, .5f), new(.08f, 1.8f, 1));
        });
    }

    /// As high as two men, and ready to burn.
    public static void Pyre(Forge f)
    {
        const int logs = 15;
        RoadLooks.Set(f);
        f.Part("Body", null, Vector3.Zero, () =>
        {
            f.Keep = true;
            for (int i = 0; i < logs; i++)
            {
                f.Fixed(Slot.Load, i % 3 == 0 ? 0x6A4630u : i % 3 == 1 ? 0x54382Cu : 0x3A2A26u);
                float share = i / (float)logs;
                // Each log leans to a point .52 of a turn further on, just past the opposite side,
                // so the logs cross near the top instead of all meeting in one line. Their tops
                // end at 3 to 3.6, by i % 4.
                f.Rod(Rim(share, 1.5f, 0), Rim(share + .52f, .25f, 3 + i % 4 * .2f), .12f, 6);
            }
        });
    }

    /// Whoever plays on it looks ahead.
    public static void Stage(Forge f)
    {
        // half and deep are both half sizes: the floor is 6.8 wide and 3 deep.
        const float half = 3.4f, deep = 1.5f, floor = .9f, high = 4.7f;
        RoadLooks.Set(f, 0x7A3E6C);
        f.Part("Body", null, Vector3.Zero, () =>
        {
            f.Keep = true;
            f.Fixed(Slot.Load, 0x4A4038);
            f.Box(new(0, floor / 2, 0), new(half * 2, floor, deep * 2));
            f.With(Slot.Steel);
            foreach (int x in (ReadOnlySpan<int>)[-1, 1]) foreach (int z in (ReadOnlySpan<int>)[-1, 1]) f.Rod(new(x * half, 0, z * deep), new(x * half, high, z * deep), .07f, 6);
            f.Rod(new(-half, high - .15f, deep), new(half, high - .15f, deep), .07f, 6);
            f.With(Slot.Paint);
            f.Box(new(0, high, 0), new(half * 2 + .5f, .16f, deep * 2 + .5f));
            f.Box(new(0, (floor + high) / 2, -deep), new(half * 2, high - floor, .06f));
            f.Fixed(Slot.Trim, 0xF2B233);
            // The disc starts at z -1.46, .01 in front of the back wall's face at -1.47.
            f.Lathe(new(0, 3.1f, -deep + .04f), Vector3.UnitZ, 16, (1.1f, 0), (1.1f, .04f), (0, .04f));
            f.With(Slot.Dark);
            foreach (int side in (ReadOnlySpan<int>)[-1, 1]) f.Box(new(side * (half - .5f), floor + .95f, deep - .4f), new(.8f, 1.9f, .7f), .04f);
            f.Lathe(new(.9f, floor, -.5f), Vector3.UnitY, 12, (.42f, 0), (.42f, .6f), (0, .6f));
            for (int i = 0; i < 8; i++)
            {
                f.With((i % 4) switch { 0 => Slot.Tail, 1 => Slot.Marker, 2 => Slot.Reverse, _ => Slot.Head });
                f.Box(new((i - 3.5f) * .85f, high - .4f, deep + .05f), new(.34f, .34f, .3f), .05f);
            }
        });
    }
}
