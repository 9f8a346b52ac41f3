using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Game.Vehicle;

/// Lifts a trailer that was put down so that its feet stand on the ground and not in it.
public static class TrailerGroundPlacement
{
    public const float StandClearance = .03f, MaxLift = 1.5f;
    const float above = 2, length = 6;

    public static void LiftStandAboveGround(Thing? trailer)
    {
        if (trailer?.Get<Kingpin>()?.Stand is not { } stand) return;
        var game = trailer.Scene!.Game;
        float lift = 0;
        var hits = new List<Hit>();
        foreach (var foot in stand.All<Collider>(hiddenToo: false))
        {
            if (foot.IsTrigger || !foot.Enabled) continue;
            var (min, max) = foot.Bounds;
            game.Physics.Ray((min + max) / 2 + new Vector3(0, above, 0), -Vector3.UnitY, length, hits, Layers.Ground);
            // the highest ground that doesn't move
            foreach (var hit in hits)
            {
                if (hit.Body != null) continue;
                lift = Math.Max(lift, hit.Point.Y + StandClearance - min.Y);
                break;
            }
        }
        if (lift <= 0) return;
        trailer.WorldPosition += new Vector3(0, Math.Min(lift, MaxLift), 0);
        game.Physics.Sync();
    }
}
