/*
 * Adds a pair of trailer bays to a region for each rest area that has a service, placed from the
 * first one. Each bay is a painted frame with a ParkingManager and two trigger boxes, numbered 1
 * and 2, that report to it. The frame is drawn in the paint slot, which the manager recolours.
 */
using Roadmirth.Models;
using Roadmirth.World;

namespace Roadmirth.Game.Props;

/// Two bays for trailers at each rest area, beside the lane through its yard.
static class RegionBays
{
    const float aside = -6.4f, apart = 11, wide = 3.9f, length = 16, line = .16f, high = 4;

    public static void AddTo(Thing region, RegionRecord record)
    {
        foreach (var stop in record.Stops)
            if (stop.Kind == "RestArea" && stop.Services?.FirstOrDefault() is { } rest)
                foreach (int side in (ReadOnlySpan<int>)[-1, 1]) region.Add(Bay(rest.Beside(aside, side * apart)));
    }

    static Thing Bay(Pose at)
    {
        var view = new ModelView(Casting.Once("trailer bay", Frame)) { CastsShadow = false, Reach = 140 };
        var spot = new ParkingManager { ParkingRenderer = view };
        var bay = new Thing("Trailer bay", view, spot) { Position = at.At, Rotation = Turns.Of(0, (float)at.Heading) };
        // End 1 is centred at (2 - 3) * 16 * .3 = -4.8 metres and end 2 at 4.8, so a trailer must
        // reach both to count.
        foreach (int end in (ReadOnlySpan<int>)[1, 2])
            bay.Add(new Thing($"End {end}", new ParkingTrigger { tNum = end, parkingManager = spot }, new Box(wide, high, 2) { Centre = new(0, high / 2, (end * 2 - 3) * length * .3f), IsTrigger = true }));
        return bay;
    }

    static void Frame(Forge f) => f.Part("Body", null, Vector3.Zero, () =>
    {
        f.Keep = true;
        f.With(Slot.Paint);
        foreach (int s in (ReadOnlySpan<int>)[-1, 1])
        {
            f.Box(new(s * wide / 2, .012f, 0), new(line, .012f, length));
            f.Box(new(0, .012f, s * length / 2), new(wide, .012f, line));
        }
        // Dashes along the middle at -6, -2, 2 and 6 metres.
        for (float z = -length / 2 + 2; z < length / 2; z += 4) f.Box(new(0, .012f, z), new(.5f, .012f, .9f));
    });
}
