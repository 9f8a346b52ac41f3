using Roadmirth.Game.Shell;

namespace Roadmirth.Tests;

/// What draws the eye: glittering buttons, and the maker's logo.
public sealed class ShineTests : GameTest
{
    sealed class Page : Screen { public Page(Node part) => Content = new Layer(part.Pin()); }

    void Show(Node part)
    {
        var view = new CanvasView();
        Game.Add(view);
        view.Canvas.Open(new Page(part));
    }

    [Fact]
    public void A_button_shines_again_and_again()
    {
        var button = new Button("UNLOCK", () => { }).Shines();
        Show(button);
        var shine = Assert.IsType<UIShineAnimator>(button.Children[0]);
        var seen = new List<bool>();
        foreach (float wait in (float[])[.2f, .5f, .7f, 1.8f, .5f])
        {
            Game.Run(wait);
            seen.Add(shine.IsSweeping);
        }
        Assert.Equal([false, true, false, false, true], seen);
    }

    [Fact]
    public void It_shines_as_long_as_one_of_its_signals_is_active()
    {
        List<(string, bool)> changes = [];
        UIShineSignalBus.OnSignalChanged.Listen(Game, changes.Add);
        foreach (var key in (string[])["Sale", "Sale", " "]) UIShineSignalBus.SetActive(key, true);
        var button = new Button("STORE", () => { }).ShinesFor("Sale", "Gift");
        Show(button);
        var shine = (UIShineAnimator)button.Children[0];
        Game.Run(.2);
        Assert.True(shine.IsSweeping);
        UIShineSignalBus.SetActive("Sale", false);
        UIShineSignalBus.SetActive("Sale", false);
        Assert.False(shine.IsSweeping);
        Assert.Equal([("Sale", true), ("Sale", false)], changes);
        UIShineSignalBus.SetActive("Gift", true);
        Game.Run(.2);
        Assert.True(shine.IsSweeping);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void The_logo_ends_as_it_was_designed_also_after_it_was_taken_away_on_its_way(bool isLively)
    {
        LogoIntro logo = isLively ? new StudioLogoIntro() : new MinimalLogoIntro();
        int ends = 0;
        logo.onAnimationFinished.Listen(Game, () => ends++);
        Show(logo);
        Game.Run(.5);
        Assert.Contains(Parts(logo), static part => part.Shift != default);
        var page = logo.Parent!;
        page.Remove(logo);
        page.Add(logo);
        Game.Run(1.6);
        Assert.Equal(1, ends);
        Assert.All(Parts(logo), static part => Assert.True(part.Shift.Length() < .01f && Math.Abs(part.Scale - 1) < .001f && Math.Abs(part.Tall - 1) < .001f && part.Alpha == 1));
    }

    static IEnumerable<Node> Parts(Node part) => part.Children.SelectMany(Parts).Append(part);
}
