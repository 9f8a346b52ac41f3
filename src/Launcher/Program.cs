using System.Globalization;
using Roadmirth.Engine.Desktop;

namespace Roadmirth.Launcher;

static class Program
{
    const string help = """
        ./play                                play
        ./play --developer                    play with a panel for testers, on a saved game of its own;
                                              with --locked the panel is locked as in players' games
        ./play --showcase [NAME]              list what there is to look at, or open it with a free camera
        ./play --picture NAME FILE.png        take its picture: [--size 1280x720] [--after SECONDS] [--language NAME]
        ./play --listen NAME FILE.wav         write what it sounds like: [--seconds 10] [--after SECONDS]
        ./play --look REGION                  fly through a region
        ./play --design region-1…region-4     shape its roadsides: forecourts, cliffs, plants; or try things out in any showcase
        ./play --benchmark [--region 1-4]     drive where most is going on, and print what it costs: [--cars 0-200] [--cab] [--bed] [--foot] [--map]
                                              in a truck with everything fitted and lit: --fitted
                                              [--smoke] (at full throttle, with the biggest engine)
                                              [--pets] (with dog and cat, and one to be met)
                                              or stand before a worksite: --site R2_SeaWall
                                              or before a shut crossing in town: --train
                                              or beside what designers placed: --at BayFuel
                                              and watch the beginnings of some films, there and in the garage: --films 20
                                              [--rounds 4] (first into one region after the other and back, and what memory that leaves taken)

        With each of them: [--hour 0-24] [--sky storm|showers|thick-fog|…] [--preset low|medium|high]
        """;

    static int Main(string[] arguments)
    {
        // What is shown follows the player's language, which the game sets; nothing follows the system's.
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        try { return Run(new(arguments)); }
        catch (SwitchException wrong) { Console.Error.WriteLine(wrong.Message); return 2; }
        catch (NoWindowException why) { Console.Error.WriteLine(why.Message); return 1; }
    }

    static int Run(Switches wishes)
    {
        if (wishes.Has("help")) Console.WriteLine(help);
        else if (wishes.Values("picture", 2, 2) is [var name, var file]) return Showroom.Photograph(name, file, wishes);
        else if (wishes.Values("listen", 2, 2) is [var heard, var sound]) return Showroom.Record(heard, sound, wishes);
        else if (wishes.Values("showcase", 0, 1) is { } one) return Showroom.Open(one.FirstOrDefault(), wishes);
        else if (wishes.Values("design", 1, 1) is [var scene]) return Showroom.Design(scene, wishes);
        else if (wishes.Values("look", 1, 1) is [var region]) return Showroom.Open($"region-{region}", wishes);
        else if (wishes.Has("benchmark")) return Benchmark.Run(wishes);
        else return Play.Run(wishes);
        return 0;
    }
}
