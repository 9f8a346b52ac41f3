using System.Threading.Tasks;

namespace Roadmirth.TestDrive;

/// Prints how drives went, and counts what went wrong.
sealed class Report
{
    readonly object screen = new();

    public int Wrong { get; private set; }

    public void Add(string line, IEnumerable<string> faults)
    {
        Console.WriteLine(line);
        Blame(faults, "    ");
    }

    /// So many of all did well.
    public void Add(string region, int all, string what, List<string> faults) => Add($"{region}: {all - faults.Count} of {all} {what}", faults);

    public void Blame(IEnumerable<string> faults, string before = "")
    {
        foreach (string fault in faults)
            lock (screen)
            {
                Console.WriteLine(before + fault);
                Wrong++;
            }
    }

    /// Drives in a whole region without traffic. Faults are printed as they come.
    public void Drive(IEnumerable<RegionRecord> records, string done, Func<Track, Region, IEnumerable<string>> drive)
    {
        foreach (var record in records)
        {
            using var track = new Track(cells: 0);
            var region = new Region(record, RegionUse.Driven);
            track.Game.Add(region.NewThing());
            Blame(drive(track, region));
            Console.WriteLine($"{record.Name}: {done}");
        }
    }

    /// Several at once.
    public void Drive<T>(IEnumerable<T> all, Func<T, IEnumerable<string>> drive) => Parallel.ForEach(all, new() { MaxDegreeOfParallelism = 3 }, one => Blame(drive(one)));
}
