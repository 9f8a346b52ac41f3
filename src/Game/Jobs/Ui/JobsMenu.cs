using Roadmirth.Game.Navigation;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Jobs;

/// The job screens for a menu: put it on an object of the scene and call `Open`.
[Single(Second.Replaces)]
public sealed class JobsMenu : Component
{
    readonly CanvasView view = new() { Order = Order.Menu + 1 };
    readonly PopupBase question = new();

    public static JobsMenu? Instance => GameHost.Single<JobsMenu>();
    public PlayPanelController? Panel { get; private set; }

    protected override void OnCreated()
    {
        Thing.Add(view);
        Thing.Add(new Thing("Question", question));
    }

    /// Once the menu itself is there, so that the list opens at once.
    async Routine Prepare()
    {
        LoadingManager.Later(Game, () =>
        {
            Rehearse();
            _ = JobMapRoads.Whole;
        });
        await Until(() => LoadingManager.Instance is not { LoaderUI.IsShown: true });
        Thing.Add(new Thing("Maps", new MapUnpacking()));
    }

    /// The first time, a screen waits for its code to be compiled and its letters to be set. So it opens once before the
    /// player comes, in a game of its own.
    static void Rehearse()
    {
        using var game = new GameHost();
        FoundationObjects.AddTo(game);
        Garage.GivenTruck.Save();
        game.Add(JobTablesObject.New());
        game.Add(new Thing("Jobs", new JobRuntimeHandler(), new JobsManager()));
        game.Add(new GameSessionManager());
        game.Frame(.02);
        game.Add(new Garage.GarageDatabase());
        var panel = game.Add(new CanvasView()).Canvas.Open(new PlayPanelController(new PopupBase(), new(0)));
        game.Run(.3);
        panel.ShowQuickJobs();
        game.Run(.3);
    }

    protected override void OnStart()
    {
        if (Game.Stage.Shaders != null) Prepare();
        bool isAsked = false;
        Garage.GarageOpenings.Instance?.Add(this, Garage.Opening.Notice, () => !isAsked && JobRuntimeHandler.Instance is { HasFailedToLoad: true }, () =>
        {
            isAsked = true;
            question.Says(J.Cancel, J.Try).ShowDialogPopup(J.Undrivable, J.UndrivableWhy, () => JobRuntimeHandler.Instance?.CancelUndrivableJob(), () => { });
        });
    }

    public void Open()
    {
        if (Panel is { IsOpen: true }) return;
        Panel = view.Canvas.Open(new PlayPanelController(question, PlayerEconomyManager.Instance?.Money ?? new(0)));
    }
}
