using System.Globalization;
using Roadmirth.Game.Garage;
using Roadmirth.Game.Monetization;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Jobs;

/// What a delivery brought, beside the truck that brought it.
sealed class RewardPage : Screen
{
    static readonly Font
        title = new(48, 54, 800, -.02f), way = new(18, 22, 600), fact = new(17, 22, 700),
        line = new(18, 26, 600), amount = new(20, 26, 800, 0, true), total = new(56, 60, 800, -.03f, true), level = new(22, 28, 800);
    readonly float fade;
    readonly Action next;
    readonly Text currentLevelText = Level(), nextLevelText = Level();
    readonly Text xpDialogText = new Text("", Font.Label with { Track = .06f }).Faint().Fits().Aligned(Align.End);
    readonly Bar levelXpFill = new(Look.Road, 12);
    readonly Text news = new Text("", Font.Small).Dim().Fits(), newsLevel = new Text("", Font.Label).Faint().Whole();
    readonly Sign newsSign = new Sign("star", 18).In(Look.Cream2);
    readonly Row newsLine;
    readonly Button continueButton;
    readonly Row ways = new(12);
    readonly Column quests = new(10);
    readonly Layer ahead = new();

    public Text MoneyText { get; } = new Text("$0", amount).Whole();
    public Text ParkingBonusText { get; } = new Text("$0", amount).In(Look.Good).Whole();
    public Text PenaltyText { get; } = new Text("$0", amount).In(Look.Bad).Whole();
    public Text TotalText { get; } = new Text("$0", total).Whole();
    public Text XpText { get; } = new Text("0", Font.Strong.Figures).Whole();
    public override Node? First => ways.Visible ? continueButton : null;

    public RewardPage(JobRuntimeData job, JobCompletionRewardData reward, float detour, float minutes, int tolls, float litres, float fade, Action next)
    {
        (this.fade, this.next) = (fade, next);
        var culture = GameHost.Current.Texts.Culture;
        int whole = (int)MathF.Floor(minutes);

        Behind = new Shade(new(0x121114, .88f), new(0x121114, 0)) { Sideways = true };
        Content = new Layer(
            new Column(
                new Text(J.Delivered, title).Fits(),
                new Way(NameOf(job.originLocationName, job.originLocationID), NameOf(job.destinationLocationName, job.destinationLocationID), way, 12).Pad(0, 6, 0, 0),
                new Row(24,
                    Fact("road", UnitFormatter.FormatDistanceFromKm(job.totalDistanceKm, "0.#")),
                    Fact("clock", string.Create(CultureInfo.InvariantCulture, $"{whole / 60}h {whole % 60}m")),
                    Fact("fuel", litres <= .01f ? "0 L" : string.Create(culture, $"{litres:F1} L"))).Pad(0, 18, 0, detour > 0 || tolls > 0 ? 8 : 24),
                detour > 0 ? Fact("turn-around", J.Detour.With(UnitFormatter.FormatDistanceFromKm(detour, "0.#"))).Pad(0, 0, 0, tolls > 0 ? 8 : 24) : null,
                tolls > 0 ? Fact("money", Props.P.Toll.With(MoneyFormatter.Format(tolls))).Pad(0, 0, 0, 24) : null,
                new Column(
                    Line(J.Pay, MoneyText),
                    Also(reward.parkedAtOnce ? J.ParkedAtOnce : reward.parkedByHand ? J.ParkedByHand : J.Parked, ParkingBonusText, reward.parkingBonus),
                    Also(J.Damage, PenaltyText, reward.penaltyAmount) ?? (job.usedRecovery ? null : Unharmed()),
                    new Row(16, new Text(J.Total, Font.Head).Grow(), TotalText).Pad(0, 12, 0, 18),
                    new Rule(),
                    new Row(16,
                        Badge(currentLevelText, Look.Level),
                        new Column(8, new Row(12, XpText, xpDialogText.Grow()), levelXpFill).Grow(),
                        Badge(nextLevelText, Look.NextLevel)).Pad(0, 20, 0, 0),
                    newsLine = new Row(10, newsSign, news.Grow(), newsLevel).Pad(0, 12, 0, 0)).Pad(24, 10, 24, 18).Looks(Look.Panel),
                ways.Height(88).Pad(0, 24, 0, 0))
                .Width(520).Pin(start: 64, top: 48),
            quests.Width(360).Pin(end: 48, top: 96), ahead.Width(360).Pin(end: 48, bottom: 48));
        ways.Add(continueButton = new Button(J.Continue, next).Big().Go().Width(236));
        ways.Visible = false;
    }

    static Text Level() => new Text("", level).Aligned(Align.Center);
    static Node Badge(Text level, Skin skin) => new Layer(level).Pad(0, 10).Size(48, 48).Looks(skin);
    static Node Fact(string icon, Words says) => new Row(10, new Sign(icon, 20).In(Look.Cream3), new Text(says, fact).Whole());
    static Node Line(Words says, Text pays) => new Row(16, new Text(says, line).Dim().Grow(), pays).Height(46);

    /// What came to nothing isn't worth a line.
    static Column? Also(Words says, Text pays, int amount) => amount == 0 ? null : new(new Rule(), Line(says, pays));

    /// It is why he drives well.
    static Column Unharmed() => new(new Rule(), new Row(16, new Text(J.Unharmed, line).Dim().Grow(), new Sign("check", 22).In(Look.Good)).Height(46));

    static string NameOf(string name, string id) => !string.IsNullOrWhiteSpace(name) ? name : !string.IsNullOrWhiteSpace(id) ? id : "Unknown";

    /// Points that are still missing, how far the bar is, and what the next levels bring.
    public void ShowLevel(int level, int missing, float filled)
    {
        var culture = GameHost.Current.Texts.Culture;
        (currentLevelText.Words, nextLevelText.Words) = (level.ToString(culture), (level + 1).ToString(culture));
        xpDialogText.Words = J.ToNextLevel.With(missing);
        levelXpFill.Still().Value = filled;
        var next = LevelNews.After(level);
        newsLine.Visible = next != null;
        if (next is var (at, icon, says)) (newsSign.Icon, news.Words, newsLevel.Words) = (Icon.Named(icon), says, Words.Of("pets.level").With(at));
    }

    public void FillTo(float filled, float seconds)
    {
        float from = levelXpFill.Value;
        levelXpFill.Still().Animate(seconds, t => levelXpFill.Value = from + (filled - from) * t);
    }

    /// On, or first a part of the pay once more.
    public void OfferContinue(Button? bonus)
    {
        ways.Add(bonus?.Big().Grow());
        ways.Visible = true;
        ways.Appear();
        Canvas!.Focus = continueButton;
    }

    /// The button has done its work.
    public void ShowBonusPaid(Button bonus)
    {
        ways.Remove(bonus);
        ways.Add(new Row(10, new Sign("check", 22).In(Look.Good), new Text(J.BonusPaid, Font.Strong).In(Look.Good).Fits()).Packed(Align.Center).Height(64).Grow());
        Canvas!.Focus = continueButton;
    }

    /// They stand there until he goes on. Those of the day pay together, and say how many are done. One of them may say the same as one
    /// that pays by itself: then that one will do.
    public void TellQuests(IReadOnlyList<QuestProgress> done)
    {
        foreach (var quest in done.OrderByDescending(static quest => quest.rewardAmount).DistinctBy(static quest => (quest.questTitle, quest.targetValue, quest.requiredTruckId)))
        {
            var note = Note("trophy", quest.rewardAmount > 0 ? Q.Completed : Q.Today, Q.TitleOf(quest),
                quest.rewardAmount > 0 ? new Text(((Words)"+ {0}").With(MoneyFormatter.Format(quest.rewardAmount)), Font.Strong.Figures).In(Look.Good).Whole() : new Sign("check", 22).In(Look.Good));
            quests.Add(note);
            note.Appear(rise: -12, delay: quests.Children.Count * .12f);
        }
    }

    /// What he drives for, and how much nearer this has brought him: with a truck of his own he seldom sees the garage.
    public void TellWish(Wish wish, int earned, float seconds)
    {
        var bar = new Bar(Look.Road);
        var (before, now) = (wish.Share(earned), wish.Share());
        var note = Note(wish.Icon, wish.Title, wish.Says, below: new Layer(bar).Pad(0, 8, 0, 2));
        ahead.Add(note);
        note.Appear(rise: 12);
        bar.Animate(seconds, t => bar.Value = float.Lerp(before, now, t));
    }

    static Row Note(string icon, Words kicker, Words says, Node? end = null, Node? below = null) => new Row(14,
        new Layer(new Sign(icon, 26).Pin()).Size(48, 48).Looks(Look.ChipRoad.Round(14)),
        new Column(new Text(kicker, Font.Small).Dim().Lines(2), new Text(says, Font.Strong).Lines(2), below).Grow(), end).Pad(16, 12).Looks(Look.Hud);

    public override void Arrive() => this.Appear(seconds: fade, grow: 0);

    /// The way back is the way on, once there is one.
    public override bool Press(Key key)
    {
        if (key == Key.Back && ways.Visible) next();
        return key == Key.Back;
    }
}
