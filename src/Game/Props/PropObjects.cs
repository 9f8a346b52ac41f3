/*
 * Adds to a drive the single objects that its roadside props rely on, and the popups that are
 * opened by key.
 */
using Roadmirth.Game.Drive;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Props;

/// What a drive needs once for all that stands beside its roads.
static class PropObjects
{
    public static void AddTo(DriveParts parts)
    {
        // One CheckpostUI goes to the controller and its Popup to the popup list, so both work on
        // the same papers.
        var papers = new CheckpostUI();
        parts.Scene.Add(new Thing("Checkposts", new CheckpostController { ui = papers }));
        parts.Scene.Add(new Thing("Traffic watchdog", new TrafficRecoveryWatchdog()));
        parts.Scene.Add(new Thing("Trains", new TrainManager()));
        var toll = new Offer("money", P.Toll, P.TollWhy) { NamesPrice = true };
        // Polled, not set once: Toll reads the current regionId each time, and gives 0 without a
        // price manager.
        toll.Title.Poll(Toll, static (title, price) => title.Words = P.Toll.With(MoneyFormatter.Format(price)));
        parts.Ui.Popups.AddRange([new(CheckpostTrigger.Papers, papers.Popup), new(RegionPosts.TollPopup, toll), new(WeighStation.WeightPopupKey, new Offer("weight", P.Scales, P.ScalesWhy))]);
    }

    /// Of the region where he is.
    static int Toll() => WorldPriceManager.Instance?.GetTollPrice(WorldFrame.regionId) ?? 0;
}
