using Roadmirth.Game.Jobs;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Garage;

/// What lies over the garage: who the player is, what he has, and the ways from here. One button leads to the road. The
/// ways that don't exist yet have their places in the column on the left.
public sealed class GarageScreen : Screen
{
    static readonly Font drive = new(28, 32, 800, .03f), way = new(18, 22, 700), place = new(14, 20, 600), figure = new(14, 20, 700);
    readonly Action quit;
    readonly Text truck = new Text("", Font.Head).OnWorld(), garage = new Text("", place).OnWorld(), look;
    readonly Row figures;
    readonly Column about;
    readonly Sign cargo;
    readonly Node keysOutside, keysInside, waiting;
    readonly Text jobTruck = new Text("", Font.Small).Dim();
    readonly ActiveJobUI jobStrip = new();

    public Button Drive { get; }
    public Node Jobs { get; }
    public Node Inside { get; }
    public Node Settings { get; }
    public override Node First => Drive;

    public GarageScreen(ProfileHeader profile, Action drives, Action jobs, Action looksInside, Action settings, Action quit)
    {
        (this.quit, ShowsWorld) = (quit, true);
        Behind = new Layer(
            new Shade(new(0x121114, .55f), new(0x121114, 0)).Height(110).Pin(start: 0, top: 0, end: 0),
            new Shade(new(0x121114, 0), new(0x121114, .72f)).Height(190).Pin(start: 0, end: 0, bottom: 0));
        Content = new Layer(
            profile.Who.Pin(start: 40, top: 20),
            new Row(16,
                profile.Money,
                Settings = new Button(settings, "settings").Ghost()).Pin(end: 48, top: 28),
            new Column(
                Inside = new Row(16, new Sign("seat").In(Look.Cream2), look = new Text(Words.Of("garage.inside"), way).Fits().Grow()) { Clicked = looksInside, RingOnEdge = true }
                    .Pad(18, 0).Height(56).Looks(Look.Row)).Pad(8).Width(236).Looks(Look.Hud).Pin(start: 48, top: 128),
            about = new Column(2, truck, garage, figures = new Row(22).Pad(0, 6, 0, 0)).Aligned(Align.Center).Pin(bottom: 54),
            new Column(12,
                waiting = new Column(new Layer(jobTruck.Fits()).Pad(18, 14, 18, 0), jobStrip).Looks(Look.Hud),
                Jobs = new Row(14, cargo = new Sign("cargo", 28), new Text(Words.Of("menu.jobs"), new(20, 24, 800, .03f)).Fits().Grow()) { Clicked = jobs }
                    .Pad(28, 0).Height(72).Looks(Look.Ghost.Round(16)),
                Drive = new Button(T.Drive, drives, "road").Big().Go().Letters(GarageScreen.drive, iconSize: 32).Ends(new Sign("right")).Height(88))
                .Width(280).Pin(end: 48, bottom: 72),
            keysOutside = Bars.Keys((Key.Accept, T.KeySelect), (Key.Up, T.KeyMove), (Key.Back, T.KeyQuit)),
            keysInside = Bars.Keys((Key.Accept, T.KeySelect), (Key.Up, T.KeyMove), (Key.Back, Words.Of("garage.outside"))));
        ShowView(GarageViewMode.Exterior);
    }

    public void ShowTruck(TruckData? active, string standsIn)
    {
        (truck.Words, garage.Words) = (active?.ShownName ?? Words.Of("garage.empty"), standsIn);
        figures.Clear();
        if (active is { engineData: { } engine })
            foreach (var words in new[] { Words.Of("garage.power").With(engine.powerHP), Words.Of("garage.torque").With(engine.torqueNm), Words.Of("garage.pulls").With(active.maxTowWeightTons) })
                figures.Add(new Text(words, figure).OnWorld().In(Look.Cream2));
        Inside.Visible = active != null;
    }

    /// Without a truck of his own nobody can drive.
    public void ShowDrive(bool hasTruck) => Drive.Visible = hasTruck;

    /// While he has a job, the way to the road leads back to its truck: that may be another one than here on the stand.
    public void ShowJob(JobRuntimeData? job)
    {
        waiting.Visible = job != null;
        (cargo.Ink, Drive.Words) = job != null ? (Look.Road, J.Resume) : (Look.Cream2, T.Drive);
        if (job == null) return;
        jobStrip.DisplayJob(job);
        jobTruck.Words = J.YourTruck.With(job.jobType == ActiveJobType.WorldJob ? GameSessionManager.Instance?.ActiveTruck?.ShownName ?? "" : Engine.Content.Get<Simulation.TruckData>(job.activeTruckID)?.Name ?? job.activeTruckID);
    }

    /// In the cab the dashboard speaks for the truck.
    public void ShowView(GarageViewMode mode)
    {
        bool isInside = mode == GarageViewMode.Interior;
        (about.Visible, keysOutside.Visible, keysInside.Visible) = (!isInside, !isInside, isInside);
        look.Words = Words.Of(isInside ? "garage.outside" : "garage.inside");
    }

    /// The front screen can't be closed: Back leaves the cab, or asks whether to leave the game.
    public override bool Press(Key key)
    {
        if (key == Key.Back) quit();
        return key == Key.Back;
    }
}
