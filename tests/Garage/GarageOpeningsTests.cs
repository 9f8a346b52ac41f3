/*
 * Checks how GarageOpenings queues what wants to open in the garage: in which order, and what
 * holds it back. Open builds the menu and a canvas above it, and Wish queues a page over that
 * canvas, so Open has to come first. A page writes its name into the shared list opened when it
 * opens, and the tests let time pass with Game.Run and read that list.
 */
using Roadmirth.Game.Garage;
using Roadmirth.Game.Shell;

namespace Roadmirth.Tests;

/// What opens in the garage without being asked for.
public sealed class GarageOpeningsTests : GameTest
{
    sealed class Page : Screen
    {
        public Page() => Content = new Layer();
    }

    readonly List<string> opened = [];
    CanvasView over = null!;

    void Open()
    {
        FoundationObjects.AddTo(Game);
        Game.Add(new Thing("Garages", new GarageDatabase()));
        // who has delivered needs no first steps
        PlayerDataManager.Instance!.PlayerData.missionsCompleted = 1;
        MenuScene.Build(Game.Scenes.Active);
        over = Game.Add(new CanvasView { Order = Order.Menu + 1 });
    }

    Page? Wish(string name, Opening kind)
    {
        Page page = new();
        // The name is noted before the page opens, and the condition looks it up each time it is
        // asked. So an entry is due only once, even after its page was closed.
        GarageOpenings.Instance!.Add(over, kind, () => !opened.Contains(name), () => { opened.Add(name); over.Canvas.Open(page); });
        return page;
    }

    [Fact]
    public void One_thing_after_the_other_the_important_first_and_an_offer_only_when_he_was_left_alone()
    {
        Open();
        // The offer is queued first and the notice last, so the order seen below comes from the
        // kind and not from the order of adding.
        Wish("offer", Opening.Offer);
        var news = Wish("news", Opening.News)!;
        var notice = Wish("notice", Opening.Notice)!;
        Game.Run(3);
        Assert.Equal(["notice"], opened);
        notice.Close();
        Game.Run(3);
        Assert.Equal(["notice", "news"], opened);
        news.Close();
        Game.Run(3);
        // The offer is still due here, but two pages have already been shown to him, so it stays
        // away.
        Assert.Equal(["notice", "news"], opened);
    }

    [Fact]
    public void Nothing_opens_over_what_he_has_opened_himself_and_what_no_longer_holds_stays_away()
    {
        Open();
        Page own = new();
        over.Canvas.Open(own);
        bool isDue = true;
        GarageOpenings.Instance!.Add(over, Opening.News, () => isDue, () => opened.Add("news"));
        Game.Run(3);
        // The condition turns false while his own page still holds the entry back, so it has to be
        // asked again when the way is free.
        isDue = false;
        own.Close();
        Game.Run(3);
        Assert.Empty(opened);
    }

    [Fact]
    public void Nothing_comes_between_him_and_a_button_that_he_holds_down()
    {
        Open();
        Wish("news", Opening.News);
        Game.Input.PointerDown(new(5, 5));
        Game.Run(2);
        Assert.Empty(opened);
        Game.Input.PointerUp(new(5, 5));
        Game.Run(2);
        Assert.Equal(["news"], opened);
    }

    /// He had found the button himself, and clicked on what opened in that moment.
    [Fact]
    public void Nothing_opens_while_his_mouse_is_on_its_way_to_a_button()
    {
        Open();
        Wish("news", Opening.News);
        // Sixty steps of .05 seconds make 3 seconds of movement, longer than the 2 seconds of rest
        // that are enough below.
        for (int i = 0; i < 60; i++)
        {
            Game.Input.PointerMoved(new(5 + i, 5));
            Game.Run(.05);
        }
        Assert.Empty(opened);
        Game.Run(2);
        Assert.Equal(["news"], opened);
    }

    [Fact]
    public void Each_notice_waits_until_the_one_before_was_read()
    {
        Notices.Tell("save.damaged");
        Notices.Tell("save.failed");
        Open();
        Game.Run(1);
        Assert.False(Notices.IsEmpty);
        Game.Input.Press(Scan.Enter);
        Game.Run(1);
        Assert.True(Notices.IsEmpty);
    }
}
