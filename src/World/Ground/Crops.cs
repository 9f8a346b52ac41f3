namespace Roadmirth.World;

/// The colours of fields, in the rows in which they were sown or mown.
static class Crops
{
    readonly record struct Look(Vector3 Light, Vector3 Dark, double Row);

    static readonly Dictionary<string, Look> looks = new()
    {
        ["meadow"] = new(Hex(0x939A5A), Hex(0x838D50), 9),
        ["hay"] = new(Hex(0xC7B56C), Hex(0xB3A45F), 7),
        ["wheat"] = new(Hex(0xDDB65C), Hex(0xCFA54F), 11),
        ["barley"] = new(Hex(0xD8BF74), Hex(0xCBB068), 11),
        ["maize"] = new(Hex(0x86A04C), Hex(0x6F8A42), 4),
        ["rape"] = new(Hex(0xE3CB4A), Hex(0xD2BC44), 9),
        ["sunflower"] = new(Hex(0xE2AE3E), Hex(0x9A9444), 4),
        ["ploughed"] = new(Hex(0x8A6448), Hex(0x7A563E), 4),
        ["lavender"] = new(Hex(0x8E74B8), Hex(0x84935C), 4),
        ["vine"] = new(Hex(0x7E8F4A), Hex(0xA99A68), 5),
    };

    public static Vector3 Colour(Vector3 ground, Field field, double x, double z)
    {
        if (!looks.TryGetValue(field.Crop, out var look)) return ground;
        var along = Along(field);
        double across = x * along.Y - z * along.X, share = across / look.Row - Math.Floor(across / look.Row);
        return Mix(ground, Mix(look.Light, look.Dark, Smooth(.42, .58, share) - Smooth(.92, 1, share)), .88);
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
