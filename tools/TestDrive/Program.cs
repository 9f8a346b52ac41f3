using System.Globalization;
using System.Threading.Tasks;
using Roadmirth.TestDrive;
using Roadmirth.World;

CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
int wrong = 0;
if (args is ["--night", var from, var count])
{
    ulong first = ulong.Parse(from, CultureInfo.InvariantCulture);
    object screen = new();
    Parallel.For(0, int.Parse(count, CultureInfo.InvariantCulture), new() { MaxDegreeOfParallelism = 3 }, seed =>
    {
        if (Night.Drive(first + (ulong)seed) is not { } fault) return;
        lock (screen) { Console.WriteLine(fault); wrong++; }
    });
    Console.WriteLine($"{count} drives, {wrong} went wrong");
    return wrong == 0 ? 0 : 1;
}
if (args is ["--plots", var folder])
{
    Plots.Save(folder);
    return 0;
}
if (args is ["--probe", var reg, var px, var pz, var step])
{
    var built = new Region(RegionRecord.Get("WorldRegion" + reg)!, RegionUse.Driven);
    using var track = new Track(cells: 0);
    track.Game.Add(built.NewThing());
    float x0 = float.Parse(px, CultureInfo.InvariantCulture), z0 = float.Parse(pz, CultureInfo.InvariantCulture), d = float.Parse(step, CultureInfo.InvariantCulture);
    for (int j = 8; j >= -8; j--)
    {
        for (int i = -10; i <= 10; i++)
            Console.Write(track.Game.Physics.Ray(new(x0 + i * d, 300, z0 + j * d), -Vector3.UnitY, 400, out var hit) ? $"{hit.Point.Y,7:0.00}{(hit.Tag.Name + " ")[..1]}" : "  ------");
        Console.WriteLine();
    }
    track.Game.Physics.Ray(new(x0, 300, z0), -Vector3.UnitY, 400, out var foot);
    foreach (float up in new[] { .3f, .6f, 1.5f })
    for (int a = 0; a < 360; a += 5)
    {
        var way = new Vector3(MathF.Sin(a * MathF.PI / 180), 0, MathF.Cos(a * MathF.PI / 180));
        if (track.Game.Physics.Ray(foot.Point + new Vector3(0, up, 0), way, 9, out var hit)) Console.WriteLine($"{up} {a}: {hit.Distance:0.0} m {hit.Point:0.0} {hit.Tag.Name}");
    }
    return 0;
}
if (args is ["--survey", .. var which])
{
    string trailer = which.Length > 1 ? which[1] : "box";
    foreach (var record in RegionRecord.All.Where(record => which.Length == 0 || record.Id.EndsWith(which[0], StringComparison.Ordinal)))
    {
        int before = wrong;
        foreach (string fault in Survey.Drive(record, trailer, way => which.Length < 3 || way.Name.Contains(which[2], StringComparison.Ordinal))) { Console.WriteLine($"{record.Name}, {fault}"); wrong++; }
        Console.WriteLine($"{record.Name}: {wrong - before} ways fail");
    }
    return wrong == 0 ? 0 : 1;
}
if (args is ["--road", var region, var limit])
{
    Country.Drive(region, float.Parse(limit, CultureInfo.InvariantCulture));
    return 0;
}
foreach (var figure in Figures.All())
{
    Console.WriteLine($"{(figure.Holds ? "   " : "!! ")}{figure.What,-52}{figure.Value,9:0.0##} {figure.Unit,-10} {figure.Least} to {figure.Most}");
    if (!figure.Holds) wrong++;
}
return wrong == 0 ? 0 : 1;
