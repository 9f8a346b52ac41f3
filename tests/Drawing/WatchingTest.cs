namespace Roadmirth.Tests;

/// A picture with lorries, one of which the eye is there for.
public abstract class WatchingTest : DrawingTest
{
    protected const float half = 1.3f;

    protected Thing Lorry(Vector3 colour, Vector3 at, Thing? cab = null)
    {
        var model = new Model { Name = "lorry", Joints = [new("body", default, Vector3.UnitY)], Levels = [new(900, [new(0, Slot.Trim, Box(Vector3.Zero, half, colour))])], Min = new(-half), Max = new(half) };
        return Game.Add(new Thing("Lorry", new ModelView(model) { Whole = cab }) { Position = at });
    }
}
