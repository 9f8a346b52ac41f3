using Roadmirth.Game.Jobs;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Drive;

/// Who steers himself sees from afar into which street his way turns, and how he gets round.
public sealed class TurnMarks : Component
{
    const int before = 24, after = 8, apart = 5; // metres
    int shown = -1;
    Thing? Marks { get => field.IfAlive; set; }
    Thing? Sign { get => field.IfAlive; set; }

    protected override void OnUpdate()
    {
        Renew();
        // from behind it would point to the other side: out of some yards the way turns by more than a right angle
        if (Sign is { } sign && Game.Stage.Eye is { } eye) sign.Active = Vector3.Dot(sign.WorldPosition - eye.Thing.WorldPosition, sign.Forward) > 0;
    }

    void Renew()
    {
        if (RoadNavigator.Instance is not { WorldRoot: { } world } map || map.TurnsInto == shown) return;
        Marks?.Destroy();
        (shown, Marks) = (map.TurnsInto, null);
        if (shown < 0) return;
        var way = map.Round(shown, before, after);
        Vector3 comes = way[1] - way[0], goes = way[^1] - way[^2];
        Sign = JobMarkers.TurnOff(way[(before + way.Count - after) / 2], comes, isRight: comes.Z * goes.X > comes.X * goes.Z);
        var marks = new Thing("Turn", Sign);
        for (int i = 0; i + 1 < way.Count; i += apart) marks.Add(JobMarkers.Along(way[i], way[i + 1] - way[i]));
        world.Add(Marks = marks);
    }
}
