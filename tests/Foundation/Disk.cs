namespace Roadmirth.Tests;

static class Disk
{
    /// One that holds what another one held at some moment.
    public static MemoryFolder With(Dictionary<string, byte[]> files)
    {
        var disk = new MemoryFolder();
        foreach (var (name, bytes) in files) disk.Files.Add(name, bytes);
        return disk;
    }
}
