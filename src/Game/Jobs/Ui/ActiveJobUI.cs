using Roadmirth.Game.Navigation;
using Roadmirth.Game.Shell;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Jobs;

/// The strip that reminds the driver of his job: what, where to, how far, for how much. Empty without one. While his GPS leads
/// elsewhere, it names that place.
public sealed class ActiveJobUI : Layer
{
    static readonly Font pay = new(14, 20, 700, 0, true);
    readonly Text cargoNameText = new Text("", Font.Small).Dim(), routeTo = new("", Font.Strong);
    readonly Text distanceText = new Text("", Font.Strong.Figures).In(Look.Road).Whole(), rewardText = new Text("", pay).Whole();
    Words goal, toGo;
    /// Where his GPS leads instead, and how far.
    (Words Place, int Metres)? detour;

    /// With a tracker's text the distance follows the truck.
    public ActiveJobUI(Live<string>? distanceLeft = null)
    {
        Add(new Column(2,
            new Row(12, routeTo.Fits().Grow(), distanceText),
            new Row(12, cargoNameText.Grow(), rewardText)).Pad(18, 14, 18, 16));
        distanceLeft?.Watch(this, left => { if (left != "") Say(left); });
        this.Poll(static () => MapGps.Instance is { Title: { } place } ? (place, (RoadNavigator.Instance?.Metres.Now ?? 0) / 10 * 10) : default((Words, int)?), (_, way) =>
        {
            detour = way;
            Say(toGo);
        });
    }

    void Say(Words left)
    {
        toGo = left;
        (routeTo.Words, distanceText.Words) = detour is var (place, metres) ? (place, WorldScale.Distance(metres)) : (goal, toGo);
    }

    protected override void OnAttached()
    {
        if (JobRuntimeHandler.Instance is not { } jobs) { Hide(); return; }
        jobs.OnJobStarted.Listen(this, DisplayJob);
        jobs.OnJobCompleted.Listen(this, _ => Hide());
        jobs.OnJobAbandoned.Listen(this, _ => Hide());
        if (jobs.HasActiveJob) DisplayJob(jobs.ActiveJobData);
        else Hide();
    }

    public void DisplayJob(JobRuntimeData? job)
    {
        if (job == null) return;
        (goal, cargoNameText.Words) = (job.destinationLocationName, J.Named(job));
        Say(J.Distance(job));
        rewardText.Words = MoneyFormatter.Format(job.payout);
        Visible = true;
    }

    public void Hide() => Visible = false;
}
