using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Game.Drive;

/// Watches the ground under the truck, so that nobody saves a truck that is falling out of the world. Towing it back is still
/// to come.
[Single(Second.RemovesItself)]
public sealed partial class VehicleRecoveryManager : Component
{
    const float every = .5f, deep = 150, patience = 3;
    float sinceLooked, withoutGround;

    public static VehicleRecoveryManager? Instance => GameHost.Single<VehicleRecoveryManager>();

    VehicleController? truck { get => field.IfAlive; set; }
    Thing? trailer { get => field.IfAlive; set; }

    public void Initialize(VehicleController controller)
    {
        truck = controller;
        withoutGround = 0;
        VoidGuard.Reset();
    }

    public void SetTrailer(Thing? spawned) => trailer = spawned;
    public bool IsTrailerAttached() => trailer?.Get<Kingpin>() is { IsAttached: true };

    protected override void OnUpdate()
    {
        sinceLooked += Clock.Delta;
        if (sinceLooked < every || truck is not { } vehicle) return;
        float passed = sinceLooked;
        sinceLooked = 0;
        if (vehicle.Body.IsKinematic) { VoidGuard.SetRigInVoid(false); return; }
        var from = vehicle.Body.Position + new Vector3(0, 2, 0);
        if (Game.Physics.Ray(from, -Vector3.UnitY, deep, out _, Layers.Ground))
        {
            withoutGround = 0;
            VoidGuard.SetRigInVoid(false);
            VoidGuard.RecordGoodPose(vehicle.Thing, trailer);
        }
        else if ((withoutGround += passed) >= patience) VoidGuard.SetRigInVoid(true);
    }

    public void ResetRecoveryConditionTimers() => withoutGround = 0;

    protected override void OnDestroyed() => VoidGuard.Reset();
}
