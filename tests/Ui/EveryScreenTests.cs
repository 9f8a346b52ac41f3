namespace Roadmirth.Tests;

/// Opens everything that is registered as a showcase. Screens are looked over at three sizes and in all languages.
public sealed class EveryScreenTests : GameTest
{
    static readonly (int, int)[] sizes = [(1280, 720), (1024, 768), (2560, 1080)];

    /// Whole regions take long to build, and have tests of their own.
    public static TheoryData<string> Names => [.. Showcases.All.Keys.Where(name => !name.StartsWith("region", StringComparison.Ordinal))];

    [Theory, MemberData(nameof(Names))]
    public void It_opens_and_players_can_use_it(string name)
    {
        Showcases.All[name](Game);
        Game.Run(1);
        if (Game.Stage.Canvases.Count == 0) return;
        var faults = new SortedSet<string>();
        foreach (var language in Localisation.Languages.Select(language => language.Key))
            foreach (var size in sizes)
            {
                Game.Texts.Speak(language);
                Game.Stage.Window = size;
                Game.Run(.1);
                foreach (var view in Game.Stage.Canvases)
                    foreach (var fault in Inspector.Faults(view.Canvas)) faults.Add($"{fault} ({language}, {size})");
            }
        Assert.True(faults.Count == 0, string.Join("\n", faults));
    }
}
