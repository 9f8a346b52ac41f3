using System.Collections.Concurrent;

namespace Roadmirth.Models.Creatures;

/// The twelve people whose face a player can take for his own. At the size of a thumbnail head, skin and the wall behind
/// tell them apart.
public static class Sitters
{
    sealed record Face(Person.Shape Shape, uint Skin, uint Hair, uint Shirt, uint Wall, uint Extra = 0xFFFFFF);

    static readonly Dictionary<string, Face> all = new()
    {
        ["red-cap"] = new(Person.Medium with { Head = "cap" }, 0xE8B48E, 0x5B3F2C, 0x5D7F9E, 0xF3D9A4, 0xD8392B),
        ["black-hair"] = new(Person.Slim, 0xD9A47C, 0x26222A, 0xF2C14E, 0x4E8C8A),
        ["turban"] = new(Person.Medium with { Head = "turban", Face = "beard" }, 0xA97450, 0x2A2426, 0xE9E2D2, 0x5C6E91, 0xF08A24),
        ["grey-bun"] = new(Person.Stout with { Head = "bun" }, 0xE3B08E, 0xA9A7A8, 0x8E5A86, 0xB8D0A0),
        ["curls"] = new(Person.Slim with { Head = "curls" }, 0x7A4E38, 0x2B2022, 0xE86F51, 0xF0C77E),
        ["white-beard"] = new(Person.Stout with { Head = "bald", Face = "beard" }, 0xDD9C78, 0xF1EEE8, 0x4F7A52, 0x8B5E4A),
        ["headscarf"] = new(Person.Slim with { Head = "headscarf" }, 0xDDAA82, 0x3A2C28, 0x46617A, 0xF2E3CC, 0x2FA3A0),
        ["blond"] = new(Person.Medium with { Head = "short hair" }, 0xECB994, 0xE8BE5C, 0x3E4E6E, 0xA9C9DD),
        ["shaven"] = new(Person.Medium with { Head = "bald", Face = "beard" }, 0x6A4330, 0x1E1A1C, 0xF4F0E6, 0xD9694F),
        ["ginger"] = new(Person.Slim, 0xEFBFA2, 0xC8582A, 0x5F9A6B, 0x39465E),
        ["green-cap"] = new(Person.Stout with { Head = "cap", Face = "moustache" }, 0xD8A07A, 0x6E4A30, 0xC9B28C, 0xC6BFD6, 0x3F8F4F),
        ["yellow-cap"] = new(Person.Slim with { Head = "cap and long hair" }, 0xEBC49A, 0x1F1B20, 0xC65A7A, 0x6FA8C9, 0xFFC62E),
    };

    public static IReadOnlyCollection<string> Names => all.Keys;
    public static string Known(string name) => all.ContainsKey(name) ? name : "red-cap";
    /// What he sees of himself.
    public static (uint Skin, uint Shirt) Look(string name) => (all[name].Skin, all[name].Shirt);
    public static Vector3 Wall(string name) => Palette.Rgb(all[name].Wall);

    /// From the crown to the chest, in metres above the ground.
    public static (float Low, float High) Frame(string name) => (all[name].Shape.Height * .785f, all[name].Shape.Height * (all[name].Shape.Head is "bun" or "curls" or "turban" ? 1.11f : 1.075f));

    public static (BodyView Body, Animator Animator) Get(string name)
    {
        var face = all[name];
        return Figures.Alive(face.Shape, Dress(face));
    }

    static Vector3[] Dress(Face face) => [Vector3.One, .. new[] { face.Skin, face.Hair, face.Shirt, 0x474D5Cu, 0x3A3230u, face.Extra }.Select(Palette.Rgb)];

    static readonly ConcurrentDictionary<string, Lazy<SoftMesh[]>> drivers = [];

    /// The same person behind a steering wheel. Built on any thread, once.
    public static DriverFigure AtTheWheel(string name) => new(all[name].Shape, Prepare(name), Dress(all[name]));
    public static SoftMesh[] Prepare(string name) => drivers.GetOrAdd(name, static face => new(() => DriverFigure.Build(all[face].Shape))).Value;
}
