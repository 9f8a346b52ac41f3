using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Jobs;

/// The notice boards on the driver's screen: what the place offers, the next load, and the boards themselves.
static class BoardObjects
{
    public static void AddTo(DriveParts parts)
    {
        var ui = parts.Ui;
        ui.JobPanelUI = new JobBoardScreen();
        ui.Popups.Add(new(JobsTrigger.popupKey, new Offer("cargo", J.Board, J.BoardOffers, new Button(J.Read, ui.OpenJobPanelUI))));
        var next = new NextLoad { truck = parts.Truck };
        ui.Popups.Add(next.Popup);
        parts.Scene.Add(new Thing("Next load", next));
    }
}
