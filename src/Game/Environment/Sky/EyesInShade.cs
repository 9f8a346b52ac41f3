using Roadmirth.Game.Vehicle;
using Roadmirth.World;

namespace Roadmirth.Game.Environment;

/// Before a cliff that hides the sun and in tunnels eyes get used to the shade: it shows its colours, and the end of a tunnel shines.
public sealed class EyesInShade : Component
{
    /// Share by which one sees more at most, and how much of that comes or goes in a second.
    const float most = .55f, changes = .8f;
    /// Seconds, and metres.
    const float interval = .2f, reach = 160, high = 2;
    static readonly float[] ahead = [5, 20, 35, 50, 65];
    float sinceLooked = interval, wanted;

    protected override void OnUpdate()
    {
        var air = Game.Stage.Air;
        if ((sinceLooked += Clock.Delta) >= interval && VehicleManager.Instance?.ActiveVehicle?.vc is { } truck)
        {
            sinceLooked = 0;
            bool IsShaded(float metres) => Game.Physics.Ray(truck.Thing.ToWorld(new(0, high, metres)), air.ToSun, reach, out _, Layers.Ground);
            int shaded = IsShaded(0) ? ahead.Count(IsShaded) : 0; // before a tunnel he is still in the sun, and all around would turn pale
            wanted = most * Ease.Smooth(.3f, .8f, shaded / (float)ahead.Length) * Ease.Smooth(.17f, .35f, air.ToSun.Y) * (1 - air.Dark); // a low sun is gold enough
        }
        air.Widened = Game.Stage.IsLoading ? wanted : Approach.Steadily(air.Widened, wanted, Clock.Delta * changes * most);
    }

    /// The air outlives the drive.
    protected override void OnDisabled() => Game.Stage.Air.Widened = 0;
}
