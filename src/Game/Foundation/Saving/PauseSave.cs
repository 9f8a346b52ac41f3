using System.Diagnostics;

namespace Roadmirth.Game.Foundation;

/// Saves everything when the player turns away: whoever holds state registers how it is saved, and all of it becomes one
/// write. Closing the window counts as turning away.
[Single(Second.RemovesItsObject, Stays = true)]
public sealed class PauseSave : Component
{
    public const int OrderGameplay = 0, OrderProperties = 10, OrderPlayerData = 20;

    readonly record struct Entry(Action Save, int Order, string Name);

    sealed class State
    {
        public readonly List<Entry> Entries = [];
        public int DiskWrites, Contributors, Saves;
        public double Ms;
    }

    static State Now => GameHost.State<State>();

    public static int LastDiskWrites => Now.DiskWrites;
    public static double LastMs => Now.Ms;
    public static int LastContributors => Now.Contributors;
    public static int PauseSaveCount => Now.Saves;
    public static int ContributorCount => Now.Entries.Count;
    public static string ContributorNames => string.Join(',', Now.Entries.Select(entry => entry.Name));

    /// Lower orders save first, equal ones as they came.
    public static void Register(Action? save, int order, string? name = null)
    {
        if (save == null) return;
        Unregister(save);
        int place = Now.Entries.FindIndex(entry => entry.Order > order);
        Now.Entries.Insert(place < 0 ? Now.Entries.Count : place, new(save, order, name ?? save.Method.DeclaringType?.Name ?? ""));
    }

    public static void Unregister(Action? save) => Now.Entries.RemoveAll(entry => entry.Save == save);

    /// One that fails never keeps the others from being saved.
    public static void SaveNow()
    {
        var (now, log) = (Now, GameHost.Current.Log);
        long start = Stopwatch.GetTimestamp();
        int writes = SaveSystem.DiskWriteCount, contributors = 0;
        using (SaveSystem.Batch())
        {
            foreach (var entry in now.Entries.ToArray())
                try { entry.Save(); contributors++; }
                catch (Exception mistake) { log.Error(null, $"[PauseSave] {entry.Name}", mistake); }
        }
        SaveSystem.SaveToDisk();
        GameHost.Current.Preferences.Flush();
        (now.DiskWrites, now.Contributors, now.Ms) = (SaveSystem.DiskWriteCount - writes, contributors, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        now.Saves++;
    }

    protected override void OnCreated()
    {
        Game.Minimised.Listen(this, isAway => { if (isAway) SaveNow(); });
        Game.Quitting.Listen(this, SaveNow);
    }
}
