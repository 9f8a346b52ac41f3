using System.Globalization;

namespace Roadmirth.TestDrive;

/// What somebody has asked for after a drive's name. What he leaves out is as usual.
sealed class Request(string[] words)
{
    public string[] All => words;
    public string? At(int place) => place < words.Length && words[place] != "" ? words[place] : null;
    public double Number(int place, double usual) => At(place) is { } word ? double.Parse(word, CultureInfo.InvariantCulture) : usual;
    /// The last word asks for less help.
    public DrivingHelp Help => words switch { [.., "light"] => DrivingHelp.Light, [.., "turns"] => DrivingHelp.ButTurns, _ => DrivingHelp.Full };

    public IEnumerable<RegionRecord> Regions => RegionRecord.All.Where(Takes);
    public IEnumerable<Layout> Layouts => Layout.Whole.Where(layout => Takes(layout.Record));
    bool Takes(RegionRecord record) => At(0) is not { } id || id == "all" || record.Id.EndsWith(id, StringComparison.Ordinal);
}
