namespace Roadmirth.Game.Foundation;

/// Rows of records as JSON: `{"Items":[…]}`, since a saved text always holds one record.
public static class JsonHelper
{
    public sealed class Wrapper<T> { public T[] Items = []; }

    public static string ToJson<T>(T[] array, bool prettyPrint = false) => RecordJson.Write(new Wrapper<T> { Items = array }, prettyPrint);

    /// Empty for a text without them.
    public static T[] FromJson<T>(string json)
    {
        if (RecordJson.TryRead<Wrapper<T>>(json, out var wrapper, out var reason)) return wrapper.Items;
        GameHost.Current.Log.Warn($"[JsonHelper] {reason}");
        return [];
    }
}
