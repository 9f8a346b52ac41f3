namespace Roadmirth.Costs;

/// A screen full of rows, buttons and texts.
static class ScreenCosts
{
    sealed class Full : Screen
    {
        public Text Money { get; } = new Text("$0").Whole();

        public Full() => Content = new Column(8, [new Row(8, Money, new Button("DRIVE", () => { }).Go()),
            .. Enumerable.Range(0, 12).Select(i => new Row(12, new Sign("money"), new Text($"Apples, {i} t").Grow(), new Text("Northfield to Port Harlow"), new Button("SELL", () => { }), new Slider(.5f).Width(160))
                .Pad(16, 4).Looks(Look.Card))]).Pad(48, 24);
    }

    public static void Print()
    {
        var canvas = new Canvas();
        var screen = canvas.Open(new Full());
        for (int i = 0; i < 60; i++) canvas.Frame(1 / 60f);
        Measure.Print("a full screen: nothing changes", 10_000, () => canvas.Frame(1 / 60f));
        int money = 0;
        string[] words = [.. Enumerable.Range(0, 100).Select(i => $"${i}")];
        Measure.Print("a full screen: a number counts", 1000, () => { screen.Money.Words = words[money++ % 100]; canvas.Frame(1 / 60f); });
    }
}
