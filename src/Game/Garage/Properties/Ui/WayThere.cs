using Roadmirth.Game.Jobs;
using Roadmirth.Game.Navigation;

namespace Roadmirth.Game.Garage;

/// How to come by a place for sale: what he lacks, and a button that makes it the goal of his next drive, or takes that back.
sealed class WayThere : Layer
{
    readonly Text terms = new Text("", Font.Small).Lines(2).Fits();
    readonly Button button;
    string placeId = "";
    (int Price, int Level) sale;

    public WayThere()
    {
        Add(new Row(8, terms.Grow(), button = new Button(M.SetGps, Press, "locate").Small().Height(34)));
        this.Poll(() => (placeId, IsGoal: NextGoal.PlaceId == placeId, HasJob: JobRuntimeHandler.Instance is { HasActiveJob: true }), static (way, now) => way.Show(now.IsGoal, now.HasJob));
    }

    /// Nobody drives there without a truck of his own.
    public void Bind(string placeId, int price, int level = 0) =>
        (this.placeId, sale, button.Visible) = (placeId, (price, level), TruckGarageManager.Instance?.HasAnyTruck() == true);

    void Show(bool isGoal, bool hasJob)
    {
        button.Words = isGoal ? M.NoGps : M.SetGps;
        (terms.Words, terms.Ink) = isGoal ? (hasJob ? G.AfterJob : G.NextDrive, Look.Good) : SaleTerms.Of(sale.Price, sale.Level);
    }

    /// What a key on its card does.
    public Words Does => button.Visible ? Shell.T.KeySelect : default;

    public void Press() { if (button.Visible) NextGoal.PlaceId = NextGoal.PlaceId == placeId ? "" : placeId; }
}
