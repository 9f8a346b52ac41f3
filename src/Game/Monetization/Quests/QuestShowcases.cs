/*
 * Sets up the quest screen with prepared progress, one showcase for each page. Open builds the
 * game step by step: foundation objects, the caller's own preparation, the managers, the money,
 * the garage scene, then the quests, and only then the screen. Advance must come before the screen
 * opens, because the cards copy the progress as they are built.
 */
using Roadmirth.Game.Garage;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Monetization;

static class QuestShowcases
{
    /// A player in the garage who has done some of them, on one of the screen's pages.
    static void Open(GameHost game, int page, Action? before = null)
    {
        FoundationObjects.AddTo(game);
        // Runs before the managers below are added, so that what it writes to the save is there
        // when they begin.
        before?.Invoke();
        GivenTruck.Save();
        game.Add(new Thing("Database", new GarageDatabase(), new AdMobManager(), new DailyQuestManager()));
        game.Frame(0);
        // Adds the difference, so the balance ends at 48,250: with 1,000 in hand it adds 47,250.
        PlayerEconomyManager.Instance!.AddMoney(48_250 - PlayerEconomyManager.Instance.PlayerCurrentMoney, notify: false, playSound: false);
        PlayerDataManager.Instance!.PlayerData.missionsCompleted = 4;
        MenuScene.Build(game.Scenes.Active);
        game.Run(7);
        Advance(DailyQuestManager.Instance!.dailyQuestActiveList, "daily-clean", "daily-night", "daily-three-loads", "daily-three-heron");
        Advance(QuestManager.Instance!.activeQuests);
        GarageUIHandler.Instance!.OpenUI(QuestScreen.Key);
        if (game.Stage.Canvases.Select(static view => view.Canvas.Top).OfType<QuestScreen>().FirstOrDefault() is { } screen) screen.Show(page);
    }

    /// Two of them are done, one is begun. With names: a day with these.
    static void Advance(List<QuestProgress> quests, params ReadOnlySpan<string> names)
    {
        if (names.Length > 0)
        {
            quests.Clear();
            // Each name must be the questId of a daily quest in the tables; an unknown one fails
            // here on null.
            foreach (var name in names) quests.Add(Array.Find(Content.Only<QuestTables>().Daily, quest => quest.questId == name)!.Begin());
        }
        // Sets the fields directly, past the manager's payment, so the balance above stays as it
        // is.
        foreach (var quest in quests.Take(2)) (quest.currentValue, quest.isCompleted) = (quest.targetValue, true);
        // Half the target, but at most 3: a target of 10 gives 3, one of 3 gives 1, and one of 1
        // gives 0.
        foreach (var quest in quests.Skip(2)) quest.currentValue = Math.Min(quest.targetValue / 2, 3);
    }

    [Showcase("quests")]
    static void Daily(GameHost game) => Open(game, 0);

    [Showcase("quests-standing")]
    static void Standing(GameHost game) => Open(game, 1);

    /// One is claimed, one open, and the next ad takes a while.
    [Showcase("free-rewards")]
    static void Free(GameHost game)
    {
        GlobalSettings.Instance.adsBelowMoney = int.MaxValue;
        (GlobalSettings.Instance.ratingPage, GlobalSettings.Instance.followPage) = ("https://example.org/rate", "https://example.org/follow");
        Open(game, 2, () =>
        {
            SaveSystem.SetInt("free_reward_RateGame", 1);
            SaveSystem.SetInt("free_reward_ad_claim_count", 1);
            // The last ad is claimed at the game's present time, so its wait has only just begun.
            SaveSystem.SetString("free_reward_ad_last_time", new DateTimeOffset(game.Clock.Utc).ToUnixTimeSeconds().ToString(System.Globalization.CultureInfo.InvariantCulture));
        });
    }
}
