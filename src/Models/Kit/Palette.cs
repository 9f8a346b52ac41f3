namespace Roadmirth.Models;

/// What every slot looks like when nobody has chosen anything, and colours as they are written: 0xC8402F.
public static class Palette
{
    public static Vector3 Rgb(uint colour) => new Vector3(colour >> 16 & 255, colour >> 8 & 255, colour & 255) / 255;

    public static uint Darker(uint colour, float by)
        => (uint)((colour >> 16 & 255) * by) << 16 | (uint)((colour >> 8 & 255) * by) << 8 | (uint)((colour & 255) * by);

    /// The tone that makes one colour of another.
    public static uint Share(uint of, uint whole)
    {
        uint Part(int shift) => Math.Min(255, (of >> shift & 255) * 255 / Math.Max(1, whole >> shift & 255)) << shift;
        return Part(16) | Part(8) | Part(0);
    }

    public static readonly IReadOnlyDictionary<Slot, Finish> Usual = new Dictionary<Slot, Finish>
    {
        [Slot.Paint] = new(Rgb(0xC8402F), .62f),
        [Slot.Paint2] = new(Rgb(0xF4E3C1), .62f),
        [Slot.Paint3] = new(Rgb(0xE8A33A), .62f),
        [Slot.Chrome] = new(Rgb(0xE6E8EC), .97f),
        [Slot.Rim] = new(Rgb(0xD9DCE0), .93f),
        [Slot.Steel] = new(Rgb(0x9EA2A8), .50f),
        [Slot.Dark] = new(Rgb(0x2E2E33), .22f),
        [Slot.Rubber] = new(Rgb(0x34353A), .10f),
        [Slot.Trim] = new(Vector3.One, .05f),
        [Slot.Load] = new(Vector3.One, .05f),
        [Slot.Glass] = new(Rgb(0x3A4E58), 1, Alpha: .52f),
        [Slot.Head] = new(Rgb(0xDCE4E8), .8f),
        [Slot.Fog] = new(Rgb(0xF0DCA0), .8f),
        [Slot.Tail] = new(Rgb(0xB8281E), .6f),
        [Slot.Brake] = new(Rgb(0xA8241C), .6f),
        [Slot.Reverse] = new(Rgb(0xD8DCDC), .6f),
        [Slot.Left] = new(Rgb(0xE08A2A), .6f),
        [Slot.Right] = new(Rgb(0xE08A2A), .6f),
        [Slot.Marker] = new(Rgb(0xEE9A30), .6f),
        [Slot.SideMarker] = new(Rgb(0xEE9A30), .6f),
        [Slot.Beacon] = new(Rgb(0xF29A20), .7f),
        [Slot.Work] = new(Rgb(0xD8E0E4), .8f),
    };
}
