using System.Text.Json;

namespace Roadmirth.Lives;

/// How fast each truck gets on in each region and what it burns there, as `TestDrive --rates` has measured it.
static class Rates
{
    sealed record Load(float Tonnes, float Kmh, float Litres);
    sealed record Entry(string Region, string Truck, float YardSeconds, Load Alone, Load Light, Load Heavy);
    sealed record Listing(Entry[] Rates);

    static readonly Dictionary<(string Region, string Truck), Entry> all = Read();

    static Dictionary<(string, string), Entry> Read()
    {
        using var file = typeof(Rates).Assembly.GetManifestResourceStream("rates.json")!;
        return JsonSerializer.Deserialize<Listing>(file, JsonSerializerOptions.Web)!.Rates.ToDictionary(static entry => (entry.Region, entry.Truck));
    }

    /// To take a trailer out of one yard and to bring it into a bay of another.
    public static double YardMinutes(string region) => all[(region, "juniper")].YardSeconds / 60;

    /// Of a kilometre of road.
    public static (double Minutes, double Litres) Of(string region, string truck, float tonnes)
    {
        var entry = all[(region, truck)];
        if (tonnes <= 0) return (60 / entry.Alone.Kmh, entry.Alone.Litres);
        float share = (tonnes - entry.Light.Tonnes) / (entry.Heavy.Tonnes - entry.Light.Tonnes);
        return (60 / float.Lerp(entry.Light.Kmh, entry.Heavy.Kmh, share), float.Lerp(entry.Light.Litres, entry.Heavy.Litres, share));
    }
}
