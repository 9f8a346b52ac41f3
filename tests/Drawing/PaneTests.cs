/*
 * Brings a car nearer in small steps, draws each step into an unseen window and checks that no
 * picture shows a patch of it much redder than the first or last does.
 */
using Roadmirth.Engine.Desktop;
using Roadmirth.Models;

namespace Roadmirth.Tests;

/// Windows of other vehicles.
[Collection("Window")]
public sealed class PaneTests : DrawingTest
{
    /// While a car took its finer shape both had panes, and these mirrored the sky twice.
    [Fact]
    public void ACarsWindowsDoNotFlashWhereItChangesItsShape()
    {
        const int wide = 1280, high = 720;
        Game.Stage.Air.ToSun = Vector3.Normalize(new(-.5f, .6f, -.5f));
        Game.Add(Of(Box(new(0, -500, 0), 500, new(.55f))));
        var car = Game.Add(new Thing("car", new ModelView(Fleet.Get("saloon"))) { Angles = new(0, -70, 0) });
        (eye.Thing.Position, eye.FieldOfView) = (new(0, 6, 0), 58);
        eye.Watches.Add(Game.Add(new Thing("Truck")));
        using var window = new Window("test", wide, high, isSeen: false);
        using var shot = new Shot(window.Gl, wide, high);
        var painter = new Painter(window.Gl);
        var seen = new List<int>();
        for (float away = 36; away > 29; away -= .4f)
        {
            car.Position = new(0, 0, away);
            // From 6 m up, a drop of 5 over the distance aims 1 m above the ground at the car, so
            // the same pixels stay on it.
            eye.Thing.Angles = new(MathF.Atan2(5, away) * 180 / MathF.PI, 0, 0);
            Game.Frame(1 / 30d);
            painter.Draw(Game.Stage, wide, high, shot.Target);
            using var picture = shot.Read();
            seen.Add((int)(from x in Enumerable.Range(656, 8) from y in Enumerable.Range(357, 5) select (int)picture.GetPixel(x, y).Red).Average());
        }
        // A steady rise or fall passes: with 90 and 100 at the ends, a picture fails from 115 on.
        Assert.True(seen.Max() < Math.Max(seen[0], seen[^1]) + 15, string.Join(" ", seen));
    }
}
