using Roadmirth.Game.Jobs;
using Roadmirth.Game.Navigation;
using Roadmirth.Game.Shell;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Drive;

/// The road around the truck, and below it where the job leads.
public sealed class MapPanel : Layer
{
    const float wide = 296, high = 184;
    static readonly Font limit = new(16, 20, 800, 0, true);
    static readonly Skin chip = Look.SmallHud.Round(10);

    public MapPanel(NavigatorMap map, RouteDistanceTracker distance)
    {
        var (trailer, place) = (new Sign("trailer", 18), new Sign("flag", 18));
        var toGo = new Row(6, trailer, place, new Text("", Font.Label).Whole().Show(static () => ToGo, static metres => WorldScale.Distance(metres)));
        toGo.Pad(10, 5).Looks(chip).Untouchable().Pin(start: 8, bottom: 8).Poll(static () => ToGo > 0, static (part, leads) => part.Visible = leads);
        toGo.Poll(static () => IsTrailer, (_, isTrailer) => (trailer.Visible, place.Visible) = (isTrailer, !isTrailer));
        var sign = new LimitSign(38, limit).Pin(end: 8, top: 8);
        map.View.Signs = [toGo, sign];
        Add(new Column(
            new TurnAhead(24, Look.Cream, Look.Road, speaks: true).Pad(14, 8).Untouchable(), // above the map, which shows that very turn
            new Layer(new MapSurroundings(map.View), map.View, toGo, sign).Height(high),
            new ActiveJobUI(distance.distanceText)));
        this.Width(wide).Clip().Looks(Look.Hud);
        this.Poll(static () => DriverScreen.IsInCab, static (part, inside) => part.Visible = !inside); // the cab has a map of its own
    }

    static bool IsTrailer => RoadNavigator.Instance is { Icon: TargetIcon.Trailer };
    /// Metres that are left to the trailer, or to the place of his own choice, where the line leads; in tens. A job says it itself.
    static int ToGo => RoadNavigator.Instance is { Target.Now: not null, IsAtTrailer: false, IsInTrailersYard: false } map && (IsTrailer || MapGps.Instance is { IsSet: true } && JobRuntimeHandler.Instance is not { HasActiveJob: true }) ? (map.Metres.Now + 5) / 10 * 10 : 0;
}
