using System.Globalization;
using Roadmirth.Recorder;

// Films a drive, picture by picture, and finds what jumps in a film. Needs a display, and ffmpeg.
CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
string Wish(string name, string otherwise) => Array.IndexOf(args, name) is >= 0 and var at && at + 1 < args.Length ? args[at + 1] : otherwise;
double Number(string name, double otherwise) => double.Parse(Wish(name, $"{otherwise}"), CultureInfo.InvariantCulture);
int[] size = [.. Wish("--size", "1280x720").Split('x').Select(static part => int.Parse(part, CultureInfo.InvariantCulture))];
if (args is not [_, _, ..])
{
    Console.Error.WriteLine("Recorder REGION FILM [--metres 500] [--seconds 20] [--rate 30] [--size 1280x720] [--hour 10] [--preset low] [--view outside|cab] [--trailer box|none] [--cars 0-200] [--visit 1] [--scenes]\nRecorder showcase NAME FILM [--after 0] [--seconds 20] [--rate 30] [--size 1280x720] [--hour 10] [--preset low] [--turn 0] [--walk 0]\nRecorder pops FILM");
    return 2;
}
if (!Film.CanBeMade)
{
    Console.Error.WriteLine("Films are written and read by ffmpeg, which isn't installed here.");
    return 1;
}
if (args[0] == "pops") Pops.Print(args[1]);
else if (args is ["showcase", var name, var film, ..])
{
    if (!Showcases.All.ContainsKey(name)) { Console.Error.WriteLine($"There is no showcase '{name}'; ./play --showcase lists them."); return 2; }
    new Exhibit(name, size[0], size[1], Wish("--hour", "") == "" ? null : (float)Number("--hour", 0), Enum.Parse<PicturePreset>(Wish("--preset", "low"), ignoreCase: true), (float)Number("--turn", 0), (float)Number("--walk", 0)).Record(film, Number("--seconds", 20), (int)Number("--rate", 30), Number("--after", 0));
}
else new Drive(args[0], size[0], size[1], Number("--metres", 500), (float)Number("--hour", 10), Enum.Parse<PicturePreset>(Wish("--preset", "low"), ignoreCase: true), Wish("--view", "outside") == "cab", Wish("--trailer", "box"),
    Wish("--cars", "") is { Length: > 0 } cars ? int.Parse(cars, CultureInfo.InvariantCulture) : null, int.Parse(Wish("--visit", "1"), CultureInfo.InvariantCulture))
    .Record(args[1], Number("--seconds", 20), (int)Number("--rate", 30), args.Contains("--scenes"));
return 0;
