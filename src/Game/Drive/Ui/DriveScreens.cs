/*
 * Fills the driver's screen when a drive is set up: map, damage notes, tools, pause button and
 * first hints. Alerts and panels are registered under keys, mostly constants of the classes
 * concerned, so that both sides use the same one. The first mission and the save watch aren't
 * screens and go into the scene as things of their own.
 */
using Roadmirth.Game.Monetization;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Drive;

/// The driver's instruments, tools and hints.
static class DriveScreens
{
    public static void AddTo(DriveParts parts)
    {
        var (ui, screen) = (parts.Ui, parts.Ui.DriverScreen);
        screen.Route.Add(new MapPanel(parts.Map, parts.Distance));
        // InCab gives the condition in percent, or 100 outside the cab, where Percent then leaves
        // the note empty.
        screen.Notes.Add("wrench", static () => InCab(Truck), Percent, IsBad);
        screen.Notes.Add("trailer", static () => InCab(Truck?.Hitch?.Trailer?.Vehicle), Percent, IsBad);
        // Failure has no degrees, so this note counts as bad whenever it has a text.
        screen.Notes.Add("warning", static () => SaveSystem.HasFailed, static hasFailed => hasFailed ? D.NotSaved : "", static _ => true);
        ui.Alerts.Add(new(SaveWatch.AlertKey, new AlertScreen("warning", D.NotSaved, D.NotSavedWhy, AlertPriority.High) { Stays = SaveWatch.Stays }));
        screen.Add(new UtilityPopout("settings", new UtilityPanel()), Controls.Switches);
        screen.Purse.AddButton(Purse.Button("pause", static () => GameUiManager.Instance?.TogglePausePanel(true)));
        screen.Sign.Show(new FirstMinutes(), (int)Voice.Guide);
        parts.Scene.Add(new Thing("First mission", new FirstMissionManager()));
        ui.Panels.Add(new(GamePlayManager.ApplicationPausePanelKey, new GamePausedPanel()));
        ui.Alerts.Add(new(VehicleHandler.releaseHandbrakeAlertKey, new AlertScreen("handbrake", Words.Of("alert.handbrake")) { Stays = 3, Does = Controls.ParkingBrake }));
        // Urgent only above a speed of 1: a stalled engine matters more while the truck still
        // rolls.
        ui.Alerts.Add(new(VehicleEngine.freeRepairAlertKey, new AlertScreen("engine", Words.Of("engine.stalled"), Words.Of("engine.stalled.why"), AlertPriority.High, RewardedOffer.IfNeeded(HardHit.RepairButton())) { Stays = 8, Does = Controls.Engine, IsUrgent = static () => Truck is { Speed: > 1 } }));
        ui.Alerts.AddRange(Hints.Alerts());
        ui.Panels.Add(new(WheelQuestion.Key, new WheelQuestion()));
        ui.Alerts.Add(new(HelpChoice.Key, new HelpChoice()));
        parts.Scene.Add(new Thing("Save watch", new SaveWatch()));
    }

    /// <summary>
    /// Looked up at each call, so notes added once follow the active truck.
    /// </summary>
    static VehicleController? Truck => VehicleManager.Instance?.ActiveVehicle?.vc;

    /// The cab's own dashboard tells everything but one thing: that truck or trailer have been hurt.
    static int InCab(VehicleController? vehicle) => DriverScreen.IsInCab ? (int)MathF.Round((1 - (vehicle?.Damage.Amount ?? 0)) * 100) : 100;
    /// <summary>
    /// An unhurt vehicle gets no text. Damage of .004 leaves 99.6, which rounds to 100 and stays
    /// unmentioned; .2 gives "80%".
    /// </summary>
    static Words Percent(int whole) => whole < 100 ? string.Create(System.Globalization.CultureInfo.InvariantCulture, $"{whole}%") : "";
    /// <summary>
    /// Exactly 50 isn't bad yet.
    /// </summary>
    static bool IsBad(int whole) => whole < 50;
}
