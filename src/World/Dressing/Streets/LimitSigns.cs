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

    internal static Prop Of(int limit, int back)
    {
        var sign = Sign("", limit, back);
        twins.GetOrAdd(sign, _ => Sign(" mph", InMiles(limit), InMiles(back)));
        return sign;
    }

    static Prop Sign(string unit, int number, int back) => Statues.Sign($"limit {number} {back}{unit}", (f, broken) => Signs.Limit(f, number, broken, back));
}
