using System.Collections;

namespace Roadmirth.Simulation;

/// All wheels of a vehicle, two for each axle from front to back, left before right; a trailer's feet come last.
public sealed class Wheels : IReadOnlyList<Wheel>
{
    readonly Wheel[] wheels;
    readonly float fixedZ;

    internal Wheels(ChassisData chassis, Vector3[] feet)
    {
        wheels =
        [
            .. chassis.Axles.OrderByDescending(axle => axle.Z).SelectMany(axle => new[] { new Wheel(axle, -1), new Wheel(axle, 1) }),
            .. feet.OrderBy(foot => foot.X).Select(foot => new Wheel(Foot(foot), Math.Sign(foot.X), isFoot: true)),
        ];
        fixedZ = chassis.Axles.Where(axle => !axle.Steered).Select(axle => axle.Z).DefaultIfEmpty(0).Average();
        Wheelbase = chassis.Axles.Max(axle => axle.Z) - fixedZ;
        HalfTrack = chassis.Axles.Min(axle => axle.HalfTrack);
    }

    static AxleData Foot(Vector3 at) =>
        new(at.Z, Math.Abs(at.X), .05f, Hertz: 2.5f, Damping: .5f, AntiRoll: 0, RatedLoad: 80_000);

    public int Count => wheels.Length;
    public Wheel this[int index] => wheels[index];
    public ReadOnlySpan<Wheel>.Enumerator GetEnumerator() => new ReadOnlySpan<Wheel>(wheels).GetEnumerator();
    IEnumerator<Wheel> IEnumerable<Wheel>.GetEnumerator() => ((IEnumerable<Wheel>)wheels).GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => wheels.GetEnumerator();

    public float Wheelbase { get; }
    /// The narrowest axle's.
    internal float HalfTrack { get; }

    /// All wheels of one side are about to leave the ground while the other side carries.
    internal bool IsOneSideLight
    {
        get
        {
            const float light = .12f;
            float left = 0, right = 0;
            foreach (var wheel in wheels)
                if (wheel.IsFoot) continue;
                else if (wheel.Side < 0) left += wheel.Load;
                else right += wheel.Load;
            return Math.Min(left, right) < light * Math.Max(left, right);
        }
    }

    /// The trailer stands on its feet too.
    public bool FeetDown { get; internal set; }
    internal bool Stands(Wheel wheel) => FeetDown || !wheel.IsFoot;

    /// Which way is up for the ground below them; zero in the air.
    internal Vector3 Ground
    {
        get
        {
            Vector3 sum = default;
            foreach (var wheel in wheels) sum += wheel.Below;
            return sum == default ? default : Vector3.Normalize(sum);
        }
    }

    // ---- Weight ----

    internal void Hang(Vector3 centreOfMass)
    {
        foreach (var wheel in wheels)
            wheel.Hub = new Vector3(wheel.Side * wheel.Axle.HalfTrack, wheel.Radius, wheel.Axle.Z) - centreOfMass;
    }

    /// Gives every spring its share of the weight, by the lever rule between front and back: the vehicle's own, and what
    /// else presses down, or lifts, with its moment about the origin.
    internal void Carry(float mass, float centreZ, float extraDown, float extraMoment)
    {
        const float gravity = 9.81f;
        float down = mass * gravity + extraDown, moment = mass * gravity * centreZ + extraMoment;
        var (front, frontZ) = Group(isFront: true);
        var (back, backZ) = Group(isFront: false);
        float onFront = front == 0 ? 0 : back == 0 ? down : (moment - down * backZ) / (frontZ - backZ);
        foreach (var wheel in wheels)
            if (Stands(wheel)) wheel.Spring.Rest = Math.Max(wheel.IsFoot ? 1 : 2000, IsFront(wheel) ? onFront / front : (down - onFront) / back);
    }

    static bool IsFront(Wheel wheel) => wheel.IsFoot || wheel.Axle.Steered;

    (int Count, float Z) Group(bool isFront)
    {
        int count = 0;
        float sum = 0;
        foreach (var wheel in wheels)
        {
            if (!Stands(wheel) || IsFront(wheel) != isFront) continue;
            count++;
            sum += wheel.Axle.Z;
        }
        return (count, count == 0 ? 0 : sum / count);
    }

    internal void Level(float seconds)
    {
        for (int i = 0; i + 1 < wheels.Length; i += 2)
        {
            Wheel left = wheels[i], right = wheels[i + 1];
            if (left.IsFoot || !left.IsGrounded || !right.IsGrounded) continue;
            float travel = (left.Spring.Travel + right.Spring.Travel) / 2;
            left.Spring.Level(travel, seconds);
            right.Spring.Level(travel, seconds);
        }
    }

    // ---- Steering ----

    /// All wheels roll around one point, so the inner one turns further.
    internal void Steer(float degrees)
    {
        float slope = MathF.Tan(degrees * MathF.PI / 180);
        foreach (var wheel in wheels)
        {
            if (!wheel.Axle.Steered) continue;
            float length = wheel.Axle.Z - fixedZ;
            wheel.Steer = MathF.Atan(length * slope / (length - wheel.Side * wheel.Axle.HalfTrack * slope));
        }
    }

    // ---- Forces ----

    /// The vehicle was put elsewhere, and goes on at this speed.
    internal void Leave(float speed)
    {
        foreach (var wheel in wheels) wheel.Leave(speed);
    }

    /// One sub-step: what all wheels together push and turn the body with, in newton seconds.
    internal (Vector3 Push, Vector3 Turn) Roll(in BodyMotion body, SurfacePreset surfaces, Powertrain? drive, float rollAid, float seconds)
    {
        foreach (var wheel in wheels) wheel.Press(body);
        for (int i = 0; i + 1 < wheels.Length; i += 2)
        {
            var axle = wheels[i].Axle;
            float lean = axle.AntiRoll / (4 * axle.HalfTrack * axle.HalfTrack) * (wheels[i].Spring.Travel - wheels[i + 1].Spring.Travel);
            wheels[i].Lean(lean);
            wheels[i + 1].Lean(-lean);
        }
        foreach (var wheel in wheels) wheel.Grip(body, surfaces, seconds);
        drive?.Solve(seconds);
        Vector3 push = default, turn = default;
        foreach (var wheel in wheels)
        {
            var force = wheel.Roll(seconds, out var at) * seconds;
            if (force == default) continue;
            push += force;
            turn += Vector3.Cross(at - body.Centre, force) + Vector3.Cross(body.Up * rollAid, wheel.Sideways * seconds);
        }
        return (push, turn);
    }
}
