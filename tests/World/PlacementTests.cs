using System.Text;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// What designers placed: in files, under their hands, and back again.
public class PlacementTests : GameTest
{
    const string region = "WorldRegion2", file = region + ".json";

    public static TheoryData<string> Regions => [.. RegionRecord.All.Select(record => record.Id)];

    static string Stored(string region) => File.ReadAllText(Content.File($"roadsides/{region}.json"));

    static MemoryFolder Folder(string text)
    {
        var folder = new MemoryFolder();
        folder.Write(file, Encoding.UTF8.GetBytes(text));
        return folder;
    }

    Workbench Open(DataFolder folder)
    {
        var bench = new Workbench(region, folder);
        Game.Add(new Thing("Roadsides", bench));
        bench.Open();
        return bench;
    }

    static string Text(DataFolder folder) => Encoding.UTF8.GetString(folder.Read(file)!);

    /// So that two people's work merges.
    [Theory, MemberData(nameof(Regions))]
    public void Files_are_written_as_the_mode_writes_them(string id)
    {
        var things = Roadsides.Of(id)!.Select(one => KeyValuePair.Create(one.Key, PlacedText.Of(one.Value.Grow(one.Key, []))));
        Assert.Equal(Stored(id), PlacedText.File(things));
    }

    [Fact]
    public void Fifty_changes_taken_back_leave_the_file_as_it_was()
    {
        var folder = Folder(Stored(region));
        var bench = Open(folder);
        var dice = new Random(7);
        var texts = new Stack<string>();
        for (int i = 0; i < 50; i++)
        {
            Assert.Null(bench.Save());
            texts.Push(Text(folder));
            Component[] all = [.. bench.Thing.All<Component>().Where(part => Templates.Subject(part.Thing) == part)];
            var one = all[dice.Next(all.Length)];
            switch (dice.Next(5))
            {
                case 0: one.Thing.Position += new Vector3(dice.NextSingle(), 0, 1); break;
                case 1: one.Thing.DestroyNow(); break;
                case 2: bench.Thing.Add(PlacedText.Copy(one.Thing, bench.FreeId("Copy"))); break;
                case 3: bench.Thing.Add(Templates.New(nameof(VegetationPlanter), bench.FreeId("Plants"))).Add(Templates.New("spruce")); break;
                default:
                    var setting = Handles.Of(one.GetType()).FirstOrDefault(handle => handle.Type == typeof(bool) && handle.Setting != null);
                    if (setting == null) one.Thing.Angles += new Vector3(0, 10, 0);
                    else setting.Write(one, !(bool)setting.Read(one)!);
                    break;
            }
            Assert.True(bench.Note());
        }
        while (texts.TryPop(out var before))
        {
            Assert.True(bench.Undo());
            Assert.Null(bench.Save());
            Assert.Equal(before, Text(folder));
        }
        Assert.False(bench.Undo());
        Assert.Equal(Stored(region), Text(folder));
    }

    [Theory]
    [InlineData("\"PavementArea\"", "\"PavementAria\"", "PavementAria", false)]
    [InlineData("\"generateCurb\"", "\"generateKerb\"", "generateKerb", false)]
    [InlineData("\"limestone\"", "\"lemonstone\"", "lemonstone", true)] // he can choose another on its page
    [InlineData("\"wallHeight\": 0.6", "\"wallHeight\": \"high\"", "wallHeight", false)]
    public void A_wrong_word_is_told_and_the_rest_opens(string word, string wrong, string named, bool opens)
    {
        string text = Stored(region);
        int at = text.IndexOf(word, StringComparison.Ordinal);
        text = text[..at] + wrong + text[(at + word.Length)..];
        var folder = Folder(text);
        var bench = Open(folder);
        var (id, fault) = Assert.Single(bench.Faults);
        Assert.Contains(named, fault);
        Assert.Equal(opens, bench.Find(id) != null);
        Assert.Equal(Roadsides.Of(region)!.Count - (opens ? 0 : 1), bench.Thing.Children.Count);
        // what wasn't understood is saved as it was
        bench.Thing.Children.ToArray()[^1].Position += Vector3.UnitX;
        Assert.Null(bench.Save());
        Assert.Contains(wrong, Text(folder));
    }

    sealed class FullFolder(string text) : DataFolder
    {
        public override string Path => "full";
        public override bool Has(string file) => true;
        public override byte[]? Read(string file, int limit = longest) => Encoding.UTF8.GetBytes(text);
        public override void Write(string file, ReadOnlySpan<byte> bytes) => throw new IOException("No space left on device");
        public override void Move(string from, string to, string? replaced = null) => throw new IOException("No such file");
        public override void Delete(string file) { }
    }

    [Fact]
    public void When_the_disk_is_full_the_work_stays_open()
    {
        var bench = Open(new FullFolder(Stored(region)));
        bench.Thing.Children.ToArray()[0].Position += Vector3.UnitX;
        Assert.Contains("No space", bench.Save());
        Assert.False(bench.IsSaved);
        Assert.True(bench.CanUndo);
    }
}
