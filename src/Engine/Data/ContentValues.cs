using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Roadmirth.Engine;

/// `[1.5, 20]`
sealed class Vector2Json : JsonConverter<Vector2>
{
    public override Vector2 Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => new(Numbers.Read(ref reader, 2));
    public override void Write(Utf8JsonWriter writer, Vector2 value, JsonSerializerOptions options) => Numbers.Write(writer, [value.X, value.Y]);
}

/// `[1.5, 0, 20]`
sealed class Vector3Json : JsonConverter<Vector3>
{
    public override Vector3 Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => new(Numbers.Read(ref reader, 3));
    public override void Write(Utf8JsonWriter writer, Vector3 value, JsonSerializerOptions options) => Numbers.Write(writer, [value.X, value.Y, value.Z]);
}

static class Numbers
{
    public static ReadOnlySpan<float> Read(ref Utf8JsonReader reader, int count)
    {
        var numbers = new float[count];
        if (reader.TokenType != JsonTokenType.StartArray) throw new JsonException($"Expected {count} numbers in brackets");
        for (int i = 0; i < count; i++)
            numbers[i] = reader.Read() && reader.TokenType == JsonTokenType.Number ? reader.GetSingle() : throw new JsonException($"Expected {count} numbers");
        return reader.Read() && reader.TokenType == JsonTokenType.EndArray ? numbers : throw new JsonException($"Expected no more than {count} numbers");
    }

    public static void Write(Utf8JsonWriter writer, ReadOnlySpan<float> numbers)
    {
        writer.WriteStartArray();
        foreach (float number in numbers) writer.WriteNumberValue(number);
        writer.WriteEndArray();
    }
}

/// `"#E8A13C"`
sealed class ColorJson : JsonConverter<Color>
{
    public override Color Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
        reader.GetString() is ['#', _, _, _, _, _, _] text && uint.TryParse(text.AsSpan(1), NumberStyles.HexNumber, CultureInfo.InvariantCulture, out uint rgb)
            ? new(rgb) : throw new JsonException("Expected a colour like \"#E8A13C\"");

    public override void Write(Utf8JsonWriter writer, Color value, JsonSerializerOptions options) =>
        writer.WriteStringValue($"#{value.Bytes & 255:X2}{value.Bytes >> 8 & 255:X2}{value.Bytes >> 16 & 255:X2}");
}

/// `"lowLoader"`. Whoever misspells one is told which there are.
sealed class WordJson : JsonConverterFactory
{
    public override bool CanConvert(Type type) => type.IsEnum;
    public override JsonConverter CreateConverter(Type type, JsonSerializerOptions options) => (JsonConverter)Activator.CreateInstance(typeof(Of<>).MakeGenericType(type))!;

    sealed class Of<T> : JsonConverter<T> where T : struct, Enum
    {
        static readonly Dictionary<string, T> words = Enum.GetNames<T>().ToDictionary(JsonNamingPolicy.CamelCase.ConvertName, Enum.Parse<T>, StringComparer.OrdinalIgnoreCase);

        public override T Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
        {
            var word = reader.TokenType == JsonTokenType.String ? reader.GetString()! : "";
            return words.TryGetValue(word, out var value) ? value : throw new JsonException($"'{word}' is none of {string.Join(", ", words.Keys)}");
        }

        public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) => writer.WriteStringValue(JsonNamingPolicy.CamelCase.ConvertName($"{value}"));
    }
}
