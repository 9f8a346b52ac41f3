using Roadmirth.Game.Navigation;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Jobs;

/// The offers to choose from, page by page. The chosen one shows its way on the map and can be started.
public sealed class QuickJobsUI : Layer
{
    const float gap = 8, row = 80 + gap;
    readonly Live<int> jobsPerPage = new(5), totalPages = new(0);
    readonly Live<IReadOnlyList<QuickJobOffer>> shown = new([]);
    readonly JobMapUIController jobMap;
    readonly PlayPanelController panel;
    readonly Text lent = new Text("").Dim();
    bool isRefreshing;

    public Live<int> currentPage { get; } = new(0);
    public Live<int> currentSort { get; } = new((int)JobSortMode.Recommended);
    public Live<QuickJobOffer?> currentSelectedJob { get; } = new(null);
    public Column Cards { get; }
    public Choice sortDropdown { get; }
    public Pager Pages { get; }

    static QuickJobsManager? Offers => GameSessionManager.Instance?.QuickJobsManager;

    public QuickJobsUI(PlayPanelController panel, JobMapUIController jobMap)
    {
        (this.panel, this.jobMap) = (panel, jobMap);
        Add(new Column(8,
            new Row(12, new Column(0, lent, OwnTruck()).Grow(), sortDropdown = new Choice(currentSort, "sort", J.SortModes).Width(220)).Pad(0, 0, 0, 4),
            Cards = new Column(gap).Each(shown, Card).Follow(jobsPerPage, static (cards, rows) => cards.Height(rows * row - gap)), // a short last page leaves the pager where it was
            Pages = new Pager(currentPage, totalPages).Pad(0, 8, 0, 0)));
        currentPage.Watch(this, _ => Refresh());
        currentSort.Watch(this, _ => ResetAndRefresh());
    }

    /// Who has one reads where its jobs are, and who hasn't, what he won't find here.
    static Row OwnTruck()
    {
        bool hasOne = JobPanelUI.CanShowWorldJobs();
        return new(6, new Text(hasOne ? J.OwnTruckPays : J.OwnTruckNeeded, Font.Small).Faint().Fits(), hasOne ? new Sign("right", 14).In(Look.Cream3) : null, hasOne ? new Text(J.Career, Font.Small).Whole() : null);
    }

    Node Card(QuickJobOffer offer)
    {
        var card = new QuickJobItemUI(offer) { Clicked = () => OnJobSelected(offer), Focused = () => OnJobSelected(offer) };
        card.Accepted = () => { if (currentSelectedJob.Now == offer) OnQuickJobStarted(); else OnJobSelected(offer); };
        return card.Follow(currentSelectedJob, (row, now) => row.Chosen = now == offer);
    }

    /// Everything around the rows takes 260. True when the list has to be shown anew.
    public bool Fit(Vector2 size)
    {
        int rows = Math.Max(3, (int)((size.Y - 260) / row));
        if (rows == jobsPerPage.Now) return false;
        (jobsPerPage.Now, currentPage.Now) = (rows, 0);
        return true;
    }

    /// Asks for the offers anew. Nothing is chosen then.
    public void Refresh()
    {
        if (isRefreshing) return;
        isRefreshing = true;
        currentSelectedJob.Now = null;
        jobMap.ResetMap();
        var all = Offers?.GetJobsByFilter((JobSortMode)currentSort.Now) ?? [];
        totalPages.Now = (all.Count + jobsPerPage.Now - 1) / jobsPerPage.Now;
        currentPage.Now = Math.Clamp(currentPage.Now, 0, Math.Max(0, totalPages.Now - 1));
        Pages.Visible = totalPages.Now > 1;
        lent.Words = all.Count switch { 0 => J.NoJobs, 1 => J.OneLentTruck, _ => J.LentTruck.With(all.Count) };
        shown.Now = [.. all.Skip(currentPage.Now * jobsPerPage.Now).Take(jobsPerPage.Now)];
        isRefreshing = false;
    }

    public void ResetAndRefresh()
    {
        currentPage.Now = 0;
        Refresh();
    }

    public void ChooseFirst()
    {
        if (shown.Now is [var first, ..]) OnJobSelected(first);
    }

    public void OnJobSelected(QuickJobOffer offer)
    {
        if (currentSelectedJob.Now == offer) return;
        currentSelectedJob.Now = offer;
        TutorialManager.Instance?.OnActionCompleted(TutorialActionType.SelectJob);
        jobMap.ShowRoute(offer.originLocationID, offer.destinationLocationID);
        GameHost.Current.Log.Info($"Selected job -> {offer.cargoDisplayName}");
    }

    public void OnQuickJobStarted()
    {
        if (currentSelectedJob.Now is { } offer) TryStartQuickJob(offer);
        else GameHost.Current.Log.Error("[QuickJobUI] Cannot start currentJob. QuickJobOffer is NULL!");
    }

    /// The list stays open when the offer is refused, and says why.
    public bool TryStartQuickJob(QuickJobOffer offer)
    {
        if (JobRuntimeHandler.Instance is not { } jobs) { GameHost.Current.Log.Error("[QuickJobsUI] JobRuntimeHandler instance not found! Cannot Start Job"); return false; }
        if (jobs.ObstacleOf(offer) is not JobObstacle.None and var obstacle) { panel.Refuse(obstacle); return false; }
        // a first job and the end of the first steps belong to the same moment
        using var together = SaveSystem.Batch();
        if (!jobs.StartQuickJob(offer)) { panel.Refuse(JobObstacle.NoTruck); return false; }
        TutorialManager.Instance?.OnActionCompleted(TutorialActionType.StartJob);
        panel.Close();
        return true;
    }
}
