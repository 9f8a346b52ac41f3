using System.Reflection;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;
using System.Text.RegularExpressions;

namespace Roadmirth.Engine;

/// Reads what people write by hand, so strictly that a slip of the pen is found before anyone plays: unknown, missing and
/// doubled keys are errors, and so is text where a number belongs.
public sealed partial class ContentReader(string folder)
{
    static readonly JsonSerializerOptions strict = new()
    {
        PropertyNamingPolicy = JsonNamingPolicy.CamelCase,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        AllowDuplicateProperties = false,
        RespectNullableAnnotations = true,
        RespectRequiredConstructorParameters = true,
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { WithinAttribute.Watch } },
        Converters = { new WordJson(), new Vector2Json(), new Vector3Json(), new ColorJson() },
    };

    /// A single value, as a file would say it, and back. Of what can't be read, the reason.
    public static string Write(object? value, Type type) => JsonSerializer.Serialize(value, type, strict);

    public static bool TryValue(JsonElement value, Type type, out object? read, out string reason)
    {
        (read, reason) = (null, "");
        try { read = value.Deserialize(type, strict); }
        catch (JsonException mistake) { reason = Reason(mistake); }
        return read != null;
    }

    /// What a file would say, from memory. Throws a JsonException where it can't be read.
    public static T Parse<T>(string text) where T : class => JsonSerializer.Deserialize<T>(text, strict) ?? throw new JsonException("nothing in it");

    /// One file. Null when there are errors, which then stand in the list.
    public T? Read<T>(string file, List<ContentError> errors) where T : class
    {
        int before = errors.Count;
        try
        {
            for (var text = File.ReadAllBytes(Path.Combine(folder, file)); ;)
                try
                {
                    var read = JsonSerializer.Deserialize<T>(text, strict);
                    if (read == null) errors.Add(new(file, 1, "nothing in it"));
                    return errors.Count == before ? read : null;
                }
                catch (JsonException mistake)
                {
                    errors.Add(new(file, (int)(mistake.LineNumber ?? 0) + 1, Reason(mistake)));
                    if (!Forget(text, mistake)) return null;
                }
        }
        catch (Exception mistake) when (mistake is IOException or UnauthorizedAccessException) { errors.Add(new(file, 0, mistake.Message)); }
        return null;
    }

    /// Takes the thing with the mistake out of its list, so that the next mistake can be found. All lines stay where they are.
    static bool Forget(byte[] text, JsonException mistake)
    {
        int at = 0;
        for (long line = mistake.LineNumber ?? 0; line > 0; line--) at = Array.IndexOf(text, (byte)'\n', at) + 1;
        at += (int)(mistake.BytePositionInLine ?? 0);
        var open = new Stack<(int From, bool IsList, bool IsListed)>();
        var reader = new Utf8JsonReader(text);
        try
        {
            while (reader.Read())
                if (reader.TokenType is JsonTokenType.StartObject or JsonTokenType.StartArray)
                    open.Push(((int)reader.TokenStartIndex, reader.TokenType == JsonTokenType.StartArray, open.TryPeek(out var around) && around.IsList));
                else if (reader.TokenType is JsonTokenType.EndObject or JsonTokenType.EndArray)
                {
                    var (from, isList, isListed) = open.Pop();
                    var thing = text.AsSpan(from..((int)reader.TokenStartIndex + 1));
                    if (isList || !isListed || from > at || from + thing.Length < at) continue;
                    for (int i = 0; i < thing.Length; i++) if (thing[i] != '\n') thing[i] = (byte)' ';
                    int gap = thing.IndexOf("    "u8);
                    if (gap >= 0) "null"u8.CopyTo(thing[gap..]);
                    return gap >= 0;
                }
        }
        catch (JsonException) { } // not even JSON
        return false;
    }

    /// Everything at the place that the type names. Bad files are left out and reported, all of them.
    public SortedDictionary<string, T> All<T>(List<ContentError> errors) where T : class
    {
        var home = typeof(T).GetCustomAttribute<ContentAttribute>() ?? throw new ArgumentException($"{typeof(T).Name} has no place in the content");
        var place = home.Place;
        var all = new SortedDictionary<string, T>(StringComparer.Ordinal);
        if (home.IsOne)
        {
            if (Read<T>(place, errors) is { } only) Add("", only, place);
            return all;
        }
        if (place.EndsWith(".json", StringComparison.Ordinal))
        {
            foreach (var (id, record) in Read<Dictionary<string, T>>(place, errors) ?? []) Add(id, record, place);
            return all;
        }
        if (!Directory.Exists(Path.Combine(folder, place)))
        {
            errors.Add(new(place, 0, "no such folder"));
            return all;
        }
        foreach (var path in Directory.GetFiles(Path.Combine(folder, place), "*.json").Order(StringComparer.Ordinal))
            if (Read<T>($"{place}/{Path.GetFileName(path)}", errors) is { } record)
                Add(Path.GetFileNameWithoutExtension(path), record, $"{place}/{Path.GetFileName(path)}");
        return all;

        void Add(string id, T record, string file)
        {
            all.Add(id, record);
            if (record is IChecked known)
                errors.AddRange(known.Faults().Select(fault => new ContentError(file, LineOf(fault, file), id == "" ? fault : $"{id}: {fault}")));
        }
    }

    /// Where the first name that a fault quotes stands in the file.
    int LineOf(string fault, string file) => Quoted().Match(fault) is { Success: true } name
        ? 1 + Array.FindIndex(File.ReadAllLines(Path.Combine(folder, file)), line => line.Contains($"\"{name.Groups[1].Value}\"")) : 0;

    /// In the words of whoever wrote the file, not of the library.
    static string Reason(JsonException mistake)
    {
        var text = Position().Replace(mistake.Message, "");
        var names = Quoted().Matches(text).Select(match => match.Groups[1].Value).ToArray();
        if (text.Contains("could not be mapped")) return $"unknown key '{names[0]}'";
        if (text.Contains("missing required")) return $"missing {string.Join(", ", names[1..].Select(name => $"'{name}'"))}";
        return mistake.Path is { Length: > 2 } path ? $"{path[2..]}: {text}" : text;
    }

    [GeneratedRegex(@" Path: .*$| LineNumber: .*$", RegexOptions.Singleline)] private static partial Regex Position();
    [GeneratedRegex("'([^']*)'")] private static partial Regex Quoted();
}
