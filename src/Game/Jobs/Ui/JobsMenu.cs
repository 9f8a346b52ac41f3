using Roadmirth.Game.Navigation;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Jobs;

/// The job screens for a menu: put it on an object of the scene and call `Open`.
[Single(Second.Replaces)]
public sealed class JobsMenu : Component
{
    const float mapWaits = 1.5f;
    readonly CanvasView view = new() { Order = Order.Menu + 1 };
    readonly PopupBase question = new();
    volatile JobMapRoads? roads;

    public static JobsMenu? Instance => GameHost.Single<JobsMenu>();
    public PlayPanelController? Panel { get; private set; }

    protected override void OnCreated()
    {
        Thing.Add(view);
        Thing.Add(new Thing("Question", question));
        PrepareMap();
    }

    /// Once the menu itself is there.
    async Routine PrepareMap()
    {
        await RealSeconds(mapWaits);
        Game.Assets.Background(() =>
        {
            _ = MapSurroundings.Ground;
            roads = JobMapRoads.Whole;
        });
    }

    protected override void OnStart()
    {
        if (JobRuntimeHandler.Instance is { HasFailedToLoad: true } jobs)
            question.Says(J.Cancel, J.Try).ShowDialogPopup(J.Undrivable, J.UndrivableWhy, () => jobs.CancelUndrivableJob(), () => { });
    }

    public void Open()
    {
        if (Panel is { IsOpen: true }) return;
        roads ??= JobMapRoads.Whole;
        Panel = view.Canvas.Open(new PlayPanelController(question, roads, PlayerEconomyManager.Instance?.Money ?? new(0)));
    }
}
