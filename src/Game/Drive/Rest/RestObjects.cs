using Roadmirth.Game.Monetization;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Drive;

/// Tiredness on the driver's screen, and the beds beside the road.
static class RestObjects
{
    public static void AddTo(DriveParts parts)
    {
        var (ui, driver) = (parts.Ui, new PlayerStatusManager { vehicleHandler = parts.Truck });
        parts.Scene.Add(new Thing("Driver's rest", driver, new Cab.FirstNight()));
        ui.Panels.Add(new(PlayerStatusManager.RestAreaPanelUIKey, driver.Panel));
        ui.Popups.Add(new(RestArea.offerKey, new Offer("rest", R.Area, R.Stop)));
        ui.Popups.Add(new(Cab.TruckSleeperUI.SleepOffer, Cab.BedObjects.Sleep()));
        ui.Popups.Add(new(Cab.TruckSleeperUI.BunkOffer, Cab.BedObjects.Awake()));
        ui.Alerts.Add(new(PlayerStatusManager.skipRestAlertKey, Tired(driver)));
        ui.Alerts.Add(new(RestArea.aheadKey, new AlertScreen("rest", R.Area, R.Stop) { Stays = RestArea.stays }));
        ui.Alerts.Add(new(PlayerStatusManager.AwakeAlertKey, new AlertScreen("sun", R.Slept) { Stays = 8, Does = Controls.Engine }
            .Poll(static () => PlayerStatusManager.IsEngineRunning, static (_, isRunning) => { if (isRunning) GameUiManager.Instance?.CloseAlert(PlayerStatusManager.AwakeAlertKey); })));
        ui.DriverScreen.Dials.Gauges.Add(TruckPanel.Gauge("rest", () => Awake(driver) / 100f, () => driver.IsTired, () => Awake(driver), TruckPanel.Percent));
        ui.DriverScreen.Notes.Add("rest", () => DriverScreen.IsInCab && driver.CurrentFatigue >= driver.fatigueThreshold ? Awake(driver) : -1, static now => now < 0 ? "" : TruckPanel.Percent(now), static _ => true);
    }

    /// Not every cab has a bed.
    static AlertScreen Tired(PlayerStatusManager driver) =>
        new AlertScreen("rest", R.Tired, R.TiredFree, AlertPriority.High, RewardedOffer.IfNeeded(RewardedOffer.Button(R.WakeUp, driver.TryWatchAdAndSkipSleep))) { Stays = PlayerStatusManager.skipAlertStays, Does = Controls.LookBack }
            .Poll(static () => Cab.TruckSleeper.Own != null, static (notice, hasBed) => (notice.Message.Words, notice.Key!.Visible) = (hasBed ? R.TiredFree : R.TiredArea, hasBed));

    static int Awake(PlayerStatusManager driver) => (int)MathF.Round(driver.maxFatigue - driver.CurrentFatigue);
}
