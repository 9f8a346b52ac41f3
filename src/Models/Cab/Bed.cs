namespace Roadmirth.Models;

/// A made bed, and what its owner keeps over its foot. Make: on a mattress, from the middle of its top, as deep as this. Things:
/// on the cupboard's floor, and on its shelf.
public sealed record Bed(Action<Forge, Vector3, float> Make, Action<Forge, Vector3, Vector3, float> Things)
{
    const float length = 1.46f, from = -.42f; // of a blanket, from its edge below the pillow

    /// Squares that somebody's grandmother sewed; a pillow, a bear.
    public static readonly Bed Patchwork = new((f, at, deep) =>
    {
        uint[] cloth = [0xB8483A, 0xE8D8B0, 0x5F7F58, 0xD99A4A, 0x6A8CA0, 0xF0E6CC];
        f.Fixed(Slot.Trim, 0x9E4034);
        f.Box(at + new Vector3(from + length / 2, -.045f, .01f), new(length + .03f, .10f, deep + .03f), .045f);
        const int columns = 8, rows = 5;
        float wide = length / columns, along = (deep - .04f) / rows;
        for (int i = 0; i < columns; i++)
            for (int j = 0; j < rows; j++)
                f.Quilt(at + new Vector3(from + i * wide, .006f, (deep - .04f) / 2 - j * along), new(wide, 0, 0), new(0, 0, -along), 1, 1, .016f, cloth[(i * 2 + j * 3 + i * j) % cloth.Length], 0x8C6A50);
        Pillow(f, at + new Vector3(-.78f, .06f, 0), deep, 0xF6EEDC);
        Pillow(f, at + new Vector3(-.90f, .16f, 0), deep * .92f, 0x6F8F6A);
        var bear = at + new Vector3(-.52f, .05f, -deep * .30f);
        f.Fixed(Slot.Trim, 0xA9784A);
        f.Lathe(bear, Vector3.UnitY, 10, (.02f, 0), (.055f, .02f), (.050f, .07f), (.025f, .10f));
        f.Lathe(bear + new Vector3(0, .09f, 0), Vector3.UnitY, 10, (.02f, 0), (.045f, .025f), (.040f, .06f), (0, .08f));
        foreach (int s in new[] { -1, 1 }) f.Lathe(bear + new Vector3(0, .15f, s * .035f), Vector3.UnitY, 7, (.008f, 0), (.016f, .010f), (0, .024f));
    },
    (f, floor, shelf, wide) =>
    {
        Books(f, shelf + new Vector3(.02f, -.004f, -wide * .30f), [0x7A3E34, 0xC9A24E, 0x3F5F6E, 0x5F7F4A, 0xD8CDB0]);
        Jar(f, shelf + new Vector3(0, -.004f, wide * .12f), 0xB03A2E, .085f);
        Jar(f, shelf + new Vector3(.02f, -.004f, wide * .27f), 0xE0A030, .070f);
        Flask(f, floor + new Vector3(0, 0, wide * .26f), 0x3F6B4A);
        f.Fixed(Slot.Trim, 0xC05A48); // a folded jumper
        f.Box(floor + new Vector3(0, .030f, -wide * .14f), new(.19f, .06f, .26f), .025f);
        f.Fixed(Slot.Trim, 0xE6D8BC);
        f.Box(floor + new Vector3(0, .078f, -wide * .14f), new(.18f, .036f, .25f), .016f);
    });

    /// As on a ship: navy and white, tucked in tightly.
    public static readonly Bed Stripes = new((f, at, deep) =>
    {
        for (int i = 0; i < 9; i++)
        {
            f.Fixed(Slot.Trim, i % 2 == 0 ? 0x2E4A68u : 0xEFE8D8u);
            f.Box(at + new Vector3(from + (i + .5f) * length / 9, -.035f, .01f), new(length / 9 + .002f, .11f, deep + .03f), .035f);
        }
        f.Fixed(Slot.Trim, 0xF6F2E8); // the sheet, turned down
        f.Box(at + new Vector3(from - .02f, -.030f, .01f), new(.20f, .125f, deep + .034f), .04f);
        Pillow(f, at + new Vector3(-.80f, .06f, 0), deep, 0xF4F0E6);
        Pillow(f, at + new Vector3(-.92f, .16f, 0), deep * .9f, 0xD9A83C);
    },
    (f, floor, shelf, wide) =>
    {
        // a ship in a bottle
        var bottle = shelf + new Vector3(0, .045f, -wide * .16f);
        f.Fixed(Slot.Load, 0x9A7040);
        foreach (int s in new[] { -1, 1 }) f.Box(bottle + new Vector3(0, -.038f, s * .07f), new(.07f, .022f, .014f), .003f);
        f.Fixed(Slot.Trim, 0xA34A36);
        f.Lathe(bottle + new Vector3(0, -.012f, -.06f), Vector3.UnitZ, 8, (0, 0), (.014f, .02f), (.014f, .09f), (0, .12f));
        f.Fixed(Slot.Trim, 0xF6F2E8);
        f.Box(bottle + new Vector3(0, .012f, -.01f), new(.003f, .038f, .05f));
        f.Box(bottle + new Vector3(0, .008f, .035f), new(.003f, .028f, .03f));
        f.With(Slot.Glass, 0xDCEAE4);
        f.Lathe(bottle + new Vector3(0, 0, -.12f), Vector3.UnitZ, 14, (.02f, 0), (.040f, .015f), (.040f, .17f), (.014f, .21f), (.014f, .25f));
        Books(f, shelf + new Vector3(.02f, -.004f, wide * .16f), [0x2E4A68, 0xE8E0C8, 0x8C3A34]);
        Flask(f, floor + new Vector3(0, 0, wide * .28f), 0x9CB0B8);
        f.Fixed(Slot.Trim, 0xE8B83A); // oilskins
        f.Box(floor + new Vector3(0, .045f, -wide * .12f), new(.20f, .09f, .30f), .035f);
        Jar(f, floor + new Vector3(0, 0, wide * .12f), 0x6E4A34, .075f);
    });

    /// A grey blanket with a yellow band, folded back as in barracks.
    public static readonly Bed Wool = new((f, at, deep) =>
    {
        f.Fixed(Slot.Trim, 0x7C7F80);
        f.Box(at + new Vector3(from + length / 2 + .10f, -.040f, .01f), new(length - .18f, .11f, deep + .03f), .045f);
        f.Fixed(Slot.Trim, 0xE8A92C);
        foreach (float x in new[] { .18f, .24f }) f.Box(at + new Vector3(from + x, -.038f, .01f), new(.035f, .112f, deep + .034f), .035f);
        f.Fixed(Slot.Trim, 0x8E9192);
        f.Box(at + new Vector3(.86f, .035f, 0), new(.26f, .09f, deep * .86f), .035f);
        Pillow(f, at + new Vector3(-.80f, .06f, 0), deep, 0xE2DED2);
    },
    (f, floor, shelf, wide) =>
    {
        f.Fixed(Slot.Load, 0xC8352A); // tools
        f.Box(floor + new Vector3(0, .055f, -wide * .16f), new(.17f, .11f, .26f), .01f);
        f.Fixed(Slot.Chrome, 0xB9BCC2);
        f.Tube([floor + new Vector3(0, .11f, -wide * .16f - .06f), floor + new Vector3(0, .145f, -wide * .16f), floor + new Vector3(0, .11f, -wide * .16f + .06f)], .007f, 6);
        Flask(f, floor + new Vector3(0, 0, wide * .26f), 0x4A4C50);
        Jar(f, shelf + new Vector3(0, -.004f, -wide * .28f), 0x4A6A86, .09f);
        f.Fixed(Slot.Trim, 0xE8642A); // gloves
        foreach (int i in new[] { 0, 1 }) f.Box(shelf + new Vector3(0, .016f + i * .026f, wide * .08f + i * .02f), new(.11f, .028f, .20f), .012f);
        Jar(f, shelf + new Vector3(0, -.004f, wide * .30f), 0xD8C89A, .07f);
    });

    static void Pillow(Forge f, Vector3 at, float deep, uint colour)
    {
        f.Fixed(Slot.Trim, colour);
        f.Box(at, new(.40f, .15f, MathF.Min(.70f, deep - .08f)), .07f);
    }

    static void Books(Forge f, Vector3 at, ReadOnlySpan<uint> covers)
    {
        float z = 0;
        for (int i = 0; i < covers.Length; i++)
        {
            float thick = .024f + i * 7 % 3 * .007f, high = .135f + i * 5 % 4 * .012f;
            f.Fixed(Slot.Trim, covers[i]);
            f.Box(at + new Vector3(0, high / 2, z + thick / 2), new(.12f, high, thick), .003f);
            z += thick + .002f;
        }
    }

    static void Jar(Forge f, Vector3 at, uint colour, float high)
    {
        f.Fixed(Slot.Load, colour);
        f.Lathe(at, Vector3.UnitY, 12, (.030f, 0), (.034f, .006f), (.034f, high), (.028f, high + .008f));
        f.Fixed(Slot.Chrome, 0xD8DCE0);
        f.Lathe(at + new Vector3(0, high + .006f, 0), Vector3.UnitY, 12, (.031f, 0), (.031f, .016f), (0, .017f));
    }

    static void Flask(Forge f, Vector3 at, uint colour)
    {
        f.Fixed(Slot.Load, colour);
        f.Lathe(at, Vector3.UnitY, 12, (.036f, 0), (.038f, .01f), (.038f, .15f), (.026f, .17f));
        f.Fixed(Slot.Chrome, 0xC8CCD0);
        f.Lathe(at + new Vector3(0, .168f, 0), Vector3.UnitY, 12, (.027f, 0), (.027f, .035f), (0, .037f));
    }
}
