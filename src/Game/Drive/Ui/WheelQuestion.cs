using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Drive;

/// Does he want to steer himself from now on? However he leaves it, he may change his mind at any time.
sealed class WheelQuestion : Screen
{
    public const string Key = "WhoSteers";

    public override Node First { get; }

    public WheelQuestion()
    {
        Behind = new Shade(new(0x181619, .35f), new(0x181619, .5f));
        First = new Button(Words.Of("hint.help.yes"), Take, "truck").Big().Go();
        var led = new Button(Words.Of("hint.wheel.back"), Close).Big();
        Closed.Listen(this, Hints.TellWhoSteers);
        Content = new Layer(new Column(8,
            new Text(Words.Of("hint.wheel"), Dialog.Title).Lines(2),
            new Text(Words.Of("hint.help.change"), Dialog.Message).Dim().Lines(2),
            new Row(16, Way(First, new(Words.Of("hint.steady.why"), Font.Small)), Way(led, new Text("", Font.Small).Poll(static () => HelpChoice.Now, static (text, now) => text.Words = HelpSteps.All[now].Why))) { Align = Align.Start }.Pad(0, 20, 0, 0)).Pad(28).Looks(Look.Panel).Pin());
    }

    /// What an answer means stands below it.
    static Column Way(Node button, Text why) => new Column(10, button, why.Dim().Lines(3)).Width(280);

    void Take()
    {
        Hints.TakeWheel();
        Close();
    }
}
