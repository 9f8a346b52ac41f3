using Roadmirth.Game.Drive;
using Roadmirth.Game.Navigation;
using Roadmirth.Game.Shell;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Jobs;

/// Where the player picks his work: the running job, the offers to drive at once with the country beside them, or the boards
/// for his own truck.
public sealed class PlayPanelController : Screen
{
    const int activeTab = 0, quickTab = 1, careerTab = 2;
    const float trayHeight = 80, width = 568, stripHeight = 172, bottom = 68, gap = 8;
    /// Where the map lies, and in it a way: so much room it has, and so far below the middle it runs, since pins stand above their places.
    sealed record Chart(Anchors Place, float Height, Vector2 Room, float Below, Vector2 View);
    /// High beside the running job, and a strip below the picture of a chosen one.
    static readonly Chart whole = new(Ui.Anchors.Pinned(664, 104, 48, bottom), float.NaN, new(460), 0, default),
        strip = new(Ui.Anchors.Pinned(664, null, 48, bottom + trayHeight + gap), stripHeight, new(500, 96), 16, new(width, stripHeight));
    static readonly Font chosen = new(22, 28, 700);

    readonly PopupBase question;
    readonly Layer tray = new();
    readonly JobPoster poster = new();
    readonly Node quickKeys, activeKeys, careerKeys, chart;
    readonly JobMapUIController jobMap;
    readonly MiniMapZoomPan pan;
    bool hasArrived;

    public Tabs Tabs { get; }
    public QuickJobsUI quickJobsUI { get; }
    public ActiveJobPanelUI activeJobPanel { get; }
    public JobPanelUI Boards { get; }
    public MapView Map { get; }
    public Button jobStartButton { get; }
    public override Node? First => Tabs.Open.Now switch
    {
        activeTab => activeJobPanel.resumeButton,
        quickTab => quickJobsUI.Cards.Children.FirstOrDefault(),
        _ => Boards.listUIPanel.ChosenCard,
    };

    public PlayPanelController(PopupBase question, Live<int> money)
    {
        this.question = question;
        Map = new MapView { Eye = .42f, RoadWidth = 3.5f, RouteWidth = 6 }.Looks(new Skin(new Paint()));
        var drawer = new MiniMapRouteDrawer(Map);
        jobMap = new(drawer, pan = new(Map, TruckLocationSave.OnPlan() ?? default) { minZoom = .32f });
        var open = new Live<int>(quickTab);
        (quickJobsUI, activeJobPanel, Boards) = (new(this, jobMap), new(this, jobMap), new(this));
        Boards.Started.Listen(this, Close);
        jobStartButton = new Button(J.Start, quickJobsUI.OnQuickJobStarted).Big().Go().Height(60);

        Behind = new Layer(new Dusk(), poster);
        Content = new Layer(
            Bars.Top(this, J.Title, Tabs = new Tabs(open, J.ActiveJob, J.QuickJobs, J.Career), Bars.Money(money, MoneyFormatter.Format)),
            quickJobsUI.Width(592).Pin(start: 48, top: 104),
            activeJobPanel.Width(592).Pin(start: 48, top: 104),
            Boards.Pin(start: 48, top: 104, end: 48, bottom: 68),
            chart = new Layer(new MapSurroundings(Map), Map, new MapNames(Map, drawer).Untouchable()).Clip().Looks(Look.Panel),
            tray.Height(trayHeight).Pin(start: 664, end: 48, bottom: bottom),
            quickKeys = Bars.Keys((Key.Accept, J.KeyStart), (Key.Up, J.KeyChoose), (Key.TabLeft, J.KeyPages), (Key.Back, J.KeyBack)),
            careerKeys = Bars.Keys((Key.Accept, J.KeyStart), (Key.Left, J.KeyTown), (Key.Up, J.KeyChoose), (Key.TabLeft, J.KeyPages), (Key.Back, J.KeyBack)),
            activeKeys = Bars.Keys((Key.Accept, T.KeySelect), (Key.Up, T.KeyMove), (Key.TabLeft, J.KeyPages), (Key.Back, J.KeyBack)));
        jobMap.Await(Map);
        tray.Add(Tray());
        Tabs.Open.Now = FirstTab;
        this.Follow(open, static (panel, tab) => panel.Show(tab));
    }

    // ---- Tabs ----

    public void RefreshTabs()
    {
        Tabs.Open.Now = FirstTab;
        Show(Tabs.Open.Now);
    }

    /// Who has a truck earns more with it.
    static int FirstTab => JobRuntimeHandler.Instance is { HasActiveJob: true } ? activeTab : JobPanelUI.CanShowWorldJobs() ? careerTab : quickTab;

    public void ShowActiveJob() => Tabs.Open.Now = activeTab;
    public void ShowQuickJobs() => Tabs.Open.Now = quickTab;
    public void ShowCareer() => Tabs.Open.Now = careerTab;

    void Show(int tab)
    {
        (activeJobPanel.Visible, activeKeys.Visible) = (tab == activeTab, tab == activeTab);
        quickJobsUI.Visible = quickKeys.Visible = tray.Visible = poster.Visible = tab == quickTab;
        var map = tab == quickTab ? strip : whole;
        (pan.focusReferenceSize, pan.View, pan.Below) = (map.Room, map.View, map.Below);
        chart.Placed(map.Place).Height(map.Height);
        (Boards.Visible, careerKeys.Visible, chart.Visible) = (tab == careerTab, tab == careerTab, tab != careerTab);
        if (tab == activeTab) activeJobPanel.Refresh();
        else if (tab == quickTab) quickJobsUI.Refresh();
        else if (hasArrived) Boards.Map.OpenNearest();
        if (hasArrived) ChooseFirst();
    }

    public override void Arrive()
    {
        base.Arrive();
        hasArrived = true;
        if (Tabs.Open.Now == careerTab) Boards.Map.OpenNearest();
        ChooseFirst();
    }

    /// Whoever opens a tab finds the first job chosen, and the map shows it.
    void ChooseFirst()
    {
        if (Tabs.Open.Now == quickTab) quickJobsUI.ChooseFirst();
        Canvas!.Focus = First;
    }

    public override void Fit(Vector2 size) { if (quickJobsUI.Fit(size)) Show(Tabs.Open.Now); }
    public override bool Press(Key key) => Tabs.Turn(key) || Boards.Visible && Boards.Press(key) || base.Press(key);

    /// The chosen job and the way on.
    Node Tray()
    {
        var (cargo, truck, hour, look) = (new Text("", chosen), new Text("", Font.Small).Dim().Fits(), new Text("", Font.Small.Figures).In(Look.Road).Fits(), new Skin(Look.Tray.Rest with { Fill = JobPoster.Card }));
        return new Row(16, new Column(cargo, truck, hour).Grow(), jobStartButton).Pad(22, 18, 18, 18).Looks(look).Follow(quickJobsUI.currentSelectedJob, (box, job) =>
        {
            box.Visible = job != null;
            if (job == null) return;
            poster.Show(job, job.trailerID, job.truckID);
            cargo.Words = J.Load(job.cargoDisplayName, job.cargoWeightTons);
            var begins = StartHour.Of(job);
            (hour.Words, hour.Visible) = (begins, begins != default);
            jobStartButton.Enabled = JobRuntimeHandler.Instance is not { HasActiveJob: true };
            (truck.Words, truck.Ink) = jobStartButton.Enabled ? (J.YourLentTruck.With(Engine.Content.Get<Simulation.TruckData>(job.truckID)?.Name ?? job.truckID), Look.Cream2) : (J.Running, Look.Road);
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
