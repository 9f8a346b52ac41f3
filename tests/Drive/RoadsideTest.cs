/*
 * Gives roadside tests a post, an empty scenery and a truck that starts at z = -20 and rolls
 * toward +z. Tests put things near z = 5 and let time run until it has passed.
 */
using Roadmirth.Game.Vehicle;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// A truck that drives along the z axis, and what stands there.
public abstract class RoadsideTest : GameTest
{
    private protected static readonly Prop post = new("post", [MeshOf(new(.2f, 2, .2f))], [100], Shadow: true);
    protected readonly Scenery scenery = new();

    private protected static Mesh MeshOf(Vector3 size)
    {
        var mesh = new Roadmirth.Models.MeshBuilder();
        mesh.Box(new(0, size.Y / 2, 0), size, Vector3.One);
        return mesh.ToMesh();
    }

    protected Thing Drive(Tag tag, PhysicsLayer layer, float speed, Func<float, float>? bends = null, bool isTowed = false)
    {
        Game.Add(new Thing("Ground", new Box(200, 1, 200)) { Position = new(0, -.5f, 0) });
        // Without gravity or a motor the body keeps its starting speed until something touches it,
        // so a test can work out where it should be: -20 plus speed times seconds.
        var body = new Body { Mass = 15_000, HasGravity = false, Velocity = new(0, 0, speed) };
        return Game.Add(new Thing("Truck", body, new Box(2.5f, 3, 8) { Centre = new(0, 1.7f, 0) }, new Feared(body, new(-1.25f, 0, -4), new(1.25f, 3, 4)) { Bends = bends, IsTowed = isTowed }) { Position = new(0, 0, -20), Tag = tag, Layer = layer });
    }
}
