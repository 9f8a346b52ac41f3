using Roadmirth.Game.Navigation;

namespace Roadmirth.Game.Garage;

/// Makes a place for sale the goal of the player's next drive, or takes that back.
sealed class WayThere : Layer
{
    readonly Button button;
    string placeId = "";

    public WayThere()
    {
        Add(button = new Button(M.SetGps, Press, "locate").Small().Height(34));
        this.Poll(() => NextGoal.PlaceId == placeId, static (way, isGoal) => way.button.Words = isGoal ? M.ClearGps : M.SetGps);
    }

    /// Nobody drives there without a truck of his own.
    public void Bind(string placeId) => (this.placeId, Visible) = (placeId, TruckGarageManager.Instance?.HasAnyTruck() == true);

    public void Press() { if (Visible) NextGoal.PlaceId = NextGoal.PlaceId == placeId ? "" : placeId; }
}
