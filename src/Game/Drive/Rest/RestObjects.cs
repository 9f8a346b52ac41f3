using Roadmirth.Game.Monetization;
using Roadmirth.Game.Navigation;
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

    /// Not every cab has a bed: then his GPS knows one.
    static AlertScreen Tired(PlayerStatusManager driver)
    {
        var leads = new Button(M.SetGps, static () =>
        {
            MapGps.Instance?.LeadToBed();
            GameUiManager.Instance?.CloseAlert(PlayerStatusManager.skipRestAlertKey);
        });
        return new AlertScreen("rest", R.Tired, R.TiredFree, AlertPriority.High, RewardedOffer.IfNeeded(RewardedOffer.Button(R.WakeUp, driver.TryWatchAdAndSkipSleep)), leads) { Stays = PlayerStatusManager.skipAlertStays, Does = Controls.LookBack }
            .Poll(static () => (HasBed: Cab.TruckSleeper.Own != null, MapGps.LeadsToBed),
                (notice, now) => (notice.Message.Words, notice.Key!.Visible, leads.Visible) = (now.HasBed ? R.TiredFree : R.TiredArea, now.HasBed, now is (false, false)));
    }

    static int Awake(PlayerStatusManager driver) => (int)MathF.Round(driver.maxFatigue - driver.CurrentFatigue);
}
