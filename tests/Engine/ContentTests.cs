namespace Roadmirth.Tests;

public sealed class ContentTests : IDisposable
{
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory();
    readonly List<ContentError> errors = [];

    public void Dispose() => folder.Delete(recursive: true);

    public enum Kind { Tanker, LowLoader }

    [Content("trailers")]
    public sealed record Trailer(string Name, Kind Kind, [Within(-1, 30)] float Length, [Within(-10, 10)] Vector3 Hitch, Color Paint, string? Note = null) : IChecked
    {
        public IEnumerable<string> Faults() { if (Length <= 0) yield return "has no length"; }
    }

    const string good = """
        {
          "name": "Big one",
          "kind": "lowLoader",
          "length": 13.6,
          "hitch": [0, 1.1, 6],
          "paint": "#E8A13C"
        }
        """;

    SortedDictionary<string, Trailer> Read(params (string Name, string Text)[] files)
    {
        var place = folder.CreateSubdirectory("trailers");
        foreach (var (name, text) in files) File.WriteAllText(Path.Combine(place.FullName, name), text);
        return new ContentReader(folder.FullName).All<Trailer>(errors);
    }

    [Fact]
    public void Reads_records_by_the_names_of_their_files()
    {
        var trailer = Read(("long.json", good))["long"];
        Assert.Equal(new("Big one", Kind.LowLoader, 13.6f, new(0, 1.1f, 6), new(0xE8A13C)), trailer);
        Assert.Empty(errors);
    }

    [Fact]
    public void Reports_every_bad_file_at_once_with_line_and_reason()
    {
        var read = Read(
            ("comma.json", good.Replace("\"Big one\",", "\"Big one\"")),
            ("far.json", good.Replace("[0, 1.1, 6]", "[0, 1.1, 60]")),
            ("good.json", good),
            ("long.json", good.Replace("13.6", "130.6")),
            ("missing.json", good.Replace("  \"length\": 13.6,\n", "")),
            ("short.json", good.Replace("13.6", "0")),
            ("text.json", good.Replace("13.6", "\"13.6\"")),
            ("twice.json", good.Replace("\"length\"", "\"name\"")),
            ("unknown.json", good.Replace("\"length\"", "\"lenght\"")),
            ("vector.json", good.Replace("[0, 1.1, 6]", "[0, 1.1]")),
            ("word.json", good.Replace("lowLoader", "lowLoder")));
        Assert.Equal(["good", "short"], read.Keys);
        Assert.Equal(["comma:3", "far:5", "long:4", "missing:6", "short:0", "text:4", "twice:4", "unknown:4", "vector:5", "word:3"],
            errors.Select(error => $"{Path.GetFileNameWithoutExtension(error.File)}:{error.Line}"));
        Assert.Equal("length: 130.6 is not between -1 and 30", errors[2].Reason);
        Assert.Equal("missing 'length'", errors[3].Reason);
        Assert.Equal("unknown key 'lenght'", errors[7].Reason);
        Assert.Equal("kind: 'lowLoder' is none of tanker, lowLoader", errors[9].Reason);
    }

    [Content("yards")]
    public sealed record Yard(Spot[] Spots);
    public sealed record Spot(float X, float Z, Vector3[] Way);

    [Fact]
    public void Finds_every_mistake_in_a_list()
    {
        var place = folder.CreateSubdirectory("yards");
        File.WriteAllText(Path.Combine(place.FullName, "mill.json"), """
            {
              "spots": [
                {"x": 1, "z": 2, "way": []},
                {"x": 1, "y": 2, "way": []},
                {
                  "x": 1, "z": 3,
                  "way": [[0, 1]]
                },
                {"x": "one", "z": 2, "way": []}
              ]
            }
            """);
        Assert.Empty(new ContentReader(folder.FullName).All<Yard>(errors));
        Assert.Equal([4, 7, 9], errors.Select(error => error.Line));
    }

    [Fact]
    public void The_games_own_content_is_without_fault() =>
        Assert.Empty(Content.Check(typeof(FoundationObjects).Assembly));
}
