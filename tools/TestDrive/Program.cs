using System.Globalization;
using Roadmirth.TestDrive;

CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
int wrong = 0;
foreach (var figure in Figures.All())
{
    Console.WriteLine($"{(figure.Holds ? "   " : "!! ")}{figure.What,-52}{figure.Value,9:0.0##} {figure.Unit,-10} {figure.Least} to {figure.Most}");
    if (!figure.Holds) wrong++;
}
return wrong == 0 ? 0 : 1;
