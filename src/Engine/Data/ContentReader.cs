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
        Converters = { new JsonStringEnumConverter(JsonNamingPolicy.CamelCase, allowIntegerValues: false), new Vector2Json(), new Vector3Json(), new ColorJson() },
    };

    /// One file. Null when there is an error, which then stands in the list.
    public T? Read<T>(string file, List<ContentError> errors) where T : class
    {
        try
        {
            var read = JsonSerializer.Deserialize<T>(File.ReadAllBytes(Path.Combine(folder, file)), strict);
            if (read == null) errors.Add(new(file, 1, "nothing in it"));
            return read;
        }
        catch (JsonException mistake) { errors.Add(new(file, (int)(mistake.LineNumber ?? 0) + 1, Reason(mistake))); }
        catch (Exception mistake) when (mistake is IOException or UnauthorizedAccessException) { errors.Add(new(file, 0, mistake.Message)); }
        return null;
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
