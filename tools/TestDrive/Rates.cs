using System.Globalization;
using System.Threading.Tasks;

namespace Roadmirth.TestDrive;

/// Drives each truck along the job ways within each region, alone, with a light load and with a heavy one, as fast as signs and
/// bends allow, and writes down how long a kilometre takes and what it burns; also how long it takes to bring a trailer out of its
/// yard, and into its bay.
public static class Rates
{
    const float light = 6, share = .9f, worldScale = 25;
    static readonly (string Truck, float Pulls)[] trucks = [("dumpling", 14), ("tern", 24), ("juniper", 36), ("heron", 44), ("anvil", 70)];
    /// By what they carry.
    static readonly (string Trailer, float Tonnes)[] trailers = [("flatbed", 25), ("dump", 32), ("lowbed", 50)];

    public static void Write(string file)
    {
        var lines = new SortedDictionary<string, string>(StringComparer.Ordinal);
        Parallel.ForEach(RegionRecord.All, new() { MaxDegreeOfParallelism = 3 }, record =>
        {
            using var track = new Track(cells: 0);
            var region = new Region(record, RegionUse.Driven);
            track.Game.Add(region.NewThing());
            JobWay[] ways = [.. Between(region)];
            Console.WriteLine($"{record.Name}: {ways.Length} ways, {ways.Sum(static way => way.Line.Length) / 1000} km");
            string yard = string.Create(CultureInfo.InvariantCulture, $"\"yardSeconds\": {YardWork.Seconds(track, region, "flatbed"):0}");
            foreach (var (truck, pulls) in trucks)
            {
                float heavy = Math.Min(50, pulls * share);
                var (alone, low, high) = (Drive(track, truck, 0, ways), Drive(track, truck, light, ways), Drive(track, truck, heavy, ways));
                string rates = string.Create(CultureInfo.InvariantCulture,
                    $"    {{ \"region\": \"{record.Id}\", \"truck\": \"{truck}\", {yard}, \"alone\": {alone}, \"light\": {low}, \"heavy\": {high} }}");
                lock (lines) lines[record.Id + Array.FindIndex(trucks, one => one.Truck == truck)] = rates;
                Console.WriteLine(rates);
            }
        });
        File.WriteAllText(file, $"{{\n  \"rates\": [\n{string.Join(",\n", lines.Values)}\n  ]\n}}\n");
    }

    /// And what the signs allow at each metre.
    readonly record struct JobWay(Vector3[] Line, float[] Limits);

    /// Between the yards of two towns, and between yards and borders.
    static IEnumerable<JobWay> Between(Region region)
    {
        var roads = new RoadNetwork([region.Layout]);
        var (search, way, origin) = (new RouteSearch(roads), new List<int>(), region.Record.Placement.WorldPosition.At);
        (string Place, LanePlace At)[] ends = [.. region.Record.Sites.Select(site => (site.Town, Nearest(roads, origin + site.ArrivalVolume!.At, default))),
            .. region.Record.Borders.Where(static border => border.Closed == null).SelectMany(border => Both(border).Select(ahead => (border.Id, Nearest(roads, origin + new Vector3((float)border.X, 0, (float)border.Z), ahead))))];
        foreach (var from in ends)
            foreach (var to in ends)
            {
                if (from.Place == to.Place || !search.Find(from.At, to.At, way, out _)) continue;
                var limits = way.SelectMany((link, i) => roads[link].Points.Skip(i == 0 ? 0 : 1).Select((_, metre) => roads.SignsAt(new(link, metre)).Limit / 3.6f));
                yield return new(Way.Join([.. way.Select(link => roads[link])]), [.. limits]);
            }
    }

    /// The lane that leads out, and the one that leads in.
    static IEnumerable<Vector2> Both(Border border)
    {
        var (sin, cos) = MathF.SinCos((float)border.Heading * MathF.PI / 180);
        return [new(sin, cos), new(-sin, -cos)];
    }

    static LanePlace Nearest(RoadNetwork roads, Vector3 at, Vector2 ahead) =>
        roads.Nearest(at.Plan(), ahead, out var place) ? place : throw new InvalidOperationException($"No road at {at}");

    readonly record struct Rate(float Tonnes, double Kmh, double Litres)
    {
        public override string ToString() => string.Create(CultureInfo.InvariantCulture, $"{{ \"tonnes\": {Tonnes:0.#}, \"kmh\": {Kmh:0.0}, \"litres\": {Litres:0.00} }}");
    }

    /// Litres are those of a kilometre of road.
    static Rate Drive(Track track, string truck, float tonnes, JobWay[] ways)
    {
        double km = 0, hours = 0, litres = 0;
        foreach (var way in ways)
        {
            if (Along(track, truck, tonnes, way) is not { } took) continue;
            (km, hours, litres) = (km + took.Km, hours + took.Hours, litres + took.Litres);
        }
        return new(tonnes, km / hours, litres / km);
    }

    /// Null, and said so, when it gets stuck.
    static (double Km, double Hours, double Litres)? Along(Track track, string truck, float tonnes, JobWay way)
    {
        const int start = 25;
        const double longest = 600;
        string? trailer = tonnes == 0 ? null : trailers.First(one => one.Tonnes >= tonnes).Trailer;
        var rig = new Rig(track, truck, trailer, 0, way.Line[start] + new Vector3(0, .2f, 0), Turns.Looking(WideTurn.Ahead(way.Line, start)));
        if (rig.Trailer is { } pulled) pulled.Weight.Total = pulled.Weight.Empty + tonnes * 1000;
        var tank = rig.Truck.Tank!;
        (tank.Consumption, tank.Capacity, tank.Amount) = (worldScale, 5000, 5000);
        var driver = new RoadDriver(rig, way.Line, .5f);
        driver.Begin(start, rolls: false);
        double began = track.Game.Clock.Now;
        while (!driver.IsThere && track.Game.Clock.Now < began + longest)
        {
            driver.Limit = way.Limits[driver.At];
            driver.Step();
            track.Step();
        }
        if (!driver.IsThere) Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"!! {truck} with {tonnes} t is stuck at {rig.Position}"));
        foreach (var vehicle in rig.All.ToArray()) vehicle.Thing.Destroy();
        return !driver.IsThere ? null : ((driver.At - start) / 1000d, (track.Game.Clock.Now - began) / 3600, tank.Used);
    }
}
