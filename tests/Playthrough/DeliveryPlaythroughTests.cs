/*
 * Plays one delivery by script and checks the money and level afterwards against sums worked out
 * with the game's own rules. The constructor lets a short-lived GameHost write a save, then opens
 * the GameWindow on the same MemoryFolder, so the played game starts from that save. The test
 * mixes keys and clicks with waits on the game's state, and leaves coupling, driving and parking
 * to Haulier. Each step needs the state that the one before it left, so none can be moved alone.
 */
using Roadmirth.Game.Drive;
using Roadmirth.Game.Garage;
using Roadmirth.Game.Jobs;
using Roadmirth.Game.Monetization;
using Roadmirth.Game.Shell;
using Roadmirth.Simulation;
using SDL;

namespace Roadmirth.Tests;

/// A new player's first delivery in the real window, with real keys and mouse: name, offer, trailer, a bump, the road, the bay, reward and level, the
/// menu. Pictures of each step are kept beside the tests.
[Collection("Window")]
public sealed class DeliveryPlaythroughTests : IDisposable
{
    const int fewCars = 10; // nobody shall stand in a jam for minutes

    readonly GameWindow play;
    readonly Haulier hands;

    public DeliveryPlaythroughTests()
    {
        var folder = new MemoryFolder();
        // This block has to end before the window is made: the host is gone by then, and only what
        // it saved in the folder passes over.
        using (var earlier = new GameHost { Folder = folder })
        {
            FoundationObjects.AddTo(earlier);
            PlayerDataManager.Instance!.PlayerData.profile.currentXP = 100; // one delivery before the next level
            GameSettingsService.Save(GameSettingsService.GetDefault() with { graphicsQuality = 0, renderScale = .55f, shadowQuality = 1, postProcessing = 0 });
            SaveSystem.SaveToDisk();
        }
        hands = new(play = new(folder, "delivery"));
    }

    public void Dispose() => play.Dispose();

    GameHost Game => play.Game;
    static JobRuntimeHandler Jobs => Haulier.Jobs;
    static VehicleController Truck => Haulier.Truck;
    static int Money => PlayerEconomyManager.Instance!.PlayerCurrentMoney;
    bool IsInMenu => Game.Scenes.Active.Name == GameScenes.Menu;

    [Fact]
    public void A_delivery_from_the_offer_to_the_reward()
    {
        play.Until(() => IsInMenu, "the menu");
        int money = Money;
        play.Run(2);
        play.Tap(SDL_Scancode.SDL_SCANCODE_RETURN); // his name
        play.Run(1.5);
        play.Click(GarageUIHandler.Instance!.Screen!.Jobs);
        play.Run(2.5);
        play.Picture("1 offer");
        play.Click(JobsMenu.Instance!.Panel!.jobStartButton);
        play.Until(() => Game.Find<GameSceneInitializer>() is { IsReady.Now: true }, "the road");
        TrafficSimulation.Instance!.SetDensity(fewCars);
        play.Run(1);
        play.Picture("2 lent truck");

        play.Tap(SDL_Scancode.SDL_SCANCODE_E);
        play.Run(2);
        play.Tap(SDL_Scancode.SDL_SCANCODE_SPACE);
        VehicleDamageManager.Instance!.AddDamage(.02f); // a scratch that he pays for
        hands.Couple();
        play.Picture("3 coupled");
        hands.Arrive();
        play.Picture("4 arrived");
        play.Tap(SDL_Scancode.SDL_SCANCODE_F);
        // Taken before parking, because the active job is gone once the reward comes, and the sums
        // below still need its payout and the trailer's damage.
        var (job, trailer) = (Jobs.ActiveJobData!, Haulier.Trailer.Get<VehicleController>()!);
        hands.Park();

        int penalty = JobRuntimeHandler.PenaltyOf(job, 0, trailer.Damage.Amount, wholeTruck: 2000, wholeTrailer: 1500).totalPenalty;
        // At least 1, so the test also fails when the damage costs nothing.
        Assert.InRange(penalty, 1, 1500);
        // A payout of 1000 with a penalty of 40, for instance, gives 1260 before the level's
        // reward is added.
        int pay = job.payout + 300 - penalty + PlayerLevelManager.Instance!.GetLevelUpRewardPreview(2).TotalMoneyReward;
        play.Until(() => !Jobs.HasActiveJob, "the reward");
        // Read only after the job is over, since the delivery itself completes quests and their
        // rewards are part of the same money.
        int quests = QuestManager.Instance!.activeQuests.Where(static quest => quest.isCompleted).Sum(static quest => quest.rewardAmount);
        Assert.True(quests > 0, "a first delivery is a quest, too");
        pay += quests;
        Assert.Equal((money + pay, 2), (Money, PlayerLevelManager.Instance.GetPlayerLevel()));
        play.Until(() => Game.Find<LevelUpPopup>() is { IsOpen: true }, "the next level");
        play.Run(1);
        play.Picture("7 level");
        play.Tap(SDL_Scancode.SDL_SCANCODE_RETURN);
        play.Run(2);
        play.Picture("8 reward");
        play.Tap(SDL_Scancode.SDL_SCANCODE_RETURN);
        play.Until(() => IsInMenu, "the menu again");
        play.Picture("9 home");
        // Compared once more in the menu, so that nothing is paid twice or lost on the way home.
        Assert.Equal(money + pay, Money);
        Assert.Empty(Game.Log.Errors);
    }
}
