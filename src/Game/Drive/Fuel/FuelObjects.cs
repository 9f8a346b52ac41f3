using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Drive;

/// Pumps and tanks on the driver's screen.
static class FuelObjects
{
    public static void AddTo(DriveParts parts)
    {
        var (ui, fuel) = (parts.Ui, parts.Fuel);
        ui.Panels.Add(new(FuelManager.FuelFillPanelKey, fuel.Panel));
        ui.Alerts.AddRange([new(FuelManager.freeFuelPopupKey, fuel.Alerts.Low), new(FuelManager.fillFuelPopupKey, fuel.Alerts.Empty)]);
        ui.Popups.Add(new(FuelStation.offerKey, new Offer("fuel", F.Diesel, F.Diesel) { NamesPrice = true }));
    }
}
