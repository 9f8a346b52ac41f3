namespace Roadmirth.Tests;

public sealed class DiskFolderTests : IDisposable
{
    readonly DirectoryInfo home = Directory.CreateTempSubdirectory();
    string Place => Path.Combine(home.FullName, "new", "Roadmirth");

    public void Dispose() => home.Delete(recursive: true);

    [Fact]
    public void Replaces_a_file_and_keeps_the_old_one_when_asked()
    {
        using var folder = new DiskFolder(Place);
        Assert.Null(folder.Read("save"));
        folder.Replace("save", "one"u8);
        folder.Write("next", "two"u8);
        folder.Move("next", "save", "old");
        folder.Write("next", "three"u8);
        folder.Move("next", "save", "old");
        Assert.Equal(("three", "two"), (Text("save"), Text("old")));
        Assert.Throws<IOException>(() => folder.Read("save", 4));

        string Text(string file) => System.Text.Encoding.UTF8.GetString(folder.Read(file)!);
    }

    [Fact]
    public void One_game_at_a_time_owns_it()
    {
        using var second = new DiskFolder(Place);
        using (var first = new DiskFolder(Place))
        {
            Assert.True(first.Claim());
            Assert.False(second.Claim());
        }
        Assert.True(second.Claim());
    }
}
