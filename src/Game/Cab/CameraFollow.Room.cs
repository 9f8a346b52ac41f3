using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Game.Cab;

/// Where the camera finds room: below roofs, before walls and rock.
public sealed partial class CameraFollow
{
    const float roofs = 8;
    /// Metres up to the one above the truck or the camera, or to where the truck soon is; as it was at this picture's beginning.
    float? overhead;
    bool IsUnderRoof => overhead != null;

    void LookForRoofs()
    {
        const float least = 4; // metres: who stands before a roof may drive on below it
        float soon = Math.Max(least, engineController.Speed) * (isReversing ? -1 : 1);
        overhead = Roof(0) ?? OverCamera ?? Roof(soon) ?? Roof(soon * 2);
    }

    float? Roof(float ahead) => Game.Physics.Ray(target.ToWorld(targetOffset + new Vector3(0, 0, ahead)), Vector3.UnitY, roofs, out var hit, Layers.Ground) ? hit.Distance : null;

    /// A flat roof between there and the truck, as of a fuel station or a tunnel that he has just left. Who shunts may soon back up below one: from high
    /// above it the camera has to be down before it would come through.
    float? OverCamera
    {
        get
        {
            const float step = 6, soon = 6; // metres
            float far = orbit.Distance + (isShunting ? rigs + soon : 0);
            var (from, back) = (target.ToWorld(pivot with { Y = targetOffset.Y }), -Vector3.Transform(Vector3.UnitZ, Turns.Of(0, gaze.Yaw)));
            for (float behind = 0; behind < far + step; behind += step)
                if (Game.Physics.Ray(from + back * behind, Vector3.UnitY, roofs, out var hit, Layers.Ground, isSlab)) return hit.Distance;
            return null;
        }
    }

    /// Below a roof one looks so flat that the camera has its whole way under it: else that would press it onto the rig.
    float MostLift
    {
        get
        {
            const float least = 6, slabs = .4f;
            return overhead is { } high ? Math.Max(least, MathF.Atan2(high - slabs, orbit.Distance) * 180 / MathF.PI) - orbit.Pitch : opposite;
        }
    }

    /// Degrees to a side, and up.
    static readonly (float Aside, float Up)[] feelers = [(-6, 0), (6, 0), (-12, 0), (12, 0), (-18, 0), (18, 0), (0, 6), (0, 12)];

    /// What comes closer to the camera's way shortens it little by little before it stands there: then the camera would have to jump.
    float Feel(Vector3 backward, float distance)
    {
        const float widest = 20;
        float free = distance;
        var across = Vector3.Normalize(Vector3.Cross(Vector3.UnitY, backward));
        foreach (var (aside, up) in feelers)
        {
            var way = Vector3.Transform(backward, Quaternion.CreateFromAxisAngle(Vector3.UnitY, aside * MathF.PI / 180) * Quaternion.CreateFromAxisAngle(across, -up * MathF.PI / 180));
            float spare = distance * (Math.Abs(aside) + up) / widest;
            if (spare < free && Game.Physics.Ray(Pivot, way, free - spare, out var hit, Layers.Ground, isWall) && (hit.Collider is not Triangles || hit.Normal.Y < sheer)) free = hit.Distance + spare;
        }
        return free;
    }

    /// Before a tunnel or a bridge the camera comes closer in good time; at its mouth it would have to jump.
    float FreeSoon(Vector3 backward, float distance, float soon = 1.1f)
    {
        const float least = 3.5f, most = 18; // metres
        var ahead = Led.Forward * (Math.Clamp(engineController.Speed * soon, least, most) * (isReversing ? -1 : 1));
        return Game.Physics.Ray(Pivot, ahead, ahead.Length(), out _, Layers.Ground) ? distance
            : Free(Pivot + ahead, Vector3.Transform(backward, Quaternion.CreateFromAxisAngle(Vector3.UnitY, engineController.Body.AngularVelocity.Y * soon)), distance);
    }

    /// With a wall close behind one looks from above: else the cab would hide the road.
    float Lift(bool back) => steep * Math.Max(0, 1 - Free(Pivot, -orbit.Way(target.WorldRotation, back ? 180 : beside, Math.Min(0, MostLift)), roomy) / Math.Min(roomy, orbit.Distance));

    /// Shunting beside a building one looks from higher up: else its roof covers half the picture. Forwards a little is enough.
    float OverRoofs(bool back)
    {
        const float broad = 2.6f, step = 7.5f, slow = 6;
        float most = isReversing || back ? 45 : 22.5f;
        if (engineController.Speed > slow) return 0;
        for (float up = 0; up < most; up += step)
            if (!Game.Physics.Sweep(broad, Pivot, -orbit.Way(Led.WorldRotation, back ? opposite : beside, up), orbit.Distance, out var hit, Layers.Ground, isBuilding) || hit.Distance < .5f) return up;
        return most;
    }

    const float steeper = 16; // degrees
    /// 0 to 1: how close a building stands behind the trailer that he shunts, or backs up to. From there its roof would cover half the picture: one
    /// looks down more steeply then, and more at the truck.
    float backed;

    void LookBehind()
    {
        const float broad = 2.6f, near = 6, far = 15; // metres
        var trailer = Led != target ? Led : WaitingTrailer(back: false) != null ? engineController.Hitch!.NearestPin!.Vehicle.Thing : null;
        backed = isShunting && trailer != null && Game.Physics.Sweep(broad, trailer.ToWorld(tail) + Vector3.UnitY * broad, -trailer.Forward, far, out var hit, Layers.Ground, isBuilding) ? Math.Clamp((far - hit.Distance) / (far - near), 0, 1) : 0;
    }

    static readonly Func<Collider, bool> isBuilding = static collider => collider is Box { Size: { X: > slim, Y: > 4.4f, Z: > slim } } && collider.Tag == Tags.Wall;

    const float roomy = 10, steep = 38;
    const float rises = .9f; // seconds: who drives past a house hardly notices
    float lift, liftSpeed;

    /// How far round the camera is, from the truck's nose.
    float Behind
    {
        get
        {
            var (camera, nose) = (offset with { Y = 0 }, target.Forward with { Y = 0 });
            return camera.LengthSquared() < 1e-4f ? 0 : Math.Abs(Turns.Signed(nose, camera, Vector3.UnitY));
        }
    }

    /// How much of the way from a pivot is free of walls and hills. Nearer, the camera is lower and may meet what it was above.
    float Free(Vector3 pivot, Vector3 way, float distance)
    {
        float free = FreeAt(pivot, way, distance);
        return Math.Max(.5f, free < distance ? FreeAt(pivot, way, free) : free);
    }

    float FreeAt(Vector3 pivot, Vector3 way, float distance)
    {
        const float low = 1.5f, above = .8f; // metres over the pivot, and below the camera
        float radius = Camera.Near * MathF.Tan(Camera.FieldOfView * MathF.PI / 360) + .25f;
        looksOver = pivot.Y + Math.Min(low, way.Y * distance - above);
        isWall ??= collider => IsWall(collider) && !IsBelow(collider);
        isHouse ??= collider => collider.Tag == Tags.Wall && !IsSlim(collider) && !isSlab(collider) && !IsBelow(collider);
        if (Game.Physics.Sweep(radius, pivot, way, distance, out var hit, Layers.Ground, isWall)) distance = hit.Distance;
        if (Game.Physics.Sweep(Eaves, pivot, way, distance, out hit, Layers.Ground, isHouse)) distance = hit.Distance;
        // and rock stands out from the slope that carries it
        if (Game.Physics.Ray(pivot, way, distance + crags, out hit, Layers.Ground, isGround) && hit.Normal.Y < sheer) distance = hit.Distance - crags;
        return distance;
    }

    /// So high may stand what it looks over: parked trailers, fences, stacks.
    float looksOver;
    bool IsBelow(Collider collider) => collider is Box box && box.Thing.WorldPosition.Y + box.Centre.Y + box.Size.Y / 2 < looksOver;

    /// Roofs reach out beyond their walls. In a yard the camera may swing right past their corners; beside a gallery's pillars it has less room.
    float Eaves
    {
        get
        {
            const float least = 1.1f, most = 2, drives = 6; // metres; m/s
            return IsUnderRoof ? least : Math.Max(least, most - (most - least) * engineController.Speed / drives);
        }
    }

    const float leaves = 2.2f, crags = 2.6f, sheer = .75f;
    static readonly Func<Collider, bool> isGround = static collider => collider is Triangles;
    /// Under a flat roof the camera finds room.
    static readonly Func<Collider, bool> isSlab = static collider => collider is Box { Size: { X: > slim, Y: < flat, Z: > slim } };
    Func<Collider, bool>? isWall, isHouse;
    static readonly Func<Collider, bool> isHigh = static collider => collider.Tag == Tags.Wall;

    /// Trunks and posts pass before the camera: dodging each of them would shake the view.
    static bool IsSlim(Collider collider) => collider is Box { Size: { X: < slim, Z: < slim } };
    const float slim = 1.2f, flat = 1.3f; // metres: a tunnel's roof is as thick as the lowest wall

    readonly List<Hit> posts = [];

    /// Beside another trailer of a row the camera would find no room around it, and show nothing but the ground.
    bool HasAir(Vector3 at)
    {
        const float around = 4; // metres
        Game.Physics.Overlaps(at, around, posts, Layers.Ground, isBlock);
        return posts.Count == 0;
    }

    static readonly Func<Collider, bool> isBlock = static collider => collider.Tag == Tags.Wall && IsWall(collider);

    /// Who waits doesn't look out of one.
    float BeforePosts(Vector3 backward, float distance)
    {
        const float around = .4f, step = .6f, nearest = 8; // metres
        for (float free = distance; free > nearest; free -= step)
        {
            Game.Physics.Overlaps(Pivot + backward * free, around, posts, Layers.Ground, IsSlim);
            if (posts.Count == 0) return free;
        }
        return distance;
    }

    /// The first side from which neither house nor tree hides the truck; below a roof from lower down.
    (float Yaw, float Pitch) BestSide()
    {
        var (best, free) = (Orbit.Starting, 0f);
        LookForRoofs();
        foreach (var from in Orbit.StartingSides)
        {
            (orbit.Yaw, orbit.Pitch) = from;
            orbit.Pitch += Math.Min(0, MostLift);
            var side = (orbit.Yaw, orbit.Pitch);
            var back = -Vector3.Normalize(orbit.Way(target.WorldRotation));
            float room = Math.Min(Free(Pivot, back, orbit.Distance), Game.Physics.Sweep(leaves, Pivot, back, orbit.Distance, out var tree, Layers.Ground, isHigh) ? tree.Distance : orbit.Distance);
            if (room > free + .5f) (best, free) = (side, room);
        }
        return best;
    }

    /// Whatever could drive away, a parked trailer, isn't: it makes way in the picture.
    static bool IsWall(Collider collider) => collider.Body == null && !IsSlim(collider);

    /// Easing to a place must not lead through a wall.
    void KeepOut()
    {
        var way = target.WorldPosition + offset - Pivot;
        float far = way.Length();
        if (far < .01f) return;
        float free = Free(Pivot, way / far, far);
        if (free < far) offset = Pivot + way * (free / far) - target.WorldPosition;
    }
}
