using System.Collections;
using System.Globalization;
using System.Reflection;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;

namespace Roadmirth.Engine;

/// Writes and reads the records that saves are made of: classes whose public fields are what is stored, in the order of
/// their declaration. Old and new versions of a record read each other: an unknown key is passed over, a missing one keeps
/// the default.
public static class RecordJson
{
    static readonly JsonSerializerOptions compact = Options(false), indented = Options(true);

    public static string Write<T>(T record, bool indent = false) => JsonSerializer.Serialize(record, indent ? indented : compact);

    /// False for a text that holds no such record; the reason says why.
    public static bool TryRead<T>(string text, out T record, out string reason) where T : class
    {
        try
        {
            var read = JsonSerializer.Deserialize<T>(text, compact);
            (record, reason) = (read!, read == null ? "no record in it" : "");
            return read != null;
        }
        catch (Exception mistake) when (mistake is JsonException or NotSupportedException or ArgumentException)
        {
            (record, reason) = (null!, mistake.Message);
            return false;
        }
    }

    static JsonSerializerOptions Options(bool indent) => new()
    {
        IncludeFields = true,
        WriteIndented = indent,
        IndentSize = 4,
        NewLine = "\n",
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        Converters = { new ExactFloat(), new ExactDouble(), new Wording() },
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { KeepFields } },
    };

    static void KeepFields(JsonTypeInfo type)
    {
        if (type.Kind != JsonTypeInfoKind.Object) return;
        bool isVector = type.Type.Namespace == "System.Numerics";
        for (int i = type.Properties.Count - 1; i >= 0; i--)
        {
            var member = type.Properties[i];
            if (member.AttributeProvider is not FieldInfo) { type.Properties.RemoveAt(i); continue; }
            if (isVector) member.Name = member.Name.ToLowerInvariant(); // x, y, z, w
            if (member.PropertyType.IsValueType) continue;
            // A missing part is left out, so that it reads back as its default; a missing text is written as "".
            if (member.PropertyType != typeof(string)) member.ShouldSerialize = (_, value) => value != null;
            if (member.Set is { } set) member.Set = (record, value) => { if (value != null) set(record, Whole(value)); };
        }
    }

    /// An empty entry in a damaged list costs no more than itself.
    static object Whole(object value)
    {
        if (value is not (IList list and IEnumerable<object?> all) || all.All(static entry => entry != null)) return value;
        if (!list.IsFixedSize) { while (list.Contains(null)) list.Remove(null); return list; }
        object[] entries = [.. all.OfType<object>()];
        var whole = Array.CreateInstance(value.GetType().GetElementType()!, entries.Length);
        entries.CopyTo(whole, 0);
        return whole;
    }

    sealed class Wording : JsonConverter<string>
    {
        public override bool HandleNull => true;
        public override string? Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => reader.GetString();
        public override void Write(Utf8JsonWriter writer, string? value, JsonSerializerOptions options) => writer.WriteStringValue(value ?? "");
    }

    sealed class ExactFloat : JsonConverter<float>
    {
        public override float Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            reader.GetSingle() is var read && float.IsFinite(read) ? read : 0;
        public override void Write(Utf8JsonWriter writer, float value, JsonSerializerOptions options) =>
            WriteNumber(writer, float.IsFinite(value) ? value.ToString("R", CultureInfo.InvariantCulture) : "0");
    }

    sealed class ExactDouble : JsonConverter<double>
    {
        public override double Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            reader.GetDouble() is var read && double.IsFinite(read) ? read : 0;
        public override void Write(Utf8JsonWriter writer, double value, JsonSerializerOptions options) =>
            WriteNumber(writer, double.IsFinite(value) ? value.ToString("R", CultureInfo.InvariantCulture) : "0");
    }

    /// The shortest digits that read back as the same number, and 3.0 for a whole one. What isn't a number is stored as 0.
    static void WriteNumber(Utf8JsonWriter writer, string digits) =>
        writer.WriteRawValue(digits.AsSpan().ContainsAny('.', 'E') ? digits : digits + ".0", skipInputValidation: true);
}
