namespace Roadmirth.Tests;

/// Rays, thrown balls, and who is in a place.
public sealed class QuestionTests : GameTest
{
    static readonly PhysicsLayer traffic = new(4);
    readonly List<Hit> found = [];

    Thing Add(string name, Vector3 at, params ReadOnlySpan<Living> parts)
    {
        var thing = Game.Add(new Thing(name, parts) { Position = at });
        return thing;
    }

    string Names() => string.Join(" ", found.Select(hit => hit.Thing.Name));

    [Fact]
    public void A_ray_tells_surface_place_and_slope()
    {
        Add("Ground", new(0, 1, 0), BodyTests.Ground((x, _) => x * .1f));
        Assert.True(Game.Physics.Ray(new(2, 20, 3), -Vector3.UnitY, 50, out var hit));
        Assert.Equal(("Road", 18.8f), (hit.Tag.Name, MathF.Round(hit.Distance, 3)));
        Assert.Equal(.1f, -hit.Normal.X / hit.Normal.Y, .001f);
        Assert.True(Game.Physics.Ray(new(12, 20, 3), -Vector3.UnitY, 50, out hit));
        Assert.Equal("Terrain", hit.Tag.Name);
        Assert.False(Game.Physics.Ray(new(2, 20, 3), -Vector3.UnitY, 18, out _));
        Assert.False(Game.Physics.Ray(new(2, -20, 3), Vector3.UnitY, 50, out _)); // only fronts
        for (float x = -90; x <= 90; x += 5) // exactly where triangles meet
            for (float z = -90; z <= 90; z += 5)
                Assert.True(Game.Physics.Ray(new(x, 20, z), -Vector3.UnitY, 50, out _));
    }

    [Fact]
    public void Layers_triggers_and_what_it_begins_in_are_left_out()
    {
        Add("Zone", new(0, 0, 5), new Box(2, 2, 2) { IsTrigger = true });
        Add("Car", new(0, 0, 10), new Body { HasGravity = false }, new Box(2, 2, 4)).Layer = traffic;
        var post = Add("Post", new(0, 0, 20), new Cylinder(.5f, 4));
        Add("Barrel", new(0, 0, 30), new Capsule(1, 3));
        Add("Stone", new(0, 0, 40), new Hull(new(-1, -1, -1), new(1, -1, -1), new(0, 1, -1), new(0, 0, 2)));

        Game.Physics.Ray(Vector3.Zero, Vector3.UnitZ * 7, 100, found);
        Assert.Equal("Car Post Barrel Stone", Names());
        Assert.Equal([8, 19.5f, 29, 39], found.Select(hit => MathF.Round(hit.Distance, 2)));
        Game.Physics.Ray(new(0, 0, 10), Vector3.UnitZ, 100, found, ~traffic.Mask);
        Assert.Equal("Post Barrel Stone", Names());
        Game.Physics.Ray(new(0, 0, 20), Vector3.UnitZ, 100, found, counts: collider => collider is not Hull);
        Assert.Equal("Barrel", Names());
        post.Destroy(); // missing at once
        Assert.True(Game.Physics.Ray(new(0, 0, 15), Vector3.UnitZ, 100, out var hit));
        Assert.Equal("Barrel", hit.Thing.Name);
    }

    [Fact]
    public void A_ball_stops_where_it_touches()
    {
        Add("Ground", Vector3.Zero, BodyTests.Ground());
        Add("Wall", new(0, 2, 10), new Box(8, 4, 1));
        Assert.True(Game.Physics.Sweep(.5f, new(0, 2, 0), Vector3.UnitZ, 50, out var hit));
        Assert.Equal(("Wall", 9f), (hit.Thing.Name, MathF.Round(hit.Distance, 2)));
        Assert.True(Vector3.Distance(new(0, 2, 9.5f), hit.Point) < .01f && hit.Normal.Z < -.99f);
        Assert.True(Game.Physics.Sweep(.5f, new(20, 5, 0), -Vector3.UnitY, 50, out hit));
        Assert.Equal(("Terrain", 4.5f), (hit.Tag.Name, MathF.Round(hit.Distance, 2)));
        Assert.True(hit.Normal.Y > .99f);
        Assert.False(Game.Physics.Sweep(.5f, new(5.4f, 2, 0), Vector3.UnitZ, 50, out _));
    }

    [Fact]
    public void A_place_is_taken_by_whoever_really_is_in_it()
    {
        Add("Ground", Vector3.Zero, BodyTests.Ground());
        Add("Car", new(0, 1, 0), new Body { HasGravity = false }, new Box(2, 1, 4)).Angles = new(0, 45, 0);
        Add("Post", new(5, 2, 0), new Cylinder(.2f, 4));
        Game.Physics.Overlaps(new(1.5f, 2, 1.5f), 1, found);
        Assert.Equal("Car", Names());
        Game.Physics.Overlaps(new(1.8f, 2, -1.8f), 1, found); // within its upright box, not in it
        Assert.Equal("", Names());
        Game.Physics.Overlaps(new(2.5f, 2, 0), new(8, 1, .5f), Quaternion.Identity, found);
        Assert.Equal("Car Post", string.Join(" ", Names().Split(' ').Order()));
        Game.Physics.Overlaps(new(2.5f, 2, 0), new(8, 1, .5f), Turns.Of(0, 90), found);
        Assert.Equal("", Names());
        Game.Physics.Overlaps(new(30, 0, 0), .3f, found);
        Assert.Equal("Ground", Names());
    }

    [Fact]
    public void Bounds_follow_size_scale_and_turn()
    {
        var car = Add("Car", new(10, 0, 0), new Box(2, 1, 4));
        car.Scale = new(2);
        car.Angles = new(0, 90, 0);
        var (min, max) = car.Get<Box>()!.Bounds;
        Assert.True(Vector3.Distance(new(6, -1, -2), min) < .01f && Vector3.Distance(new(14, 1, 2), max) < .01f);
        car.Get<Box>()!.Size = new(2, 1, 2);
        Assert.Equal(8, car.Get<Box>()!.Bounds.Min.X, .01f);
        Assert.Equal(new(-1, -.5f, -1), car.Get<Box>()!.LocalBounds.Min);
    }
}
