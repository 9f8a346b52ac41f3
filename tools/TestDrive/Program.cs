using System.Globalization;
using System.Threading.Tasks;
using Roadmirth.TestDrive;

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
