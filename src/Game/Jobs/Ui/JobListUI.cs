using Roadmirth.Game.Navigation;

namespace Roadmirth.Game.Jobs;

/// The jobs of a board, page by page. The chosen one shows its way on the map.
public sealed class JobListUI : Layer
{
    readonly Live<IReadOnlyList<JobInstance>> shown = new([]);
    readonly JobMapUIController jobMap;
    readonly Action start;
    List<JobInstance> jobs = [];
    Action<JobInstance?> onSelected = static _ => { };
    bool isRefreshing;

    public int jobsPerPage { get; init; } = 5;
    public Live<int> currentPage { get; } = new(0);
    public Live<int> totalPages { get; } = new(0);
    public Live<JobInstance?> currentSelectedJob { get; } = new(null);
    public Grid Cards { get; }
    public Pager Pages { get; }

    public JobListUI(JobMapUIController jobMap, Action start)
    {
        (this.jobMap, this.start) = (jobMap, start);
        Add(Cards = new Grid(8, 2).Each(shown, Card));
        Pages = new(currentPage, totalPages);
        currentPage.Watch(this, _ => Refresh());
    }

    Node Card(JobInstance job)
    {
        var card = new JobItemUI(job) { Clicked = () => OnJobSelected(job), Focused = () => OnJobSelected(job) };
        card.Accepted = () => { if (currentSelectedJob.Now == job) start(); else OnJobSelected(job); };
        if (job.showCountdown) card.OnExpired.Listen(this, HandleJobExpired);
        return card.Follow(currentSelectedJob, (row, now) => row.Chosen = now == job);
    }

    /// The list itself, not a copy: what expires leaves it.
    public void Populate(List<JobInstance> jobs, Action<JobInstance?> onSelect)
    {
        (this.jobs, onSelected) = (jobs, onSelect);
        ResetAndRefresh();
    }

    public void ResetAndRefresh()
    {
        currentPage.Now = 0;
        Refresh();
    }

    /// Nothing is chosen then.
    public void Refresh()
    {
        if (isRefreshing) return;
        isRefreshing = true;
        Select(null);
        totalPages.Now = (jobs.Count + jobsPerPage - 1) / jobsPerPage;
        currentPage.Now = Math.Clamp(currentPage.Now, 0, Math.Max(0, totalPages.Now - 1));
        Pages.Visible = totalPages.Now > 1;
        var page = jobs.Skip(currentPage.Now * jobsPerPage).Take(jobsPerPage).ToArray();
        int rows = (page.Length + 1) / 2;
        shown.Now = [.. page.Select((_, place) => page[place % 2 * rows + place / 2])]; // down the first column, then the second: so the arrows go
        isRefreshing = false;
    }

    // ---- Choosing ----

    public void OnJobSelected(JobInstance job)
    {
        if (currentSelectedJob.Now == job) return;
        Select(job);
        jobMap.ShowRoute(job.originLocationID, job.destinationLocationID);
        GameHost.Current.Log.Info($"Selected job -> {job.cargoDisplayName}");
    }

    void Select(JobInstance? job)
    {
        if (job == null) jobMap.ClearRoute(false);
        currentSelectedJob.Now = job;
        onSelected(job);
    }

    /// Of those that his truck can pull, if there is any.
    public void ChooseFirst() => Choose(Math.Max(0, jobs.FindIndex(JobPanelUI.CanStartJobWithActiveTruck)));

    /// The next one, or the one before, also on another page. False where the list ends.
    public bool Step(int by) => Choose(currentSelectedJob.Now is { } job ? jobs.IndexOf(job) + by : currentPage.Now * jobsPerPage);

    bool Choose(int index)
    {
        if (index < 0 || index >= jobs.Count) return false;
        currentPage.Now = index / jobsPerPage;
        OnJobSelected(jobs[index]);
        Canvas?.Focus = ChosenCard;
        return true;
    }

    public JobItemUI? ChosenCard => Cards.Children.OfType<JobItemUI>().FirstOrDefault(card => card.job == currentSelectedJob.Now);

    // ---- Time ----

    /// Nobody can take them now. None is chosen afterwards: Enter never starts a job that the player hasn't read.
    void HandleJobExpired()
    {
        if (isRefreshing) return;
        RemoveExpired(jobs);
        Refresh();
    }

    internal static void RemoveExpired(List<JobInstance> jobs)
    {
        long now = QuickJobCooldownManager.GetUnixTime();
        jobs.RemoveAll(job => job.showCountdown && job.expiryUnix <= now);
    }
}
