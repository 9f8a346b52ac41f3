using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Drive;

/// For who is off the road, or has a truck that needs a workshop.
static class HelpScreens
{
    public static void AddTo(DriveParts parts)
    {
        var (ui, recovery, damage) = (parts.Ui, parts.Recovery, parts.Damage);
        ui.Panels.AddRange([new(VehicleRecoveryManager.RecoveryPanelUIKey, recovery.Panel), new(VehicleDamageManager.RepairPanelUIKey, damage.repairPanel)]);
        ui.Alerts.Add(new(VehicleRecoveryManager.RecoveryAlertUIKey, recovery.Alert));
        ui.Alerts.Add(new(VehicleDamageManager.freeRepairAlertKey, HardHit.Alert()));
        ui.Hud.Open(damage.damageHitVisual);
        ui.Popups.Add(new(ServiceGarage.PopupKey, new Offer("wrench", D.Workshop, D.WorkshopWhy, new Button(D.RepairGo, damage.OpenRepairPanel)) { NamesPrice = true }
            .Poll(() => damage.IsHurt, static (offer, isHurt) => (offer.Answer!.Visible, offer.Message.Words) = (isHurt, isHurt ? D.WorkshopWhy : D.RepairNone))
            .Poll(() => damage.IsHurt || Vehicle.VehicleManager.Instance is not { ActiveVehicle.IsOnFoot: true }, static (offer, isMeant) => offer.Alpha = isMeant ? 1 : 0) // a sound truck can wait there without him
            .Poll(() => recovery.RepairsOnRoad, static (offer, isOnRoad) => offer.Title.Words = isOnRoad ? D.Recovery : D.Workshop)));
    }
}
