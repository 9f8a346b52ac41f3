using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;

namespace Roadmirth.Engine;

/// Which numbers a content file may give: `record Motor([Within(20, 1500)] float Kilowatts)`. In a list or a vector it holds
/// for each of them.
[AttributeUsage(AttributeTargets.Parameter)]
public sealed class WithinAttribute(double least, double most) : Attribute
{
    /// Makes the reader ask.
    internal static void Watch(JsonTypeInfo type)
    {
        foreach (var property in type.Properties)
            if (property.AssociatedParameter?.AttributeProvider?.GetCustomAttributes(typeof(WithinAttribute), false) is [WithinAttribute range])
                property.CustomConverter = (JsonConverter)Activator.CreateInstance(typeof(Guard<>).MakeGenericType(property.PropertyType), range)!;
    }

    void Check(Utf8JsonReader ahead)
    {
        int open = 0;
        do
        {
            if (ahead.TokenType == JsonTokenType.StartArray) open++;
            else if (ahead.TokenType == JsonTokenType.EndArray) open--;
            else if (ahead.TokenType == JsonTokenType.Number && !(ahead.GetDouble() >= least && ahead.GetDouble() <= most))
                throw new JsonException(string.Create(CultureInfo.InvariantCulture, $"{ahead.GetDouble()} is not between {least} and {most}"));
        }
        while (open > 0 && ahead.Read());
    }

    sealed class Guard<T>(WithinAttribute range) : JsonConverter<T>
    {
        public override T? Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
        {
            range.Check(reader);
            return ((JsonConverter<T>)options.GetConverter(typeof(T))).Read(ref reader, type, options);
        }

        public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) => JsonSerializer.Serialize(writer, value, options);
    }
}
