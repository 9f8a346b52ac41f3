using Roadmirth.Models;
using Roadmirth.World;

namespace Roadmirth.Game.Garage;

/// What tells on the road that something is for sale.
static class SaleModels
{
    /// Turns above the place where one buys: a price tag that is seen from the road.
    public static Thing Sign(float high)
    {
        var view = new ModelView(Casting.Once("sale tag", Tag)) { CastsShadow = false, Reach = 260 };
        view[Slot.Paint] = new(Look.Road.AsVector(), .1f, Glow: .3f);
        return new("Markers", new Thing("Tag", view, new Jobs.SlowTurn(), new Vehicle.StepsAside()) { Position = new(0, high, 0) });
    }

    static void Tag(Forge f)
    {
        f.Keep = true;
        f.Smooth = 1;
        f.With(Slot.Paint);
        Vector2[] shape = [new(-.85f, -.9f), new(.85f, -.9f), new(.85f, .5f), new(.4f, 1.05f), new(-.4f, 1.05f), new(-.85f, .5f)];
        f.At(Matrix4x4.CreateRotationY(MathF.PI / 2), () => f.Extrude(shape, -.09f, .09f, .03f));
        f.With(Slot.Dark);
        foreach (int side in (ReadOnlySpan<int>)[0, 180])
            f.Figures("$", new(0, -.12f, side == 0 ? .1f : -.1f), side, 1.25f);
        f.Lathe(new(0, .78f, -.11f), Vector3.UnitZ, 10, (0, 0), (.1f, 0), (.1f, .22f), (0, .22f));
    }

    /// Closes a gate of a hall.
    public static Model Shutter() => Casting.Once("garage shutter", f =>
    {
        const float inWall = .3f; // from afar it keeps to whole pixels, and the bright hall showed beside it as a row of dashes
        f.Keep = true;
        f.Smooth = 1;
        for (int i = 0; i <= 20; i++)
        {
            float high = GarageHalls.GateHigh / 20;
            f.Fixed(Slot.Load, i % 2 == 0 ? 0x59646Au : 0x505A60u);
            f.Box(new(0, (i + .5f) * high, i % 2 * .02f), new(GarageHalls.GateWide + 2 * inWall, high, .08f));
        }
        f.Fixed(Slot.Load, 0x2E3338);
        f.Box(new(0, .08f, .05f), new(GarageHalls.GateWide, .16f, .12f));
    });

    /// Hangs on the front of a hall; one reads it from the cab.
    public static Model Board(string price) => Casting.Once("for sale " + price, f =>
    {
        const float wide = 9.4f, high = 3;
        f.Keep = true;
        f.Smooth = 1;
        f.Fixed(Slot.Load, 0xF4E7CC);
        f.Box(Vector3.Zero, new(wide, high, .12f), .02f);
        f.Fixed(Slot.Load, 0xC8402F);
        f.Box(new(0, high / 2 - .5f, .02f), new(wide, 1, .12f));
        f.Fixed(Slot.Load, 0xF8F0E0);
        f.Notice("FOR SALE", new(0, high / 2 - .5f, .08f), 0, .66f, .22f, .02f);
        f.Fixed(Slot.Load, 0x2B2622);
        f.Figures(price, new(0, -.5f, .06f), 0, 1.3f); // from afar, too: blank, it looked like a box that hangs in the air
    });
}
