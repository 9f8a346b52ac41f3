using Roadmirth.Game.Cab;
using Roadmirth.Game.Vehicle;

namespace Roadmirth.Tests;

/// The view of somebody who backs up.
public sealed class ShuntingViewTests : DriveTest
{
    CameraFollow Chase => Truck.Thing.Down<CameraFollow>()!;

    /// It shows what lies behind, over the truck: neither disappears, however near the trailer is.
    [Fact]
    public void Backing_up_to_a_trailer_one_sees_the_truck()
    {
        Drive();
        var all = new List<Trailer>();
        RunUntil(() => { all.Clear(); Game.All(all); return all.Count > 0; });
        var trailer = all[0].Thing;
        (Truck.Thing.WorldPosition, Truck.Thing.WorldRotation) = (trailer.WorldPosition + trailer.Forward * (14 - Truck.Hitch!.At.Z), trailer.WorldRotation);
        Press(Scan.E, 2);
        Press(Scan.Space);
        Game.Input.Press(Scan.S);
        RunUntil(() => Truck.SignedSpeed < -.5f);
        Game.Run(1.5);
        for (int i = 0; i < 400 && !Truck.Hitch.IsAttached; i++)
        {
            Game.Run(.05);
            var eye = Chase.Camera.Thing;
            var way = Truck.Thing.WorldPosition + Vector3.UnitY * 2 - eye.WorldPosition;
            Assert.True(way.Length() > 6 && Vector3.Dot(Vector3.Normalize(way), eye.Forward) > .9f, $"{i}: {way.Length():0.0} m away");
        }
        Assert.True(Truck.Hitch.IsAttached);
    }

    void BackUpWithTrailer()
    {
        Drive();
        Press(Scan.E, 2);
        Pull("box");
        Press(Scan.Space);
        Press(Scan.W, 5);
        Press(Scan.S, 5);
    }

    /// Once he looks back; who then goes to and fro keeps one view of his whole rig, until he drives off.
    [Fact]
    public void Who_shunts_keeps_one_view()
    {
        BackUpWithTrailer();
        Assert.True(Math.Abs(Chase.OrbitAngles.X) > 170);
        Press(Scan.W, 4);
        Assert.Equal(0, Chase.OrbitAngles.X, .1f);
        Press(Scan.S, 5);
        for (int i = 0; i < 60; i++)
        {
            var key = i / 10 % 2 == 0 ? Scan.W : Scan.S;
            Press(key, .2);
            var eye = Chase.Camera.Thing;
            Assert.True(Vector3.Dot(Vector3.Normalize(eye.Forward with { Y = 0 }), Truck.Thing.Forward) > .95f, $"{i}: it swings round");
            Assert.True(IsSeen(new(0, 0, Truck.Bounds.Max.Z + 3)) && IsSeen(new(0, 0, -17)), $"{i}: it hides an end");
        }
        Press(Scan.W, 8);
        Assert.InRange(Turns.Angles(Chase.Camera.Thing.WorldRotation).X, 0, 30);

        bool IsSeen(Vector3 at)
        {
            var seen = Chase.Camera.Thing.ToLocal(Truck.Thing.ToWorld(at));
            return seen.Z > 0 && Math.Abs(seen.Y) < seen.Z * MathF.Tan(Chase.Camera.FieldOfView * MathF.PI / 360);
        }
    }

    /// He backed into a bay, looking down on it: now he needn't any more.
    [Fact]
    public void Who_has_left_his_trailer_sees_the_road_again()
    {
        BackUpWithTrailer();
        Press(Scan.W, 4);
        Press(Scan.S, 5);
        Game.Run(2);
        Assert.InRange(Turns.Angles(Chase.Camera.Thing.WorldRotation).X, 40, 90);
        Truck.Hitch!.Detach();
        Game.Run(4);
        Assert.InRange(Turns.Angles(Chase.Camera.Thing.WorldRotation).X, 0, 30);
    }

    /// As before a red light: only who backs up by his own will looks from above.
    [Fact]
    public void Who_rolls_back_a_little_as_he_halts_keeps_his_view()
    {
        Drive();
        Press(Scan.E, 2);
        Truck.Brakes.Handbrake = 0;
        foreach (float speed in (ReadOnlySpan<float>)[-.5f, 1, 1, -.5f, 0, 0, 0])
        {
            Truck.Body.Velocity = Truck.Thing.Forward * speed;
            Game.Run(.7);
        }
        Assert.InRange(Turns.Angles(Chase.Camera.Thing.WorldRotation).X, 0, 30);
    }

    /// His box stays in reverse for a while: he saw his truck's face meanwhile.
    [Fact]
    public void Who_halts_after_backing_up_soon_sees_the_road_again()
    {
        BackUpWithTrailer();
        Press(Scan.W, .8);
        Truck.Brakes.Handbrake = 1;
        Game.Run(3);
        Assert.Equal(0, Chase.OrbitAngles.X, .1f);
    }
}
