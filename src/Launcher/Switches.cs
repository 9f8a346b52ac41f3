using System.Globalization;
using Roadmirth.Game.Environment;

namespace Roadmirth.Launcher;

/// What is wrong with the command line, in one sentence.
sealed class SwitchException(string what) : Exception($"{what} ./play --help lists the switches.");

/// The command line: switches, each with the words that follow it.
sealed class Switches
{
    static readonly string[] known =
        ["help", "showcase", "picture", "listen", "seconds", "look", "design", "benchmark", "at", "site", "cab", "foot", "map", "size", "after", "hour", "sky", "fitted", "smoke", "bed", "pets", "films", "rounds", "preset", "region", "cars", "train", "language", .. Edition.Switches];
    readonly Dictionary<string, List<string>> given = [];

    public Switches(string[] arguments)
    {
        List<string>? values = null;
        foreach (var word in arguments)
            if (word.StartsWith("--") && known.Contains(word[2..])) given[word[2..]] = values = [];
            else if (values == null || word.StartsWith("--")) throw new SwitchException($"'{word}' is no switch.");
            else values.Add(word);
    }

    public bool Has(string name) => given.ContainsKey(name);

    /// Nothing when the switch wasn't given.
    public List<string>? Values(string name, int least, int most)
    {
        if (!given.TryGetValue(name, out var values)) return null;
        if (values.Count < least || values.Count > most) throw new SwitchException($"--{name} takes {(least == most ? $"{most}" : $"{least} to {most}")} words, not {values.Count}.");
        return values;
    }

    public string? Text(string name) => Values(name, 1, 1)?[0];

    public float? Number(string name, float least, float most)
    {
        if (Text(name) is not { } text) return null;
        return float.TryParse(text, CultureInfo.InvariantCulture, out float number) && number >= least && number <= most ? number
            : throw new SwitchException($"--{name} takes a number from {least} to {most}, not '{text}'.");
    }

    public SkyControllerDataTemplate? Sky => Text("sky") is not { } name ? null
        : Content.Get<SkyControllerDataTemplate>(name) ?? throw new SwitchException($"--sky takes {string.Join(", ", Content.All<SkyControllerDataTemplate>().Keys)}, not '{name}'.");

    public PictureSettings Picture => Text("preset") switch
    {
        "low" => PictureSettings.Low,
        "medium" or null => PictureSettings.Medium,
        "high" => PictureSettings.High,
        var other => throw new SwitchException($"--preset takes low, medium or high, not '{other}'."),
    };

    public (int Width, int Height) Size
    {
        get
        {
            if (Text("size") is not { } text) return (1280, 720);
            return text.Split('x') is [var wide, var high] && int.TryParse(wide, CultureInfo.InvariantCulture, out int width)
                && int.TryParse(high, CultureInfo.InvariantCulture, out int height) && width is > 0 and <= 8192 && height is > 0 and <= 8192 ? (width, height)
                : throw new SwitchException($"--size takes a width and a height like 1280x720, not '{text}'.");
        }
    }
}
