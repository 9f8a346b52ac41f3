namespace Roadmirth.Models;

/// Traffic lights.
public static class Signals
{
    /// The point of the arrow above the trading post, which hangs on a loose wire.
    public static void NeonTip(Forge f) => f.Part("Body", null, Vector3.Zero, () =>
    {
        f.Fixed(Slot.Trim, 0x36E5E0);
        f.Rod(new(2.2f, 1.2f, .35f), new(5.2f, -1, .35f), .2f, 6);
        f.Rod(new(5.2f, -1, .35f), new(2.2f, -3.2f, .35f), .2f, 6);
    });

    /// Mast with an arm over the road; drivers come from behind. The lit lenses carry the names the game looks for.
    public static void TrafficLight(Forge f)
    {
        RoadLooks.Set(f, 0xE0A030, 0x2E3034);
        f.Part("Body", null, Vector3.Zero, () =>
        {
            f.With(Slot.Steel);
            f.Lathe(Vector3.Zero, Vector3.UnitY, 16, (.24f, 0), (.24f, .06f), (.13f, .14f), (.10f, .5f), (.085f, 5.2f));
            f.Tube(f.Bend(.7f, new(0, 5.0f, 0), new(0, 6.15f, 0), new(-4.6f, 6.45f, 0)), .062f, 10);
            f.With(Slot.Paint2);
            f.Box(new(.16f, 1.1f, 0), new(.14f, .5f, .24f), .02f);
            f.With(Slot.Paint);
            f.Box(new(0, 1.15f, -.13f), new(.14f, .20f, .06f), .02f);
        });
        // one head beside the road, one over it; both heads' lenses of a colour are one part
        Vector3[] heads = [new(0, 3.15f, -.18f), new(-4.2f, 6.15f, -.12f)];
        foreach (var at in heads) Head(f, at);
        int row = 0;
        foreach (var (name, lens) in new[] { ("RedLightOn", Slot.Tail), ("YellowLightOn", Slot.Marker), ("GreenLightOn", Slot.Reverse) })
        {
            var lamp = new Vector3(0, .35f - .35f * row++, -.11f);
            f.Switched(name, "Body", [.. heads.Select(at => at + lamp)], -Vector3.UnitZ, .135f, lens);
        }
    }

    static void Head(Forge f, Vector3 at)
    {
        f.With(Slot.Paint2);
        f.Box(at, new(.40f, 1.12f, .20f), .05f);
        f.Fixed(Slot.Load, 0xF0E4CA);
        f.Box(at + new Vector3(0, 0, .06f), new(.62f, 1.34f, .03f), .01f);
        f.With(Slot.Dark);
        f.Box(at + new Vector3(0, 0, .044f), new(.56f, 1.28f, .03f), .01f);
        f.With(Slot.Paint2); // who has passed it sees one lid with its handle: three would look like lamps that don't burn
        f.Box(at + new Vector3(0, 0, .11f), new(.34f, 1, .08f), .03f);
        f.With(Slot.Steel);
        f.Box(at + new Vector3(.11f, 0, .165f), new(.04f, .22f, .03f), .01f);
    }
}
