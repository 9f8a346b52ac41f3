using Roadmirth.Game.Shell;

namespace Roadmirth.Tests;

/// The strip of banners in the garage.
public sealed class BannerTests : GameTest
{
    sealed class Banner : Layer, ICarouselPageVisibility
    {
        public bool ShouldShowInCarousel { get; set; } = true;
        public Banner()
        {
            Clicked = static () => { };
            this.Height(80);
        }
    }

    sealed class Page : Screen { public Page(Node strip) => Content = new Layer(strip.Pin(start: 0, top: 0)); }

    readonly Banner[] banners = [new(), new(), new()];

    MenuBannerCarousel Open(bool loop = true)
    {
        var strip = new MenuBannerCarousel(banners) { loop = loop }.Width(200);
        var view = new CanvasView();
        Game.Add(view);
        view.Canvas.Open(new Page(strip));
        Game.Input.PointerMoved(new(900, 600));
        Game.Run(.1);
        return strip;
    }

    [Theory, InlineData(true, 2, 0), InlineData(false, 2, 2)]
    public void Beyond_the_last_one_comes_the_first_or_nothing(bool loop, int from, int then)
    {
        var strip = Open(loop);
        strip.GoToIndexInstant(from);
        strip.Next();
        Game.Run(.5);
        Assert.Equal(then, strip.CurrentIndex);
        Assert.Equal(0, banners[then].Shift.X);
    }

    [Fact]
    public void It_turns_by_itself_but_not_under_the_pointer()
    {
        var strip = Open();
        Game.Run(4.5);
        Assert.Equal(1, strip.CurrentIndex);
        Game.Input.PointerMoved(new(100, 40));
        Game.Run(9);
        Assert.Equal(1, strip.CurrentIndex);
    }

    [Theory, InlineData(80, 0), InlineData(130, 1)]
    public void A_swipe_ends_at_the_nearest(int far, int at)
    {
        var strip = Open();
        Game.Input.PointerDown(new(190, 40));
        for (int x = 0; x <= far; x += 10) { Game.Input.PointerMoved(new(190 - x, 40)); Game.Frame(1 / 60d); }
        Game.Input.PointerUp(new(190 - far, 40));
        Game.Run(.5);
        Assert.Equal(at, strip.CurrentIndex);
        Assert.Equal(0, banners[at].Shift.X);
    }

    [Fact]
    public void Who_has_nothing_to_say_leaves_and_without_any_nothing_is_seen()
    {
        var strip = Open();
        strip.GoToIndexInstant(2);
        banners[2].ShouldShowInCarousel = false;
        Game.Run(1.2);
        Assert.Equal((2, 1), (strip.PageCount, strip.CurrentIndex));
        foreach (var banner in banners) banner.ShouldShowInCarousel = false;
        Game.Run(1.2);
        strip.Next();
        Assert.Equal((0, 0, 0f), (strip.PageCount, strip.CurrentIndex, strip.Place.Height));
    }
}
