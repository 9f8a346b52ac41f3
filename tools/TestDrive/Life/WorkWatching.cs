using Roadmirth.Game.Props;

namespace Roadmirth.TestDrive;

/// Stops where one can watch each worksite of a region, while traffic passes.
static class WorkWatching
{
    const double step = 1 / 30d;

    /// Minutes for all sites of the region together. Prints a summary of each; gives what went wrong.
    public static List<string> Run(Layout layout, double minutes)
    {
        var (sites, faults) = (WorksiteRecord.In(layout.Record).ToArray(), new List<string>());
        foreach (var (piece, _) in sites)
        {
            using var outing = new Outing(layout, PicturePreset.Low, 10, before: () => WorksiteShowcases.LeaveTruck(piece.Id));
            var watch = new WorkWatch(outing, piece);
            for (double end = outing.Game.Clock.Now + minutes * 60 / sites.Length; outing.Game.Clock.Now < end;)
            {
                outing.Frame(step);
                watch.Look(step);
            }
            Console.WriteLine($"{piece.Id}: {minutes / sites.Length:0} minutes, {watch.Loads} times filled or emptied, held up for {watch.Held:0.0} s");
            faults.AddRange(watch.Faults);
        }
        return faults;
    }
}
