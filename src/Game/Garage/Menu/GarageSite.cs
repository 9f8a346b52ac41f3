using Roadmirth.World;

namespace Roadmirth.Game.Garage;

/// Where a garage's hall stands in its region. The menu leaves the hall in its place, and turns land and sun around it.
public sealed record GarageSite(Vector3 Middle, Quaternion Turn)
{
    const float yard = 8; // metres that the hall reaches back from the slot

    public static GarageSite Of(GarageDefinitionSO garage)
    {
        var stop = RegionRecord.Get(garage.worldRegionId)!.Stops.First(stop => stop.Id == garage.garageId);
        var slot = stop.Slots![stop.Slots.Length / 2];
        var turn = Turns.Of(0, -(float)slot.Heading);
        return new(Vector3.Transform(slot.At, turn) - new Vector3(0, 0, yard), turn);
    }

    /// From the region's space to the hall's.
    public Vector3 InHall(Vector3 at) => Vector3.Transform(at, Turn) - Middle;
}
