using Roadmirth.Game.Jobs;
using Roadmirth.Game.Navigation;
using Roadmirth.Game.Shell;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Drive;

/// The road around the truck, and below it where the job leads.
public sealed class MapPanel : Layer
{
    const float wide = 296, high = 184, line = 76;

    public MapPanel(NavigatorMap map, RouteDistanceTracker distance)
    {
        var job = new Column(2,
            new Row(12, new Text("", Font.Strong).Fits().Show(static () => Job?.destinationLocationName ?? "", static name => name).Grow(),
                new Text("", Font.Strong.Figures).In(Look.Road).Whole().Show(distance.Metres, static metres => UnitFormatter.FormatDistanceFromKm(metres / 1000f, "0.0"))),
            new Row(12, new Text("", Font.Small).Fits().Dim().Show(static () => Job?.cargoDisplayName ?? "", static name => name).Grow(),
                new Text("", Font.Small.Figures).Whole().Show(static () => Job?.payout ?? 0, static pay => $"${pay}"))).Pad(18, 12).Height(line);
        Add(new Column(map.View.Height(high), job.Poll(static () => Job != null, static (part, now) => part.Visible = now)));
        this.Width(wide).Clip().Looks(Look.Hud);
    }

    static JobRuntimeData? Job => JobRuntimeHandler.Instance is { HasActiveJob: true, ActiveJobData: { } job } ? job : null;
}
