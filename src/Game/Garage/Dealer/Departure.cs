using Roadmirth.Game.Jobs;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Garage;

/// From the garage's screens onto the road with the player's own truck. A job that still waits has to be given up first: only
/// when he says so, only when the truck can really go, and in one write with whatever the truck needs.
static class Departure
{
    public static void Ask(PopupBase? question, string who, bool canGo, Func<bool> prepare, string failure)
    {
        if (!canGo) GameHost.Current.Log.Warn($"{who} {failure}");
        else if (JobRuntimeHandler.Instance is not { HasActiveJob: true }) Go();
        else if (question == null) GameHost.Current.Log.Warn($"{who} Active job abandon panel is not assigned. Cannot confirm job abandon.");
        else AbandonQuestion.Ask(question, Go);

        void Go()
        {
            using (SaveSystem.Batch())
            {
                if (JobRuntimeHandler.Instance is { HasActiveJob: true } jobs && !jobs.AbandonJob()) { GameHost.Current.Log.Warn($"{who} Active job abandon failed."); return; }
                if (!prepare()) { GameHost.Current.Log.Warn($"{who} {failure}"); return; }
            }
            GarageManager.StartGame();
        }
    }
}
