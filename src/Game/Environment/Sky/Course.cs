using System.Text.Json;
using System.Text.Json.Serialization;

namespace Roadmirth.Game.Environment;

/// A number within two hours: always the same, `0.4`, or several values at equal distances, `[0, 0.8, 0]`.
[JsonConverter(typeof(CourseJson))]
public sealed class Course(params float[] values)
{
    public bool EndsAsItBegins => values[0] == values[^1];

    /// From 0 to 1.
    public float this[float at]
    {
        get
        {
            float place = Math.Clamp(at, 0, 1) * (values.Length - 1);
            int from = Math.Min((int)place, Math.Max(0, values.Length - 2));
            return float.Lerp(values[from], values[Math.Min(from + 1, values.Length - 1)], place - from);
        }
    }
}

sealed class CourseJson : JsonConverter<Course>
{
    public override Course Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
    {
        if (reader.TokenType == JsonTokenType.Number) return new(reader.GetSingle());
        var values = JsonSerializer.Deserialize<float[]>(ref reader, options)!;
        return values.Length > 1 ? new(values) : throw new JsonException("Expected two numbers or more");
    }

    public override void Write(Utf8JsonWriter writer, Course value, JsonSerializerOptions options) => throw new NotSupportedException("Courses are only read.");
}
