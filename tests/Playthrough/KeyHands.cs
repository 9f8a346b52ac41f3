using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// Somebody at the keyboard who looks where his truck goes, and holds W, S, A and D as a player does: on or off, nothing
/// between. Lines are places in the world, about a metre apart.
sealed class KeyHands(Func<VehicleController> truck, Action<Scan, bool> key, Action frame)
{
    readonly HashSet<Scan> held = [];

    VehicleController Truck => truck();
    /// Metres beside the line at most, on the last way.
    public float Off { get; private set; }

    // ---- Keys ----

    void Hold(Scan which, bool down)
    {
        if (down ? held.Add(which) : held.Remove(which)) key(which, down);
    }

    public void LetGo() { foreach (var each in held.ToArray()) Hold(each, false); }

    /// Towards an angle of the front wheels, in degrees. Let go, they return by themselves.
    void Steer(float wanted)
    {
        float now = Truck.Steering.Angle, idle = Truck.Speed > 6 ? .25f : 1.5f;
        Hold(Scan.D, wanted > idle && now < wanted);
        Hold(Scan.A, wanted < -idle && now > wanted);
    }

    /// The key that the game asks for, until he is round.
    bool TurnsOff()
    {
        const float near = 25; // metres
        const int round = 3 * 60; // pictures
        if (RoadNavigator.Instance is { Asks: { } asked, AsksIn: < near }) (way, holds) = (asked, round);
        if (holds-- <= 0) return false;
        Hold(Scan.D, way == TurnWay.Right);
        Hold(Scan.A, way == TurnWay.Left);
        return true;
    }

    TurnWay way;
    int holds;

    void Pace(float wanted)
    {
        float now = Truck.SignedSpeed;
        Hold(Scan.W, now < wanted - .2f && wanted > .5f);
        Hold(Scan.S, now > .5f && now > wanted + .8f || now > .15f && wanted < .15f); // nor does he roll on
    }

    /// The brake key would drive backwards if it were held on.
    public void Stop()
    {
        Hold(Scan.A, false);
        Hold(Scan.D, false);
        bool wasAhead = Truck.SignedSpeed > 0;
        for (int i = 0; i < 1200 && Truck.Speed > .15f; i++)
        {
            Hold(wasAhead ? Scan.S : Scan.W, Truck.Speed > .6f);
            Hold(wasAhead ? Scan.W : Scan.S, false);
            frame();
        }
        LetGo();
        for (int i = 0; i < 30; i++) frame();
    }

    // ---- Ways ----

    static int Nearest(IReadOnlyList<Vector3> line, Vector3 at, int from, int window = 25)
    {
        int best = from;
        for (int i = from; i < Math.Min(line.Count, from + window); i++) if (Flat(line[i] - at) < Flat(line[best] - at)) best = i;
        return best;
    }

    static float Flat(Vector3 way) => new Vector2(way.X, way.Z).Length();

    Vector3 Axle => Truck.Body.Position + Vector3.Transform(new(0, 0, Rear), Truck.Body.Rotation);
    float Rear => Truck.Wheels.ToArray().Where(wheel => !wheel.IsFoot && !wheel.Axle.Steered).Average(wheel => wheel.Axle.Z);

    float AngleTo(Vector3 goal)
    {
        var to = Vector3.Transform(goal - Axle, Quaternion.Conjugate(Truck.Body.Rotation));
        return MathF.Atan(2 * Truck.Wheels.Wheelbase * to.X / Math.Max(1, to.X * to.X + to.Z * to.Z)) * 180 / MathF.PI;
    }

    /// Metres to whoever drives or stands before him, on the way that he steers.
    float Room()
    {
        var (body, nose, room) = (Truck.Body, 4.4f, 70f);
        var way = Vector3.Transform(Vector3.Transform(Vector3.UnitZ, Turns.Of(0, Truck.Steering.Angle * .5f)), body.Rotation);
        foreach (float side in (ReadOnlySpan<float>)[-1.3f, 0, 1.3f])
            if (body.Game.Physics.Ray(body.Position + Vector3.Transform(new(side, 1, nose), body.Rotation), way, room, out var hit, World.Layers.Traffic.Mask)) room = hit.Distance;
        return room;
    }

    /// Metres along the line to a bar that is down or a light that isn't green. Whoever asks for papers gets them.
    float ToHalt(IReadOnlyList<Vector3> line, int near)
    {
        const int nose = 8, far = 70;
        float room = Truck.Game.Of<Halts>().Room(Truck, [.. line.Skip(near + nose).Take(far)]);
        Hold(Scan.F, Truck.Speed < 3 && !held.Contains(Scan.F) && Game.Props.CheckpostController.Instance is { activeCheckpost: not null, isVerifying: false });
        return room;
    }

    /// Along the line and no faster than its bends allow. Ends where it ends, or when told; false when he got stuck.
    public bool Forward(IReadOnlyList<Vector3> line, float fastest, Func<bool>? until = null)
    {
        int near = 0;
        Off = 0;
        for (int slow = 0; near < line.Count - 2; slow = Truck.Speed < .3f ? slow + 1 : 0)
        {
            if (until?.Invoke() == true || slow > 60 * 60) return slow <= 60 * 60;
            near = Nearest(line, Axle, near);
            Off = Math.Max(Off, Flat(line[near] - Axle));
            float speed = Truck.Speed, left = line.Count - near, room = Room();
            if (!TurnsOff()) Steer(AngleTo(line[Math.Min(line.Count - 1, near + (int)(5 + speed * .75f))]));
            float apart = slow > 60 * 8 ? 1.5f : 5; // who is let go first must not wait for those who wait for him
            Pace(Math.Min(Math.Min(Fast(line, near, fastest), MathF.Sqrt(1.2f * left)), MathF.Sqrt(Math.Min(3 * Math.Max(0, room - apart), 2 * ToHalt(line, near)))));
            frame();
        }
        return true;
    }

    /// Slow enough for every bend to come.
    static float Fast(IReadOnlyList<Vector3> line, int from, float fastest)
    {
        for (int i = from; i + 12 < line.Count && i < from + 130; i += 4)
        {
            Vector3 a = line[i + 6] - line[i], b = line[i + 12] - line[i + 6];
            float bend = MathF.Abs(MathF.Atan2(a.X * b.Z - a.Z * b.X, a.X * b.X + a.Z * b.Z)) / 6;
            fastest = Math.Min(fastest, MathF.Sqrt(1.3f / Math.Max(bend, 1e-4f) + 1.6f * Math.Max(0, i - from - 6)));
        }
        return fastest;
    }

    /// Without a trailer: the driven axle follows the line.
    public bool Back(IReadOnlyList<Vector3> line, Func<bool> until)
    {
        int near = 0;
        for (int i = 0; i < 60 * 120 && near < line.Count - 1 && !until(); i++)
        {
            near = Nearest(line, Axle, near);
            Off = Flat(line[near] - Axle);
            Steer(AngleTo(line[Math.Min(line.Count - 1, near + 6)]));
            Hold(Scan.S, true);
            frame();
        }
        return until();
    }

    /// Into a bay: he holds S, and his truck finds the way.
    public bool Park(Func<bool> until)
    {
        Hold(Scan.S, true);
        for (int i = 0; i < 60 * 60 && !until(); i++) frame();
        return until();
    }
}
