using Roadmirth.World;

namespace Roadmirth.Game.Cab;

/// Where the truck is about to go: into a bend, and into what stands before its bumper, hidden by a tall load.
public sealed partial class CameraFollow
{
    const float walks = 6, races = 20, corridor = 1.2f, farAhead = 14; // m/s; metres
    const float straight = 40, highest = 33, step = 3;                 // degrees
    const float sinks = 2.2f;                                           // seconds: slowly, so that it doesn't bob from one thing to the next
    Func<Collider, bool>? isAhead, isInWay, isRig;

    /// Going slowly it rises until he sees what he is about to hit. Cars that are slower than he is are seen from farther off, since
    /// he has to brake behind them.
    float OverLoad(bool back)
    {
        const float soon = 2; // seconds
        float speed = engineController.Speed;
        if (isReversing || back || !hasStarted || Math.Abs(orbit.Yaw) > straight || speed > races) return 0;
        isAhead ??= collider => collider is not Triangles && !IsPartOfRig(collider);
        isInWay ??= collider => collider.Body is { } car && Vector3.Dot(car.Velocity, target.Forward) < Math.Max(crawls, engineController.Speed - nears);
        return Math.Max(speed > walks ? 0 : Over(Layers.Ground | Layers.Trailer.Mask, Steers ? soonHit : farAhead, isAhead), Over(Layers.Traffic.Mask, farAhead + soon * speed, isInWay));
    }

    const float crawls = 2.5f, nears = 1.5f; // m/s

    /// Degrees to rise by, to see the nearest of those.
    float Over(uint layers, float reach, Func<Collider, bool> which)
    {
        isRig ??= IsPartOfRig;
        var nose = new Vector3(0, corridor + .4f, engineController.Bounds.Max.Z - corridor);
        if (!Game.Physics.Sweep(corridor, target.ToWorld(nose), target.Forward, reach, out var hit, layers, which)) return 0;
        var seen = new Vector3(0, 1, nose.Z + corridor + hit.Distance);
        float up = 0;
        while (up < highest && IsHidden(seen, target.ToLocal(Pivot - orbit.Way(target.WorldRotation, beside, up) * room))) up += step;
        return up;
    }

    /// Metres up to the top of the highest load, and from a kingpin to its front.
    const float tall = 4.1f, loadFrom = 1.2f;

    /// Behind the cab, or behind whatever a trailer may carry. Both places as the truck sees them.
    bool IsHidden(Vector3 seen, Vector3 eye)
    {
        const float wide = 1.3f; // metres to its side
        if (engineController.Hitch is { IsAttached: true } hitch)
        {
            float share = (seen.Z - hitch.At.Z - loadFrom) / (seen.Z - eye.Z);
            if (Vector3.Lerp(seen, eye, share) is { X: < wide and > -wide, Y: < tall }) return true;
        }
        var (from, to) = (target.ToWorld(seen), target.ToWorld(eye));
        return Game.Physics.Ray(from, Vector3.Normalize(to - from), Vector3.Distance(from, to), out _, Layers.Seen, isRig);
    }

    bool IsPartOfRig(Collider collider)
    {
        for (var part = engineController; part != null; part = part.Hitch?.Trailer?.Vehicle) if (collider.Body == part.Body) return true;
        return false;
    }

    /// The view turns softly, so it would come after the truck and go on when that has long run straight. It goes by the front
    /// wheels instead: they say first where the way leads.
    float IntoBend
    {
        get
        {
            const float early = .42f, most = 16; // seconds, degrees
            return isReversing || isShunting ? 0 : Math.Clamp(engineController.Steering.Turning(engineController.SignedSpeed) * early, -most, most);
        }
    }
}
