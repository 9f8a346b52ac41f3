using Roadmirth.Game.Companions;
using Roadmirth.Game.Jobs;
using Roadmirth.Game.Monetization;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Garage;

/// What lies over the garage: who the player is, what he has, and the ways from here. One yellow button leads to the road: in
/// his own truck, or to the jobs that earn him one.
public sealed class GarageScreen : Screen
{
    static readonly Font drive = new(28, 32, 800, .03f), place = new(14, 20, 600), figure = new(14, 20, 700);
    static readonly Skin line = new(new Paint { Fill = Look.Line });
    readonly Action quit;
    readonly Text truck = new Text("", Font.Head).OnWorld(), garage = new Text("", place).OnWorld();
    readonly Row figures;
    readonly Column about, rest, banners;
    readonly Sign cargo;
    readonly Node keysOutside, keysInside, waiting, broken;
    readonly Text jobTruck = new Text("", Font.Small).Dim();
    readonly ActiveJobUI jobStrip = new();

    public Button Drive { get; }
    public Node Jobs { get; }
    /// By truck, possessions, goals.
    public Column Ways { get; }
    public GarageWay Trucks { get; }
    public GarageWay Inside { get; }
    public GarageWay Customize { get; }
    public GarageWay Garages { get; }
    public GarageWay Properties { get; }
    public GarageWay Pets { get; }
    public GarageWay Quests { get; }
    public Node Store { get; }
    public Node Settings { get; }
    public Node FirstTruckHint { get; }
    public Text Repair { get; }
    public override Node First => Drive.Visible ? Drive : Jobs;

    public GarageScreen(ProfileHeader profile, Action drives, Action jobs, Action looksInside, Action settings, Action quit)
    {
        (this.quit, ShowsWorld, IsAwaited) = (quit, true, true);
        Behind = new Layer(
            new Shade(new(0x121114, .55f), new(0x121114, 0)).Height(110).Pin(start: 0, top: 0, end: 0),
            new Shade(new(0x121114, 0), new(0x121114, .72f)).Height(190).Pin(start: 0, end: 0, bottom: 0));
        Content = new Layer(
            profile.Who.Pin(start: 40, top: 20),
            new Row(16,
                profile.Money,
                Store = new Button(Words.Of("menu.store"), ShopManager.OpenStore, "store").Ghost().ShinesFor(UIShineSignalBus.Sale),
                Settings = new Button(settings, "settings").Ghost()).Pin(end: 48, top: 28),
            new Column(12, Ways = new Column(
                Trucks = Way("truck", G.Trucks, DealerScreen.Key),
                Inside = new GarageWay("seat", G.Inside, looksInside), rest = new Column(Customize = Way("paint", C.Title, CustomizationScreen.Key), Line(),
                Garages = Way("garage", G.Garages, GarageListPanel.Key), Properties = Way("property", P.Title, PropertyListPanel.Key),
                Pets = Way("paw", CompanionText.Pets, CompanionMenuUI.Key), Line(), Quests = Monetization.QuestScreen.NewWay())).Pad(8).Looks(Look.Hud),
                banners = new Column(GarageBanners.New())).Width(256).Pin(start: 48, top: 104),
            about = new Column(2, truck, garage, figures = new Row(22).Pad(0, 6, 0, 6), broken = new Row(10, new Sign("wrench", 18).In(Look.Bad), Repair = new Text("", Font.Strong).Fits()).Pad(18, 0).Height(40).Looks(Look.Ghost.Round(14)),
                FirstTruckHint = new Row(12, new Sign("tag").In(Look.Road), new Text(G.CanAfford, Font.Strong).Fits(), new Sign("right", 20).In(Look.Cream2))
                    { Clicked = static () => GarageUIHandler.Instance?.OpenUI(DealerScreen.Key), Visible = false }.Pad(18, 0).Height(48).Looks(Look.Ghost.Round(16))).Aligned(Align.Center).Pin(bottom: 54),
            new Column(12,
                waiting = new Column(new Layer(jobTruck.Fits()).Pad(18, 14, 18, 0), jobStrip).Looks(Look.Hud),
                Drive = new Button(T.Drive, drives, "road").Big().Go().Letters(GarageScreen.drive, iconSize: 32).Ends(new Sign("right")).Height(88),
                Jobs = new Row(14, cargo = new Sign("cargo", 28), new Text(Words.Of("menu.jobs"), new(20, 24, 800, .03f)).Fits().Grow()) { Clicked = jobs }
                    .Pad(28, 0).Height(72).Looks(Look.Ghost.Round(16)))
                .Width(280).Pin(end: 48, bottom: 72),
            keysOutside = new Row(22, Bars.Hints(null, (Key.Accept, T.KeySelect), (Key.Up, T.KeyMove)), Bars.Hint(Key.Back, static () => TutorialManager.Instance is { IsShown: true } ? T.KeyBack : T.KeyQuit)).Height(28).Pin(start: 48, bottom: 20),
            keysInside = Bars.Keys((Key.Accept, T.KeySelect), (Key.Up, T.KeyMove), (Key.Back, G.Outside)));
        Pets.Visible = CompanionManager.All.Count > 0;
        Pets.Poll(static () => (long)GameHost.Current.Clock.RealNow, static (pets, _) => pets.Waits = CompanionManager.IsAnyNameless);
        ShowView(GarageViewMode.Exterior);
    }

    static GarageWay Way(string icon, Words says, string panel) => new(icon, says, () => GarageUIHandler.Instance?.OpenUI(panel));
    static Node Line() => new Layer(new Layer().Height(1).Looks(line)).Pad(18, 4);

    /// Its own words would shine through a list that opens over it. Afterwards keys speak to the way that he took.
    public void MakeRoomFor(Screen other)
    {
        var way = Canvas?.Focus ?? Canvas?.Hot;
        this.Animate(.15f, t => Alpha = 1 - t);
        other.OnceClosed(() =>
        {
            this.Still().Alpha = 1; // nothing faded can take the focus
            if (Canvas is { Focus: null } canvas && canvas.Top == this && way is { Reachable: true }) canvas.Focus = way;
            this.Animate(.15f, t => Alpha = t);
        });
    }

    /// He can buy his first truck now, or not yet.
    public void ShowHint(bool isInReach) => (FirstTruckHint.Visible, garage.Visible, Trucks.Waits) = (isInReach, !isInReach, isInReach);

    public void ShowTruck(TruckData? shown, string standsIn)
    {
        (truck.Words, garage.Words) = shown != null ? (shown.ShownName, standsIn) : (G.FirstTruck.With(CoveredTruck.Truck.ShownName), G.FirstTruckWhy);
        figures.Clear();
        if (shown != null && CustomizationRecords.EngineOf(shown) is { } engine)
            foreach (var words in new[] { Words.Of("garage.power").With(engine.powerHP), Words.Of("garage.torque").With(engine.torqueNm), Words.Of("garage.pulls").With(shown.maxTowWeightTons) })
                figures.Add(new Text(words, figure).OnWorld().In(Look.Cream2));
        (Inside.Visible, Customize.Visible) = (shown != null, shown != null && shown == TruckGarageManager.Instance?.ActiveTruck);
    }

    /// Who has wrecked his truck knows it before he sets out, and what will help.
    public void ShowDamage(float damage)
    {
        const float worthTelling = .1f;
        broken.Visible = damage >= worthTelling;
        Repair.Words = G.Broken.With(MathF.Round(damage * 100), MoneyFormatter.Format(Engine.Content.Only<World.WorldPriceConfig>().RepairCost(damage)));
    }

    /// Without a truck the way on leads to the jobs. A job that waits has a truck of its own.
    public void ShowDrive(bool canDrive)
    {
        bool isOther = Drive.Visible != canDrive && (Canvas?.Focus == Drive || Canvas?.Focus == Jobs);
        Drive.Visible = canDrive;
        if (isOther) Canvas!.Focus = First;
        Jobs.Looks((canDrive ? Look.Ghost : Look.Go).Round(16)).Height(canDrive ? 72 : 88);
        RefreshCargo();
    }

    void RefreshCargo() => cargo.Ink = !Drive.Visible ? null : waiting.Visible ? Look.Road : Look.Cream2;

    /// While he has a job, the way to the road leads back to its truck: that may be another one than here on the stand.
    public void ShowJob(JobRuntimeData? job)
    {
        (waiting.Visible, Drive.Words) = (job != null, job != null ? J.Resume : T.Drive);
        RefreshCargo();
        if (job == null) return;
        jobStrip.DisplayJob(job);
        var tows = JobTruckCompatibilityUtility.CheckActivePlayerTruck(job.cargoWeightTons); // he may have taken a weaker one since he began
        (jobTruck.Words, jobTruck.Ink) = job.jobType != ActiveJobType.WorldJob ? (J.YourLentTruck.With(Engine.Content.Get<Simulation.TruckData>(job.activeTruckID)?.Name ?? job.activeTruckID), Look.Cream2)
            : tows.isCompatible ? (J.YourTruck.With(GameSessionManager.Instance?.ActiveTruck?.ShownName ?? ""), Look.Cream2) : (J.OverLimit.With(J.Weights(tows)), Look.Bad);
    }

    /// In the cab the dashboard speaks for the truck, and who looks around there has nothing before it but the way out.
    public void ShowView(GarageViewMode mode)
    {
        bool isInside = mode == GarageViewMode.Interior;
        about.Visible = rest.Visible = banners.Visible = keysOutside.Visible = !isInside;
        keysInside.Visible = isInside;
        Inside.Says = isInside ? G.Outside : G.Inside;
    }

    /// The front screen can't be closed: Back leaves the cab, or asks whether to leave the game. First it closes what is explained here.
    public override bool Press(Key key)
    {
        if (key == (Canvas!.RightToLeft ? Key.Left : Key.Right) && Canvas.Focus?.IsInside(Ways) == true)
        {
            Canvas.Focus = First; // the store above lies nearer, and nobody looks for it there
            return true;
        }
        if (key == Key.Back && TutorialManager.Instance?.Dismiss() != true) quit();
        return key == Key.Back;
    }
}
