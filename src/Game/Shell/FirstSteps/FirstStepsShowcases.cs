/*
 * Stages the first steps of a new player as showcases. Two of them share a builder that assembles
 * the menu scene by hand, lets it run, and stops with the tutorial at either the jobs button or
 * the start button. The third begins a drive with the guide's flag already stored and a
 * recommended quick job started.
 */
using Roadmirth.Game.Drive;
using Roadmirth.Game.Jobs;

namespace Roadmirth.Game.Shell;

/// What a new player sees first.
static class FirstStepsShowcases
{
    static void Menu(GameHost game, TutorialActionType until)
    {
        Foundation.FoundationObjects.AddTo(game);
        game.Add(JobTablesObject.New());
        game.Add(new Thing("Jobs", new JobRuntimeHandler(), new JobsManager()));
        game.Add(new Thing("Database", new Garage.GarageDatabase()));
        MenuScene.Build(game.Scenes.Active);
        game.Add(new GameSessionManager());
        game.Run(2);
        // Closing counts as saving the profile, which moves the tutorial on to its jobs step.
        game.Find<Foundation.PlayerProfilePopup>()!.editPopup.Close();
        game.Run(.5);
        if (until == TutorialActionType.OpenJobPanel) return;
        JobsMenu.Instance!.Open();
        // Comes after opening the panel, because the next step looks there for the start button to
        // light.
        TutorialManager.Instance!.OnActionCompleted(TutorialActionType.OpenJobPanel);
        game.Run(.5);
    }

    [Showcase("first-steps")]
    static void Jobs(GameHost game) => Menu(game, TutorialActionType.OpenJobPanel);

    [Showcase("first-steps-start")]
    static void Start(GameHost game) => Menu(game, TutorialActionType.StartJob);

    [Showcase("first-drive")]
    static void Drive(GameHost game) => DriveShowcases.Begin(game, "WorldRegion1", null, null, 10, before: () =>
    {
        SaveSystem.SetInt(OnboardingManager.StartFirstMissionTutorialKey, 1);
        GameSessionManager.Instance!.RefreshQuickJobs();
        JobRuntimeHandler.Instance!.StartQuickJob(GameSessionManager.Instance.QuickJobsManager!.GetJobsByFilter(JobSortMode.Recommended)[0]);
    });
}
