using Roadmirth.Game.Jobs;
using Roadmirth.Game.Shell;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Drive;

/// Who backs up himself sees on the ground where his tail goes as he steers now. Who leaves it to the truck needn't care.
public sealed class TailMarks : Component
{
    const int rows = 7;
    const float apart = 2, first = 1.5f, above = .15f, searches = 3; // metres
    bool steers;

    public required Driver hands { get => field.IfAlive!; init; }
    Thing? Marks { get => field.IfAlive; set; }

    protected override void OnLateUpdate()
    {
        var truck = hands.Vehicle is { Input.ReadsPlayer: true, Powertrain.Transmission.Direction: < 0 } his ? his : null;
        steers = truck != null && (steers || Game.Input[Controls.SteerLeft].IsHeld || Game.Input[Controls.SteerRight].IsHeld);
        bool isShown = truck != null && (steers || !hands.KeepsLane);
        Marks?.Active = isShown;
        if (isShown) Lay(new(truck!), Marks ??= New());
    }

    Thing New()
    {
        var marks = new Thing("Tail", [.. Enumerable.Range(0, 2 * rows).Select(static _ => JobMarkers.Tail())]);
        Thing.Scene!.Add(marks);
        return marks;
    }

    void Lay(TailWay way, Thing marks)
    {
        int i = 0;
        foreach (var mark in marks.Children)
        {
            float metres = first + i / 2 * apart, side = i++ % 2 == 0 ? way.HalfWidth : -way.HalfWidth;
            if (!(mark.Active = metres < way.Reach)) continue;
            var (at, turn) = way.Behind(metres, side);
            if (Game.Physics.Ray(at + Vector3.UnitY * searches / 2, -Vector3.UnitY, searches, out var hit, World.Layers.Ground)) at = hit.Point;
            (mark.WorldPosition, mark.WorldRotation) = (at + Vector3.UnitY * above, turn);
        }
    }
}
