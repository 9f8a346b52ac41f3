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
        var toTrailer = new Text("", Font.Label).Whole().Show(static () => ToTrailer, static metres => UnitFormatter.FormatDistanceFromKm(metres / 1000f, metres < 10_000 ? "0.0" : "0"));
        var chip = new Layer(toTrailer).Pad(10, 5).Looks(Look.SmallHud.Round(8)).Untouchable().Pin(top: 8, end: 8);
        chip.Poll(static () => ToTrailer > 0, static (part, leads) => part.Visible = leads);
        Add(new Column(new Layer(map.View, chip).Height(high), new ActiveJobUI(distance.distanceText)));
        this.Width(wide).Clip().Looks(Look.Hud);
        this.Poll(static () => DriverScreen.IsInCab, static (part, inside) => part.Visible = !inside); // the cab has a map of its own
    }

    /// Metres that are left to the trailer where the line leads, in hundreds.
    static int ToTrailer => RoadNavigator.Instance is { Icon: TargetIcon.Trailer, Target.Now: not null, IsAtTrailer: false } map ? (map.Metres.Now + 50) / 100 * 100 : 0;
}
