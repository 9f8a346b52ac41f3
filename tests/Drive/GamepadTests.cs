using Roadmirth.Game.Drive;

namespace Roadmirth.Tests;

/// On the road with nothing but a gamepad.
public sealed class GamepadTests : DriveTest
{
    /// Forwards he needed a trigger.
    [Fact]
    public void With_a_gamepad_he_walks_where_he_pushes_the_stick()
    {
        Drive();
        Press(Scan.Enter);
        Game.Run(.2);
        var walker = Game.Find<Walker>()!.Thing;
        foreach (var (button, way) in new[] { (Pad.StickUp, Vector3.UnitZ), (Pad.StickLeft, -Vector3.UnitX), (Pad.StickDown, -Vector3.UnitZ) })
        {
            var start = walker.WorldPosition;
            Game.Input.Press(button);
            Game.Run(1);
            Game.Input.Release(button);
            Assert.True(Vector3.Dot(walker.WorldPosition - start, Vector3.Transform(way, walker.WorldRotation)) > .8f, $"{button}: {walker.WorldPosition - start}");
        }
    }
}
