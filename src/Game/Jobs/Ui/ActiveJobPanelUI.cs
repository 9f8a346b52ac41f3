using Roadmirth.Game.Garage;
using Roadmirth.Game.Navigation;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Jobs;

/// The running job in the menu: what it is, and the ways to go on with it or to give it up.
public sealed class ActiveJobPanelUI : Layer
{
    static readonly Font title = new(28, 36, 800, -.02f), way = new(18, 24, 600), figure = new(34, 40, 800, -.02f, true);
    readonly PlayPanelController panel;
    readonly JobMapUIController jobMap;

    public Button? resumeButton { get; private set; }
    public Button? abandonButton { get; private set; }

    public ActiveJobPanelUI(PlayPanelController panel, JobMapUIController jobMap) => (this.panel, this.jobMap) = (panel, jobMap);

    protected override void OnAttached() => JobRuntimeHandler.Instance?.OnJobAbandoned.Listen(this, _ => { Refresh(); panel.RefreshTabs(); });

    public void Refresh()
    {
        Clear();
        jobMap.ResetMap();
        if (JobRuntimeHandler.Instance is not { HasActiveJob: true, ActiveJobData: { } job })
        {
            Add(new Column(8, new Text(J.NoActive, title), new Text(J.NoActiveWhy, Font.Body).Dim().Lines(3)).Pad(28).Looks(Look.Panel));
            return;
        }
        var picture = JobPictures.Of(job.trailerSkinId, job.cargoDetailID, job.activeTrailerID);
        Add(new Column(0,
            picture == null ? null : new Layer(new JobLand(job.destinationLocationID) { IsWhole = true }, new Photo(picture).Pin(56, 40, 56, 4)).Height(210).Looks(Look.Shelf.Round(18)),
            new Text(J.Load(job.cargoDisplayName, job.cargoWeightTons, "F1"), title).Pad(0, 20, 0, 0),
            new Way(job.originLocationName, job.destinationLocationName, way, 12).Pad(0, 6, 0, 0),
            new Row(16, new Text(J.Distance(job), Font.Strong.Figures).Dim().Whole().Grow(),
                new Text(MoneyFormatter.Format(job.payout), figure).Whole()).Pad(0, 14, 0, 20),
            new Row(12,
                abandonButton = new Button(J.Abandon, panel.ShowAbandonJobNotifyPanel).Big().Risk(),
                resumeButton = new Button(J.Resume, ResumeJob, "play").Big().Go().Grow())).Pad(24).Looks(Look.Panel));
        jobMap.ShowRoute(job.originLocationID, job.destinationLocationID);
    }

    void ResumeJob()
    {
        panel.Close();
        GarageManager.StartGame();
    }
}
