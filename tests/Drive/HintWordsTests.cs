using Roadmirth.Game.Drive;
using Roadmirth.Game.Shell;

namespace Roadmirth.Tests;

public sealed class HintWordsTests : GameTest
{
    /// Letters grow smaller first, and end in "…" after that.
    [Fact]
    public void Hints_can_be_read_to_their_end_in_all_languages()
    {
        var sign = Game.Add(new GameUiManager()).DriverScreen.Sign;
        var cut = new List<string>();
        foreach (var language in Localisation.Languages.Select(static language => language.Key))
        {
            Game.Texts.Speak(language);
            foreach (var (key, panel) in Hints.Alerts())
            {
                sign.Show(panel!);
                Game.Frame(1 / 60d);
                if (panel is AlertScreen { Title.IsCut: true }) cut.Add($"{language}: {key}");
                panel!.Close();
            }
        }
        Assert.Empty(cut);
    }
}
