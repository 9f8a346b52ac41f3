using Roadmirth.Game.Garage;
using Roadmirth.Game.Shell;

namespace Roadmirth.Tests;

/// From the first picture to the road and back.
public sealed class SceneFlowTests : GameTest
{
    LoadingManager Loader => LoadingManager.Instance!;
    string Scene => Game.Scenes.Active.Name;

    [Fact]
    public void The_menu_comes_by_itself_and_one_button_leads_to_the_road_and_back()
    {
        GameScenes.Begin(Game, FlatWorld.Register);
        GivenTruck.Save();
        Assert.InRange(RunUntil(() => Scene == "Menu"), .4, 1);
        Assert.InRange(RunUntil(() => !Loader.LoaderUI.IsShown), 0, 1);
        Assert.Equal(["earliest", "before Start", "after Splash"], GameHost.State<List<string>>()); // noted by the start-ups of SceneTests
        Game.Input.Press(Scan.Enter);
        float bar = 0;
        RunUntil(() =>
        {
            if (Loader.LoaderUI.IsShown) Assert.True(Loader.LoaderUI.Shown >= bar, "The bar falls back");
            bar = Loader.LoaderUI.Shown;
            return Scene == "Game" && !Loader.LoaderUI.IsShown;
        });
        Game.Input.Press(Scan.Escape);
        Game.Run(1);
        Assert.Equal(0, Game.Clock.Scale);
        Game.Input.Press(Scan.Escape);
        Game.Run(1);
        Assert.Equal(1, Game.Clock.Scale);
        Game.Input.Press(Scan.Escape);
        Game.Run(.3);
        Game.Input.Press(Scan.Up);
        Game.Input.Press(Scan.Enter);
        RunUntil(() => Scene == "Menu" && !Loader.LoaderUI.IsShown);
        Assert.Equal((1f, false), (Game.Clock.Scale, GameplayModalPauseManager.Instance.IsPaused));
    }

    sealed class Card : IShaders
    {
        public IEnumerable<(int, string)> Loaded => [];
        public bool Has(in ShaderVariant variant) => false;
        public void Make(in ShaderVariant variant) { }
    }

    [Theory, InlineData(true), InlineData(false)]
    public void The_first_start_keeps_the_preset_that_this_computer_can_bear(bool isKnownAtOnce)
    {
        Game.Stage.Shaders = new Card();
        if (isKnownAtOnce) Game.Stage.Suggested = PicturePreset.Low;
        GameScenes.Begin(Game, FlatWorld.Register);
        GivenTruck.Save();
        RunUntil(() => Scene == "Menu");
        if (!isKnownAtOnce)
        {
            RunUntil(() => Game.Stage.IsLoading);       // then whoever draws finds out
            Game.Stage.Suggested = PicturePreset.Low;
        }
        RunUntil(() => !Loader.LoaderUI.IsShown);
        Assert.Equal((PicturePreset.Low, (int)PicturePreset.Low), (Game.Stage.Settings.Preset, Game.Preferences.GetInt(GraphicsPresets.MeasuredKey, -1)));
        Assert.False(Game.Stage.Settings.Effects);
    }

    [Fact]
    public void The_bar_waits_at_half_until_the_new_scene_reports_and_a_second_load_is_turned_away()
    {
        Game.Add(new LoadingManager());
        Game.Scenes.Register("Far", [.. Enumerable.Repeat<Action<Scene>>(_ => { }, 9)]);
        Game.Scenes.Register("Other", _ => { });
        Loader.LoadSceneAsync("Far");
        Loader.LoadSceneAsync("Other");
        float highest = 0;
        RunUntil(() => (highest = Math.Max(highest, Loader.LoaderUI.Progress)) < 0 || !Loader.IsLoading);
        Assert.Equal((.5f, "Far"), (highest, Scene));
        Game.Run(1);
        Assert.Equal(.5f, Loader.LoaderUI.Progress);
        foreach (var (reported, shown) in new[] { (.7f, .85f), (1.2f, 1), (-.4f, .3f), (-1, 0) })
        {
            Loader.UpdateSubProgress(reported, "Loading Truck...");
            Assert.Equal(shown, Loader.LoaderUI.Progress, .001f);
        }
        Loader.HideFull();
        Game.Run(.5);
        Assert.False(Loader.LoaderUI.IsShown);
    }

    [Fact]
    public void What_cannot_be_built_leads_back_to_the_menu_with_a_word_to_the_player()
    {
        Game.Add(new LoadingManager());
        Game.Scenes.Register("Menu", _ => { });
        Game.Scenes.Register("Game", _ => { }, _ => throw new InvalidOperationException("no road"));
        Loader.LoadSceneAsync("Game");
        RunUntil(() => !Loader.IsLoading);
        Game.Run(1);
        Assert.Contains("no road", TakeError());
        Assert.Equal(("Menu", false), (Scene, Loader.LoaderUI.IsShown));
        Assert.True(Notices.TryTake(out var words));
        Assert.Equal("trouble.drive", words.Text);
    }

    [Fact]
    public void A_fade_takes_its_time_while_the_game_is_paused_and_lets_no_click_through()
    {
        int clicks = 0, ends = 0;
        var button = new Button("GO", () => clicks++).Pin();
        Game.Add(new CanvasView()).Canvas.Open(new Page(button));
        var fade = Game.Add(new ScreenFadeController());
        Game.Clock.Scale = 0;
        fade.FadeOut(0, () => ends++);
        Game.Run(.2);
        Assert.Equal((0, false), (ends, fade.IsFadedOut));
        Game.Run(.1);
        Assert.Equal((1, true), (ends, fade.IsFadedOut));
        Click(button);
        Game.Input.Press(Scan.Enter);
        Assert.Equal(0, clicks);

        fade.FadeTo(.5f, .4f, () => ends++);
        Game.Run(.1);
        fade.FadeIn(.2f, () => ends++);
        Game.Run(.3);
        Assert.Equal((2, 0f), (ends, fade.Alpha));
        Click(button);
        Assert.Equal(1, clicks);
    }

    void Click(Node part)
    {
        Game.Input.PointerDown(part.OnScreen.Center);
        Game.Input.PointerUp(part.OnScreen.Center);
    }

    sealed class Page : Screen { public Page(Node part) => Content = new Layer(part); }
}
