namespace Roadmirth.Tests;

/// Lists that are longer than their place.
public sealed class ListTests : PartTest
{
    [Fact]
    public void A_list_scrolls_to_the_focus()
    {
        var rows = Enumerable.Range(0, 40).Select(i => (Node)new Button($"{i}", () => { })).ToArray();
        var scroll = new Scroll(new Column(8, rows)).Size(300, 200).Pin(start: 0, top: 0);
        var hands = Show(scroll);
        for (int i = 0; i < 20; i++) hands.Press(Key.Next);
        Assert.InRange(rows[19].OnScreen.Y, 0, 152);
        Assert.IsType<Page>(hands.Canvas.At(new(10, 210))); // rows out of sight take no clicks
    }

    [Fact]
    public void A_thrown_list_rolls_on_until_it_is_touched()
    {
        var scroll = new Scroll(new Layer().Height(4000)).Size(300, 400).Pin(start: 0, top: 0);
        var hands = Show(scroll);
        void Swipe(float holds)
        {
            hands.Canvas.PointerDown(new(100, 300));
            for (int y = 300; y > 180; y -= 10) { hands.Canvas.PointerMoved(new(100, y)); hands.Wait(1 / 60f); }
            hands.Wait(holds);
            hands.Canvas.PointerUp(new(100, 190));
        }
        Swipe(holds: .3f);
        float held = scroll.At;
        hands.Wait(.5f);
        Assert.Equal(held, scroll.At);
        Swipe(holds: 0);
        float thrown = scroll.At;
        hands.Wait(.3f);
        Assert.True(scroll.At > thrown + 60, $"{thrown}, then {scroll.At}");
        hands.Canvas.PointerDown(new(100, 300));
        float caught = scroll.At;
        hands.Wait(.5f);
        Assert.Equal(caught, scroll.At);
    }

    [Fact]
    public void The_bar_of_a_list_is_pulled_the_way_it_goes()
    {
        var scroll = new Scroll(new Layer().Height(4000)).Size(300, 400).Pin(start: 0, top: 0);
        var hands = Show(scroll);
        hands.Canvas.PointerDown(new(297, 20));
        hands.Canvas.PointerMoved(new(290, 120));
        hands.Canvas.PointerUp(new(290, 120));
        Assert.Equal(1000, scroll.At, 1f);
    }
}
