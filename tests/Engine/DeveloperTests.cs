namespace Roadmirth.Tests;

/// What a component offers to developers: typed into the log console, or on its page.
public sealed class DeveloperTests : GameTest
{
    sealed class Kettle : Component, IEdited
    {
        [Setting(0, 100)] public int Heat { get; set; } = 20;
        [Setting] public float Litres { get; set; } = 1;
        [Setting] public bool HasLid { get; set; } = true;
        [Reading] public bool IsHot => Heat > 60;
        public int Edits { get; private set; }

        [Command("kettle.boil", "Boils for some minutes")] string Boil(float minutes) => $"boiled for {minutes}";
        [Command("kettle.lid", "Opens or closes it")] string Lid(bool isOpen) => isOpen ? "open" : "closed";
        [Command("kettle.name", "Names it")] string Name(int number, string name) => $"{number}: {name}";
        [Command("kettle.burst", "Bursts")] void Burst() => throw new InvalidOperationException("Steam everywhere");
        public void OnEdited() => Edits++;
    }

    string Say(string line)
    {
        Game.Log.Lines = new();
        Commands.Of(Game).Run(line);
        return Game.Log.Lines is { Next: > 0 } lines ? lines[lines.Next - 1].Text : "";
    }

    [Theory]
    [InlineData("kettle.boil 2.5", "boiled for 2.5")]
    [InlineData("  Kettle.Boil   3 ", "boiled for 3")]
    [InlineData("kettle.lid on", "open")]
    [InlineData("kettle.name 2 Old Betsy", "2: Old Betsy")]
    [InlineData("kettle.boil nan", "kettle.boil takes a number, for example: kettle.boil 5")]
    [InlineData("kettle.boil", "kettle.boil takes a number, for example: kettle.boil 5")]
    [InlineData("kettle.lid maybe", "kettle.lid takes one of false, true, for example: kettle.lid true")]
    [InlineData("kettle.burst now", "kettle.burst takes nothing else.")]
    [InlineData("teapot", "There is no command 'teapot'. Tab shows all that there are.")]
    [InlineData("  ", "")]
    public void Typed_lines_are_answered(string line, string answer)
    {
        Game.Add(new Kettle());
        Assert.Equal(answer, Say(line));
        if (answer != "") Assert.Equal(answer, Say(line)); // the second time, too
    }

    [Fact]
    public void What_cannot_be_done_says_why()
    {
        Assert.Equal("There is no Kettle here.", Say("kettle.lid on"));
        Game.Add(new Kettle());
        Assert.StartsWith("Kettle: Kettle: Burst failed: Steam everywhere", Say("kettle.burst"));
        TakeError();
        Commands.Of(Game).Hindrance = () => "a drive is being loaded";
        Assert.Equal("Not now: a drive is being loaded.", Say("kettle.lid on"));
    }

    [Theory]
    [InlineData("kettle.b", "kettle.b")]
    [InlineData("kettle.bo", "kettle.boil ")]
    [InlineData("kettle.lid t", "kettle.lid true ")]
    [InlineData("kettle.lid x", "kettle.lid x")]
    public void Tab_completes_as_much_as_is_clear(string line, string complete) => Assert.Equal(complete, Commands.Complete(line));

    [Fact]
    public void A_page_changes_settings_within_their_limits()
    {
        var kettle = Game.Add(new Kettle());
        var hands = new Hands(new Canvas());
        hands.Canvas.Open(new Page(new ComponentPage(kettle)));
        hands.Wait(.3f);
        var stops = hands.Canvas.Stops();
        var (heat, litres) = (stops.OfType<Slider>().Single(), stops.OfType<Entry>().First());
        Assert.Equal(.2f, heat.Value, .001f);
        hands.Canvas.Focus = heat;
        hands.Press(Key.Right);
        Assert.Equal(21, kettle.Heat);

        hands.Canvas.Focus = stops.OfType<Switch>().Single();
        hands.Press(Key.Right);
        Assert.True(kettle.HasLid);
        hands.Press(Key.Left);
        Assert.False(kettle.HasLid);

        foreach (var (typed, gives) in new[] { ("2.5", 2.5f), ("nan", 2.5f), ("much", 2.5f) })
        {
            (hands.Canvas.Focus, litres.Value) = (litres, typed);
            hands.Press(Key.Accept);
            Assert.Equal(gives, kettle.Litres);
        }
        Assert.Equal(3, kettle.Edits);
        kettle.Destroy();
        Game.Run(.1);
        hands.Wait(.1f); // nobody is there any more
        Assert.False(heat.Reachable);
    }

    sealed class Page : Screen
    {
        public Page(Node content) => Content = new Layer(content.Width(320).Pin(start: 0, top: 0));
    }
}
