using Roadmirth.Game.Jobs;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Drive;

/// Who has to drive past his bay sees on the ground how far.
public sealed class HaltMark : Component
{
    const float above = .08f, over = 2; // metres; the yard's lane lies on its ground like a carpet
    HaltLine? shown;
    Thing? Mark { get => field.IfAlive; set; }

    protected override void OnUpdate()
    {
        if (RoadNavigator.Instance is not { WorldRoot: { } world } map) return;
        if (map.HaltsPast != shown)
        {
            Mark?.Destroy();
            (shown, Mark) = (map.HaltsPast, null);
            if (shown is not { } line) return;
            world.Add(Mark = JobMarkers.Halt());
            (Mark.Position, Mark.Rotation) = (line.Nose + Vector3.UnitY * above, Turns.Of(0, line.Heading * 180 / MathF.PI));
        }
        Mark?.Active = map.HaltsIn > -over;
    }
}
