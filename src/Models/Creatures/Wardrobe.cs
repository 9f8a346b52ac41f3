namespace Roadmirth.Models.Creatures;

/// Colours that people and their clothes come in. Each kind of garment changes at a pace of its own: it takes long until two look alike.
static class Wardrobe
{
    static readonly uint[] skins = [0xF4CBA8, 0xB8805C, 0xE8B48C, 0x936449, 0xD69C72], hairs = [0x3A2C28, 0xC99A56, 0x5B3F2C, 0x9C9894, 0x2A262A, 0x8A4328, 0x8C5E36],
        tops = [0xD85C4A, 0x5A9CC0, 0xECC05E, 0x42568C, 0xF4EAD4, 0x7CA878, 0x8E7AB4, 0xE07A2C, 0x5E809C, 0x2F86BA, 0x98A050, 0x4A9A92, 0xC4667E],
        bottoms = [0x6E86A8, 0x9A8068, 0x566078, 0xB98A58, 0x5F80AC, 0xB07A62], feet = [0x3A3230, 0x6B4A34, 0xE8E2D8, 0x2C2C34], bright = [0xF07A28, 0xF2C230, 0xE8642A];

    /// Numbers that differ by less have other tops.
    public static int Tops => tops.Length;

    /// Colours for the slots of one person.
    public static Vector3[] Dress(int number) => [Vector3.One, Pick(skins, number), Pick(hairs, number), Pick(tops, number), Pick(bottoms, number), Pick(feet, number), Pick(tops, number + 5), Pick(tops, number + 8)];

    /// Vest and helmet of one crew: orange or yellow.
    public static Vector3[] WorkDress(int number)
    {
        var clothes = Dress(number);
        clothes[Person.Extra] = Pick(bright, number);
        return clothes;
    }

    static Vector3 Pick(uint[] colours, int number) => Figures.Hex(colours[number % colours.Length]);
}
