using Roadmirth.Game.Drive;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Props;

/// What the road answers a driver: each as it is met under way.
public static class RoadShowcases
{
    /// A second after the hit.
    [Showcase("broken-sign")]
    static void BrokenSign(GameHost game)
    {
        const float near = 90, soon = 15; // metres, seconds
        DriveShowcases.Roll(game, 560, "box", 10);
        if (VehicleManager.Instance?.ActiveVehicle?.vc?.Thing is not { } truck || game.Find<RoadPilot>() is not { } pilot) return;
        var signs = new List<RoadSigns>();
        game.All(signs);
        RoadSigns? Ahead() => signs.Where(sign => !sign.Gone && sign.debrisPoolKey == BrokenObjectPool.Sign && truck.ToLocal(sign.Thing.WorldPosition) is { Z: > 45 and < near, X: > 0 and < 8 }).MinBy(sign => truck.ToLocal(sign.Thing.WorldPosition).Z);
        var goal = Ahead();
        for (int i = 0; i < 3600 && goal == null; i++, goal = Ahead()) game.Frame(1 / 60d);
        if (goal != null) pilot.Aside = truck.ToLocal(goal.Thing.WorldPosition).X;
        for (float t = 0; t < soon && goal is { Gone: false }; t += 1 / 60f) game.Frame(1 / 60d);
        pilot.Aside = 0;
        game.Run(.6);
        var (from, what) = (truck.ToWorld(new(5, 1.8f, 17)), truck.ToWorld(new(0, 1, 2)));
        game.Add(new Thing("Eye", new Camera { FieldOfView = 50, Rank = 1 }) { Position = from, Rotation = Turns.Looking(what - from) });
    }
}
