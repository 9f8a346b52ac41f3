using System.Text.Json;
using System.Text.Json.Serialization;

namespace Roadmirth.Game.Environment;

/// A colour that changes from stop to stop: `"#E8A13C"`, or several at equal distances: `["#E8A13C", "#40506A"]`.
/// It answers in linear light, where colours mix as light does.
[JsonConverter(typeof(GradientJson))]
public sealed class Gradient(params (float At, Color Colour)[] stops)
{
    readonly (float At, Vector3 Light)[] stops = [.. stops.Select(stop => (stop.At, Linear(stop.Colour)))];

    public bool EndsAsItBegins => stops[0].Light == stops[^1].Light;

    public Vector3 this[float at]
    {
        get
        {
            int next = 0;
            while (next < stops.Length && stops[next].At <= at) next++;
            if (next == 0) return stops[0].Light;
            if (next == stops.Length) return stops[^1].Light;
            var (from, to) = (stops[next - 1], stops[next]);
            return Vector3.Lerp(from.Light, to.Light, (at - from.At) / (to.At - from.At));
        }
    }

    public static Vector3 Linear(Color colour)
    {
        var shown = new Vector3(colour.Red, colour.Green, colour.Blue);
        return shown * shown;
    }
}

sealed class GradientJson : JsonConverter<Gradient>
{
    public override Gradient Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
    {
        if (reader.TokenType != JsonTokenType.StartArray) return new((0, JsonSerializer.Deserialize<Color>(ref reader, options)));
        var colours = JsonSerializer.Deserialize<Color[]>(ref reader, options)!;
        if (colours.Length < 2) throw new JsonException("Expected two colours or more");
        return new([.. colours.Select((colour, i) => (i / (colours.Length - 1f), colour))]);
    }

    public override void Write(Utf8JsonWriter writer, Gradient value, JsonSerializerOptions options) => throw new NotSupportedException("Gradients are only read.");
}
