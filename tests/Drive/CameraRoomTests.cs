/*
 * Builds walls, rock, roofs and tunnels out of boxes around a truck and watches the outside camera
 * while the truck stands, drives or backs up. Most tests step the game in small slices and check
 * after each one, because a jump or a look through a wall may last only a moment. Eye gives the
 * camera in the truck's own frame, so the truck's travel doesn't count as movement of the camera.
 * Obstacles are placed relative to the truck, which therefore has to be in position before they
 * are added.
 */
using Roadmirth.Game.Cab;

namespace Roadmirth.Tests;

/// Where walls, rock and roofs leave the outside camera little room.
public sealed class CameraRoomTests : DriveTest
{
    CameraFollow Chase => Truck.Thing.Down<CameraFollow>()!;

    [Fact]
    public void It_zooms_further_with_a_trailer_and_never_looks_through_a_wall()
    {
        Drive();
        // Sixty notches are more than enough to reach the limit, and the pauses let the camera
        // follow.
        void ZoomOut() { for (int i = 0; i < 60; i++) { Game.Input.Wheel(-1); Game.Run(.1); } }
        ZoomOut();
        Assert.Equal(50, Chase.Distance, .1f);
        // Tells only the camera; no trailer is coupled, and the limit grows from 50 to 65 all the
        // same.
        Chase.SetTrailerAttached(true);
        ZoomOut();
        Assert.Equal(65, Chase.Distance, .1f);

        var behind = Truck.Thing.WorldPosition - Truck.Thing.Forward * 12;
        Game.Add(new Thing("Wall", new Box(60, 60, 1)) { Position = behind, Rotation = Truck.Thing.WorldRotation });
        // Positive once the camera is behind the middle of the wall, negative while it is on the
        // truck's side.
        float Beyond() => Vector3.Dot(behind - Chase.Camera.Thing.WorldPosition, Truck.Thing.Forward);
        for (int i = 0; i < 30; i++)
        {
            // Already the first slice counts: the camera, 65 metres out, may not take its time to
            // come in front of the wall.
            Game.Run(.05);
            Assert.True(Beyond() < 0);
        }
    }

    public static TheoryData<string> Trailers => [.. Content.All<Roadmirth.Simulation.TrailerData>().Keys];

    /// Who swerves away from rock close beside him has it straight behind his truck, though not behind his trailer.
    [Theory, MemberData(nameof(Trailers))]
    public void Beside_rock_it_keeps_off_every_load_and_never_jumps(string trailer)
    {
        const float high = 12, beside = 3, ahead = 30, apart = 6, quickest = .3f; // metres; in a picture
        Drive();
        Press(Scan.E);
        Pull(trailer);
        List<Vector3> line = [Truck.Thing.WorldPosition];
        // Its near face stands 3 metres beside the truck's middle line, and it reaches from 70
        // metres behind to 190 ahead.
        Game.Add(new Thing("Rock", new Box(3, high, 260)) { Position = Truck.Thing.ToWorld(new(beside + 1.5f, high / 2, 60)), Rotation = Truck.Thing.WorldRotation });
        float heading = Truck.Thing.Angles.Y;
        for (int i = 0; i < 150; i++)
        {
            heading += i switch { > 40 and <= 55 => -2, > 60 and <= 75 => 2, _ => 0 };
            line.Add(line[^1] + Vector3.Transform(Vector3.UnitZ, Turns.Of(0, heading)));
        }
        Game.Run(3);
        Truck.Brakes.Handbrake = 0;
        var before = Eye;
        // Presses and releases keys to follow the line, and calls Look to let time pass, so the
        // checks run for each picture of the drive.
        var hands = new KeyHands(() => Truck, (key, down) => { if (down) Game.Input.Press(key); else Game.Input.Release(key); }, Look);
        // Stops 35 metres before the end, as Look needs a stretch of line ahead of the truck.
        Assert.True(hands.Forward(line, 10, () => Vector3.Distance(Truck.Thing.WorldPosition, line[^1]) < 35), $"stuck at {Truck.Thing.WorldPosition}, {Truck.Speed} m/s, {hands.Off} m off");
        hands.LetGo();

        void Look()
        {
            Game.Frame(1 / 60d);
            var (eye, at) = (Eye, Truck.Thing.WorldPosition);
            Assert.True(Vector3.Distance(eye, before) < quickest, $"{at}: it jumps from {before} to {eye}");
            before = eye;
            int near = Enumerable.Range(0, line.Count).MinBy(i => Vector3.Distance(line[i], at));
            // The point 30 metres before the truck's front: metres can be added to the index
            // because the points are a metre apart. Near the end the last point has to do.
            var road = line[Math.Min(line.Count - 1, near + (int)(ahead + Truck.Bounds.Max.Z))];
            var camera = Chase.Camera.Thing;
            var seen = camera.ToLocal(road);
            // In front of the camera, and within half the field of view up or down; dividing by
            // 360 instead of 180 already halves the angle. Sideways nothing is checked.
            Assert.True(seen.Z > 0 && Math.Abs(seen.Y / seen.Z) < MathF.Tan(Chase.Camera.FieldOfView * MathF.PI / 360), $"{at}: the road is out of the picture, from {eye}");
            // From the truck to its trailer, and on to whatever that one pulls.
            for (var part = Truck; part != null; part = part.Hitch?.Trailer?.Vehicle)
            {
                var (min, max) = part.Bounds;
                var here = part.Thing.ToLocal(camera.WorldPosition);
                // Clamping gives the nearest point of the part's box. Inside the box that is the
                // camera's own place, and the distance is zero.
                Assert.True(Vector3.Distance(here, Vector3.Clamp(here, min, max)) > apart, $"{at}: it comes down onto the rig, to {here}");
            }
        }
    }

    /// As the truck sees it.
    Vector3 Eye => Truck.Thing.ToLocal(Chase.Camera.Thing.WorldPosition);

    /// A wall close behind pushes the camera onto the truck, and the engine turns it round: it stays outside.
    [Theory, InlineData(5), InlineData(7), InlineData(9)]
    public void It_never_looks_out_of_the_truck(float away)
    {
        Drive();
        foreach (float side in (ReadOnlySpan<float>)[-1, 1])
            Game.Add(new Thing("Wall", new Box(1, 8, 40)) { Position = Truck.Thing.ToWorld(new(side * 3, 4, 0)), Rotation = Truck.Thing.WorldRotation });
        Game.Add(new Thing("Wall", new Box(40, 8, 1)) { Position = Truck.Thing.ToWorld(new(0, 4, -away)), Rotation = Truck.Thing.WorldRotation });
        Press(Scan.E);
        for (int i = 0; i < 120; i++)
        {
            Game.Run(.05);
            var eye = Truck.Thing.ToLocal(Chase.Camera.Thing.WorldPosition);
            var (min, max) = Truck.Bounds;
            // There is no lower limit for the height, so a camera below the truck counts as
            // inside, too.
            Assert.False(eye.X > min.X && eye.X < max.X && eye.Y < max.Y && eye.Z > min.Z && eye.Z < max.Z, $"at {eye}");
        }
    }

    /// Which lies lower than the camera behind a trailer.
    [Fact]
    public void Under_a_roof_it_comes_down_without_a_jump()
    {
        Drive();
        Press(Scan.E);
        Chase.SetTrailerAttached(true);
        Game.Run(5);
        Truck.Brakes.Handbrake = 0;
        // The roof begins 45 metres ahead and ends at 105, with its underside at 4.5. At 15 metres
        // a second he is beneath it after five seconds, if he keeps his pace.
        var roof = Truck.Thing.WorldPosition + Truck.Thing.Forward * 75 + Vector3.UnitY * 5;
        Game.Add(new Thing("Roof", new Box(60, 1, 60)) { Position = roof, Rotation = Truck.Thing.WorldRotation });
        Truck.Launch(15);
        // Measures the distance to the truck, so a change in it is the camera's doing and not the
        // drive's.
        float Away() => Vector3.Distance(Chase.Camera.Thing.WorldPosition, Truck.Thing.WorldPosition);
        float before = Away(), fastest = 0;
        for (int i = 0; i < 5 * 60; i++)
        {
            Game.Frame(1 / 60d);
            (fastest, before) = (Math.Max(fastest, Math.Abs(Away() - before)), Away());
        }
        Assert.InRange(Eye.Y, 0, 4.5f);
        Assert.True(fastest < .5f, $"{fastest} m in a frame");
    }

    /// As at a fuel pump: neither the roof nor the cab's own fills the picture, whatever the player's hand does.
    [Fact]
    public void Below_a_flat_roof_one_looks_under_it()
    {
        Drive();
        const float underside = 5;
        var middle = Truck.Thing.WorldPosition;
        Game.Add(new Thing("Roof", new Box(20, .9f, 20)) { Position = middle + Vector3.UnitY * (underside + .45f), Rotation = Truck.Thing.WorldRotation });
        var hand = new Vector2(640, 100);
        Game.Input.PointerDown(hand);
        for (int i = 0; i < 40; i++)
        {
            // Drags 14 further down with each step, 560 in all, against what the roof allows.
            Game.Input.PointerMoved(hand += new Vector2(0, 14));
            Game.Run(.1);
            var camera = Chase.Camera.Thing.WorldPosition - middle;
            // The first ten steps are left for it to come down. After that it must be below the
            // roof and more than 5 metres from the truck's middle, seen from above.
            Assert.True(i < 10 || camera.Y < underside && new Vector2(camera.X, camera.Z).Length() > 5, $"{camera} after {i}");
        }
        // The angle the player asked for goes on growing; the roof limits only where the camera
        // is.
        Assert.True(Chase.OrbitAngles.Y > 60, $"{Chase.OrbitAngles}");
    }

    /// Whose roof is too low to look over the load. It ends so many metres ahead.
    void BuildTunnel(float end = 80)
    {
        var turn = Truck.Thing.WorldRotation;
        // The roof is 160 metres long, so it starts 160 before its end: from -80 to 80 by default.
        // Its underside is at 6, and its sides at -7.5 and 3.5 rest on the walls.
        Game.Add(new Thing("Roof", new Box(11, 1.2f, 160)) { Position = Truck.Thing.ToWorld(new(-2, 6.6f, end - 80)), Rotation = turn });
        foreach (float side in (ReadOnlySpan<float>)[-7.5f, 3.5f])
            Game.Add(new Thing("Wall", new Box(.5f, 7, 160)) { Position = Truck.Thing.ToWorld(new(side, 3.5f, end - 80)), Rotation = turn });
    }

    /// It stays low until it is out, too: else it would dive at the truck, and rise before the portal.
    [Fact]
    public void Out_of_a_tunnel_it_follows_without_a_jump()
    {
        const float quickest = .3f, high = 8; // metres in a picture; metres
        Drive();
        Press(Scan.E);
        Pull("box");
        // The truck stands just inside, with the way out 8 metres ahead.
        BuildTunnel(end: 8);
        Game.Run(3);
        Truck.Brakes.Handbrake = 0;
        Truck.Launch(13);
        (Truck.Cruise!.Target, Truck.Cruise.IsActive) = (13, true);
        var before = Eye;
        for (int i = 0; i < 5 * 60; i++)
        {
            Game.Frame(1 / 60d);
            Assert.True(Vector3.Distance(Eye, before) < quickest, $"from {before} to {Eye} after {i}");
            before = Eye;
        }
        // Once outside it has risen above the tunnel's roof, so staying low for good doesn't pass.
        Assert.True(Eye.Y > high, $"{Eye}");
    }

    /// The way round to its face would lead through it.
    [Fact]
    public void Who_backs_out_of_a_tunnel_sees_his_truck_from_behind()
    {
        Drive();
        Press(Scan.E);
        BuildTunnel();
        Press(Scan.Space);
        Game.Run(3);
        Game.Input.Press(Scan.S);
        for (int i = 0; i < 80; i++)
        {
            Game.Run(.1);
            // Always more than a metre behind the rear, from the first moment of backing up.
            Assert.True(Eye.Z < Truck.Bounds.Min.Z - 1, $"after {i}: {Eye}");
        }
        // Without this, a truck that never moved would pass.
        Assert.True(Truck.SignedSpeed < -1, $"{Truck.SignedSpeed} m/s");
    }

    /// From high above, the camera has to be down before the roof would come between them.
    [Fact]
    public void Who_backs_up_below_a_flat_roof_sees_his_whole_truck()
    {
        const float nearest = 13; // metres
        Drive();
        Press(Scan.E);
        // Begins 13 metres behind the truck's origin and ends at 39, so he starts in the open and
        // backs in beneath it.
        Game.Add(new Thing("Roof", new Box(6.5f, .6f, 26)) { Position = Truck.Thing.ToWorld(new(0, 5.7f, -26)), Rotation = Truck.Thing.WorldRotation });
        Press(Scan.Space);
        Game.Run(3);
        // Driving forward first brings the camera into its usual place, from which it then has to
        // come down.
        Hold(Scan.W, 1.5f);
        Hold(Scan.S, 12);

        void Hold(Scan key, float seconds)
        {
            Game.Input.Press(key);
            for (int i = 0; i < seconds * 10; i++)
            {
                Game.Run(.1);
                // Checked ten times a second, as it could come too close for just a moment while
                // it sinks.
                Assert.True(Eye.Length() > nearest, $"{Eye} after {i}");
            }
            Game.Input.Release(key);
        }
    }

    [Fact]
    public void Below_a_long_roof_one_sees_the_road_past_the_load()
    {
        const float ahead = 34;
        Drive();
        Press(Scan.E);
        Pull("box");
        BuildTunnel();
        Game.Run(5);
        var (eye, road) = (Chase.Camera.Thing.WorldPosition, Truck.Thing.ToWorld(new(0, .5f, ahead)));
        // The line of sight to a point on the road must be free of roof, truck and load alike.
        Assert.False(Game.Physics.Ray(eye, Vector3.Normalize(road - eye), Vector3.Distance(eye, road), out var hit), $"{hit.Collider?.Thing.Name} hides it from {Eye}");
        // A clear view from on top of the load would not count: it has to stay further back.
        Assert.True(Eye.Z < -18, $"it sits on the load, at {Eye}");
    }

    /// It looks over what is no higher than the load, and never sinks into that.
    [Theory, InlineData(-3), InlineData(3)]
    public void Parked_trailers_close_by_leave_it_where_it_is(float side)
    {
        Drive();
        Press(Scan.E);
        Pull("box");
        Game.Run(4);
        var before = Eye;
        // Three trailers almost without gaps, from about 10 metres ahead to 29 behind, beside
        // truck and load.
        foreach (float along in (ReadOnlySpan<float>)[4, -9, -23])
            Game.Add(new Thing("Parked", new Box(2.55f, 3.9f, 12.4f)) { Position = Truck.Thing.ToWorld(new(side, 1.95f, along)), Rotation = Truck.Thing.WorldRotation, Tag = World.Tags.Wall });
        for (int i = 0; i < 40; i++)
        {
            Game.Run(.1);
            // It may shift a little, but must neither flee nor drop when they appear.
            Assert.True(Vector3.Distance(Eye, before) < 6, $"from {before} to {Eye}");
        }
    }
}
