/*
 * Shows the jobs of one board and lets the player pick and start one. OpenForLocation or
 * OpenForRegion sets whose board it is, then Read fetches the jobs, sorts them and hands them to
 * listUIPanel. The list answers through OnJobSelected, which keeps currentSelectedJob, the start
 * button and the texts below in step with the chosen card. Button and cards both start through
 * OnJobStarted and TryStartJob, which checks again before the job leaves the board.
 */
using Roadmirth.Game.Garage;
using Roadmirth.Game.Navigation;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Jobs;

/// The board of one location or of a town: its jobs for the player's own truck under the country's map, with all towns to choose
/// from.
public sealed class JobPanelUI : Layer
{
    static readonly Font place = new(24, 32, 800, -.01f);
    readonly Text name = new Text("", place).Fits(), count = new Text("", Font.Body).Dim(), truck = new Text("", Font.Strong).Fits(), pulls = new Text("", Font.Small).Dim();
    readonly Row tools;
    readonly Node footer;

    List<JobInstance> originalJobs = [];
    JobSortMode currentSort => (JobSortMode)sort.Now;
    /// <summary>
    /// The chosen entry's number is cast straight to JobSortMode, so the entries of J.SortModes
    /// have to match the enum's values.
    /// </summary>
    readonly Live<int> sort = new((int)JobSortMode.Recommended);

    public string currentLocationID { get; private set; } = "";
    /// A town of the map; "" for a location.
    public Live<string> currentRegionID { get; } = new("");
    /// Towns where a special job waits.
    public IReadOnlyList<string> Special { get; private set; } = [];
    public JobInstance? currentSelectedJob { get; private set; }
    /// A started job leads from the menu onto the road. Else he is there already.
    public bool loadScene { get; }
    public PlayPanelController? playPanelController { get; }
    public CountryMap Map { get; }
    public JobListUI listUIPanel { get; }
    public Choice sortDropdown { get; }
    public Button jobStartButton { get; }
    public Node truckNeededView { get; }
    public Node noJobsAvailableView { get; }
    /// The job is taken.
    public Signal Started { get; } = new();

    static WorldJobsManager? Boards => GameSessionManager.Instance?.WorldJobsManager;

    public JobPanelUI(PlayPanelController? playPanelController)
    {
        (this.playPanelController, loadScene) = (playPanelController, playPanelController != null);
        // Map gets the panel while the rest of it is still null, so its constructor mustn't reach
        // for the list or the buttons. The list comes next because it needs Map.Routes.
        Map = new(this);
        listUIPanel = new(Map.Routes, OnJobStarted);
        jobStartButton = new Button(J.Start, OnJobStarted).Big().Go().Width(300);
        sortDropdown = new Choice(sort, "sort", J.SortModes).Width(220);
        // The handler ignores the third value. It is polled so that the distance is asked for
        // again once the roads are loaded, even if the same job stays chosen.
        var away = new Text("", Font.Small).Dim().Poll(() => (currentSelectedJob?.originLocationID, currentSelectedJob?.jobDifficulty, JobMapRoads.Whole.IsCompletedSuccessfully), (text, now) =>
        {
            float? metres = Map.Ways.To(now.originLocationID, now.jobDifficulty ?? default);
            (text.Visible, text.Words) = (metres != null, J.ToTrailer.With(WorldScale.Distance(metres ?? 0)));
        });
        // Shows only while pulls is hidden and the chosen card still has time left; an expired
        // card's Left is null.
        var ends = new Text("", Font.Small.Figures).In(Look.Road).Fits().Poll(() => pulls.Visible ? null : listUIPanel.ChosenCard?.Left,
            static (text, left) => (text.Visible, text.Words) = (left != null, J.Ends.With(left ?? "")));
        footer = new Row(12, new Column(truck, pulls, ends, away).Grow(), jobStartButton).Pad(14, 0, 0, 0).Height(80);
        // List, footer and both notices lie in one layer of 256 units, so UpdateAvailabilityView
        // must show just what fits the state. The spacer takes the grid's first column and leaves
        // the second to the footer.
        Add(new Column(14,
            Map.Grow(),
            new Row(12, new Column(0, name, count).Grow(), tools = new Row(16, listUIPanel.Pages, sortDropdown)).Height(48),
            new Layer(
                listUIPanel.Pin(start: 0, top: 0, end: 0),
                new Grid(8, 2, new Spacer(), footer).Pin(start: 0, end: 0, bottom: 0),
                truckNeededView = Notice("truck", J.TruckNeeded, J.TruckNeededWhy, loadScene ? new Button(J.QuickJobs, () => playPanelController!.ShowQuickJobs()).Big() : null),
                noJobsAvailableView = Notice("clock", J.BoardEmpty, J.TownEmptyWhy, null)).Height(256)));
        sort.Watch(this, OnSortChanged);
    }

    static Node Notice(string icon, Words title, Words why, Node? way) => new Row(20, new Layer(new Sign(icon, 32).Pin()).Size(64, 64).Looks(Look.NoticeSign),
        new Column(4, new Text(title, Font.Head).Fits(), new Text(why, Font.Body).Dim().Lines(3)).Grow(), way).Pad(28).Looks(Look.Panel).Pin(start: 0, top: 0, end: 0);

    // ---- Opening ----

    public void OpenForLocation()
    {
        if (JobsManager.Instance is not { } jobs) { Log.Error("[JobPanelUI] JobsManager.Instance is null."); return; }
        (currentRegionID.Now, currentLocationID) = ("", jobs.currentLocationID ?? "");
        var yard = LocationDatabase.Instance?.GetByID(currentLocationID);
        name.Words = yard?.regionName ?? "";
        FillTowns(but: yard?.regionID); // or his yard's own board would be made anew
        Read();
    }

    public void OpenForRegion(string regionID)
    {
        if (JobsManager.Instance is not { } jobs) { Log.Error("[JobPanelUI] JobsManager.Instance is null."); return; }
        (currentRegionID.Now, currentLocationID, name.Words) = (regionID, "", regionID);
        jobs.SelectRegionAndOpenBoard(regionID);
        Read();
    }

    /// The map shows where special jobs wait, so they have to hang there before he opens a town.
    internal void FillTowns(string? but)
    {
        if (JobsManager.Instance is not { } jobs || !CanShowWorldJobs()) return;
        foreach (string town in Map.Towns) if (town != but) jobs.SetRegionBoardData(town);
    }

    /// What hangs there now.
    internal void Read()
    {
        // Without a truck there are no jobs at all. A town, when set, goes before the location,
        // and a missing manager or board gives an empty list.
        originalJobs = (CanShowWorldJobs() ? currentRegionID.Now is { Length: > 0 } town ? Boards?.GetJobsForRegion(town) : Boards?.GetJobsForLocation(currentLocationID) : null) ?? [];
        JobListUI.RemoveExpired(originalJobs);
        Special = CanShowWorldJobs() ? [.. Map.Towns.Where(static town => Boards?.GetJobsForRegion(town).Exists(static job => job.isSpecialJob) == true)] : [];
        ApplySorting();
        listUIPanel.ChooseFirst();
    }

    /// <summary>
    /// ?? binds more loosely than &gt;, so the owned trucks are counted only when there is no
    /// garage manager; without a database too, null &gt; 0 gives false.
    /// </summary>
    public static bool CanShowWorldJobs() => TruckGarageManager.Instance?.HasAnyTruck() ?? GarageDatabase.Instance?.GetData().ownedTrucks.Count > 0;

    public bool HasJobsToShow() => originalJobs.Count > 0;

    /// One of three: jobs, none, or no truck to drive them with.
    public void UpdateAvailabilityView()
    {
        bool hasTruck = CanShowWorldJobs(), hasJobs = hasTruck && HasJobsToShow();
        listUIPanel.Visible = tools.Visible = footer.Visible = hasJobs;
        (truckNeededView.Visible, noJobsAvailableView.Visible) = (!hasTruck, hasTruck && !hasJobs);
        count.Words = !hasJobs ? J.OwnTruckPays : originalJobs.Count == 1 ? J.OneOwnJob : J.OwnJobs.With(originalJobs.Count);
        truck.Words = GameSessionManager.Instance?.ActiveTruck?.ShownName ?? "";
    }

    // ---- Choosing ----

    void OnSortChanged(int mode)
    {
        if (!HasJobsToShow()) return;
        ApplySorting();
        listUIPanel.ChooseFirst();
    }

    /// <summary>
    /// Populate clears the choice, so callers that want a job chosen call ChooseFirst next. Only
    /// Recommended is reordered by NearFirst; the other modes keep the order of GetJobsByFilter.
    /// </summary>
    public void ApplySorting()
    {
        var jobs = Boards?.GetJobsByFilter(originalJobs, currentSort) ?? [];
        listUIPanel.Populate(currentSort == JobSortMode.Recommended ? Map.Ways.NearFirst(jobs) : jobs, OnJobSelected);
        UpdateAvailabilityView();
    }

    /// <summary>
    /// Called by the list at each choice, and with null at each refresh; null turns the start
    /// button off.
    /// </summary>
    void OnJobSelected(JobInstance? job)
    {
        currentSelectedJob = job;
        bool isFree = JobRuntimeHandler.Instance is not { HasActiveJob: true }; // who has a job may read what else there is
        jobStartButton.Enabled = isFree && CanStartJobWithActiveTruck(job);
        var tows = JobTruckCompatibilityUtility.CheckActivePlayerTruck(job?.cargoWeightTons ?? 0);
        (pulls.Words, pulls.Ink) = !isFree ? (J.Running, Look.Road) : !tows.isCompatible ? (J.OverLimit.With(J.Weights(tows)), Look.Bad) : tows.hasKnownLimit ? (J.PullsUpTo.With(tows.maxTowWeightTons), Look.Cream2) : (default(Words), Look.Cream2);
        // A timed job that the truck can pull hides this line, and ends shows the countdown in its
        // place.
        pulls.Visible = !isFree || !tows.isCompatible || job is not { showCountdown: true }; // there is room for one of the two
    }

    /// <summary>
    /// An unknown limit doesn't stop the player; only a known one that the load exceeds does.
    /// </summary>
    public static bool CanStartJobWithActiveTruck(JobInstance? job) =>
        job != null && JobTruckCompatibilityUtility.CheckActivePlayerTruck(job.cargoWeightTons) is { hasKnownLimit: false } or { isCompatible: true };

    /// Up and down go through the jobs in their order, left and right through the towns.
    public bool Press(Key key)
    {
        if (Canvas?.Focus is not (null or JobItemUI or WorldJobLocationPin)) return false;
        if (key is Key.Up or Key.Down)
        {
            if (listUIPanel.Step(key == Key.Up ? -1 : 1)) return true;
            // Up on the first job goes on to the sorting with a gamepad only. Down at the last job
            // isn't used up here.
            if (key == Key.Down || Canvas is not { Focus: JobItemUI, Device.Now: Device.Gamepad } canvas) return false;
            canvas.Focus = sortDropdown; // a keyboard has Tab for it
            return true;
        }
        if (key is not (Key.Left or Key.Right)) return false;
        Map.Turn(key == Key.Left ? -1 : 1);
        return true;
    }

    // ---- Starting ----

    public void OnJobStarted()
    {
        if (currentSelectedJob is { } job) TryStartJob(job);
        else Log.Error("[JobUIPanel] Cannot start currentJob. JobInstance is NULL!");
    }

    /// True when he has the job now, and nobody can take it again.
    public bool TryStartJob(JobInstance job)
    {
        // A card calls OnJobStarted without asking whether jobStartButton is enabled, so this
        // check is what keeps an accepted card from starting a load that is too heavy.
        if (!CanStartJobWithActiveTruck(job)) { Log.Warn("[JobPanelUI] Cannot start job because the active truck is over the tow limit."); return false; }
        if (JobRuntimeHandler.Instance is not { } jobs) { Log.Error("[JobPanelUI] JobRuntimeHandler instance not found! Cannot Start Job"); return false; }
        // Only the menu has a panel to tell of it; on the road the call just returns false.
        if (jobs.HasActiveJob) { playPanelController?.ShowActiveJobNotifyPanel(); return false; }
        using (SaveSystem.Batch())
        {
            // A refusal leaves before the board changes. Otherwise the job is taken off its board
            // before SaveToDisk, so that the save doesn't hold it as both taken and on offer.
            if (!jobs.StartWorldJob(job)) return false;
            Boards?.RemoveJobFromBoard(job.originLocationID, job.jobID);
            SaveSystem.SaveToDisk();
        }
        if (!jobs.HasActiveJob) { Read(); return false; } // it couldn't be set up, and has ended
        Started.Send();
        if (loadScene) GarageManager.StartGame();
        return true;
    }

    static Log Log => GameHost.Current.Log;
}
