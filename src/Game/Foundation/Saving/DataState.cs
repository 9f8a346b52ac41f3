namespace Roadmirth.Game.Foundation;

/// Everything that is saved, in the order in which it came. The names of these two classes stand in players' files.
public sealed class DataState
{
    public List<SaveData> items = [];

    /// The first one with this key: a file from elsewhere may hold several.
    public SaveData? Find(string key)
    {
        foreach (var item in items) if (item.Key == key) return item;
        return null;
    }
}

/// A key in plain words, and its value scrambled, in memory as on the disk.
public sealed class SaveData(string key, string value)
{
    public string Key => key;
    public string Value { get; set; } = value;
}

/// Keeps values from being read at a glance. Twice gives the plain text again.
static class Scramble
{
    /// Old files need it. Below 128, so that plain letters stay one byte each.
    const char mask = (char)0x5B;

    public static string Turn(string text) => string.Create(text.Length, text, static (turned, text) =>
    {
        for (int i = 0; i < turned.Length; i++) turned[i] = (char)(text[i] ^ mask);
    });
}
