using Roadmirth.Models;

namespace Roadmirth.TestDrive;

/// An hour at the wheel with keys pressed at random, and what the driver's arms do meanwhile: whether hands hold the rim, arms
/// keep their length, and nobody sinks into anything.
public sealed class HandsCheck
{
    const float least = .01f, flatHand = .016f, thickRim = .0155f; // metres; the first are those that nobody sees
    const float jerk = 2; // metres a second by which no elbow gets faster or slower from one picture to the next

    readonly Rim rim;
    readonly CabinArms arms;
    readonly string name;
    float offRim, grown, sharpest, wristBend, fastest;
    string jerksAt = "", fastestAt = "";
    readonly Touch each = new("the other"), wheel = new("wheel"), board = new("dashboard"), chest = new("chest");
    readonly float[,] dashboard;
    (Vector3 Left, Vector3 Right, Vector3 LeftHand, Vector3 RightHand)? before;
    Vector3 leftSpeed, rightSpeed;
    int frames, jerks;

    sealed class Touch(string what)
    {
        int deep, frames;
        float worst;
        public string? When { get; private set; }

        public void Add(float depth, Func<string> when)
        {
            frames++;
            if (depth > least) deep++;
            if (depth > worst) (worst, When) = (depth, when());
        }

        public float Worst => worst;
        public override string ToString() => $"{what} {worst * 100,4:0.0} cm ({100f * deep / Math.Max(1, frames):0.00} %)";
    }

    HandsCheck(string truck, Vector3 seat)
    {
        name = $"{truck}, seat {seat.Z * 100:+0;-0;0} cm";
        rim = Rim.Of(truck, seat);
        arms = new(rim, CabinArms.Steering, CabinArms.Shifting) { Gear = { target = GearLever.Hold(default, seat) } };
        arms.Reset(0, default, default, blendIn: false);
        dashboard = Front(truck, seat);
    }

    /// Prints a line for each cab and both ends of its seat; false when something sinks in.
    public static bool Run(string truck, float minutes, int framesPerSecond, ulong seed)
    {
        using var track = new Track();
        var chance = new Chance(seed);
        var rig = new Rig(track, truck);
        HandsCheck[] seats = [new(truck, new(0, 0, -.15f)), new(truck, default), new(truck, new(0, 0, .15f))];
        rig.Truck.Powertrain!.Transmission.GearChanged.Listen(track.Game, _ => { foreach (var seat in seats) seat.arms.Gear.Request(); });
        double next = 0, nextPedal = 0, hammersUntil = 0;
        for (int frame = 0; frame < minutes * 60 * framesPerSecond; frame++)
        {
            double now = track.Game.Clock.Now;
            if (now >= next)
            {
                bool hammers = now < hammersUntil; // left and right in turn
                next = now + (hammers || chance.Index(3) == 0 ? chance.Between(.05f, .4f) : chance.Between(.3f, 3));
                rig.Truck.Input.Steering = hammers ? rig.Truck.Input.Steering > 0 ? -1 : 1 : chance.Index(3) - 1;
                if (!hammers && chance.Index(12) == 0) hammersUntil = now + chance.Between(2, 6);
            }
            if (now >= nextPedal)
            {
                nextPedal = now + chance.Between(1, 12);
                int foot = chance.Index(4);
                rig.Truck.Input.State = rig.Truck.Input.State with { Throttle = foot > 1 ? chance.Between(.3f, 1) : 0, Brakes = foot == 0 && rig.Truck.Speed > 4 ? chance.Between(.2f, 1) : 0 };
            }
            if (Math.Abs(rig.Position.X) > 1000 || Math.Abs(rig.Position.Z) > 1000) rig.Place(default, Quaternion.Identity);
            track.Step(1d / framesPerSecond);
            foreach (var seat in seats) seat.Look(1f / framesPerSecond, rig.Truck.Steering.Wheel);
        }
        foreach (var seat in seats) Console.WriteLine(seat);
        return seats.All(seat => seat.offRim < least && seat.grown < .02f && seat.each.Worst < least && seat.wheel.Worst < least && seat.board.Worst < least && seat.chest.Worst < least);
    }

    void Look(float seconds, float turned)
    {
        arms.Advance(seconds, turned);
        frames++;
        var (left, right) = (Shape(false), Shape(true));
        Matrix4x4.Invert(arms.Body, out var home);
        string When() => $"{frames * seconds:0.00} s, wheel {turned:0}, left {Hand(arms.Grip.Left)}, right {Hand(arms.Grip.Right)}, {(arms.Grip.Over is { } over ? over.IsRight ? "right over" : "left over" : "apart")}, lever {arms.Gear.Weight:0.0}";
        each.Add(left.DepthIn(right, out _), When);
        foreach (bool isRight in (ReadOnlySpan<bool>)[false, true])
        {
            var (shape, hand, reach) = isRight ? (right, arms.Grip.Right, arms.Right) : (left, arms.Grip.Left, arms.Left);
            bool holds = !hand.Moving && !(isRight && arms.Gear.Active);
            var held = reach.Wrist + Vector3.Transform(new(0, -.03f, .074f), reach.Turn);
            if (holds) offRim = Math.Max(offRim, rim.Off(held));
            DriverRig.Elbow(shape.Shoulder, shape.Wrist, reach.Elbow - shape.Shoulder, out float stretch);
            grown = Math.Max(grown, Math.Max(stretch, Vector3.Distance(shape.Shoulder, shape.Wrist) / DriverRig.Length) - 1);
            var ahead = Vector3.Transform(Vector3.UnitZ, reach.Turn);
            wristBend = Math.Max(wristBend, MathF.Acos(Math.Clamp(Vector3.Dot(ahead, Vector3.Normalize(shape.Wrist - shape.Elbow)), -1, 1)) * 180 / MathF.PI);
            float inWheel = 0, inBoard = 0, inChest = 0;
            for (int i = 0; i < 3; i++)
                for (float t = 0; t <= 1; t += .125f)
                {
                    var (from, to, thick, thin) = shape.Bone(i);
                    var at = Vector3.Lerp(from, to, t);
                    float r = float.Lerp(thick, thin, t);
                    if (!(holds && (i == 2 || i == 1 && t > .8f))) inWheel = Math.Max(inWheel, (i == 2 ? flatHand : r) + thickRim - rim.Off(at));
                    inWheel = Math.Max(inWheel, r + .065f - Vector3.Distance(at, rim.Hub));
                    inBoard = Math.Max(inBoard, at.Z + r - Board(at));
                    if (i > 0) inChest = Math.Max(inChest, r - Chest(Vector3.Transform(at, home)));
                }
            wheel.Add(inWheel, When);
            board.Add(inBoard, When);
            chest.Add(inChest, When);
        }
        if (before is { } was && frames > 30)
        {
            Vector3 leftNow = (left.Elbow - was.Left) / seconds, rightNow = (right.Elbow - was.Right) / seconds;
            float change = Math.Max(Vector3.Distance(leftNow, leftSpeed), Vector3.Distance(rightNow, rightSpeed));
            if (change > sharpest) (sharpest, jerksAt) = (change, When());
            if (change > jerk) jerks++;
            (leftSpeed, rightSpeed) = (leftNow, rightNow);
            float hands = Math.Max(Vector3.Distance(left.Wrist, was.LeftHand), Vector3.Distance(right.Wrist, was.RightHand)) / seconds;
            if (hands > fastest) (fastest, fastestAt) = (hands, When());
        }
        before = (left.Elbow, right.Elbow, left.Wrist, right.Wrist);
    }

    static string Hand(CabinSteeringGrip.Hand hand) => $"{hand.Clock:0}{(hand.Moving ? hand.ReturnsUnder ? " under" : hand.CrossesOver ? " over" : " moves" : "")}";

    ArmShape Shape(bool isRight)
    {
        var reach = isRight ? arms.Right : arms.Left;
        var shoulder = Vector3.Transform(DriverRig.Shoulder(isRight), arms.Body);
        return ArmShape.Of(shoulder, DriverRig.Elbow(shoulder, reach.Wrist, reach.Elbow - shoulder, out _), reach.Wrist, reach.Turn);
    }

    /// How far outside his chest a place is.
    static float Chest(Vector3 at)
    {
        const float half = .17f, deep = .115f, behind = -.09f;
        if (at.Y > .05f) return 1;
        float x = at.X / half, z = (at.Z - behind) / deep, far = MathF.Sqrt(x * x + z * z);
        return (far - 1) * deep;
    }

    // ---- The dashboard as a relief, seen from the seat ----

    const float cell = .015f, half = .6f;
    const int cells = 80;

    float Board(Vector3 at)
    {
        int x = (int)((at.X + half) / cell), y = (int)((at.Y + half) / cell);
        return x is < 0 or >= cells || y is < 0 or >= cells ? 9 : dashboard[x, y];
    }

    static float[,] Front(string truck, Vector3 seat)
    {
        var model = Cabins.Get(truck);
        int joint = model.Joint("Dashboard");
        var relief = new float[cells, cells];
        for (int i = 0; i < cells * cells; i++) relief[i / cells, i % cells] = 9;
        var origin = model.Socket("driver")!.Value.At + seat - model.Joints[joint].Pivot;
        foreach (var piece in model.Levels[0].Pieces.Where(piece => piece.Joint == joint))
        {
            var (corners, indices) = piece.Mesh.Load();
            for (int i = 0; i < indices.Length; i += 3)
                for (int u = 0; u <= 10; u++)
                    for (int v = 0; u + v <= 10; v++)
                    {
                        Vector3 a = corners[indices[i]].Position, at = a + (corners[indices[i + 1]].Position - a) * (u / 10f) + (corners[indices[i + 2]].Position - a) * (v / 10f) - origin;
                        int x = (int)((at.X + half) / cell), y = (int)((at.Y + half) / cell);
                        if (x is >= 0 and < cells && y is >= 0 and < cells) relief[x, y] = Math.Min(relief[x, y], at.Z);
                    }
        }
        return relief;
    }

    public override string ToString() =>
        $"{name,-24} off the rim {offRim * 100:0.0} cm, longer {grown * 100:0.0} %, in {each}, {wheel}, {board}, {chest}; elbows jerk {sharpest:0.0} m/s ({jerksAt}; {100f * jerks / Math.Max(1, frames):0.00} %), hands at most {fastest:0.0} m/s ({fastestAt}), wrist {wristBend:0}°\n" +
        string.Join("\n", new[] { each, wheel, board, chest }.Where(touch => touch.Worst > least).Select(touch => $"      {touch}: {touch.When}"));
}
