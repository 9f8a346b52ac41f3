namespace Roadmirth.Models;

/// Every tractor's cab from inside, by the tractor's name. Same space as the truck: origin on the road, z ahead.
/// Joints: cord, charm, tassels (see Hangings), steering, gear lever, stalk left and right, needle …, telltale …, Left and Right window, crank; with a bed: cupboard left and right, reading lamp.
/// Sockets: eye, trinket, dog, cat and her ways, screen, dial …, gear, gear knob, windscreen, pane left and right; with a bed: to bed 1 to 4, reading lamp.
public static class Cabins
{
    static readonly Dictionary<string, (Func<Forge, CabPlan> Plan, CabinStyle Style)> all = new()
    {
        ["juniper"] = (Juniper.Plan, new() { SleeperTo = -2.3f, Bed = Bed.Patchwork, Pad = 0x5C7462, PadDark = 0x4C5E50, Face = 0xDC9250, Thread = 0xF6E0B0, Charm = Hangings.Cone, Curtain = 0x8C3A32, Clutter = Clutter.Papers, Trinket = "cactus", TrinketAt = new(.445f, Clutter.Top, 1.06f) }),
        ["heron"] = (Heron.Plan, new()
        {
            SleeperTo = -2.66f, CatAt = -.06f, Bed = Bed.Stripes, Lining = 0xC9D0CC, Leather = 0x7E97A0, LeatherDark = 0x5C747E, Seam = 0xE0C890, Thread = 0xE0C890, Pad = 0x5A6468, PadDark = 0x4C5458,
            Face = 0x9C7452, Carpet = 0x56626A, Rim = 0x84583A, Grip = 0x34474E, Accent = 0xD9A83C, WheelRadius = .235f, Charm = Hangings.Feather, Curtain = 0x24616B, Tassel = 0xE9C46A, Clutter = Clutter.Compass, Trinket = "duck",
        }),
        ["anvil"] = (Anvil.Plan, new()
        {
            SleeperTo = -1.74f, Bed = Bed.Wool, Lining = 0xC4BEB2, Leather = 0xA07C56, LeatherDark = 0x765A40, Seam = 0xE8A92C, Thread = 0xE8A92C, Pad = 0x5A5550, PadDark = 0x4C4844,
            Face = 0x9C9892, Carpet = 0x5A5856, Rim = 0x36332F, Grip = 0x4A443C, Dial = 0x26262A, Needle = 0xFFD23C, Accent = 0xE8A92C, IsClassic = false, Charm = Hangings.Horseshoe, Clutter = Clutter.FoldedVest, Trinket = "helmet", TrinketAt = new(.465f, Clutter.Top, 1.02f),
        }),
        ["tern"] = (Tern.Plan, new()
        {
            Lining = 0xDCDAD4, Leather = 0xB48C6C, LeatherDark = 0x8A6A52, Seam = 0xE8823A, Thread = 0xE8823A, Pad = 0x4C5A70, PadDark = 0x404B5C, Face = 0xA8B2BE, Rim = 0x343A42, Grip = 0x444C58,
            Carpet = 0x565C64, Dial = 0x161C26, Needle = 0xFF8A3C, Accent = 0xE8823A, IsClassic = false, WheelRadius = .215f, Charm = Hangings.Fish, Clutter = Clutter.Postcard, Trinket = "plane",
        }),
        ["dumpling"] = (Dumpling.Plan, new()
        {
            Lining = 0xE6DCC0, Leather = 0xC07A66, LeatherDark = 0x9A5C4C, Seam = 0xE6C8A8, Pad = 0x9CBCAE, PadDark = 0x86A598, Face = 0xC4DACE, FaceSlot = Slot.Load, Rim = 0xE4D8BE, Grip = 0x8E4A38,
            Carpet = 0x8A7A6A, Dial = 0x2A2C2A, Needle = 0xE84C36, Accent = 0xA34A36, WheelRadius = .24f, Charm = Hangings.Lantern, Clutter = Clutter.Orchard, Trinket = "basket",
        }),
    };

    public static IEnumerable<string> Names => all.Keys;

    public static CabinStyle Style(string truck) => all[truck].Style;

    /// Where the driver's eye is, without building anything.
    public static Vector3 EyeOf(string truck) => all[truck].Plan(new Forge(2)).Eye;

    /// How far ahead the windscreen's inner face is, at a place across and a height.
    public static Func<float, float, float> FrontOf(string truck)
    {
        var shape = all[truck].Plan(new Forge(2)).Shape;
        return (x, y) => shape.Front(x, y) - Cabin.Thick;
    }

    /// The glass around the dashboard as flat walls that look outwards.
    public static Plane[] GlassAround(string truck)
    {
        const float step = .01f, low = -.30f, high = -.05f; // metres; from the eye
        var plan = all[truck].Plan(new Forge(2));
        return [.. from y in new[] { plan.Eye.Y + low, plan.Eye.Y + high } from u in Enumerable.Range(-8, 17) select Touching(u * .2f, y)];

        Plane Touching(float u, float y)
        {
            var shape = plan.Shape;
            var at = shape.At(u, y);
            var normal = Vector3.Normalize(Vector3.Cross(shape.At(u + step, y) - at, shape.At(u, y + step) - at));
            return new(normal, Cabin.Thick - Vector3.Dot(normal, at));
        }
    }

    /// The middle of the windscreen's lower edge, and the way inwards through the glass, without building anything.
    public static Socket GlassOf(string truck)
    {
        var forge = new Forge(2);
        Cabin.Panes(forge, all[truck].Plan(forge));
        return forge.Sockets.First(static socket => socket.Name == "windscreen");
    }

    public static Model Get(string truck) => Casting.Once("cabin of " + truck, f => Cabin.Build(f, all[truck].Plan(f), all[truck].Style with { Badge = truck.ToUpperInvariant() }), Room.Windows);
}
