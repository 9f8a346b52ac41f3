using Roadmirth.Game.Vehicle;

namespace Roadmirth.Game.Props;

/// Makes a delivery's parking area as long as its trailer.
public sealed class ParkingZoneResizer : Component
{
    public required Thing parkingZone { get; init; }

    public void SetZoneSize(TrailerSize size)
    {
        float? length = size switch { TrailerSize.Short => .8f, TrailerSize.Medium => 1, TrailerSize.Long => 1.25f, _ => null };
        if (length is { } share) parkingZone.Scale = new(1, 1, share);
    }
}
