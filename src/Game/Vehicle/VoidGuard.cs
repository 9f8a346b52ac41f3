using Roadmirth.Game.Drive;

namespace Roadmirth.Game.Vehicle;

/// The last place where truck and trailer had ground under them. While they fall out of the world, that is what is saved.
public static class VoidGuard
{
    readonly record struct Pose(Vector3 Position, Quaternion Rotation);

    sealed class State
    {
        public bool IsInVoid;
        public Pose? Truck, Trailer;
        /// Whose pose that is: others may stand elsewhere.
        public Thing? Towed { get => field.IfAlive; set; }
    }

    static State Now => GameHost.State<State>();

    public static bool RigInVoid => Now.IsInVoid;
    public static void SetRigInVoid(bool isInVoid) => Now.IsInVoid = isInVoid;
    public static void Reset() => (Now.IsInVoid, Now.Truck, Now.Trailer) = (false, null, null);

    public static void RecordGoodPose(Thing? truck, Thing? trailer)
    {
        if (truck != null) Now.Truck = PoseOf(truck);
        (Now.Towed, Now.Trailer) = (trailer, trailer == null ? null : PoseOf(trailer));
    }

    static Pose PoseOf(Thing thing) => new(thing.WorldPosition, thing.WorldRotation);

    public static bool TryGetLastGoodTruckPose(out Vector3 position, out Quaternion rotation)
    {
        (position, rotation) = Now.Truck ?? new(default, Quaternion.Identity);
        return Now.Truck != null;
    }

    static Pose? Kept(Pose? good) => Now.IsInVoid ? good : null;
    static Pose? KeptOf(Thing trailer) => trailer == Now.Towed ? Kept(Now.Trailer) : null;

    public static Vector3 TruckSavePosition(Vector3 actual) => WorldFrame.ToFixedFrame(Kept(Now.Truck)?.Position ?? actual);
    public static Quaternion TruckSaveRotation(Quaternion actual) => Kept(Now.Truck)?.Rotation ?? actual;
    public static Vector3 TrailerSavePosition(Thing trailer, Vector3 actual) => WorldFrame.ToFixedFrame(TrailerPosition(trailer, actual));
    /// In the world as it is now.
    public static Vector3 TrailerPosition(Thing trailer, Vector3 actual) => KeptOf(trailer)?.Position ?? actual;
    public static Quaternion TrailerSaveRotation(Thing trailer, Quaternion actual) => KeptOf(trailer)?.Rotation ?? actual;
}
