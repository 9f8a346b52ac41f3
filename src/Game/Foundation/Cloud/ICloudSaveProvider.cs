namespace Roadmirth.Game.Foundation;

/// Where copies of the save lie: slots with names, read and written as a whole. Every call is answered once, on the main
/// thread, with a reason that the screen can tell.
public interface ICloudSaveProvider
{
    bool IsSignedIn { get; }
    /// May ask the player.
    void SignIn(Action<bool, string>? callback);
    void LoadBytes(string fileName, Action<bool, byte[]?, string>? callback);
    void SaveBytes(string fileName, byte[]? data, string? description, double playedTimeSeconds, Action<bool, string>? callback);
}
