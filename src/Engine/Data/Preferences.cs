using System.Collections.Concurrent;
using System.Text.Json;

namespace Roadmirth.Engine;

/// Small things that belong to this machine and not to the saved game: whether to ask for the cloud, which music folder.
/// In memory until they are flushed. Any thread may read them.
public sealed class Preferences(GameHost game)
{
    const string file = "preferences.json";
    readonly ConcurrentDictionary<string, JsonElement> values = Load(game);
    bool isDirty;

    public bool Has(string name) => values.ContainsKey(name);
    public int GetInt(string name, int otherwise = 0) =>
        values.TryGetValue(name, out var value) && value.ValueKind == JsonValueKind.Number && value.TryGetInt32(out int number) ? number : otherwise;
    public string GetText(string name, string otherwise = "") =>
        values.TryGetValue(name, out var value) && value.ValueKind == JsonValueKind.String ? value.GetString()! : otherwise;

    public void SetInt(string name, int value) => Set(name, JsonSerializer.SerializeToElement(value));
    public void SetText(string name, string value) => Set(name, JsonSerializer.SerializeToElement(value));
    public void Delete(string name) => isDirty |= values.TryRemove(name, out _);

    void Set(string name, JsonElement value)
    {
        if (values.TryGetValue(name, out var old) && JsonElement.DeepEquals(old, value)) return;
        (values[name], isDirty) = (value, true);
    }

    /// A failure is logged, and the next flush tries again.
    public void Flush()
    {
        if (!isDirty) return;
        try
        {
            game.Folder.Replace(file, JsonSerializer.SerializeToUtf8Bytes(values));
            isDirty = false;
        }
        catch (Exception mistake) when (mistake is IOException or UnauthorizedAccessException) { game.Log.Warn($"Preferences weren't saved: {mistake.Message}"); }
    }

    static ConcurrentDictionary<string, JsonElement> Load(GameHost game)
    {
        try { return game.Folder.Read(file, 1 << 20) is { } bytes ? JsonSerializer.Deserialize<ConcurrentDictionary<string, JsonElement>>(bytes) ?? [] : []; }
        catch (Exception mistake) when (mistake is IOException or UnauthorizedAccessException or JsonException)
        {
            game.Log.Warn($"Preferences can't be read and begin anew: {mistake.Message}");
            return [];
        }
    }
}
