namespace Roadmirth.Game.Shell;

/// A screen that others open by its key.
public sealed record UIPanelReference(string Key, Screen? Panel);

/// Screens by their keys: nobody holds a screen of somebody else's, they ask for it. The first one of a key counts.
sealed class UIPanels : Dictionary<string, Screen>
{
    public void Add(IEnumerable<UIPanelReference> panels)
    {
        foreach (var (key, panel) in panels) if (panel != null) TryAdd(key, panel);
    }

    public void Open(string key, Action<Screen> show)
    {
        if (TryGetValue(key, out var panel)) show(panel);
        else GameHost.Current.Log.Warn($"UI panel '{key}' not found.");
    }

    public void Close(string key) => this.GetValueOrDefault(key)?.Close();
    public bool IsOpen(string key) => this.GetValueOrDefault(key) is { IsOpen: true };

    public void Toggle(string key, Action<Screen> show)
    {
        if (IsOpen(key)) Close(key);
        else if (ContainsKey(key)) Open(key, show);
    }

    public void OpenOnly(string key, Action<Screen> show)
    {
        foreach (var panel in Values) panel.Close();
        if (ContainsKey(key)) Open(key, show);
    }
}
