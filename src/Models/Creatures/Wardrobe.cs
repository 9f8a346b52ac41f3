namespace Roadmirth.Models.Creatures;

/// How people dress: for woods, for the sea, for fields or for the desert.
public enum Fashion { Valley, Harbour, Plains, Desert }

/// Colours that people and their clothes come in, none of them like bare skin: tops as a region likes them, and with them what goes with every top. Each
/// kind of garment changes at a pace of its own: it takes long until two look alike.
static class Wardrobe
{
    static readonly uint[] skins = [0xF4CBA8, 0xB8805C, 0xE8B48C, 0x936449, 0xD69C72], hairs = [0x3A2C28, 0xC99A56, 0x5B3F2C, 0x9C9894, 0x2A262A, 0x8A4328, 0x8C5E36], young = [0x3A2C28, 0xC99A56, 0x5B3F2C, 0x8A4328], grey = [0xD6D2CC, 0xA8A49F, 0xEDE8E0],
        bottoms = [0x6B7D98, 0x8C8468, 0x5F6372, 0xC9BCA2, 0x8293A7, 0x826658], feet = [0x3A3230, 0x6B4A34, 0xE8E2D8, 0x2C2C34],
        accents = [0xC9503F, 0x40597A, 0xE0AC48, 0x7A4E58, 0xE3D7BF, 0x3F8580, 0x8C6A48], bags = [0x9A6948, 0x6D7C69, 0xB98D51, 0x5A6F81, 0xB15849], bright = [0xF07A28, 0xF2C230, 0xE8642A];

    static readonly uint[][] tops =
    [
        [0xBA5549, 0x62846B, 0xDAAF59, 0x576D8A, 0xEFE5D1, 0x8B9E7E, 0x926A7D, 0xD27E4E, 0x7E92A2, 0xA54C48, 0xA9BCC6, 0x578985, 0xC08590],
        [0x496082, 0xF3F0E7, 0xD87664, 0x82ACBB, 0xE7C970, 0xDCD6C6, 0x589196, 0xC1554F, 0x9BB4AA, 0x728AA4, 0xB9667A, 0x617194, 0xE7DCCA],
        [0x7289A1, 0xBC6451, 0xDEBD66, 0x889D63, 0xF1E7D4, 0xD1989B, 0x5D7687, 0xCA8850, 0xA6B8C2, 0x976456, 0xB4BE90, 0x7C819F, 0xD8C35E],
        [0x4C9996, 0xC06A4F, 0xDAAA56, 0xEFE3CE, 0x895260, 0x596E8D, 0x9C4C3C, 0x94A38A, 0xE9E0D0, 0xAD6279, 0x76A6A1, 0xCBB548, 0x7A6E8F],
    ];

    /// Numbers that differ by less have other tops.
    public static int Tops => tops[0].Length;

    /// Colours for the slots of one person.
    public static Vector3[] Dress(int number) => Dress(number, hairs);
    /// Nobody is grey so early.
    public static Vector3[] ChildDress(int number) => Dress(number, young);

    public static Vector3[] ElderDress(int number) => Dress(number, grey);

    static Vector3[] Dress(int number, uint[] hair) =>
        [Vector3.One, Pick(skins, number), Pick(hair, number), Pick(tops[number / Figures.Looks % tops.Length], number), Pick(bottoms, number), Pick(feet, number), Pick(accents, number), Pick(bags, number)];

    /// Vest and helmet of one crew: orange or yellow.
    public static Vector3[] WorkDress(int number)
    {
        var clothes = Dress(number);
        clothes[Person.Extra] = Pick(bright, number);
        return clothes;
    }

    static Vector3 Pick(uint[] colours, int number) => Palette.Rgb(colours[number % colours.Length]);
}
