namespace Roadmirth.Game.Foundation;

/// What the player must be told waits here until a screen can tell him. Each thing once a game, unless it begins anew.
public static class Notices
{
    sealed class State
    {
        public readonly HashSet<string> Told = [];
        public readonly Queue<string> Waiting = [];
    }

    static State Now => GameHost.State<State>();

    public static bool IsEmpty => Now.Waiting.Count == 0;

    /// The key of a text.
    public static void Tell(string key, bool isNew = false)
    {
        if (!Now.Told.Add(key) && !(isNew && !Now.Waiting.Contains(key))) return;
        Now.Waiting.Enqueue(key);
    }

    /// Whoever takes it shows it.
    public static bool TryTake(out Words text)
    {
        bool hasOne = Now.Waiting.TryDequeue(out var key);
        text = hasOne ? Words.Of(key!) : default;
        return hasOne;
    }
}
