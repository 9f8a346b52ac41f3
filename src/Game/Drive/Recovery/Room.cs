using Roadmirth.World;

namespace Roadmirth.Game.Drive;

/// Whether a vehicle can be put somewhere without standing in another.
static class Room
{
    const float wide = 3, low = .9f, high = 3.4f; // above kerbs, up to a roof
    static readonly float[] aside = [0, 5, -5, 10, -10];

    /// Behind and ahead of the place, in metres.
    public static bool IsFree(Vector3 place, Quaternion turn, float behind, float ahead, ICollection<Body> own, bool countsWalls = true, bool countsCars = true)
    {
        var found = new List<Hit>();
        var centre = place + Vector3.Transform(new(0, (low + high) / 2, (ahead - behind) / 2), turn);
        GameHost.Current.Physics.Overlaps(centre, new Vector3(wide, high - low, ahead + behind), turn, found, countsCars ? Layers.Seen : Layers.Seen & ~Layers.Traffic.Mask);
        return found.TrueForAll(hit => hit.Body is { } body ? body.Gone || own.Contains(body) : !countsWalls);
    }

    /// Whether a truck that is still to come would stand there, too.
    public static bool Meets(Vector3 place, Quaternion turn, float behind, float ahead, Vector3 truck, Quaternion truckTurn)
    {
        const int rear = -5, front = 3; // metres from its middle
        var back = Quaternion.Conjugate(turn);
        for (int along = rear; along <= front; along++)
            if (Vector3.Transform(truck + Vector3.Transform(new(0, 0, along), truckTurn) - place, back) is var at && Math.Abs(at.X) < wide && Math.Abs(at.Y) < high && at.Z > -behind && at.Z < ahead) return true;
        return false;
    }

    /// The place itself, or one beside it where the ground is as good.
    public static Vector3 Near(Vector3 place, Quaternion turn, float behind, float ahead, ICollection<Body> own)
    {
        var right = Vector3.Transform(Vector3.UnitX, turn);
        foreach (float off in aside)
        {
            var there = place + right * off;
            if (!GroundProbe.Finds(there, out var ground) || Math.Abs(ground.Point.Y - place.Y) > .5f || !IsFree(there, turn, behind, ahead, own)) continue;
            return there with { Y = ground.Point.Y };
        }
        return place;
    }

    /// Whoever was saved within a house or a tree would never get out: the nearest free place instead. Leaning on one is no
    /// reason to move.
    public static Vector3 OutOfWalls(Vector3 place, Quaternion turn, ICollection<Body> own)
    {
        const float slim = 1.5f, ahead = 3, behind = 5, far = 30, step = 3;
        var found = new List<Hit>();
        var centre = place + Vector3.Transform(new(0, (low + high) / 2, (ahead - behind) / 2), turn);
        GameHost.Current.Physics.Overlaps(centre, new Vector3(slim, high - low, ahead + behind), turn, found, Layers.Seen);
        if (!found.Exists(static hit => hit.Tag == Tags.Wall)) return place;
        for (float away = step; away <= far; away += step)
            for (int angle = 0; angle < 360; angle += 30)
            {
                var there = place + Vector3.Transform(new(0, 0, away), Turns.Of(0, angle));
                if (GroundProbe.Finds(there + new Vector3(0, 2, 0), out var ground) && ground.Tag != Tags.Wall && IsFree(ground.Point, turn, behind + 2, ahead + 2, own)) return ground.Point;
            }
        return place;
    }
}
