namespace Roadmirth.Game.Shell;

/// Named signals that make buttons shine: whoever has news sets one, and the buttons needn't know him.
public static class UIShineSignalBus
{
    public const string Sale = "Sale";

    sealed class State
    {
        public readonly HashSet<string> Active = new(StringComparer.Ordinal);
        public readonly Signal<(string Key, bool IsActive)> Changed = new();
    }

    static State Now => GameHost.State<State>();

    /// Only for real changes.
    public static Signal<(string Key, bool IsActive)> OnSignalChanged => Now.Changed;

    public static bool IsActive(string signalKey) => Now.Active.Contains(signalKey);

    public static void SetActive(string signalKey, bool active)
    {
        if (string.IsNullOrWhiteSpace(signalKey)) return;
        if (active ? Now.Active.Add(signalKey) : Now.Active.Remove(signalKey)) OnSignalChanged.Send((signalKey, active));
    }
}
