namespace Roadmirth.Game.Foundation;

/// The one store for everything that a player earns: values by key, written as one file when somebody asks for it.
/// This part holds the values; a missing one is never an error.
public static partial class SaveSystem
{
    static SaveStore Now => GameHost.State<SaveStore>();

    public static void SetInt(string name, int value) => SetString(name, SaveText.Of(value));
    public static void SetFloat(string name, float value) => SetString(name, SaveText.Of(value));
    public static void SetBool(string name, bool value) => SetString(name, SaveText.Of(value));
    public static void SetVector2(string name, Vector2 value) => SetString(name, SaveText.Of(value.X, value.Y));
    public static void SetVector3(string name, Vector3 value) => SetString(name, SaveText.Of(value.X, value.Y, value.Z));
    public static void SetColor(string name, Color value) => SetString(name, SaveText.Of(value.Red, value.Green, value.Blue, value.Opacity));

    /// In memory only. The same text again changes nothing, so that it costs no write.
    public static void SetString(string name, string value)
    {
        if (string.IsNullOrEmpty(name)) return;
        var data = Now.Data ??= new();
        var scrambled = Scramble.Turn(value ?? "");
        if (data.Find(name) is not { } item) data.items.Add(new(name, scrambled));
        else if (item.Value != scrambled) item.Value = scrambled;
        else return;
        Now.IsDirty = true;
    }

    public static int GetInt(string name, int otherwise = 0) => Text(name) is { } text ? SaveText.Int(text) : otherwise;
    public static float GetFloat(string name, float otherwise = 0) => Text(name) is { } text ? SaveText.Float(text) : otherwise;
    public static bool GetBool(string name, bool otherwise = false) => Text(name) is { } text ? text == "1" : otherwise;
    public static string GetString(string name, string otherwise = "") => Text(name) ?? otherwise;
    public static Vector2 GetVector2(string name, Vector2 otherwise = default) => Numbers(name, 2) is { } n ? new(n) : otherwise;
    public static Vector3 GetVector3(string name, Vector3 otherwise = default) => Numbers(name, 3) is { } n ? new(n) : otherwise;
    public static Color GetColor(string name) => GetColor(name, new(0xFFFFFF));
    public static Color GetColor(string name, Color otherwise) => Numbers(name, 4) is { } n ? Color.Of(n[0], n[1], n[2], n[3]) : otherwise;

    static string? Text(string name) => string.IsNullOrEmpty(name) ? null : Now.Data?.Find(name) is { } item ? Scramble.Turn(item.Value) : null;
    static float[]? Numbers(string name, int count) => Text(name) is { } text ? SaveText.Floats(text, count) : null;

    public static bool HasKey(string name) => !string.IsNullOrEmpty(name) && Now.Data?.Find(name) != null;

    public static void DeleteKey(string name)
    {
        if (!string.IsNullOrEmpty(name) && Now.Data?.items.RemoveAll(item => item.Key == name) > 0) Now.IsDirty = true;
    }

    // ---- Records, as JSON under a key ----

    public static void SetRecord<T>(string name, T record, bool indent = false) where T : class => SetString(name, RecordJson.Write(record, indent));

    /// Null without one, and for a text that can't be read: that is moved to a key beside it, and the caller begins anew.
    public static T? GetRecord<T>(string name, string? complaint = null) where T : class
    {
        var text = GetString(name);
        if (string.IsNullOrWhiteSpace(text)) return null;
        if (RecordJson.TryRead<T>(text, out var record, out var reason)) return record;
        GameHost.Current.Log.Warn($"{complaint ?? $"[SaveGame] '{name}' can't be read and begins anew:"} {reason}");
        SetString(name + "_unreadable", text);
        DeleteKey(name); // else he would hear of it at each start, until somebody writes it anew
        Notices.Tell("save.damaged");
        return null;
    }
}
