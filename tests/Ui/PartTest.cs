namespace Roadmirth.Tests;

/// Parts of screens, each on a page of its own.
public abstract class PartTest
{
    protected sealed class Page : Screen
    {
        public Page(Node content) => Content = new Layer(content);
    }

    protected static Hands Show(Node part)
    {
        var hands = new Hands(new Canvas());
        hands.Canvas.Open(new Page(part));
        hands.Wait(.5f);
        return hands;
    }
}
