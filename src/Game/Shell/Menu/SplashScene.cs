using Roadmirth.Game.Drive;
using Roadmirth.Game.Environment;
using Roadmirth.Game.Garage;
using Roadmirth.Game.Jobs;
using Roadmirth.Game.Monetization;

namespace Roadmirth.Game.Shell;

/// The first scene. What lives for the whole run is made here, in the order in which it needs each other.
static class SplashScene
{
    /// Ends those of them that keep something of the saved game and don't read it anew by themselves. The next first scene makes them again.
    public static void ForgetGame(GameHost game)
    {
        foreach (var keeper in new Component?[] { game.Find<GameSessionManager>(), game.Find<JobRuntimeHandler>() })
            keeper?.Thing.Destroy();
    }

    public static void Managers(Scene scene)
    {
        scene.Add(new Thing("LoadingManager", new LoadingManager()));
        scene.Add(new Thing("ScreenFadeController", new ScreenFadeController()));
        scene.Add(new Thing("CentralTimerBroadcaster", new CentralTimerBroadcaster()));
        scene.Add(new Thing("BackgroundMusicManager", new BackgroundMusicManager()));
        SceneSounds.AddTo(scene);
        scene.Add(new Thing("SaleManager", new SaleManager()));
        scene.Add(new Thing("Reminders", new LocalNotificationManager()));
        scene.Add(new Thing("Adverts", new AdMobManager()));
        scene.Add(new Thing("Quests", new DailyQuestManager()));
        scene.Add(JobTablesObject.New());
        scene.Add(new Thing("Jobs", new JobRuntimeHandler(), new JobSpawnPointDatabase(), new JobsManager()));
        scene.Add(new Thing("WorldDatabase", new WorldDatabase()));
        scene.Add(new Thing("GameSessionManager", new GameSessionManager()));
        scene.Add(new Thing("Garage", new GarageDatabase()));
        scene.Add(new Thing("Properties", new PropertySystemBootstrap(), new PropertySimulationUpdater()));
        scene.Add(new Thing("Cloud", new CloudSaveManager()));
    }

    public static void Picture(Scene scene) => scene.Add(new Thing("Splash", new SplashScreenManager { NextSceneName = GameScenes.Menu, MinimumSplashTime = .5f, Preparation = MenuScene.Prepare }));
}
