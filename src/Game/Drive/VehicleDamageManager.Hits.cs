using Roadmirth.Game.Jobs;
using Roadmirth.Game.Monetization;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;

namespace Roadmirth.Game.Drive;

/// What a hard hit is, and the help that is offered after it.
public sealed partial class VehicleDamageManager
{
    public const string freeRepairAlertKey = "VehicleFreeRepairAlert";
    public const float freeRepairPopupAutoCloseTime = 8;
    const float damageHitVisualDuration = 2, damageHitAlertCooldown = 3, scratch = .004f;

    readonly RewardedOffer freeRepair = new("FreeVehicleRepair", nameof(VehicleDamageManager), "free repair");
    float? previousTruckDamage;
    float trailerDamage;
    double lastDamageHitAlertTime = -999, metVehicleAt = -999, forgivenAt = -1, freshUntil, loadFreshUntil;

    public HardHit damageHitVisual { get; } = new();

    /// A broken truck feels smaller blows.
    public static float GetDamageHitThreshold(float damageBefore) => damageBefore >= .8f ? .02f : damageBefore >= .5f ? .05f : .1f;

    /// Something has just been broken, however little.
    public bool IsFresh => Clock.RealNow < freshUntil;
    public bool IsLoadFresh => Clock.RealNow < loadFreshUntil;

    /// What a save brings back in this moment is no accident.
    public void SuppressNextDamageAlert() => forgivenAt = Clock.RealNow;

    void Feel(float damage)
    {
        float before = previousTruckDamage ?? damage, rise = damage - before;
        previousTruckDamage = damage;
        bool isForgiven = forgivenAt == Clock.RealNow;
        forgivenAt = -1;
        if (!isForgiven && rise > scratch) freshUntil = Clock.RealNow + damageHitVisualDuration;
        if (isForgiven) KnowCost();
        else NameCost();
        if (isForgiven || rise <= 0 || rise < GetDamageHitThreshold(before) || Clock.RealNow - lastDamageHitAlertTime < damageHitAlertCooldown) return;
        lastDamageHitAlertTime = Clock.RealNow;
        damageHitVisual.Show(damageHitVisualDuration);
        Game.Input.Shake(.5f, .25f);
        GameUiManager.Instance?.ShowAlert(freeRepairAlertKey, freeRepairPopupAutoCloseTime, damageHitAlertCooldown, AlertPriority.High);
    }

    /// Somebody may run into a trailer while its driver looks ahead.
    void FeelLoad(float damage)
    {
        float rise = damage - trailerDamage;
        trailerDamage = damage;
        if (forgivenAt == Clock.RealNow) { KnowCost(); return; }
        if (rise > scratch) loadFreshUntil = Clock.RealNow + damageHitVisualDuration;
        NameCost();
    }

    int named;
    /// Before the last blow.
    (float Truck, float Load) calm;
    Routine naming;

    /// The one at whose workshop he pays himself.
    WorldPriceManager? Workshop => !IsCompanyPaidQuickJob() && IsHurt ? WorldPriceManager.Instance : null;
    int Cost => (JobRuntimeHandler.Instance?.DamageCost ?? 0) + (Workshop?.GetRepairCost(Damage, null) ?? 0);

    /// He has felt a blow whose price he hasn't read.
    bool IsStruck => Damage - calm.Truck > scratch || trailerDamage - calm.Load > scratch;

    /// Nobody has to tell him any more.
    void KnowCost() => (named, calm) = (Cost, (Damage, trailerDamage));

    /// What truck and load will have cost him at the job's end, or at a workshop. He reads it while he sees what he has touched:
    /// what he can't have felt waits for the next blow.
    void NameCost()
    {
        naming.Stop();
        naming = Name();

        async Routine Name()
        {
            const float settles = .5f, reads = 3; // seconds: one blow can hurt both
            await Seconds(settles);
            Words? hit = IsLoadFresh && !IsFresh ? D.LoadHit : Clock.RealNow - metVehicleAt < 2 * settles ? D.VehicleHit : default(Words?);
            bool isCovered = WorldStreamManager.Instance is { IsCrossing: true };
            if (isCovered) await Until(static () => WorldStreamManager.Instance is not { IsCrossing: true }); // he would miss it
            int cost = Cost;
            bool waits = isCovered || Clock.RealNow - lastDamageHitAlertTime < 2 * settles || truck is { Flip.IsFlipped: true }; // a greeting comes first, a warning, and the tow
            bool isNew = IsStruck && cost > named;
            KnowCost();
            if (isNew) GameUiManager.Instance?.ShowSimpleDialogPopup(D.RepairCosts.With(MoneyFormatter.Format(cost)), reads, playAudio: false, isAnswer: !waits, why: hit ?? Workshop?.RepairFee ?? default, holds: () => !IsStruck);
        }
    }

    public bool CanRepairTruck() => truck is { Damage: { IsEnabled: true, Amount: > 0 } };

    /// Less than what he reads as 100 % isn't worth a workshop.
    public bool IsHurt => CanRepairTruck() && Damage >= .005f;

    public void CloseFreeRepairAlert()
    {
        GameUiManager.Instance?.CloseAlert(freeRepairAlertKey);
        GameUiManager.Instance?.CloseAlert(VehicleEngine.freeRepairAlertKey);
    }

    public void TryWatchAdAndRepairVehicle()
    {
        if (CanRepairTruck()) freeRepair.Show(RepairVehicleFromRewardedAd);
        else CloseFreeRepairAlert();
    }

    /// No money changes hands, but the job remembers what had happened.
    public void RepairVehicleFromRewardedAd()
    {
        if (!CanRepairTruck()) return;
        Mend();
        PlayerDataManager.Instance?.OnRewardedAdWatched();
        repairPanel.UpdatePanel(Damage);
        CloseFreeRepairAlert();
        GameUiManager.Instance?.CloseUI(RepairPanelUIKey);
        GameUiManager.Instance?.ShowSimpleDialogPopup("Truck Repaired", 2, isAnswer: true);
    }
}
