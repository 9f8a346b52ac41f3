/*
 * Gives shortcuts to the player's money and level, his truck and trailer, the running job, garages
 * and reminders. Managers are looked up at the moment of the call, mostly through `Needed`, which
 * warns and hands back null so that the command ends without acting. The conditions named in
 * `When` belong to the panel's buttons; the methods check for themselves as well, because they can
 * be called without the panel. Both ways of completing a job meet in `CompleteActiveJob`.
 */
using Roadmirth.Game.Drive;
using Roadmirth.Game.Jobs;
using Roadmirth.Game.Monetization;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Tools;

/// What a player has and drives, and his job.
public sealed partial class DebugConsole
{
    /// <summary>
    /// The Repair button's label spells this sum out, so the two must change together.
    /// </summary>
    const int repairCost = 1000;

    // ---- Money and levels ----

    /// The panel lies over the balance.
    [Reading, OnPanel("Player", "Level, money")]
    static string Standing => FormattableString.Invariant($"{PlayerLevelManager.Instance?.GetPlayerLevel()}, ${PlayerEconomyManager.Instance?.Money.Now:N0}");

    /// <summary>
    /// The panel passes the number beside the label; a changed label needs a changed number too.
    /// </summary>
    [Command, OnPanel("Player", "$50,000", 50_000)]
    public void AddCoins(int amount) => Add(amount, "coins");

    /// They are the same money.
    [Command, OnPanel("Player", "$250 diamonds", 250)]
    public void AddDiamonds(int amount) => Add(amount, "diamonds");

    /// <summary>
    /// `what` only goes into the log line; the wallet gets the bare amount.
    /// </summary>
    void Add(int amount, string what)
    {
        if (Needed(PlayerEconomyManager.Instance) is not { } wallet) return;
        wallet.AddMoney(amount, notify: false, playSound: true);
        Game.Log.Info($"Added {amount} {what}");
    }

    [Command(Label = "Level up"), OnPanel("Player", "Next level")]
    public void levelUp()
    {
        // Ten more than is missing, so the threshold is passed and not just met: with 90 XP to go,
        // 100 are added.
        if (Needed(PlayerLevelManager.Instance) is { } levels) levels.AddXP(levels.GetXPToNextLevel() + 10);
    }

    // ---- The truck ----

    bool HasTruck => vehicleHandler?.vehicle != null;
    bool HasTrailer => trailerHandler?.trailer != null;

    [Command, OnPanel("Truck", "Repair, $1,000", When = nameof(HasTruck))]
    public void RepairVehicle()
    {
        // The truck is only looked for once the damage manager is found, so one call gives one
        // warning at most.
        if (Needed(VehicleDamageManager.Instance) is not { } damage || Needed(vehicleHandler?.vehicle, "truck") == null) return;
        // The damage is read when the callback runs, not when the repair is ordered, so the line
        // shows the value of that moment.
        damage.RepairVehicle(repairCost, () => Game.Log.Info(string.Create(System.Globalization.CultureInfo.InvariantCulture, $"Vehicle Repaired! Total Damage {damage.Damage}")));
    }

    [Command(Example = "0.5"), OnPanel("Truck", "Half broken", .5f, When = nameof(HasTruck))]
    public void AddDamage(float amount)
    {
        // A missing truck is warned about, a missing damage manager is passed over in silence.
        if (Needed(vehicleHandler?.vehicle, "truck") != null) VehicleDamageManager.Instance?.AddDamage(amount);
    }

    [Command, OnPanel("Truck", "Reset trailer", When = nameof(HasTrailer))]
    public void ResetTrailerState()
    {
        if (Needed(trailerHandler?.trailer, "trailer") != null) trailerHandler?.ResetTrailerState();
    }

    // ---- The job ----

    static bool HasJob => JobRuntimeHandler.Instance is { HasActiveJob: true };
    /// <summary>
    /// Stricter than `HasJob`, because completing a job also needs the game's UI for the win
    /// screen.
    /// </summary>
    static bool CanComplete => HasJob && GameUiManager.Instance != null;

    [Command("job.complete", "Complete the active job as if parking succeeded", Label = "Debug/Complete Active Job"), OnPanel("Job", "Done, parked", When = nameof(CanComplete))]
    public void CompleteJob() => CompleteActiveJob(skipParking: false);

    [Command("job.complete.skip", "Complete the active job without parking bonus", Label = "Debug/Complete Active Job Without Parking Bonus"), OnPanel("Job", "Done, skipped", When = nameof(CanComplete))]
    public void CompleteJobSkipParking() => CompleteActiveJob(skipParking: true);

    /// <summary>
    /// Checks from the general to the particular, so the one warning given names the first thing
    /// missing. Nothing is closed or changed until all three checks have passed.
    /// </summary>
    void CompleteActiveJob(bool skipParking)
    {
        if (JobRuntimeHandler.Instance is not { } jobs) Warn("JobRuntimeHandler is missing. Cannot complete job.");
        else if (!jobs.HasActiveJob) Warn("No active in-progress job found to complete.");
        else if (GameUiManager.Instance == null) Warn("GameUiManager is missing. Complete the job from the game scene so the win screen can show.");
        else
        {
            // The panel and log go first, or they would lie over the win screen.
            MakeWay();
            Say($"Completing active {jobs.activeJobType} job. SkipParking={skipParking}");
            jobs.CompleteJob(skipParking);
        }
    }

    /// <summary>
    /// The sum in the label is only text: `AbandonJob` is given no amount.
    /// </summary>
    [Command, OnPanel("Job", "Give up, $2,000", When = nameof(HasJob))]
    public void CancelJob() => Needed(JobRuntimeHandler.Instance)?.AbandonJob();

    // ---- Garages and reminders ----

    bool HasGarage => garageManager != null;

    [Command, OnPanel("Garages", "Own all", When = nameof(HasGarage))]
    public void UnlockGarages() => Needed(garageManager)?.DebugOwnAllGarages();

    [Command, OnPanel("Garages", "No trucks left", When = nameof(HasGarage))]
    public void ClearGarages() => Needed(garageManager)?.DebugClearTruckPurchaseData();

    static bool HasReminders => LocalNotificationManager.Instance != null;

    [Command, OnPanel("Player", "Remind me", When = nameof(HasReminders))]
    public void ScheduleNotifications() => Needed(LocalNotificationManager.Instance)?.DebugScheduleAllNotifications();
}
