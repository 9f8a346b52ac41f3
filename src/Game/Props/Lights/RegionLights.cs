/*
 * Sets up the control of lights once, when the component starts: a JunctionSignalCycler for each
 * junction that has signals, and a NarrowRoadController for each one-lane control that has both
 * ends. The poles are collected first, and Those hands each controller the ones whose area, and
 * for junctions also group, match. Narrow also builds what its controller works with: two stop
 * lines that it switches, and a trigger box that reports the player's rig to it.
 */
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Game.Props;

/// Puts somebody in charge of each junction with lights, and of each stretch with one lane.
sealed class RegionLights : Component
{
    /// <summary>
    /// The first junction with lights starts 0 seconds into its cycle, the second 7.3, the third
    /// 14.6; the cycler wraps that into its own cycle length.
    /// </summary>
    const float apart = 7.3f, high = 5; // seconds between neighbours; metres

    public required RegionRecord record { get; init; }

    /// The poles know by now where they stand.
    protected override void OnStart()
    {
        var poles = Thing.All<SignalPole>();
        int number = 0;
        foreach (var junction in record.Junctions)
            if (junction.Signals is { } lights)
                Thing.Add(new Thing(junction.Id, new JunctionSignalCycler
                {
                    junction = junction.Id, greenTime = (float)lights.GreenSeconds, yellowTime = (float)lights.YellowSeconds, clearTime = (float)lights.ClearSeconds, offset = apart * number++,
                    groups = [.. Enumerable.Range(0, lights.Groups).Select(group => new JunctionSignalCycler.Group($"{junction.Id} {group}", Those(pole => pole.Area == junction.Id && pole.Group == group)))],
                }));
        foreach (var control in record.Controls) if (control is { Kind: ControlKind.OneLane, EntryA: { } a, EntryB: { } b }) Thing.Add(Narrow(control, a, b));

        Group<SignalPole> Those(Func<SignalPole, bool> counts)
        {
            var group = new Group<SignalPole>();
            foreach (var pole in poles) if (counts(pole)) group.Add(pole);
            return group;
        }

        Thing Narrow(World.Control control, Pose a, Pose b)
        {
            var road = new Curve(record.Roads.First(road => road.Id == control.Road).Points, 0);
            // Poles are found by this same text in their Area, and TrafficSimulation is asked by
            // it, so it can't change here alone.
            string stretch = $"{control.Road} one lane";
            Thing entryA = Shut(a), entryB = Shut(b);
            // The end met first along the road is group 0: with A at 120 and B at 180 metres
            // groupA is 0, the other way round it is 1.
            var controller = new NarrowRoadController
            {
                stretch = stretch, groupA = road.Nearest(a.X, a.Z).S < road.Nearest(b.X, b.Z).S ? 0 : 1, entryA = entryA, entryB = entryB, greenTime = (float)control.GreenSeconds, poles = Those(pole => pole.Area == stretch),
            };
            var (way, middle) = (b.At - a.At, (a.At + b.At) / 2);
            float bulge = Vector2.Distance(middle.Plan(), new((float)control.X, (float)control.Z)); // not every one is straight
            // The box reaches 7 metres past each end and widens on both sides by the bulge: 3
            // metres of it make 13 across. Dropping Y from the direction keeps the box level on a
            // slope.
            var lane = new Thing("Lane", new LaneTrigger { controller = controller }, new Box(7 + 2 * bulge, high, (float)control.Length + 14) { Centre = new(0, high / 2, 0), IsTrigger = true }) { Position = middle, Rotation = Turns.Looking(way with { Y = 0 }) };
            return new(control.Id, controller, entryA, entryB, lane);
        }
    }

    /// A line that glows red where one waits.
    static Thing Shut(Pose entry)
    {
        var view = StopLine.New(new(0xFF3A24));
        return new("Entry", view) { Position = entry.At, Rotation = Turns.Of(0, (float)entry.Heading), Active = false };
    }
}
