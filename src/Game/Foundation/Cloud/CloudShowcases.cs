namespace Roadmirth.Game.Foundation;

/// The copies of the save, as the player meets them in the garage.
static class CloudShowcases
{
    static CloudSaveUI Open(GameHost game)
    {
        Showcases.All["menu"](game);
        game.Preferences.SetText(GooglePlayGamesManager.FolderKey, Directory.CreateDirectory(Path.Combine(Path.GetTempPath(), "roadmirth-showcase", "Shared")).FullName);
        game.Add(new CloudSaveManager { cloudSaveFileName = "Showcase" });
        var player = PlayerDataManager.Instance!.PlayerData;
        (player.profile.currentLevel, player.coinsEarned, player.missionsCompleted) = (7, 96_000, 24);
        var settings = game.Find<SettingsManager>()!;
        settings.LoadGameSettings();
        settings.SettingsUI.OpenSettingsMenu(Garage.GarageUIHandler.Instance?.Screen);
        game.Run(.3);
        return settings.SettingsUI.Canvas.Open(new CloudSaveUI());
    }

    [Showcase("cloud-copy")]
    static void Copy(GameHost game) => Open(game);

    /// Played on two computers: he has to choose.
    [Showcase("cloud-save")]
    static void Choose(GameHost game)
    {
        var screen = Open(game);
        CloudSaveManager.Instance!.UploadNow("manual", null);
        game.Run(.5);
        var player = PlayerDataManager.Instance!.PlayerData;
        (player.profile.currentLevel, player.profile.currentMoney, player.coinsEarned) = (6, 18_400, 99_000);
        screen.LoadCloudSave();
        game.Run(.5);
    }
}
