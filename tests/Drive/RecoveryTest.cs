/*
 * Gives tests of the recovery short names for the managers, the money and the workshop, and the
 * checks that a rig stands well. The managers are looked up at each use, so these names need a
 * game that has them.
 */
using Roadmirth.Game.Drive;
using Roadmirth.Game.Shell;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// A rig that needs help, a workshop, and what both agree on.
public abstract class RecoveryTest : WorldTest
{
    protected VehicleRecoveryManager Recovery => VehicleRecoveryManager.Instance!;
    protected GameUiManager Ui => GameUiManager.Instance!;
    protected int Money => PlayerEconomyManager.Instance!.PlayerCurrentMoney;
    protected Thing Workshop
    {
        get
        {
            var all = new List<ServiceGarage>();
            Game.All(all);
            return all.Find(static one => one.areaID != "")!.TruckSpawn!; // the road service is in no region
        }
    }
    protected bool IsAlerted => Recovery.Alert.IsOpen;

    /// <summary>
    /// Only the tilt counts, not the heading: .99 allows about 8 degrees.
    /// </summary>
    protected static bool Upright(Thing thing) => Vector3.Transform(Vector3.UnitY, thing.WorldRotation).Y > .99f;

    protected void AssertStands(Thing place)
    {
        Assert.Equal(0, Vector3.Distance(place.WorldPosition, Truck.Body.Position), .5f);
        AssertStands();
    }

    /// <summary>
    /// Needs a coupled trailer. Both parts are upright and in line, the truck's wheels touch the
    /// ground, and it hardly moves.
    /// </summary>
    protected void AssertStands()
    {
        Assert.True(Upright(Truck.Thing) && Upright(Truck.Hitch!.Trailer!.Thing));
        Assert.True(Vector3.Dot(Truck.Thing.Forward, Truck.Hitch.Trailer.Thing.Forward) > .99f);
        Assert.True(Truck.Wheels.All(wheel => wheel.IsGrounded));
        Assert.InRange(Truck.Speed, 0, .3f);
    }
}
