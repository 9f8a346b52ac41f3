namespace Roadmirth.Models;

/// What makes one truck's cab feel unlike another's.
public sealed record CabinStyle
{
    /// On the dashboard, before the passenger.
    public string Badge { get; init; } = "";
    public uint Lining { get; init; } = 0xDCC9A6;
    public uint Leather { get; init; } = 0xBE9C7C;
    public uint LeatherDark { get; init; } = 0x947962;
    public uint Seam { get; init; } = 0xA08268;
    /// Stitches that one sees.
    public uint Thread { get; init; } = 0xE0C49A;
    public uint Pad { get; init; } = 0x8E7258;
    public uint PadDark { get; init; } = 0x6E5B4E;
    public uint Face { get; init; } = 0xAA7E5A;
    /// Wood and metal have a grain, paint has none.
    public Slot FaceSlot { get; init; } = Slot.Paint3;
    public bool IsWooden => IsClassic && FaceSlot == Slot.Paint3;
    /// Around the dials.
    public uint Panel { get; init; } = 0x4C484A;
    /// The steering wheel, and the leather around its sides.
    public uint Rim { get; init; } = 0x8A5C3E;
    public uint Grip { get; init; } = 0x5E4030;
    public uint Carpet { get; init; } = 0x7A6C60;
    /// Behind the dials' figures, and their needles.
    public uint Dial { get; init; } = 0x1E1E24;
    public uint Needle { get; init; } = 0xF2672E;
    /// The horn button and other small joys.
    public uint Accent { get; init; } = 0xC8402F;
    public float WheelRadius { get; init; } = .225f;
    /// Metal spokes, or padded ones.
    public bool IsClassic { get; init; } = true;
    /// Beds behind the seats reach back to this z, on the truck.
    public float? SleeperTo { get; init; }
    /// Hangs on a string, from the origin down: see Hangings.
    public Action<Forge>? Charm { get; init; }
    public uint? Curtain { get; init; }
    public uint Tassel { get; init; } = 0xE3B23C;
    public Bed? Bed { get; init; }
    public Action<Forge>? Clutter { get; init; }
    /// What stands on the dashboard when the truck is new, and where: see Trinkets.
    public string Trinket { get; init; } = "";
    /// Where a cat sits on the dashboard, across: beside what the driver has to see.
    public float CatAt { get; init; } = .04f;
    public Vector3 TrinketAt { get; init; } = new(.46f, Models.Clutter.Top, 1.03f);
}
