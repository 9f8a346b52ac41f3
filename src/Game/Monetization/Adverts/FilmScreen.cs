namespace Roadmirth.Game.Monetization;

/// What lies over a film: that it is an ad, how long it still runs, and the way out, with what that would cost.
sealed class FilmScreen : Screen
{
    static readonly Font title = new(44, 50, 800, -.02f), line = new(20, 28, 600), count = new(17, 20, 800, 0, true);
    readonly float seconds;
    readonly Dial dial = new(48) { Ink = Look.Road };
    readonly Text left = new Text("", count).Aligned(Align.Center).Whole();

    /// Seconds that he has seen. While the window is away, time waits.
    public float Passed { get; private set; }
    /// The service hangs: nobody gets out before it is given up.
    public bool StaysOpen { get; init; }

    /// Without a reward there is nothing to lose.
    public FilmScreen(float seconds, Words? reward, Words name, Words says)
    {
        this.seconds = seconds;
        Behind = new Layer(
            new Shade(new(0x121114, .6f), new(0x121114, 0)).Height(120).Pin(start: 0, top: 0, end: 0),
            new Shade(new(0x121114, 0), new(0x121114, .7f)).Height(200).Pin(start: 0, end: 0, bottom: 0));
        Content = new Layer(
            new Chip(AdWords.Mark, Look.NoticeSign.Round(8)).Pin(start: 48, top: 34),
            new Row(16,
                reward is { } lost ? new Text(AdWords.Loses.With(lost), Font.Strong).OnWorld() : null,
                new Button(Leave, "close").Ghost(),
                new Layer(dial, left.Pin()).Size(48, 48)).Pin(end: 48, top: 24),
            new Column(4, new Text(name, title).OnWorld().Fits(), new Text(says, line).OnWorld().In(Look.Cream2).Lines(2)).Pin(start: 48, end: 48, bottom: 44));
        Advance(0);
    }

    public void Advance(float by)
    {
        Passed = Math.Min(seconds, Passed + by);
        dial.Value = 1 - Passed / seconds;
        left.Words = $"{(int)MathF.Ceiling(seconds - Passed)}";
    }

    void Leave() { if (!StaysOpen) Close(); }

    public override void Arrive() => this.Appear(seconds: .12f, grow: 0);

    public override bool Press(Key key)
    {
        if (key == Key.Back) Leave();
        return true;
    }
}

/// A strip at the edge of the picture. Players never see it.
sealed class AdBanner : Screen
{
    public AdBanner(AdMobBannerPosition position)
    {
        const float edge = 12;
        Modal = false;
        float? start = position is AdMobBannerPosition.TopLeft or AdMobBannerPosition.BottomLeft ? edge : null, end = position is AdMobBannerPosition.TopRight or AdMobBannerPosition.BottomRight ? edge : null;
        float? top = position is AdMobBannerPosition.Top or AdMobBannerPosition.TopLeft or AdMobBannerPosition.TopRight ? edge : null;
        float? bottom = top == null && position != AdMobBannerPosition.Center ? edge : null;
        Content = new Layer(new Row(14, new Chip(AdWords.Mark, Look.NoticeSign.Round(8)), new Text("Roadmirth", Font.Head)).Packed(Align.Center).Size(320, 50).Looks(Look.SmallHud).Pin(start, top, end, bottom));
    }
}

/// The words of ads.
static class AdWords
{
    public static readonly Words Mark = Words.Of("ad.mark"), Go = Words.Of("ad.go"), Loses = Words.Of("ad.loses"), InMinutes = Words.Of("ad.minutes");
}
