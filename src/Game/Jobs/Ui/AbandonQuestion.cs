using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Jobs;

/// Asks a driver who wants to give up his job whether he means it.
public sealed class AbandonQuestion : Component
{
    readonly PopupBase question = new();

    protected override void OnCreated() => Thing.Add(new Thing("Question", question));

    public void ShowAbandonJobNotifyPanel() => Ask(question, AbandonJob);

    /// Says what it costs, and what becomes of his rig, before it is too late.
    public static void Ask(PopupBase question, Action abandon)
    {
        var why = JobRuntimeHandler.Instance is { activeJobType: ActiveJobType.QuickJob } ? J.AbandonLent : J.AbandonWhy;
        question.Says(J.Abandon, J.Keep, isFinal: true)
            .ShowDialogPopup(J.AbandonAsks, why.With(string.Create(GameHost.Current.Texts.Culture, $"{JobRuntimeHandler.AbandonPenalty:N0}")), abandon, () => { });
    }

    public void AbandonJob()
    {
        if (JobRuntimeHandler.Instance is not { HasActiveJob: true } jobs) { Game.Log.Error("[ActiveJobUI] Unable to cancel job, No active job found"); return; }
        if (jobs.AbandonJob()) GameUiManager.Instance?.TogglePausePanel(false);
    }
}
