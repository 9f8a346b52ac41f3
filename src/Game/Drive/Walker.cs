using Roadmirth.Game.Cab;
using Roadmirth.Game.Shell;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Game.Drive;

/// The player on his own feet, and what he sees.
[Order(100)]
public sealed class Walker : Component
{
    const float eyes = 1.7f;
    /// Pedals do it, too; but nobody walks with triggers who has a stick.
    static readonly Engine.Control ahead = new("walkAhead", [], Pad.StickUp) { Resumes = true }, back = new("walkBack", [], Pad.StickDown) { Resumes = true };

    readonly Thing head;
    float yaw, pitch;
    Vector3? turnsTo;

    /// He has found out how.
    public bool HasLookedAround { get; private set; }

    public Camera Eyes { get; } = new() { FieldOfView = 62 };

    /// He gets out before he is first seen.
    Footing Feet => field ??= new(Thing);

    public Walker() => head = new("Eyes", Eyes) { Position = new(0, eyes, 0) };

    /// Vehicles pass through his body, but their drivers see it.
    protected override void OnCreated()
    {
        Thing.Layer = Layers.Npc;
        Thing.Add(new Capsule(Footing.Girth, Footing.Tall) { Centre = new(0, eyes / 2, 0), Ignores = ~Layers.Npc.Mask });
        Thing.Add(new Body { IsKinematic = true });
        Thing.Add(new OnFoot());
        Thing.Add(head);
    }

    /// Beside his door, or the one opposite if what he wants lies there; where there is no room, beside the other one, or as near to
    /// them as there is.
    public void GetOut(Thing truck, Vector3 door, bool isOpposite)
    {
        const float beside = 1.5f; // metres
        var opposite = truck.ToWorld(truck.ToLocal(door) * new Vector3(-1, 1, 1));
        var (wished, other) = isOpposite ? (opposite, door) : (door, opposite);
        float Away(Vector3? free, Vector3 from) => free is { } at ? Vector3.Distance(at, from) : float.MaxValue;
        var place = Feet.FreePlace(wished);
        if (Away(place, wished) > beside && Feet.FreePlace(other) is { } better && Away(better, other) < Away(place, wished)) place = better;
        Thing.WorldRotation = Turns.Looking(truck.Forward with { Y = 0 });
        Thing.WorldPosition = place ?? door;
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
        if (looked != Vector2.Zero) (turnsTo, HasLookedAround) = (null, true);
        if (turnsTo is { } point) Turn(point, 1 - MathF.Exp(-haste * seconds));
        yaw += looked.X;
        pitch = Math.Clamp(pitch + looked.Y, -80, 80);
        Thing.WorldRotation = Turns.Of(0, yaw);
        head.Angles = new(pitch, 0, 0);

        var way = new Vector3(input[Controls.SteerRight].Value - input[Controls.SteerLeft].Value, 0, input[Controls.Accelerate].Value + input[ahead].Value - input[Controls.Brake].Value - input[back].Value);
        if (way.Length() > 1) way = Vector3.Normalize(way);
        Thing.WorldPosition = Feet.Go(Thing.WorldPosition, Vector3.Transform(way, Thing.WorldRotation), seconds);
    }
}
