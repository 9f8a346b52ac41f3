/*
 * Draws an operator's cab at three levels of detail, with a driver inside. Cabin makes a few plain
 * boxes for the far view; nearer, it calls Driver and builds glass, pierced side frames, posts and
 * roof, and up close it adds handle, wiper, mirrors, lamps and guard. Driver works from the seat
 * and calls Face with the same neck point that carries the head. Outlines are given as (z, y),
 * with z pointing ahead and the cab's floor at y = 0.
 */
namespace Roadmirth.Models;

/// Cabins, and the people in them.
public static partial class Metal
{
    /// Eyes, nose and a smile on a head. At: the neck. Way: +1 looks ahead.
    public static void Face(this Forge f, Vector3 at, int way)
    {
        // Too small to see from further off, so the face is left out at the coarser levels.
        if (!f.Fine) return;
        f.Fixed(Slot.Trim, 0x2A2320);
        foreach (int s in new[] { -1, 1 })
            f.Lathe(at + new Vector3(s * .042f, .148f, way * .098f), new(s * .25f, 0, way), 8, (.013f, 0), (.010f, .010f), (0, .013f));
        f.Fixed(Slot.Trim, 0xA8503C);
        // The smile is a parabola through three points. At x = .034 it is .010 higher and .006
        // further back than in the middle, so the corners turn up and follow the head's curve.
        f.Tube([.. new[] { -.034f, 0, .034f }.Select(x => at + new Vector3(x, .072f + 9 * x * x, way * (.103f - 5 * x * x)))], .006f, 4);
        f.Fixed(Slot.Trim, 0xD0966E);
        f.Box(at + new Vector3(0, .115f, way * .116f), new(.024f, .034f, .030f), .008f);
    }

    /// Somebody at the levers: safety vest, cap, both hands ahead. At: the seat.
    public static void Driver(this Forge f, Vector3 at, uint vest = 0xF07A28, uint cap = 0xF2E6C8)
    {
        // People appear only at level 0. The seat belongs to the driver's shape and goes with it.
        if (f.Level > 0) return;
        f.At(at, () =>
        {
            f.Fixed(Slot.Trim, 0x2C2E34); // seat
            f.Box(new(0, -.04f, -.02f), new(.50f, .14f, .48f), .05f);
            f.Box(new(0, .34f, -.27f), new(.48f, .68f, .12f), .05f);
            f.Box(new(0, .78f, -.28f), new(.26f, .18f, .09f), .04f);
            foreach (int s in new[] { -1, 1 })
            {
                f.Fixed(Slot.Trim, 0x2C2E34);
                f.Box(new(s * .34f, .16f, .05f), new(.13f, .08f, .50f), .03f);
                f.Rod(new(s * .34f, .18f, .26f), new(s * .34f, .36f, .30f), .018f, 6);
                f.Rod(new(s * .34f, .34f, .30f), new(s * .34f, .42f, .31f), .032f, 8, .01f);
                f.Fixed(Slot.Trim, 0x3F5E86); // trousers, then sleeves and hands
                f.Tube(f.Bend(.10f, new(s * .10f, .08f, -.05f), new(s * .14f, .13f, .38f), new(s * .14f, -.26f, .50f)), .080f, 8);
                f.Fixed(Slot.Trim, 0x4A4038);
                f.Box(new(s * .14f, -.30f, .55f), new(.10f, .09f, .24f), .03f);
                f.Fixed(Slot.Trim, 0xB9452F);
                f.Tube(f.Bend(.08f, new(s * .20f, .54f, -.10f), new(s * .31f, .30f, -.02f), new(s * .33f, .36f, .22f)), .055f, 8);
                f.Fixed(Slot.Trim, 0xE0AC86);
                f.Lathe(new(s * .335f, .37f, .25f), Vector3.UnitZ, 8, (0, -.05f), (.046f, -.01f), (.040f, .04f), (0, .06f));
            }
            f.Fixed(Slot.Trim, vest);
            f.Lathe(new(0, .06f, -.08f), Vector3.UnitY, 14, (.19f, 0), (.205f, .20f), (.215f, .40f), (.15f, .53f), (.07f, .56f));
            f.Fixed(Slot.Trim, 0xF4F0D8);
            // The bright band has a radius of .213 to .219 where the vest measures about .207 to
            // .210. It must stay the larger of the two or the vest would cover it.
            f.Lathe(new(0, .30f, -.08f), Vector3.UnitY, 14, (.213f, 0), (.219f, .05f));
            f.Fixed(Slot.Trim, 0xE0AC86);
            f.Lathe(new(0, .60f, -.06f), Vector3.UnitY, 14, (.05f, -.02f), (.085f, .03f), (.112f, .10f), (.112f, .17f),
                (.08f, .25f), (0, .28f));
            // The same point as the foot of the head's lathe above; move both together or the face
            // leaves the head.
            f.Face(new(0, .60f, -.06f), 1);
            f.Fixed(Slot.Trim, cap);
            // The cap starts at radius .120 around a head of .112 and ends at .905, above the
            // crown of the head at .88, so no skin shows through.
            f.Lathe(new(0, .77f, -.065f), Vector3.UnitY, 14, (.120f, 0), (.118f, .04f), (.085f, .11f), (0, .135f));
            f.Box(new(0, .78f, .075f), new(.17f, .018f, .13f), .008f);
        });
    }

    /// Cabin of glass in a painted frame. Floor at the origin, door on the left. Lengths ahead: floor, belt, roof.
    public static void Cabin(this Forge f, float half, float rear, float floor, float belt, float roof, float high, float beltHigh = .62f,
        bool guard = false, uint vest = 0xF07A28)
    {
        // The side outline, from the rear of the floor round by the nose to the roof. high must be
        // greater than beltHigh, because Ahead divides by their difference.
        var all = new Vector2[] { new(rear, 0), new(floor, 0), new(belt, beltHigh), new(roof, high), new(rear + .03f, high) };
        // From afar the cab is a painted lower box, a solid block in a sky colour instead of
        // glass, and a roof. No driver is drawn, as nobody could be seen through it.
        if (f.Level == 2)
        {
            f.With(Slot.Paint);
            f.Hull([new(rear, 0), new(floor, 0), new(belt, beltHigh), new(rear, beltHigh)], (_, _) => half);
            f.Fixed(Slot.Trim, 0xA4B4C0); // as bright as the sky in its panes
            // Keep covers the panes and the roof and is set to false afterwards, not to its former
            // value.
            f.Keep = true;
            f.Hull([new(rear, beltHigh), new(belt, beltHigh), new(roof, high), new(rear, high)], (_, _) => half * .97f);
            f.With(Slot.Paint);
            f.Box(new(0, high + .05f, (rear + roof) / 2), new(half * 2.05f, .12f, roof - rear + .2f));
            f.Keep = false;
            return;
        }
        f.With(Slot.Dark);
        f.Box(new(0, .03f, (rear + floor) / 2), new(half * 1.96f, .05f, floor - rear - .03f));
        // The seat is .52 above the floor and .12 behind the middle of its length. With rear -.75
        // and floor .78 that gives z = .015 - .12 = -.105.
        f.Driver(new(0, .52f, (rear + floor) / 2 - .12f), vest);
        if (f.Fine)
        {
            f.Fixed(Slot.Trim, 0x2C2E34);
            // The seat's base: it spans .05 to .45 in height, from the floor plate up into the
            // cushion, whose underside is at .41.
            f.Box(new(0, .25f, (rear + floor) / 2 - .12f), new(.40f, .40f, .40f), .04f);
            f.Box(new(half * .62f, .72f, belt - .16f), new(.20f, .26f, .06f), .02f);
        }
        // panes, a little inside the frame
        f.With(Slot.Glass);
        // Drawn in from the frame on all sides, so that glass and paint don't share a plane.
        f.Hull(all.Inset(.035f), (_, _) => half - .035f);
        // side frames: panel below, windows above
        f.With(Slot.Paint);
        // The upright between door and rear window, 40 % of the way from the rear to the belt. The
        // two openings stop .05 ahead of it and .045 behind it, which leaves a bar .095 wide.
        float post = float.Lerp(rear, belt, .40f);
        // Where the front edge is at height y: one straight line from floor to belt, another from
        // belt to roof. With floor .78, belt .84, roof .66, beltHigh .6 and high 1.8, Ahead(.16)
        // is .796 and Ahead(1.69) about .677.
        float Ahead(float y) => y < beltHigh ? float.Lerp(floor, belt, y / beltHigh)
            : float.Lerp(belt, roof, (y - beltHigh) / (high - beltHigh));
        var door = new Vector2[] { new(post + .05f, .16f), new(Ahead(.16f) - .09f, .16f), new(belt - .085f, beltHigh),
            new(Ahead(high - .11f) - .085f, high - .11f), new(post + .05f, high - .11f) };
        var back = new Vector2[] { new(rear + .09f, beltHigh + .06f), new(post - .045f, beltHigh + .06f), new(post - .045f, high - .11f),
            new(rear + .11f, high - .11f) };
        int steps = f.Steps(3);
        // Both sides get the same frame: the full outline first, then the door and rear window as
        // openings in it. Only the handle further down marks the left side as the door.
        foreach (int s in new[] { -1, 1 })
            f.Sheet((z, y) => new(s * half, y, z), new(0, 1, 0),
                [all.Round(.06f, steps), door.Round(.07f, steps), back.Round(.06f, steps)], [], [], .05f);
        // posts at the corners and the belt across the nose
        foreach (int s in new[] { -1, 1 })
        {
            f.Tube(f.Bend(.05f, new(s * (half - .025f), .04f, floor - .03f), new(s * (half - .025f), beltHigh, belt - .03f),
                new(s * (half - .025f), high - .04f, roof - .03f)), .034f, 8);
            f.Box(new(s * (half - .03f), high / 2, rear + .03f), new(.07f, high - .04f, .07f), .02f);
        }
        f.Box(new(0, .05f, floor - .02f), new(half * 1.9f, .12f, .06f), .02f);
        f.Box(new(0, beltHigh, belt - .02f), new(half * 1.9f, .055f, .045f), .015f);
        // The rear wall ends .08 above the belt and leaves the rest of the back to the glass. It
        // is .02 narrower than the side frames on each side.
        f.Hull([new(rear, 0), new(rear + .05f, 0), new(rear + .05f, beltHigh + .08f), new(rear, beltHigh + .08f)], (_, _) => half - .02f);
        // roof with a visor
        f.Hull(Flat.Round([new(rear - .06f, high - .02f), new(roof + .14f, high - .02f), new(roof + .20f, high + .035f),
            new(roof + .02f, high + .12f), new(rear + .04f, high + .12f), new(rear - .06f, high + .07f)], .05f, steps),
            (_, _) => half + .035f, .05f, crown: .03f, steps: 3);
        // All that follows is drawn only up close, the guard bars included, so guard changes
        // nothing at coarser levels.
        if (!f.Fine) return;
        f.With(Slot.Dark);
        // The handle sits .08 ahead of the door opening's rear edge and stands .055 off the panel,
        // its two ends bent back to it.
        f.Tube(f.Bend(.04f, new(-half - .005f, .30f, post + .13f), new(-half - .055f, .34f, post + .13f),
            new(-half - .055f, .86f, post + .13f), new(-half - .005f, .90f, post + .13f)), .014f, 6);
        f.Box(new(-half - .012f, .52f, post + .03f), new(.03f, .05f, .12f), .01f);
        // wiper and mirrors
        f.Tube([new(.05f, beltHigh + .03f, belt + .015f), new(-.14f, high * .78f, float.Lerp(belt, roof, .62f) + .02f)], .010f, 5);
        foreach (int s in new[] { -1, 1 })
        {
            f.Tube(f.Bend(.05f, new(s * half, high * .72f, Ahead(high * .72f)),
                new(s * (half + .16f), high * .76f, Ahead(high * .72f) + .10f),
                new(s * (half + .16f), high * .60f, Ahead(high * .72f) + .10f)), .012f, 6);
            f.With(Slot.Dark);
            f.Box(new(s * (half + .16f), high * .62f, Ahead(high * .72f) + .11f), new(.16f, .28f, .035f), .015f);
            f.With(Slot.Chrome);
            // The mirror's glass lies behind its housing, at .085 to .091 against .0925 and more,
            // so it faces back towards the driver.
            f.Box(new(s * (half + .16f), high * .62f, Ahead(high * .72f) + .088f), new(.13f, .24f, .006f));
            // Back to dark for the next round, which starts with the mirror's arm and picks no
            // material itself. Without this the second arm would come out in chrome.
            f.With(Slot.Dark);
        }
        foreach (int s in new[] { -1, 1 })
        {
            f.With(Slot.Dark);
            f.Box(new(s * half * .68f, high + .17f, roof + .02f), new(.17f, .11f, .09f), .02f);
            f.With(Slot.Work);
            // The lamp's face ends at roof + .074, just ahead of its housing at roof + .065, so it
            // isn't buried in it.
            f.Box(new(s * half * .68f, high + .17f, roof + .068f), new(.14f, .08f, .012f), .004f);
        }
        if (guard) // bars against falling trees
        {
            f.With(Slot.Paint2);
            // Five bars spread over 84 % of the width. They climb the windscreen, bend at the
            // roof's front and run back over it to the rear.
            for (int i = -2; i <= 2; i++)
                f.Tube(f.Bend(.06f, new(i * half * .42f, beltHigh + .05f, belt + .06f), new(i * half * .42f, high + .15f, roof + .10f),
                    new(i * half * .42f, high + .20f, rear + .06f)), .020f, 6);
            foreach (float t in new[] { .0f, .98f })
                f.Tube([new(-half * .9f, float.Lerp(beltHigh + .05f, high + .12f, t), float.Lerp(belt, roof, t) + .07f),
                    new(half * .9f, float.Lerp(beltHigh + .05f, high + .12f, t), float.Lerp(belt, roof, t) + .07f)], .022f, 6);
        }
    }
}
