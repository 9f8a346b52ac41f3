using System.Collections.Concurrent;

namespace Roadmirth.World;

/// Speed limits at the roadside. Each sign has a twin in miles: a driver reads the same number there as on his displays.
public static class LimitSigns
{
    const float milesPerKilometre = .621371f;

    static readonly ConcurrentDictionary<Prop, Prop> twins = new();

    /// By their signs in kilometres.
    public static IEnumerable<KeyValuePair<Prop, Prop>> Twins => twins;

    /// As signs round it.
    public static int InMiles(float kilometres) => (int)MathF.Round(kilometres * milesPerKilometre / 5) * 5;

    /// A sign as it stands there in one of the units.
    public static Prop In(Prop sign, bool miles) => miles && twins.TryGetValue(sign, out var twin) ? twin : sign;

    internal static Prop Of(int limit)
    {
        var sign = Sign($"limit {limit}", limit);
        twins.GetOrAdd(sign, _ => Sign($"limit {InMiles(limit)} mph", InMiles(limit)));
        return sign;
    }

    static Prop Sign(string key, int number) => Statues.Sign(key, (f, broken) => Signs.Limit(f, number, broken));
}
