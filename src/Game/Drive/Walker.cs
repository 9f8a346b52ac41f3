using Roadmirth.Game.Cab;
using Roadmirth.Game.Shell;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Game.Drive;

/// The player on his own feet: he walks where the ground isn't too steep and nothing stands in his way.
[Order(100)]
public sealed class Walker : Component
{
    const float pace = 2.6f, eyes = 1.7f, girth = .35f, steps = .5f, falls = 9;

    readonly Thing head;
    float yaw, pitch;
    Vector3? turnsTo;

    public Camera Eyes { get; } = new() { FieldOfView = 62 };

    public Walker() => head = new("Eyes", Eyes) { Position = new(0, eyes, 0) };

    /// Vehicles pass through his body, but their drivers see it.
    protected override void OnCreated()
    {
        Thing.Layer = Layers.Npc;
        Thing.Add(new Capsule(girth, eyes + .1f) { Centre = new(0, eyes / 2, 0), Ignores = ~Layers.Npc.Mask });
        Thing.Add(new Body { IsKinematic = true });
        Thing.Add(new OnFoot());
        Thing.Add(head);
    }

    /// Where somebody who gets out has room: by his door, else farther back, on the other side, or before the truck.
    public static Vector3 FreePlace(VehicleController truck, Vector3 door)
    {
        const float back = 2.2f, ahead = 1.2f, near = 1.5f;
        var step = truck.Thing.ToLocal(door);
        var found = new List<Hit>();
        foreach (var place in (ReadOnlySpan<Vector3>)[step, step - new Vector3(0, 0, back), step with { X = -step.X }, new(-step.X, step.Y, step.Z - back), new(0, step.Y, truck.Bounds.Max.Z + ahead)])
        {
            var at = truck.Thing.ToWorld(place);
            if (!truck.Game.Physics.Ray(at + Vector3.UnitY * near, -Vector3.UnitY, 2 * near, out var ground, Layers.Ground)) continue;
            truck.Game.Physics.Overlaps(ground.Point + new Vector3(0, steps + eyes / 2, 0), new(2 * girth, eyes - steps, 2 * girth), truck.Thing.WorldRotation, found, Layers.Ground | Layers.Traffic.Mask | Layers.Trailer.Mask | Layers.Player.Mask);
            if (found.TrueForAll(static hit => hit.Collider is Triangles)) return at;
        }
        return door;
    }

    protected override void OnEnabled() => (yaw, pitch, turnsTo) = (Turns.Angles(Thing.WorldRotation).Y, 0, null);

    public void LookAt(Vector3 point)
    {
        var angles = Turns.Angles(Turns.Looking(point - head.WorldPosition));
        (yaw, pitch) = (angles.Y, angles.X);
    }

    /// By and by, unless he looks around himself.
    public void TurnTo(Vector3 point) => turnsTo = point;

    void Turn(Vector3 point, float share)
    {
        var wanted = Turns.Angles(Turns.Looking(point - head.WorldPosition));
        var (aside, down) = (Turns.Way(yaw, wanted.Y), Turns.Way(pitch, wanted.X));
        (yaw, pitch) = (yaw + aside * share, pitch + down * share);
        if (Math.Abs(aside) + Math.Abs(down) < 1) turnsTo = null;
    }

    protected override void OnLateUpdate()
    {
        const float haste = 5;
        var (input, seconds) = (Game.Input, Clock.Delta);
        var looked = LookInput.Read(Game) + LookInput.Glance(Game);
        if (looked != Vector2.Zero) turnsTo = null;
        if (turnsTo is { } point) Turn(point, 1 - MathF.Exp(-haste * seconds));
        yaw += looked.X;
        pitch = Math.Clamp(pitch + looked.Y, -80, 80);
        Thing.WorldRotation = Turns.Of(0, yaw);
        head.Angles = new(pitch, 0, 0);

        var way = new Vector3(input[Controls.SteerRight].Value - input[Controls.SteerLeft].Value, 0, input[Controls.Accelerate].Value - input[Controls.Brake].Value);
        if (way.Length() > 1) way = Vector3.Normalize(way);
        Step(Vector3.Transform(way, Thing.WorldRotation) * (pace * seconds), seconds);
    }

    bool IsFree(Vector3 at, Vector3 way, out Hit wall)
    {
        wall = default;
        return way == Vector3.Zero || !Game.Physics.Sweep(girth, at + new Vector3(0, steps + girth, 0), way, way.Length() + girth, out wall, Layers.Seen);
    }

    /// Along a wall that he meets at an angle.
    void Step(Vector3 way, float seconds)
    {
        var at = Thing.WorldPosition;
        if (!IsFree(at, way, out var wall))
        {
            var away = Turns.Unit(wall.Normal with { Y = 0 });
            way -= away * Vector3.Dot(way, away);
            if (away == Vector3.Zero || !IsFree(at, way, out _)) way = Vector3.Zero;
        }
        at += way;
        // down to the ground, or up a kerb
        if (Game.Physics.Ray(at + new Vector3(0, steps + .1f, 0), -Vector3.UnitY, 200, out var ground, Layers.Ground))
            at.Y = ground.Point.Y > at.Y ? ground.Point.Y : Math.Max(ground.Point.Y, at.Y - falls * seconds);
        Thing.WorldPosition = at;
    }
}
