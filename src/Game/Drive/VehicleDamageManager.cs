using Roadmirth.Game.Environment;
using Roadmirth.Game.Jobs;
using Roadmirth.Game.Props;
using Roadmirth.Game.Shell;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Game.Drive;

/// Knows how broken truck and trailer are, warns of hard hits, has the truck repaired, and calls for help when it is a wreck.
[Single(Second.RemovesItself)]
public sealed partial class VehicleDamageManager : Component
{
    public const string RepairPanelUIKey = "RepairPanel";
    const float recoveryPanelDelay = 3;

    public static VehicleDamageManager? Instance => GameHost.Single<VehicleDamageManager>();

    VehicleController? truck { get => field.IfAlive; set; }
    VehicleController? trailer { get => field.IfAlive; set; }
    /// Once for each wreck, until it is repaired.
    bool hasCalledForHelp;

    public RepairPanelUI repairPanel { get; } = new();
    /// As last reported.
    public float Damage { get; private set; }

    public void Initialize(VehicleController? controller)
    {
        if (controller == null) { Game.Log.Error("[VehicleDamageManager] Cannot initialize truck damage. There is no vehicle."); return; }
        if (truck == controller) return;
        truck = controller;
        controller.Damage.Changed.Listen(this, damage => { if (truck == controller) Report(damage); });
        controller.Crashed.Listen(this, hit => { if (hit.Other.Tag == Tags.Traffic || hit.Other.Thing.Get<InScenery>() is { Yields: true }) metVehicleAt = Clock.RealNow; });
        Report(controller.Damage.Amount);
    }

    public void InitializeTrailer(VehicleController? controller)
    {
        if (controller == null) Game.Log.Error("[VehicleDamageManager] Cannot initialize trailer damage. There is no trailer.");
        else if (trailer != controller)
        {
            trailer = controller;
            trailerDamage = controller.Damage.Amount;
            KnowCost(); // what the last load had cost is paid
            controller.Damage.Changed.Listen(this, damage => { if (trailer == controller) FeelLoad(damage); });
        }
    }

    public bool HasTruckDamageHandler() => truck != null;
    public bool HasTrailerDamageHandler() => trailer != null;
    public float GetTruckDamage() => truck?.Damage.Amount ?? 0;
    public float GetTrailerDamage() => trailer?.Damage.Amount ?? 0;
    void Report(float damage)
    {
        Damage = damage;
        JobRuntimeHandler.Instance?.RecordActiveJobTruckDamage(damage, false);
        Feel(damage);
        if (damage >= 1 && !hasCalledForHelp) CallForHelp();
    }

    /// Not while the world is being exchanged: the panel stops the time. And whatever is asked at this moment comes first.
    async Routine CallForHelp()
    {
        hasCalledForHelp = true;
        truck?.Powertrain?.Engine.Stop();
        await Seconds(recoveryPanelDelay);
        await Until(() => WorldStreamManager.Instance is not { IsCrossing: true } && GameUiManager.Instance is not { IsAsking: true });
        if (hasCalledForHelp) VehicleRecoveryManager.Instance?.ShowHideRecoveryToGaragePanel(isForced: true);
    }

    /// Sets it, whatever it was.
    public void AddDamage(float amount) => truck?.Damage.Amount = amount;

    // ---- Repair ----

    public static bool IsCompanyPaidQuickJob() => JobRuntimeHandler.Instance is { activeJobType: ActiveJobType.QuickJob };

    public void OpenRepairPanel()
    {
        repairPanel.UpdatePanel(Damage);
        GameUiManager.Instance?.OpenUI(RepairPanelUIKey);
    }

    /// Paid by the company that lent the truck, or by the player, whether he can afford it or not. The money goes in one
    /// write with the repair.
    public void RepairVehicle(int cost, Action? onRepair = null)
    {
        hasCalledForHelp = false;
        if (truck is not { Damage.IsEnabled: true }) { Game.Log.Error("[VehicleDamageManager] Unable to repair Vehicle. DamageHandler not found"); return; }
        using (SaveSystem.Batch())
        {
            Mend();
            if (IsCompanyPaidQuickJob()) GameUiManager.Instance?.ShowSimpleDialogPopup("Repair expense will be paid by the company.", 2, isAnswer: true);
            else PlayerEconomyManager.Instance?.SpendMoney(cost, notify: true);
            SaveSystem.SaveToDisk();
        }
        onRepair?.Invoke();
    }

    void Mend()
    {
        hasCalledForHelp = false;
        JobRuntimeHandler.Instance?.RecordActiveJobTruckDamage(Damage, true);
        truck!.Damage.Repair();
        GameSfxManager.Instance?.PlaySFX(SFXType.repairVehicleSfx, 1);
    }
}
