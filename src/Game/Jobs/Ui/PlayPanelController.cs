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

    public Tabs Tabs { get; }
    public QuickJobsUI quickJobsUI { get; }
    public ActiveJobPanelUI activeJobPanel { get; }
    public MapView Map { get; }
    public Button jobStartButton { get; }
    public override Node? First => Tabs.Open.Now == activeTab ? activeJobPanel.resumeButton : quickJobsUI.Cards.Children.FirstOrDefault();

    public PlayPanelController(PopupBase question, JobMapRoads? roads, Live<int> money)
    {
        this.question = question;
        Map = new MapView { Eye = .42f, RoadWidth = 3.5f, RouteWidth = 6 }.Looks(new Skin(new Paint()));
        var drawer = new MiniMapRouteDrawer(Map);
        var zoom = new MiniMapZoomPan(Map);
        var map = roads == null ? null : new JobMapUIController(roads.Points, roads.Anchors, drawer, zoom);
        var open = new Live<int>(quickTab);
        (quickJobsUI, activeJobPanel) = (new(this, map), new(this, map));
        jobStartButton = new Button(J.Start, quickJobsUI.OnQuickJobStarted).Big().Go().Height(60);

        Behind = new Dusk();
        Content = new Layer(
            Bars.Top(this, J.Title, Tabs = new Tabs(open, J.ActiveJob, J.QuickJobs), Bars.Money(money, Dollars)),
            quickJobsUI.Width(592).Pin(start: 48, top: 104),
            activeJobPanel.Width(592).Pin(start: 48, top: 104),
            new Layer(new MapSurroundings(Map), Map, new MapNames(Map, drawer).Untouchable(), tray.Pin(start: 16, end: 16, bottom: 16)).Clip().Looks(Look.Panel).Pin(start: 664, top: 104, end: 48, bottom: 68),
            Bars.Keys((Key.Accept, J.KeyStart), (Key.Up, J.KeyChoose), (Key.TabLeft, J.KeyPages), (Key.Back, J.KeyBack)));
        // the ground is painted meanwhile, and appears as a whole
        if (roads != null) Map.Poll(static () => MapSurroundings.Ground.IsCompleted, static (map, isPainted) => (map.Pages, map.ShowsGround) = ([.. WorldMap.Pages], isPainted));
        tray.Add(Tray());
        RefreshTabs();
        open.Watch(this, Show);
    }

    static Words Dollars(int money) => MoneyFormatter.Format(money);

    // ---- Tabs ----

    public void RefreshTabs()
    {
        Tabs.Open.Now = JobRuntimeHandler.Instance is { HasActiveJob: true } ? activeTab : quickTab;
        Show(Tabs.Open.Now);
    }

    public void ShowActiveJob() => Tabs.Open.Now = activeTab;
    public void ShowQuickJobs() => Tabs.Open.Now = quickTab;

    void Show(int tab)
    {
        (activeJobPanel.Visible, quickJobsUI.Visible, tray.Visible) = (tab == activeTab, tab == quickTab, tab == quickTab);
        if (tab == activeTab) activeJobPanel.Refresh();
        else quickJobsUI.Refresh();
    }

    public override void Fit(Vector2 size) => quickJobsUI.Fit(size);
    public override bool Press(Key key) => Tabs.Turn(key) || base.Press(key);

    /// The chosen job and the way on.
    Node Tray()
    {
        var (cargo, truck) = (new Text("", chosen), new Text("", Font.Small).Dim().Lines(2));
        return new Row(16, new Column(cargo, truck).Grow(), jobStartButton).Pad(22, 18, 18, 18).Looks(Look.Tray).Follow(quickJobsUI.currentSelectedJob, (box, job) =>
        {
            box.Visible = job != null;
            if (job == null) return;
            cargo.Words = string.Create(GameHost.Current.Texts.Culture, $"{job.cargoDisplayName} ({job.cargoWeightTons:0.#}t)");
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

    public void ShowAbandonJobNotifyPanel() => question.Says(J.Abandon, J.Keep, isFinal: true)
        .ShowDialogPopup(J.AbandonAsks, J.AbandonWhy.With(JobRuntimeHandler.AbandonPenalty), AbandonJob, () => { });

    void AbandonJob()
    {
        if (JobRuntimeHandler.Instance is { HasActiveJob: true } jobs) jobs.AbandonJob();
        else GameHost.Current.Log.Error("[PlayPanelController] Unable to cancel job, No active job found");
    }
}
