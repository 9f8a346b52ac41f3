/*
 * Makes the furniture and equipment of the workshop from simple shapes, one builder for each name.
 * Get looks the name up in All and hands the builder to Casting.Once, which returns the Model. A
 * builder sets a material on the Forge, adds the shapes that wear it, then sets the next, so a
 * shape moved past a Fixed or With call changes its colour. Positions are written as numbers and
 * many depend on one another: things rest on surfaces and wheels touch the floor at y = 0, so
 * changing one size usually means moving its neighbours.
 */
namespace Roadmirth.Models;

/// What stands and hangs in a workshop, by name. Backs are at −z, so that they stand against a wall.
public static partial class ShopThings
{
    /// <summary>
    /// The keys are what callers pass to Get, and an unknown one throws KeyNotFoundException. The
    /// two shelves share one builder and differ in the argument only; First and Second are read
    /// inside the lambdas, when a shelf is built, and not while this table is being filled.
    /// </summary>
    public static readonly IReadOnlyDictionary<string, Action<Forge>> All = new Dictionary<string, Action<Forge>>
    {
        ["hall lamp"] = Lamp, ["shelf"] = f => Shelf(f, First), ["full shelf"] = f => Shelf(f, Second), ["tyre rack"] = TyreRack, ["tyres"] = Tyres, ["workbench"] = Workbench, ["tool chest"] = ToolChest,
        ["oil drums"] = Drums, ["lift column"] = LiftColumn, ["compressor"] = Compressor, ["engine crane"] = EngineCrane, ["hose reel"] = HoseReel,
        ["hall crane"] = HallCrane, ["locker"] = Lockers, ["creeper"] = Creeper, ["extinguisher"] = Extinguisher,
        ["name sign"] = NameSign, ["bulbs"] = Bulbs, ["old signs"] = OldSigns, ["pictures"] = Pictures, ["lounge"] = Lounge, ["floor lamp"] = FloorLamp, ["potted plant"] = PottedPlant,
    };

    /// Lamps are seen across the whole hall, and stay as they are.
    public static Model Get(string name) => Casting.Once(name, All[name], name == "hall lamp" ? Room.Even : null);

    const uint red = 0xC8402F, orange = 0xE08A2E, yellow = 0xF0B32F, blue = 0x2F7C94, cream = 0xE8DCC4, dark = 0x33343A, wood = 0xB98A58;

    /// An enamelled shade on a long cord.
    static void Lamp(Forge f)
    {
        // The radius of the shade at its rim, which lies at y = 0. The profile pairs below are
        // radius and height.
        const float wide = .52f;
        f.Fixed(Slot.Load, 0x2F6F74);
        f.Lathe(default, Vector3.UnitY, 14, (wide, 0), (wide * .93f, .10f), (wide * .62f, .26f), (.13f, .36f), (.10f, .50f), (0, .52f));
        f.Fixed(Slot.Load, dark);
        f.Rod(new(0, .5f, 0), new(0, 1.25f, 0), .018f, 5);
        f.With(Slot.Work);
        f.Look(Slot.Work, 0xFFE6B8, .1f, 1);
        // The glowing bowl hangs .14 below the rim. Its own edge, at .94 of the width and .02 up,
        // ends inside the shade, so that the shade hides where it stops.
        f.Lathe(default, Vector3.UnitY, 14, (0, -.14f), (wide * .5f, -.10f), (wide * .94f, .02f));
    }

    /// <summary>
    /// At is the middle of the tyre, and axis must have length 1, because it is multiplied by half
    /// the width to find the side where the profile starts.
    /// </summary>
    static void Tyre(Forge f, Vector3 at, Vector3 axis, float r = .5f, float wide = .28f)
    {
        f.Fixed(Slot.Load, 0x2B2C30);
        f.Lathe(at - axis * wide / 2, axis, 22, (r * .58f, .02f), (r * .86f, 0), (r * .97f, wide * .12f), (r, wide * .3f), (r, wide * .7f), (r * .97f, wide * .88f), (r * .86f, wide), (r * .58f, wide - .02f));
        f.Fixed(Slot.Load, 0x1C1C20);
        // The inside of the ring, in a darker colour. It runs back from the far edge to the near
        // one and meets the outer profile at .58 of the radius on both sides, which closes the
        // tyre and leaves the hole open.
        f.Lathe(at - axis * wide / 2, axis, 22, (r * .58f, wide - .02f), (r * .56f, wide / 2), (r * .58f, .02f));
    }

    static void TyreRack(Forge f)
    {
        f.Fixed(Slot.Load, 0xC8402F);
        foreach (float x in new[] { -1.5f, 1.5f })
        {
            f.Box(new(x, 1.35f, .12f), new(.08f, 2.7f, .08f));
            f.Box(new(x, 1.35f, .82f), new(.08f, 2.7f, .08f));
            f.Box(new(x, .08f, .47f), new(.08f, .08f, .8f));
        }
        foreach (float y in new[] { .30f, 1.55f }) foreach (float z in new[] { .2f, .74f }) f.Rod(new(-1.5f, y, z), new(1.5f, y, z), .035f, 8);
        // Each tyre rests between two rods .48 below its middle and .27 to either side. That is
        // .551 away, just over the .535 of both radii together. Both rows keep this distance (.78
        // over .30, 2.03 over 1.55), so move rods and tyres together. Steps of .4 leave .11
        // between tyres .29 wide.
        foreach (float y in new[] { .78f, 2.03f })
            for (int i = 0; i < 7; i++) Tyre(f, new(-1.2f + i * .4f, y, .47f), Vector3.UnitX, .5f, .29f);
    }

    static void Tyres(Forge f)
    {
        // Lying tyres are .28 thick and stacked in steps of .29, the lowest from .01 above the
        // floor. Every second one is shifted by .03, so that a pile looks stacked by hand.
        foreach (var (x, z, count) in new[] { (-.56f, 0f, 4), (.56f, .1f, 3), (.05f, .98f, 2) })
            for (int i = 0; i < count; i++) Tyre(f, new(x + (i % 2) * .03f, .15f + i * .29f, z), Vector3.UnitY);
    }

    static void Workbench(Forge f)
    {
        f.Fixed(Slot.Load, 0x3E5560);
        foreach (float x in new[] { -1.6f, 1.6f }) foreach (float z in new[] { .1f, .72f }) f.Box(new(x, .43f, z), new(.09f, .86f, .09f));
        f.Box(new(-1.0f, .55f, .42f), new(1.0f, .56f, .66f), .02f);
        f.Fixed(Slot.Load, orange);
        for (int i = 0; i < 3; i++) f.Box(new(-1.0f, .38f + i * .18f, .77f), new(.92f, .16f, .03f), .01f);
        f.Fixed(Slot.Load, wood);
        // The top ends at .945. Vice, radio and gearbox all have their lowest point at .95, so a
        // change of height here has to be carried over to them.
        f.Box(new(0, .90f, .42f), new(3.5f, .09f, .84f), .015f);
        f.Box(new(.75f, .22f, .42f), new(1.9f, .04f, .66f));
        // vice, radio, rags, a gearbox waiting for its owner
        f.Fixed(Slot.Load, blue);
        f.Box(new(1.25f, 1.05f, .66f), new(.18f, .20f, .34f), .03f);
        f.Box(new(1.25f, 1.11f, .88f), new(.20f, .14f, .08f), .02f);
        f.With(Slot.Steel);
        f.Rod(new(1.25f, 1.03f, .9f), new(1.25f, 1.03f, 1.08f), .018f);
        f.Rod(new(1.13f, 1.03f, 1.07f), new(1.37f, 1.03f, 1.07f), .012f);
        f.Lathe(new(-.1f, 1.12f, .4f), Vector3.UnitX, 14, (0, 0), (.17f, 0), (.17f, .1f), (.12f, .12f), (.11f, .42f), (.06f, .44f), (.05f, .6f), (0, .6f));
        f.Fixed(Slot.Load, red);
        f.Box(new(-1.25f, 1.06f, .3f), new(.44f, .22f, .16f), .03f);
        f.Fixed(Slot.Load, cream);
        f.Lathe(new(-1.36f, 1.06f, .38f), Vector3.UnitZ, 14, (0, 0), (.07f, 0), (.07f, .01f), (0, .012f));
        Board(f);
    }

    /// With tools in their places.
    static void Board(Forge f)
    {
        f.Fixed(Slot.Load, 0x7FA39A);
        f.Box(new(0, 1.95f, .03f), new(3.4f, 1.2f, .04f), .01f);
        f.Keep = true;
        for (int i = 0; i < 7; i++) // spanners
        {
            // All spanners hang from the line y = 2.42 and grow downwards from .26 to .62, which
            // is why half the length is subtracted to find the middle of the shaft.
            float x = -1.5f + i * .2f, length = .26f + i * .06f;
            f.With(Slot.Steel);
            f.Box(new(x, 2.42f - length / 2, .07f), new(.045f, length, .02f));
            // A round head at either end: 0 is the top and length the bottom.
            foreach (float end in new[] { 0, length }) f.Lathe(new(x, 2.42f - end, .06f), Vector3.UnitZ, 8, (0, 0), (.05f, 0), (.05f, .025f), (0, .025f));
        }
        for (int i = 0; i < 5; i++) // screwdrivers
        {
            // The remainder is taken before the multiplication, so the lengths run .2, .28, .36,
            // .2, .28. The blade begins at 2.24, .01 above the lower end of the handle, which
            // leaves no gap.
            float x = .12f + i * .2f, length = .2f + i % 3 * .08f;
            f.Fixed(Slot.Load, i % 3 == 0 ? red : i % 3 == 1 ? yellow : wood);
            f.Box(new(x, 2.33f, .08f), new(.065f, .2f, .06f));
            f.With(Slot.Steel);
            f.Box(new(x, 2.24f - length / 2, .07f), new(.026f, length, .02f));
        }
        // hammer and saw
        f.Fixed(Slot.Load, wood);
        f.Box(new(1.22f, 2.1f, .07f), new(.05f, .52f, .04f));
        f.Box(new(.35f, 1.58f, .07f), new(.2f, .18f, .05f));
        f.With(Slot.Steel);
        f.Box(new(1.22f, 2.38f, .08f), new(.28f, .1f, .08f));
        f.Box(new(.75f, 1.6f, .065f), new(.62f, .13f, .015f));
        f.Ring(new(-1.1f, 1.58f, .08f), Vector3.UnitZ, .13f, .02f, 18, 4);
        f.Fixed(Slot.Load, 0xD8722C);
        f.Ring(new(1.42f, 1.66f, .09f), Vector3.UnitZ, .17f, .035f, 20, 4);
        // Set back, so that whatever a caller builds after the board is not affected by it.
        f.Keep = false;
    }

    static void ToolChest(Forge f)
    {
        f.Fixed(Slot.Load, red);
        f.Box(new(0, .62f, .3f), new(1.1f, .92f, .56f), .03f);
        f.Box(new(0, 1.28f, .27f), new(1.06f, .38f, .46f), .03f);
        f.Fixed(Slot.Load, 0xA83226);
        // The lower edge of the next drawer. It climbs from .24 to 1.04 by the five heights, and
        // each front is .02 less than its share, which leaves the gaps.
        float y = .24f;
        foreach (float high in new[] { .24f, .17f, .17f, .11f, .11f }) { f.Box(new(0, y + high / 2, .585f), new(1.0f, high - .02f, .02f), .006f); y += high; }
        for (int i = 0; i < 2; i++) f.Box(new(0, 1.17f + i * .17f, .505f), new(.96f, .14f, .02f), .006f);
        f.With(Slot.Chrome);
        // One handle for each drawer, written out and not derived: they sit .08, .05, .05, .03 and
        // .03 below the tops at .48, .65, .82, .93 and 1.04. Other drawer heights need other
        // numbers here.
        foreach (float at in new[] { .40f, .60f, .77f, .90f, 1.01f }) f.Box(new(0, at, .61f), new(.8f, .018f, .025f));
        f.Tube(f.Bend(.05f, new(.55f, .75f, .12f), new(.66f, .75f, .12f), new(.66f, .75f, .48f), new(.55f, .75f, .48f)), .015f, 6);
        f.Fixed(Slot.Load, dark);
        // Castors with a radius of .08 and their middle at .08: they touch the floor and reach
        // just up to the underside of the chest at .16.
        foreach (float x in new[] { -.42f, .42f }) foreach (float z in new[] { .12f, .48f }) f.Rod(new(x - .03f, .08f, z), new(x + .03f, .08f, z), .08f, 12);
    }

    static void Drums(Forge f)
    {
        foreach (var (x, z, colour) in new[] { (-.38f, .35f, blue), (.34f, .3f, yellow), (.02f, .98f, 0x8A3A30u) })
        {
            f.Fixed(Slot.Load, colour);
            // The profile swells to .305 at two heights for the ribs. At the top it turns inwards
            // and down to .865, which leaves a rim of .015 around the sunken lid.
            f.Lathe(new(x, 0, z), Vector3.UnitY, 18, (0, 0), (.29f, 0), (.29f, .28f), (.305f, .30f), (.29f, .32f), (.29f, .58f), (.305f, .60f), (.29f, .62f), (.29f, .88f), (.275f, .88f), (.27f, .865f), (0, .865f));
            f.Fixed(Slot.Load, dark);
            f.Rod(new(x + .15f, .865f, z), new(x + .15f, .89f, z), .04f, 10);
        }
    }

    static void Lockers(Forge f)
    {
        for (int i = 0; i < 4; i++)
        {
            f.Fixed(Slot.Load, i == 2 ? orange : 0x58808A);
            // Four lockers of .57 in steps of .6, centred on x = 0. Slots and handle repeat the
            // same offset, with the handle .18 to the right of each middle.
            f.Box(new(-.9f + i * .6f, 1.0f, .28f), new(.57f, 1.9f, .5f), .02f);
            f.Fixed(Slot.Load, dark);
            for (int k = 0; k < 3; k++) f.Box(new(-.9f + i * .6f, 1.66f + k * .05f, .535f), new(.28f, .015f, .012f));
            f.With(Slot.Chrome);
            f.Box(new(-.72f + i * .6f, 1.05f, .55f), new(.03f, .14f, .03f));
        }
    }

    /// To lie on under a truck.
    static void Creeper(Forge f)
    {
        f.Fixed(Slot.Load, red);
        f.Box(new(0, .10f, 0), new(.5f, .05f, 1.1f), .02f);
        f.Fixed(Slot.Load, dark);
        f.Box(new(0, .15f, .42f), new(.4f, .07f, .22f), .03f);
        // The wheels reach up to .08 and the board's underside is at .075, so they are tucked
        // slightly into it.
        foreach (int s in new[] { -1, 1 }) foreach (float z in new[] { -.45f, .45f }) f.Rod(new(s * .2f - .02f, .04f, z), new(s * .2f + .02f, .04f, z), .04f, 10);
        f.With(Slot.Steel);
        f.Box(new(.46f, .03f, .1f), new(.05f, .025f, .34f), .005f);
    }

    static void Extinguisher(Forge f)
    {
        f.Fixed(Slot.Load, red);
        // The axis stands .12 from the wall and the widest radius is .09, so the bottle clears the
        // wall by .03.
        f.Lathe(new(0, 0, .12f), Vector3.UnitY, 14, (0, 0), (.085f, 0), (.09f, .03f), (.09f, .42f), (.05f, .50f), (.025f, .52f), (0, .52f));
        f.Fixed(Slot.Load, dark);
        f.Box(new(.02f, .55f, .12f), new(.14f, .05f, .05f), .01f);
        f.Fixed(Slot.Load, cream);
        f.Box(new(0, .85f, .02f), new(.26f, .26f, .015f));
    }
}
