using Roadmirth.Game.Jobs;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Drive;

/// Who steers himself sees from afar into which street his way turns, and how he gets round.
public sealed class TurnMarks : Component
{
    const int before = 24, after = 8, apart = 5; // metres
    int shown = -1;
    Thing? Marks { get => field.IfAlive; set; }

    protected override void OnUpdate()
    {
        if (RoadNavigator.Instance is not { WorldRoot: { } world } map || map.TurnsInto == shown) return;
        Marks?.Destroy();
        (shown, Marks) = (map.TurnsInto, null);
        if (shown < 0) return;
        var way = map.Round(shown, before, after);
        var marks = new Thing("Turn", JobMarkers.TurnOff(way[(before + way.Count - after) / 2], map.TurnsRight));
        for (int i = 0; i + 1 < way.Count; i += apart) marks.Add(JobMarkers.Along(way[i], way[i + 1] - way[i]));
        world.Add(Marks = marks);
    }
}
