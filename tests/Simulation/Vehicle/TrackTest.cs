using Roadmirth.TestDrive;

namespace Roadmirth.Tests;

/// Vehicles on a test track.
public abstract class TrackTest : IDisposable
{
    protected readonly Track track = new();

    public void Dispose()
    {
        Assert.Empty(track.Game.Log.Errors);
        track.Dispose();
    }
}
