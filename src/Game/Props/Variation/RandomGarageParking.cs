/*
 * Hides all the vehicles, draws how many to show, and puts that many shuffled vehicles into as
 * many shuffled slots, at the start and on command.
 */
namespace Roadmirth.Game.Props;

/// Parks some vehicles in some of the slots; seldom many.
public sealed class RandomGarageParking : Component
{
    public IList<Slot> parkingSlots { get; init; } = [];
    public Group<Thing> parkedObjects { get; init; } = new();
    public int minActive { get; init; } = 1;
    public int maxActive { get; init; } = 4;
    /// How often it is full.
    public float rareMaxChance { get; init; } = .1f;

    /// A place beside its object's middle, and where a nose points there, in degrees.
    public readonly record struct Slot(Vector3 At, float Heading);

    protected override void OnStart() => RandomizeParking();

    [Command(Label = "Randomise Parking")]
    public void RandomizeParking()
    {
        foreach (var one in parkedObjects) one.Active = false;
        Thing[] objects = [.. parkedObjects];
        // Each vehicle and each slot is used once at most, so the shorter list limits the count.
        int count = Math.Min(GetBiasedCount(), Math.Min(parkingSlots.Count, objects.Length));
        AnimalManager.Shuffle(parkingSlots, Game.Random);
        AnimalManager.Shuffle(objects, Game.Random);
        for (int i = 0; i < count; i++) PlaceObjectAtSlot(objects[i], parkingSlots[i]);
    }

    /// <summary>
    /// The product of two draws leans towards 0 and so towards the minimum. With 1 and 4, draws of
    /// .5 and .5 give .25 * 3 = .75, rounded to 1, so 2 vehicles.
    /// </summary>
    internal int GetBiasedCount() => Game.Random.Between(0, 1) < rareMaxChance ? maxActive
        : minActive + (int)MathF.Round(Game.Random.Between(0, 1) * Game.Random.Between(0, 1) * (maxActive - minActive));

    void PlaceObjectAtSlot(Thing obj, Slot slot)
    {
        var at = Thing.ToWorld(slot.At);
        // Only the place on the ground comes from the slot; the object keeps its own height.
        obj.WorldPosition = at with { Y = obj.WorldPosition.Y };
        obj.WorldRotation = Quaternion.Concatenate(Turns.Of(0, slot.Heading), Thing.WorldRotation);
        obj.Active = true;
    }
}
