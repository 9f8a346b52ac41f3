namespace Roadmirth.World;

/// The colours of fields, in the rows in which they were sown or mown.
static class Crops
{
    readonly record struct Look(Vector3 Light, Vector3 Dark, double Row);

    static readonly Dictionary<string, Look> looks = new()
    {
        ["meadow"] = new(Hex(0x7F9258), Hex(0x70864C), 9),
        ["hay"] = new(Hex(0xCDB274), Hex(0xAA955A), 8),
        ["wheat"] = new(Hex(0xD6AC5E), Hex(0xC69B50), 11),
        ["barley"] = new(Hex(0xD8BF74), Hex(0xCBB068), 11),
        ["maize"] = new(Hex(0x72904C), Hex(0x5C7A42), 4),
        ["rape"] = new(Hex(0xE3CB4A), Hex(0xD2BC44), 9),
        ["sunflower"] = new(Hex(0xE2C23E), Hex(0xC4B044), 4),
        ["ploughed"] = new(Hex(0x8A6448), Hex(0x7A563E), 4),
        ["lavender"] = new(Hex(0x9079B4), Hex(0x917D8E), 4),
        ["vine"] = new(Hex(0x7E8F4A), Hex(0xA99A68), 5),
        ["mown"] = new(Hex(0x869E5E), Hex(0x6C864C), 12),
        ["clover"] = new(Hex(0x5F7F48), Hex(0x688650), 26),
        ["tall"] = new(Hex(0x74814C), Hex(0x6B7947), 31),
        ["stubble"] = new(Hex(0xC8B068), Hex(0xA99353), 7),
        ["potatoes"] = new(Hex(0x66773F), Hex(0x8A6C4C), 5),
        ["dry"] = new(Hex(0xB09D6A), Hex(0x96885A), 15),
        ["grove"] = new(Hex(0xBB9B6E), Hex(0xB09268), 9),
    };

    /// Without weeds, as maps show it. Null for one that nobody sows.
    public static Vector3? Clean(Field field, double x, double z) => looks.TryGetValue(field.Crop, out var look) ? Colour(look.Light, field, x, z) : null;

    public static Vector3 Colour(Vector3 ground, Field field, double x, double z) => Colour(ground, field.Crop, Along(field), x, z);

    public static Vector3 Colour(Vector3 ground, string crop, Vector2 along, double x, double z)
    {
        if (!looks.TryGetValue(crop, out var look)) return ground;
        double across = x * along.Y - z * along.X, share = across / look.Row - Math.Floor(across / look.Row);
        float soil = .84f + .32f * Noise.Layers(x / 38, z / 38, 2, 54), weeds = Smooth(.535, .585, Noise.Layers(x / 52, z / 52, 2, 56)); // it is richer here than there
        return Mix(ground, Mix(look.Light, look.Dark, Smooth(.45, .55, share) - Smooth(.95, 1, share)) * soil, .88 - .42 * weeds);
    }

    /// Rows follow a field's longest side.
    public static Vector2 Along(Field field)
    {
        var ring = field.Area;
        var best = Vector2.UnitY;
        float longest = 0;
        for (int i = 0; i < ring.Length; i++)
        {
            var (a, b) = (ring[i], ring[(i + 1) % ring.Length]);
            var side = new Vector2((float)(b.X - a.X), (float)(b.Z - a.Z));
            if (side.Length() > longest) (longest, best) = (side.Length(), side);
        }
        return Vector2.Normalize(best);
    }
}
