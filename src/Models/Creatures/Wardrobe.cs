namespace Roadmirth.Models.Creatures;

/// Colours that people and their clothes come in. Each kind of garment changes at a pace of its own: it takes long until two look alike.
static class Wardrobe
{
    static readonly uint[] skins = [0xF4D2B6, 0xB58464, 0xE8BD9A, 0x93694F, 0xD6A580], hairs = [0x3A2C28, 0xC99A56, 0x5B3F2C, 0x9C9894, 0x2A262A, 0x8A4328, 0x8C5E36],
        tops = [0xC9695A, 0x6A98B0, 0xE3C07C, 0x4A5470, 0xF0E6D2, 0x85A583, 0x8A7FA3, 0xD9742E, 0x66788A, 0x3F86B0, 0x8C9664, 0x5E8F8B, 0xAD6E7C],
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
