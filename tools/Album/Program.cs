using System.Globalization;
using Roadmirth.Album;
using Roadmirth.Game.Garage;

// Pictures of the scenes along a region's main loop, taken on a drive in traffic. Needs a display.
CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
if (args is not [var region, var folder, .. var wishes])
{
    Console.Error.WriteLine("Album REGION FOLDER [--hours 7,18.8] [--scenes 1,5] [--views eye,cab,chase,play] [--only 3-9-cab,5-18.8-chase] [--sky clear] [--preset high] [--truck vehicle_truck01] [--trailer box] [--size 1280x720]");
    return 2;
}
string[] List(string name, string otherwise) => (Array.IndexOf(wishes, name) is >= 0 and var at && at + 1 < wishes.Length ? wishes[at + 1] : otherwise).Split(',');
float[] Numbers(string name, string otherwise) => [.. List(name, otherwise).Select(text => float.Parse(text, CultureInfo.InvariantCulture))];
int[] size = [.. List("--size", "1280x720")[0].Split('x').Select(text => int.Parse(text, CultureInfo.InvariantCulture))];
new Photographer(region, folder, List("--sky", "clear")[0], Enum.Parse<PicturePreset>(List("--preset", "high")[0], ignoreCase: true), List("--truck", GivenTruck.Usual)[0], List("--trailer", "box")[0], size[0], size[1]).TakeAll(Numbers("--hours", "10"), [.. Numbers("--scenes", "0").Select(scene => (int)scene)], List("--views", "eye,chase"), List("--only", ""));
return 0;
