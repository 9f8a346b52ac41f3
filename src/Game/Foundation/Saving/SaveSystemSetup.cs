namespace Roadmirth.Game.Foundation;

/// Loads the save before anybody reads it, and writes it when the game ends.
[Order(-1000)]
public sealed class SaveSystemSetup : Component
{
    const double secondsBetweenTries = 10;
    double nextTry;

    public string fileName { get; init; } = "Profile.bin";
    /// The first scene ends soon; the last save must not depend on it.
    public bool dontDestroyOnLoad { get; init; } = true;

    protected override void OnCreated()
    {
        SaveSystem.Initialize(fileName);
        if (dontDestroyOnLoad) Game.Scenes.Keep(Thing);
        Game.Quitting.Listen(this, () => { CloseBatches(); SaveSystem.SaveToDisk(); });
    }

    protected override void OnLateUpdate()
    {
        CloseBatches();
        // A full disk may have room again before anybody asks.
        if (!SaveSystem.HasFailed || Clock.RealNow < nextTry) return;
        nextTry = Clock.RealNow + secondsBetweenTries;
        SaveSystem.SaveToDisk();
    }

    /// Batches are over within a call. One that isn't was forgotten, and would keep everything from being saved.
    void CloseBatches()
    {
        if (SaveSystem.IsBatchOpen) Game.Log.Warn("[SaveGame] Somebody forgot to end a batch");
        while (SaveSystem.IsBatchOpen) SaveSystem.EndBatch();
    }
}
