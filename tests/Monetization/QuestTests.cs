using Roadmirth.Game.Drive;
using Roadmirth.Game.Monetization;

namespace Roadmirth.Tests;

public sealed class QuestTests : JobsTest
{
    static readonly QuestTables tables = Content.Only<QuestTables>();

    static DailyQuestManager Daily => DailyQuestManager.Instance!;
    static QuestManager Standing => QuestManager.Instance!;

    public QuestTests() => Fill();

    void Fill()
    {
        Game.Add(new Thing("Quests", new DailyQuestManager(), new QuestManager()));
        Game.Frame(.02);
    }

    void NextStart(double hours = 0)
    {
        var time = Game.Clock.Utc.AddHours(hours);
        PowerCut();
        Game.Clock.Source = () => time;
        Fill();
    }

    static void Today(params ReadOnlySpan<string> ids)
    {
        Daily.dailyQuestActiveList.Clear();
        foreach (var id in ids) Daily.dailyQuestActiveList.Add(Array.Find(tables.Daily, quest => quest.questId == id)!.Begin());
    }

    static void Deliver(string truck = "tern", float damage = 0, bool atNight = false, bool success = true) =>
        GamePlayManager.JobCompletedResult.Send(new() { success = success, truckId = truck, cargoDamagePercent = damage, wasNight = atNight });

    /// Three of the day's four quests.
    static void FinishDay()
    {
        Today("daily-three-loads", "daily-clean", "daily-three-tern", "daily-night");
        for (int i = 0; i < 3; i++) Deliver();
    }

    string Done => string.Join(' ', Daily.dailyQuestActiveList.Select(static quest => $"{quest.currentValue}/{quest.targetValue}"));

    [Fact]
    public void Deliveries_count_for_what_each_quest_asks()
    {
        Today("daily-three-loads", "daily-clean", "daily-night", "daily-three-heron");
        Deliver(success: false, truck: "heron", atNight: true);
        Assert.Equal("0/3 0/1 0/1 0/3", Done);
        Deliver(damage: 1);
        Assert.Equal("1/3 0/1 0/1 0/3", Done);
        Deliver("heron", atNight: true);
        Assert.Equal("2/3 1/1 1/1 1/3", Done);
        Deliver("heron");
        Deliver();
        Assert.Equal("3/3 1/1 1/1 2/3", Done);
    }

    [Fact]
    public void Three_of_four_bring_the_days_reward_once()
    {
        int money = Money;
        Daily.ClaimDailyReward();
        Assert.Equal(money, Money);
        FinishDay();
        money = Money;
        NextStart();
        Daily.ClaimDailyReward();
        Assert.Equal(money + 1500, Money);
        NextStart();
        Daily.ClaimDailyReward();
        Assert.Equal((money + 1500, true), (Money, Daily.IsDailyRewardClaimed));
        Deliver(atNight: true);
        Assert.Equal(4, Daily.GetCompletedDailyCount());
        Assert.DoesNotContain(QuestNews.Take(), static quest => quest.questId == "daily-night"); // it pays nothing any more
    }

    [Fact]
    public void A_day_ends_at_local_midnight_unless_its_reward_waits()
    {
        Game.Clock.Zone = TimeSpan.FromHours(2);
        Daily.ForceGenerateNewDay();
        Assert.Equal(Roadmirth.Engine.Clock.FirstDay.Date.AddHours(22), Daily.GetNextResetTime());
        FinishDay();
        Game.Clock.Source = () => Roadmirth.Engine.Clock.FirstDay.AddHours(11);
        Daily.CheckDay();
        Assert.Equal(3, Daily.GetCompletedDailyCount());
        Daily.ClaimDailyReward();
        Assert.Equal((0, false), (Daily.GetCompletedDailyCount(), Daily.IsDailyRewardClaimed));
        Deliver(damage: 1);
        Game.Clock.Source = () => Roadmirth.Engine.Clock.FirstDay.AddHours(40);
        Daily.CheckDay();
        Assert.Equal(0, Daily.dailyQuestActiveList.Sum(static quest => quest.currentValue));
    }

    [Fact]
    public void Standing_quests_pay_once_and_stay_done()
    {
        int money = Money;
        Deliver();
        Assert.Equal(money + 500 + 500, Money);
        Assert.Equal(["first-load", "clean"], QuestNews.Take().Where(static quest => quest.rewardAmount > 0).Select(static quest => quest.questId));
        NextStart();
        Deliver();
        Assert.Equal(money + 500 + 500, Money);
        Assert.Equal(2, Standing.activeQuests.Find(static quest => quest.questId == "loads-5")!.currentValue);
    }

    /// Trucks and properties cost what players can earn. Whoever adds a quest takes its reward from others.
    [Fact]
    public void All_standing_quests_together_pay_what_prices_count_on() => Assert.Equal(104_000, tables.Standing.Sum(static quest => quest.rewardAmount));

    /// One write for all: a power cut can't part them.
    [Fact]
    public void Pay_and_quests_reach_the_disk_together()
    {
        Level(3);
        Jobs.StartQuickJob(Offer());
        Jobs.OnJobPaid.Listen(Game, _ => Deliver());
        int writes = 0;
        SaveSystem.Writing.Listen(Game, () => writes++);
        Jobs.CompleteJob(skipParking: true);
        Assert.Equal(1, writes);
        int money = Money;
        NextStart();
        Assert.Equal((money, 1), (Money, Standing.activeQuests[0].currentValue));
    }

    [Fact]
    public void Quests_that_cant_be_read_are_made_anew_and_a_claimed_reward_stays_claimed()
    {
        FinishDay();
        Daily.ClaimDailyReward();
        SaveSystem.SetString("DAILY_QUEST_PROGRESS_JSON", "{\"Items\":[{");
        SaveSystem.SetString("ActiveQuests0", "nonsense");
        SaveSystem.SaveToDisk();
        NextStart();
        Assert.Equal((4, tables.Standing.Length, true), (Daily.dailyQuestActiveList.Count, Standing.activeQuests.Count, Daily.IsDailyRewardClaimed));
        Assert.True(SaveSystem.HasKey("ActiveQuests0_unreadable"));
    }

    [Theory, InlineData("{\"Items\":[null]}"), InlineData("{\"Items\":null}")]
    public void Quests_saved_as_nothing_are_made_anew(string text)
    {
        SaveSystem.SetString("DAILY_QUEST_PROGRESS_JSON", text);
        SaveSystem.SetString("ActiveQuests0", text);
        SaveSystem.SaveToDisk();
        NextStart();
        Assert.Equal((4, tables.Standing.Length), (Daily.dailyQuestActiveList.Count, Standing.GetActiveQuests().Count));
        Deliver();
    }

    /// Every possible day, for somebody with lent trucks who plans ahead, and sleeps until the evening where that helps: in 98 of
    /// 100 tries four deliveries are enough.
    [Fact]
    public void A_day_is_done_in_four_deliveries()
    {
        const int lists = 1500;
        Level(3);
        var offered = Enumerable.Range(0, lists).Select(_ =>
        {
            Offers.Evaluate(Player);
            return string.Join(' ', Offers.GetJobs().Select(static offer => offer.truckID).Distinct().Order());
        }).CountBy(static trucks => trucks).ToDictionary(static one => one.Key.Split(' '), static one => one.Value / (double)lists);
        foreach (var day in Days().DistinctBy(static day => string.Join(' ', day.Select(static quest => quest.questId).Order())))
        {
            Assert.Equal(4, day.DistinctBy(static quest => quest.questType).Count());
            double sure = Chance(day, offered, deliveries: 4);
            Assert.True(sure >= .98, $"{string.Join(", ", day.Select(static quest => quest.questId))}: {sure:p1}");
            Assert.Equal(0, Chance(day, offered, deliveries: 2)); // and the evening goes on
        }
    }

    /// Of the reward, whatever the next lists offer.
    static double Chance(List<QuestProgress> quests, Dictionary<string[], double> offered, int deliveries)
    {
        if (quests.Count(static quest => quest.isCompleted) >= QuestRules.Enough) return 1;
        if (deliveries == 0) return 0;
        var after = offered.Keys.SelectMany(static trucks => trucks).Distinct().ToDictionary(static truck => truck, truck => Chance(After(quests, truck), offered, deliveries - 1));
        return offered.Sum(list => list.Value * list.Key.Max(truck => after[truck]));
    }

    /// As many as there are, each with its own four kinds.
    static IEnumerable<List<QuestProgress>> Days()
    {
        var chance = new Chance(1);
        for (int i = 0; i < 2000; i++) yield return QuestRules.Draw(tables.Daily, chance.Index);
    }

    static List<QuestProgress> After(List<QuestProgress> quests, string truck)
    {
        List<QuestProgress> then = [.. quests.Select(static quest => new QuestProgress
            { questType = quest.questType, targetValue = quest.targetValue, currentValue = quest.currentValue, requiredTruckId = quest.requiredTruckId, isCompleted = quest.isCompleted })];
        QuestRules.Evaluate(then, new() { success = true, truckId = truck, wasNight = true });
        return then;
    }
}
