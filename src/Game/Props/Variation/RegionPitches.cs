/*
 * Takes the pitches' models out of the scenery's grid, hides them, and builds an object for each
 * look that shows its model again while it is active. Each row gets a component that chooses among
 * its objects: parked vehicles, one stall, or all or nothing for the rest. The choice falls when
 * that component starts or is enabled, not here.
 */
using Roadmirth.World;

namespace Roadmirth.Game.Props;

/// What differs from visit to visit: who has parked, what a stall sells, whose washing is on the line.
static class RegionPitches
{
    const float rarelyFull = .25f, dries = .55f, slippery = .1f;

    public static void AddTo(Thing region, Region built)
    {
        if (region.Get<Scenery>() is not { } scenery) return;
        var looks = built.Pitches.SelectMany(static row => row.Looks).ToHashSet();
        var places = scenery.Grid.Take(looks.Contains);
        foreach (var place in places.SelectMany(static one => one)) place.Hide();
        var all = new Thing("Pitches");
        foreach (var row in built.Pitches)
        {
            var things = new Group<Thing>();
            foreach (var look in row.Looks) things.Add(NewThing(scenery, row, look, places[look]));
            // The row's objects are its children and also the group that its component chooses
            // from. A parked row of 5 spots asks for 2 to 5 vehicles, but can't show more than it
            // has looks.
            all.Add(new Thing($"{row.Kind}", [row.Kind switch
            {
                PitchKind.Parked => new RandomGarageParking
                {
                    parkingSlots = [.. row.Spots.Select(static spot => new RandomGarageParking.Slot(spot.At, (float)spot.Heading))], parkedObjects = things,
                    minActive = row.Spots.Length / 2, maxActive = row.Spots.Length, rareMaxChance = rarelyFull,
                },
                PitchKind.Stall => new RandomObjectEnabler { objects = things },
                _ => new WeightObjectEnabler { objects = things, enableProbability = dries },
            }, .. things]));
        }
        region.Add(all);
    }

    static Thing NewThing(Scenery scenery, Pitches row, Prop look, IEnumerable<GridProp> places)
    {
        // The first spot is only where the object begins; for parked vehicles RandomGarageParking
        // picks the final one.
        var (spot, size) = (row.Spots[0], row.Size);
        if (row.Kind == PitchKind.Parked) size.Z = look.Levels[0].Max.Z - look.Levels[0].Min.Z; // a van is longer than a car
        // It begins inactive, so nothing shows until the row's component switches it on.
        var thing = new Thing(look.Name, new InScenery(scenery, places) { Shades = new Vector2(size.X, size.Z) / 2, Yields = row.Kind == PitchKind.Parked }) { Position = spot.At, Angles = new(0, (float)spot.Heading, 0), Active = false };
        // A row without a size gets neither the wall tag nor a box to run into.
        if (size == default) return thing;
        thing.Tag = Tags.Wall;
        // The centre lies at half the height so that the box stands on the object's origin: 1.5
        // high, it reaches from 0 to 1.5.
        thing.Add(new Box(size.X, size.Y, size.Z) { Centre = new(0, size.Y / 2, 0), Friction = slippery });
        return thing;
    }
}
