using System.Globalization;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Foundation;

/// The new level, large; its title where that is new, too; what it brought, and what it opened.
sealed class LevelUpPage : Screen
{
    static readonly Font level = new(64, 72, 800, -.03f), kicker = new(14, 20, 800, .12f), line = new(18, 26, 600), amount = new(20, 26, 800, 0, true);
    readonly Action close;
    readonly Button onwards;

    public Burst Confetti { get; } = new();
    public TweenAnimation Badge { get; }
    public override Node First => onwards;

    public LevelUpPage(LevelUpResult result, CultureInfo culture, Action close)
    {
        this.close = close;
        int money = result.TotalMoneyReward;
        bool isPromoted = PlayerLevelManager.Instance?.GetTitleForLevel(result.level - 1) != result.title;
        var garage = result.rewards.Find(grant => grant.rewardType == LevelRewardType.GarageUnlock);

        Behind = new Shade(new(0x181619, .5f), new(0x181619, .62f));
        Badge = new(new Layer(new Text(result.level.ToString(culture), level).Aligned(Align.Center).Whole().Pin()).Size(120, 120).Looks(Look.Level.Round(28)))
            { Type = AnimationType.PunchScale, PunchAmount = .25f, Vibrato = 3, Elasticity = .6f, Duration = .45f };
        Content = new Layer(new Column(0,
            new Layer(Confetti.Size(120, 120), Badge),
            new Text(Words.Of("level.up"), kicker).Faint().Pad(0, 24, 0, 0),
            !isPromoted ? null : new Row(10,
                result.badgeIcon == "" ? null : new Sign(result.badgeIcon, 26).In(Look.Cream2),
                new Text(string.IsNullOrWhiteSpace(result.title) ? Words.Of("level.new") : Words.Fixed(result.title), Font.Title).Lines(2)).Pad(0, 2, 0, 0),
            new Column(8,
                money > 0 ? Reward("money", Words.Of("level.bonus"), new Text("", amount).In(Look.Good).Whole().Count(money, Gain, delay: .25f)) : null,
                garage != null ? Reward("garage", string.IsNullOrWhiteSpace(garage.displayName) ? Words.Of("level.garage") : garage.displayName) : null,
                new Column(8, [.. LevelNews.Of(result.level).Select(static news => Reward(news.Icon, news.Says, lacks: news.Lacks))]))
                .Width(404).Pad(0, 20),
            onwards = new Button(Words.Of("continue"), close).Big().Go().Width(404)).Aligned(Align.Center).Pad(28, 36, 28, 28).Width(460).Looks(Look.Panel).Pin());

        Words Gain(int part) => string.Create(culture, $"+ ${part:N0}");
    }

    static Node Reward(string icon, Words says, Text? amount = null, Words lacks = default) =>
        new Row(14, new Sign(icon, 22).In(Look.Cream2), new Column(new Text(says, line).Lines(2), lacks == default ? null : new Text(lacks, Font.Small).Dim().Lines(2)).Grow(), amount).Pad(18, 15).Looks(Look.Card).Untouchable();

    public override bool Press(Key key)
    {
        if (key == Key.Back) close();
        return key == Key.Back;
    }
}
