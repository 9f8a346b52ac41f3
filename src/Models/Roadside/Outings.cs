/*
 * Builds the models for day-trip stops, from tents and a balloon to a boat, a heap of melons and a
 * giant ice-cream cone. A builder first fills the colour slots, through RoadLooks.Set or, for the
 * balloon, by itself, and then draws inside a single root part called Body. Cloth and hull are
 * made with Net, which is given a grid size and a function from row and column to a point; where a
 * whole row returns one point, the patch narrows to a triangle or fan. The last function given to
 * Net points to the side the surface faces. Boat and Hull share the private Planks.
 */
namespace Roadmirth.Models;

/// What people bring along to spend a day outside.
public static class Outings
{
    /// <summary>
    /// Shared by Balloon and Bunting, which wrap their index by the length, so colours can be
    /// added, though that changes which ones meet.
    /// </summary>
    static readonly uint[] cloths = [0xD8402F, 0xF2B233, 0x2F7C86, 0xF6EEDC, 0xE0762E];

    /// Its door looks ahead.
    public static void Tent(Forge f)
    {
        const float half = 1.25f, high = 1.45f, deep = 1.35f;
        RoadLooks.Set(f, 0xE0762E);
        f.Part("Body", null, Vector3.Zero, () =>
        {
            f.Keep = f.Thin = true;
            f.With(Slot.Paint);
            foreach (int s in new[] { -1, 1 })
                f.Net(4, 4, (i, j) => new(s * half * (1 - i / 4f), high * MathF.Pow(i / 4f, .8f) - .05f * MathF.Sin(MathF.PI * j / 4f) * (i == 4 ? 1 : 0), deep * (j / 2f - 1)), _ => new(s, .8f, 0));
            foreach (int end in new[] { -1, 1 })
            {
                // The front gable is dark and reads as the open inside; the back one is cloth.
                if (end > 0) f.Fixed(Slot.Trim, 0x2B2A30); else f.With(Slot.Paint);
                f.Net(1, 2, (i, j) => i == 0 ? new((j - 1) * half, 0, end * (deep - .02f)) : new(0, high, end * (deep - .02f)), _ => new(0, 0, end));
            }
            f.With(Slot.Paint);
            // The door flap is a triangle: row 0 is a single corner on the ground, and the free
            // corner is pulled .35 forward, so it stands clear of the dark opening.
            f.Net(1, 1, (i, j) => i == 0 ? new(half, 0, deep) : new(j == 0 ? .1f : .75f, j == 0 ? high * .95f : .55f, deep + (j == 0 ? 0 : .35f)), _ => new(0, 0, 1));
            f.Fixed(Slot.Trim, 0xF6EEDC);
            foreach (int s in new[] { -1, 1 }) f.Rod(new(0, high, s * deep), new(0, .02f, s * (deep + 1)), .012f, 4);
        });
    }

    /// A striped roof on four legs.
    public static void Pavilion(Forge f)
    {
        const float half = 1.6f, eaves = 2.15f, top = 3;
        RoadLooks.Set(f, 0xD8402F);
        f.Part("Body", null, Vector3.Zero, () =>
        {
            f.With(Slot.Paint3);
            foreach (int x in new[] { -1, 1 }) foreach (int z in new[] { -1, 1 }) f.Rod(new(x * half, 0, z * half), new(x * half, eaves, z * half), .035f, 6);
            f.Keep = f.Thin = true;
            for (int side = 0; side < 4; side++)
                f.At(Matrix4x4.CreateRotationY(side * MathF.PI / 2), () =>
                {
                    // An even count lets a side begin with paint and end with cream, so the
                    // colours also alternate around the corners of the roof.
                    const int stripes = 6;
                    for (int i = 0; i < stripes; i++)
                    {
                        if (i % 2 == 0) f.With(Slot.Paint); else f.Fixed(Slot.Trim, 0xF6EEDC);
                        float from = -half + i * 2 * half / stripes, to = from + 2 * half / stripes;
                        // The "is var x" test is always true and merely names the chosen edge. Row
                        // 0 is the hanging border, .28 below the eaves and .03 outside them, row 1
                        // the eaves, and row 2 the top, where x shrinks to 4 percent.
                        f.Net(2, 1, (r, c) => (c == 0 ? from : to) is var x && r == 0 ? new(x, eaves - .28f, half + .03f) : r == 1 ? new(x, eaves, half) : new(x * .04f, top, 0), _ => new(0, .7f, 1));
                    }
                });
        });
    }

    /// It has just come down, and stands on its basket.
    public static void Balloon(Forge f) => Balloon(f, 0);

    /// First: of its colours. Its cloth is Paint below, where the flame shines through it, then Paint2 and Paint3.
    public static void Balloon(Forge f, int first)
    {
        const int gores = 16;
        // Integer division splits the rings into three bands: 9 rings break at 3 and 5, 5 rings at
        // 2 and 3. Should rings get smaller, check that no band becomes empty.
        int rings = f.Level < 2 ? 9 : 5, low = rings * 2 / 5, high = rings * 3 / 5;
        const float widest = 3.9f, from = 3.4f, tall = 9.4f;
        foreach (var slot in new[] { Slot.Paint, Slot.Paint2, Slot.Paint3 }) f.Look(slot, 0xFFFFFF, .05f);
        f.Part("Body", null, Vector3.Zero, () =>
        {
            f.Fixed(Slot.Load, 0x9A6A3C);
            f.Box(new(0, .6f, 0), new(1.3f, 1.1f, 1.1f), .08f);
            f.Fixed(Slot.Load, 0x6A4426);
            f.Box(new(0, 1.17f, 0), new(1.42f, .12f, 1.22f), .05f);
            f.Fixed(Slot.Trim, 0x4A4038);
            foreach (int x in new[] { -1, 1 }) foreach (int z in new[] { -1, 1 }) f.Rod(new(x * .6f, 1.2f, z * .5f), new(x * .75f, from + .1f, z * .75f), .015f, 4);
            f.With(Slot.Steel);
            f.Rod(new(0, 2.1f, 0), new(0, 2.5f, 0), .12f, 8);
            f.Keep = f.Thin = true;
            for (int gore = 0; gore < gores; gore++)
            {
                // Offsets run 0, 0, 1, 3 over four gores, so first = 0 gives red, red, yellow,
                // cream, and first = 2 gives cloths 2, 2, 3, 0. The pattern closes because 16 is a
                // multiple of 4. First must not be negative, or the index could be too.
                uint cloth = cloths[(first + (gore % 4 == 3 ? 3 : gore / 2 % 2 == 0 ? 0 : 1)) % cloths.Length];
                foreach (var (slot, foot, top) in new[] { (Slot.Paint, 0, low), (Slot.Paint2, low, high), (Slot.Paint3, high, rings) })
                {
                    f.With(slot, cloth);
                    f.Net(top - foot, 1, (i, j) =>
                    {
                        // Here t climbs from 0 at the mouth to 1 at the crown. The sine swells the
                        // cloth from below, and the root closes it to radius 0 at the top. As t
                        // counts from the foot of the whole envelope, adjoining bands compute the
                        // same border ring and leave no gap.
                        float t = (foot + i) / (float)rings, r = widest * MathF.Pow(MathF.Sin(MathF.PI * (.06f + .94f * t) * .5f), .55f) * MathF.Sqrt(MathF.Max(0, 1 - MathF.Pow(t, 4.5f)));
                        // The mouth gets a set radius; the formula alone would give about 1.06.
                        if (t == 0) r = .95f;
                        float angle = (gore + j) * MathF.Tau / gores;
                        return new(r * MathF.Cos(angle), from + tall * t, r * MathF.Sin(angle));
                    }, at => new(at.X, 0, at.Z));
                }
            }
        });
    }

    /// Little flags on a line between two poles, along the road.
    public static void Bunting(Forge f)
    {
        const float half = 4.5f, high = 2.9f;
        RoadLooks.Set(f);
        f.Part("Body", null, Vector3.Zero, () =>
        {
            f.With(Slot.Paint3);
            foreach (int s in new[] { -1, 1 }) f.Rod(new(0, 0, s * half), new(0, high + .1f, s * half), .035f, 6);
            f.Keep = f.Thin = true;
            for (int i = 0; i < 18; i++)
            {
                // Flags stand .5 apart and are .42 wide. The line hangs as a parabola: .55 below
                // high in the middle, level with it at the poles.
                float z = -half + (i + .5f) * 2 * half / 18, sag = high - .55f * (1 - z * z / half / half);
                f.Fixed(Slot.Trim, cloths[i % cloths.Length]);
                // Drawn once for each side of the road, with opposite facings, so the flag shows
                // from both.
                foreach (int side in new[] { -1, 1 }) f.Net(1, 1, (r, c) => r == 0 ? new(0, sag, z + (c - .5f) * .42f) : new(0, sag - .42f, z), _ => new(side, 0, 0));
            }
        });
    }

    /// Somebody paints what he sees ahead.
    public static void Easel(Forge f)
    {
        RoadLooks.Set(f);
        f.Part("Body", null, Vector3.Zero, () =>
        {
            f.Fixed(Slot.Load, 0x9A6A3C);
            foreach (float x in new[] { -.35f, .35f }) f.Rod(new(x, 0, -.12f), new(x * .2f, 1.85f, .08f), .02f, 5);
            f.Rod(new(0, 0, .6f), new(0, 1.75f, .06f), .02f, 5);
            f.Fixed(Slot.Trim, 0xF6EEDC);
            f.Box(new(0, 1.25f, -.08f), new(.95f, .72f, .04f));
            f.Fixed(Slot.Trim, 0x4F8FB0);
            // The two colour fields lie on the canvas face towards -z, where the painter stands
            // looking ahead.
            f.Box(new(0, 1.4f, -.105f), new(.85f, .34f, .01f));
            f.Fixed(Slot.Trim, 0xE0A030);
            f.Box(new(0, 1.08f, -.105f), new(.85f, .28f, .01f));
        });
    }

    /// On its little trailer, the bow ahead.
    public static void Boat(Forge f)
    {
        RoadLooks.Set(f, 0xC8402F);
        f.Part("Body", null, Vector3.Zero, () =>
        {
            Planks(f);
            f.With(Slot.Steel);
            f.Box(new(0, .42f, .3f), new(.08f, .08f, 5));
            f.Box(new(0, .42f, -.5f), new(1.7f, .08f, .08f));
            f.With(Slot.Dark);
            foreach (int s in new[] { -1, 1 }) f.Rod(new(s * .82f, .3f, -.5f), new(s * 1, .3f, -.5f), .3f, 14, .04f);
        });
    }

    /// The boat alone.
    public static void Hull(Forge f)
    {
        RoadLooks.Set(f, 0xC8402F);
        // Lowers the hull by the keel height used in Planks, so its lowest point rests on y 0.
        // Change both together.
        f.Part("Body", null, Vector3.Zero, () => f.At(new Vector3(0, -.55f, 0), () => Planks(f)));
    }

    /// <summary>
    /// Draws the hull with its keel .55 above the ground, the height that suits the trailer in
    /// Boat.
    /// </summary>
    static void Planks(Forge f)
    {
        const float half = .85f, deep = .75f, keel = .55f, length = 4.6f;
        // A point of the hull: t runs from stern (0) to bow (1), u from one rim (-1) over the keel
        // (0) to the other (1). Half the width is .85 at the stern, about .80 at t = .5 and 0 at
        // the bow, while .25 * t * t lifts the bow.
        Vector3 Rib(float t, float u) => half * MathF.Sqrt(MathF.Max(0, 1 - t * t * t)) is var wide
            ? new(wide * MathF.Sin(u * MathF.PI / 2), keel + deep * (1 - MathF.Cos(u * MathF.PI / 2)) + .25f * t * t, (t - .4f) * length) : default;
        f.Keep = true;
        foreach (int face in new[] { 1, -1 })
        {
            if (face > 0) f.With(Slot.Paint); else f.Fixed(Slot.Load, 0xD9B27C);
            // The outer skin is drawn first, then the wooden inner one, raised .03 so the two do
            // not coincide along the bottom.
            f.Net(8, 6, (i, j) => Rib(i / 8f, j / 3f - 1) + new Vector3(0, face < 0 ? .03f : 0, 0), at => new Vector3(at.X, at.Y - keel - deep, 0) * face);
            // Closes the stern as a fan from the middle of the rim to the rib at t = 0.
            f.Net(1, 6, (i, j) => i == 0 ? new(0, keel + deep, -.4f * length) : Rib(0, j / 3f - 1), _ => new(0, 0, -face));
        }
        f.Fixed(Slot.Load, 0x9A6A3C);
        foreach (float z in new[] { -1.1f, .4f }) f.Box(new(0, keel + deep * .72f, z), new(half * 1.7f, .05f, .3f));
    }

    /// Heaped up to be sold.
    public static void Melons(Forge f)
    {
        const float r = .24f;
        RoadLooks.Set(f);
        f.Part("Body", null, Vector3.Zero, () =>
        {
            f.Keep = true;
            f.Fixed(Slot.Load, 0xC99A62);
            f.Box(new(0, .22f, 0), new(2.3f, .44f, 2.3f));
            f.Box(new(0, .60f, 0), new(1.24f, .36f, 1.24f));
            // Integer i / 3 picks the side and i % 3 the place on it. The shift of .14 makes
            // neighbours pass at the corners: their centres are .47 apart there, where .42 would
            // push melons of .48 into each other.
            for (int i = 0; i < 12; i++) f.At(Matrix4x4.CreateTranslation(.86f, .44f, (i % 3 - 1) * .56f + .14f) * Matrix4x4.CreateRotationY(i / 3 * MathF.PI / 2), () => Melon(i));
            for (int i = 0; i < 4; i++) f.At(Matrix4x4.CreateTranslation(.32f, .78f, .32f) * Matrix4x4.CreateRotationY(i * MathF.PI / 2), () => Melon(i * 2 + 1));
            f.Keep = false;
        });

        // every third is cut, and shows its red inside to whoever comes by
        void Melon(int number)
        {
            bool isCut = number % 3 == 1;
            var axis = isCut ? new Vector3(.8f, .6f, 0) : Vector3.UnitY;
            f.Fixed(Slot.Load, number % 2 == 0 ? 0xB9DE68u : 0x84C257);
            if (!isCut) { f.Lathe(default, axis, 8, (0, 0), (r * .8f, r * .4f), (r, r), (r * .8f, r * 1.6f), (0, r * 2)); return; }
            // Half the profile makes a bowl along an axis tilted towards local +x, which the turns
            // above point away from the heap. The red face then starts at the same rim and rises
            // slightly, so it closes the bowl.
            f.Lathe(new(-.02f, .06f, 0), axis, 8, (0, 0), (r * .8f, r * .4f), (r, r));
            f.Fixed(Slot.Load, 0xE8503E);
            f.Lathe(new(-.02f, .06f, 0), axis, 8, (r, r), (0, r * 1.05f));
        }
    }

    /// As tall as a man: it stands on an ice-cream van.
    public static void IceCone(Forge f)
    {
        RoadLooks.Set(f);
        f.Part("Body", null, Vector3.Zero, () =>
        {
            f.Keep = true;
            f.Fixed(Slot.Load, 0xD99A4C);
            f.Lathe(default, Vector3.UnitY, 12, (.06f, 0), (.42f, 1), (.46f, 1.04f), (0, 1.04f));
            f.Fixed(Slot.Load, 0xF7C6D4);
            // Each scoop, and the cherry, starts a little below the top of what it sits on, which
            // hides the joins. The whole reaches 1.98.
            f.Lathe(new(0, 1, 0), Vector3.UnitY, 12, (.46f, 0), (.5f, .2f), (.4f, .42f), (0, .5f));
            f.Fixed(Slot.Load, 0xFBF3E4);
            f.Lathe(new(0, 1.38f, 0), Vector3.UnitY, 12, (.3f, 0), (.36f, .18f), (.26f, .36f), (0, .46f));
            f.Fixed(Slot.Load, 0xC8203A);
            f.Lathe(new(0, 1.8f, 0), Vector3.UnitY, 8, (0, 0), (.1f, .08f), (0, .18f));
            f.Keep = false;
        });
    }
}
