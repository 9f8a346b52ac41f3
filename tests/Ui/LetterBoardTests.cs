namespace Roadmirth.Tests;

/// Names that are given with a gamepad.
public sealed class LetterBoardTests : PartTest
{
    string? entered;
    readonly Entry entry;
    readonly Hands hands;

    public LetterBoardTests()
    {
        hands = Show(entry = new Entry("Name", 6, name => entered = name).Width(200).Pin());
        hands.Canvas.Translate = static _ => "a b c d e f g h i j k l m n ö";
        entry.Value = "Player";
        entry.Select();
        Press(Key.Down, Key.Accept);
    }

    void Press(params ReadOnlySpan<Key> keys)
    {
        foreach (var key in keys)
        {
            hands.Canvas.Press(key, Device.Gamepad);
            hands.Wait(.2f);
        }
    }

    /// As he sees them, one step after the other.
    void Choose(string letter)
    {
        var wanted = hands.Canvas.Stops().Single(key => hands.Read(key) == letter).OnScreen;
        for (int i = 0; i < 20 && hands.Read(hands.Canvas.Focus!) != letter; i++)
        {
            var way = wanted.Center - hands.Canvas.Focus!.OnScreen.Center;
            Press(MathF.Abs(way.Y) > 10 ? way.Y < 0 ? Key.Up : Key.Down : way.X < 0 ? Key.Left : Key.Right);
        }
        Press(Key.Accept);
    }

    [Fact]
    public void He_chooses_letters_and_takes_back_what_is_wrong()
    {
        Choose("J");
        Choose("ö");
        Choose("i");
        Press(Key.Extra);
        Choose("n");
        Choose("-");
        Choose("A");
        Press(Key.Back);
        Assert.Equal(("Jön-A", null), (entry.Value, entered));
        Press(Key.Accept, Key.Accept);
        Assert.Equal("Jön-A", entered);
    }

    [Fact]
    public void Who_only_presses_on_keeps_his_name()
    {
        Press(Key.Accept);
        Assert.Equal("Player", entered);
    }
}
