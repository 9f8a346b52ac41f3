using Roadmirth.Game.Jobs;
using Roadmirth.Game.Navigation;
using Roadmirth.Game.Shell;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Drive;

/// The road around the truck, and below it where the job leads.
public sealed class MapPanel : Layer
{
    const float wide = 296, high = 184;

    public MapPanel(NavigatorMap map, RouteDistanceTracker distance)
    {
        Add(new Column(new Layer(map.View).Height(high), new ActiveJobUI(distance.distanceText)));
        this.Width(wide).Clip().Looks(Look.Hud);
    }
}
