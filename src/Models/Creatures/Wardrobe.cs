namespace Roadmirth.Models.Creatures;

/// Colours that people and their clothes come in.
static class Wardrobe
{
    static readonly uint[] Skins = { 0xF4D2B6, 0xE8BD9A, 0xD6A580, 0xB58464, 0x93694F }, Hairs = { 0x3A2C28, 0x5B3F2C, 0x8C5E36, 0xC99A56, 0x2A262A, 0x9C9894, 0x8A4328 },
        Tops = { 0xC9695A, 0x6A98B0, 0xE3C07C, 0x85A583, 0xF0E6D2, 0x8A7FA3, 0xD9742E, 0x66788A, 0xC4CECC, 0xAD6E7C, 0x5E8F8B },
        Bottoms = { 0x56627A, 0x746A60, 0x474D5C, 0x97876E, 0x667A92, 0xA8A194 }, Feet = { 0x3A3230, 0x6B4A34, 0xE8E2D8, 0x2C2C34 };

    /// Colours for the slots of one person.
    public static Vector3[] Dress(Random dice)
    {
        uint[][] wardrobe = [[0xFFFFFF], Skins, Hairs, Tops, Bottoms, Feet, Tops];
        return [.. wardrobe.Select(choice => Figures.Hex(choice[dice.Next(choice.Length)]))];
    }

    /// Vest and helmet of one crew: orange, yellow or white.
    public static Vector3[] WorkDress(Random dice)
    {
        var clothes = Dress(dice);
        uint[] bright = [0xF07A28, 0xF2C230, 0xE8642A];
        clothes[Person.Extra] = Figures.Hex(bright[dice.Next(bright.Length)]);
        return clothes;
    }
}
