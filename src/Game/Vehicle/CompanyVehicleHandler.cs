namespace Roadmirth.Game.Vehicle;

/// A truck that is lent for one job: its state is kept under the loan's id.
public sealed class CompanyVehicleHandler : Component
{
    public void Initialize(string truckIntanceID)
    {
        if (Thing.Get<VehicleState>() is not { } state) { Game.Log.Warn($"[CompanyVehicleHandler] VehicleState missing on {Thing.Name}. Cannot initialize company truck state."); return; }
        state.Initialize(truckIntanceID);
        Game.Log.Info("Company vehicle truck initialized " + truckIntanceID);
    }
}
