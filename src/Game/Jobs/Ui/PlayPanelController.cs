using Roadmirth.Game.Drive;
using Roadmirth.Game.Garage;
using Roadmirth.Game.Navigation;
using Roadmirth.Game.Shell;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Game.Jobs;

/// Where the player picks his work: the running job, or the offers to drive at once, with the country beside them.
public sealed class PlayPanelController : Screen
{
    const int activeTab = 0, quickTab = 1;
    static readonly Font chosen = new(22, 28, 700);

    readonly PopupBase question;
    readonly Layer tray = new();
    readonly Node quickKeys, activeKeys;
    readonly JobMapUIController jobMap;
    bool hasArrived;

    public Tabs Tabs { get; }
    public QuickJobsUI quickJobsUI { get; }
    public ActiveJobPanelUI activeJobPanel { get; }
    public MapView Map { get; }
    public Button jobStartButton { get; }
    public override Node? First => Tabs.Open.Now == activeTab ? activeJobPanel.resumeButton : quickJobsUI.Cards.Children.FirstOrDefault();

    public PlayPanelController(PopupBase question, Live<int> money)
    {
        this.question = question;
        Map = new MapView { Eye = .42f, RoadWidth = 3.5f, RouteWidth = 6 }.Looks(new Skin(new Paint()));
        var drawer = new MiniMapRouteDrawer(Map);
        jobMap = new(drawer, new MiniMapZoomPan(Map, Home));
        var open = new Live<int>(quickTab);
        (quickJobsUI, activeJobPanel) = (new(this, jobMap), new(this, jobMap));
        jobStartButton = new Button(J.Start, quickJobsUI.OnQuickJobStarted).Big().Go().Height(60);

        Behind = new Dusk();
        Content = new Layer(
            Bars.Top(this, J.Title, Tabs = new Tabs(open, J.ActiveJob, J.QuickJobs), Bars.Money(money, MoneyFormatter.Format)),
            quickJobsUI.Width(592).Pin(start: 48, top: 104),
            activeJobPanel.Width(592).Pin(start: 48, top: 104),
            new Layer(new MapSurroundings(Map), Map, new MapNames(Map, drawer).Untouchable(), tray.Pin(start: 16, end: 16, bottom: 16)).Clip().Looks(Look.Panel).Pin(start: 664, top: 104, end: 48, bottom: 68),
            quickKeys = Bars.Keys((Key.Accept, J.KeyStart), (Key.Up, J.KeyChoose), (Key.TabLeft, J.KeyPages), (Key.Back, J.KeyBack)),
            activeKeys = Bars.Keys((Key.Accept, T.KeySelect), (Key.Up, T.KeyMove), (Key.TabLeft, J.KeyPages), (Key.Back, J.KeyBack)));
        // roads and ground are worked out meanwhile: the list is there at once
        Map.Poll(static () => JobMapRoads.Whole.IsCompletedSuccessfully, (map, isThere) =>
        {
            if (!isThere) return;
            map.Pages = WorldMap.Pages;
            jobMap.Learn(JobMapRoads.Whole.Result.Points, JobMapRoads.Whole.Result.Anchors);
        });
        Map.Poll(static () => MapSurroundings.Ground.IsCompletedSuccessfully, static (map, isPainted) => map.ShowsGround = isPainted);
        tray.Add(Tray());
        Tabs.Open.Now = RunningJobTab;
        this.Follow(open, static (panel, tab) => panel.Show(tab));
    }

    /// The map begins where the player's truck stands.
    static Vector2 Home => TruckLocationSave.TryGetTruckRegion(GarageDatabase.Instance?.GetData().activeTruckId ?? "", out string region, out _)
        && RegionRecord.All.FirstOrDefault(one => one.Id == region) is { } its ? its.Placement.WorldPosition.At.Plan() : default;

    // ---- Tabs ----

    public void RefreshTabs()
    {
        Tabs.Open.Now = RunningJobTab;
        Show(Tabs.Open.Now);
    }

    static int RunningJobTab => JobRuntimeHandler.Instance is { HasActiveJob: true } ? activeTab : quickTab;

    public void ShowActiveJob() => Tabs.Open.Now = activeTab;
    public void ShowQuickJobs() => Tabs.Open.Now = quickTab;

    void Show(int tab)
    {
        (activeJobPanel.Visible, activeKeys.Visible) = (tab == activeTab, tab == activeTab);
        (quickJobsUI.Visible, quickKeys.Visible, tray.Visible) = (tab == quickTab, tab == quickTab, tab == quickTab);
        if (tab == activeTab) activeJobPanel.Refresh();
        else quickJobsUI.Refresh();
        if (hasArrived) ChooseFirst();
    }

    public override void Arrive()
    {
        base.Arrive();
        hasArrived = true;
        ChooseFirst();
    }

    /// Whoever opens a tab finds the first job chosen, and the map shows it.
    void ChooseFirst()
    {
        if (Tabs.Open.Now == quickTab) quickJobsUI.ChooseFirst();
        Canvas!.Focus = First;
    }

    public override void Fit(Vector2 size) { if (quickJobsUI.Fit(size)) Show(Tabs.Open.Now); }
    public override bool Press(Key key) => Tabs.Turn(key) || base.Press(key);

    /// The chosen job and the way on.
    Node Tray()
    {
        var (cargo, truck) = (new Text("", chosen), new Text("", Font.Small).Dim().Lines(2));
        return new Row(16, new Column(cargo, truck).Grow(), jobStartButton).Pad(22, 18, 18, 18).Looks(Look.Tray).Follow(quickJobsUI.currentSelectedJob, (box, job) =>
        {
            box.Visible = job != null;
            if (job == null) return;
            cargo.Words = J.Load(job.cargoDisplayName, job.cargoWeightTons);
            truck.Words = J.YourTruck.With(Engine.Content.Get<Simulation.TruckData>(job.truckID)?.Name ?? job.truckID);
        });
    }

    // ---- Notices ----

    public void Refuse(JobObstacle why)
    {
        if (why == JobObstacle.JobRunning) ShowActiveJobNotifyPanel();
        else question.Says(J.Ok, J.Ok).ShowDialogPopup(J.NoTruck, default, () => { });
    }

    public void ShowActiveJobNotifyPanel() => question.Says(J.Ok, J.Ok).ShowDialogPopup(J.Running, J.RunningWhy, ShowActiveJob);

    public void ShowAbandonJobNotifyPanel() => AbandonQuestion.Ask(question, AbandonJob);

    void AbandonJob()
    {
        if (JobRuntimeHandler.Instance is { HasActiveJob: true } jobs) jobs.AbandonJob();
        else GameHost.Current.Log.Error("[PlayPanelController] Unable to cancel job, No active job found");
    }
}
