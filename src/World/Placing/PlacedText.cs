using System.Globalization;
using System.Text;

namespace Roadmirth.World;

/// Writes what designers placed as files keep it: the same objects always give the same text, a line for each setting and each part.
public static class PlacedText
{
    public static string Of(Thing thing)
    {
        var text = new StringBuilder();
        Write(text, thing, "  ", isTop: true);
        return text.ToString();
    }

    public static Thing Copy(Thing thing, string name) => ContentReader.Parse<PlacedThing>(Of(thing)).Grow(name, []);

    /// Of all things in a file, by their ids.
    public static string File(IEnumerable<KeyValuePair<string, string>> things) =>
        "{\n" + string.Join(",\n", things.OrderBy(one => one.Key, StringComparer.Ordinal).Select(one => $"  {Quoted(one.Key)}: {one.Value}")) + "\n}\n";

    static void Write(StringBuilder text, Thing thing, string margin, bool isTop)
    {
        text.Append("{ \"template\": ").Append(Quoted(Templates.Of(thing)!));
        if (!isTop && thing.Name != Templates.Of(thing)) text.Append(", \"name\": ").Append(Quoted(thing.Name));
        Add("at", thing.Position, Vector3.Zero);
        Add("turn", Half(thing.Angles), Vector3.Zero);
        Add("size", thing.Scale, Vector3.One);
        if (!thing.Active) text.Append(", \"isHidden\": true");
        var settings = Settings.Changed(Templates.Subject(thing)!).ToArray();
        Thing[] parts = [.. thing.Children.Where(static child => Templates.Of(child) != null)];
        bool isShort = !isTop && parts.Length == 0;
        if (settings.Length > 0) List("set", "{", "}", settings.Select(one => $"{Quoted(one.Name)}: {one.Value}"));
        if (parts.Length > 0) List("parts", "[", "]", parts.Select(part =>
        {
            var own = new StringBuilder();
            Write(own, part, margin + "  ", isTop: false);
            return own.ToString();
        }));
        text.Append(isShort ? " }" : $"\n{margin}}}");

        void Add(string name, Vector3 value, Vector3 usual)
        {
            Vector3 now = new(Round(value.X), Round(value.Y), Round(value.Z));
            if (now != usual) text.Append(CultureInfo.InvariantCulture, $", \"{name}\": [{now.X}, {now.Y}, {now.Z}]");
        }

        void List(string name, string open, string close, IEnumerable<string> lines) => text.Append(isShort
            ? $", \"{name}\": {open} {string.Join(", ", lines)} {close}"
            : $",\n{margin}  \"{name}\": {open}\n{margin}    {string.Join($",\n{margin}    ", lines)}\n{margin}  {close}");
    }

    /// Half a turn is the same either way round.
    static Vector3 Half(Vector3 angles)
    {
        for (int i = 0; i < 3; i++) if (Round(angles[i]) == -180) angles[i] = 180;
        return angles;
    }

    /// To the millimetre and the thousandth of a degree; never −0.
    static float Round(float value) => (float)Math.Round(value, 3) + 0f;

    static string Quoted(string text) => ContentReader.Write(text, typeof(string));
}
