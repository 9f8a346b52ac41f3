using Roadmirth.World;

namespace Roadmirth.Simulation;

/// Backs a load into its bay in thought, steered as the truck would be led: nobody is told to back up where it would end askew, or at a wall.
/// `pivot` is what belongs into the middle of the bay, in metres of the trailer. `shift` leads from the world into the plan.
sealed class BackRehearsal(VehicleController truck, Kingpin pin, float pivot, Vector3 shift)
{
    const float step = .25f, longest = 160, answers = .15f;            // metres; seconds
    const float mostFolded = 1.2f;                                     // radians: then the cab is in the way
    const float beside = .5f, askew = .08f, folded = .35f;             // metres, radians: it looks well
    const float air = .15f, low = .6f, looks = 1.5f;                   // metres
    static readonly List<Hit> found = [];
    readonly VehicleController trailer = pin.Vehicle;
    readonly float wheelbase = truck.Wheels.Wheelbase, length = WideTurn.Length(pin);
    /// Where truck and trailer are on the way, and where they look.
    readonly List<(Vector2 Truck, float Heading, Vector2 Trailer, float Its)> poses = [];

    /// From where he begins: between his truck's rear wheels, where truck and trailer look, and where its front wheels point.
    public RigPose From { private get; init; } = RigPose.Now(truck, pin, shift);

    /// At so many metres a second, with a look so many metres ahead on the way: up to 1 it stands well, and where it can't get in there is no end. `its` is where the bay looks.
    public float Off(BackWay way, Vector2 bay, float its, float ahead, float pace) => Drive(way, bay, its, ahead, pace) is < float.MaxValue and var off && poses.TrueForAll(IsFree) ? off : float.MaxValue;

    float Drive(BackWay way, Vector2 bay, float its, float ahead, float pace)
    {
        poses.Clear();
        float axle = truck.Wheels[0].Axle.Z - wheelbase, saddle = truck.Hitch!.At.Z - axle, wheels = pin.At.Z - length;
        var (rear, heading, tail, turned) = From;
        float most = truck.Steering.Range(pace) * MathF.PI / 180;
        var last = rear + Bearing.Forward(heading) * saddle - Bearing.Forward(tail) * length;
        for (float metres = 0, next = looks; metres < longest; metres += step)
        {
            float fold = Bearing.Turn(tail, heading);
            var off = last + Bearing.Forward(tail) * (pivot - wheels) - bay;
            if (Vector2.Dot(off, Bearing.Forward(its)) <= 0)
                return MathF.Max(MathF.Abs(Vector2.Dot(off, Bearing.Right(its))) / beside, MathF.Max(MathF.Abs(Bearing.Turn(its, tail)) / askew, MathF.Abs(fold) / folded));
            if (MathF.Abs(fold) > mostFolded) return float.MaxValue;
            float asked = BackKeeping.Fold(wheelbase, fold, length, MathF.Atan(way.Bend(last, tail, ahead, BackKeeping.Gently) * length));
            turned += (Math.Clamp(asked, -most, most) - turned) * step / (answers * pace);
            rear -= Bearing.Forward(heading) * step;
            heading -= MathF.Tan(turned) / wheelbase * step;
            var kingpin = rear + Bearing.Forward(heading) * saddle;
            tail = Bearing.Of(kingpin - last + Bearing.Forward(tail) * step * MathF.Cos(fold));
            last = kingpin - Bearing.Forward(tail) * length;
            if (metres < next) continue;
            next += looks;
            poses.Add((rear - Bearing.Forward(heading) * axle, heading, last - Bearing.Forward(tail) * wheels, tail));
        }
        return float.MaxValue;
    }

    bool IsFree((Vector2 Truck, float Heading, Vector2 Trailer, float Its) pose) => IsFree(truck, pose.Truck, pose.Heading) && IsFree(trailer, pose.Trailer, pose.Its);

    bool IsFree(VehicleController one, Vector2 at, float heading)
    {
        var ((min, max), turn) = (one.Bounds, Turns.Of(0, heading * 180 / MathF.PI));
        var place = new Vector3(at.X - shift.X, one.Thing.WorldPosition.Y, at.Y - shift.Z);
        one.Game.Physics.Overlaps(place + Vector3.Transform((min + max) / 2 + new Vector3(0, low / 2, 0), turn), max - min + new Vector3(2 * air, -low, 2 * air), turn, found,
            Layers.Ground | Layers.Trailer.Mask | Layers.Triggers.Mask, IsOther, triggersToo: true);
        return found.Count == 0;
    }

    bool IsOther(Collider one) => one.Body != trailer.Body && WallKeeping.Breaks(one);
}
