using Roadmirth.Game.Shell;

namespace Roadmirth.Tests;

/// Numbers, the pulse of the countdowns, and the small motions.
public sealed class FormattingTests : GameTest
{
    [Theory]
    [InlineData("English", false, 12.34f, "0.0", "12.3 km")]
    [InlineData("English", true, 12.34f, "0.0", "7.7 mi")]
    [InlineData("German", false, 12.34f, "0.0", "12,3 km")]
    [InlineData("English", false, 12, "0.#", "12 km")]
    public void Distances_follow_units_and_language(string language, bool inMiles, float km, string format, string shown)
    {
        Game.Texts.Speak(language);
        GlobalSettings.Instance!.globalDistanceUnit = inMiles ? DistanceUnit.Miles : DistanceUnit.Kilometers;
        Assert.Equal(shown, UnitFormatter.FormatDistanceFromKm(km, format));
    }

    /// A mile of the road is some forty steps.
    [Theory]
    [InlineData(true, 28.4f, "95 ft")]
    [InlineData(false, 28.4f, "30 m")]
    [InlineData(false, 1, "5 m")]
    public void Who_walks_reads_how_far_it_really_is(bool inMiles, float metres, string shown)
    {
        GlobalSettings.Instance!.globalDistanceUnit = inMiles ? DistanceUnit.Miles : DistanceUnit.Kilometers;
        Assert.Equal(shown, UnitFormatter.FormatSteps(metres));
    }

    [Theory]
    [InlineData("harbor_east", "Harbor")]
    [InlineData("_east", "_east")]
    [InlineData("x", "X")]
    [InlineData("", "")]
    [InlineData(null, "")]
    public void An_area_is_shown_by_the_first_word_of_its_id(string? id, string shown) => Assert.Equal(shown, StringUtility.ExtractAreaName(id));

    [Fact]
    public void The_pulse_stands_still_with_the_game_and_then_tells_the_true_time()
    {
        var heard = new List<long>();
        Game.Add(new CentralTimerBroadcaster()).OnTick.Listen(Game, heard.Add);
        Game.Run(2.05);
        Game.Clock.Scale = 0;
        Game.Run(10);
        Assert.Equal(2, heard.Count);
        Game.Clock.Scale = 1;
        Game.Run(1);
        Assert.InRange(heard[2] - heard[1], 10, 12);
    }

    [Fact]
    public void The_list_of_shaders_skips_what_it_does_not_understand()
    {
        var list = ShaderWarmup.Read("# comment\n\nRoad\t0\tWET FOG\r\nRoad\tx\nRoad\t2\nSky\t1\t\textra");
        Assert.Equal(["Road", "Sky"], list.Keys);
        Assert.Equal([0, 2], list["Road"].Select(variant => variant.Pass));
        Assert.Equal(["WET", "FOG"], list["Road"][0].Keywords);
        Assert.Empty(list["Sky"][0].Keywords);
    }

    sealed class Shaders : IShaders
    {
        public int Made { get; private set; }
        public IEnumerable<(int, string)> Loaded => [(7, "Road")];
        public bool Has(in ShaderVariant variant) => variant.Pass < 40;
        public void Make(in ShaderVariant variant) => Made++;
    }

    [Fact]
    public void Shaders_are_made_four_a_frame_and_once_a_run()
    {
        var shaders = new Shaders();
        Game.Stage.Shaders = shaders;
        ShaderWarmup.List = ShaderWarmup.Read(string.Join('\n', Enumerable.Range(0, 50).Select(pass => $"Road\t{pass}")));
        var run = ShaderWarmup.RunAsync();
        Assert.Equal(4, shaders.Made);
        Game.Run(.5);
        Assert.Equal((40, false), (shaders.Made, run.IsRunning));
        ShaderWarmup.RunAsync();
        Assert.Equal(40, shaders.Made);
    }

    sealed class Page : Screen { public Page(Node part) => Content = new Layer(part); }

    [Fact]
    public void An_animation_opens_once_from_rest_on_real_time_and_hides_when_it_has_closed()
    {
        int ends = 0;
        var badge = new TweenAnimation(new Text("NEW")) { Type = AnimationType.Fade, Duration = .5f };
        badge.OnAnimationComplete.Listen(Game, () => ends++);
        Game.Add(new CanvasView()).Canvas.Open(new Page(badge));
        Game.Clock.Scale = 0;
        Game.Run(.2);
        Assert.InRange(badge.Alpha, .1f, .95f);
        Game.Run(.5);
        Assert.Equal((1, 1f), (ends, badge.Alpha));
        badge.Close();
        Game.Run(.2);
        Assert.True(badge.Visible);
        Game.Run(.5);
        Assert.False(badge.Visible);
        badge.Open();
        Game.Run(.6);
        Assert.Equal((2, true), (ends, badge.Visible));
    }

    [Fact]
    public void A_sequence_runs_step_by_step_stands_still_with_the_game_and_begins_anew_when_shown_again()
    {
        var steps = new List<string>();
        TweenStep Step(string name, AnimationType type)
        {
            var step = new TweenStep { Type = type, Duration = .5f, TargetAlpha = .5f };
            step.OnStepComplete.Listen(Game, () => steps.Add(name));
            return step;
        }
        var news = new TweenSequenceAnimation(new Text("SALE")) { TweenSteps = [Step("none", AnimationType.None), Step("move", AnimationType.Move), Step("fade", AnimationType.Fade)] };
        Game.Add(new CanvasView()).Canvas.Open(new Page(news));
        Game.Run(.5);
        Game.Clock.Scale = 0;
        Game.Run(5);
        Assert.Empty(steps);
        Game.Clock.Scale = 1;
        Game.Run(.6);
        Assert.Equal(["move"], steps);
        news.Visible = false;
        Game.Run(2);
        news.Visible = true;
        Game.Run(1.6);
        Assert.Equal(["move", "move", "fade"], steps);
        Assert.Equal(.5f, news.Alpha, .01f);
    }
}
