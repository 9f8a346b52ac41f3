/*
 * Joins three pages under one set of tabs: daily quests with their reward, standing quests, and
 * free rewards. The number in page is the shared state: tabs, Show and Arrive set it, and Turn
 * shows the matching page and moves the focus. Refresh rebuilds the cards from the quest managers
 * and runs on arrival, on a new day, after a claim and when the standing quests change.
 */
using Roadmirth.Game.Garage;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Monetization;

/// All that there is to earn beside the road: the day's quests, the standing ones, and what is free.
public sealed class QuestScreen : Screen
{
    public const string Key = "QuestsPanel";
    const float gap = 12, low = 66;

    readonly Live<int> page = new(0);
    readonly Column daily = new(gap);
    readonly Layer standing = new();
    readonly FreeRewardsPage free = new();
    readonly QuestRewardUI reward = new();
    readonly Node[] pages;

    public Tabs Tabs { get; }
    /// <summary>
    /// Where the focus begins: on page 0 the claim button if it can be pressed, otherwise the first
    /// daily card. The standing page holds a single Grid, so its first card is a child of that
    /// child.
    /// </summary>
    public override Node? First => page.Now == 0 ? reward.claimButton.Enabled ? reward.claimButton : daily.Children.FirstOrDefault() : page.Now == 1 ? standing.Children.FirstOrDefault()?.Children.FirstOrDefault() : free.First;

    public QuestScreen()
    {
        Behind = new Dusk();
        Tabs = new(page, Q.Daily, Q.Standing, Q.Free);
        // The order must match the tabs, since First, Arrive and Refresh use the numbers 0, 1 and
        // 2 directly.
        pages =
        [
            new Layer(daily.Pin(start: 0, top: 0, end: 440, bottom: 0), reward.Width(416).Pin(end: 0, top: 0, bottom: 0)).Pin(start: 48, top: 112, end: 48, bottom: 84),
            new Scroll(standing.Pad(4)).Pin(start: 44, top: 108, end: 44, bottom: 64),
            free.Pin(start: 48, top: 112, end: 48, bottom: 84),
        ];
        Content = new Layer(
            Bars.Top(this, Q.Title, Tabs, Bars.Money(PlayerEconomyManager.Instance?.Money ?? new(0), MoneyFormatter.Format)),
            pages[0], pages[1], pages[2],
            Bars.Keys((Ui.Key.Up, T.KeyMove), (Ui.Key.TabLeft, T.KeyPage), (Ui.Key.Back, T.KeyBack)));
        page.Watch(this, Turn);
        reward.Claimed.Listen(this, Refresh);
        this.Poll(static () => GameHost.Current.Clock.Today, static (screen, _) => screen.BeginDay());
    }

    /// The garage's way to it: how far the day's quests are, and whether their reward waits. Once he has it, how many of the others are done.
    public static GarageWay NewWay() => new GarageWay("trophy", Q.Title, static () => GarageUIHandler.Instance?.OpenUI(Key)).Poll(
        static () => DailyQuestManager.Instance is { } quests ? (quests.GetCompletedDailyCount(), quests.CanClaimDailyReward(), quests.IsDailyRewardClaimed) : default,
        static (way, now) => (way.Note, way.Waits) = (now.IsDailyRewardClaimed ? QuestManager.Instance?.Standing : DailyQuestManager.Instance?.Standing, now.Item2));

    public void Show(int number) => page.Now = number;

    public override void Arrive()
    {
        QuestManager.Instance?.Changed.Listen(this, Refresh);
        // Before the choice of page, which then reads the claim as it stands after CheckDay.
        BeginDay();
        if (page.Now == 0 && DailyQuestManager.Instance is { IsDailyRewardClaimed: true } && QuestManager.Instance?.GetNearest() != null) page.Now = 1; // nothing new there until tomorrow
        base.Arrive();
        Canvas!.Focus = First;
    }

    /// Also for who sits here at midnight.
    void BeginDay()
    {
        DailyQuestManager.Instance?.CheckDay();
        Refresh();
    }

    void Turn(int number)
    {
        for (int i = 0; i < pages.Length; i++) pages[i].Visible = i == number;
        // Before the screen is open there may be no canvas to take the focus.
        if (IsOpen) Canvas!.Focus = First;
    }

    void Refresh()
    {
        daily.Clear();
        foreach (var quest in DailyQuestManager.Instance?.GetDailyActiveQuests() ?? []) daily.Add(new QuestItemUI(quest).Grow());
        reward.Refresh();
        standing.Clear();
        // False sorts before true, so open quests come first. OrderBy is stable, which keeps each
        // group in the manager's order.
        standing.Add(new Grid(gap - 2, 2, [.. (QuestManager.Instance?.GetActiveQuests() ?? []).OrderBy(static quest => quest.isCompleted).Select(static quest => new QuestItemUI(quest, isSmall: true).Height(low))]));
        free.Refresh();
        Tabs.All[2].Visible = !free.IsEmpty;
        // The tab of an empty page is hidden, so nobody may stay on that page.
        if (free.IsEmpty && page.Now == 2) page.Now = 0;
        // Focus is set only where there is none, so a refresh doesn't pull it away from something
        // that holds it.
        if (Canvas is { Focus: null } canvas) canvas.Focus = First;
    }

    /// <summary>
    /// The tabs try the key first; the base screen gets it only if they don't use it.
    /// </summary>
    public override bool Press(Key key) => Tabs.Turn(key) || base.Press(key);
}
