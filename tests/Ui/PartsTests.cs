namespace Roadmirth.Tests;

/// Rules of the canvas that screens rely on.
public sealed class PartsTests : PartTest
{
    [Fact]
    public void Anchors_follow_the_game_s_rules()
    {
        // A bar at the bottom centre, 100 up, and a panel that leaves 10 free on each side.
        var bar = new Layer().Placed(new(new(.5f, 0), new(.5f, 0), new(.5f, 0), new(0, 100), new(200, 50)));
        var panel = new Layer().Placed(new(Vector2.Zero, Vector2.One, new(.5f), Vector2.Zero, new(-20, -20)));
        Show(new Layer(bar, panel));
        Assert.Equal(new Rect(540, 570, 200, 50), bar.Place);
        Assert.Equal(new Rect(10, 10, 1260, 700), panel.Place);
    }

    [Fact]
    public void Texts_yield_before_buttons_and_money_never()
    {
        var name = new Text("A very long name of a very long place");
        var money = new Text("$48,250").Whole();
        var button = new Button("BUY THIS", () => { });
        Show(new Row(8, name, money, button).Width(300).Pin(start: 0, top: 0));
        float button0 = button.Place.Width, money0 = money.Place.Width;
        Assert.Equal(300, button.Place.X + button0, .1f);
        Assert.Equal(300 - 16 - button0 - money0, name.Place.Width, .1f);
    }

    [Fact]
    public void A_screen_that_was_away_has_room_for_another_languages_words()
    {
        var hands = new Hands(new Canvas());
        var label = new Text(Words.Of("help"));
        var page = new Page(new Row(label).Pin());
        foreach (string word in (ReadOnlySpan<string>)["HELP", "UNTERSTÜTZUNG"])
        {
            hands.Canvas.Translate = _ => word;
            hands.Canvas.Open(page);
            hands.Wait(.5f);
            Assert.False(label.IsCut);
            page.Close();
            hands.Wait(.5f);
        }
    }

    [Fact]
    public void Keys_go_on_from_the_row_that_was_clicked()
    {
        string chosen = "", taken = "";
        Text Row(string name) => new(name) { Clicked = () => chosen = name, Focused = () => chosen = name, Accepted = () => taken = name };
        var (first, last) = (Row("first"), Row("last"));
        var hands = Show(new Column(first, last));
        hands.Press(Key.Next);
        hands.Click(last);
        hands.Press(Key.Accept);
        Assert.Equal(("last", "last"), (chosen, taken));
    }

    [Fact]
    public void Keys_go_on_from_the_row_whose_control_was_clicked()
    {
        Live<int> bloom = new(0), shadows = new(0);
        var slider = new Slider(.5f);
        Node last = new Game.Shell.Setting("Shadows", shadows, "Low", "Medium", "High"), volume = new Game.Shell.Setting("Volume", slider, new Text(""));
        var beside = new Button("Sort", () => { });
        var hands = Show(new Column(new Game.Shell.Setting("Bloom", bloom, "Off", "On"), last, volume, beside).Width(600));
        hands.Press(Key.Next);
        hands.Click(last.Children[0].Children[1].Children[0].Children[1]);
        hands.Click(beside);
        hands.Press(Key.Right);
        Assert.Equal((0, 2), (bloom.Now, shadows.Now));
        hands.Click(slider);
        hands.Press(Key.Right);
        Assert.Equal((.55f, 2), (slider.Value, shadows.Now));
    }

    [Fact]
    public void A_faded_out_group_takes_no_clicks()
    {
        int clicks = 0;
        var button = new Button("PAY", () => clicks++).Pin();
        var group = new Layer(button);
        var hands = Show(group);
        hands.Click(button);
        group.Alpha = 0;
        Assert.Throws<InvalidOperationException>(() => hands.Click(button));
        (group.Alpha, group.Enabled) = (1, false);
        Assert.Throws<InvalidOperationException>(() => hands.Click(button));
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void A_switch_that_cannot_be_used_still_shows_its_choice()
    {
        var row = new Game.Shell.Setting("Bloom", new Live<int>(1), "Off", "On") { IsOffered = false };
        Show(row);
        var all = new List<Node> { row };
        for (int i = 0; i < all.Count; i++) all.AddRange(all[i].Children);
        Assert.Equal(State.Chosen, Assert.Single(all, part => part.Chosen).State);
    }

    [Fact]
    public void A_slider_speaks_of_the_player_only()
    {
        var heard = new List<float>();
        var slider = new Slider(.5f, heard.Add).Width(200).Pin();
        var hands = Show(slider);
        slider.Value = .2f;
        Assert.Empty(heard);
        hands.Press(Key.Next, Key.Right);
        Assert.Equal(.25f, Assert.Single(heard), .001f);
        var middle = slider.OnScreen.Center;
        hands.Canvas.PointerDown(middle);
        hands.Canvas.PointerMoved(middle + new Vector2(50, 40));
        hands.Canvas.PointerUp(middle + new Vector2(50, 40));
        Assert.Equal(.75f, slider.Value, .001f);
    }

    [Fact]
    public void A_choice_opens_a_list_and_closes_it_again()
    {
        var chosen = new Live<int>(0);
        var choice = new Choice(chosen, null, "Low", "Medium", "High").Width(200).Pin();
        var hands = Show(choice);
        hands.Click(choice);
        hands.Press(Key.Down, Key.Down, Key.Accept);
        hands.Wait(.3f);
        Assert.Equal(2, chosen.Now);
        Assert.IsType<Page>(hands.Canvas.Top);
        Assert.Equal("High", hands.Read(choice));
    }

    [Fact]
    public void An_entry_takes_letters_up_to_its_limit()
    {
        var entry = new Entry("Name", 6).Width(200).Pin();
        var hands = Show(entry);
        hands.Click(entry);
        hands.Canvas.Type("Rosalind");
        hands.Press(Key.Left, Key.Erase);
        Assert.Equal("Rosai", entry.Value);
    }

    [Fact]
    public void What_looks_like_one_letter_is_taken_erased_and_passed_as_one()
    {
        var entry = new Entry("Name", 6).Width(200).Pin();
        var hands = Show(entry);
        hands.Click(entry);
        hands.Canvas.Type("Al👩‍🚀");
        Assert.Equal("Al", entry.Value);
        hands.Canvas.Type("🚚b🚚");
        Assert.Equal("Al🚚b", entry.Value);
        hands.Press(Key.Left, Key.Erase, Key.Left, Key.Erase);
        Assert.Equal("lb", entry.Value);
        entry.Select();
        hands.Canvas.Type("Mo");
        Assert.Equal("Mo", entry.Value);
    }

    [Fact]
    public void A_closed_screen_watches_nothing()
    {
        var money = new Live<int>(5);
        var hands = Show(new Text("").Show(money, now => $"${now}"));
        Assert.Equal(1, money.Watchers);
        hands.Press(Key.Back);
        hands.Wait(.3f);
        Assert.Equal(0, money.Watchers);
    }

    [Fact]
    public void A_screen_can_be_opened_again_while_it_is_leaving()
    {
        int clicks = 0;
        var button = new Button("AGAIN", () => clicks++).Pin();
        var page = new Page(button);
        var hands = new Hands(new Canvas());
        hands.Canvas.Open(page);
        hands.Wait(.3f);
        page.Close();
        hands.Wait(.05f);
        hands.Canvas.Open(page);
        hands.Wait(.5f);
        hands.Click(button);
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void Two_fingers_press_two_pedals()
    {
        var held = new HashSet<string>();
        Layer Pedal(string name) => new Layer { Pressed = _ => held.Add(name), Released = () => held.Remove(name) }.Size(100, 100);
        Layer gas = Pedal("gas").Pin(end: 0, bottom: 0), brake = Pedal("brake").Pin(start: 0, bottom: 0);
        var canvas = Show(new Layer(gas, brake)).Canvas;
        canvas.PointerDown(gas.OnScreen.Center, 1);
        canvas.PointerDown(brake.OnScreen.Center, 2);
        Assert.Equal(2, held.Count);
        canvas.PointerUp(gas.OnScreen.Center, 1);
        Assert.Equal(["brake"], held);
    }

    [Fact]
    public void A_full_letter_sheet_begins_anew()
    {
        var text = new Text("The quick brown fox");
        var atlases = new Atlases();
        var canvas = new Canvas(shared: atlases);
        canvas.Open(new Page(text));
        for (int size = 20; size < 120; size++)
        {
            text.Font = new(size, size, 800);
            canvas.Frame(.05f);
        }
        Assert.True(atlases.Edition > 0);
        Assert.Equal(16, canvas.Pen.Batches.Quads);
    }

    [Fact]
    public void What_is_missing_is_shown_and_told()
    {
        using var game = new GameHost();
        Assert.Equal((64, 64), (new Picture("nowhere.png").Width, new Picture("nowhere.png").Height));
        Assert.NotNull(Icon.Named("unicorn"));
        Assert.Equal(["There is no picture in nowhere.png", "There is no icon 'unicorn'"], game.Log.Errors);
    }

    [Fact]
    public void A_screen_without_an_entrance_is_seen_again_when_it_comes_back()
    {
        var hands = new Hands(new Canvas());
        var cover = new Cover();
        for (int i = 0; i < 2; i++)
        {
            hands.Canvas.Open(cover);
            hands.Wait(.3f);
            Assert.True(hands.Canvas.Pen.Batches.Quads > 0);
            cover.Close();
            hands.Wait(.3f);
            Assert.Equal(0, hands.Canvas.Pen.Batches.Quads);
        }
    }

    sealed class Cover : Screen
    {
        public Cover() => Behind = new Shade(new(0), new(0));
        public override void Arrive() { }
    }
}
