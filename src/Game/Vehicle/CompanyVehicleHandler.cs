namespace Roadmirth.Game.Vehicle;

/// A truck that is lent for one job: its state is kept under the loan's id.
public sealed class CompanyVehicleHandler : Component
{
    public void Initialize(string truckIntanceID)
    {
        if (Thing.Get<VehicleState>() is { } state) state.Initialize(truckIntanceID);
        else Game.Log.Warn($"[CompanyVehicleHandler] VehicleState missing on {Thing.Name}. Cannot initialize company truck state.");
    }
}
