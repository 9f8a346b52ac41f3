/*
 * Sets up a post with one bar, and a rig that stands where it is put. The constructor builds both
 * on the line x = 50; tests lay zones along it with Zone and move the rig with Drive.
 */
using Roadmirth.Game.Props;
using Roadmirth.Models;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// A rig before a post with a bar.
public abstract class PostTest : GameTest
{
    protected static readonly Tag player = VehicleFactory.Player, trailer = VehicleFactory.Trailer;
    protected readonly BarrierArm arm;
    protected readonly Barrier barrier;
    protected readonly Thing truck, behind;

    protected PostTest()
    {
        FoundationObjects.AddTo(Game);
        Game.Add(new Thing("Papers", new CheckpostController { ui = new() }));
        var view = new ModelView(Works.Get("checkpost"));
        Game.Add(new Thing("Post", view, arm = new BarrierArm(view, view.Model.Joint("BarrierArm_R")), barrier = new Barrier { barrierArm = arm }));
        (truck, behind) = (Part("Truck", player, -30), Part("Trailer", trailer, -40));
    }

    /// <summary>
    /// Each part is 8 m long and kinematic, so it stays where it is placed.
    /// </summary>
    Thing Part(string name, Tag tag, float z) => Game.Add(new Thing(name, new Body { IsKinematic = true }, new Box(2.5f, 3, 8)) { Tag = tag, Position = new(50, 1.5f, z) });

    /// <summary>
    /// from and to are places along z: -9 and 7 make a box 16 m long with its middle at -1.
    /// </summary>
    protected static Thing Zone(Component mind, float from, float to) => new("Zone", mind, new Box(6, 5, to - from) { Centre = new(0, 2, (from + to) / 2), IsTrigger = true }) { Position = new(50, 0, 0) };

    /// The rig moves to where its truck's middle is at z.
    protected void Drive(float z, double seconds = .2)
    {
        (truck.Position, behind.Position) = (new(50, 1.5f, z), new(50, 1.5f, z - 9));
        // The rig jumps, so zones between two places are never entered. Triggers notice the new
        // place only as time passes.
        Game.Run(seconds);
    }
}
